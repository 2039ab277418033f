// The picture in whole game pixels: how many screen pixels one takes, and where the camera and the player's figure may
// stand so that the world's pixels always meet the screen's.
import type { Object3D, Vector3 } from "three";
import { CameraState } from "../../contracts/camera-state";
import { clamp } from "../../core/maths";
import { PIXELS_PER_UNIT, VISUAL_CONFIG } from "../../level/constants";

/** The camera stands at most so many game pixels from its true place, so that the player's figure stays in its own on the
 * screen. One pixel is what the rounding of both needs. */
const SLACK = 1.25;
/** The figure's feet stand so far above a pixel's border, as a share of the pixel. On the border itself, the edges of its
 * picture would flicker. */
const OFF_BORDER = 0.25;

/** Gives the number of screen pixels per game pixel. A camera may ask for a size of its own; 0 means that the
 * screen's height decides. */
export function pixelScaleFor(screenHeight: number, asked: number): number {
  if (asked > 0) return Math.max(1, Math.round(asked));
  return Math.max(1, Math.round(screenHeight / (PIXELS_PER_UNIT * VISUAL_CONFIG.pixel.blocksVisible)));
}

/** The way of a camera along one axis of the picture, in whole game pixels. If the camera and the figure that it follows
 * were rounded each by itself, a running figure would shiver on the screen. So the camera takes the figure's steps. */
class PixelTrack {
  private place = 0;
  private wanted = 0;
  private figure = 0;

  /** Gives the camera's next place. It is at most `slack` pixels away from the wanted one. */
  follow(wanted: number, figure: number, slack: number): number {
    let next = this.place + figure - this.figure;
    // The world must not tremble either: the camera never steps back on its way, and stands while it should stand.
    if (wanted >= this.wanted) next = Math.max(next, this.place);
    if (wanted <= this.wanted) next = Math.min(next, this.place);
    this.place = clamp(next, Math.ceil(wanted - slack), Math.floor(wanted + slack));
    this.wanted = wanted;
    this.figure = figure;
    return this.place;
  }
}

interface Figure {
  readonly root: Object3D;
  readonly halfH: number;
}

export class PixelGrid {
  /** True while the world is drawn on the grid, on which one game pixel is `step` units wide. */
  private on = false;
  private step = 1 / PIXELS_PER_UNIT;
  /** The camera record as it was for the last picture. */
  private readonly drawn = new CameraState();
  private readonly across = new PixelTrack();
  private readonly rise = new PixelTrack();

  /** `right` and `up` are the picture's directions in the world. */
  constructor(
    private readonly right: Vector3,
    private readonly up: Vector3,
  ) {}

  /** Moves the point that the camera looks at and the player's figure onto the grid. Only a `flat` picture has one. A view
   * that turns or zooms can't keep to the grid and would judder. */
  place(
    focus: Vector3,
    figure: Figure,
    cam: CameraState,
    picture: { readonly width: number; readonly height: number },
    flat: boolean,
  ): void {
    const { drawn } = this;
    const still = cam.yaw === drawn.yaw && cam.pitch === drawn.pitch && cam.viewH === drawn.viewH;
    drawn.copy(cam);
    // Without any height, such as in a folded frame of a page, there is no grid.
    this.on = still && cam.viewH > 0 && flat;
    this.step = cam.viewH / picture.height;
    if (!this.on) return;
    this.placeAlong(this.right, focus, figure, picture.width, this.across);
    this.placeAlong(this.up, focus, figure, picture.height, this.rise);
  }

  /** Moves a backdrop onto the grid, so that its pixels don't crawl while the camera moves. */
  snap(position: Vector3): void {
    const { on, right, step, up } = this;
    if (!on) return;
    slide(position, right, Math.round(position.dot(right) / step) * step);
    slide(position, up, Math.round(position.dot(up) / step) * step);
  }

  private placeAlong(
    axis: Vector3,
    focus: Vector3,
    { halfH, root }: Figure,
    count: number,
    track: PixelTrack,
  ): void {
    const { step } = this;
    const feet = root.position.dot(axis) - halfH * axis.y;
    const figure = Math.round(feet / step);
    if (root.visible) root.position.addScaledVector(axis, (figure + OFF_BORDER) * step - feet);
    // Pixel borders lie on whole multiples of a pixel. An odd count has a pixel, not a border, in its middle.
    const middle = (count % 2) / 2;
    const place = track.follow(focus.dot(axis) / step - middle, figure, root.visible ? SLACK : 0.5);
    slide(focus, axis, (place + middle) * step);
  }
}

/** Moves a point along an axis until its position on that axis is `place`. */
function slide(point: Vector3, axis: Vector3, place: number): void {
  point.addScaledVector(axis, place - point.dot(axis));
}
