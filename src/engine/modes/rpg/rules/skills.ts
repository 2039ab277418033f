// The hero casts: whether he may, what it costs, and where it goes.
import { translate } from "../../../texts/translate";
import { type Aim, aimPoint, enemiesIn } from "./aim";
import { rank } from "./heroes";
import { hitBy, skillDamage } from "./hits";
import { SKILL_ACTS } from "./skill-kinds";
import { heroClass } from "./state";
import { face, playAnim } from "./units";
import type { Unit, Valley } from "./world";

/** Seconds between two warnings that the resource is short. */
const NO_RESOURCE = { key: "_nores", pause: 0.6 };
const CHEATED_COOLDOWN = 0.08;
/** The skill whose rolls the whirl deals. */
const WHIRL = "redemoinho";
const WHIRL_TURN = 18;

function deny(v: Valley): void {
  v.stage.sound("rpg_deny", "deny", { volume: 0.5 });
}

export function castSkill(v: Valley, id: string, aim?: Aim): boolean {
  const { cds, cheat, heroUnit: hero } = v;
  const skill = v.data.skills.get(id);
  if (!hero || !skill || hero.dead || hero.stun > 0 || hero.windup > 0 || v.phase !== "play") return false;
  const grown = rank(v, id);
  if (grown <= 0) {
    const s = translate(skill.name);
    v.stage.toast(translate("Aprenda {s} na tela de habilidades (H)", { s }), "#ffb0a0");
    return false;
  }
  if ((cds.get(id) ?? 0) > 0) return false;
  if (v.res < skill.cost && !cheat.infRes) {
    lackResource(v);
    return false;
  }
  if (v.whirl.t > 0 && skill.kind !== "whirl") return false;

  const { range, skills } = heroClass(v);
  const at = aim ?? aimPoint(v, skill.range ?? range);
  const cooldown = id === skills[0] ? skill.cd / (1 + v.st.ias) : skill.cd;
  cds.set(id, cheat.noCd ? CHEATED_COOLDOWN : cooldown);
  if (!cheat.infRes) v.res -= skill.cost;
  face(hero, at.x, at.z);
  if (v.order?.type !== "attack") v.order = null;
  hero.path = [];
  playAnim(hero, "fight", true);
  const { facingX: dirX, facingZ: dirZ } = hero.pose;
  if (SKILL_ACTS[skill.kind](v, { id, skill, rank: grown, hero, aim: at, dirX, dirZ }) !== false) return true;

  if (!cheat.infRes) v.res += skill.cost;
  cds.delete(id);
  v.stage.toast(translate("Nenhum corpo por perto para erguer"), "#c0a0ff");
  deny(v);
  return false;
}

function lackResource(v: Valley): void {
  if ((v.cds.get(NO_RESOURCE.key) ?? 0) > 0) return;
  v.cds.set(NO_RESOURCE.key, NO_RESOURCE.pause);
  deny(v);
  v.stage.flashResource();
}

/** A whirl goes on, wherever its hero walks. */
export function spin(v: Valley, hero: Unit, dt: number): void {
  const { whirl } = v;
  if (whirl.t <= 0) return;
  const skill = v.data.skills.get(whirl.skill);
  whirl.t -= dt;
  whirl.tick -= dt;
  const turn = Math.atan2(hero.pose.facingX, hero.pose.facingZ) + WHIRL_TURN * dt;
  hero.pose.facingX = Math.sin(turn);
  hero.pose.facingZ = Math.cos(turn);
  playAnim(hero, "fight");
  if (whirl.tick <= 0) {
    const { el = "fisico", radius = 2, tick = 0.3 } = skill ?? {};
    whirl.tick = tick;
    for (const unit of enemiesIn(v, hero.x, hero.z, radius)) hitBy(v, unit, skillDamage(v, WHIRL), el);
    v.stage.ring(hero.x, hero.z, radius, "#ffffff", 0.25);
  }
  if (whirl.t <= 0) v.stage.whirling(false);
}
