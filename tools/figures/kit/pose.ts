// What a pose contains: how a figure's joints are turned and moved in one frame of a sheet, and what flies around the
// figure.
import type { FigureAnim } from "../../../src/engine/kit/figures/sheet-frames";
import type { Tone } from "../../lib/palette";
import type { Face, JointPose, Look } from "./figure";

/** What the camera sees: the figure's front, its back, the figure looking to the right, or to the left. */
export type View = 0 | 1 | 2 | 3;

/** A small rectangle over the frame: its lower left corner from the middle of the ground, along the figure's look. */
export interface Fleck {
  readonly x: number;
  readonly y: number;
  readonly tone: Tone;
  readonly width?: number;
  readonly height?: number;
  /** Whether the figure covers the rectangle. */
  readonly behind?: boolean;
}

export interface Pose {
  readonly joints: Readonly<Record<string, JointPose>>;
  /** Rolls the whole figure in the picture about a point `pivot` above its feet. */
  readonly turn?: number;
  readonly pivot?: number;
  /** Height above the ground at which the figure's lowest point lies, whatever its outline. */
  readonly rest?: number;
  /** How far the figure is then moved to the frame's middle, from 0 to 1. */
  readonly centre?: number;
  readonly face?: Face;
  readonly flecks?: readonly Fleck[];
}

export type PoseMaker = (anim: FigureAnim, frame: number, look: Look, view: View) => Pose;
