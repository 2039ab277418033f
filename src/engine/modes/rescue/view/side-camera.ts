// Looks at the level from the side and follows the hero, within the level's bounds.
import { MathUtils, PerspectiveCamera } from "three";
import { clamp, damp } from "../../../core/maths";
import type { RescueState } from "../rules/state";

/** How far it looks ahead of the hero. */
const AHEAD = 1.2;
const TITLE_PAN = 1.2;
/** Between the buttons and the feet on the ground. */
const GAP = 0.1;
/** Of the page for a block, at least: a flat mouse is three quarters of one. */
const BLOCK_PIXELS = 44;
/** A shelf above the hero and one below him stay in sight, however low the window is. */
const FEWEST_ROWS = 7.5;
/** A gap and the shelves beside it are in sight, however narrow the window is. */
const FEWEST_COLUMNS = 7;

export interface CameraAngle {
  /** In degrees. */
  readonly fov: number;
  readonly elevation: number;
}

/** What buttons cover at the window's edges, in window heights. */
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
  /** Rows in sight. */
  viewH: number;
  private readonly elevation: number;

  /** `floor` is the lowest height that it shows, `ground` the one to stand on there. A small window shows fewer than
   * `rows`, and larger figures. */
  constructor(
    private readonly state: RescueState,
    private readonly rows: number,
    private readonly floor: number,
    private readonly ground: number,
    { elevation, fov }: CameraAngle,
  ) {
    this.cam3d.fov = fov;
    this.elevation = MathUtils.degToRad(elevation);
    this.viewH = this.fittingRows();
    this.x = state.hero.x;
    this.y = this.wantedY();
    this.place();
  }

  /** The copy of x that is in sight, where the level runs round. */
  near(x: number): number {
    return this.state.grid.nearest(x, this.x);
  }

  /** -1 or 1 for what lies beyond the left or right edge of the picture, 0 for what is in it. */
  sideOf(x: number): -1 | 0 | 1 {
    const off = this.near(x) - this.x;
    if (Math.abs(off) < (this.viewH * this.cam3d.aspect) / 2) return 0;
    return off < 0 ? -1 : 1;
  }

  /** The level's picture passes by. */
  pan(dt: number): void {
    this.x += TITLE_PAN * dt;
  }

  follow(dt: number): void {
    const { face, grid, hero } = this.state;
    const wanted = hero.seenX + AHEAD * face;
    this.x = Math.abs(wanted - this.x) > grid.width / 2 ? wanted : damp(this.x, wanted, 5, dt);
  }

  update(dt: number): void {
    this.viewH = this.fittingRows();
    this.y = damp(this.y, this.wantedY(), 4, dt);
    this.place();
  }

  private fittingRows(): number {
    const rows = Math.min(this.rows, Math.max(FEWEST_ROWS, innerHeight / BLOCK_PIXELS));
    return Math.max(rows, (FEWEST_COLUMNS * innerHeight) / innerWidth);
  }

  private wantedY(): number {
    const { viewH } = this;
    const { grid, hero } = this.state;
    const floor = this.floor - this.lift();
    if (grid.hi - floor <= viewH) return floor + viewH / 2;
    return clamp(hero.seenY + 1, floor + viewH / 2, grid.hi - viewH / 2);
  }

  /** Whoever comes along the ground must not do so under the buttons: it rises above them. */
  private lift(): number {
    const { covered, floor, ground, viewH } = this;
    return covered.bottom > 0 ? Math.max(0, covered.bottom * viewH + GAP - (ground - floor)) : 0;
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

  /** A level with ends never shows what is beyond them, except under buttons; one narrower than the view stands in the
   * middle. */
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
