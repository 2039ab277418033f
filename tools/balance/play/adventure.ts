// One try at an adventure level without a picture. Its rules, foes, shots and things are the game's own.
import type { Rng } from "../../../src/engine/core/random";
import { type ComponentOf, componentDefaults, findComponent } from "../../../src/engine/level/components";
import type { EntityDef, LevelDef } from "../../../src/engine/level/level-def";
import { Bullets } from "../../../src/engine/play/foes/bullets";
import { moveFoe, type Surroundings, touchesFoe } from "../../../src/engine/play/foes/foe-moves";
import { shootFoe } from "../../../src/engine/play/foes/foe-shots";
import { LevelRules } from "../../../src/engine/play/rules/level-rules";
import type { Foe } from "../../../src/engine/world/entities/foe";
import { foeTraits } from "../../../src/engine/world/entities/foe-kinds";
import { World } from "../../../src/engine/world/world";

interface Thing {
  readonly def: EntityDef;
  alive: boolean;
}

const SAFE_AFTER_HIT = 1.3;
const REACH = 0.85;

export class Adventure {
  readonly world: World;
  readonly rules: LevelRules;
  readonly foes: readonly Foe[];
  readonly things: readonly Thing[];
  readonly bullets = new Bullets();
  readonly player: { x: number; y: number; z: number };
  readonly combat: ComponentOf<"combat">;
  readonly spells: ComponentOf<"spells"> | null;
  readonly around: Surroundings;
  t = 0;
  hp: number;
  maxHp: number;
  mana: number;
  /** What hit the hero, in order. */
  readonly hits: string[] = [];
  /** Seconds from the queen's first word to the moment when she gives up her crown. */
  finale = 0;
  private readonly hearts: number;
  private safeUntil = 0;
  private defeated = 0;

  constructor(
    readonly def: LevelDef,
    owned: Readonly<Record<string, number>>,
    readonly random: Rng,
  ) {
    const components = def.components ?? [];
    this.world = new World(def);
    this.combat = findComponent(components, "combat") ?? componentDefaults("combat");
    this.spells = findComponent(components, "spells");
    this.mana = this.spells?.mana ?? 0;
    this.hearts = this.maxHp = findComponent(components, "health")?.max ?? 1;
    this.foes = def.entities.filter(({ type }) => type === "foe").map((foe) => makeFoe(foe, random));
    this.things = def.entities
      .filter(({ type }) => type !== "foe")
      .map((thing) => ({ def: thing, alive: !thing.hidden }));
    const [x, y, z] = def.start.pos;
    this.player = { x, y, z };
    this.around = { ground: this.world, yaw: Math.PI / 4, along: null, killY: def.killY ?? -12, random };
    this.rules = new LevelRules(def.rules ?? [], def.items ?? [], {
      gameVar: (name) => (name === "$vida" ? this.hp : name === "$inimigos" ? this.defeated : 0),
      act: (action) => this.act(action),
      itemsChanged: () => this.countHearts(),
      runaway: () => {
        throw new Error(`${def.id}: rules without end`);
      },
    });
    for (const [id, n] of Object.entries(owned)) this.rules.items.set(id, n);
    this.hp = this.maxHp;
    this.countHearts();
    this.rules.fire("start");
  }

  /** Distance on the ground. */
  far({ at }: Foe): number {
    return Math.hypot(at.x - this.player.x, at.z - this.player.z);
  }

  update(dt: number): void {
    this.t += dt;
    if (this.things.some(({ alive, def }) => def.tag === "topo" && !alive) && !this.rules.count("coroa")) {
      this.finale += dt;
    }
    if (this.spells) this.mana = Math.min(this.spells.mana, this.mana + this.spells.regen * dt);
    for (const foe of this.foes) if (foe.alive) this.moveFoe(foe, dt);
    this.bullets.step(
      dt,
      this.player,
      (x, y, z) => this.world.solidPoint(x, y, z),
      () => {
        this.hurt("shot");
        return true;
      },
      () => {},
    );
    this.collect();
    this.rules.update(dt);
  }

  strike(foe: Foe, damage: number): void {
    if (!foe.hit(damage)) return;
    this.defeated++;
    for (const [item, n] of Object.entries(foe.def.drops ?? {})) this.rules.add(item, n);
    this.rules.fire("defeat", foe.def.tag ?? "", foe.kind);
  }

  sweep(tag: string): void {
    const dirt = this.things.find(({ def }) => def.tag === tag);
    if (dirt) dirt.alive = false;
    this.rules.add("limpeza", 1);
    this.rules.fire("clean", tag);
  }

  talkTo({ trade }: EntityDef): void {
    if (!trade || (trade.need && this.rules.count(trade.need) < (trade.needN ?? 1))) return;
    if (trade.need) this.rules.add(trade.need, -(trade.needN ?? 1));
    if (trade.give) this.rules.add(trade.give, trade.giveN ?? 1);
    if (trade.opens) this.world.setGroupHidden(trade.opens, true);
  }

  /** Notes hearts that the hero gets on his way. A new one is full. */
  private countHearts(): void {
    const most = this.hearts + this.rules.count("vida");
    this.hp += most - this.maxHp;
    this.maxHp = most;
  }

  private moveFoe(foe: Foe, dt: number): void {
    const { bullets, player, random } = this;
    const isFree = moveFoe(foe, player, dt, this.around);
    if (!foe.alive) return;
    if (touchesFoe(foe, this.far(foe), player.y)) this.hurt(foe.def.name ?? foe.kind);
    if (!isFree) return;
    shootFoe(foe, player, dt, random, (angle, speed, colour) => {
      bullets.spawn(foe.at.x, player.y, foe.at.z, Math.cos(angle) * speed, Math.sin(angle) * speed, colour);
    });
  }

  private hurt(by: string): void {
    if (this.t < this.safeUntil) return;
    this.safeUntil = this.t + SAFE_AFTER_HIT;
    this.hp--;
    this.hits.push(by);
  }

  private collect(): void {
    const { player } = this;
    for (const thing of this.things) {
      const { pos, tag, type } = thing.def;
      const isNear =
        Math.abs(pos[0] - player.x) < REACH &&
        Math.abs(pos[2] - player.z) < REACH &&
        Math.abs(pos[1] - player.y) < 1;
      if (!thing.alive || !isNear) continue;
      if (type === "heart" && this.hp < this.maxHp) {
        this.hp++;
        thing.alive = false;
      }
      const collect = findComponent(thing.def.components ?? [], "collect");
      if (collect) {
        thing.alive = false;
        this.rules.add(collect.item, collect.itemN);
        this.mana = Math.min(this.spells?.mana ?? 0, this.mana + collect.mana);
      }
      if (tag) this.rules.fire("touch", tag);
      if (type === "thing") thing.alive = false;
    }
  }

  private act({
    group,
    n = 1,
    target,
    type,
  }: {
    readonly type: string;
    readonly [key: string]: unknown;
  }): void {
    if (type === "heal") this.hp = Math.min(this.maxHp, this.hp + Number(n));
    if (type === "blocks") {
      const isHidden = this.world.blocks.some((block) => block.group === group && block.hidden);
      this.world.setGroupHidden(String(group), !isHidden);
    }
    if (type !== "show" && type !== "hide") return;
    for (const foe of this.foes) if (foe.def.tag === target && foe.dying === 0) foe.alive = type === "show";
    for (const thing of this.things) if (thing.def.tag === target) thing.alive = type === "show";
  }
}

/** A foe of the game without its figure. */
function makeFoe(def: EntityDef, random: Rng): Foe {
  const traits = foeTraits(def);
  const [x, y, z] = def.pos;
  const foe = {
    ...traits,
    def,
    hp: traits.maxHp,
    radius: Math.max(0.3, 0.4 * traits.cfg.height),
    at: new Spot(x, y - 0.5 + (traits.cfg.fly ? 0.9 : 0), z),
    alive: !def.hidden,
    dying: 0,
    facing: 1,
    moving: false,
    wander: new Spot(0, 0, 0),
    wanderT: 0,
    shotT: 0.6 + random() * 0.8,
    spinA: 0,
    burstN: 0,
    burstT: 0,
    bossPhase: 0,
    windup: 0,
    windupMax: 0,
    armed: false,
    charge: 0,
    chargeCd: 1.5,
    chargeDir: new Spot(0, 0, 0),
    hit(damage: number): boolean {
      if (foe.dying > 0) return false;
      foe.hp -= damage;
      if (foe.hp > 0) return false;
      foe.dying = 1;
      foe.alive = false;
      return true;
    },
  };
  return foe as unknown as Foe;
}

/** A vector with just the methods that the rules of foes use. */
class Spot {
  constructor(
    public x: number,
    public y: number,
    public z: number,
  ) {}

  set(x: number, y: number, z: number): this {
    return Object.assign(this, { x, y, z });
  }

  normalize(): this {
    const length = Math.hypot(this.x, this.y, this.z) || 1;
    return this.set(this.x / length, this.y / length, this.z / length);
  }
}
