// How the camera looks at a board: from which side and height, how much of the board it shows, and round which point
// it turns. Angles are in radians.
import { Vector2, Vector3 } from "three";
import type { ModeHost } from "../../contracts/mode";
import { clamp, damp, wrapAngle } from "../../core/maths";
import { boardPrefs } from "./board-prefs";

const NEAREST = 5;
const PITCH = { least: 0.35, most: 1.45 };
/** Tilt in degrees. In a narrow window the camera looks from higher up. */
const UPRIGHT_PITCH = 60;
const QUARTER_TURN = Math.PI / 4;
const RIM = 0.9;
/** What a board needs beside its squares for its frame, on both sides together. */
const FRAME = 1.2;
/** Room for the frame behind the squares. */
const BEHIND = 0.65;
/** Room before the squares, which shows the frame's front, too. */
const BEFORE = 0.9;

/** What the camera must show. */
export interface BoardView {
  /** Least height that must be visible, in world units. */
  readonly height: number;
  /** Width that must be visible, in world units. */
  readonly width: number;
  /** Tilt in degrees. */
  readonly elevation: number;
  /** Height of the figures on a square board that lies along the world's axes. Such a board is seen whole however it
   * is turned, and stands beside the panels of the HUD. */
  readonly figures?: number;
}

/** The edges of a part of the window, measured from the window's middle to the right and upwards, in heights of the
 * window. */
export interface WindowPart {
  readonly left: number;
  readonly right: number;
  readonly bottom: number;
  readonly top: number;
}

export function degrees(angle: number): number {
  return (angle * Math.PI) / 180;
}

/** The yaw at which the camera looks along a direction on the ground. */
export function yawToward(dx: number, dz: number): number {
  return Math.atan2(-dx, -dz);
}

export class BoardCamera {
  /** The yaw to which the camera is turning. */
  yawWant = 0;
  pitchWant: number;
  /** Height that is visible now, in world units. */
  viewH: number;
  /** Largest visible height to which the player can zoom out. It is larger where showing everything needs it. */
  farthest = 26;
  readonly lookAt = new Vector3();
  private view: BoardView;
  private free: WindowPart | null = null;
  /** How far the board's middle is from the window's middle, to the right and upwards. */
  private readonly aside = new Vector2();
  private readonly middle = new Vector3();
  /** Visible height at which the whole board shows. */
  private fitting = NEAREST;
  /** Width of the window divided by its height. */
  private aspect = 0;

  constructor(
    private readonly host: Pick<ModeHost, "cam" | "dom">,
    { height, elevation }: { readonly height: number; readonly elevation: number },
  ) {
    this.viewH = height;
    this.pitchWant = degrees(elevation);
    this.view = { height, width: 0, elevation };
  }

  /** Whether the window's shape has changed since the last call. */
  reshaped(): boolean {
    const { clientWidth, clientHeight } = this.host.dom;
    const aspect = clientWidth / clientHeight || 1;
    if (aspect === this.aspect) return false;
    this.aspect = aspect;
    return true;
  }

  show(view: BoardView): void {
    this.reshaped();
    const { elevation } = view;
    this.pitchWant = degrees(this.aspect < 1 ? Math.max(elevation, UPRIGHT_PITCH) : elevation);
    this.view = view;
    this.free = null;
    this.fitting = this.fit();
    this.viewH = this.fitting;
  }

  /** Tells which part of the window the HUD leaves to the board. */
  keepWithin(free: WindowPart): void {
    this.free = free;
  }

  /** Returns the height at which everything shows, and moves the board out of the panels' way. */
  private fit(): number {
    const { figures, height, width } = this.view;
    const { yaw } = this.host.cam;
    const flat = Math.sin(this.pitchWant);
    // A square board that turns a corner to the viewer is wider, and reaches farther up and down.
    const more = figures === undefined ? 0 : width * (Math.abs(Math.cos(yaw)) + Math.abs(Math.sin(yaw)) - 1);
    const depth = (width + more) * flat;
    const whole = Math.max(NEAREST, height + more * flat, (width + more + RIM) / this.aspect);
    this.aside.set(0, 0);
    if (figures === undefined || !this.free) return whole;
    const { bottom, left, right, top } = this.free;
    const across = (width + more + FRAME) / 2;
    // Figures in the last row stand in the middle of their squares.
    const up = depth / 2 + Math.max(BEHIND, figures - flat / 2);
    const down = depth / 2;
    const high = up + down + BEFORE;
    const beside = Math.max(whole, (2 * across) / (right - left), high / (top - bottom));
    this.aside.set(
      clamp(0, left * beside + across, right * beside - across),
      clamp(0, bottom * beside + down + BEFORE, top * beside - up),
    );
    return beside;
  }

  /** Turns the camera to that yaw, the short way. */
  face(yaw: number): void {
    this.yawWant = this.near(yaw);
  }

  /** Turns the camera to that yaw, unless the player has locked the board. */
  aim(yaw: number): void {
    if (!boardPrefs().lockCamera) this.face(yaw);
  }

  /** Turns the camera one step to the left or right. */
  step(way: 1 | -1): void {
    this.yawWant += way * QUARTER_TURN;
  }

  /** Turns and tilts the view for a pointer that was dragged by this many pixels. */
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
    if (this.view.figures === undefined) return;
    // Keeps the view as near as the player has brought it.
    const nearness = this.viewH / this.fitting;
    this.fitting = damp(this.fitting, this.fit(), 7, dt);
    this.viewH = nearness * this.fitting;
  }

  /** The point in the middle of the window. */
  get focus(): Vector3 {
    const { yaw } = this.host.cam;
    const across = -this.aside.x;
    const away = -this.aside.y / Math.sin(this.pitchWant);
    const sin = Math.sin(yaw);
    const cos = Math.cos(yaw);
    this.middle.copy(this.lookAt);
    this.middle.x += across * cos - away * sin;
    this.middle.z -= across * sin + away * cos;
    return this.middle;
  }

  private near(yaw: number): number {
    const now = this.host.cam.yaw;
    return now + wrapAngle(yaw - now);
  }
}
