// What the actions of rules do. `give` and `take` are missing here, since level-rules.ts handles them.
import { Vector3 } from "three";
import { SYNTH_SOUNDS } from "../../audio/synth";
import type { Attempt } from "../../contracts/attempt";
import type { PlayHost } from "../../contracts/play";
import { COMPONENT_TYPES } from "../../level/component-types";
import { componentDefaults } from "../../level/components";
import { LIVE_COMPONENTS, type LiveComponent, type RuleActions } from "../../level/rule-def";
import { translate } from "../../texts/translate";
import { Enemy } from "../../world/entities/enemy";
import { Dirt } from "../../world/entities/fixtures";
import { Foe } from "../../world/entities/foe";
import { LightOrb } from "../../world/entities/light-orb";
import type { Goal } from "../goal";
import type { Hardships } from "../hardships";
import type { PlayHud } from "../play-hud";
import type { PlayerRig } from "../player-rig";
import { type ArcadeState, addMana } from "../run/arcade-state";
import type { Switches } from "../switches";
import type { Talk } from "../talk/talk";
import type { Rules } from "./rules";

const GOLD = "#ffd21f";
const VIOLET = "#c9a8ff";
const DUST_STEP_MS = 50;
/** The most mana in a level without spells, where nothing else sets a limit. */
const MOST_MANA = 999;

export interface ActingPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly goal: Goal;
  readonly hardships: Hardships;
  readonly switches: Switches;
  readonly talk: Talk;
  readonly rules: Rules;
  readonly run: { readonly eng: ArcadeState; readComponents(): void };
}

type ActionType = Exclude<keyof RuleActions, "give" | "take">;

/** `n` is the number in the action, or 1 if it has none. */
type Act<T extends ActionType> = (
  play: ActingPlay,
  action: { readonly [K in keyof RuleActions[T]]?: unknown },
  n: number,
) => void;

const spot = new Vector3();
const textOf = (value: unknown) => (typeof value === "string" ? value : "");

export const RULE_ACTIONS: { readonly [T in ActionType]: Act<T> } = {
  // Many of these teach what comes next, and most come only once.
  message: ({ host, rules }, { text }) => host.ui.toast(rules.fill(textOf(text)), GOLD, true),
  say: ({ talk }, { name, text }) => talk.say(textOf(text).split("\n").filter(Boolean), textOf(name)),

  win: ({ goal, rig }) => goal.completeLevel(spot.copy(rig.player)),
  lose: ({ attempt, goal, hardships, hud, rig, talk }) => {
    if (goal.celebrates) return;
    talk.whenDone(() => {
      attempt.hp = 0;
      hud.refresh();
      hardships.die(rig.player.facing);
    });
  },
  mouth: ({ host }, _, n) => host.extension?.openMouth(n),
  damage: ({ hardships, rig }, _, n) => {
    if (n > 0) hardships.damage(n, -rig.player.facing);
  },
  heal: ({ attempt, host, hud }, _, n) => {
    attempt.hp = Math.min(attempt.maxHp, attempt.hp + Math.max(0, n));
    host.ui.bumpHeart();
    hud.refresh();
  },

  score: ({ rules, run }, _, n) => {
    run.eng.score += n;
    rules.fire("change");
  },
  time: ({ rules, run }, _, n) => {
    run.eng.time += n;
    rules.fire("change");
  },
  mana: ({ host, rules, run }, _, n) => {
    addMana(run.eng, n, host.level.comp("spells")?.mana ?? MOST_MANA);
    rules.fire("change");
  },

  show: (play, { target }) => setShown(play, textOf(target), true),
  hide: (play, { target }) => setShown(play, textOf(target), false),
  blocks: ({ host, switches }, { group }) => {
    const { blocks } = host.level.world;
    const shown = blocks.some((block) => block.group === group && block.hidden);
    switches.showGroup(textOf(group), shown, DUST_STEP_MS);
    host.shake(0.15);
  },
  channel: ({ host, hud }, { channel }) => {
    host.level.world.state.activeColor = textOf(channel) || null;
    hud.refresh();
  },

  teleport: ({ rules }, { target }) => rules.teleport(textOf(target)),
  power: (play, { mechanic }) => grant(play, textOf(mechanic)),
  unpower: ({ host, hud, run }, { mechanic }) => {
    const { level } = host;
    level.comps = level.comps.filter(({ type }) => type !== mechanic);
    run.readComponents();
    host.fitOverlay();
    hud.refresh();
  },
  airJumps: ({ rig }, _, n) => {
    rig.player.airJumps = rig.runner.airJumps = n;
  },

  sound: ({ host }, { sound }) => {
    const name = textOf(sound);
    if (SYNTH_SOUNDS.includes(name)) host.sfx.play(name);
    else host.sfx.playFile(name);
  },
};

export function isRuleAction(type: string): type is ActionType {
  return Object.hasOwn(RULE_ACTIONS, type);
}

const isLive = (type: string): type is LiveComponent => (LIVE_COMPONENTS as readonly string[]).includes(type);

function setShown({ host, rules }: ActingPlay, tag: string, shown: boolean): void {
  for (const entity of rules.byTag(tag)) {
    const canFall = entity instanceof Foe || entity instanceof Enemy || entity instanceof Dirt;
    if (shown && canFall && entity.hp <= 0) entity.revive();
    if (shown && !entity.alive && entity instanceof LightOrb) entity.reset();
    entity.alive = entity.obj.visible = shown;
    entity.hiddenByRule = !shown;
    if (shown) host.burst(spot.fromArray(entity.pos), "#ffffff", 16, 2);
  }
}

/** Adds a component to the level with its default fields, even if the level had it with others. */
function grant({ host, hud, rig, run }: ActingPlay, type: string): void {
  if (!isLive(type)) return;
  const { level } = host;
  const isNew = !level.has(type);
  level.comps = [...level.comps.filter((component) => component.type !== type), componentDefaults(type)];
  run.readComponents();
  if (isNew) {
    if (type === "spells") run.eng.mana = level.comp("spells")?.mana ?? 0;
    if (type === "timer") run.eng.time = level.comp("timer")?.start ?? 0;
    host.ui.toast(translate("Novo poder: {p}!", { p: translate(COMPONENT_TYPES[type].label) }), VIOLET);
    host.burst(spot.copy(rig.player), VIOLET, 40, 5);
  }
  host.fitOverlay();
  hud.refresh();
}
