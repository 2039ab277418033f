// Draws the rackets of the athletes. They are pictures that turn to the camera and swing.
import type { Mesh } from "three";
import type { Athlete } from "../rules/athlete";
import type { BallSport } from "../rules/ball-sport";
import type { MovingPart, Stage } from "./sport-look";

/** A place or angle: its value at rest, and what is added in the middle of a swing. */
type Swung = readonly [rest: number, swing: number];

export interface GearPlan {
  /** The picture for team 0, and the one for team 1. */
  readonly pictures: readonly [string, string];
  readonly size: readonly [width: number, height: number];
  /** The seconds of a swing. */
  readonly swing: number;
  /** How far the racket is in front of the athlete, towards the rival. */
  readonly ahead: Swung;
  /** How far it is to the right, as the camera sees it. */
  readonly aside: Swung;
  /** How high the racket is above the feet: `hand` as a share of the athlete's height, and `up` in units. */
  readonly up: Swung;
  readonly hand: number;
  readonly turn: Swung;
  /** Gives how much higher the racket is at some moments, such as at a serve. */
  raise?(athlete: Athlete, match: BallSport): number;
}

export class HeldGear implements MovingPart {
  private readonly gear: readonly Mesh[];

  constructor(
    private readonly stage: Stage,
    private readonly plan: GearPlan,
  ) {
    const { pictures, size } = plan;
    this.gear = stage.match.athletes.map(({ team }) => stage.court.card(pictures[team], ...size));
  }

  update(yaw: number): void {
    const { match, athleteH } = this.stage;
    const { ahead, aside, up, hand, turn, swing, raise } = this.plan;
    match.athletes.forEach((athlete, i) => {
      const mesh = this.gear[i];
      const feet = this.stage.feet(athlete);
      const phase = athlete.swing > 0 ? Math.sin((1 - athlete.swing / swing) * Math.PI) : 0;
      const right = aside[0] + aside[1] * phase;
      mesh.position.set(
        feet.x - match.side(athlete.team) * (ahead[0] + ahead[1] * phase) + Math.cos(yaw) * right,
        feet.y + hand * athleteH + up[0] + up[1] * phase + (raise?.(athlete, match) ?? 0),
        feet.z - Math.sin(yaw) * right,
      );
      mesh.quaternion.copy(this.stage.facing);
      mesh.rotateZ(turn[0] + turn[1] * phase);
    });
  }
}
