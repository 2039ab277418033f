// Connects the rules of the current level with the play: it tells them what happens, and carries out their actions.
import { Vector3 } from "three";
import { warnOnce } from "../../core/warn-once";
import type { GameVariables, RuleAction, RuleEvents } from "../../level/rule-def";
import { translate } from "../../texts/translate";
import type { Entity } from "../../world/entities/entity";
import { Foe } from "../../world/entities/foe";
import type { Touches } from "../touches";
import { LevelRules } from "./level-rules";
import { type ActingPlay, isRuleAction, RULE_ACTIONS } from "./rule-actions";

const TOUCH_MARGIN = 0.05;
const GOLD = "#ffd21f";

interface RulesPlay extends ActingPlay {
  readonly belt: { applyUpgrades(): void };
  readonly touches: Touches;
  readonly hub: { readonly doors: { refresh(): void }; save(): void };
}

/** The values of the game variables. Any other name gives 0. */
const GAME_VARIABLES: Readonly<Record<keyof GameVariables, (play: RulesPlay, defeated: number) => number>> = {
  $pontos: ({ run }) => run.eng.score,
  $tempo: ({ run }) => run.eng.time,
  $mana: ({ run }) => run.eng.mana,
  $vida: ({ attempt }) => attempt.hp,
  $inimigos: (_, defeated) => defeated,
  $limpeza: ({ host }) => host.extension?.percent ?? 0,
};

const isGameVariable = (name: string): name is keyof GameVariables => Object.hasOwn(GAME_VARIABLES, name);

export class Rules {
  /** A counter that grows with each change of an item. */
  changes = 0;
  private engine: LevelRules;
  private keys: readonly string[] = [];
  private started = false;
  private defeated = 0;
  private readonly touching = new Set<string>();
  private readonly touchedNow = new Set<string>();
  /** Tags of the places to which the player was just sent. They can't send the player on until the player has left
   * them. */
  private readonly arrived = new Set<string>();
  /** The tag of the place whose touch the rules are handling at the moment. */
  private place = "";
  private readonly spot = new Vector3();

  constructor(private readonly play: RulesPlay) {
    this.engine = this.makeEngine();
  }

  load(): void {
    const { host, talk } = this.play;
    this.engine = this.makeEngine();
    this.keys = this.engine.keys();
    this.changes++;
    this.started = false;
    this.defeated = 0;
    this.touching.clear();
    this.arrived.clear();
    talk.clear();
    host.ui.setButtons(host.level.def.buttons ?? [], (id) => {
      if (host.clock.state === "playing" && !talk.open) this.fire("button", id);
    });
  }

  update(dt: number): void {
    if (!this.started) {
      this.started = true;
      this.fire("start");
    }
    this.engine.update(dt);
    const { input, level } = this.play.host;
    for (const code of this.keys) if (input.key(code)) this.fire("key", code);
    for (const { id, key } of level.def.buttons ?? []) if (key && input.key(key)) this.fire("button", id);
    this.feelTouches();
  }

  count(item: string): number {
    return this.engine.count(item);
  }

  /** Gives the item's name, not yet translated. An item that the level doesn't list is called by its id. */
  nameOf(item: string): string {
    return this.play.host.level.def.items?.find(({ id }) => id === item)?.name ?? item;
  }

  add(item: string, n: number): void {
    this.engine.add(item, n);
  }

  get items(): Map<string, number> {
    return this.engine.items;
  }

  fire(event: keyof RuleEvents, ...args: readonly string[]): void {
    this.engine.fire(event, ...args);
  }

  /** Translates a text and replaces each item's id in braces with its number, which is 0 for one that was never
   * taken. */
  fill(text: string): string {
    if (!text.includes("{")) return translate(text);
    const named = Array.from(text.matchAll(/\{([^{|}]+)/g), ([, item]) => [item, this.count(item)]);
    return translate(text, Object.fromEntries([...this.items, ...named]));
  }

  byTag(tag: string): Entity[] {
    return tag ? this.play.host.level.entities.filter(({ def }) => def.tag === tag) : [];
  }

  teleport(tag: string): void {
    const { host, rig, touches } = this.play;
    const goal = this.byTag(tag)[0];
    if (!goal || this.arrived.has(this.place)) return;
    rig.spawn(goal.pos);
    host.showPlayer();
    for (const entity of host.level.entities) {
      if (entity.def.tag && touches.touching(entity, TOUCH_MARGIN)) this.arrived.add(entity.def.tag);
    }
  }

  onDefeat(entity: Entity): void {
    const { def } = entity;
    this.defeated++;
    if (def.drops) this.drop(entity, def.drops);
    this.fire("defeat", def.tag ?? "", def.kind ?? def.type);
  }

  private drop(entity: Entity, drops: Readonly<Record<string, number>>): void {
    const { host } = this.play;
    for (const [item, n] of Object.entries(drops)) {
      this.add(item, n);
      host.ui.toast(`+${n} ${translate(this.nameOf(item), { n })}`, GOLD);
    }
    const middle = entity instanceof Foe ? entity.center(this.spot) : this.spot.fromArray(entity.pos);
    host.burst(middle, GOLD, 60, 6);
    host.sfx.play("crystal", { pitch: 0.8 });
  }

  private makeEngine(): LevelRules {
    const { def } = this.play.host.level;
    return new LevelRules(def?.rules ?? [], def?.items ?? [], {
      gameVar: (name) => (isGameVariable(name) ? GAME_VARIABLES[name](this.play, this.defeated) : 0),
      act: (action) => this.act(action),
      itemsChanged: () => {
        this.changes++;
        this.play.belt.applyUpgrades();
        if (this.play.host.clock.state === "playing") this.play.goal.checkPortal();
        this.play.hub.doors.refresh();
        this.play.hub.save();
      },
      runaway: () => warnOnce(`[regras] ${def.id}: regras que se chamam sem fim`),
    });
  }

  private act(action: RuleAction): void {
    if (isRuleAction(action.type)) {
      RULE_ACTIONS[action.type](this.play, action, Number(action.n ?? 1) || 0);
    }
  }

  /** Tells the rules that the player comes to a place. */
  feel(tag: string | undefined): void {
    if (!tag || this.touching.has(tag)) return;
    this.touching.add(tag);
    this.place = tag;
    this.fire("touch", tag);
    this.place = "";
  }

  /** Tells the rules what the player touches. Entities with the same tag count as one place. */
  private feelTouches(): void {
    const { host, touches } = this.play;
    const { touchedNow, touching } = this;
    touchedNow.clear();
    for (const entity of host.level.entities) {
      const { tag } = entity.def;
      if (!tag || !entity.alive || !touches.touching(entity, TOUCH_MARGIN)) continue;
      touchedNow.add(tag);
      this.feel(tag);
      if (host.clock.state !== "playing") return;
    }
    for (const tag of touching) {
      if (touchedNow.has(tag)) continue;
      touching.delete(tag);
      this.arrived.delete(tag);
    }
  }
}
