import { readFileSync } from "node:fs";
import { describe, expect, test, vi } from "vitest";
import { makeMulberryRng } from "../../../../core/random";
import { parseSquare } from "../../rules/variant";
import { deployArmy } from "./army";
import { JourneyBattle } from "./battle";
import { CHEESE_IDS } from "./catalogue";
import { isBattle, type JourneyStop, readJourney } from "./journey-file";
import {
  applyEffect,
  applyGain,
  isNeeded,
  type JourneyRun,
  newJourneyRun,
  offerPrice,
  rollOffers,
  rollShop,
  runCheck,
  seededRng,
} from "./run";

const FILE = new URL("../../../../../../games/playground/design/journey.json", import.meta.url);
const DATA = JSON.parse(readFileSync(FILE, "utf8"));
const quiet = () => {};
const JOURNEY = readJourney(DATA, quiet)!;

const begin = (seed = 7): JourneyRun => newJourneyRun("queijada", makeMulberryRng(seed), 0);
const withArmy = (...types: number[]): JourneyRun => ({
  ...begin(),
  army: types.map((type, i) => ({ id: i + 1, type, xp: 0, hurt: 0 })),
});
const stopOf = (change: Partial<JourneyStop>): JourneyStop => ({ ...JOURNEY.stops[0], ...change });
const squares = (names: string) => names.split(" ").map(parseSquare);

describe("what a run is offered", () => {
  test("is the same at every call, and different in another run", () => {
    expect(rollOffers(begin(), 101, true)).toEqual(rollOffers(begin(), 101, true));
    expect(rollOffers(begin(), 101, true)).not.toEqual(rollOffers(begin(8), 101, true));
  });

  test("depends only on the seed of the run and the salt", () => {
    expect(seededRng({ seed: 2654435761 }, 1)()).toBeCloseTo(0.26642920868471265, 12);
  });

  test("is three different things, and the first is a cheese if one is missing and promised", () => {
    for (let salt = 0; salt < 200; salt++) {
      const offers = rollOffers(begin(), salt, true);
      expect(offers[0].kind).toBe("cheese");
      const rich = rollOffers({ ...begin(), cheeses: [...CHEESE_IDS] }, salt, true);
      expect(rich.some(({ kind }) => kind === "cheese")).toBe(false);
      for (const three of [offers, rich])
        expect(new Set(three.map(({ id, type }) => id ?? type)).size).toBe(3);
    }
  });

  test("for a shop is three pieces, a trick, a missing cheese, a heart, and a cure for wounded pieces", () => {
    const run = begin();
    const kinds = () => rollShop(run, 3).map(({ kind }) => kind);
    expect(kinds()).toEqual(["unit", "unit", "unit", "trick", "cheese", "heart"]);
    run.army[3].hurt = 1;
    run.cheeses = [...CHEESE_IDS];
    expect(kinds()).toEqual(["unit", "unit", "unit", "trick", "heart", "heal"]);
    expect(offerPrice({ kind: "unit", type: 5 })).toBe(48);
    expect(isNeeded(run, { kind: "heart" })).toBe(false);
    expect(isNeeded({ ...run, hearts: 2 }, { kind: "heart" })).toBe(true);
  });
});

test("a cheese works only once, and provolone also brings a heart", () => {
  const run = begin();
  applyGain(run, { kind: "cheese", id: "provolone" });
  applyGain(run, { kind: "cheese", id: "provolone" });
  expect(run).toMatchObject({ hearts: 4, maxHearts: 4, cheeses: ["provolone"] });
});

test("events take everything that they ask for, or nothing", () => {
  const run = withArmy(6, 1, 4);
  run.crumbs = 7;
  const before = structuredClone(run);
  const random = () => 0;
  expect(applyEffect(run, "trade:pp:unit:j", random)).toBe("missing");
  expect(applyEffect(run, "pay:8:unit:p", random)).toBe("poor");
  expect(applyEffect(run, "gamble:8", random)).toBe("poor");
  expect(run).toEqual(before);
  expect(applyEffect(run, "trade:rp:unit:j", random)).toEqual({ gained: { kind: "unit", type: 7 } });
  expect(run.army.map(({ type }) => type)).toEqual([6, 7]);
  expect(applyEffect(run, "gamble:7", random)).toEqual({ won: 7 });
  expect(run.crumbs).toBe(14);
  expect(applyEffect(run, "pay:4:cheese", random)).toEqual({ gained: { kind: "cheese", id: "parmesao" } });
  expect(run).toMatchObject({ crumbs: 10, cheeses: ["parmesao"] });
});

test("the pieces are placed by rank, without the wounded, and without pawns if there is no room", () => {
  const places = (run: JourneyRun) => deployArmy(run).map(({ sq }) => sq);
  expect(places(withArmy(1, 4, 6, 5))).toEqual(squares("e1 d1 f1 d2"));
  const pawns = withArmy(6, ...Array<number>(8).fill(1));
  expect(places(pawns)).toEqual(squares("e1 d2 e2 c2 f2 b2 g2 a2 h2"));
  pawns.army[1].hurt = 1;
  expect(places(pawns)).toHaveLength(8);
  const crowd = deployArmy(withArmy(1, 1, 6, ...Array<number>(15).fill(2)));
  expect(crowd.map(({ unit }) => unit.type)).toEqual([6, ...Array<number>(15).fill(2)]);
});

describe("after a won battle", () => {
  /** All but the king and the bishop, who sat it out, are taken. */
  function win(run: JourneyRun) {
    run.army[1].hurt = 1;
    run.army[2].xp = 3;
    const battle = new JourneyBattle(run, stopOf({ crumbs: 15 }));
    for (const [square, id] of battle.unitAt) if (id > 1) battle.unitAt.delete(square);
    return battle.settle();
  }

  test("captured pieces are wounded, except veterans, and pieces that stayed out of the battle heal", () => {
    const run = withArmy(6, 3, 4, 2);
    run.cheeses = ["brie"];
    expect(win(run)).toEqual({ losses: { wounded: [2], veterans: [4], dead: [] }, crumbs: 23 });
    expect(run.army.map(({ hurt }) => hurt)).toEqual([0, 0, 0, 1]);
  });

  test("with roquefort all captured pieces are lost, also veterans, and the player gets twice the crumbs", () => {
    const run = withArmy(6, 3, 4, 2);
    run.cheeses = ["roquefort"];
    expect(win(run)).toEqual({ losses: { wounded: [], veterans: [], dead: [4, 2] }, crumbs: 30 });
    expect(run.army.map(({ type }) => type)).toEqual([6, 3]);
  });
});

test("through moves, shots, swaps and explosions, each piece of the player stays the same unit until it is taken", () => {
  const random = makeMulberryRng(3);
  for (const stop of JOURNEY.stops.filter(isBattle)) {
    const battle = new JourneyBattle(withArmy(6, 1, 1, 1, 1, 2, 5, 7, 8, 9, 10, 11, 12), stop);
    const { board } = battle;
    while (!board.status().over) {
      const moves = board.legal();
      const captures = moves.filter(({ captured }) => captured);
      const some = captures.length > 0 && random() < 0.5 ? captures : moves;
      const move = some[Math.floor(random() * some.length)];
      const veteran = battle.track(move);
      expect(veteran?.xp ?? 3).toBe(3);
      board.make(move);
      battle.clear(move);
      const own = [...board.b.entries()].filter(([, piece]) => piece > 0);
      expect(own.map(([square]) => [square, battle.unitOn(square)?.type])).toEqual(own);
      expect(battle.unitAt.size).toBe(own.length);
    }
  }
});

test("new pawns appear after a number of moves, on the free squares of two ranks", () => {
  const rules = { kingStyle: "normal", spawn: 3, fog: false } as const;
  const battle = new JourneyBattle(begin(), stopOf({ rows: ["....k...", "pppp.ppp"], rules }));
  const hatched = Array.from({ length: 30 }, () => {
    battle.enemyMoves++;
    return battle.spawn(() => 0);
  });
  expect(hatched.slice(0, 4)).toEqual([-1, -1, parseSquare("e7"), -1]);
  expect(hatched.filter((square) => square >= 0)).toEqual(squares("e7 a6 b6 c6 d6 e6 f6 g6 h6"));
});

test("a player who leaves just before a new pawn finds it on his return, and only one", () => {
  const stop = stopOf({ rules: { kingStyle: "normal", spawn: 3, fog: false } });
  const run = begin();
  const battle = new JourneyBattle(run, stop);
  battle.enemyMoves = 3;
  const hatchesAfterReturn = () => {
    const again = new JourneyBattle(run, stop);
    again.restore({ ...battle.keep(), army: run.army, earlier: [], twice: false, seconds: 0, last: [] });
    return again.spawn(() => 0) >= 0;
  };
  expect(hatchesAfterReturn()).toBe(true);
  battle.spawn(() => 0);
  expect(hatchesAfterReturn()).toBe(false);
});

test("an interrupted battle goes on, and ends for the army as if nobody had left", () => {
  const stop = stopOf({ crumbs: 10 });
  const left = withArmy(6, 4, 1, 2);
  const battle = new JourneyBattle(left, stop);
  // The pawn takes, then the rook is taken.
  const [rook, pawn] = squares("d1 d2");
  battle.track({ ...battle.board.legal()[0], from: pawn, to: 35, piece: 1, captured: -1 });
  battle.board.b[pawn] = battle.board.b[rook] = 0;
  battle.board.b[35] = 1;
  battle.board.traps[20] = 1;
  battle.enemyMoves = 5;
  const army = withArmy(6, 4, 1, 2).army;
  const before = { ...battle.keep(), army, twice: false };
  left.battle = { ...before, earlier: [before], seconds: 9, last: [11, 35] };
  const run = runCheck(JSON.parse(JSON.stringify(left)), quiet, "")!;
  expect(run).toEqual(left);

  const again = new JourneyBattle(run, stop);
  again.restore(run.battle!);
  expect(again.board.serialize()).toEqual(battle.board.serialize());
  expect(again.enemyMoves).toBe(5);
  expect(again.unitOn(35)).toMatchObject({ type: 1, xp: 1 });
  expect(again.settle().losses.wounded).toEqual([4]);

  // Half a battle is none.
  const { battle: kept } = left;
  for (const damage of [{ pieces: kept.pieces.slice(1) }, { turn: 0 }, { units: undefined }, { last: [64] }])
    expect(runCheck({ ...left, battle: { ...kept, ...damage } }, quiet, "")!.battle).toBeUndefined();
});

test("a run that began before its seconds were counted never has a time", () => {
  const { seconds, ...old } = begin();
  expect([seconds, runCheck(old, quiet, "")]).toEqual([0, old]);
});

describe("unreadable parts are left out", () => {
  test("of the journey's file, and are reported", () => {
    const report = vi.fn();
    const broken = {
      ...DATA,
      stops: [
        { ...DATA.stops[0], kind: "party" },
        { ...DATA.stops[0], rocks: ["e4", "z9"], rows: ["...?k..."] },
        { ...DATA.stops[1], choices: [{ text: "a", effect: "explode:9" }, DATA.stops[1].choices[2]] },
        { ...DATA.stops[0], rows: ["pppp"] },
      ],
    };
    const { stops } = readJourney(broken, report)!;
    expect(stops.map(({ kind }) => kind)).toEqual(["duel", "event"]);
    expect(stops[0].rocks).toEqual(["e4"]);
    expect(stops[1].choices).toHaveLength(1);
    const places = report.mock.calls.flat();
    for (const place of ["stops[0]", "stops[1].rocks[1]", "stops[2].choices[0]", "stops[3]"])
      expect(places).toContain(place);
    expect(readJourney({ ...DATA, stops: [broken.stops[0]] }, quiet)).toBeNull();
  });

  test("and the playground's journey has none", () => {
    const report = vi.fn();
    expect(readJourney(DATA, report)!.stops).toHaveLength(DATA.stops.length);
    expect(report).not.toHaveBeenCalled();
  });

  test("of a stored run, such as unknown pieces, and the run goes on", () => {
    const run = begin();
    const stored = JSON.parse(JSON.stringify(run));
    stored.army.push({ id: 20, type: 99, xp: 0, hurt: 0 });
    stored.cheeses.push("plastic");
    stored.offer = [{ kind: "unit", type: 99 }, { kind: "heart" }];
    expect(runCheck(stored, quiet, "")).toEqual({ ...run, offer: [{ kind: "heart" }] });
    expect(runCheck({ hero: "queijada" }, quiet, "")).toBeUndefined();
  });
});
