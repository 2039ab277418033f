// Plays a side by itself: the bosses, each with his power, and both sides when the balance is measured.
import { anyOf } from "../../../core/random";
import { type DominoSiegeBattle, other, type SiegeMove } from "./battle";
import type { SiegeEnd, SiegeEvent } from "./events";
import { BOSS, DIR_DX, DIR_DY, DIRECTIONS, PLAYER, ROCK, type Side } from "./field";
import { pips, RUBBLE } from "./slabs";

/** The beaver tries these directions in turn: up, right, left, down. */
const DAM_DIRECTIONS = [0, 1, 3, 2] as const;

/** Plays one whole turn. It draws until there is a move, and passes when the pile is empty. */
export function autoTurn(battle: DominoSiegeBattle, side: Side, noise: number): SiegeEvent[] {
  const events = side === BOSS ? bossPower(battle) : [];
  for (;;) {
    const move = pickMove(battle, side, noise);
    if (move) return [...events, ...battle.play(move)];
    if (battle.pile.length === 0) return [...events, ...battle.pass()];
    events.push(...battle.draw());
  }
}

/** Picks the move that looks best. The larger `noise` is, the more often it picks a worse one. */
function pickMove(battle: DominoSiegeBattle, side: Side, noise: number): SiegeMove | undefined {
  const threat = battle.nearest(battle.ownEnds(other(side)));
  let best: SiegeMove | undefined;
  let highest = Number.NEGATIVE_INFINITY;
  for (const move of battle.moves(side)) {
    const worth = move.block ? (threat <= 4 ? 14 - threat : 3) : worthOfLaying(battle, side, move);
    const slab = battle.hands[side][move.tile];
    const score = worth + 0.3 * pips(slab) + (battle.rng() - 0.5) * 30 * noise;
    if (score <= highest) continue;
    highest = score;
    best = move;
  }
  return best;
}

function worthOfLaying(battle: DominoSiegeBattle, side: Side, move: SiegeMove): number {
  const slab = battle.hands[side][move.tile];
  const end = battle.ends.find(({ id }) => id === move.end)!;
  const [c, r] = move.cells.at(-1)!;
  const arrives = move.cells.some((cell) => battle.goalHit(side, ...cell));
  const to = arrives ? 0 : battle.dist(c, r, side);
  const room = DIRECTIONS.filter((d) => battle.isOpenGround(c + DIR_DX[d], r + DIR_DY[d])).length;
  let worth = 4 * (battle.dist(end.c, end.r, side) - to) + 1.2 * move.outer + 1.5 * room;
  if (to === 0) worth += 40;
  if (move.outer === RUBBLE) worth -= 6;
  if (slab.a === slab.b) worth += 3;
  if (room === 0) worth -= 10;
  if (slab.sp === "catapulta") worth += move.outer;
  return worth;
}

/** Uses the boss's power, if he has one that works at the beginning of his turns. */
export function bossPower(battle: DominoSiegeBattle): SiegeEvent[] {
  if (!battle.isPowerDue) return [];
  switch (battle.spec.boss.id) {
    case "bruxo":
      return curse(battle);
    case "castor":
      return battle.spec.mode === "cerco" ? dam(battle) : [];
    case "bandido":
      return steal(battle);
    default:
      return [];
  }
}

/** Gives the road end that is nearest to its goal. */
function foremost(battle: DominoSiegeBattle, ends: readonly SiegeEnd[]): SiegeEnd | undefined {
  const nearest = battle.nearest(ends);
  return ends.find((end) => battle.dist(end.c, end.r, end.owner) === nearest);
}

function curse(battle: DominoSiegeBattle): SiegeEvent[] {
  const end = foremost(
    battle,
    battle.ownEnds(PLAYER).filter(({ v }) => v !== RUBBLE),
  );
  if (!end) return [];
  end.v = RUBBLE;
  return [{ type: "curse", end: { ...end } }];
}

function dam(battle: DominoSiegeBattle): SiegeEvent[] {
  const end = foremost(battle, battle.ownEnds(PLAYER));
  if (!end) return [];
  for (const direction of DAM_DIRECTIONS) {
    const c = end.c + DIR_DX[direction];
    const r = end.r + DIR_DY[direction];
    if (!battle.isOpenGround(c, r) || battle.targetCell(PLAYER, c, r) || battle.goalHit(BOSS, c, r)) continue;
    battle.grid[r][c] = ROCK;
    return [{ type: "dam", c, r }];
  }
  return [];
}

function steal(battle: DominoSiegeBattle): SiegeEvent[] {
  const [hand, bag] = battle.hands;
  const ordinary = hand.filter(({ sp }) => !sp);
  if (hand.length <= 2 || ordinary.length === 0) return [];
  const tile = anyOf(ordinary, battle.rng);
  hand.splice(hand.indexOf(tile), 1);
  bag.push(tile);
  return [{ type: "steal", tile }];
}
