// Draws what doesn't move: the wall behind everything, the cover's floor, and the room of the field. Each is painted
// only once and kept as a picture.
import { lastingPen } from "../../../assets/lasting-canvas";
import { FIELD_HEIGHT, FIELD_WIDTH } from "../rules/field";
import { Brush } from "./brush";
import { BUBBLE_PICTURES } from "./pictures";

const TILE = 32;
/** The pictures of wall and floor show so many tiles a side. */
const TILES = 8;
const WALL = "#4a1410";
/** The colour that darkens the wall's beams. They would draw too much attention otherwise. */
const DIMMED = "rgba(72,26,18,0.84)";
/** How much the second floor picture shows where it lies. The floor would look patched with more. */
const SECOND_FLOOR = 0.3;
/** The light of the lanterns on the wall, from the middle outwards. */
const LIGHT = ["rgba(255,166,72,0.42)", "rgba(255,140,56,0.2)", "rgba(255,120,40,0)"] as const;
const LIGHT_SIZE = 128;
const TINTS = ["rgba(0,0,0,0.12)", "rgba(10,20,90,0.45)", "rgba(255,140,40,0.2)", "rgba(0,60,20,0.42)"];

export const BUBBLE_FRAME_BORDER = 10;
/** The beams above and below the field are thinner than those beside it. */
export const LINTEL = 8;
const COVER_BORDER = 12;
/** Below this line bubbles come close to the cannon. */
export const DANGER_Y = 178;

export class Scenery {
  private wall: HTMLCanvasElement | null = null;
  private wallWorld = -1;
  private light: HTMLCanvasElement | null = null;
  private floor: HTMLCanvasElement | null = null;
  private room: HTMLCanvasElement | null = null;
  private lane: HTMLCanvasElement | null = null;

  /** Must be called when more pictures have loaded. */
  renew(): void {
    this.wall = this.floor = this.room = this.lane = null;
  }

  /** Draws the wall. One pixel of its picture takes `zoom` canvas pixels, and it has moved down by `scrolled` canvas
   * pixels. */
  drawWall(context: CanvasRenderingContext2D, world: number, zoom: number, scrolled = 0): void {
    if (this.wallWorld !== world) this.wall = null;
    this.wallWorld = world;
    this.wall ??= paintWall(world);
    fill(context, this.wall, zoom, scrolled % (TILE * zoom));
  }

  /** Draws a pool of warm light that fills this rectangle. */
  drawLight(context: CanvasRenderingContext2D, x: number, y: number, width: number, height: number): void {
    this.light ??= paintLight();
    const { imageSmoothingEnabled } = context;
    context.imageSmoothingEnabled = true;
    context.drawImage(this.light, x, y, width, height);
    context.imageSmoothingEnabled = imageSmoothingEnabled;
  }

  drawCover(context: CanvasRenderingContext2D, zoom: number): void {
    this.floor ??= paintFloor();
    fill(context, this.floor, zoom);
    const frame = BUBBLE_PICTURES.image("borda");
    if (frame) drawBeams(context, frame, zoom);
  }

  /** Draws the strip behind the map's levels down to `foot`, where a beam ends it, in map units. It looks like the
   * field's floor and moves with the map. */
  drawLane(context: CanvasRenderingContext2D, middle: number, foot: number, scrolled: number): void {
    this.lane ??= paintLane();
    const top = (scrolled % (2 * TILE)) - 2 * TILE;
    const { width } = this.lane;
    const left = Math.round(middle - width / 2);
    for (let y = top; y < foot; y += 2 * TILE) {
      const long = Math.min(2 * TILE, foot - y);
      context.drawImage(this.lane, 0, 0, width, long, left, y, width, long);
    }
    const frame = BUBBLE_PICTURES.image("borda");
    if (!frame) return;
    for (let x = 0; x < width; x += TILE) {
      const wide = Math.min(TILE, width - x);
      context.drawImage(frame, 0, 0, wide, LINTEL, left + x, foot, wide, LINTEL);
    }
  }

  /** Draws the field's floor and its frame, in field units. */
  drawRoom(context: CanvasRenderingContext2D): void {
    this.room ??= paintRoom();
    context.drawImage(this.room, -BUBBLE_FRAME_BORDER, -BUBBLE_FRAME_BORDER);
  }
}

/** Covers the canvas with copies of the picture. A pattern from plain memory would do the same, but then the browser
 * draws the whole canvas without the graphics card. */
function fill(context: CanvasRenderingContext2D, picture: HTMLCanvasElement, zoom: number, down = 0): void {
  const { width, height } = context.canvas;
  const size = zoom * picture.width;
  for (let y = down > 0 ? down - size : down; y < height; y += size) {
    for (let x = 0; x < width; x += size) context.drawImage(picture, x, y, size, size);
  }
}

function paintWall(world: number): HTMLCanvasElement {
  const tile = new Brush(lastingPen(TILE));
  tile.rect(WALL, 0, 0, TILE, TILE);
  tile.picture("borda", TILE / 2, TILE / 2);
  tile.rect(DIMMED, 0, 0, TILE, TILE);
  tile.rect(TINTS[world] ?? TINTS[0], 0, 0, TILE, TILE);
  return repeated(tile);
}

function paintLight(): HTMLCanvasElement {
  const context = lastingPen(LIGHT_SIZE);
  const middle = LIGHT_SIZE / 2;
  const light = context.createRadialGradient(middle, middle, 0, middle, middle, middle);
  LIGHT.forEach((colour, i) => {
    light.addColorStop(i / (LIGHT.length - 1), colour);
  });
  context.fillStyle = light;
  context.fillRect(0, 0, LIGHT_SIZE, LIGHT_SIZE);
  return context.canvas;
}

function paintFloor(): HTMLCanvasElement {
  const tiles = new Brush(lastingPen(2 * TILE));
  tiles.rect(WALL, 0, 0, 2 * TILE, 2 * TILE);
  layFloor(tiles, 2, 2);
  tiles.rect("rgba(40,16,8,0.45)", 0, 0, 2 * TILE, 2 * TILE);
  return repeated(tiles);
}

function repeated(tiles: Brush): HTMLCanvasElement {
  const pen = lastingPen(TILES * TILE);
  pen.fillStyle = pen.createPattern(tiles.context.canvas, "repeat")!;
  pen.fillRect(0, 0, TILES * TILE, TILES * TILE);
  return pen.canvas;
}

/** Lays a faint checkerboard of the two floor pictures, once both are loaded. */
function layFloor(brush: Brush, columns: number, rows: number): void {
  if (!BUBBLE_PICTURES.image("casa_clara") || !BUBBLE_PICTURES.image("casa_clara_2")) return;
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      const x = TILE * (column + 0.5);
      const y = TILE * (row + 0.5);
      brush.picture("casa_clara", x, y);
      if ((row + column) % 2 === 0) continue;
      brush.context.globalAlpha = SECOND_FLOOR;
      brush.picture("casa_clara_2", x, y);
      brush.context.globalAlpha = 1;
    }
  }
}

/** Draws beams along the window's four edges. */
function drawBeams(context: CanvasRenderingContext2D, frame: HTMLImageElement, zoom: number): void {
  const { width, height } = context.canvas;
  const thick = COVER_BORDER * zoom;
  const long = TILE * zoom;
  for (let x = 0; x < width; x += long) {
    for (const y of [0, height - thick]) {
      context.drawImage(frame, 0, 0, TILE, COVER_BORDER, x, y, long, thick);
    }
  }
  for (let y = 0; y < height; y += long) {
    for (const x of [0, width - thick]) {
      context.drawImage(frame, 0, 0, COVER_BORDER, TILE, x, y, thick, long);
    }
  }
}

function paintLane(): HTMLCanvasElement {
  const border = BUBBLE_FRAME_BORDER;
  const brush = new Brush(lastingPen(FIELD_WIDTH + 2 * border, 2 * TILE));
  const { context } = brush;
  context.translate(border, 0);
  layFloor(brush, Math.ceil(FIELD_WIDTH / TILE), 2);
  brush.rect("rgba(60,30,10,0.12)", 0, 0, FIELD_WIDTH, 2 * TILE);
  const frame = BUBBLE_PICTURES.image("borda");
  if (frame) {
    for (const x of [-border, FIELD_WIDTH]) {
      for (const y of [0, TILE]) context.drawImage(frame, 0, 0, border, TILE, x, y, border, TILE);
    }
  }
  for (const x of [0, FIELD_WIDTH - 1]) brush.rect("rgba(0,0,0,0.35)", x, 0, 1, 2 * TILE);
  return context.canvas;
}

function paintRoom(): HTMLCanvasElement {
  const border = BUBBLE_FRAME_BORDER;
  const brush = new Brush(lastingPen(FIELD_WIDTH + 2 * border, FIELD_HEIGHT + border + LINTEL));
  const { context } = brush;
  context.translate(border, border);
  context.save();
  context.beginPath();
  context.rect(0, -2, FIELD_WIDTH, FIELD_HEIGHT + 2);
  context.clip();
  layFloor(brush, Math.ceil(FIELD_WIDTH / TILE), Math.ceil(FIELD_HEIGHT / TILE));
  brush.rect("rgba(60,30,10,0.12)", 0, -2, FIELD_WIDTH, FIELD_HEIGHT + 2);
  brush.rect("rgba(70,35,15,0.45)", 0, DANGER_Y, FIELD_WIDTH, FIELD_HEIGHT - DANGER_Y);
  context.restore();
  const frame = BUBBLE_PICTURES.image("borda");
  if (frame) paintFrame(context, frame);
  for (const x of [0, FIELD_WIDTH - 1]) brush.rect("rgba(0,0,0,0.35)", x, 0, 1, FIELD_HEIGHT);
  return context.canvas;
}

function paintFrame(context: CanvasRenderingContext2D, frame: HTMLImageElement): void {
  const border = BUBBLE_FRAME_BORDER;
  for (let y = -border; y < FIELD_HEIGHT + LINTEL; y += TILE) {
    const long = Math.min(TILE, FIELD_HEIGHT + LINTEL - y);
    for (const x of [-border, FIELD_WIDTH]) {
      context.drawImage(frame, 0, 0, border, long, x, y, border, long);
    }
  }
  for (let x = -border; x < FIELD_WIDTH + border; x += TILE) {
    const long = Math.min(TILE, FIELD_WIDTH + border - x);
    for (const y of [-border, FIELD_HEIGHT]) {
      context.drawImage(frame, 0, 0, long, LINTEL, x, y, long, LINTEL);
    }
  }
}
