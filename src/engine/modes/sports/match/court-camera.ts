// The camera over a court: from where it looks, how near it shows the court in each window, and how it follows the
// athletes.
import type { Vector3 } from "three";
import { damp } from "../../../core/maths";
import { degrees } from "../../../kit/board/board-camera";
import type { BoardScene } from "../../../kit/board/board-scene";
import { LOW_WINDOW } from "../../../ui/window-box";
import type { BallSport } from "../rules/ball-sport";
import { SPORTS_CATALOGUE, type SportDef, type SportId } from "../rules/catalogue";
import type { SportsSetup } from "../setup";
import { lookOf } from "../view/looks";
import {
  heightFor,
  heightToSee,
  SPORTS_SIDE_YAW,
  SPORTS_UPRIGHT_YAW,
  type ThumbRoom,
  wayFromThumbs,
  yawOf,
} from "./court-fit";

const CLOSEST = 1.03;
/** When athletes leave the view, it widens by this many times the missing height in a second. */
const FOLLOWING = 5;
/** A camera behind a player looks down more steeply, by this many degrees. In a low window, it doesn't: there, a court
 * seen flatly can be shown nearer. */
const BACK_PITCH = { pingpong: 6, other: 12 };
/** How fast the camera moves aside when the player's athlete gets under a thumb. */
const MAKING_WAY = 6;
/** Some courts leave much of a low window empty, so they are shown nearer there. `share` is what remains of the view's
 * height, and `up` makes room for high balls. Seen from the side, the court moves away from the thumb buttons by
 * `left`. Seen from behind, it moves away from the stick by `right`. */
const LOW_VIEWS: Partial<
  Readonly<Record<SportId, { share: number; up?: number; left?: number; right?: number }>>
> = {
  badminton: { share: 0.83, up: 0.75 },
  basket: { share: 0.88, left: 1.2 },
  bowling: { share: 1.05, up: 0.4, right: 1.5 },
  dodgeball: { share: 0.88, left: 1.2 },
  tennis: { share: 0.88 },
  volley: { share: 0.88, left: 0.6 },
};
type WindowShape = "upright" | "low" | "wide";
/** In an upright window: the share of its height that score and thumbs leave to the court, how far the middle of that
 * part is above the window's, and the share that the thumbs have. */
const UPRIGHT = {
  bowling: { share: 0.65, above: 0.01, thumbs: 0.18 },
  other: { share: 0.7, above: 0.05, thumbs: 0.2 },
};
/** Half of the length and width that an upright window shows, where the sport's usual area is much wider than its
 * court. */
const UPRIGHT_AREAS: Partial<Readonly<Record<SportId, SportDef["area"]>>> = { badminton: [6.2, 3.4] };
/** How many pixels the thumb buttons reach up in an upright window. A third button stands above the other two. */
const BUTTONS = { two: 150, three: 190 };

/** The court that the camera shows. */
interface CourtPlace {
  readonly sport: SportId;
  /** The middle of the court. */
  readonly origin: Vector3;
  /** Tilt of the camera in degrees. */
  readonly elevation: number;
}

export class CourtCamera {
  private readonly spot = { x: 0, z: 0 };
  /** The height of the view in which every athlete can be seen. It follows them smoothly. */
  private sightH = 0;
  /** How far the camera has moved to the right, so that no thumb covers the player's athlete. */
  private aside = 0;
  /** The shape of the window for which the camera is set. */
  private shape: WindowShape = "wide";

  /** `setup` holds the view that the player has chosen. */
  constructor(
    private readonly scene: BoardScene,
    private readonly court: CourtPlace,
    private readonly setup: Readonly<SportsSetup>,
  ) {
    this.lookOver();
  }

  /** Looks at the court from the side, as behind the cards before a match. */
  showSide(): void {
    this.scene.camera.yawWant = SPORTS_SIDE_YAW;
    this.scene.camera.pitchWant = degrees(this.court.elevation);
    this.lookOver();
  }

  /** Goes to where the player wants to see a match from. */
  setCamera(): void {
    const { sport, elevation } = this.court;
    const { views } = SPORTS_CATALOGUE[sport];
    const view = this.setup.mode === "2p" && views.includes("side") ? "side" : this.setup.view;
    const pingpong = sport === "pingpong";
    this.shape = this.windowShape;
    const upright = this.shape === "upright";
    const back = view === "back" || upright;
    const higher = back && this.shape !== "low" ? BACK_PITCH[pingpong ? "pingpong" : "other"] : 0;
    this.scene.camera.yawWant = upright ? SPORTS_UPRIGHT_YAW : yawOf(view);
    this.scene.camera.pitchWant = degrees(elevation + higher);
    const { left = 0, right = 0, up = 0 } = this.lowView ?? {};
    const aside = back ? -right : left;
    const ahead = back ? (pingpong ? -0.2 : -0.5) : 0;
    const { yawWant } = this.scene.camera;
    this.lookOver(ahead + aside * Math.cos(yawWant), (pingpong ? 0.7 : 1) + up, -aside * Math.sin(yawWant));
  }

  /** Looks at a point over the middle of the court, or beside it. */
  lookOver(x = 0, up = 1, z = 0): void {
    const { lookAt } = this.scene.camera;
    lookAt.copy(this.court.origin);
    lookAt.x += x;
    lookAt.y += up;
    lookAt.z += z;
    this.aside = 0;
  }

  /** Fits the court into the window, and follows the athletes of a match. `thumbs` is the room of the touch controls, if
   * there are any. Answers whether the window has changed its shape during the match. */
  fit(match: BallSport | null, thumbs: ThumbRoom | undefined, dt: number): boolean {
    const reshaped = match !== null && this.shape !== this.windowShape;
    if (reshaped) this.setCamera();
    this.fitCourt(match !== null && this.shape === "upright");
    if (match && this.court.sport !== "bowling") {
      const { camera } = this.scene;
      camera.viewH = Math.max(camera.viewH, this.followAthletes(match, dt));
      if (thumbs && this.shape === "low") this.makeWay(match, thumbs, dt);
    }
    return reshaped;
  }

  private fitCourt(upright: boolean): void {
    const { camera, host } = this.scene;
    const { sport } = this.court;
    const info = SPORTS_CATALOGUE[sport];
    const highest = sport === "pingpong" ? 2.4 : 3.2;
    const area = (upright && UPRIGHT_AREAS[sport]) || info.area;
    const height = heightFor(area, camera.yawWant, camera.pitchWant, this.aspect, highest);
    const zoom = this.lowView?.share ?? 1;
    // However near the court is shown, both ends must stay in the picture.
    const wide = heightFor(area, camera.yawWant, 0, this.aspect, 0);
    camera.viewH = Math.max(0.8 * lookOf(sport).viewH * zoom, height * zoom, wide) * CLOSEST;
    if (!upright) return;
    const { above, share, thumbs } = UPRIGHT[sport === "bowling" ? "bowling" : "other"];
    const buttons = BUTTONS[info.touch.dive ? "three" : "two"];
    const less = Math.max(0, buttons / host.dom.clientHeight - thumbs);
    const depth = heightFor(area, camera.yawWant, camera.pitchWant, Number.POSITIVE_INFINITY, 1.5);
    camera.viewH = Math.max(camera.viewH, depth / (share - less));
    const nearer = ((above + less / 2) * camera.viewH) / Math.sin(camera.pitchWant);
    const { yaw } = host.cam;
    this.lookOver(nearer * Math.sin(yaw), 1, nearer * Math.cos(yaw));
  }

  /** The height of the view in which every athlete can be seen, also one who runs far behind the table or court. */
  private followAthletes({ athletes }: BallSport, dt: number): number {
    const { lookAt, pitchWant, yawWant } = this.scene.camera;
    const { spot } = this;
    const { origin } = this.court;
    let needed = 0;
    for (const { x, z } of athletes) {
      spot.x = origin.x + x - lookAt.x;
      spot.z = origin.z + z - lookAt.z;
      needed = Math.max(needed, heightToSee(spot, lookAt.y - origin.y, yawWant, pitchWant, this.aspect));
    }
    this.sightH += (needed - this.sightH) * Math.min(1, FOLLOWING * dt);
    return this.sightH;
  }

  /** Moves the camera aside while the player's athlete would be under the stick or the buttons. */
  private makeWay({ athletes }: BallSport, thumbs: ThumbRoom, dt: number): void {
    const { camera, host } = this.scene;
    const { lookAt, yawWant } = camera;
    const { spot } = this;
    const { origin } = this.court;
    const cos = Math.cos(yawWant);
    const sin = Math.sin(yawWant);
    let wanted = 0;
    for (const { human, x, z } of athletes) {
      if (human !== 0) continue;
      spot.x = origin.x + x - lookAt.x + this.aside * cos;
      spot.z = origin.z + z - lookAt.z - this.aside * sin;
      wanted = wayFromThumbs(spot, lookAt.y - origin.y, camera, host.dom, thumbs);
    }
    const step = damp(this.aside, wanted, MAKING_WAY, dt) - this.aside;
    this.aside += step;
    lookAt.x += step * cos;
    lookAt.z -= step * sin;
  }

  private get aspect(): number {
    const { clientWidth, clientHeight } = this.scene.host.dom;
    return clientWidth / Math.max(1, clientHeight);
  }

  private get windowShape(): WindowShape {
    if (this.aspect < 1) return "upright";
    return this.scene.host.dom.clientHeight <= LOW_WINDOW ? "low" : "wide";
  }

  /** How the court is shown nearer, if this is a low window. */
  private get lowView() {
    return this.scene.phase !== "setup" && this.shape === "low" ? LOW_VIEWS[this.court.sport] : undefined;
  }
}
