// Tells where everything stands in the scene, and how the scene fills the window. The scene is small, and its pixels
// are called logical. y grows downwards.
import { clamp } from "../../../core/maths";
import type { CanvasLayer } from "../../../kit/canvas-layer";
import type { SiegeMode } from "../rules/levels";

export const SIEGE_VIEW_W = 216;
/** The height of a battle, without a panel below it. */
export const SIEGE_FIELD_H = 314;
/** The width of the panel beside a battle, which grows with the window. */
export const SIEGE_SIDE_PANEL_W = { least: 152, most: 208 } as const;
const SIEGE_BOARD_X = 12;
export const SIEGE_TILE = 16;
export const SIEGE_CAMP_Y = 292;

const BOARD_Y: Readonly<Record<SiegeMode, number>> = { cerco: 100, ponte: 176 };
/** The height of cover and map. A battle is lower, since its panel has the other rows. */
const PICTURE_H = 386;
const LEAST_PLAY_H = 406;
const WIDE = 1.05;
/** If the shorter side of a window held sideways has fewer pixels than this, a battle in it would be too small to
 * play. */
const SMALL_SIDE = 520;

/** Where the panel below a battle begins. It covers the foot of the rats' camp. */
export const PANEL_TOP = 308;
const SLAB_W = 16;
const SLAB_H = 32;
const STATUS_H = 14;
const HAND_TOP = PANEL_TOP + STATUS_H;
/** The part of the side panel on which the slabs stand, and its distance from the panel's edges. */
const SHELF = { y: 29, h: 196, left: 8, right: 5 } as const;
/** The free room around slabs on the shelf, in pixels of their pictures. A selected slab is raised, and must cover none
 * above it. */
const SHELF_GAPS = { column: 4, row: 7, top: 6, foot: 3, side: 3 } as const;
const LARGEST_ON_SHELF = 3.2;
/** Where the side panel has room for the hints, or for the button that draws a slab. */
const SLOT_Y = 253;
const HAND_SCALES = [2, 1.75, 1.5, 1.25, 1] as const;
const HAND_WIDTH = 208;
const HAND_ROW_GAP = 6;
/** The height that the panel's status line, pile and legend need. */
const PANEL_ROWS = STATUS_H + 40;

const MAP_STEP = 62;
const FIRST_NODE_Y = 316;
/** A river runs below every fourth castle. */
export const SIEGES_TO_A_RIVER = 4;
const SIEGES_AHEAD = 2;
const LEAST_NODES = 8;

export interface Spot {
  x: number;
  y: number;
}

export interface Rect extends Spot {
  w: number;
  h: number;
}

export function boardY(mode: SiegeMode): number {
  return BOARD_Y[mode];
}

export function cellX(column: number): number {
  return SIEGE_BOARD_X + SIEGE_TILE * column;
}

export function cellY(mode: SiegeMode, row: number): number {
  return BOARD_Y[mode] + SIEGE_TILE * row;
}

const BOSS_SPOTS: Readonly<Record<SiegeMode, Readonly<Spot>>> = {
  cerco: { x: 112, y: 92 },
  ponte: { x: 202, y: 164 },
};

export function bossPos(mode: SiegeMode): Readonly<Spot> {
  return BOSS_SPOTS[mode];
}

/** The height of the title over the map, and how far a castle's walls rise above its place. */
export const MAP_TITLE_H = 16;
const WALL_TOP = 14;

/** How many sieges the map shows. */
export function mapMax(unlocked: number): number {
  return Math.max(LEAST_NODES, unlocked + SIEGES_AHEAD);
}

export function nodeX(siege: number): number {
  return SIEGE_VIEW_W / 2 + MAP_STEP * Math.sin(1.25 * siege);
}

export function nodeY(siege: number, mapY: number): number {
  return FIRST_NODE_Y - MAP_STEP * (siege - 1) + mapY;
}

/** Gives the siege that stands at this height of a map that isn't scrolled. Between two sieges it is a fraction. */
export function wayAt(y: number): number {
  return Math.max(1, (FIRST_NODE_Y - y) / MAP_STEP + 1);
}

/** Gives the road's place at a siege, which can be a fraction. Between two castles the road is straight. */
export function roadX(way: number): number {
  const siege = Math.floor(way);
  return nodeX(siege) + (nodeX(siege + 1) - nodeX(siege)) * (way - siege);
}

/** Gives how far the map must be scrolled to show this siege. */
export function mapYAt(siege: number): number {
  return Math.max(0, (siege - 1) * MAP_STEP - 123);
}

export interface Hand {
  readonly scale: number;
  readonly boxes: readonly Readonly<Rect>[];
}

/** Arranges the hand's slabs in centred rows, as large as the panel allows. */
export function uprightHand(count: number, panelH: number): Hand {
  const room = panelH - PANEL_ROWS;
  for (const scale of HAND_SCALES) {
    const w = SLAB_W * scale;
    const h = SLAB_H * scale;
    let gap = 5 * scale;
    const most = Math.max(1, Math.floor((HAND_WIDTH + gap) / (w + gap)));
    const wanted = Math.ceil(count / most);
    const fitting = Math.floor((room + HAND_ROW_GAP) / (h + HAND_ROW_GAP));
    if (wanted > fitting && scale > 1) continue;
    const rows = Math.min(wanted, Math.max(1, fitting));
    const height = rows * (h + HAND_ROW_GAP) - HAND_ROW_GAP;
    // Where a row is missing, the slabs stand closer, and overlap when there are many. If only the last row would be
    // nearly empty, all rows share the slabs, which then stand farther apart.
    const tight = wanted > rows;
    const last = count - (rows - 1) * most;
    const shared = tight || (rows > 1 && 3 * last <= most);
    const perRow = shared ? Math.ceil(count / rows) : most;
    if (shared) gap = (HAND_WIDTH - perRow * w) / (tight ? perRow - 1 : perRow + 1);
    const top = HAND_TOP + Math.max(0, (room - height) / 2);
    const boxes = Array.from({ length: count }, (_, i) => {
      const row = Math.floor(i / perRow);
      const inRow = Math.min(perRow, count - row * perRow);
      const left = (SIEGE_VIEW_W - (inRow * (w + gap) - gap)) / 2;
      return { x: left + (i % perRow) * (w + gap), y: top + row * (h + HAND_ROW_GAP), w, h };
    });
    return { boxes, scale };
  }
  return { scale: 1, boxes: [] };
}

/** Arranges the hand's slabs in centred rows on the shelf beside the battle, as large as it allows. `s` is the number
 * of screen pixels in a logical one: each pixel of a slab takes a whole or half number of them, so that it stays crisp. */
function sideHand(count: number, shelf: Readonly<Rect>, s: number): Hand {
  const { column, foot, row, side, top } = SHELF_GAPS;
  const stepX = SLAB_W + column;
  const stepY = SLAB_H + row;
  let pixel = Math.max(1, Math.floor(2 * LARGEST_ON_SHELF * s)) / 2;
  let rows = 1;
  for (; pixel > 0.5; pixel -= 0.5) {
    const columns = Math.floor(((shelf.w * s) / pixel - 2 * side + column) / stepX);
    rows = Math.min(count, Math.floor(((shelf.h * s) / pixel - top - foot + row) / stepY));
    if (columns * rows >= count) break;
  }
  const scale = pixel / s;
  const perRow = Math.ceil(count / Math.max(1, rows));
  const lines = Math.ceil(count / perRow);
  // What is left is spread evenly between the slabs, but they stay together.
  const spareX = shelf.w / scale - perRow * stepX + column - 2 * side;
  const spareY = shelf.h / scale - lines * stepY + row - top - foot;
  const apartX = stepX + Math.min(column, spareX / (perRow + 1));
  const apartY = stepY + Math.min(row, spareY / (lines + 1));
  const first = top + (spareY - (lines - 1) * (apartY - stepY)) / 2;
  const snap = (at: number) => Math.round(at * s) / s;
  const boxes = Array.from({ length: count }, (_, i) => {
    const line = Math.floor(i / perRow);
    const inRow = Math.min(perRow, count - line * perRow);
    const left = (shelf.w / scale - (inRow - 1) * apartX - SLAB_W) / 2;
    return {
      x: snap(shelf.x + (left + apartX * (i % perRow)) * scale),
      y: snap(shelf.y + (first + apartY * line) * scale),
      w: SLAB_W * scale,
      h: SLAB_H * scale,
    };
  });
  return { boxes, scale };
}

type Window = Pick<CanvasLayer, "width" | "height" | "ratio" | "top" | "bottom">;

export class SiegeLayout {
  /** The size of the canvas in its own pixels. */
  width = 1;
  height = 1;
  /** How many canvas pixels a logical pixel takes, and where the scene's upper left corner is on the canvas. */
  s = 3;
  ox = 0;
  oy = 0;
  /** How far the shaking picture is moved sideways, in canvas pixels. */
  shake = 0;
  /** True when the panel stands beside the battle instead of below it. */
  landscape = false;
  /** True on a phone that must be turned upright. */
  turned = false;
  /** The room that notches take at the top and bottom, in logical pixels. */
  padT = 0;
  padB = 0;
  /** The height of the panel below the battle. */
  panelH = 0;
  /** The left edge and the width of the panel beside the battle. */
  panelX = SIEGE_VIEW_W;
  panelW: number = SIEGE_SIDE_PANEL_W.least;
  /** The tray on the panel beside the battle. */
  shelf: Readonly<Rect> = { x: 0, y: 0, w: 1, h: 1 };
  /** The place of the button that draws from the pile, or passes. */
  button: Readonly<Rect> = { x: 0, y: 0, w: 1, h: 1 };
  /** The whole window in logical pixels. It is larger than the scene. */
  readonly view: Rect = { x: 0, y: 0, w: 1, h: 1 };

  private ratio = 1;
  private hand: Hand = uprightHand(0, 0);

  /** Fits the scene into the window. With `upright`, phones held sideways must be turned. This is so before a battle
   * begins, too. */
  fit(window: Window, inPlay: boolean, upright = inPlay): void {
    const { ratio } = window;
    this.ratio = ratio;
    this.width = Math.round(window.width * ratio);
    this.height = Math.round(window.height * ratio);
    const top = window.top * ratio;
    const room = this.height - top - window.bottom * ratio;
    const small = Math.min(window.width, window.height) < SMALL_SIDE;
    const lying = this.width > WIDE * this.height;
    this.landscape = inPlay && lying;
    this.turned = upright && lying && small && matchMedia("(pointer: coarse)").matches;
    if (inPlay && !this.landscape) this.fillUpright(top, room);
    else this.centre(top, room);
    this.padT = top / this.s;
    this.padB = (window.bottom * ratio) / this.s;
    const { left, right } = SHELF;
    this.shelf = { x: this.panelX + left, y: SHELF.y, w: this.panelW - left - right, h: SHELF.h };
    this.button = this.landscape
      ? { x: this.shelf.x, y: SLOT_Y + 2, w: this.shelf.w, h: 18 }
      : { x: 130, y: this.rowY, w: 80, h: 18 };
    this.hand = this.makeHand(this.hand.boxes.length);
    const { view, s } = this;
    view.x = -this.ox / s;
    view.y = -this.oy / s;
    view.w = this.width / s;
    view.h = this.height / s;
  }

  /** Whether the map's title would cut through the castle at this height. Such a castle isn't drawn. */
  isUnderTitle(nodeHeight: number): boolean {
    return nodeHeight - WALL_TOP < this.view.y + this.padT + MAP_TITLE_H;
  }

  /** Gives the panel all the height that the battle leaves. */
  private fillUpright(top: number, room: number): void {
    this.s = Math.min(this.width / SIEGE_VIEW_W, room / LEAST_PLAY_H);
    this.panelH = room / this.s - PANEL_TOP;
    this.ox = Math.round((this.width - SIEGE_VIEW_W * this.s) / 2);
    this.oy = Math.round(top);
  }

  /** Puts the scene in the middle, and a battle at the top. The picture goes on beyond its edges. Map and cover get
   * whole pixels where there is room for at least two screen pixels each. */
  private centre(top: number, room: number): void {
    const least = SIEGE_VIEW_W + (this.landscape ? SIEGE_SIDE_PANEL_W.least : 0);
    const h = this.landscape ? SIEGE_FIELD_H : PICTURE_H;
    const most = Math.min(this.width / least, room / h);
    this.s = most >= 2 && !this.landscape ? Math.floor(most) : most;
    // The panel beside a battle ends at the window's right edge. The battle stands in the middle of the rest.
    this.panelW = clamp(
      this.width / this.s - SIEGE_VIEW_W,
      SIEGE_SIDE_PANEL_W.least,
      SIEGE_SIDE_PANEL_W.most,
    );
    const w = SIEGE_VIEW_W + (this.landscape ? this.panelW : 0);
    const beside = Math.max(0, (this.width / this.s - w) / 2);
    this.panelX = SIEGE_VIEW_W + beside;
    this.ox = Math.round(beside * this.s);
    this.oy = Math.round(top + (this.landscape ? 0 : (room - h * this.s) / 2));
  }

  /** The right edge of everything that isn't the panel. */
  get fieldRight(): number {
    return this.landscape ? this.panelX : this.view.x + this.view.w;
  }

  /** The scene's left edge on the canvas while the picture shakes. */
  get left(): number {
    return this.ox + this.shake;
  }

  toLogic(x: number, y: number): Spot {
    return { x: (x * this.ratio - this.ox) / this.s, y: (y * this.ratio - this.oy) / this.s };
  }

  /** The room for hints on the panel beside the battle, in window pixels. */
  get hintRoom(): { readonly left: number; readonly top: number; readonly width: number } {
    const { ox, oy, ratio, s, shelf } = this;
    return {
      left: (ox + shelf.x * s) / ratio,
      top: (oy + SLOT_Y * s) / ratio,
      width: (shelf.w * s) / ratio,
    };
  }

  /** Turns a length in window pixels into logical pixels. */
  length(pixels: number): number {
    return (pixels * this.ratio) / this.s;
  }

  get handTop(): number {
    return this.landscape ? SHELF.y : HAND_TOP;
  }

  /** The row with the road ends, the pile and the button, on the panel below the battle. */
  get rowY(): number {
    return PANEL_TOP + this.panelH - 35;
  }

  handOf(count: number): Hand {
    if (this.hand.boxes.length !== count) this.hand = this.makeHand(count);
    return this.hand;
  }

  private makeHand(count: number): Hand {
    return this.landscape ? sideHand(count, this.shelf, this.s) : uprightHand(count, this.panelH);
  }
}

/** Gives the place of a figure's feet on a cell. */
export function walkerSpot(mode: SiegeMode, column: number, row: number): Spot {
  return { x: cellX(column) + SIEGE_TILE / 2, y: cellY(mode, row) + 12 };
}
