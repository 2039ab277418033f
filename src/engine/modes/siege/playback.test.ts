import { expect, test } from "vitest";
import { countEvent } from "./counters";
import { BattlePlayback } from "./playback";
import { DominoSiegeBattle } from "./rules/battle";
import type { SiegeEvent } from "./rules/events";
import { BOSS, PLAYER } from "./rules/field";
import { genLevel } from "./rules/levels";
import { SiegeLayout } from "./view/layout";

const FRAME = 1 / 60;

/** A battle whose sounds are recorded. */
function watch(n = 1) {
  const heard: string[] = [];
  const playback = new BattlePlayback({ sfx: (name) => heard.push(name) }, new SiegeLayout());
  const battle = new DominoSiegeBattle(genLevel(n), [], 5);
  playback.start(battle);
  heard.length = 0;
  const seconds = () => {
    let time = 0;
    while (playback.play(FRAME)) time += FRAME;
    return time;
  };
  return { battle, heard, playback, seconds };
}

test("the player sees a slab first and then its damage", () => {
  const { battle, heard, playback, seconds } = watch();
  battle.hands[PLAYER] = [
    { id: 1, a: 3, b: 6 },
    { id: 2, a: 1, b: 1 },
  ];
  playback.push(battle.play(battle.moves(PLAYER)[0]));
  expect(battle.hp[BOSS]).toBe(47);
  expect([playback.idle, playback.shown, playback.dispHp[BOSS]]).toEqual([false, 0, 50]);
  playback.play(FRAME);
  expect([playback.shown, playback.dispHp[BOSS]]).toEqual([1, 50]);
  expect(seconds()).toBeCloseTo(0.38 + 0.22, 1);
  expect([playback.idle, playback.dispHp[BOSS]]).toEqual([true, 47]);
  expect(heard).toEqual(["kp_place", "kp_hit"]);

  // The knight walks to the new road end.
  const [knight] = playback.walkers.list;
  const from = knight.y;
  playback.updateFx(0.1);
  expect(from - knight.y).toBeCloseTo(7);
  playback.updateFx(5);
  expect([knight.x, knight.y]).toEqual([knight.tx, knight.ty]);
});

test("on a wide window, the player's texts stand over his slabs on the panel", () => {
  const layout = new SiegeLayout();
  layout.fit({ width: 1280, height: 800, ratio: 1, top: 0, bottom: 0 }, true);
  const playback = new BattlePlayback({ sfx() {} }, layout);
  playback.push([{ type: "pass", owner: PLAYER }]);
  playback.play(FRAME);
  expect(playback.effects.floats[0].x).toBeGreaterThan(layout.panelX);
});

test.each<{ events: SiegeEvent[]; time: number; heard: string[]; counted: string[] }>([
  {
    events: [{ type: "round", reason: "gate", winner: PLAYER, dmg: 10 }],
    time: 1.1,
    heard: ["kp_gate"],
    counted: ["kp_gate"],
  },
  {
    events: [{ type: "round", reason: "batida", winner: PLAYER, dmg: 10 }],
    time: 1.1,
    heard: ["kp_round"],
    counted: ["kp_batida"],
  },
  {
    events: [{ type: "round", reason: "batida", winner: BOSS, dmg: 10 }],
    time: 1.1,
    heard: ["kp_hurt"],
    counted: [],
  },
  {
    events: [
      { type: "tower", i: 0 },
      { type: "dmg", to: PLAYER, n: 1, why: "veneno" },
    ],
    time: 0.92,
    heard: ["kp_gate", "kp_poison"],
    counted: ["kp_tower"],
  },
  {
    events: [
      { type: "draw", owner: BOSS },
      { type: "draw", owner: PLAYER },
      { type: "pass", owner: BOSS },
    ],
    time: 0.84,
    heard: ["kp_draw"],
    counted: [],
  },
])("sounds $heard and counts $counted", ({ counted, events, heard, time }) => {
  const seen = watch(7);
  seen.playback.push(events);
  expect(Math.abs(seen.seconds() - time)).toBeLessThan(0.06);
  expect(seen.heard).toEqual(heard);
  const counters: string[] = [];
  for (const event of events) countEvent(event, { achieve: (name) => counters.push(name) });
  expect(counters).toEqual(counted);
});
