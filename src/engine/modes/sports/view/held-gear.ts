// Rackets in the hands of athletes, as pictures that turn to the camera and swing.
import type { Mesh } from "three";
import type { Athlete } from "../rules/athlete";
import type { BallSport } from "../rules/ball-sport";
import type { MovingPart, Stage } from "./sport-look";

/** At rest, and what the middle of a swing adds. */
type Swung = readonly [rest: number, swing: number];

export interface GearPlan {
  /** Team 0's picture and team 1's. */
  readonly pictures: readonly [string, string];
  readonly size: readonly [width: number, height: number];
  /** Seconds of a swing. */
  readonly swing: number;
  /** Toward the rival. */
  readonly ahead: Swung;
  /** To the right, as the camera sees it. */
  readonly aside: Swung;
  /** Above the feet, in units; `hand` is a share of the athletes' height. */
  readonly up: Swung;
  readonly hand: number;
  readonly turn: Swung;
  /** More height now and then: a server reaches up. */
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
