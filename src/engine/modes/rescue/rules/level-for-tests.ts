// Small levels for tests, drawn as text whose last row is at height 0: # is solid, = a shelf, ^ spikes, H the hero, b
// a baby, c a cat, u a cup, D the burrow.
import { makeRng } from "../../../core/random";
import type { EntityDef } from "../../../level/level-def";
import type { Block } from "../../../world/world";
import { addThing, noThings } from "./level-things";
import { makeState, RESCUE_STEP, type RescueEventName, type RescueInput, type RescueState } from "./state";
import { step } from "./step";
import { TileGrid } from "./tile-grid";

const BLOCKS: Readonly<Record<string, string>> = { "#": "stone", "=": "wood", "^": "spikes" };
const TAGS: Readonly<Record<string, string>> = { b: "filhote", c: "gato", u: "item:xicara", D: "toca" };

export function makeBlock(x: number, y: number, type: string, z = 0): Block {
  return { x, y, z, type, hidden: false };
}

export function testLevel(text: string, { wrap = false, lives = 3 } = {}): RescueState {
  const rows = text.trim().split("\n");
  const blocks: Block[] = [];
  const things = noThings();
  const random = makeRng(7);
  let start = { x: 0, y: 0 };
  rows.forEach((row, i) => {
    const y = rows.length - 1 - i;
    [...row.trim()].forEach((sign, x) => {
      const def: EntityDef = { type: "thing", pos: [x, y, 0], tag: TAGS[sign] ?? "" };
      if (sign === "H") start = { x, y: y - 0.5 };
      else if (BLOCKS[sign]) blocks.push(makeBlock(x, y, BLOCKS[sign]));
      else addThing(things, def, random);
    });
  });
  const grid = new TileGrid(blocks, { wrap, width: 0, viewH: 14 });
  const settings = { catRespawn: 6, timeBonus: 60 };
  return makeState(grid, start, things, settings, { lives, score: 0 }, random);
}

/** Lets time pass. Presses count in the first step only. Returns the events. */
export function play(
  state: RescueState,
  seconds: number,
  input: Partial<RescueInput> = {},
): RescueEventName[] {
  const held = { x: 0, jump: false, jumpHit: false, downHit: false, throwHit: false, ...input };
  for (let left = Math.round(seconds / RESCUE_STEP); left > 0; left--) {
    step(state, RESCUE_STEP, held);
    held.jumpHit = held.downHit = held.throwHit = false;
  }
  return state.events.splice(0).map(({ name }) => name);
}
