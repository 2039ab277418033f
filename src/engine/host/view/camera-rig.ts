// Where the game is seen from. Turns the shared camera record into one of five cameras, and moves that record
// along with the player, through a quarter turn and into play.
import { type Camera, MathUtils, OrthographicCamera, PerspectiveCamera, Vector3 } from "three";
import { CameraState } from "../../contracts/camera-state";
import type { ModeController } from "../../contracts/mode";
import type { ExtensionView } from "../../contracts/play-extension";
import { clamp, damp, easeInOutQuad, lerp, TAU, wrapAngle } from "../../core/maths";
import { type ComponentOf, componentDefaults, slotComponent } from "../../level/components";
import { GAME_TUNING, PIXELS_PER_UNIT } from "../../level/constants";
import { viewYaw, wrapView } from "../../world/views";
import { snapToPixels } from "./pixel-grid";
import type { ViewHost } from "./view-host";

type CameraComponent = ComponentOf<"cameraSide" | "cameraIso" | "cameraFollow">;

const QUARTER = Math.PI / 2;
const ORTHO_DISTANCE = 60;
const FOLLOW_STATES = new Set(["playing", "rotating", "dying", "respawning"]);
/** A farther look than this would sweep over the whole level when play starts. */
const LONGEST_SWEEP = 30;
const TURN_HOP = 0.25;

/** The picture that the cameras fill. */
interface PictureSize {
  /** In game pixels. */
  readonly rt: { readonly width: number; readonly height: number };
  /** Pixels in height that it takes where it is drawn without them. */
  readonly sceneRows: number;
  readonly gameViewH: number;
  /** The window, in the page's pixels. */
  readonly width: number;
  readonly height: number;
}

/** On a phone a figure as high as a block must be seen, and what comes at it from the side as well. */
const SMALLEST_UNIT = 35;
const LEAST_WIDTH = 11.5;
/** The camera turns no farther from the player to a boss: both stay in the narrowest picture. */
const LONGEST_LOOK = 4;

/** World units in height of a level seen from above, for which the level asks for `height`. */
export function heightFor(
  height: number,
  window: { readonly width: number; readonly height: number },
): number {
  const wide = (LEAST_WIDTH * window.height) / window.width;
  return Math.min(Math.max(height, wide), window.height / SMALLEST_UNIT);
}

export class CameraRig {
  readonly camera = new OrthographicCamera(-1, 1, 1, -1, 0.1, 600);
  readonly persp = new PerspectiveCamera(55, 1, 0.05, 900);
  /** The camera of the last picture. */
  activeCam: Camera = this.camera;
  /** From the orthographic or soft-perspective camera to the point it looks at. */
  camDist = ORTHO_DISTANCE;
  /** The look from which the move into play starts. */
  readonly camFrom = new CameraState();
  /** The quarter turn in progress: yaws and the view it ends in. */
  readonly rot = { from: 0, to: 0, toView: 0 };
  /** Quarter-turn view, 0 to 3. */
  view = 0;
  /** What the player tilted the follow camera by. */
  orbitPitch = 0;
  shake = 0;
  /** The point looked at, moved so that the world's pixels stay on the screen's. */
  readonly focus = new Vector3();

  private component: CameraComponent = componentDefaults("cameraSide");
  /** The record as the last picture showed it. */
  private readonly drawn = new CameraState();
  /** The world is seen on the pixel grid: `step` units a game pixel. */
  private snapped = false;
  private step = 1 / PIXELS_PER_UNIT;
  private readonly right = new Vector3();
  private readonly up = new Vector3();
  private readonly back = new Vector3();
  private readonly jolt = new Vector3();
  private readonly wanted = new Vector3();
  /** Absent where no page is. */
  private readonly calm = globalThis.matchMedia?.("(prefers-reduced-motion: reduce)");

  constructor(
    private readonly host: Pick<ViewHost, "clock" | "level" | "cam" | "slot" | "extension" | "player">,
    private readonly picture: PictureSize,
  ) {}

  get camKind(): CameraComponent["type"] {
    return this.component.type;
  }

  /** What the player may turn: the world by quarters, or the camera freely. */
  get turn(): "quarters" | "freely" | null {
    const { component } = this;
    if (component.type === "cameraFollow") return "freely";
    const quarters =
      this.host.level.has("swivelRotation") || (component.type === "cameraIso" && component.rotate);
    return quarters ? "quarters" : null;
  }

  load(): void {
    const { comps, def } = this.host.level;
    this.component = slotComponent(comps, "camera");
    this.view = wrapView(def.start.view);
    this.orbitPitch = 0;
  }

  addShake(amount: number): void {
    if (!this.calm?.matches) this.shake = Math.max(this.shake, amount);
  }

  // Where the level itself wants to be seen from.

  camPitch(): number {
    const { component } = this;
    if (this.host.slot.controller()) return this.host.cam.pitch;
    if (component.type === "cameraIso") return MathUtils.degToRad(component.elevation);
    return component.type === "cameraFollow" ? 0.35 : 0;
  }

  camViewH(): number {
    const { component } = this;
    const mode = this.host.slot.controller();
    if (mode) return mode.viewH;
    if (component.type === "cameraFollow") return 9;
    if (component.type === "cameraIso") return heightFor(component.height, this.picture);
    const automatic = component.type === "cameraSide" && component.height === GAME_TUNING.viewHeight;
    return automatic ? this.picture.gameViewH : component.height;
  }

  /** Yaw of the level's own view, without what the player turned. */
  camBaseYaw(): number {
    const { component } = this;
    if (this.host.slot.controller()) return this.host.cam.yaw;
    const turned = component.type === "cameraIso" ? MathUtils.degToRad(component.yaw) : 0;
    return viewYaw(this.view) + turned;
  }

  playerFocus(into = this.wanted): Vector3 {
    const mode = this.host.slot.controller();
    if (mode) return into.copy(mode.focus);
    const { ctrl, player, rival } = this.host.player();
    if (ctrl === "pointer") return into.fromArray(this.host.level.def.start.pos);
    into.set(player.x, player.y + (this.camKind === "cameraSide" ? 1.2 : 0.3), player.z);
    if (rival && this.camKind === "cameraIso") {
      const x = rival.x - player.x;
      const z = rival.z - player.z;
      const share = Math.min(0.5, LONGEST_LOOK / Math.hypot(x, z));
      into.x += x * share;
      into.z += z * share;
    }
    return into;
  }

  /** The whole quarter turns of the view: grid moves stay on the world's axes. */
  gridYaw(): number {
    const offset = this.camKind === "cameraIso" ? Math.PI / 4 : 0;
    return Math.round((this.host.cam.yaw - offset) / QUARTER) * QUARTER;
  }

  // The moves of the camera record.

  showTitle(): void {
    const { cam, level } = this.host;
    level.levelCenter(cam.target);
    cam.pitch = 0.5;
    cam.viewH = GAME_TUNING.titleViewHeight;
  }

  /** Play starts: the camera turns the short way to the level's own view, or stands there at once. */
  enterPlay(atOnce: boolean): void {
    const { cam } = this.host;
    this.camFrom.copy(cam);
    const base = this.camBaseYaw();
    this.rot.to = base + TAU * Math.round((cam.yaw - base) / TAU);
    if (atOnce) this.enterBy(1);
  }

  /** `progress` from 0 to 1; the first step of the move is told apart, to leave out a long sweep. */
  updateIntro(progress: number, first: boolean): void {
    if (first && this.camFrom.target.distanceTo(this.playerFocus()) > LONGEST_SWEEP) {
      this.camFrom.target.copy(this.wanted);
    }
    this.enterBy(easeInOutQuad(clamp(progress, 0, 1)));
  }

  /** Starts a quarter turn, +1 to the right. */
  startTurn(direction: 1 | -1): void {
    const { yaw } = this.host.cam;
    this.rot.from = yaw;
    this.rot.to = yaw + direction * QUARTER;
    this.rot.toView = wrapView(this.view + direction);
  }

  /** `progress` from 0 to 1; at 1 the new view holds. */
  updateTurn(progress: number): void {
    const { cam } = this.host;
    const side = this.camKind === "cameraSide";
    const share = clamp(progress, 0, 1);
    cam.yaw = lerp(this.rot.from, this.rot.to, easeInOutQuad(share));
    cam.pitch = this.camPitch() + (side ? TURN_HOP * Math.sin(Math.PI * share) : 0);
    if (share < 1) return;
    this.view = this.rot.toView;
    // Set anew, so that turn after turn the yaw stays exact.
    cam.yaw = side ? viewYaw(this.view) : this.rot.to;
    cam.pitch = this.camPitch();
  }

  updateCameraFollow(dt: number): void {
    if (!FOLLOW_STATES.has(this.host.clock.state)) return;
    const { target } = this.host.cam;
    const wanted = this.playerFocus();
    target.set(
      damp(target.x, wanted.x, 6, dt),
      damp(target.y, wanted.y, 6, dt),
      damp(target.z, wanted.z, 6, dt),
    );
  }

  /** The player turns the follow camera, as far as the level lets it. */
  orbit(yaw: number, pitch: number): void {
    this.host.cam.yaw += yaw;
    this.orbitPitch += pitch;
    this.clampOrbit();
  }

  clampOrbit(): void {
    const { component } = this;
    if (component.type !== "cameraFollow") return;
    const { cam } = this.host;
    const limit = MathUtils.degToRad(component.yawLimit);
    if (limit > 0) {
      const base = this.camBaseYaw();
      cam.yaw = base + clamp(wrapAngle(cam.yaw - base), -limit, limit);
    }
    this.orbitPitch = clamp(
      this.orbitPitch,
      -MathUtils.degToRad(component.pitchDown || 0),
      MathUtils.degToRad(component.pitchUp || 0),
    );
  }

  // The cameras of one picture.

  /** The mode that draws with its own camera now. The level map never does. */
  get modeCamera(): PerspectiveCamera | null {
    return this.modeShown?.cam3d ?? null;
  }

  get modeShown(): ModeController | null {
    return this.host.clock.state === "map" ? null : this.host.slot.controller();
  }

  /** The third-person camera is in use. */
  get following(): boolean {
    const { state } = this.host.clock;
    return this.camKind === "cameraFollow" && state !== "title" && state !== "intro" && state !== "map";
  }

  /** The third-person camera is in use and wants no game pixels. */
  get smooth(): boolean {
    const { component } = this;
    return this.following && component.type === "cameraFollow" && !component.pixel;
  }

  /** The extension itself places the camera behind the title. */
  get roomTitle(): boolean {
    return this.host.clock.state === "title" && this.extensionView?.placeTitle !== undefined;
  }

  private get extensionView(): ExtensionView | null {
    return this.host.extension.current()?.view ?? null;
  }

  /** Pixels of one world unit in the picture drawn last, before the orthographic camera. */
  get pixelsPerUnit(): number {
    return this.picture.sceneRows / this.host.cam.viewH;
  }

  /** World units visible in width. */
  get viewWidth(): number {
    const { width, height } = this.picture.rt;
    return (this.host.cam.viewH * width) / height;
  }

  /** Distance from the camera at which the level's own fog starts to count. */
  get fogBase(): number {
    return this.following || this.modeCamera ? 0 : this.camDist;
  }

  /** Places the cameras and picks the one to draw with. */
  place(dt: number): void {
    const { cam } = this.host;
    const { width, height } = this.picture.rt;
    const aspect = width / height;
    this.shake = Math.max(0, this.shake - 1.5 * dt);
    this.setAxes(cam.yaw, cam.pitch);
    this.snapFocus(width, height);
    this.drawJolt();
    this.camDist = ORTHO_DISTANCE;
    this.placeOrthographic(aspect);

    const softFov = this.softFov;
    const mode = this.modeCamera;
    if (mode) {
      mode.aspect = aspect;
      mode.updateProjectionMatrix();
      mode.updateWorldMatrix(true, false);
      this.activeCam = mode;
    } else if (this.roomTitle) {
      this.setLens(this.extensionView!.placeTitle!(this.persp, aspect), aspect);
      this.persp.updateMatrixWorld();
      this.activeCam = this.persp;
    } else if (this.following) {
      this.placeFollow(aspect);
      this.activeCam = this.persp;
    } else if (softFov > 0) {
      this.placeSoft(aspect, softFov);
      this.activeCam = this.persp;
    } else {
      this.activeCam = this.camera;
    }
  }

  /** Moves a backdrop onto the pixel grid, so that it does not crawl behind the level. */
  snap(position: Vector3): void {
    if (!this.snapped) return;
    this.slide(position, this.right, snapToPixels(position.dot(this.right), this.step, 0));
    this.slide(position, this.up, snapToPixels(position.dot(this.up), this.step, 0));
  }

  private enterBy(share: number): void {
    const { cam } = this.host;
    const { camFrom, rot } = this;
    cam.yaw = lerp(camFrom.yaw, rot.to, share);
    cam.pitch = lerp(camFrom.pitch, this.camPitch(), share);
    cam.viewH = lerp(camFrom.viewH, this.camViewH(), share);
    cam.target.lerpVectors(camFrom.target, this.playerFocus(), share);
  }

  private setAxes(yaw: number, pitch: number): void {
    this.back.set(Math.sin(yaw) * Math.cos(pitch), Math.sin(pitch), Math.cos(yaw) * Math.cos(pitch));
    this.right.set(Math.cos(yaw), 0, -Math.sin(yaw));
    this.up.crossVectors(this.back, this.right);
  }

  private get softFov(): number {
    const { component } = this;
    const { state } = this.host.clock;
    if (component.type !== "cameraIso" || this.host.slot.controller()) return 0;
    return state === "title" || state === "map" ? 0 : component.fov;
  }

  /** Only a view that neither turns nor zooms can keep to the grid; any other would judder. */
  private snapFocus(width: number, height: number): void {
    const { cam } = this.host;
    const { drawn } = this;
    const still = cam.yaw === drawn.yaw && cam.pitch === drawn.pitch && cam.viewH === drawn.viewH;
    drawn.copy(cam);
    this.snapped = still && !this.following && this.softFov === 0;
    this.step = cam.viewH / height;
    this.focus.copy(cam.target);
    if (!this.snapped) return;
    this.slide(this.focus, this.right, snapToPixels(this.focus.dot(this.right), this.step, width));
    this.slide(this.focus, this.up, snapToPixels(this.focus.dot(this.up), this.step, height));
  }

  /** Moves a point along an axis until it lies at `place` on it. */
  private slide(point: Vector3, axis: Vector3, place: number): void {
    point.addScaledVector(axis, place - point.dot(axis));
  }

  private drawJolt(): void {
    const reach = this.shake ** 2 * 2 * PIXELS_PER_UNIT;
    const across = Math.round(reach * (Math.random() - 0.5)) / PIXELS_PER_UNIT;
    const rise = Math.round(reach * (Math.random() - 0.5)) / PIXELS_PER_UNIT;
    this.jolt.copy(this.right).multiplyScalar(across);
    this.jolt.y += rise;
  }

  private placeOrthographic(aspect: number): void {
    const { camera, focus } = this;
    const halfHeight = this.host.cam.viewH / 2;
    camera.top = halfHeight;
    camera.bottom = -halfHeight;
    camera.right = halfHeight * aspect;
    camera.left = -camera.right;
    camera.updateProjectionMatrix();
    this.stand(camera, focus, this.back, ORTHO_DISTANCE);
  }

  private placeSoft(aspect: number, fov: number): void {
    this.setLens(fov, aspect);
    this.camDist = this.host.cam.viewH / 2 / Math.tan(MathUtils.degToRad(fov) / 2);
    this.stand(this.persp, this.focus, this.back, this.camDist);
  }

  /** The jolt moves the camera and what it looks at alike. */
  private stand(
    camera: OrthographicCamera | PerspectiveCamera,
    at: Vector3,
    back: Vector3,
    far: number,
  ): void {
    this.wanted.copy(at).add(this.jolt);
    camera.position.copy(this.wanted).addScaledVector(back, far);
    camera.lookAt(this.wanted);
    camera.updateMatrixWorld();
  }

  private placeFollow(aspect: number): void {
    const { component, persp, back } = this;
    if (component.type !== "cameraFollow") return;
    const { cam, level } = this.host;
    const { target } = cam;
    this.setLens(this.extensionView?.playFov(component.fov, aspect) ?? component.fov, aspect);
    const elevation = Math.atan2(component.height, component.distance) + this.orbitPitch;
    const far = Math.hypot(component.distance, component.height);
    this.setAxes(cam.yaw, elevation);
    let free = level.world.raycast(target.x, target.y, target.z, back.x, back.y, back.z, far, 0.1);
    if (level.sea) free = Math.min(free, level.sea.raycastDistance(target, back, far));
    persp.position
      .copy(target)
      .addScaledVector(back, Math.max(0.8, free - 0.3))
      .add(this.jolt);
    persp.lookAt(target);
    persp.updateMatrixWorld();
  }

  private setLens(fov: number, aspect: number): void {
    const { persp } = this;
    if (persp.fov === fov && persp.aspect === aspect) return;
    persp.fov = fov;
    persp.aspect = aspect;
    persp.updateProjectionMatrix();
  }
}
