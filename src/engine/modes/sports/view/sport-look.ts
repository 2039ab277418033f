// How a sport looks: its court, its ball, and what else moves on it.
import type { Quaternion, Vector3 } from "three";
import type { Athlete } from "../rules/athlete";
import type { BallSport } from "../rules/ball-sport";
import type { Court } from "./court";

/** Where a match is drawn. */
export interface Stage<M extends BallSport = BallSport> {
  readonly court: Court;
  readonly match: M;
  /** Height of the athletes. */
  readonly athleteH: number;
  /** Turns a picture to the camera. */
  readonly facing: Readonly<Quaternion>;
  /** Where an athlete's feet are in the picture, in court coordinates. */
  feet(athlete: Athlete): Readonly<Vector3>;
}

/** Something on the court that moves: rackets, pins, an arrow to aim by. */
export interface MovingPart {
  /** Every frame, after the athletes. */
  update(yaw: number): void;
}

export interface SportLook<M extends BallSport = BallSport> {
  /** Height of the view that the sport wants. */
  readonly viewH: number;
  /** Picture of the ball: frames in a row. */
  readonly sheetKey: string;
  readonly ballSize: number;
  readonly ballFrames: number;
  /** Of the mark where the ball will land, for grounds on which yellow can't be seen. */
  readonly markColour?: string;
  /** Builds what stands still. */
  court(court: Court): void;
  parts?(stage: Stage<M>): readonly MovingPart[];
}
