// What the machine players share: how far and how long they think, and how often they make mistakes.
import { anyOf, type Rng } from "../../../core/random";
import type { Strength } from "../../../kit/board/strength";

/** The random numbers and the clock, in milliseconds, that a machine uses. */
export interface Mind {
  readonly random: Rng;
  now(): number;
}

export interface Skill {
  readonly depth: number;
  /** The most milliseconds that the machine thinks about a move. */
  readonly budget: number;
  /** The machine chooses at random among moves that are worse than the best by no more than this. */
  readonly noise: number;
  /** The share of moves that are played at random. */
  readonly blunders: number;
}

export type Skills = Readonly<Record<Strength, Skill>>;

/** A score above this means that the game is won. */
const CERTAIN = 50000;

/** Sorts the list itself by `promise`, the highest first. */
export function bestFirst<Move>(moves: Move[], promise: (move: Move) => number): Move[] {
  // Most moves promise nothing and keep their places, so this is faster than a general sort.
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

/** Searches one step deeper each time until the time is up or a win is certain. The best moves are tried first. `look`
 * begins a search of this many steps and returns the function that scores a move, or gives null when the time is
 * up. */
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
