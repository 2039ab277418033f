// Spending a hero's points, and putting skills on keys.
import type { Attribute } from "./data";
import { refreshStats, saveSoon, skillBar } from "./heroes";
import type { Valley } from "./valley-record";

/** Puts one point into an attribute, or all that are left. */
export function spendPoint(v: Valley, attribute: Attribute, all = false): void {
  const { hero } = v;
  if (!hero || hero.statPts <= 0) return;
  const spent = all ? hero.statPts : 1;
  hero.statPts -= spent;
  hero.add[attribute] += spent;
  refreshStats(v);
  pointSpent(v);
}

function pointSpent(v: Valley): void {
  v.stage.sound("rpg_point", "ui_select", { volume: 0.6 });
  v.stage.changed();
  saveSoon(v);
}

export function canLearn({ data, hero }: Valley, id: string): boolean {
  const skill = data.skills.get(id);
  if (!hero || !skill) return false;
  return hero.skillPts > 0 && hero.level >= skill.unlock && (hero.ranks[id] ?? 0) < data.rules.maxRank;
}

/** Raises a skill by one rank. The first skill that the hero learns goes to the right mouse button. */
export function learnSkill(v: Valley, id: string): void {
  const { data, hero } = v;
  if (!hero || !canLearn(v, id)) return;
  const basic = data.classes.get(hero.cls)!.skills[0];
  const learned = (hero.ranks[id] ?? 0) + 1;
  hero.ranks[id] = learned;
  hero.skillPts--;
  if (learned === 1 && id !== basic && (!hero.rmb || hero.rmb === basic)) hero.rmb = id;
  pointSpent(v);
}

/** Puts a skill on a key, counted from 0 to 3. A skill that was on another key changes places with the one here. */
export function putOnKey(v: Valley, id: string, key: number): void {
  const { data, hero } = v;
  if (!hero) return;
  const bar = skillBar(data, hero);
  const before = bar.indexOf(id);
  if (before >= 0) bar[before] = bar[key];
  bar[key] = id;
  hero.bar = bar;
  v.stage.changed();
}

/** Puts a skill on the right mouse button. Answers whether the hero has learned it. */
export function putOnRight({ hero, stage }: Valley, id: string): boolean {
  if (!hero?.ranks[id]) return false;
  hero.rmb = id;
  stage.changed();
  return true;
}
