// How a board is looked at: from which side and height, how much of it, and round which point. Angles are radians.
import { Vector3 } from "three";
import type { ModeHost } from "../../contracts/mode";
import { clamp, damp, wrapAngle } from "../../core/maths";
import { boardPrefs } from "./board-prefs";

const NEAREST = 5;
const PITCH = { least: 0.35, most: 1.45 };
/** Degrees. A narrow window sees the board from higher up. */
const UPRIGHT_PITCH = 60;
const QUARTER_TURN = Math.PI / 4;
const RIM = 0.9;

/** What has to be seen. */
export interface BoardView {
  /** Visible height, or more. */
  readonly height: number;
  /** Units that fit into the window's width. */
  readonly width: number;
  /** Tilt in degrees; without one it stays as it is. */
  readonly elevation?: number;
  /** It is a square along the world's axes, to be seen whole however it is turned. */
  readonly square?: boolean;
}

export function degrees(angle: number): number {
  return (angle * Math.PI) / 180;
}

/** The yaw that looks along a direction on the ground. */
export function yawToward(dx: number, dz: number): number {
  return Math.atan2(-dx, -dz);
}

export class BoardCamera {
  /** Where it is turning to. */
  yawWant = 0;
  pitchWant: number;
  /** Visible height. */
  viewH: number;
  /** One may zoom out so far, or until all is seen that has to be. */
  farthest = 26;
  readonly lookAt = new Vector3();
  private view: BoardView = { height: NEAREST, width: 0 };
  /** Visible height at which all of it is seen. */
  private fitting = NEAREST;
  /** Width by height of the window. */
  private aspect = 0;

  constructor(
    private readonly host: Pick<ModeHost, "cam" | "dom">,
    { height, elevation }: { readonly height: number; readonly elevation: number },
  ) {
    this.viewH = height;
    this.pitchWant = degrees(elevation);
  }

  /** Whether the window has another shape than at the last call. */
  reshaped(): boolean {
    const { clientWidth, clientHeight } = this.host.dom;
    const aspect = clientWidth / clientHeight || 1;
    if (aspect === this.aspect) return false;
    this.aspect = aspect;
    return true;
  }

  show(view: BoardView): void {
    const { elevation } = view;
    if (elevation !== undefined)
      this.pitchWant = degrees(this.aspect < 1 ? Math.max(elevation, UPRIGHT_PITCH) : elevation);
    this.view = view;
    this.fitting = this.fit();
    this.viewH = this.fitting;
  }

  /** Corner first a square is wider, and reaches farther up and down. */
  private fit(): number {
    const { height, square, width } = this.view;
    const { yaw } = this.host.cam;
    const more = square ? width * (Math.abs(Math.cos(yaw)) + Math.abs(Math.sin(yaw)) - 1) : 0;
    return Math.max(NEAREST, height + more * Math.sin(this.pitchWant), (width + more + RIM) / this.aspect);
  }

  /** Turns there the short way. */
  face(yaw: number): void {
    this.yawWant = this.near(yaw);
  }

  /** The same, unless the player has locked the board. */
  aim(yaw: number): void {
    if (!boardPrefs().lockCamera) this.face(yaw);
  }

  /** One step to the left or to the right. */
  step(way: 1 | -1): void {
    this.yawWant += way * QUARTER_TURN;
  }

  /** By a pointer that moved so many pixels. */
  drag(dx: number, dy: number): void {
    if (boardPrefs().lockCamera) return;
    this.yawWant -= dx * 0.008;
    this.pitchWant = clamp(this.pitchWant + dy * 0.005, PITCH.least, PITCH.most);
  }

  zoom(factor: number): void {
    this.viewH = clamp(this.viewH * factor, NEAREST, Math.max(this.farthest, this.fitting));
  }

  turn(dt: number): void {
    const { cam } = this.host;
    cam.yaw = damp(cam.yaw, this.near(this.yawWant), 7, dt);
    cam.pitch = damp(cam.pitch, this.pitchWant, 7, dt);
    if (!this.view.square) return;
    // As near as the player has come to it.
    const nearness = this.viewH / this.fitting;
    this.fitting = this.fit();
    this.viewH = nearness * this.fitting;
  }

  private near(yaw: number): number {
    const now = this.host.cam.yaw;
    return now + wrapAngle(yaw - now);
  }
}
