// Draws the rackets of the athletes. They are pictures that turn to the camera and swing.
import { type Mesh, Quaternion, Vector3 } from "three";
import { lerp } from "../../../core/maths";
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

/** The ball is struck with the upper half of the racket, which is this far from its middle. */
const HEAD = 0.3;

export class HeldGear implements MovingPart {
  private readonly gear: readonly Mesh[];
  private readonly way = new Vector3();
  private readonly toCamera = new Quaternion();

  constructor(
    private readonly stage: Stage,
    private readonly plan: GearPlan,
  ) {
    const { pictures, size } = plan;
    this.gear = stage.match.athletes.map(({ team }) => stage.court.billboard(pictures[team], ...size));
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
      const angle = this.reachBall(mesh.position, athlete, feet, turn[0] + turn[1] * phase);
      mesh.quaternion.copy(this.stage.facing);
      mesh.rotateZ(angle);
    });
  }

  /** Moves a racket to where it has struck the ball, and back from there during the swing. Athletes also reach balls
   * that are farther away than their arms are long. Gives the racket's angle, which is `angle` after the swing. At the
   * stroke the handle points back to the hand, so that the racket doesn't seem to float. */
  private reachBall(
    position: Vector3,
    { reach, swing }: Athlete,
    feet: Readonly<Vector3>,
    angle: number,
  ): number {
    if (swing <= 0) return angle;
    const way = this.way.copy(feet).add(reach).sub(position);
    const length = way.length();
    const share = (swing / this.plan.swing) ** 2;
    position.addScaledVector(way, (share * Math.max(0, length - HEAD)) / (length || 1));
    way.applyQuaternion(this.toCamera.copy(this.stage.facing).invert());
    return lerp(angle, Math.atan2(-way.x, way.y), share);
  }
}
