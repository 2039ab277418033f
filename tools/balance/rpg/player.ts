// A simulated player with his hero in the real levels. He reacts after a third of a second, hits what is near, drinks
// when he is hurt, wears what is better, and never reads.
import { readWith } from "../../../src/engine/core/checks";
import type { Markup } from "../../../src/engine/core/markup";
import { makeMulberryRng } from "../../../src/engine/core/random";
import type { LevelDef } from "../../../src/engine/level/level-def";
import { nearestEnemy, nearestUnit } from "../../../src/engine/modes/rpg/rules/aim";
import { useConsumable } from "../../../src/engine/modes/rpg/rules/consumables";
import { EQUIP_SLOTS } from "../../../src/engine/modes/rpg/rules/data";
import { respawnHero } from "../../../src/engine/modes/rpg/rules/harm";
import { HEROES_CHECK } from "../../../src/engine/modes/rpg/rules/hero-check";
import { giveOrder } from "../../../src/engine/modes/rpg/rules/hero-control";
import type { HeroStats, RpgHero } from "../../../src/engine/modes/rpg/rules/hero-record";
import { heroStats, newHero } from "../../../src/engine/modes/rpg/rules/heroes";
import { itemBase, type RpgItem } from "../../../src/engine/modes/rpg/rules/items";
import { LevelPlaces } from "../../../src/engine/modes/rpg/rules/places";
import { canLearn, learnSkill, spendPoint } from "../../../src/engine/modes/rpg/rules/points";
import { DEFAULT_PREFS } from "../../../src/engine/modes/rpg/rules/prefs";
import { openQuests } from "../../../src/engine/modes/rpg/rules/quests";
import { readRpgData } from "../../../src/engine/modes/rpg/rules/read-data";
import { silentStage } from "../../../src/engine/modes/rpg/rules/silent-stage";
import { castSkill } from "../../../src/engine/modes/rpg/rules/skills";
import type { Stage } from "../../../src/engine/modes/rpg/rules/stage";
import { dist } from "../../../src/engine/modes/rpg/rules/units";
import {
  closeStory,
  makeValley,
  nextDifficulty,
  startHero,
  stepValley,
} from "../../../src/engine/modes/rpg/rules/valley";
import type { Valley } from "../../../src/engine/modes/rpg/rules/valley-record";
import { WalkGrid } from "../../../src/engine/modes/rpg/rules/walk-grid";
import { wear } from "../../../src/engine/modes/rpg/rules/wear";
import type { GroundLoot, Order, RpgUnit } from "../../../src/engine/modes/rpg/rules/world";
import { confirmNightmareScreen, nightmareScreen } from "../../../src/engine/modes/rpg/ui/story-screens";
import { World } from "../../../src/engine/world/world";
import { readJsonFile } from "../../lib/read-json.mjs";

const STEP = 1 / 30;
const REACTION = 0.35;
/** The player fights any monster that is this near, wherever he is going. */
const THREAT = 6;
/** Monsters that are farther away than this are out of his picture. */
const SEEN = 14;
const LURED = 6;
const HURT = 0.45;
const HUNGRY = 0.7;
/** Seconds between two presses of a hasty player. */
const STRIKE = 0.5;
/** Seconds after which the player gives up something that leads nowhere. */
const PATIENCE = 60;

const read = (path: string) =>
  readJsonFile(new URL(`../../../games/playground/${path}.json`, import.meta.url));

export const DATA = readRpgData(read("design/rpg"), (place) => {
  throw new Error(`The data doesn't hold: ${place}`);
})!;

export type Mark = "kill" | "level 2" | "magic thing" | "quest" | "boss" | "level 5" | "level 10" | "end";

/** How much equipment the hero was offered or found, and how much of it he could wear at once. */
export interface Gear {
  found: number;
  worn: number;
}

export class Player {
  v: Valley;
  /** Seconds since the game began. */
  time = 0;
  deaths = 0;
  /** Deaths at level 1 and 2, which happen in the first field. */
  earlyDeaths = 0;
  readonly marks: Partial<Record<Mark, number>> = {};
  /** The rewards and quests that the hero has earned but can't get any more. There should be none. */
  readonly lost: string[] = [];
  /** The ids of items that a dungeon's boss has dropped and the hero hasn't picked up yet. */
  readonly owed = new Set<string>();
  /** The character whose dialog has opened, or "". */
  dialog = "";
  gear: Gear = { found: 0, worn: 0 };
  private readonly counted = new WeakSet<RpgItem>();
  private reaction = 0;
  private sinceStrike = 0;
  /** The screen that lies over the valley and waits for a press. */
  private card: "ending" | "nightmare" | null = null;
  /** How many items lay on the ground just before a dungeon's boss fell, or -1. */
  private lyingBefore = -1;
  private nextLevel = "";
  private stored = "";
  private readonly random: () => number;

  /** A hasty player beats every boss before a quest asks for it, enters each dungeon with a full bag, closes the page
   * after every reward, and goes on striking while a screen opens. Nothing kills his hero. He shows whether
   * everything can be done and nothing is lost, not how hard the game is. */
  constructor(
    cls: string,
    seed: number,
    readonly hasty = false,
  ) {
    this.random = makeMulberryRng(seed);
    const hero = newHero({ data: DATA, random: this.random }, "Tico", cls, seed);
    this.v = this.enter("vale", hero);
  }

  get hero(): RpgHero {
    return this.v.hero!;
  }

  get body(): RpgUnit {
    return this.v.heroUnit!;
  }

  mark(name: Mark): void {
    this.marks[name] ??= this.time;
  }

  /** Plays until `holds` is true. Gives false when the player has lost his patience. */
  until(holds: () => boolean, act: () => void, patience = PATIENCE): boolean {
    const end = this.time + patience;
    while (!holds()) {
      if (this.time > end) return false;
      this.step(act);
    }
    return true;
  }

  /** Goes on to the next difficulty. Gives false after the last one. */
  goOn(): boolean {
    const { diff } = this.hero;
    this.card = null;
    closeStory(this.v, "ending");
    nextDifficulty(this.v);
    return this.hero.diff > diff;
  }

  /** Closes the page without a word to the game, as phones do, and starts the stored hero in the valley again. Notes
   * what he has lost by it. */
  closePage(): void {
    if (!this.hasty) return;
    const { hero, v } = this;
    const owned = ({ equip, inv, stash }: RpgHero) =>
      [...inv, ...stash, ...Object.values(equip)].map((item) => item?.uid);
    const uid = ({ gold, item }: Pick<GroundLoot, "gold" | "item">) => item?.uid ?? `${gold} gold`;
    const before = [...owned(hero), ...v.loot.filter(({ earned }) => earned).map(uid)];
    const [back] = readWith(HEROES_CHECK, [JSON.parse(this.stored)], (place) => {
      throw new Error(`The stored hero doesn't hold: ${place}`);
    });
    const left = new Set([
      ...owned(back),
      ...Object.values(back.earned ?? {}).flatMap((all) => all.map(uid)),
    ]);
    for (const each of before) if (each !== undefined && !left.has(each)) this.lost.push(each);
    this.v = this.enter("vale", back);
  }

  countGear(item: RpgItem): void {
    if (item.kind !== "equip" || this.counted.has(item)) return;
    this.counted.add(item);
    this.gear.found++;
    if (item.req <= this.hero.level) this.gear.worn++;
  }

  /** Lets some time pass, and fights whoever comes near. */
  rest(seconds: number): void {
    this.until(
      () => false,
      () => this.fightNear(THREAT),
      seconds,
    );
  }

  private step(act: () => void): void {
    this.time += STEP;
    this.sinceStrike += STEP;
    if (this.card && this.hasty) {
      if (this.sinceStrike >= STRIKE) this.strikeCard();
      return;
    }
    this.reaction -= STEP;
    const { commands } = this.v;
    commands.lifePotion = false;
    commands.resourcePotion = false;
    if (this.reaction <= 0) {
      this.reaction = REACTION;
      this.careForHimself();
      act();
    }
    stepValley(this.v, STEP);
    this.look();
    this.noteDrops();
    if (this.v.phase === "dead" && !this.v.waits.some(({ t }) => t > 0)) this.wake();
    if (this.nextLevel) this.v = this.enter(this.nextLevel, this.hero);
  }

  private look(): void {
    const { kills, level } = this.hero;
    if (kills > 0) this.mark("kill");
    if (level >= 2) this.mark("level 2");
    if (level >= 5) this.mark("level 5");
    if (level >= 10) this.mark("level 10");
  }

  /** Lets the next blow of a hasty player press the button that the open screen has selected. Notes if that would
   * have begun the next difficulty. */
  private strikeCard(): void {
    this.sinceStrike = 0;
    const { card, hero, v } = this;
    this.card = null;
    if (card === "ending") {
      closeStory(v, card);
      return;
    }
    const next = DATA.difficulties[hero.diff + 1];
    const asked = chosen(nightmareScreen(hero, next, openQuests(v)));
    if (asked === "stay" || chosen(confirmNightmareScreen(next)) === "stay") return;
    this.lost.push("every quest, by a strike that met a card,");
  }

  private noteDrops(): void {
    const { inv } = this.hero;
    for (const item of inv) if (item) this.owed.delete(item.uid);
    if (this.lyingBefore < 0) return;
    for (const { item } of this.v.loot.slice(this.lyingBefore)) {
      // The blow may have killed other monsters too. Common items are probably theirs.
      if (item?.kind === "equip" && item.rarity > 0) this.owed.add(item.uid);
    }
    this.lyingBefore = -1;
  }

  private wake(): void {
    this.deaths++;
    if (this.hero.level <= 2) this.earlyDeaths++;
    respawnHero(this.v);
    this.time += 4;
  }

  private enter(level: string, hero: RpgHero): Valley {
    this.nextLevel = "";
    const def = read(`levels/${level}`) as LevelDef;
    const world = new World(def);
    const entities = def.entities ?? [];
    const stage: Stage = {
      ...silentStage(world),
      goToLevel: (next) => {
        this.nextLevel = next;
      },
      open: (window, about = "") => {
        if (window === "dialog") this.dialog = about;
        if (window === "ending") this.mark("end");
        if (window === "ending" || window === "nightmare") this.card = window;
      },
      save: (saved) => {
        this.stored = JSON.stringify(saved);
      },
      achieve: (id) => {
        if (id.startsWith("rpg_boss_")) {
          this.mark("boss");
          if (this.v.dungeon) this.lyingBefore = this.v.loot.length;
        }
        if (id === "rpg_quests") this.mark("quest");
      },
    };
    const v = makeValley({
      data: DATA,
      prefs: DEFAULT_PREFS,
      grid: new WalkGrid(world, def),
      places: new LevelPlaces(def, entities, 1.5).places,
      random: this.random,
      stage,
      test: false,
    });
    v.cheat.god = this.hasty;
    startHero(v, hero);
    if (!hero.introSeen) closeStory(v, "intro");
    return v;
  }

  // What the player does with mouse and keys.

  order(order: Order): void {
    giveOrder(this.v, order, true);
  }

  /** Clicks the next bend of the way, since a goal far away is out of the picture. */
  private head(x: number, z: number): void {
    const { grid, order } = this.v;
    if (order?.type === "move") return;
    const [bend = [x, z]] = grid.path(this.body.x, this.body.z, x, z, Number.POSITIVE_INFINITY) ?? [];
    this.order({ type: "move", x: bend[0], z: bend[1] });
  }

  /** Walks to a place and fights whoever is in the way. Answers whether the hero got there. */
  walkTo(x: number, z: number, near = 2): boolean {
    const there = () => Math.hypot(this.body.x - x, this.body.z - z) <= near;
    return this.until(
      there,
      () => {
        if (!this.fightNear(THREAT)) this.head(x, z);
      },
      120,
    );
  }

  /** Fights a monster that is close and in sight, else the nearest one that `wanted` accepts. Answers whether there
   * is one. */
  fightNear(reach: number, wanted: (unit: RpgUnit) => boolean = () => false): boolean {
    const { v } = this;
    const { x, z } = this.body;
    const attacker = nearestEnemy(v, x, z, THREAT, true);
    const target =
      attacker ?? nearestUnit(v, x, z, reach, (unit) => unit.faction === 1 && !unit.dead && wanted(unit));
    if (!target) return false;
    if (dist(target, this.body) > SEEN) {
      this.head(target.x, target.z);
      return true;
    }
    if (v.order?.type !== "attack" || v.order.unit !== target) {
      this.order({ type: "attack", x: target.x, z: target.z, unit: target });
    }
    this.cast(target);
    return true;
  }

  /** Casts the strongest skill that is ready and sensible. This player neither jumps nor raises the dead. */
  private cast(target: RpgUnit): void {
    const { data, res } = this.v;
    const distance = dist(target, this.body);
    const [, ...skills] = data.classes.get(this.hero.cls)!.skills;
    for (const id of skills.toReversed()) {
      const skill = data.skills.get(id);
      if (!skill || !this.hero.ranks[id] || skill.kind === "blink" || skill.cost > res) continue;
      if (skill.kind === "roll" && this.wouldLure(target)) continue;
      if (skill.kind === "summon" && this.v.units.some(({ dead, mobId }) => !dead && mobId === skill.mob))
        continue;
      if (distance > (skill.range ?? skill.radius ?? 3)) continue;
      if (castSkill(this.v, id, { x: target.x, z: target.z, unit: target })) return;
    }
  }

  /** Answers whether a roll would lead the monster too far from its home, where it would let go and heal. */
  private wouldLure({ spawnX, spawnZ }: RpgUnit): boolean {
    return Math.hypot(this.body.x - spawnX, this.body.z - spawnZ) > LURED;
  }

  private careForHimself(): void {
    const { commands, hp, potHeal, res, st } = this.v;
    if (hp < HUNGRY * st.maxHp && potHeal.t <= 0) this.eat();
    const { belt } = this.hero;
    commands.lifePotion = hp < HURT * st.maxHp && potHeal.t <= 0 && belt.hp > 0;
    const { regen } = this.v.data.classes.get(this.hero.cls)!.resource;
    commands.resourcePotion = regen > 0 && res < 0.15 * st.maxRes && belt.mp > 0;
    this.spendPoints();
  }

  /** Eats cheese while no monster is near. */
  private eat(): void {
    const { x, z } = this.body;
    const food = this.hero.inv.find((item) => item?.base === "queijo");
    if (food && !nearestEnemy(this.v, x, z, THREAT + 1)) useConsumable(this.v, food);
  }

  private spendPoints(): void {
    const { hero, v } = this;
    const { main, skills } = v.data.classes.get(hero.cls)!;
    while (hero.statPts > 0) spendPoint(v, hero.statPts % 2 === 0 ? "vit" : main);
    while (hero.skillPts > 0) {
      const open = skills.filter((id) => canLearn(v, id));
      const fresh = open.find((id) => !hero.ranks[id]);
      const next = fresh ?? open.sort((a, b) => (hero.ranks[a] ?? 0) - (hero.ranks[b] ?? 0))[0];
      if (!next) return;
      learnSkill(v, next);
    }
  }

  /** Picks up what lies around, and wears what is better. */
  tidyUp(): void {
    const { hero, v } = this;
    for (const loot of [...v.loot]) {
      const near = loot.quest !== "" || (dist(loot, this.body) < 14 && hero.inv.includes(null));
      if (loot.item) this.countGear(loot.item);
      if (!loot.item || !near) continue;
      this.until(
        () => !v.loot.includes(loot),
        () => this.fightNear(THREAT) || this.order({ type: "pick", x: loot.x, z: loot.z, loot }),
        loot.quest ? 30 : 8,
      );
    }
    hero.inv.forEach((item, cell) => {
      if (item?.kind !== "equip") return;
      if (item.rarity > 0) this.mark("magic thing");
      const slot = itemBase(v.data, item)!.slot;
      if (item.req <= hero.level && this.worth(item) > this.worth(hero.equip[slot])) wear(v, cell);
    });
  }

  /** Rates an item by how strong the hero is with it. */
  worth(item: RpgItem | undefined): number {
    const { data } = this.v;
    if (!item) return 0;
    const slot = itemBase(data, item)!.slot;
    const equip = Object.fromEntries(
      EQUIP_SLOTS.map((each) => [each, each === slot ? item : this.hero.equip[each]]),
    );
    return strength(heroStats(data, { ...this.hero, equip }), this.hero.level);
  }
}

/** Gives the action of the button that keys and gamepad press first. */
function chosen({ text }: Markup): string {
  return /class="[^"]*k-main[^"]*" data-act="(\w+)"/.exec(text)?.[1] ?? "";
}

function strength(st: HeroStats, level: number): number {
  const { armor, crit, dmg, dmgPct, ias, leech, maxHp, regen, skill } = st;
  const blow =
    ((dmg[0] + dmg[1] + 6) / 2) * (1 + dmgPct) * (1 + 0.6 * crit) * (1 + 0.6 * ias) * (1 + 0.15 * skill);
  return blow * Math.sqrt((maxHp + 8 * regen + 400 * leech) * (1 + armor / (40 + 12 * level)));
}
