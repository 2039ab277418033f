// How much damage a skill deals, and what a hit does to a monster.

import { GOLD } from "./colours";
import { ELEMENT_COLORS, type Element, type Range, type RpgSkill } from "./data";
import { kill } from "./harm";
import { rank } from "./heroes";
import { randRange } from "./items";
import { headOf, heal } from "./state";
import { playAnim } from "./units";
import type { Valley } from "./valley-record";
import type { DamageRoll, RpgUnit } from "./world";

/** The factor of a critical hit's damage. */
const CRITICAL = 1.6;
/** The extra damage of these elements against the undead, as a share. */
const AGAINST_UNDEAD: Partial<Record<Element, number>> = { sagrado: 0.6, osso: 0.3 };

/** The share of its damage that a charge deals to those on its way. */
export const ON_THE_WAY = 0.7;

/** Gives the factor by which a skill's rank raises its own damage, but not the weapon's. */
export function rankGrowth(rank: number): number {
  return 1 + 0.2 * (rank - 1);
}

/** Gives the factor by which the rank of a cloud raises all of its damage once more. */
export function cloudGrowth(rank: number): number {
  return 1 + 0.1 * (rank - 1);
}

/** A skill that the hero hasn't learned strikes as if it had rank 1. */
function strikingRank(v: Valley, id: string): number {
  return Math.max(1, rank(v, id));
}

/** Gives what the first hit of a skill deals: its own damage, and the share of the weapon's that comes on top. The
 * hero's bonuses are left out. */
export function firstHit(v: Valley, id: string, skill: RpgSkill): Record<"own" | "weapon", Range> {
  const { dmg = [0, 0], kind, weapon = 0 } = skill;
  const rank = strikingRank(v, id);
  const most = kind === "cloud" ? cloudGrowth(rank) : 1;
  const least = kind === "dash" ? ON_THE_WAY : most;
  const own = rankGrowth(rank);
  return { own: [dmg[0] * own * least, dmg[1] * own * most], weapon: [weapon * least, weapon * most] };
}

export function skillDamage(v: Valley, id: string, mult = 1): DamageRoll {
  const { random, st } = v;
  const skill = v.data.skills.get(id);
  const [least, most] = skill?.dmg ?? [0, 0];
  const own = randRange(random, least, most) * rankGrowth(strikingRank(v, id));
  const weapon = randRange(random, ...st.dmg) * (skill?.weapon ?? 0);
  const crit = random() < st.crit;
  const undead = skill?.el === "fisico" ? st.undead : (AGAINST_UNDEAD[skill?.el ?? "fogo"] ?? 0);
  return { dmg: (own + weapon) * (1 + st.dmgPct) * mult * (crit ? CRITICAL : 1), crit, undead };
}

/** Damages a monster on behalf of the hero's side. */
export function hitBy(
  v: Valley,
  target: RpgUnit,
  { crit, dmg, undead = 0 }: DamageRoll,
  el: Element,
  source: RpgUnit | null = v.heroUnit,
): void {
  if (target.dead) return;
  const { curse, def } = target;
  let damage = dmg * (def?.undead ? 1 + undead : 1) * (curse.t > 0 ? 1 + curse.amp : 1);
  if (el === "fisico") damage *= 1 - target.armor / (target.armor + 60 + 8 * (v.hero?.level ?? 1));
  damage = Math.max(1, Math.round(damage));
  target.hp -= damage;
  target.pose.flash = 1;
  target.aggro = true;
  if (source?.faction === 0) {
    if (v.test) v.dmgLog.push({ t: v.time, d: damage });
    v.dmgTotal += damage;
  }
  if (def?.dummy) {
    target.hp = Math.max(1, target.hp);
    target.special = 3;
    playAnim(target, "fight", true);
  }
  if (!target.target) target.target = source;
  const colour = crit ? GOLD : ELEMENT_COLORS[el];
  v.stage.popup(target.x, headOf(target), target.z, String(damage), colour, crit);
  if (source === v.heroUnit) heal(v, damage * v.st.leech);
  afflict(v, target, damage, el);
  v.stage.burst(target.x, target.height / 2, target.z, {
    count: crit ? 6 : 3,
    colour: def?.undead ? "#8a8270" : "#7a0a18",
    spread: 1.5,
    rise: 1.5,
    gravity: 6,
  });
  if (target.hp <= 0) kill(v, target);
  else if (target.boss) v.bossNear = target;
}

/** Lets fire burn, ice slow and poison hurt the monster for a while. */
function afflict(v: Valley, target: RpgUnit, damage: number, el: Element): void {
  const { burn, poison } = target;
  if (el === "fogo" && v.random() < 0.3) {
    burn.dps = 0.15 * damage;
    burn.t = 2;
  } else if (el === "gelo") {
    target.slow = Math.max(target.slow, 1.5);
    target.slowK = Math.max(target.slowK, 0.3);
  } else if (el === "veneno") {
    poison.dps = Math.max(poison.dps, 0.2 * damage);
    poison.t = 3;
  }
}
