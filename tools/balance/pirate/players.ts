// The simulated players, from one who never steers to one who fights well.
import { makeRng } from "../../../src/engine/core/random";
import type { PirateRun } from "../../../src/engine/modes/pirate/rules/state";
import { BEGINNER, COWARD, makeHuman, SENSIBLE } from "./human";

/** Sets the run's stick. It is called before each step. */
export type Player = (run: PirateRun, dt: number) => void;

export const PLAYERS = {
  idle: () => () => {},
  circling: () => (run) => steer(run, run.time * 0.8),
  "fleeing straight": (seed) => {
    const angle = Math.floor(makeRng(seed)() * 8) * (Math.PI / 4);
    return (run) => steer(run, angle);
  },
  "fleeing cleverly": (seed) => makeHuman(seed, COWARD),
  beginner: (seed) => makeHuman(seed, BEGINNER),
  human: (seed) => makeHuman(seed, SENSIBLE),
} as const satisfies Record<string, (seed: number) => Player>;
export type PlayerName = keyof typeof PLAYERS;

function steer(run: PirateRun, angle: number): void {
  run.input.mv.x = Math.sin(angle);
  run.input.mv.z = -Math.cos(angle);
}
