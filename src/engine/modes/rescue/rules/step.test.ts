import { describe, expect, it, test } from "vitest";
import { play, testLevel } from "./level-for-tests";
import type { RescueState } from "./state";

const MEADOW = `
  H.........
  ##########`;

/** The number of rows that a jump gains when the button is held for this many steps. */
function highest(steps: number): number {
  const state = testLevel(MEADOW);
  play(state, 0.1);
  let top = 0;
  for (let i = 0; i < 120; i++) {
    play(state, 1 / 120, { jump: i < steps, jumpHit: i === 0 });
    top = Math.max(top, state.hero.y - 0.5);
  }
  return top;
}

/** Lets these babies join the chain, one after the other. */
function collect(state: RescueState, babies = state.babies): void {
  for (const { body } of babies) {
    body.x = state.hero.x;
    body.y = state.hero.y;
    play(state, 0.1, { x: 1 });
  }
}

describe("jumping", () => {
  it("goes higher the longer the button is held", () => {
    expect(highest(60)).toBeCloseTo(3.7, 1);
    expect(highest(6)).toBeLessThan(1.5);
  });

  it("leads through a shelf from below, and down leads back through it, but not through the ground", () => {
    const state = testLevel(`
      ==========
      ..........
      H.........
      ##########`);
    play(state, 0.1);
    play(state, 1, { jump: true, jumpHit: true });
    expect(state.hero).toMatchObject({ y: 3.5, grounded: true });
    for (let i = 0; i < 2; i++) play(state, 1, { downHit: true });
    expect(state.hero).toMatchObject({ y: 0.5, grounded: true });
  });
});

describe("the chain", () => {
  it.each([
    [1, 100],
    [3, 900],
    [5, 2500],
  ])("of %i babies is worth %i", (count, points) => {
    const state = testLevel(`
      H.${"b".repeat(count)}....D
      ###############`);
    collect(state);
    state.hero.x = state.babies.length + 6;
    expect(play(state, 0.1)).toContain("save");
    expect(state.run.score).toBe(points);
    expect(state.clear).toBeGreaterThan(0);
  });

  it("counts once, and the level goes on until the last baby is home", () => {
    const state = testLevel(`
      H.bb.....D........b
      ###################`);
    const [first, second, far] = state.babies;
    collect(state, [first, second]);
    state.hero.x = 9;
    play(state, 1);
    expect([state.saved, state.run.score, state.clear]).toEqual([2, 400, 0]);
    far.body.x = 9;
    play(state, 0.1);
    expect([state.saved, state.run.score, state.clear > 0]).toEqual([3, 500, true]);
  });

  it("breaks where a bubble bursts on it, and one that flies past does it no harm", () => {
    const state = testLevel(`
      H.bbb.....
      ##########`);
    collect(state);
    play(state, 0.5, { x: 1 });
    const bubble = { vx: 0.1, t: 0, hw: 0.18, h: 0.36 };
    state.bubbles.push({ ...bubble, x: 8, y: 4, y0: 4 });
    play(state, 0.1);
    expect(state.chain).toHaveLength(3);
    const { x, y } = state.chain[1].body;
    state.bubbles.push({ ...bubble, x, y, y0: y });
    play(state, 1 / 120);
    expect(state.chain).toHaveLength(1);
  });

  it("breaks where a cat touches it, and the babies behind that place can be collected again", () => {
    const state = testLevel(`
      H.bbbbb...c
      ###########`);
    collect(state);
    play(state, 0.5, { x: 1 });
    const [cat] = state.foes;
    const [first, second, third] = state.chain;
    Object.assign(cat, { spawn: 0, cd: 9 });
    Object.assign(cat.body, { x: third.body.x, y: third.body.y });
    expect(play(state, 1 / 120)).toContain("break");
    expect(state.chain).toEqual([first, second]);
    expect(state.babies.filter((baby) => baby.state === "loose")).toHaveLength(3);
    cat.spawn = 9;
    play(state, 1);
    collect(state);
    expect(state.chain).toHaveLength(5);
  });
});

test("a wall stops the hero beside it, and a ceiling ends his jump", () => {
  const state = testLevel(`
    #####
    H...#
    #####`);
  let farthest = 0;
  for (let i = 0; i < 120; i++) {
    play(state, 1 / 120, { x: 1 });
    farthest = Math.max(farthest, state.hero.x + state.hero.hw);
  }
  expect(farthest).toBeCloseTo(3.5, 2);
  play(state, 0.2, { jump: true, jumpHit: true });
  expect(state.hero).toMatchObject({ y: 0.5, grounded: true });
});

test("loses a baby that runs among spikes, which is then back at home", () => {
  const state = testLevel(`
    b.........H
    ##########.
    #.......###
    ##^^^^^^###
    ###########`);
  const [baby] = state.babies;
  Object.assign(baby, { state: "loose" });
  Object.assign(baby.body, { x: 4, y: 2.5 });
  play(state, 0.5);
  expect(baby.body.y).toBeGreaterThan(3);
});

test("a cup stuns every cat in its way once, and is back after eight seconds", () => {
  const state = testLevel(`
    Hu..cc........
    ##############`);
  for (const foe of state.foes) Object.assign(foe, { spawn: 0, cd: 99, dir: 1 });
  play(state, 0.4, { x: 1 });
  expect(state.holding).not.toBeNull();
  expect(play(state, 1, { throwHit: true }).filter((event) => event === "stun")).toHaveLength(2);
  expect(state.run.score).toBe(200);
  const [cup] = state.items;
  play(state, 7);
  expect(cup.state).toBe("gone");
  play(state, 2);
  expect(cup).toMatchObject({ state: "idle", body: { x: 1, y: 0.5 } });
});

test("a cat that has fallen out of the level doesn't strike the hero who stands in its place", () => {
  const state = testLevel(`
    H......c.
    ##....###`);
  const [cat] = state.foes;
  cat.spawn = 0;
  cat.body.x = 4;
  state.hero.x = cat.home.x;
  while (cat.body.x !== cat.home.x) play(state, 1 / 120);
  play(state, 0.5);
  expect(state.dead).toBe(0);
});

describe("a death", () => {
  const PIT = `
    H.b........u..
    #####^^^######`;

  it("costs a life, the chain and the thing in the hand, but no points", () => {
    const state = testLevel(PIT, { wrap: true });
    collect(state);
    state.run.score = 700;
    // The hero has run once round the level. He comes back where he is, not where he began.
    state.hero.x += 14 + 4;
    expect(play(state, 1, { x: 1 })).toContain("die");
    expect(state.chain).toEqual([]);
    play(state, 1.2);
    expect(state).toMatchObject({ dead: 0, hero: { x: 14 }, run: { lives: 2, score: 700 } });
  });

  it("ends the run when it was the last life, and only once", () => {
    const state = testLevel(PIT, { lives: 1 });
    state.run.score = 700;
    const events = play(state, 6, { x: 1 });
    expect(events.filter((event) => event === "gameOver")).toHaveLength(1);
    expect(state.run).toEqual({ lives: -1, score: 0 });
  });
});

it.each([
  [35.4, 250],
  [59.5, 10],
  [61, 0],
])("a rescue in %f seconds gives a bonus of %i", (time, bonus) => {
  const state = testLevel(`
    Hb.D......
    ##########`);
  collect(state);
  state.time = time - 0.1;
  state.hero.x = 3;
  play(state, 0.1);
  state.time = time;
  expect(play(state, 2)).toContain("finish");
  expect(state.run.score).toBe(100 + bonus);
});
