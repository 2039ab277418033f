// The pirate game's own camera: high over the open sea or behind the ship in its lane, and low in a boss fight.
import { PerspectiveCamera, Vector3 } from "three";
import { clamp, damp, lerp } from "../../../core/maths";
import { type PirateRun, SHIP_Z } from "../rules/state";

const FOLLOW = 6;
/** How far the ship is from its usual place while the title covers the window's middle, in parts of the window. */
const BESIDE_TITLE = { portrait: { x: 0.39, y: 0.16 }, landscape: { x: 0.014, y: 0 } } as const;
/** How far the picture is raised, in parts of the window. In the lane, the ship's stern would touch the window's edge. On
 * the open sea, boats also fire from behind the ship, and wide windows show little water there. */
const LIFT = 0.06;

export class SeaCamera {
  readonly cam3d = new PerspectiveCamera(42, 9 / 16, 0.5, 400);
  readonly focus = new Vector3(0, 0, SHIP_Z);
  private readonly camPos = new Vector3(0, 34, 26);
  private readonly camLook = new Vector3(0, 0, -6);
  private readonly calm = globalThis.matchMedia?.("(prefers-reduced-motion: reduce)");
  /** Whether the window was upright in the last picture; null before the first one. */
  private portrait: boolean | null = null;
  private shaking = 0;
  private asideX = 0;
  private asideY = 0;

  constructor(private readonly run: PirateRun) {}

  shake(amount: number): void {
    if (!this.calm?.matches) this.shaking = Math.max(this.shaking, amount);
  }

  update(seconds: number, now: number, onTitle: boolean): void {
    const { run, cam3d, focus } = this;
    const { aspect } = cam3d;
    const portrait = aspect < 1;
    // The first picture shows the camera in its place, and so does the first one after the phone was turned: on the way
    // there, the sea's edge would show. All other changes are gradual.
    const dt = portrait === this.portrait ? seconds : Number.POSITIVE_INFINITY;
    this.portrait = portrait;
    const k = portrait ? clamp(0.56 / aspect, 1, 1.35) : 1;
    if (run.survivor) this.overOpenSea(portrait, k, dt);
    else this.behindShip(portrait, k, dt);
    focus.set(run.survivor ? 0 : run.x, 0, SHIP_Z);

    cam3d.position.copy(this.camPos);
    this.shaking = Math.max(0, this.shaking - 1.2 * seconds);
    const swing = 2.2 * this.shaking;
    cam3d.position.x += swing * Math.sin(47 * now);
    cam3d.position.y += swing * Math.sin(59 * now + 1);
    cam3d.lookAt(this.camLook);
    const beside = BESIDE_TITLE[portrait ? "portrait" : "landscape"];
    this.asideX = damp(this.asideX, onTitle ? beside.x : 0, FOLLOW, dt);
    this.asideY = damp(this.asideY, onTitle ? beside.y : -this.lift(portrait), FOLLOW, dt);
    // The whole picture is moved, so that the ship keeps its size and its angle.
    cam3d.setViewOffset(aspect, 1, -this.asideX * aspect, -this.asideY, aspect, 1);
    cam3d.updateMatrixWorld();
  }

  /** A boss fights ahead of the ship, and needs all the room there. */
  private lift(portrait: boolean): number {
    const { bossBlend, survivor } = this.run;
    if (!survivor) return LIFT;
    return portrait ? 0 : LIFT * (1 - bossBlend);
  }

  private overOpenSea(portrait: boolean, k: number, dt: number): void {
    const { bossBlend: t } = this.run;
    // From any farther off, phones held sideways would show how boats appear beside the ship.
    const eyeY = lerp(portrait ? 30 * k : 22, portrait ? 26 : 17, t);
    const eyeZ = lerp(SHIP_Z + (portrait ? 16 * k : 15), portrait ? 30 : 29, t);
    this.glide(0, eyeY, eyeZ, 0, lerp(0, portrait ? -10 : -14, t), dt);
    this.cam3d.fov = lerp(portrait ? 66 : 52, portrait ? 68 : 55, t);
  }

  private behindShip(portrait: boolean, k: number, dt: number): void {
    const { x, bossBlend: t } = this.run;
    const eyeX = lerp(0.3 * x, 0.7 * x, t);
    const eyeY = lerp(portrait ? 34 * k : 27, 12, t);
    const eyeZ = lerp(SHIP_Z + (portrait ? 20 * k : 19), 19, t);
    const aimZ = lerp(portrait ? -12 * k : -5, -16, t);
    this.glide(eyeX, eyeY, eyeZ, lerp(0.3 * x, 0.4 * x, t), aimZ, dt);
    this.cam3d.fov = lerp(42, portrait ? 68 : 55, t);
  }

  private glide(x: number, y: number, z: number, lookX: number, lookZ: number, dt: number): void {
    const { camPos, camLook } = this;
    camPos.set(damp(camPos.x, x, FOLLOW, dt), damp(camPos.y, y, FOLLOW, dt), damp(camPos.z, z, FOLLOW, dt));
    camLook.set(damp(camLook.x, lookX, FOLLOW, dt), 0, damp(camLook.z, lookZ, FOLLOW, dt));
  }
}
