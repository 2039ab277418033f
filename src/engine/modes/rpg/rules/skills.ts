// Casting a skill: whether the hero may, what it costs, and where it aims.
import { lengthOf } from "../../../core/maths";
import { translate } from "../../../texts/translate";
import { type Aim, aimPoint, enemiesIn } from "./aim";
import { REFUSED } from "./colours";
import type { RpgSkill } from "./data";
import { rank } from "./heroes";
import { hitBy, skillDamage } from "./hits";
import { corpseFor, SKILL_ACTS } from "./skill-kinds";
import { heroClass } from "./state";
import { face, playAnim } from "./units";
import type { Valley } from "./valley-record";
import type { RpgUnit } from "./world";

/** A held key asks for its skill in each step. Refusals are told only once in this many seconds. */
const NO_RESOURCE = { key: "_nores", pause: 0.6 };
const REFUSAL = { key: "_no_", pause: 2 };
/** The cooldown of all skills in training without cooldowns. */
const CHEATED_COOLDOWN = 0.08;
/** For so many seconds a running hero is seen to strike, shoot or cast. */
const STRIKE_SECONDS = 0.25;
/** The skill whose damage the whirl deals. */
const WHIRL = "redemoinho";
/** How far a whirling hero turns in a second, in radians. */
const WHIRL_TURN = 18;

/** Casts a skill if nothing speaks against it, and answers whether it was cast. Without an aim, the hero finds his
 * own. */
export function castSkill(v: Valley, id: string, aim?: Aim): boolean {
  const { cds, cheat, heroUnit: hero, stage } = v;
  const skill = v.data.skills.get(id);
  if (!hero || !skill || hero.dead || hero.stun > 0 || hero.windup > 0 || v.phase !== "play") return false;
  if (rank(v, id) <= 0) {
    const s = translate(skill.name);
    if (mayRefuse(v, REFUSAL.key + id, REFUSAL.pause)) {
      stage.toast(translate("Aprenda {s} na tela de habilidades (H)", { s }), REFUSED);
    }
    return false;
  }
  if ((cds.get(id) ?? 0) > 0) return false;
  if (v.res < skill.cost && !cheat.infRes) {
    if (mayRefuse(v, NO_RESOURCE.key, NO_RESOURCE.pause)) {
      deny(v);
      stage.flashResource();
    }
    return false;
  }
  if (v.whirl.t > 0 && skill.kind !== "whirl") return false;
  const range = skill.range ?? heroClass(v).range;
  const at = (skill.kind === "blink" && steeredAim(v, range)) || aim || aimPoint(v, range);
  if (skill.kind === "raise" && !corpseFor(v, skill, at)) {
    if (mayRefuse(v, REFUSAL.key + id, REFUSAL.pause)) {
      stage.toast(translate("Nenhum corpo por perto para erguer"), "#c0a0ff");
      deny(v);
    }
    return false;
  }
  cast(v, id, skill, hero, at);
  return true;
}

/** Gives a point in the direction in which the player steers or has sent the hero, unless he aims by mouse. It lies at
 * the skill's range, however little a stick is tilted, and however near the hero is to his goal. */
function steeredAim({ commands, heroUnit, order, prefs }: Valley, range: number): Aim | null {
  const { moveX, moveZ, pointing } = commands;
  const tilt = lengthOf(moveX, moveZ);
  if ((prefs.aim === "mouse" && pointing) || (tilt === 0 && order?.type !== "move")) return null;
  const { pose, x, z } = heroUnit!;
  const [dirX, dirZ] = tilt > 0 ? [moveX / tilt, moveZ / tilt] : [pose.facingX, pose.facingZ];
  return { x: x + dirX * range, z: z + dirZ * range, unit: null };
}

/** Gives the seconds until a skill can be cast again. Attack speed shortens only those of the basic attack. */
export function cooldown(v: Valley, id: string, { cd }: RpgSkill): number {
  return id === heroClass(v).skills[0] ? cd / (1 + v.st.ias) : cd;
}

function cast(v: Valley, id: string, skill: RpgSkill, hero: RpgUnit, aim: Aim): void {
  // If a slow frame made this cast late, the next one may come earlier by that much.
  const late = Math.min(0, v.cds.get(id) ?? 0);
  v.cds.set(id, (v.cheat.noCd ? CHEATED_COOLDOWN : cooldown(v, id, skill)) + late);
  if (!v.cheat.infRes) v.res -= skill.cost;
  face(hero, aim.x, aim.z);
  if (v.order?.type !== "attack") v.order = null;
  hero.path = [];
  playAnim(hero, "fight", true);
  const { facingX: dirX, facingZ: dirZ } = hero.pose;
  Object.assign(hero.pose, { aimX: dirX, aimZ: dirZ, aimT: STRIKE_SECONDS });
  SKILL_ACTS[skill.kind](v, { id, skill, rank: rank(v, id), hero, aim, dirX, dirZ });
}

/** Answers whether it is time to tell the player of this refusal again. */
function mayRefuse({ cds }: Valley, key: string, pause: number): boolean {
  if ((cds.get(key) ?? 0) > 0) return false;
  cds.set(key, pause);
  return true;
}

function deny(v: Valley): void {
  v.stage.sound("rpg_deny", "deny", { volume: 0.5 });
}

/** Lets a whirl go on and strike all round the hero, who can walk meanwhile. */
export function whirlOn(v: Valley, hero: RpgUnit, dt: number): void {
  const { whirl } = v;
  if (whirl.t <= 0) return;
  const skill = v.data.skills.get(whirl.skill);
  whirl.t -= dt;
  playAnim(hero, "fight");
  if (whirl.tick <= 0) {
    const { el = "fisico", radius = 2, tick = 0.3 } = skill ?? {};
    whirl.tick += tick;
    for (const unit of enemiesIn(v, hero.x, hero.z, radius)) hitBy(v, unit, skillDamage(v, WHIRL), el);
    v.stage.ring(hero.x, hero.z, radius, "#ffffff", 0.25);
  }
  whirl.tick -= dt;
  if (whirl.t <= 0) v.stage.whirling(false);
}

/** Turns a whirling hero about himself. This has to run after his step, which makes him face the way he walks. */
export function spin({ whirl }: Valley, { pose }: RpgUnit): void {
  if (whirl.t <= 0) return;
  pose.aimT = 0;
  pose.facingX = Math.sin(WHIRL_TURN * whirl.t);
  pose.facingZ = Math.cos(WHIRL_TURN * whirl.t);
}
