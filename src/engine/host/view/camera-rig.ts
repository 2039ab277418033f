// Decides from where the game is seen. It turns the shared camera record into one of five cameras, and moves that
// record with the player, through quarter turns and into play.
import { type Camera, MathUtils, OrthographicCamera, PerspectiveCamera, Vector3 } from "three";
import { CameraState } from "../../contracts/camera-state";
import type { ModeController } from "../../contracts/mode";
import type { ExtensionView } from "../../contracts/play-extension";
import { clamp, damp, easeInOutQuad, lerp, TAU, wrapAngle } from "../../core/maths";
import { type ComponentOf, componentDefaults, slotComponent } from "../../level/components";
import { GAME_TUNING, PIXELS_PER_UNIT } from "../../level/constants";
import { LOW_WINDOW } from "../../ui/window-box";
import { viewYaw, wrapView } from "../../world/views";
import { PixelGrid } from "./pixel-grid";
import type { ViewHost } from "./view-host";

type CameraComponent = ComponentOf<"cameraSide" | "cameraIso" | "cameraFollow">;

const QUARTER = Math.PI / 2;
const ORTHO_DISTANCE = 60;
const FOLLOW_STATES = new Set(["playing", "rotating", "dying", "respawning"]);
/** If the camera is farther from the player than this when play starts, it jumps there instead of sweeping over the
 * level. */
const LONGEST_SWEEP = 30;
const TURN_HOP = 0.25;
/** How fast the follow camera comes nearer when something stands before it, and goes back afterwards. */
const NEARER = 12;
const FARTHER = 3;

/** The size of the picture that the cameras fill. */
interface PictureSize {
  /** The picture in game pixels. */
  readonly rt: { readonly width: number; readonly height: number };
  /** The height in pixels of a picture that isn't drawn in game pixels. */
  readonly sceneRows: number;
  readonly gameViewH: number;
  /** The window's size in the page's pixels. */
  readonly width: number;
  readonly height: number;
}

/** One world unit takes at least so many pixels, so that a phone shows the figures large enough. */
const SMALLEST_UNIT = 32;
/** Within that limit, a narrow picture shows at least so many units from left to right, and so what comes from there. */
const LEAST_WIDTH = 11;
/** The camera looks at most so far from the player toward a boss, so that even the narrowest picture shows both. */
const LONGEST_LOOK = 4;

/** Gives the visible height in world units of a level seen from above. `height` is what the level asks for. */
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
  /** The camera with which the last picture was drawn. */
  activeCam: Camera = this.camera;
  /** The distance from the orthographic or soft-perspective camera to the point that it looks at. */
  camDist = ORTHO_DISTANCE;
  /** The camera record as it was when the move into play began. */
  readonly camFrom = new CameraState();
  /** The quarter turn in progress: the yaw where it began, the yaw where it ends, and the view that it leads to. */
  readonly rot = { from: 0, to: 0, toView: 0 };
  /** The quarter-turn view, 0 to 3. */
  view = 0;
  /** The angle by which the player has tilted the follow camera. */
  orbitPitch = 0;
  shake = 0;
  /** How far the follow camera stands from its target. It is 0 before its first picture. */
  private reach = 0;
  /** The point that the camera looks at, moved a little so that the world's pixels meet the screen's. */
  readonly focus = new Vector3();

  private component: CameraComponent = componentDefaults("cameraSide");
  private readonly right = new Vector3();
  private readonly up = new Vector3();
  /** A picture that is drawn in game pixels keeps to this grid. */
  readonly grid = new PixelGrid(this.right, this.up);
  private readonly back = new Vector3();
  private readonly jolt = new Vector3();
  private readonly wanted = new Vector3();
  /** This is undefined in tests that run without a page. */
  private readonly calm = globalThis.matchMedia?.("(prefers-reduced-motion: reduce)");

  constructor(
    private readonly host: Pick<ViewHost, "clock" | "level" | "cam" | "slot" | "extension" | "player">,
    private readonly picture: PictureSize,
  ) {}

  get camKind(): CameraComponent["type"] {
    return this.component.type;
  }

  /** Tells what the player may turn: the world by quarters, the camera freely, or nothing. */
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
    this.reach = 0;
  }

  addShake(amount: number): void {
    if (!this.calm?.matches) this.shake = Math.max(this.shake, amount);
  }

  // The level's own view.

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

  /** Gives the yaw of the level's own view, without what the player has turned. */
  camBaseYaw(): number {
    const { component } = this;
    if (this.host.slot.controller()) return this.host.cam.yaw;
    const turned = component.type === "cameraIso" ? MathUtils.degToRad(component.yaw) : 0;
    return viewYaw(this.view) + turned;
  }

  playerFocus(into = this.wanted): Vector3 {
    const mode = this.host.slot.controller();
    if (mode) return into.copy(mode.focus);
    const { ctrl, lookAt, player, rival } = this.host.player();
    if (lookAt) return into.copy(lookAt);
    if (ctrl === "pointer") return into.fromArray(this.host.level.def.start.pos);
    // In a low window the ground is shown higher up, above the buttons for the thumbs.
    const headroom = this.camKind === "cameraSide" && this.picture.height > LOW_WINDOW;
    into.set(player.x, player.y + (headroom ? 1.2 : 0.3), player.z);
    if (rival && this.camKind === "cameraIso") {
      const x = rival.x - player.x;
      const z = rival.z - player.z;
      const share = Math.min(0.5, LONGEST_LOOK / Math.hypot(x, z));
      into.x += x * share;
      into.z += z * share;
    }
    return into;
  }

  /** Gives the yaw in whole quarter turns, so that moves on the grid stay on the world's axes. */
  gridYaw(): number {
    const offset = this.camKind === "cameraIso" ? Math.PI / 4 : 0;
    return Math.round((this.host.cam.yaw - offset) / QUARTER) * QUARTER;
  }

  // Moves of the camera record.

  showTitle(): void {
    const { cam, level } = this.host;
    level.levelCenter(cam.target);
    cam.pitch = 0.5;
    cam.viewH = GAME_TUNING.titleViewHeight;
  }

  /** Starts play: the camera turns to the level's own view the short way, or is there at once. */
  enterPlay(atOnce: boolean): void {
    const { cam } = this.host;
    this.camFrom.copy(cam);
    const base = this.camBaseYaw();
    this.rot.to = base + TAU * Math.round((cam.yaw - base) / TAU);
    if (atOnce) this.enterBy(1);
  }

  /** Moves the camera into play; `progress` goes from 0 to 1. `first` marks the first step, in which a sweep that
   * would be too long is left out. */
  updateIntro(progress: number, first: boolean): void {
    if (first && this.camFrom.target.distanceTo(this.playerFocus()) > LONGEST_SWEEP) {
      this.camFrom.target.copy(this.wanted);
    }
    this.enterBy(easeInOutQuad(clamp(progress, 0, 1)));
  }

  /** Starts a quarter turn to the right (1) or left (-1). */
  startTurn(direction: 1 | -1): void {
    const { yaw } = this.host.cam;
    this.rot.from = yaw;
    this.rot.to = yaw + direction * QUARTER;
    this.rot.toView = wrapView(this.view + direction);
  }

  /** Moves the quarter turn along; `progress` goes from 0 to 1. At 1 the new view is reached. */
  updateTurn(progress: number): void {
    const { cam } = this.host;
    const side = this.camKind === "cameraSide";
    const share = clamp(progress, 0, 1);
    cam.yaw = lerp(this.rot.from, this.rot.to, easeInOutQuad(share));
    cam.pitch = this.camPitch() + (side ? TURN_HOP * Math.sin(Math.PI * share) : 0);
    if (share < 1) return;
    this.view = this.rot.toView;
    // The yaw is set to its exact value, so that many turns don't add up small errors.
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

  /** The player turns the follow camera. The level may limit how far. */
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

  /** The camera of the mode that draws with its own, or null. The campaign map never uses it. */
  get modeCamera(): PerspectiveCamera | null {
    return this.modeShown?.cam3d ?? null;
  }

  get modeShown(): ModeController | null {
    return this.host.clock.state === "map" ? null : this.host.slot.controller();
  }

  /** True while the third-person camera is in use. */
  get following(): boolean {
    const { state } = this.host.clock;
    return this.camKind === "cameraFollow" && state !== "title" && state !== "intro" && state !== "map";
  }

  /** True while the third-person camera is in use and its picture isn't made of game pixels. */
  get smooth(): boolean {
    const { component } = this;
    return this.following && component.type === "cameraFollow" && !component.pixel;
  }

  /** True while an extension places the camera behind the title. */
  get hasTitleCamera(): boolean {
    return this.host.clock.state === "title" && this.extensionView?.placeTitle !== undefined;
  }

  get softShadows(): boolean {
    return this.extensionView?.softShadows ?? false;
  }

  private get extensionView(): ExtensionView | null {
    return this.host.extension.current()?.view ?? null;
  }

  /** The number of pixels that one world unit takes in the last picture, as the orthographic camera shows it. */
  get pixelsPerUnit(): number {
    return this.picture.sceneRows / this.host.cam.viewH;
  }

  /** How many world units are visible in width. */
  get viewWidth(): number {
    const { width, height } = this.picture.rt;
    return (this.host.cam.viewH * width) / height;
  }

  /** The distance from the camera at which the level's fog begins to count. */
  get fogBase(): number {
    return this.following || this.modeCamera ? 0 : this.camDist;
  }

  /** Places the cameras and picks the one for this picture. */
  place(dt: number): void {
    const { softFov } = this;
    const { cam } = this.host;
    const { rt } = this.picture;
    const aspect = rt.width / rt.height;
    this.shake = Math.max(0, this.shake - 1.5 * dt);
    this.setAxes(cam.yaw, cam.pitch);
    this.focus.copy(cam.target);
    this.grid.place(this.focus, this.host.player().lumo, cam, rt, !this.following && softFov === 0);
    this.drawJolt();
    this.camDist = ORTHO_DISTANCE;
    this.placeOrthographic(aspect);

    const mode = this.modeCamera;
    if (mode) {
      mode.aspect = aspect;
      mode.updateProjectionMatrix();
      mode.updateWorldMatrix(true, false);
      this.activeCam = mode;
    } else if (this.hasTitleCamera) {
      this.setLens(this.extensionView!.placeTitle!(this.persp, aspect), aspect);
      this.persp.updateMatrixWorld();
      this.activeCam = this.persp;
    } else if (this.following) {
      this.placeFollow(aspect, dt);
      this.activeCam = this.persp;
    } else if (softFov > 0) {
      this.placeSoft(aspect, softFov);
      this.activeCam = this.persp;
    } else {
      this.activeCam = this.camera;
    }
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

  /** Puts a camera in its place. A jolt moves the camera and the point that it looks at by the same amount. */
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

  private placeFollow(aspect: number, dt: number): void {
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
    const room = Math.max(0.8, free - 0.3);
    // The camera glides, since what passes before it for a moment would make the picture jump there and back.
    this.reach = this.reach > 0 ? damp(this.reach, room, room < this.reach ? NEARER : FARTHER, dt) : room;
    persp.position.copy(target).addScaledVector(back, this.reach).add(this.jolt);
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
