// The hexagonal field of bubbles. It knows where bubbles hang, which ones touch, and where a shot flies and sticks.
// One unit is a pixel of the pictures. y grows downwards from the ceiling.

export const FIELD_WIDTH = 162;
export const FIELD_HEIGHT = 240;
export const BUBBLE_SIZE = 18;
export const ROW_STEP = 16;

export const STONE = -1;
export const BOMB = -2;

const RADIUS = BUBBLE_SIZE / 2;
const LONG_ROW = 9;
const TRACE_STEP = 2;
const MOST_STEPS = 1500;
/** The distance at which a shot touches a bubble. It is a little less than a bubble's size, so that shots slip through
 * narrow gaps. */
const TOUCH = 15.5;

export interface Point {
  readonly x: number;
  readonly y: number;
}

export type Cell = readonly [row: number, column: number];

export interface Bubble {
  /** The index of its colour, or STONE or BOMB. */
  k: number;
  /** True if the bubble is in ice. Only coloured bubbles have ice or a mouse, and never both. */
  ice: boolean;
  /** True if a mouse is trapped in the bubble. It is free when the bubble bursts or falls. */
  pet: boolean;
}

export function makeBubble(k: number): Bubble {
  return { k, ice: false, pet: false };
}

export class BubbleField {
  /** The rows from the ceiling down, with null where nothing hangs. */
  rows: (Bubble | null)[][] = [];
  /** True if row 0 is moved by half a bubble. A new row changes this, so that all others keep their shape. */
  top = false;

  /** Whether this row is moved to the right by half a bubble. Such a row has room for one bubble less. */
  oddRow(row: number): boolean {
    return this.top !== (row % 2 === 1);
  }

  rowLen(row: number): number {
    return this.oddRow(row) ? LONG_ROW - 1 : LONG_ROW;
  }

  /** Gives the middle of a cell. */
  pos(row: number, column: number): Point {
    return { x: this.cellX(row, column), y: this.cellY(row) };
  }

  /** Gives the same as `pos` for one coordinate. It makes no object, since it is called in every frame. */
  cellX(row: number, column: number): number {
    return (this.oddRow(row) ? BUBBLE_SIZE : RADIUS) + BUBBLE_SIZE * column;
  }

  cellY(row: number): number {
    return RADIUS + ROW_STEP * row;
  }

  at(row: number, column: number): Bubble | null {
    return this.rows[row]?.[column] ?? null;
  }

  /** Adds empty rows until this one exists. */
  ensure(row: number): void {
    while (this.rows.length <= row) {
      this.rows.push(new Array<Bubble | null>(this.rowLen(this.rows.length)).fill(null));
    }
  }

  neighbors(row: number, column: number): Cell[] {
    const left = this.oddRow(row) ? column : column - 1;
    const around: Cell[] = [
      [row, column - 1],
      [row, column + 1],
      [row - 1, left],
      [row - 1, left + 1],
      [row + 1, left],
      [row + 1, left + 1],
    ];
    return around.filter(([r, c]) => r >= 0 && c >= 0 && c < this.rowLen(r));
  }

  /** Visits all bubbles, row by row from the ceiling and each row from the left. All events and random numbers follow
   * this order. */
  each(visit: (bubble: Bubble, row: number, column: number) => void): void {
    for (let row = 0; row < this.rows.length; row++) {
      const cells = this.rows[row];
      for (let column = 0; column < cells.length; column++) {
        const bubble = cells[column];
        if (bubble) visit(bubble, row, column);
      }
    }
  }

  countWhere(holds: (bubble: Bubble) => boolean): number {
    let count = 0;
    this.each((bubble) => {
      if (holds(bubble)) count++;
    });
    return count;
  }

  count(): number {
    return this.countWhere(() => true);
  }

  countColor(k: number): number {
    return this.countWhere((bubble) => bubble.k === k);
  }

  /** Gives the lowest row with a bubble, or -1 for an empty field. */
  lowestRow(): number {
    return this.rows.findLastIndex((cells) => cells.some((bubble) => bubble !== null));
  }

  /** Gives the colours that still hang. */
  presentColors(): number[] {
    const colours = new Set<number>();
    this.each(({ k }) => {
      if (k >= 0) colours.add(k);
    });
    return [...colours];
  }

  /** Whether a shot at this place touches the ceiling or a bubble. */
  collides(x: number, y: number): boolean {
    if (y <= RADIUS) return true;
    const near = Math.round((y - RADIUS) / ROW_STEP);
    for (let row = Math.max(0, near - 1); row <= near + 1; row++) {
      const cells = this.rows[row];
      if (!cells) continue;
      const dy = this.cellY(row) - y;
      for (let column = 0; column < cells.length; column++) {
        if (cells[column] && (this.cellX(row, column) - x) ** 2 + dy * dy < TOUCH * TOUCH) return true;
      }
    }
    return false;
  }

  /** Gives the way of a shot: its start, each wall that it bounces off, and its end. The angle is 0 straight up and
   * grows to the right. */
  trace(x: number, y: number, angle: number): Point[] {
    const points = [{ x, y }];
    let dx = TRACE_STEP * Math.sin(angle);
    const dy = -TRACE_STEP * Math.cos(angle);
    let shotX = x;
    let shotY = y;
    for (let step = 0; step < MOST_STEPS; step++) {
      shotX += dx;
      shotY += dy;
      if (shotX < RADIUS || shotX > FIELD_WIDTH - RADIUS) {
        shotX = shotX < RADIUS ? RADIUS : FIELD_WIDTH - RADIUS;
        dx = -dx;
        points.push({ x: shotX, y: shotY });
      }
      if (this.collides(shotX, shotY)) break;
    }
    points.push({ x: shotX, y: shotY });
    return points;
  }

  /** Gives the cell in which a shot sticks when it ends here. */
  snap(x: number, y: number): Cell {
    const near = Math.round((y - RADIUS) / ROW_STEP);
    let best: Cell | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (let row = Math.max(0, near - 1); row <= near + 1; row++) {
      this.ensure(row);
      for (let column = 0; column < this.rowLen(row); column++) {
        const distance = (this.cellX(row, column) - x) ** 2 + (this.cellY(row) - y) ** 2;
        if (distance >= least || this.at(row, column) || !this.holds(row, column)) continue;
        least = distance;
        best = [row, column];
      }
    }
    return best ?? [0, this.nearestColumn(x)];
  }

  /** Whether a bubble in this cell would touch the ceiling or another bubble. */
  private holds(row: number, column: number): boolean {
    return row === 0 || this.neighbors(row, column).some(([r, c]) => this.at(r, c) !== null);
  }

  private nearestColumn(x: number): number {
    const column = Math.round((x - this.cellX(0, 0)) / BUBBLE_SIZE);
    return Math.min(this.rowLen(0) - 1, Math.max(0, column));
  }
}
