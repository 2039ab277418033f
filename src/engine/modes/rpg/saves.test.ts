import { beforeEach, expect, test, vi } from "vitest";
import { makeRng } from "../../core/random";
import { storageKey } from "../../platform/config";
import { stubStorage } from "../../platform/storage-for-tests";
import { lookAgain } from "../../platform/stored-record";
import type { RpgHero } from "./rules/hero-record";
import { newHero } from "./rules/heroes";
import { DATA, valleyWith } from "./rules/valley-for-tests";
import { deleteHero, loadHeroes, saveHero } from "./saves";

const KEY = storageKey("rpg.heroes");
let stored: Record<string, string>;
let now = 1000;
beforeEach(() => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  vi.spyOn(Date, "now").mockImplementation(() => now++);
  stored = stubStorage();
  lookAgain();
});

const makeHero = (name: string) => newHero({ data: DATA, random: Math.random }, name, "maga", now++);
const names = () => loadHeroes(DATA).map(({ name }) => name);

test("heroes are kept one by one, the last played first", () => {
  const [ana, bia] = [makeHero("Ana"), makeHero("Bia")];
  saveHero(ana);
  saveHero(bia);
  ana.gold = 99;
  saveHero(ana);
  ana.gold = 0;
  expect(loadHeroes(DATA).map(({ gold, name }) => [name, gold])).toEqual([
    ["Ana", 99],
    ["Bia", 30],
  ]);
  // The game of a deleted hero may still try to save him when it ends.
  deleteHero(ana.id);
  saveHero(ana);
  expect(names()).toEqual(["Bia"]);
});

test("a hero of a lost class stays stored, and a damaged list is set aside", () => {
  const bard = { ...makeHero("Bardo"), cls: "bardo" };
  stored[KEY] = JSON.stringify([bard]);
  saveHero(makeHero("Ana"));
  expect(names()).toEqual(["Ana"]);
  expect(JSON.parse(stored[KEY])).toMatchObject([bard, { name: "Ana" }]);

  stored[KEY] = `${stored[KEY]}?`;
  lookAgain();
  const damaged = stored[KEY];
  expect(names()).toEqual([]);
  saveHero(makeHero("Bia"));
  expect([names(), stored[`${KEY}.damaged`]]).toEqual([["Bia"], damaged]);
});

test("what isn't a number takes its default, and what the data has lost comes through a game", () => {
  const hero = makeHero("Ana");
  const lost = {
    uid: "x",
    kind: "equip",
    base: "lost",
    rarity: 2,
    ilvl: 4,
    req: 1,
    stats: { hp: 500 },
    armor: 90,
  };
  const bag = [lost, null, ...Array.from({ length: 40 }, () => ({ ...lost, armor: "thick" }))];
  stored[KEY] = JSON.stringify([
    {
      ...hero,
      gold: "rich",
      level: null,
      pos: [1, "east"],
      inv: bag,
      equip: { corpo: lost },
      ranks: { ...hero.ranks, lost: 3 },
      quests: { lost: { s: "active", n: 2 } },
    },
  ]);
  const [read] = loadHeroes(DATA);
  expect(read).toMatchObject({ gold: 0, level: 1, pos: [0, 0] });
  const v = valleyWith({ hero: read });
  expect(v.st.armor).toBe(Math.round(DATA.classes.get("maga")!.base.des / 3));
  saveHero(v.hero);
  expect(loadHeroes(DATA)[0]).toMatchObject({
    inv: { length: 42, 0: lost },
    equip: { corpo: lost },
    ranks: { lost: 3 },
    quests: { lost: { s: "active", n: 2 } },
  });
});

test("two windows, closings, wrong clocks and damaged entries never cost a hero a coin", async () => {
  const rng = makeRng(11);
  const pick = <T>(list: readonly T[]) => list[Math.floor(rng() * list.length)];
  vi.spyOn(Date, "now").mockImplementation(() => 5000 + Math.floor(20 * rng()));
  const openWindow = async () => {
    vi.resetModules();
    return { saves: await import("./saves"), hero: null as RpgHero | null };
  };
  const [one, two] = [await openWindow(), await openWindow()];
  const earned: Record<string, number> = {};
  for (const id of ["ana", "bia"]) {
    one.saves.saveHero({ ...newHero({ data: DATA, random: rng }, id, "maga", 1), id, gold: 0 });
    earned[id] = 0;
  }
  /** The window that started each hero last. */
  const owners = new Map<string, typeof one>();
  const sorts = { elsewhere: 0, ours: 0 };
  for (let step = 0; step < 4000; step++) {
    const page = pick([one, two]);
    const { hero, saves } = page;
    if (!hero || rng() < 0.1) {
      if (hero) {
        saves.saveHero(hero);
        if (owners.get(hero.id) === page) owners.delete(hero.id);
      }
      page.hero = pick(saves.loadHeroes(DATA));
      expect(page.hero.gold).toBe(earned[page.hero.id]);
      saves.saveHero(page.hero);
      owners.set(page.hero.id, page);
    } else if (rng() < 0.05 && owners.get(hero.id) === page) {
      const list: RpgHero[] = JSON.parse(stored[KEY]);
      stored[KEY] = JSON.stringify(list.map((each) => (each.id === hero.id ? { ...each, cls: 7 } : each)));
      saves.saveHero(hero);
    } else {
      hero.gold++;
      const ours = owners.get(hero.id) === page;
      sorts[ours ? "ours" : "elsewhere"]++;
      saves.saveHero(hero);
      expect(saves.heroStatus(hero)).toBe(ours ? "ours" : "elsewhere");
      if (ours) earned[hero.id]++;
    }
    const golds = Object.fromEntries(
      pick([one, two])
        .saves.loadHeroes(DATA)
        .map(({ gold, id }) => [id, gold]),
    );
    expect(golds).toEqual(earned);
  }
  expect(Math.min(...Object.values(sorts))).toBeGreaterThan(100);
});
