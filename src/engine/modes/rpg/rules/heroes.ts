// How a hero begins, what his stats are, how he gains levels, and when he is saved.
import { translate } from "../../../texts/translate";
import { keepEarned } from "./bag";
import { GOLD } from "./colours";
import { type Attribute, EQUIP_SLOTS, type Range, type RpgData } from "./data";
import { blankHero, type HeroStats, type RpgHero } from "./hero-record";
import { basicEquip, type ItemSource, itemBase, type RpgItem, stackItem } from "./items";
import { achieve, heal, heroClass } from "./state";
import type { Valley } from "./valley-record";

export const ATTR_NAMES: Readonly<Record<Attribute, string>> = {
  for: "Força",
  des: "Destreza",
  vit: "Vitalidade",
  ene: "Energia",
};
/** What each attribute is good for. `{c}` stands for the classes that it strengthens most. */
export const ATTR_HELP: Readonly<Record<Attribute, string>> = {
  for: "Dano corpo a corpo ({c})",
  des: "Dano com arco, armadura e crítico",
  vit: "Vida",
  ene: "Recurso e dano das magias ({c})",
};

/** Names that the game suggests for a new hero. No character of the town has one of them. */
export const HERO_NAMES = [
  "Queijinho",
  "Gouda",
  "Focinho",
  "Farelo",
  "Brie",
  "Gorgonzola",
  "Rabicó",
  "Cheddar",
  "Tico",
  "Mussarela",
] as const;

const BARE_HANDS: Range = [1, 3];
const SKILL_KEYS = 4;
/** Seconds between the first unsaved deed and the save. */
const SAVE_AFTER = 4;

/** `cls` has to be a class of the data, and `now` is the time in milliseconds. */
export function newHero(from: ItemSource, name: string, cls: string, now: number): RpgHero {
  const { classes, rules } = from.data;
  const { skills, start } = classes.get(cls)!;
  const inv = emptyCells(rules.invCols * rules.invRows);
  inv[0] = stackItem(from, "queijo", 3);
  return {
    ...blankHero(),
    id: now.toString(36),
    name,
    cls,
    gold: 30,
    ranks: { [skills[0]]: 1 },
    rmb: skills[0],
    equip: { arma: basicEquip(from, start) },
    inv,
    stash: emptyCells(rules.stashCols * rules.stashRows),
    belt: { hp: 3, mp: 2 },
    scrolls: 1,
    created: now,
    last: now,
  };
}

function emptyCells(count: number): (RpgItem | null)[] {
  return new Array(count).fill(null);
}

/** `bonus` is what a shout adds while it lasts, as shares. */
export function heroStats(data: RpgData, hero: RpgHero, bonus = { dmg: 0, armor: 0 }): HeroStats {
  const { base, hp, hpLvl, main, resource } = data.classes.get(hero.cls)!;
  const worn = wornStats(data, hero);
  const of = (stat: string) => worn.stats[stat] ?? 0;
  const attribute = (id: Attribute) => base[id] + hero.add[id] + of(id);
  const [des, vit, ene] = [attribute("des"), attribute("vit"), attribute("ene")];
  const grown = hero.level - 1;
  return {
    for: attribute("for"),
    des,
    vit,
    ene,
    maxHp: Math.round(hp + 3.2 * vit + grown * hpLvl + of("hp")),
    maxRes: Math.round(resource.max + of("res") + (resource.regen > 0 ? 1.6 * ene + 2 * grown : 0)),
    armor: Math.round((worn.armor + des / 3 + of("armor")) * (1 + bonus.armor)),
    dmg: worn.dmg,
    dmgPct: of("dmgPct") + attribute(main) / 100 + bonus.dmg,
    crit: 0.05 + of("crit") + des / 900,
    ias: of("ias"),
    leech: of("leech"),
    ms: Math.min(0.6, of("ms")),
    regen: of("regen") + vit / 40,
    gold: of("gold"),
    skill: of("skill"),
    undead: worn.undead,
  };
}

/** Sums up the items that the hero wears and has the level for. */
function wornStats(data: RpgData, { equip, level }: RpgHero) {
  const stats: Record<string, number> = {};
  const add = (stat: string, value: number) => {
    stats[stat] = (stats[stat] ?? 0) + value;
  };
  const worn = { stats, armor: 0, dmg: BARE_HANDS, undead: 0 };
  for (const slot of EQUIP_SLOTS) {
    const item = equip[slot];
    const base = item && itemBase(data, item);
    if (!base || item.req > level) continue;
    for (const [stat, value] of Object.entries(item.stats)) add(stat, value);
    worn.armor += item.armor ?? 0;
    if (slot === "arma" && item.dmg) {
      worn.dmg = item.dmg;
      worn.undead = base.undead ?? 0;
      add("ias", base.speed ?? 0);
    }
  }
  return worn;
}

/** Gives the skills on the keys 1 to 4: first the player's own choice, then the others of the class. */
export function skillBar(data: RpgData, { bar = [], cls }: RpgHero): string[] {
  const [, ...skills] = data.classes.get(cls)!.skills;
  const chosen = bar.filter((id) => data.classes.get(cls)!.skills.includes(id));
  return [...chosen, ...skills.filter((id) => !chosen.includes(id))].slice(0, SKILL_KEYS);
}

/** Gives the experience that it takes to complete this level. */
export function xpToLevel(level: number): number {
  return Math.round(70 * level ** 1.65);
}

/** Has to run after every change of equipment, points or shouts. */
export function refreshStats(v: Valley): void {
  const { buff, data, hero, heroUnit } = v;
  if (!hero) return;
  v.st = heroStats(data, hero, buff.t > 0 ? buff : undefined);
  v.hp = Math.min(v.hp, v.st.maxHp);
  v.res = Math.min(v.res, v.st.maxRes);
  v.stage.changed();
  if (!heroUnit) return;
  heroUnit.maxHp = v.st.maxHp;
  heroUnit.armor = v.st.armor;
}

/** Gives the rank of a skill, with the ranks that items add. A skill that the hero hasn't learned has rank 0,
 * whatever he wears. */
export function rank({ hero, st }: Valley, id: string): number {
  const learned = hero?.ranks[id] ?? 0;
  return learned > 0 ? learned + st.skill : 0;
}

export function addGold(v: Valley, amount: number): void {
  if (!v.hero) return;
  v.hero.gold += amount;
  achieve(v, "rpg_gold", v.hero.gold, "max");
}

/** Gives the hero experience, and the levels that it brings. */
export function gainXp(v: Valley, amount: number): void {
  const { data, hero } = v;
  const { maxLevel, skillPerLevel, statPerLevel } = data.rules;
  if (!hero || hero.level >= maxLevel) return;
  const before = hero.level;
  hero.xp += Math.round(amount);
  while (hero.level < maxLevel && hero.xp >= xpToLevel(hero.level)) {
    hero.xp -= xpToLevel(hero.level);
    hero.level++;
    hero.statPts += statPerLevel;
    hero.skillPts += skillPerLevel;
  }
  if (hero.level > before) levelUp(v, hero, hero.level - before);
}

/** `gained` is the number of levels that the hero has gained at once. */
function levelUp(v: Valley, { level }: RpgHero, gained: number): void {
  const { data, heroUnit, stage } = v;
  const { resource, skills } = heroClass(v);
  const { skillPerLevel, statPerLevel } = data.rules;
  refreshStats(v);
  heal(v, v.st.maxHp);
  if (resource.regen > 0) v.res = v.st.maxRes;
  stage.sound("rpg_levelup", "checkpoint", { volume: 0.9 });
  stage.banner(
    translate("Nível {n}!", { n: level }),
    translate("+{a} pontos de atributo · +{b} de habilidade", {
      a: gained * statPerLevel,
      b: gained * skillPerLevel,
    }),
    GOLD,
  );
  if (heroUnit) {
    const { x, z } = heroUnit;
    stage.ring(x, z, 2.5, GOLD, 0.8);
    stage.burst(x, 0.2, z, { count: 40, colour: "#ffe27a", rise: 2.4, spread: 0.5, life: 0.9, around: 0.5 });
  }
  achieve(v, "rpg_level", level, "max");
  for (const id of skills) {
    const skill = data.skills.get(id);
    if (!skill || skill.unlock > level || skill.unlock <= level - gained) continue;
    stage.toast(translate("Nova habilidade disponível: {s}", { s: translate(skill.name) }), GOLD);
  }
  stage.changed();
}

/** Saves the hero as he is now. Nothing is saved while the title or the list of heroes shows, since another window
 * may be playing him. */
export function saveNow(v: Valley): void {
  v.saveT = Number.POSITIVE_INFINITY;
  const { explored, grid, hero, heroUnit, phase, places, stage, test } = v;
  if (!hero || !heroUnit || test || phase === "idle" || phase === "select") return;
  hero.pos = [Math.round(heroUnit.x * 10) / 10, Math.round(heroUnit.z * 10) / 10];
  hero.fog[places.level] = { w: grid.W, b: packBits(explored) };
  hero.explored = "";
  hero.where = places.level;
  keepEarned(v, hero);
  stage.save(hero);
}

/** Saves the hero with the next step, because the player may close the page right after a choice. */
export function saveSoon(v: Valley): void {
  v.saveT = 0;
}

/** Saves the hero within some seconds, because he has got or done something. A device that fails tells nobody before,
 * so this is all that he can lose. */
export function saveInTime(v: Valley): void {
  v.saveT = Math.min(v.saveT, SAVE_AFTER);
}

/** Packs eight cells into each byte, the first into the lowest bit, and writes the bytes as Base64. */
export function packBits(cells: Uint8Array): string {
  let bytes = "";
  for (let i = 0; i < cells.length; i += 8) {
    let byte = 0;
    for (let bit = 0; bit < 8; bit++) if (cells[i + bit]) byte |= 1 << bit;
    bytes += String.fromCharCode(byte);
  }
  return btoa(bytes);
}

/** Reads what `packBits` has written. From a text that can't be read it gives only unseen cells. */
export function unpackBits(text: string, count: number): Uint8Array {
  const cells = new Uint8Array(count);
  let bytes = "";
  try {
    bytes = atob(text);
  } catch {
    return cells;
  }
  for (let i = 0; i < count && i < bytes.length * 8; i++) {
    cells[i] = (bytes.charCodeAt(i >> 3) >> (i & 7)) & 1;
  }
  return cells;
}
