// The camera looks at the level from the side and follows the hero, without leaving the level.
import { MathUtils, PerspectiveCamera } from "three";
import { clamp, damp, lerp } from "../../../core/maths";
import type { RescueState } from "../rules/state";

/** How far ahead of the hero the camera looks, in blocks. */
const AHEAD = 1.2;
const TITLE_PAN = 1.2;
/** Room between the buttons and the feet of whoever must not be hidden, in blocks. */
const GAP = 0.1;
/** The same for the ground in an upright window, which has height to spare. */
const UPRIGHT_GAP = { flat: 1.15, blocks: 0.75 };
/** How far the next shelf is below the hero's, in blocks. */
const SHELF_BELOW = 3;
/** Least size of a block in the page's pixels. A flat mouse is three quarters as large. */
const BLOCK_PIXELS = 50;
/** Rows that even the lowest window shows while no buttons cover it, so that a shelf above the hero and one below him
 * stay in sight. */
const FEWEST_ROWS = 7.5;
/** Windows lower than this, in the page's pixels, show no more rows above their buttons than the hero needs. */
const LOW = 450;
/** On the ground he needs the rows below the second shelf. On a shelf he needs those from the next shelf below him to the
 * next one above him. */
const NEEDED_ROWS = { ground: 5.3, shelf: 6 };
/** Columns that even the narrowest window shows, so that a gap and the shelves beside it stay in sight. On many upright
 * phones, a block of the flat game then is 38 whole game pixels wide, and all tiles look alike. */
const FEWEST_COLUMNS = { flat: 5.13, blocks: 6.3 };

export interface CameraAngle {
  /** The view's angle in degrees. */
  readonly fov: number;
  readonly elevation: number;
}

/** How much of the window buttons cover at its edges, in window heights. */
export interface CoveredEdges {
  readonly left: number;
  readonly right: number;
  readonly bottom: number;
}
export const NOTHING_COVERED: CoveredEdges = { left: 0, right: 0, bottom: 0 };

export class SideCamera {
  readonly cam3d = new PerspectiveCamera(10, innerWidth / innerHeight, 1, 2000);
  x: number;
  y: number;
  covered = NOTHING_COVERED;
  /** Number of rows in sight. */
  viewH: number;
  private readonly elevation: number;
  /** The height on which the hero last stood. It changes gently, and doesn't follow his jumps. */
  private stood: number;
  /** What was covered when the camera last took its height. */
  private known = NOTHING_COVERED;

  /** Large windows show `rows`, small ones what fits them. `floor` is the lowest height in sight, `ground` the lowest one
   * on which beings stand there. */
  constructor(
    private readonly state: RescueState,
    private readonly rows: number,
    private readonly floor: number,
    private readonly ground: number,
    { elevation, fov }: CameraAngle,
  ) {
    this.cam3d.fov = fov;
    this.elevation = MathUtils.degToRad(elevation);
    this.stood = state.hero.y;
    this.viewH = this.fittingRows();
    this.x = state.hero.x;
    this.y = this.wantedY();
    this.place();
  }

  /** In a round level, the one of x's copies that is in sight. */
  near(x: number): number {
    return this.state.grid.nearest(x, this.x);
  }

  /** -1 or 1 for a place beyond the left or right edge of the picture, 0 for one in the picture. */
  sideOf(x: number): -1 | 0 | 1 {
    const off = this.near(x) - this.x;
    if (Math.abs(off) < (this.viewH * this.cam3d.aspect) / 2) return 0;
    return off < 0 ? -1 : 1;
  }

  /** Moves the camera along the level, for the title. */
  pan(dt: number): void {
    this.x += TITLE_PAN * dt;
  }

  follow(dt: number): void {
    const { face, grid, hero } = this.state;
    const wanted = hero.seenX + AHEAD * face;
    this.x = Math.abs(wanted - this.x) > grid.width / 2 ? wanted : damp(this.x, wanted, 5, dt);
  }

  update(dt: number): void {
    const { hero } = this.state;
    if (hero.grounded) this.stood = damp(this.stood, hero.y, 4, dt);
    this.viewH = this.fittingRows();
    // After the buttons have come or the phone was turned, the hero must not stand behind them even for a moment.
    this.y = this.known === this.covered ? damp(this.y, this.wantedY(), 4, dt) : this.wantedY();
    this.known = this.covered;
    this.place();
  }

  private fittingRows(): number {
    const { bottom } = this.covered;
    const room = Math.max(FEWEST_ROWS, innerHeight / BLOCK_PIXELS);
    let rows = Math.min(this.rows, room);
    if (bottom > 0 && innerHeight < LOW) {
      const risen = clamp((this.stood - this.ground) / SHELF_BELOW, 0, 1);
      const needed = GAP + lerp(NEEDED_ROWS.ground, NEEDED_ROWS.shelf, risen);
      // The level's number of rows is meant for windows without buttons.
      rows = Math.min(room, needed / (1 - bottom));
    }
    return Math.max(rows, (FEWEST_COLUMNS[this.look] * innerHeight) / innerWidth);
  }

  private wantedY(): number {
    const { covered, viewH } = this;
    const { grid, hero } = this.state;
    const floor = this.floor - this.lift();
    if (grid.hi - floor <= viewH) return floor + viewH / 2;
    // Who waits on the next shelf below must be seen before the hero drops.
    const y = hero.seenY + Math.min(1, (0.5 - covered.bottom) * viewH - SHELF_BELOW - GAP);
    return clamp(y, floor + viewH / 2, grid.hi - viewH / 2);
  }

  /** How far the ground must rise above the buttons, so that beings on it aren't covered. */
  private lift(): number {
    const { covered, floor, ground, look, upright, viewH } = this;
    const gap = upright ? UPRIGHT_GAP[look] : GAP;
    return covered.bottom > 0 ? Math.max(0, covered.bottom * viewH + gap - (ground - floor)) : 0;
  }

  /** Only the flat game is seen straight from the side. */
  private get look(): "flat" | "blocks" {
    return this.elevation === 0 ? "flat" : "blocks";
  }

  private get upright(): boolean {
    return this.cam3d.aspect < 1;
  }

  private place(): void {
    const { cam3d, elevation, viewH, y } = this;
    const distance = viewH / 2 / Math.tan(MathUtils.degToRad(cam3d.fov) / 2);
    this.x = this.inside(this.x);
    cam3d.position.set(this.x, y + distance * Math.sin(elevation), distance * Math.cos(elevation));
    cam3d.lookAt(this.x, y, 0);
  }

  /** Keeps the camera inside a level that isn't round. What is beyond its ends shows only below buttons. A level
   * narrower than the view is in the middle. */
  private inside(x: number): number {
    const { wrap, width, x0 } = this.state.grid;
    if (wrap) return x;
    const { covered, upright, viewH } = this;
    const half = (viewH * this.cam3d.aspect) / 2;
    const left = x0 - 0.5 - (upright ? 0 : covered.left * viewH);
    const right = x0 - 0.5 + width + (upright ? 0 : covered.right * viewH);
    return 2 * half >= right - left ? (left + right) / 2 : clamp(x, left + half, right - half);
  }
}
