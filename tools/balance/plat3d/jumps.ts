// Measures each jump of the hero on flat ground. The gaps and steps of the levels are built for these numbers.
import { PLAT3D_STEP } from "../../../src/engine/modes/plat3d/rules/physics";
import { feetOf, makeRun } from "../../../src/engine/modes/plat3d/rules/run";
import { step } from "../../../src/engine/modes/plat3d/rules/step";

interface Jump {
  readonly name: string;
  readonly run: boolean;
  /** Whether the button is held until the highest point. */
  readonly held: boolean;
  /** The jump's number in a row of jumps. */
  readonly place?: number;
  readonly long?: boolean;
  /** The highest point of the feet, and below, the distance until they are back at their first height. */
  readonly top: number;
  readonly reach: number;
}

export const JUMPS: readonly Jump[] = [
  { name: "tapped, running", run: true, held: false, top: 1.08, reach: 2.9 },
  { name: "held, walking", run: false, held: true, top: 2.07, reach: 3 },
  { name: "held, running", run: true, held: true, top: 2.07, reach: 4.7 },
  { name: "second in a row", run: true, held: true, place: 2, top: 2.74, reach: 5.4 },
  { name: "third in a row", run: true, held: true, place: 3, top: 3.94, reach: 6.5 },
  { name: "long", run: true, held: false, long: true, top: 1.29, reach: 5.7 },
];

const RUN_UP = 12;
const FLOOR = 0.5;

export function measureJump({ run: fast, held, long = false, place = 1 }: Jump): {
  top: number;
  reach: number;
} {
  const world = { solid3: (_x: number, y: number) => y === 0, hazard3: () => false, floorBelow: () => FLOOR };
  const level = { start: { pos: [0, 1, 0] as const }, entities: [] };
  const run = makeRun(world, level, { hearts: 3, lives: 5, timeLimit: 0 }, { lives: -1, coins: 0 });
  const { hero } = run;
  let jumps = 0;
  let crouched = 0;
  let from = 0;
  let top = 0;
  while (jumps < place || !hero.grounded) {
    const ready = hero.grounded && hero.pos[0] >= RUN_UP;
    const pound = long && ready;
    if (pound) crouched++;
    const jumpHit = ready && (!long || crouched > 2);
    if (jumpHit) jumps++;
    step(run, { x: 1, y: 0, run: fast, jump: held || jumpHit, jumpHit, pound, poundHit: false }, PLAT3D_STEP);
    if (jumpHit) from = hero.pos[0];
    if (jumps === place) top = Math.max(top, feetOf(hero) - FLOOR);
  }
  return { top, reach: hero.pos[0] - from };
}
