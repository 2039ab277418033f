// What a sport adds to the picture of a match: its court, its ball, and everything else that moves there.
import type { Quaternion, Vector3 } from "three";
import type { Athlete } from "../rules/athlete";
import type { BallSport } from "../rules/ball-sport";
import type { Court } from "./court";

/** The place where a match is drawn. */
export interface Stage<M extends BallSport = BallSport> {
  readonly court: Court;
  readonly match: M;
  /** The height of the athletes. */
  readonly athleteH: number;
  /** The rotation that turns a picture to the camera. */
  readonly facing: Readonly<Quaternion>;
  /** Gives where an athlete's feet are in the picture, in the court's coordinates. */
  feet(athlete: Athlete): Readonly<Vector3>;
  /** Gives on which side an athlete carries the ball or a stick, as the viewer sees him. 1 is his right. */
  hand(athlete: Athlete): 1 | -1;
}

/** Something on the court that moves, such as rackets or pins. */
export interface MovingPart {
  /** Must be called in every frame, after the athletes were drawn. */
  update(yaw: number): void;
}

export interface SportLook<M extends BallSport = BallSport> {
  /** The height of the view that the sport needs. */
  readonly viewH: number;
  /** The name of the ball's picture, which has all its frames in a row. */
  readonly sheetKey: string;
  readonly ballSize: number;
  readonly ballFrames: number;
  /** The colour of the mark where the ball will land. Sports with a light ground need one, since the usual yellow
   * can't be seen there. */
  readonly markColour?: string;
  /** The tint of the trail behind a fast ball. On a light ground, the ball's own colours would vanish. */
  readonly trailTint?: string;
  /** True for a ball on the ground that feet and tails would hide. It is drawn over everything else. */
  readonly ballOnTop?: boolean;
  /** True where the athletes play at a table. Who stands before it, as the viewer sees it, leans over it. */
  readonly table?: boolean;
  /** Builds everything that stands still. `spectators` are the places of the level's spectators. */
  court(court: Court, spectators: readonly Vector3[]): void;
  /** Makes the things that move. */
  parts?(stage: Stage<M>): readonly MovingPart[];
}
