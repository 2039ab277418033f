// One battle between the rats (the player) and a boss. Both sides build roads from slabs, which are dominoes with a
// crest on each half. A slab continues a road end whose crest it matches, and hurts the opponent by the crest that
// stays open. A round ends when a road reaches its goal, a hand is empty or nobody can move; the battle ends when a
// side has no health left. Callers may only play moves that `moves` has given, and only while the round runs.
import { makeMulberryRng, type Rng } from "../../../core/random";
import type { DamageReason, PlacedSlab, RoundReason, SiegeEnd, SiegeEvent } from "./events";
import {
  BOSS,
  type Cell,
  cellKey,
  DIR_DX,
  DIR_DY,
  DIRECTIONS,
  isAmong,
  OPEN,
  PLAYER,
  RIVER,
  ROCK,
  reverse,
  type Side,
  steps,
} from "./field";
import type { SiegeLevel } from "./levels";
import { ANY, type Crest, outer, pips, RUBBLE, SHIELD_POINTS, type SiegeSlab, type SpecialId } from "./slabs";

export interface SiegeMove {
  /** The slab's place in the hand. */
  readonly tile: number;
  /** The road end that the slab continues, or the opponent's end that it blocks. */
  readonly end: number;
  /** The direction in which the slab lies: one of the four, or `first * 4 + second` for a slab on two cells. It is -1
   * for a block. */
  readonly dir: number;
  /** True when the slab blocks an end of the opponent. It isn't laid on the board then. */
  readonly block: boolean;
  /** The crest that stays open at the road's new end. */
  readonly outer: Crest;
  readonly cells: readonly Cell[];
}

const HAND = 7;
const CRESTS = 7;
const MOST_ENDS = 3;
const FAR = 99;
const TOWER_DETOUR = 5;

const CHEST_GOLD = 10;
const TOWER_DAMAGE = 5;
const LOCKED_DAMAGE = 6;
const EMPTY_HAND_DAMAGE = 5;
const MOST_EMPTY_HAND_DAMAGE = 24;
const ARROWS_EVERY = 4;

export function other(side: Side): Side {
  return side === PLAYER ? BOSS : PLAYER;
}

export class DominoSiegeBattle {
  readonly grid: number[][];
  /** What lies on each cell, by its key: the index of the slab, or -1 and -2 on the starts of player and boss. */
  readonly occ = new Map<number, number>();
  readonly placed: PlacedSlab[] = [];
  readonly ends: SiegeEnd[] = [];
  hands: [SiegeSlab[], SiegeSlab[]] = [[], []];
  /** The slabs that are left to draw. The last one is drawn first. */
  pile: SiegeSlab[] = [];
  /** The health of the player and of the boss. */
  readonly hp: [number, number];
  readonly maxHp: readonly [number, number];
  turn: Side = PLAYER;
  round = 0;
  bossTurns = 0;
  state: "play" | "won" | "lost" = "play";
  /** Why the last round ended and who won it, or null while a round runs. */
  roundOver: { readonly reason: RoundReason; readonly winner: Side } | null = null;

  /** How much damage the player's shield still takes, and how much his banners add to each of his slabs. */
  shield = 0;
  flag = 0;
  /** Gold that the player found in chests. */
  gold = 0;
  /** All the damage that the boss has taken. */
  dealt = 0;
  readonly usedSpecials: SpecialId[] = [];
  readonly chests: Set<number>;
  readonly towersAlive: boolean[];
  /** The special slabs that the player still gets, one in each round. */
  readonly carry: SpecialId[];
  readonly rng: Rng;

  /** The side that passed last, or null if a slab was laid since then. */
  private passed: Side | null = null;
  private revived = false;
  private extraUsed = false;
  private nextId = 1;
  private nextEnd = 1;

  constructor(
    readonly spec: SiegeLevel,
    carry: readonly SpecialId[] = [],
    seed = 0,
  ) {
    this.grid = spec.grid.map((row) => [...row]);
    this.carry = [...carry];
    this.hp = [spec.playerHp, spec.bossHp];
    this.maxHp = [spec.playerHp, spec.bossHp];
    this.chests = new Set(spec.chests.map(([c, r]) => cellKey(c, r)));
    this.towersAlive = spec.towers.map(() => true);
    this.rng = makeMulberryRng(seed || spec.seed * 104729 + 17);
    this.deal();
  }

  /** The crest on both start cells. It changes from round to round. */
  get roundValue(): Crest {
    return CRESTS - 1 - ((this.round - 1) % CRESTS);
  }

  /** Whether the boss's power works in this turn of his. It is false for powers without intervals. */
  get isPowerDue(): boolean {
    const { every } = this.spec.boss;
    return every !== undefined && this.bossTurns > 0 && this.bossTurns % every === 0;
  }

  // Rounds

  /** Starts the next round: clears the board and deals both hands. */
  deal(): void {
    this.round++;
    this.occ.clear();
    this.placed.length = 0;
    this.ends.length = 0;
    this.roundOver = null;
    this.passed = null;
    for (const { sp } of this.hands[PLAYER]) if (sp) this.carry.push(sp);

    const set = this.shuffledSet();
    this.hands = [set.slice(0, HAND), set.slice(HAND, 2 * HAND)];
    this.pile = set.slice(2 * HAND);
    const sp = this.carry.shift();
    if (sp) this.hands[PLAYER].push({ id: this.nextId++, a: ANY, b: 1 + Math.floor(this.rng() * 6), sp });

    for (const side of [PLAYER, BOSS] as const) {
      const [c, r] = this.spec.start[side];
      this.openEnd(side, c, r, this.roundValue);
      this.occ.set(cellKey(c, r), -1 - side);
    }
  }

  /** Gives a shuffled set with every pair of crests, except the double that lies on the start cells. */
  private shuffledSet(): SiegeSlab[] {
    const set: SiegeSlab[] = [];
    for (let a = 0; a < CRESTS; a++) {
      for (let b = a; b < CRESTS; b++) {
        if (a !== b || a !== this.roundValue) set.push({ id: this.nextId++, a, b });
      }
    }
    for (let i = set.length - 1; i > 0; i--) {
      const j = Math.floor(this.rng() * (i + 1));
      [set[i], set[j]] = [set[j], set[i]];
    }
    return set;
  }

  private openEnd(owner: Side, c: number, r: number, v: Crest): void {
    this.ends.push({ id: this.nextEnd++, owner, c, r, v, dead: false });
  }

  // The field

  inside(c: number, r: number): boolean {
    return c >= 0 && r >= 0 && c < this.spec.cols && r < this.spec.rows;
  }

  isFree(c: number, r: number): boolean {
    return !this.occ.has(cellKey(c, r));
  }

  isOpenGround(c: number, r: number): boolean {
    return this.inside(c, r) && this.isFree(c, r) && this.grid[r][c] === OPEN;
  }

  /** Whether a slab can lie on this cell. Bridges also stand in the river, and tunnels on rocks. */
  canStand(c: number, r: number, { sp }: SiegeSlab): boolean {
    if (!this.inside(c, r) || !this.isFree(c, r)) return false;
    const ground = this.grid[r][c];
    return ground === OPEN || (ground === RIVER && sp === "ponte") || (ground === ROCK && sp === "tunel");
  }

  /** Whether this cell is a goal of that side. */
  goalHit(side: Side, c: number, r: number): boolean {
    return isAmong(this.spec.goal[side], c, r);
  }

  /** Gives the standing tower on that cell, or -1. */
  towerAt(c: number, r: number): number {
    return this.spec.towers.findIndex((cells, i) => this.towersAlive[i] && isAmong(cells, c, r));
  }

  /** Whether a road of that side may end on this cell. Goals are such cells, and for the player also towers. */
  targetCell(side: Side, c: number, r: number): boolean {
    return this.goalHit(side, c, r) || (side === PLAYER && this.towerAt(c, r) >= 0);
  }

  private freeTarget(side: Side, c: number, r: number): boolean {
    return this.targetCell(side, c, r) && this.isFree(c, r);
  }

  /** Gives the road ends of a side that can still grow. */
  ownEnds(side: Side): SiegeEnd[] {
    return this.ends.filter((end) => end.owner === side && !end.dead);
  }

  /** Counts the steps from a cell to the side's nearest goal, as if nothing lay between them. For the player, a tower
   * counts as a goal that is a few steps farther. */
  dist(c: number, r: number, side: Side): number {
    let nearest = FAR;
    for (const goal of this.spec.goal[side]) nearest = Math.min(nearest, steps(goal, c, r));
    if (side === BOSS) return nearest;
    this.spec.towers.forEach((cells, i) => {
      if (!this.towersAlive[i]) return;
      for (const cell of cells) nearest = Math.min(nearest, steps(cell, c, r) + TOWER_DETOUR);
    });
    return nearest;
  }

  /** Gives how many steps the foremost of these ends is away from its goal. */
  nearest(ends: readonly SiegeEnd[]): number {
    return ends.reduce((least, end) => Math.min(least, this.dist(end.c, end.r, end.owner)), FAR);
  }

  /** Gives what the slabs in a hand are worth together. */
  handPips(side: Side): number {
    return this.hands[side].reduce((sum, slab) => sum + pips(slab), 0);
  }

  // Moves

  /** Gives all legal moves of a side. */
  moves(side: Side): SiegeMove[] {
    const found: SiegeMove[] = [];
    const own = this.ownEnds(side);
    const opposite = this.ownEnds(other(side));
    this.hands[side].forEach((slab, tile) => {
      for (const end of own) {
        const open = outer(slab, end.v);
        if (open !== undefined) this.findPlaces(side, slab, end, { tile, outer: open }, found);
      }
      const blocks = blockedCrest(slab);
      for (const end of opposite) {
        if (end.v !== RUBBLE && end.v === blocks)
          found.push({ tile, end: end.id, dir: -1, block: true, outer: RUBBLE, cells: [] });
      }
    });
    return found;
  }

  private findPlaces(
    side: Side,
    slab: SiegeSlab,
    end: SiegeEnd,
    laid: Pick<SiegeMove, "tile" | "outer">,
    found: SiegeMove[],
  ): void {
    const add = (dir: number, cells: readonly Cell[]) =>
      found.push({ ...laid, end: end.id, dir, block: false, cells });
    for (const first of DIRECTIONS) {
      const c = end.c + DIR_DX[first];
      const r = end.r + DIR_DY[first];
      if (this.freeTarget(side, c, r)) {
        add(first, [[c, r]]);
        continue;
      }
      if (!this.canStand(c, r, slab)) continue;
      for (const second of DIRECTIONS) {
        if (second === reverse(first)) continue;
        const c2 = c + DIR_DX[second];
        const r2 = r + DIR_DY[second];
        if (!this.canStand(c2, r2, slab) && !this.freeTarget(side, c2, r2)) continue;
        add(first * 4 + second, [
          [c, r],
          [c2, r2],
        ]);
      }
    }
  }

  // Turns

  /** Plays a move for the side whose turn it is. Gives what happened, in its order. */
  play(move: SiegeMove): SiegeEvent[] {
    const events: SiegeEvent[] = [];
    const side = this.turn;
    const [slab] = this.hands[side].splice(move.tile, 1);
    const end = this.ends.find(({ id }) => id === move.end);
    if (!slab || !end) return events;
    this.passed = null;
    if (move.block) {
      end.v = RUBBLE;
      events.push({ type: "block", owner: side, end: { ...end } });
    } else {
      this.lay(slab, end, move, events);
      if (side === PLAYER) this.reap(end, move.cells, events);
      if (this.state === "play" && move.cells.some(([c, r]) => this.goalHit(side, c, r))) {
        this.endRound(side === PLAYER ? "gate" : "camp", side, this.spec.gateDmg, events);
        return events;
      }
    }
    if (this.state !== "play") return events;
    if (this.hands[side].length > 0) this.next(events);
    else {
      const damage = EMPTY_HAND_DAMAGE + this.handPips(other(side));
      this.endRound("batida", side, Math.min(MOST_EMPTY_HAND_DAMAGE, damage), events);
    }
    return events;
  }

  /** Lays the slab at the end of its road, and hurts the opponent. */
  private lay(slab: SiegeSlab, end: SiegeEnd, move: SiegeMove, events: SiegeEvent[]): void {
    const side = this.turn;
    const { cells } = move;
    const inner = slab.sp ? ANY : end.v;
    const p = { tile: slab, owner: side, cells, vals: [inner, move.outer].slice(0, cells.length) };
    for (const [c, r] of cells) this.occ.set(cellKey(c, r), this.placed.length);
    this.placed.push(p);

    const branch =
      !slab.sp && slab.a === slab.b && cells.length === 2 && this.ownEnds(side).length < MOST_ENDS;
    if (branch) this.openEnd(side, ...cells[0], slab.a);
    [end.c, end.r] = cells.at(-1)!;
    end.v = move.outer;

    const dmg = this.strength(slab, move.outer);
    if (slab.sp) this.useSpecial(slab.sp, events);
    events.push({ type: "place", owner: side, p, dmg, branch });
    if (dmg > 0) this.hurt(other(side), dmg, "laje", events);
    if (side === PLAYER && this.spec.boss.id === "sapo" && move.outer % 2 === 1)
      this.hurt(PLAYER, 1, "veneno", events);
  }

  private strength({ sp }: SiegeSlab, open: Crest): number {
    if (this.turn === BOSS) return Math.ceil(open * this.spec.bossHit);
    return (open + this.flag) * (sp === "catapulta" ? 2 : 1);
  }

  private useSpecial(sp: SpecialId, events: SiegeEvent[]): void {
    this.usedSpecials.push(sp);
    if (sp === "bandeira") this.flag++;
    if (sp !== "escudo") return;
    this.shield += SHIELD_POINTS;
    events.push({ type: "shield", n: this.shield });
  }

  /** Gives the player the chests on these cells, and lets the towers on them fall. */
  private reap(end: SiegeEnd, cells: readonly Cell[], events: SiegeEvent[]): void {
    for (const [c, r] of cells) {
      if (this.chests.delete(cellKey(c, r))) {
        this.gold += CHEST_GOLD;
        events.push({ type: "chest", c, r, gold: CHEST_GOLD });
      }
      const tower = this.towerAt(c, r);
      if (tower < 0) continue;
      this.towersAlive[tower] = false;
      end.dead = true;
      events.push({ type: "tower", i: tower });
      this.hurt(BOSS, TOWER_DAMAGE, "torre", events);
    }
  }

  /** Takes a slab from the pile. The turn goes on. */
  draw(): SiegeEvent[] {
    const slab = this.pile.pop();
    if (!slab) return [];
    this.hands[this.turn].push(slab);
    return [{ type: "draw", owner: this.turn }];
  }

  pass(): SiegeEvent[] {
    const side = this.turn;
    const events: SiegeEvent[] = [{ type: "pass", owner: side }];
    // A round is locked only when both sides pass one after the other. The black cat may move twice, so he can pass
    // twice in a row.
    if (this.passed === other(side)) this.endRound("trancado", this.closerSide(), LOCKED_DAMAGE, events);
    else {
      this.passed = side;
      this.next(events);
    }
    return events;
  }

  private closerSide(): Side {
    const [player, boss] = [PLAYER, BOSS].map((side) =>
      this.nearest(this.ends.filter(({ owner }) => owner === side)),
    ) as [number, number];
    if (player !== boss) return player < boss ? PLAYER : BOSS;
    return this.handPips(PLAYER) <= this.handPips(BOSS) ? PLAYER : BOSS;
  }

  private next(events: SiegeEvent[]): void {
    if (this.turn === BOSS) {
      this.shoot(events);
      if (this.state !== "play") return;
      const again = this.spec.boss.id === "preto" && this.isPowerDue;
      if (again && !this.extraUsed) {
        this.extraUsed = true;
        events.push({ type: "extra" });
        return;
      }
    }
    this.extraUsed = false;
    this.giveTurn(other(this.turn));
  }

  private giveTurn(side: Side): void {
    this.turn = side;
    if (side === BOSS) this.bossTurns++;
  }

  private shoot(events: SiegeEvent[]): void {
    const archers = this.towersAlive.filter(Boolean).length;
    if (archers === 0 || this.bossTurns % ARROWS_EVERY !== 0) return;
    events.push({ type: "arrows", n: archers });
    this.hurt(PLAYER, archers, "flechas", events);
  }

  // Damage

  private hurt(side: Side, amount: number, why: DamageReason, events: SiegeEvent[]): void {
    if (this.state !== "play") return;
    const n = amount - (side === PLAYER ? this.absorb(amount, events) : 0);
    if (n <= 0) return;
    this.hp[side] = Math.max(0, this.hp[side] - n);
    if (side === BOSS) this.dealt += n;
    events.push({ type: "dmg", to: side, n, why });
    if (this.hp[side] === 0) this.fall(side, events);
  }

  private absorb(amount: number, events: SiegeEvent[]): number {
    const absorbed = Math.min(this.shield, amount);
    if (absorbed === 0) return 0;
    this.shield -= absorbed;
    events.push({ type: "shield", n: this.shield });
    return absorbed;
  }

  private fall(side: Side, events: SiegeEvent[]): void {
    if (side === BOSS && this.spec.boss.id === "esqueleto" && !this.revived) {
      this.revived = true;
      this.hp[BOSS] = Math.ceil(this.maxHp[BOSS] / 3);
      events.push({ type: "revive", hp: this.hp[BOSS] });
      return;
    }
    const winner = other(side);
    this.state = winner === PLAYER ? "won" : "lost";
    this.roundOver = { reason: "ko", winner };
    events.push({ type: "end", winner });
  }

  /** Ends the round. The loser begins the next one. */
  private endRound(reason: RoundReason, winner: Side, dmg: number, events: SiegeEvent[]): void {
    events.push({ type: "round", reason, winner, dmg });
    this.hurt(other(winner), dmg, reason, events);
    this.roundOver = { reason, winner };
    if (this.state === "play") this.giveTurn(other(winner));
  }
}

/** Gives the crest that a slab can block, which must have rubble on its other half. Rubble means that it can block
 * nothing. */
function blockedCrest({ a, b, sp }: SiegeSlab): Crest {
  if (sp || (a !== RUBBLE && b !== RUBBLE)) return RUBBLE;
  return a === RUBBLE ? b : a;
}
