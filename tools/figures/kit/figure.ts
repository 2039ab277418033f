// A figure: joints in a tree, boxes that hang on them, and small marks painted on their sides. One unit is one pixel
// of a sheet; x is the figure's side, y up from the ground, z forward.
import type { Legend } from "../../pictures/kit/text-grid";
import type { PoseMaker } from "./pose";
import type { RampName } from "./ramps";

export type Triple = readonly [x: number, y: number, z: number];
export type Side = "front" | "back" | "left" | "right";
export type Face = "open" | "angry" | "hurt" | "dead";

export interface BoxStyle {
  /** The side of the figure to which the part belongs: -1 is its left, 1 its right. Seen from the other side, the part
   * is in shade. */
  readonly far?: number;
  /** Whether the part has no dark line where it meets its neighbours. */
  readonly soft?: boolean;
  /** Whether the part keeps its colour in any light. */
  readonly flat?: boolean;
}

export interface Box extends BoxStyle {
  readonly joint: number;
  /** Boxes of one part are shaded as one thing. */
  readonly part: string;
  readonly ramp: RampName;
  readonly size: Triple;
  /** The box's middle, in the joint's space. */
  readonly at: Triple;
}

export interface Joint {
  readonly name: string;
  readonly parent: number;
  at: Triple;
}

export interface Mark {
  readonly joint: number;
  readonly part: string;
  readonly side: Side;
  /** The mark's upper left corner in the joint's space, as seen from outside. */
  readonly x: number;
  readonly y: number;
  readonly rows: readonly string[];
  readonly legend: Legend;
  /** The moods in which the mark shows; all moods when absent. */
  readonly when?: readonly Face[];
}

/** What the poses need to know of a figure. */
export interface Look {
  height: number;
  /** Length of the legs. */
  leg: number;
  weapon?: "swing" | "thrust" | "staff" | "bow";
  /** How the weapon is carried, in radians: 0 is upright, a quarter turn is forward. */
  aim?: number;
  /** How far the figure steps forward in a blow. */
  lunge?: number;
  /** Length of a blow's trail. */
  reach?: number;
  /** What the figure does instead of a blow: it throws up both arms, or dances. */
  gesture?: "athlete" | "cheer";
  /** Whether the head is a fixed part of the body. */
  still?: boolean;
  /** Whether the figure hops instead of walking, since a gown hides its legs. */
  hop?: boolean;
  /** The pose of the tail below a fallen figure. */
  fallenTail?: JointPose;
}

/** The pose of a joint: turns in radians, moves in pixels, and scales. */
export interface JointPose {
  readonly rx?: number;
  readonly ry?: number;
  readonly rz?: number;
  readonly x?: number;
  readonly y?: number;
  readonly z?: number;
  readonly sx?: number;
  readonly sy?: number;
  readonly hide?: boolean;
}

export class Figure {
  readonly joints: Joint[] = [{ name: "root", parent: -1, at: [0, 0, 0] }];
  readonly boxes: Box[] = [];
  readonly marks: Mark[] = [];
  /** Width and height of a frame in pixels. */
  frame = 40;
  /** Pixels between its feet and the frame's lower edge. */
  ground = 2;

  constructor(
    readonly look: Look,
    readonly pose: PoseMaker,
  ) {}

  joint(name: string, parent: string, x: number, y: number, z = 0): this {
    this.joints.push({ name, parent: this.indexOf(parent), at: [x, y, z] });
    return this;
  }

  move(name: string, at: Triple): void {
    this.joints[this.indexOf(name)].at = at;
  }

  /** Adds a box. `at` is the middle of its lower side. */
  box(
    joint: string,
    part: string,
    ramp: RampName,
    size: Triple,
    [x, y, z]: Triple = [0, 0, 0],
    style: BoxStyle = {},
  ): this {
    const at: Triple = [x, y + size[1] / 2, z];
    this.boxes.push({ joint: this.indexOf(joint), part, ramp, size, at, ...style });
    return this;
  }

  /** Adds a box with cut corners. `top` and `bottom` tell how much narrower each row from that end is. */
  round(
    joint: string,
    part: string,
    ramp: RampName,
    [width, height, depth]: Triple,
    at: Triple = [0, 0, 0],
    top: readonly number[] = [1],
    bottom = top,
    style: BoxStyle = {},
  ): this {
    const straight = Array<number>(Math.max(0, height - top.length - bottom.length)).fill(0);
    const insets = [...bottom, ...straight, ...[...top].reverse()];
    const rows = insets.map((inset): Row => [width - 2 * inset, depth - 2 * inset]);
    return this.stack(joint, part, ramp, rows, at, style);
  }

  /** Adds rows from the bottom up, each one pixel high. */
  stack(
    joint: string,
    part: string,
    ramp: RampName,
    rows: readonly Row[],
    [x, y, z]: Triple = [0, 0, 0],
    style: BoxStyle = {},
  ): this {
    for (let from = 0; from < rows.length; ) {
      const [width, depth, aside = 0, ahead = 0] = rows[from];
      let to = from + 1;
      while (to < rows.length && rows[to].every((value, i) => value === rows[from][i])) to++;
      if (width > 0 && depth > 0) {
        this.box(joint, part, ramp, [width, to - from, depth], [x + aside, y + from, z + ahead], style);
      }
      from = to;
    }
    return this;
  }

  /** Paints a text grid on one side of a part. A dot leaves the part as it is. */
  mark(
    joint: string,
    part: string,
    side: Side,
    x: number,
    y: number,
    grid: string,
    legend: Legend,
    when?: readonly Face[],
  ): this {
    const rows = grid
      .trim()
      .split("\n")
      .map((row) => row.trim());
    this.marks.push({ joint: this.indexOf(joint), part, side, x, y, rows, legend, when });
    return this;
  }

  /** Paints a text grid below all other marks. */
  markBelow(...mark: Parameters<Figure["mark"]>): this {
    this.mark(...mark);
    this.marks.unshift(this.marks.pop()!);
    return this;
  }

  private indexOf(name: string): number {
    const index = this.joints.findIndex((joint) => joint.name === name);
    if (index < 0) throw new Error(`The figure has no joint "${name}".`);
    return index;
  }
}

/** Width and depth of a row, and how far it is moved aside and forward. */
export type Row = readonly [width: number, depth: number, aside?: number, ahead?: number];
