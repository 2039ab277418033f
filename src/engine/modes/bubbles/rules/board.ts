// One try at a level. A shot sticks where it lands. If it makes a group of three or more bubbles in one colour, the
// group bursts, and everything that no longer hangs from the ceiling falls. The level is won when all goals are met,
// and lost when the shots are used up or the bubbles hang too low.
import { anyOf, makeMulberryRng, type Rng } from "../../../core/random";
import { dealField, goalTarget, possibleGoals } from "./deal";
import {
  BOMB,
  BUBBLE_SIZE,
  type Bubble,
  BubbleField,
  type Cell,
  makeBubble,
  type Point,
  STONE,
} from "./field";
import type { BubbleGoalSpec, BubbleLevel } from "./levels";

export type BubbleAmmo = { readonly t: "c"; readonly k: number } | { readonly t: "bomb" | "rainbow" };

export interface BubbleGoal extends BubbleGoalSpec {
  readonly n: number;
  got: number;
}

/** What has happened to a bubble: it burst, a stone broke, a bomb exploded, ice cracked, it fell, or its mouse is
 * free. */
export type BubbleEventType = "pop" | "stone" | "bomb" | "crack" | "drop" | "free";

export interface BubbleEvent extends Point {
  readonly type: BubbleEventType;
  readonly b: Bubble;
}

export interface BubbleShotResult extends Point {
  readonly events: BubbleEvent[];
  /** The points of this shot, without those for freed mice. */
  score: number;
  /** The part of `score` that falling bubbles have earned. */
  fallScore: number;
  popped: number;
  dropped: number;
  /** True if the ceiling has come down by a row. */
  rowAdded: boolean;
  state: BubbleBoardState;
  readonly ammo: BubbleAmmo;
}

export type BubbleBoardState = "play" | "won" | "lost";

const GROUP = 3;
const BLAST_RADIUS = 2.1 * BUBBLE_SIZE;
/** The level is lost when a bubble hangs in this row. */
const LOST_ROW = 11;
/** A lost board can go on with more shots. This row and all below it are cleared then. */
const CLEARED_ROW = 8;
const SHOTS_TO_SPARE = 5;
const BOMB_FROM = 8;
const RAINBOW_FROM = 6;

const POINTS = { pop: 10, perMore: 5, crack: 30, stone: 50, bomb: 40, blast: 10, drop: 20 };
export const MOUSE_POINTS = 300;
const SPARE_SHOT_POINTS = 50;
/** The player is warned when this many shots are left. */
export const FEW_SHOTS = 3;

export class BubbleBoard extends BubbleField {
  rand: Rng;
  readonly palette: readonly number[];
  goals: BubbleGoal[];
  score = 0;
  shots: number;
  /** All shots that the player was given for this level. */
  shotsMax: number;
  /** The ceiling comes down after this many more misses. */
  drop: number;
  readonly dropEvery: number;
  state: BubbleBoardState = "play";
  /** The loaded shot, the next one, and the one after it. */
  queue: BubbleAmmo[];
  /** The number of mice that are free. */
  freed = 0;

  constructor(
    readonly spec: BubbleLevel,
    seed = spec.seed,
  ) {
    super();
    this.rand = makeMulberryRng(seed);
    this.palette = Array.from({ length: spec.colors }, (_, k) => k);
    this.drop = this.dropEvery = spec.dropEvery;
    dealField(this, spec, this.palette, this.rand);
    this.goals = possibleGoals(this, spec).map((goal) => ({ ...goal, n: goalTarget(this, goal), got: 0 }));
    this.shots = this.shotsMax = Math.ceil(this.count() * spec.shotK) + SHOTS_TO_SPARE;
    this.queue = [this.pickAmmo(), this.pickAmmo(), this.pickAmmo()];
  }

  pickAmmo(): BubbleAmmo {
    return { t: "c", k: this.pickAmmoColor() };
  }

  /** Picks one of the colours that still hang. */
  pickAmmoColor(): number {
    const present = this.presentColors();
    return anyOf(present.length > 0 ? present : this.palette, this.rand);
  }

  /** Swaps the loaded shot with the next one. */
  swap(): void {
    const [loaded, next, last] = this.queue as [BubbleAmmo, BubbleAmmo, BubbleAmmo];
    this.queue = [next, loaded, last];
  }

  /** Lets the loaded shot land at this place, and gives everything that follows from it. */
  resolve(x: number, y: number): BubbleShotResult {
    const ammo = this.queue[0];
    const [row, column] = this.snap(x, y);
    this.shots--;
    const shot: BubbleShotResult = {
      ...this.pos(row, column),
      events: [],
      score: 0,
      fallScore: 0,
      popped: 0,
      dropped: 0,
      rowAdded: false,
      state: this.state,
      ammo,
    };
    if (ammo.t === "bomb") {
      this.rows[row][column] = makeBubble(BOMB);
      this.explode(row, column, shot);
    } else {
      this.rows[row][column] = makeBubble(ammo.t === "c" ? ammo.k : this.rainbowColor(row, column));
      this.popGroup(row, column, shot);
    }
    shot.dropped = this.dropFloating(shot.events, (points) => {
      shot.fallScore += points;
    });
    shot.fallScore += POINTS.drop * shot.dropped;
    shot.score += shot.fallScore;
    this.score += shot.score;
    shot.rowAdded = this.moveCeiling(shot.popped + shot.dropped > 0);
    this.reload(shot);
    this.judge();
    shot.state = this.state;
    return shot;
  }

  /** Drops all bubbles that no longer hang from the ceiling, and gives their number. `onStone` gets the points for
   * each stone among them. */
  dropFloating(events: BubbleEvent[], onStone: (points: number) => void): number {
    const held = this.reach(
      (this.rows[0] ?? []).flatMap((bubble, column): Cell[] => (bubble ? [[0, column]] : [])),
      () => true,
    );
    const hanging = new Set(held.map(([row, column]) => this.at(row, column)));
    const loose: Cell[] = [];
    this.each((bubble, row, column) => {
      if (!hanging.has(bubble)) loose.push([row, column]);
    });
    for (const [row, column] of loose) {
      if (this.at(row, column)?.k === STONE) onStone(POINTS.stone);
      this.remove(row, column, "drop", events);
    }
    return loose.length;
  }

  /** Adds a row at the ceiling, which moves all others down. */
  addRow(): void {
    const present = this.presentColors();
    const colours = present.length > 0 ? present : this.palette;
    this.top = !this.top;
    const cells = Array.from({ length: this.rowLen(0) }, () =>
      makeBubble(this.rand() < 0.5 * this.spec.stoneP ? STONE : anyOf(colours, this.rand)),
    );
    this.rows.unshift(cells);
  }

  /** Lets a lost board go on with more shots and more room. The cleared bubbles count for the goals but earn no
   * points. Bubbles that hung from them fall. */
  rescue(shots: number): BubbleEvent[] {
    const events: BubbleEvent[] = [];
    const { score } = this;
    this.each((_, row, column) => {
      if (row >= CLEARED_ROW) this.remove(row, column, "pop", events);
    });
    this.score = score;
    this.dropFloating(events, () => {});
    this.shots += shots;
    this.shotsMax += shots;
    this.state = "play";
    this.judge();
    return events;
  }

  /** What the score will be after `payForShots`. */
  get paidScore(): number {
    return this.score + SPARE_SHOT_POINTS * this.shots;
  }

  /** Adds points for the shots that are left after a win. */
  payForShots(): void {
    this.score = this.paidScore;
  }

  /** Gives one to three stars for the share of shots that are left. */
  stars(): number {
    const left = this.shots / Math.max(1, this.shotsMax);
    return left >= 0.45 ? 3 : left >= 0.2 ? 2 : 1;
  }

  isMet(goal: BubbleGoal): boolean {
    return goal.type === "clear" ? this.lowestRow() < 0 : goal.got >= goal.n;
  }

  goalsLeft(): BubbleGoal[] {
    return this.goals.filter((goal) => !this.isMet(goal));
  }

  /** Makes a copy on which shots can be tried. It draws other colours than the board itself will, so nobody can look
   * ahead. */
  clone(): BubbleBoard {
    const seed = (this.score + 1) * 2654435761 + this.shots * 97 + this.count();
    return Object.assign(Object.create(BubbleBoard.prototype) as BubbleBoard, this, {
      rows: this.rows.map((cells) => cells.map((bubble) => bubble && { ...bubble })),
      goals: this.goals.map((goal) => ({ ...goal })),
      queue: [...this.queue],
      rand: makeMulberryRng(seed % 2 ** 32),
    });
  }

  /** Gives the colour that most neighbours have. If several are equal, the first one counts. */
  private rainbowColor(row: number, column: number): number {
    const counts = new Map<number, number>();
    for (const [r, c] of this.neighbors(row, column)) {
      const k = this.at(r, c)?.k ?? STONE;
      if (k >= 0) counts.set(k, (counts.get(k) ?? 0) + 1);
    }
    if (counts.size === 0) return this.pickAmmoColor();
    return [...counts].reduce((best, next) => (next[1] > best[1] ? next : best))[0];
  }

  /** Finds all cells that are connected to these, the nearest first. */
  private reach(from: readonly Cell[], belongs: (bubble: Bubble) => boolean): Cell[] {
    const cells = [...from];
    const seen = new Set(cells.map(([row, column]) => this.at(row, column)));
    // The loop also visits cells that are added meanwhile.
    for (const [row, column] of cells) {
      for (const cell of this.neighbors(row, column)) {
        const bubble = this.at(...cell);
        if (!bubble || seen.has(bubble) || !belongs(bubble)) continue;
        seen.add(bubble);
        cells.push(cell);
      }
    }
    return cells;
  }

  private popGroup(row: number, column: number, shot: BubbleShotResult): void {
    const { k } = this.at(row, column)!;
    const group = this.reach([[row, column]], (bubble) => bubble.k === k);
    if (group.length < GROUP) return;
    for (const cell of group) {
      if (this.at(...cell)!.ice) {
        this.crack(...cell, shot);
        continue;
      }
      this.remove(...cell, "pop", shot.events);
      shot.popped++;
      shot.score += POINTS.pop + POINTS.perMore * (group.length - GROUP);
    }
    this.breakAround(group, shot);
  }

  /** Breaks the stones beside a burst group first, and then sets off the bombs beside it. */
  private breakAround(group: readonly Cell[], shot: BubbleShotResult): void {
    const bombs: Cell[] = [];
    for (const member of group) {
      for (const cell of this.neighbors(...member)) {
        const k = this.at(...cell)?.k;
        if (k === BOMB) bombs.push(cell);
        if (k !== STONE) continue;
        this.remove(...cell, "stone", shot.events);
        shot.score += POINTS.stone;
      }
    }
    for (const cell of bombs) if (this.at(...cell)?.k === BOMB) this.explode(...cell, shot);
  }

  private explode(row: number, column: number, shot: BubbleShotResult): void {
    const centre = this.pos(row, column);
    this.remove(row, column, "bomb", shot.events);
    shot.score += POINTS.bomb;
    const struck: Cell[] = [];
    this.each((_, r, c) => {
      const { x, y } = this.pos(r, c);
      if ((x - centre.x) ** 2 + (y - centre.y) ** 2 < BLAST_RADIUS ** 2) struck.push([r, c]);
    });
    for (const cell of struck) {
      const bubble = this.at(...cell);
      // Another bomb of the same shot may have removed it already.
      if (!bubble) continue;
      if (bubble.ice) this.crack(...cell, shot);
      else if (bubble.k === BOMB) this.explode(...cell, shot);
      else {
        const stone = bubble.k === STONE;
        this.remove(...cell, stone ? "stone" : "pop", shot.events);
        shot.popped++;
        shot.score += stone ? POINTS.stone : POINTS.blast;
      }
    }
  }

  /** Breaks the ice around a bubble. The bubble itself stays. */
  private crack(row: number, column: number, shot: BubbleShotResult): void {
    const bubble = this.at(row, column)!;
    bubble.ice = false;
    shot.events.push({ type: "crack", ...this.pos(row, column), b: bubble });
    shot.score += POINTS.crack;
    this.advance(({ type }) => type === "ice");
  }

  private remove(row: number, column: number, type: BubbleEventType, events: BubbleEvent[]): void {
    const b = this.at(row, column);
    if (!b) return;
    this.rows[row][column] = null;
    const place = this.pos(row, column);
    events.push({ type, ...place, b });
    this.advance(
      (goal) =>
        (goal.type === "collect" && goal.piece === b.k) ||
        (goal.type === "stone" && b.k === STONE) ||
        (goal.type === "ice" && b.ice) ||
        (goal.type === "rats" && b.pet),
    );
    if (!b.pet) return;
    this.freed++;
    this.score += MOUSE_POINTS;
    events.push({ type: "free", ...place, b });
  }

  /** Adds one to all goals for which this counts. */
  private advance(counts: (goal: BubbleGoal) => boolean): void {
    for (const goal of this.goals) if (counts(goal)) goal.got++;
  }

  /** Counts the shot as a hit or a miss. Gives true when the ceiling has come down by a row. */
  private moveCeiling(hit: boolean): boolean {
    this.drop = hit ? Math.min(this.dropEvery, this.drop + 1) : this.drop - 1;
    if (this.drop > 0) return false;
    this.addRow();
    this.drop = this.dropEvery;
    return true;
  }

  /** Loads the next shot. A large catch earns a bomb or a rainbow shot. */
  private reload({ popped, dropped }: BubbleShotResult): void {
    const [, next, last] = this.queue as [BubbleAmmo, BubbleAmmo, BubbleAmmo];
    this.queue = [next, last, this.pickAmmo()];
    if (popped + dropped >= BOMB_FROM) this.queue[0] = { t: "bomb" };
    else if (dropped >= RAINBOW_FROM) this.queue[0] = { t: "rainbow" };
    const present = this.presentColors();
    if (this.lowestRow() < 0) return;
    this.queue = this.queue.map((ammo) =>
      ammo.t === "c" && !present.includes(ammo.k) ? { t: "c", k: this.pickAmmoColor() } : ammo,
    );
  }

  private judge(): void {
    for (const goal of this.goals) if (goal.type === "score") goal.got = Math.min(goal.n, this.score);
    const lowest = this.lowestRow();
    if (lowest < 0 || this.goalsLeft().length === 0) this.state = "won";
    else if (lowest >= LOST_ROW || this.shots <= 0) this.state = "lost";
  }
}
