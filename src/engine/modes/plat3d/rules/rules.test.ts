// Tests of the hero on a small stage: a floor that ends at x = 20, with whatever a case adds to it.
import { describe, expect, test, vi } from "vitest";
import type { EntityDef, LevelDef, Vec3 } from "../../../level/level-def";
import { World } from "../../../world/world";
import { timeAtEnd } from "./fate";
import { buildObjects } from "./level-objects";
import { PLAT3D_STEP } from "./physics";
import { makeRun, type Plat3dInput, type Plat3dRun } from "./run";
import { step } from "./step";

const STILL: Plat3dInput = {
  x: 0,
  y: 0,
  jump: false,
  jumpHit: false,
  pound: false,
  poundHit: false,
  run: false,
};
const JUMP = { jump: true, jumpHit: true };
const RIGHT = { x: 1, run: true };

const thing = (tag: string, ...pos: Vec3): EntityDef => ({ type: "thing", tag, pos });

function stage(entities: EntityDef[] = [], { hazard = false, hearts = 3, lives = 5, timeLimit = 0 } = {}) {
  const level = {
    id: "stage",
    start: { pos: [0, 1, 0], view: 0 },
    killY: -6,
    blocks: [
      { from: [-20, 0, -5], to: [20, 0, 5], type: "stone" },
      ...(hazard ? [{ at: [2, 1, 0], type: "spikes" }] : []),
    ],
    entities,
    requiredCrystals: [],
  } as LevelDef;
  const session = { lives: -1, coins: 0 };
  const run = makeRun(new World(level), level, { hearts, lives, timeLimit }, session);
  const play = (seconds: number, input: Partial<Plat3dInput> = {}) => {
    const pressed = { ...STILL, ...input };
    for (let i = 0; i < Math.round(seconds / PLAT3D_STEP); i++) {
      step(run, pressed);
      pressed.jumpHit = pressed.poundHit = false;
    }
  };
  play(0.1);
  run.events.length = 0;
  return { run, hero: run.hero, session, play };
}

const told = (run: Plat3dRun) => run.events.map(({ what }) => what);

function put({ hero }: Plat3dRun, x: number, y: number, vy = 0): void {
  hero.pos.splice(0, 3, x, y, 0);
  hero.vel.splice(0, 3, 0, vy, 0);
  hero.grounded = false;
}

describe("jumps", () => {
  test("a press just before landing or just after the ledge still counts", () => {
    const early = stage();
    put(early.run, 0, 2, -10);
    early.play(0.15, JUMP);
    expect(told(early.run)).toContain("jump");

    const late = stage();
    put(late.run, 19.8, 0.96);
    late.play(0.05, RIGHT);
    while (late.hero.grounded) late.play(PLAT3D_STEP, RIGHT);
    late.play(0.08, RIGHT);
    late.play(PLAT3D_STEP, { ...RIGHT, ...JUMP });
    expect(late.hero.vel[1]).toBeGreaterThan(10);
  });

  test("go higher in a row, and the row begins again after a pause", () => {
    const { hero, play, run } = stage();
    put(run, -18, 0.96);
    play(0.3, RIGHT);
    const speeds = Array.from({ length: 4 }, () => {
      play(PLAT3D_STEP, { ...RIGHT, ...JUMP });
      const speed = Math.ceil(10 * hero.vel[1]) / 10;
      while (!hero.grounded) play(PLAT3D_STEP, { x: hero.pos[0] > 0 ? -1 : 1, run: true });
      return speed;
    });
    expect(speeds.map(Math.round)).toEqual([12, 14, 16, 16]);
    play(0.3, { x: -1, run: true });
    play(PLAT3D_STEP, { x: -1, run: true, ...JUMP });
    expect(hero.chain).toBe(0);
  });

  test("from a crouch at speed are very long, and can't be steered", () => {
    const { hero, play } = stage();
    play(0.3, RIGHT);
    play(PLAT3D_STEP, { ...RIGHT, pound: true, ...JUMP });
    expect(hero.longJump).toBe(true);
    play(0.2, { x: -1, run: true });
    expect(hero.vel[0]).toBeCloseTo(12);
  });
});

test("a crate gives its coins one by one, and a cat that stands on it falls down", () => {
  const { play, run, session } = stage([thing("caixa:2", 0, 3, 0), thing("inimigo:gato_preto:1", 0, 4, 0)]);
  for (let i = 0; i < 3; i++) {
    play(0.5, JUMP);
    play(0.3);
  }
  expect(session.coins).toBe(2);
  expect(run.objects.foes[0].dead).toBeGreaterThan(0);
  expect(told(run).filter((what) => what === "head")).toHaveLength(1);
  expect(run.objects.coins.every(({ taken }) => taken)).toBe(true);
});

test("a cat turns back at a crate, so the hero is safe on top of it", () => {
  const { hero, play, run } = stage([thing("caixa", 3, 1, 0), thing("inimigo:gato_preto:4", 6, 1, 0)]);
  put(run, 3, 2.5);
  play(5);
  expect([hero.hearts, Math.round(run.objects.foes[0].pos[0])]).toEqual([3, 4]);
});

test("a crate with a heart heals, but not above the usual number", () => {
  const { hero, play, run } = stage([thing("caixa:vida", 0, 3, 0)]);
  hero.hearts = 1;
  play(0.5, JUMP);
  expect(run.objects.hearts).toHaveLength(1);
  put(run, 0, 4.5);
  play(0.3);
  expect(hero.hearts).toBe(2);
});

test.each([
  { name: "a stomp", jump: false, vy: 11 },
  { name: "a stomp with the jump held", jump: true, vy: 14 },
])("$name kills the cat and throws the hero up", ({ jump, vy }) => {
  const { hero, play, run } = stage([thing("inimigo", 2, 1, 0)]);
  put(run, 2, 1.9, -5);
  while (run.stomps === 0) play(PLAT3D_STEP, { jump });
  expect(hero.vel[1]).toBe(vy);
  expect(hero.hearts).toBe(3);
});

test("two cats that are stomped together both die, and neither hurts the hero", () => {
  const { hero, play, run } = stage([thing("inimigo", 2, 1, 0), thing("inimigo", 2.2, 1, 0)]);
  put(run, 2.1, 1.9, -5);
  play(0.1);
  expect([run.stomps, hero.hearts]).toEqual([2, 3]);
});

test("cats, spikes and falls cost hearts and lives, and the last life ends the game", () => {
  const { hero, play, run, session } = stage([thing("inimigo", 1.2, 1, 0)], { hazard: true, lives: 2 });
  play(0.3);
  expect([hero.hearts, hero.invuln > 0]).toEqual([2, true]);
  run.objects.foes.length = 0;
  hero.invuln = 0;
  put(run, 2, 0.96);
  play(PLAT3D_STEP);
  expect([hero.hearts, hero.vel[1]]).toEqual([1, 9]);
  put(run, 30, 0);
  play(3);
  expect([hero.hearts, session.lives, Math.round(hero.pos[0])]).toEqual([3, 1, 0]);
  put(run, 30, 0);
  while (!run.over) play(PLAT3D_STEP);
  expect(told(run).at(-1)).toBe("gameover");
  expect(session).toEqual({ lives: -1, coins: 0 });
});

test("the hero hangs in the air before he pounds down, and then throws over cats that are near", () => {
  const { hero, play, run } = stage([thing("inimigo", 1.4, 1, 0)]);
  put(run, 0, 4, 5);
  play(0.2, { pound: true, poundHit: true });
  expect([hero.pos[1], hero.pound]).toEqual([4, "spin"]);
  play(0.3);
  expect([hero.grounded, run.stomps]).toEqual([true, 1]);
});

test("a platform carries the hero along, and a spring throws him up", () => {
  const { hero, play, run } = stage([thing("plataforma:6,2,0:4", 0, 2, 3), thing("mola", -5, 1, 0)]);
  put(run, 0, 3);
  hero.pos[2] = 3;
  play(1.9);
  expect(hero.pos[0]).toBeGreaterThan(5);
  expect(hero.pos[1]).toBeGreaterThan(4);
  put(run, -5, 2, -1);
  play(0.7);
  expect(hero.pos[1]).toBeGreaterThan(6);
});

test("a hero whom a rising lift meets before he pounds down can go on", () => {
  const { hero, play, run } = stage([thing("plataforma:0,6,0:4", 0, 2, 3)]);
  put(run, 0, 3);
  hero.pos[2] = 3;
  play(0.8);
  play(0.03, JUMP);
  play(0.5, { poundHit: true });
  play(0.5, RIGHT);
  expect([hero.pound, hero.pos[0] > 1]).toEqual(["none", true]);
});

test("cats turn at the end of their range and at ledges, also when they follow the hero", () => {
  const { play, run } = stage([thing("inimigo:gato_preto:9", 18, 1, 0), thing("inimigo::1:z", -15, 1, 0)]);
  const [edge, short] = run.objects.foes;
  let far = 0;
  for (let i = 0; i < 100; i++) {
    play(0.1);
    far = Math.max(far, Math.abs(short.pos[2]));
    expect(edge.pos[0]).toBeLessThan(20.5);
  }
  expect(far).toBeCloseTo(1, 1);
  put(run, 22, 2);
  run.hero.dead = 0;
  for (let i = 0; i < 60; i++) {
    put(run, 22, 1.5);
    play(PLAT3D_STEP);
  }
  expect(edge.pos[0]).toBeLessThan(20.5);
  expect(edge.pos[1]).toBeCloseTo(0.5);
});

test("the mast gives a life near its top, and ends the level once", () => {
  const { hero, play, run, session } = stage([thing("bandeira", 3, 1, 0), thing("queijo", 0, 1, 0)]);
  put(run, 3, 7.5);
  hero.invuln = 1;
  play(PLAT3D_STEP);
  // The player may leave while the hero slides down, so all that he has earned is told here.
  expect(told(run)).toEqual(["life", "flagTop", "allCheese"]);
  const time = timeAtEnd(run);
  play(5);
  expect(told(run).slice(3)).toEqual(["complete"]);
  expect(timeAtEnd(run)).toBeCloseTo(time);
  expect([session.lives, hero.pos[1], hero.invuln]).toEqual([6, 1.45, 0]);
});

test("a hero who walks into the mast steps onto the stone at its foot", () => {
  const { hero, play, run } = stage([thing("bandeira", 3, 1, 0)]);
  play(2, { x: 1 });
  expect([run.over, hero.pos[1]]).toEqual([false, 1.45]);
});

test("a checkpoint counts when the hero passes anywhere on its ledge", () => {
  const { hero, play, run } = stage([{ type: "checkpoint", pos: [6, 1, -4] }]);
  hero.pos[2] = 4;
  play(0.5, RIGHT);
  expect(told(run)).not.toContain("check");
  play(1, RIGHT);
  expect(told(run)).toContain("check");
  expect(hero.checkpoint).toEqual([6, expect.closeTo(0.95), -4]);
});

test("every hundredth coin gives a life, and a time that is over stays over", () => {
  const { play, run, session } = stage([thing("moeda", 0, 1, 0)], { timeLimit: 1 });
  expect(session.coins).toBe(1);
  session.coins = 99;
  run.objects.coins[0].taken = false;
  play(0.1);
  expect([session.coins, session.lives]).toEqual([100, 6]);
  play(12);
  expect(run.over).toBe(true);
});

test("tags with missing or wrong values take the defaults, and unknown tags are ignored", () => {
  vi.spyOn(console, "warn").mockReturnValue();
  const { crates, foes, movers } = buildObjects([
    thing("caixa:-3", 0, 0, 0),
    thing("caixa:many", 0, 0, 0),
    thing("inimigo::x", 0, 0, 0),
    thing("plataforma", 0, 0, 0),
    thing("plataforma:2,?:0", 0, 0, 0),
    thing("constructor", 0, 0, 0),
    { type: "toString", pos: [0, 0, 0] },
  ]);
  expect(crates.map(({ left }) => left)).toEqual([1, 1]);
  expect(foes).toMatchObject([{ sheet: "gato_vira_lata", range: 3, axis: 0 }]);
  expect(movers.map(({ delta, period }) => [...delta, period])).toEqual([
    [4, 0, 0, 4],
    [2, 0, 0, 4],
  ]);
});
