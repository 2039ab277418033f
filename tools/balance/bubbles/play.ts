// Plays bubble levels by the game's own rules.
import { clamp } from "../../../src/engine/core/maths";
import { makeMulberryRng, type Rng } from "../../../src/engine/core/random";
import { BubbleBoard } from "../../../src/engine/modes/bubbles/rules/board";
import { BUBBLE_MAX_AIM, muzzle } from "../../../src/engine/modes/bubbles/rules/flight";
import { genLevel } from "../../../src/engine/modes/bubbles/rules/levels";
import { dealSeed } from "../../../src/engine/modes/bubbles/rules/save";

const WAYS = 40;
const WIDEST = 1.3;

interface Player {
  /** How many of the forty possible shots the player considers. */
  readonly ideas: number;
  /** Largest error of the player's aim, in radians. */
  readonly stray: number;
  /** Whether the player sees where a shot off the wall ends, and also considers the next bubble. */
  readonly cunning: boolean;
}

export const PLAYERS = {
  plain: { ideas: 14, stray: 0.05, cunning: false },
  careful: { ideas: WAYS, stray: 0.015, cunning: true },
} as const satisfies Record<string, Player>;
export type PlayerName = keyof typeof PLAYERS;

interface Idea {
  readonly angle: number;
  readonly worth: number;
}

function shoot(board: BubbleBoard, angle: number) {
  const { x, y } = muzzle(angle);
  const end = board.trace(x, y, angle).at(-1)!;
  return { end, shot: board.resolve(end.x, end.y) };
}

/** The value of a shot as players feel it: fallen bubbles, reached goals, and a place beside bubbles of its own
 * kind. */
function worthOf(board: BubbleBoard, angle: number, rand: Rng, { cunning }: Player): number {
  const after = board.clone();
  const { end, shot } = shoot(after, angle);
  let worth = shot.popped + 1.6 * shot.dropped - 0.012 * end.y + 0.5 * rand();
  after.goals.forEach(({ type, got, n }, i) => {
    const gain = Math.min(got, n) - Math.min(board.goals[i].got, n);
    worth += type === "score" ? gain / 60 : gain * (type === "rats" ? 7 : 3);
  });
  if (after.state === "won") worth += 100;
  if (!cunning && Math.abs(angle) > 0.7) worth -= 1.5;
  if (shot.popped === 0 && touchesItsKind(board, end.x, end.y)) worth += 1;
  return worth;
}

function touchesItsKind(board: BubbleBoard, x: number, y: number): boolean {
  const [loaded] = board.queue;
  return (
    loaded?.t === "c" &&
    board.neighbors(...board.snap(x, y)).some((cell) => board.at(...cell)?.k === loaded.k)
  );
}

function bestIdea(board: BubbleBoard, rand: Rng, player: Player): Idea {
  const ideas = Array.from({ length: player.ideas }, (_, i): Idea => {
    const way = player.cunning ? i : Math.floor(rand() * WAYS);
    const angle = WIDEST * ((2 * way) / (WAYS - 1) - 1);
    return { angle, worth: worthOf(board, angle, rand, player) };
  });
  return ideas.reduce((best, idea) => (idea.worth > best.worth ? idea : best));
}

function takeTurn(board: BubbleBoard, rand: Rng, player: Player): void {
  let idea = bestIdea(board, rand, player);
  if (player.cunning) {
    board.swap();
    const other = bestIdea(board, rand, player);
    if (other.worth > idea.worth + 1) idea = other;
    else board.swap();
  }
  const stray = player.stray * (rand() + rand() - 1);
  shoot(board, clamp(idea.angle + stray, -BUBBLE_MAX_AIM, BUBBLE_MAX_AIM));
}

export interface LevelReport {
  readonly won: boolean;
  readonly stars: number;
  /** Share of the shots that were left. */
  readonly left: number;
}

function playBoard(board: BubbleBoard, name: PlayerName, seed: number): LevelReport {
  const rand = makeMulberryRng(31 * seed + board.spec.n);
  while (board.state === "play") takeTurn(board, rand, PLAYERS[name]);
  return { won: board.state === "won", stars: board.stars(), left: board.shots / board.shotsMax };
}

/** Plays a level's first try. */
export function playLevel(level: number, name: PlayerName, seed: number): LevelReport {
  return playBoard(new BubbleBoard(genLevel(level)), name, seed);
}

/** How many tries a level takes. Some losses bring a new arrangement of bubbles. A level that was never won gives
 * `most` + 1. */
export function triesFor(level: number, name: PlayerName, seed: number, most: number): number {
  const spec = genLevel(level);
  for (let losses = 0; losses < most; losses++) {
    const board = new BubbleBoard(spec, dealSeed(spec.seed, losses));
    if (playBoard(board, name, 1000 * seed + losses).won) return losses + 1;
  }
  return most + 1;
}
