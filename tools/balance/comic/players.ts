// Players of three skills for the comic's little games. They see everything late, decide slowly, and make mistakes
// now and then.
import { clamp } from "../../../src/engine/core/maths";
import { makeMulberryRng, type Rng } from "../../../src/engine/core/random";
import type { MiniGameDef } from "../../../src/engine/modes/comic/rules/book";
import { BurrowGame, type BurrowHole } from "../../../src/engine/modes/comic/rules/games/burrow-game";
import { DietGame } from "../../../src/engine/modes/comic/rules/games/diet-game";
import { EscapeGame } from "../../../src/engine/modes/comic/rules/games/escape-game";
import { HookGame, type HookThing } from "../../../src/engine/modes/comic/rules/games/hook-game";
import { LANE_KEYS, SingGame } from "../../../src/engine/modes/comic/rules/games/sing-game";
import type { MiniGame, MiniHost } from "../../../src/engine/modes/comic/rules/mini-game";

export interface Skill {
  /** Seconds between what happens and the player's reaction. */
  readonly late: number;
  /** Seconds between two decisions. */
  readonly think: number;
  /** Share of decisions that are wrong. */
  readonly slip: number;
  /** Largest deviation from the beat, in seconds. */
  readonly beat: number;
  /** Seconds that the player plans ahead. */
  readonly ahead: number;
}

export const SKILLS = {
  "four years": { late: 0.6, think: 0.5, slip: 0.22, beat: 0.17, ahead: 0.5 },
  "eight years": { late: 0.4, think: 0.3, slip: 0.1, beat: 0.095, ahead: 0.8 },
  "grown-up": { late: 0.27, think: 0.18, slip: 0.03, beat: 0.05, ahead: 1.1 },
} as const satisfies Record<string, Skill>;

const STEP = 1 / 60;

/** What a player does before each step of a game. */
type Hand = () => void;

/** Presses a key for one step. */
function strike(game: MiniGame, code: string): void {
  game.keyUp(code);
  game.keyDown(code);
}

interface Steering {
  readonly ax?: number;
  readonly ay?: number;
  readonly dig?: boolean;
}

const STEERING_KEYS = ["ArrowLeft", "ArrowRight", "ArrowUp", "ArrowDown", "Space"] as const;

function steer(game: MiniGame, { ax = 0, ay = 0, dig = false }: Steering): void {
  const held = [ax < 0, ax > 0, ay < 0, ay > 0, dig];
  STEERING_KEYS.forEach((code, i) => {
    if (held[i]) game.keyDown(code);
    else game.keyUp(code);
  });
}

/** Steers by what the player saw a moment ago. */
function steersBy<S>(
  game: MiniGame,
  skill: Skill,
  rng: Rng,
  see: () => S,
  decide: (seen: S) => Steering,
): Hand {
  const seen: S[] = [];
  const late = Math.round(skill.late / STEP);
  let next = 0;
  const anyWay = () => Math.floor(rng() * 3) - 1;
  return () => {
    seen.push(see());
    if (seen.length > late + 1) seen.shift();
    if (game.time < next) return;
    next = game.time + skill.think;
    if (rng() < skill.slip) steer(game, { ax: anyWay(), ay: anyWay() });
    else steer(game, seen.length > late ? decide(seen[0]) : {});
  };
}

const WAYS = [0, -1, 1];

/** Considers nine directions, and takes the one that avoids fish and leads towards something good. */
function cleansSea(game: HookGame, skill: Skill, rng: Rng): Hand {
  const see = () => ({ x: game.x, y: game.y + 70, things: game.things.map((thing) => ({ ...thing })) });
  return steersBy(game, skill, rng, see, ({ x, y, things }) => {
    const fish = things.filter(({ kind }) => kind === "fish");
    const effort = (thing: HookThing) =>
      Math.hypot(thing.x - x, thing.y - y) / (thing.kind === "trash" ? 2.2 : 1);
    const [goal] = things
      .filter((thing) => thing.kind !== "fish" && thing.y > 130 && thing.y < 650)
      .sort((a, b) => effort(a) - effort(b));
    const worth = (ax: number, ay: number) => {
      let clear = Infinity;
      for (let t = 0.1; t < skill.ahead; t += 0.1) {
        const hookX = clamp(x + ax * 300 * Math.max(0, t - 0.1), 80, 1200);
        const hookY = clamp(y + ay * 260 * t, 240, 640);
        for (const each of fish) {
          clear = Math.min(
            clear,
            Math.hypot(hookX - each.x - each.vx * (t + skill.late * 0.7), hookY - each.y),
          );
        }
      }
      const toX = clamp(x + ax * 120, 80, 1200);
      const toY = clamp(y + ay * 100, 240, 640);
      const way = goal ? Math.hypot(goal.x - toX, goal.y - toY) : Math.abs(toY - 440);
      return Math.min(0, clear - 130) * 6 - way * 0.5 - Math.max(0, 600 - toY) * 0.25;
    };
    const ways = WAYS.flatMap((ax) => WAYS.map((ay) => ({ ax, ay, worth: worth(ax, ay) })));
    return ways.reduce((best, way) => (way.worth > best.worth ? way : best));
  });
}

/** Hits every note a little early or late. Some are missed, some hit on the lane beside. */
function sings(game: SingGame, { beat, slip }: Skill, rng: Rng): Hand {
  const bell = () => Math.sqrt(-2 * Math.log(rng() + 1e-9)) * Math.cos(2 * Math.PI * rng());
  const strikes = game.notes
    .filter(() => rng() > slip * 1.2)
    .map(({ t, lane }) => ({
      at: t + bell() * beat,
      lane: rng() < slip * 0.5 ? (lane + 1) % LANE_KEYS.length : lane,
    }))
    .sort((a, b) => a.at - b.at);
  return () => {
    while (strikes[0] && strikes[0].at < game.time + STEP) strike(game, LANE_KEYS[strikes.shift()!.lane][0]);
  };
}

/** Runs away from what would hit the player, otherwise to the next good thing that he can reach. */
function diets(game: DietGame, skill: Skill, rng: Rng): Hand {
  const see = () => ({ x: game.x, foods: game.foods.map((food) => ({ ...food })) });
  return steersBy(game, skill, rng, see, ({ x, foods }) => {
    const falling = foods
      .filter(({ y }) => y < 590)
      .map((food) => ({ ...food, time: (560 - food.y) / food.vy, away: Math.abs(food.x - x) }));
    const bad = falling.find(({ kind, time, away }) => kind !== "good" && time < 0.55 && away < 130);
    if (bad) return { ax: x < 170 ? 1 : x > 1110 ? -1 : Math.sign(x - bad.x) || 1 };
    const [good] = falling
      .filter(({ kind, time, away }) => kind === "good" && away < time * 560 + 60)
      .sort((a, b) => a.time - b.time);
    return good && good.away >= 40 ? { ax: Math.sign(good.x - x) } : {};
  });
}

/** Runs while the chick is far away or dazed. When it comes near, the player digs in and stays down until it has
 * pecked. */
function flees(game: EscapeGame, skill: Skill, rng: Rng): Hand {
  const see = () => ({ hero: game.mx, chick: game.jx, state: game.jState, cool: game.cool });
  return steersBy(game, skill, rng, see, ({ hero, chick, state, cool }) => {
    const away = Math.sign(hero - chick) || 1;
    const cornered = away > 0 ? hero > 1000 : hero < 280;
    if (state === "confused" || state === "peck") return { ax: cornered ? -away : away };
    // The player has learnt how soon the next peck comes.
    if (state === "wind" || (Math.abs(hero - chick) < 175 && cool < 0.25)) return { dig: true };
    return { ax: cornered && cool > 0.4 ? -away : away };
  });
}

/** Hits heads that have been up long enough to be seen. A head that the player has decided to spare stays spared. */
function whacks(game: BurrowGame, { late, think, slip }: Skill, rng: Rng): Hand {
  const since = new Map<BurrowHole, number>();
  const spared = new Set<BurrowHole>();
  let busy = 0;
  return () => {
    for (const hole of game.holes) {
      if (hole.kind && hole.hit <= 0) {
        if (!since.has(hole)) since.set(hole, game.time);
      } else {
        since.delete(hole);
        spared.delete(hole);
      }
    }
    if (game.time < busy) return;
    const seen = [...since].flatMap(([hole, at]) =>
      game.time - at > late + 0.12 && !spared.has(hole) ? hole : [],
    );
    const hole = seen[Math.floor(rng() * seen.length)];
    if (!hole) return;
    if (hole.kind === "worm" || rng() < slip) {
      strike(game, hole.key);
      busy = game.time + think + 0.15;
    } else {
      spared.add(hole);
      busy = game.time + think * 0.5;
    }
  };
}

type Player = (def: MiniGameDef, host: MiniHost, skill: Skill, rng: Rng) => { game: MiniGame; hand: Hand };

function player<G extends MiniGame>(
  Game: new (def: MiniGameDef, host: MiniHost) => G,
  mind: (game: G, skill: Skill, rng: Rng) => Hand,
): Player {
  return (def, host, skill, rng) => {
    const game = new Game(def, host);
    return { game, hand: mind(game, skill, rng) };
  };
}

const PLAYERS: Readonly<Record<string, Player>> = {
  anzol: player(HookGame, cleansSea),
  canto: player(SingGame, sings),
  dieta: player(DietGame, diets),
  fuga: player(EscapeGame, flees),
  toca: player(BurrowGame, whacks),
};

/** Plays a whole game. The same seed gives the same game. */
export function play(def: MiniGameDef, skill: Skill, seed: number): MiniGame {
  const host: MiniHost = {
    sfx: () => {},
    beep: () => {},
    random: makeMulberryRng(seed),
    spriteVariants: (prefix) => Array.from({ length: 9 }, (_, i) => `${prefix}_${i + 1}`),
    spriteWidth: (_, height) => height * 0.6,
  };
  const { game, hand } = PLAYERS[def.id](def, host, skill, makeMulberryRng(seed * 7 + 13));
  game.start();
  while (!game.over) {
    hand();
    game.update(STEP);
  }
  return game;
}
