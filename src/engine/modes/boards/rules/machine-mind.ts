// What the machine players have in common: how far they look, how long, and how often they err.
import { anyOf, type Rng } from "../../../core/random";
import type { Strength } from "../../../kit/board/strength";

/** What a machine thinks with: chance, and a clock in milliseconds. */
export interface Mind {
  readonly random: Rng;
  now(): number;
}

export interface Skill {
  readonly depth: number;
  /** Milliseconds that it thinks at the most. */
  readonly budget: number;
  /** Moves that are worse than the best by no more than this are as good to it. */
  readonly noise: number;
  /** How often it moves without a thought. */
  readonly blunders: number;
}

export type Skills = Readonly<Record<Strength, Skill>>;

/** A better score than this is a won game. */
const CERTAIN = 50000;

/** Sorts the moves themselves by what they promise. */
export function bestFirst<Move>(moves: Move[], promise: (move: Move) => number): Move[] {
  // Most promise nothing and stay where they are, so this beats a general sort.
  const keys = moves.map(promise);
  for (let i = 1; i < moves.length; i++) {
    const [move, key] = [moves[i], keys[i]];
    let at = i;
    for (; at > 0 && keys[at - 1] < key; at--) {
      moves[at] = moves[at - 1];
      keys[at] = keys[at - 1];
    }
    moves[at] = move;
    keys[at] = key;
  }
  return moves;
}

/** Looks one step farther each time, the best moves first, until the time is up or a win is certain. `look` begins a
 * search of this many steps, which scores each move, or gives null once it is late. */
export function chooseMove<Move>(
  moves: readonly Move[],
  { depth, budget, noise, blunders }: Skill,
  { random, now }: Mind,
  look: (steps: number, deadline: number) => (move: Move) => number | null,
): Move {
  if (blunders > 0 && random() < blunders) return anyOf(moves, random);
  const deadline = now() + budget;
  let ranked = moves.map((move) => ({ move, score: 0 }));
  for (let steps = 1; steps <= depth; steps++) {
    const scoreOf = look(steps, deadline);
    const scores: typeof ranked = [];
    for (const { move } of ranked) {
      const score = scoreOf(move);
      if (score === null) break;
      scores.push({ move, score });
    }
    if (scores.length < ranked.length) break;
    ranked = scores.sort((a, b) => b.score - a.score);
    if (ranked[0].score > CERTAIN) break;
  }
  const best = ranked[0].score;
  return anyOf(
    ranked.filter(({ score }) => score >= best - noise),
    random,
  ).move;
}
