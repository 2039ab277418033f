// Draws pictures and slabs in logical pixels. A picture that isn't loaded yet is left out.
import { lastingPen } from "../../../assets/lasting-canvas";
import { ANY, type Crest, type SiegeSlab, type SpecialId } from "../rules/slabs";
import { CRESTS, SIEGE_PICTURES, STONES, specialPicture } from "./pictures";

const OUTLINE = "#1d1430";
/** The height of a health bar, which has room for a number. */
const BAR = 9;

/** A shape that is drawn at all these places makes the rim of the one at (1, 1). */
const RIM = [
  [0, 1],
  [2, 1],
  [1, 0],
  [1, 2],
] as const;

export class Brush {
  private readonly scratch = document.createElement("canvas").getContext("2d")!;
  private readonly silhouettes = new Map<string, HTMLCanvasElement>();

  constructor(readonly context: CanvasRenderingContext2D) {}

  rect(colour: string, x: number, y: number, w: number, h: number): void {
    this.context.fillStyle = colour;
    this.context.fillRect(x, y, w, h);
  }

  /** Draws an outline whose outer edge is this rectangle. */
  box(colour: string, x: number, y: number, w: number, h: number, line = 1): void {
    const { context } = this;
    context.strokeStyle = colour;
    context.lineWidth = line;
    context.strokeRect(x + line / 2, y + line / 2, w - line, h - line);
  }

  picture(key: string, x: number, y: number, scale = 1): void {
    const image = SIEGE_PICTURES.image(key);
    if (image) this.context.drawImage(image, x, y, image.naturalWidth * scale, image.naturalHeight * scale);
  }

  /** Draws one cell of a sheet of square cells. */
  frame(sheet: string, column: number, row: number, size: number, x: number, y: number, scale = 1): void {
    const image = SIEGE_PICTURES.image(sheet);
    if (!image) return;
    const side = size * scale;
    const left = column * size;
    this.context.drawImage(image, left, row * size, size, size, Math.round(x), Math.round(y), side, side);
  }

  /** Draws a cell of a sheet, and colours everything in it that isn't transparent. */
  tinted(
    sheet: string,
    column: number,
    row: number,
    size: number,
    x: number,
    y: number,
    scale: number,
    tint: string,
  ): void {
    const image = SIEGE_PICTURES.image(sheet);
    if (!image) return;
    const { scratch } = this;
    if (scratch.canvas.width !== size) scratch.canvas.width = scratch.canvas.height = size;
    scratch.globalCompositeOperation = "copy";
    scratch.drawImage(image, column * size, row * size, size, size, 0, 0, size, size);
    scratch.globalCompositeOperation = "source-atop";
    scratch.fillStyle = tint;
    scratch.fillRect(0, 0, size, size);
    const side = size * scale;
    this.context.drawImage(scratch.canvas, Math.round(x), Math.round(y), side, side);
  }

  /** Draws the first cell of a sheet as a dark shape with a bright rim. The shape is painted only once. */
  silhouette(sheet: string, size: number, x: number, y: number, tint: string, rim: string): void {
    let shape = this.silhouettes.get(sheet);
    if (!shape) {
      if (!SIEGE_PICTURES.image(sheet)) return;
      const brush = new Brush(lastingPen(size + 2));
      shape = brush.context.canvas;
      for (const [left, top] of RIM) brush.tinted(sheet, 0, 0, size, left, top, 1, rim);
      brush.tinted(sheet, 0, 0, size, 1, 1, 1, tint);
      this.silhouettes.set(sheet, shape);
    }
    this.context.drawImage(shape, x - 1, y - 1);
  }

  /** Draws half a slab: its stone, and on it a crest, rubble or the sign of a special slab. */
  half(x: number, y: number, value: Crest, special: SpecialId | undefined, variant: number): void {
    this.picture(STONES[variant % 4], x, y);
    if (value === ANY) {
      if (special) this.picture(specialPicture(special), x + 2, y + 2);
    } else if (value === 0) this.picture(CRESTS[0], x + 1, y + 1);
    else this.picture(CRESTS[value], x + 3, y + 2);
  }

  /** Draws a slab upright, as it lies in the hand. */
  slab(x: number, y: number, { id, a, b, sp }: SiegeSlab): void {
    this.half(x, y, a, sp, id);
    this.half(x, y + 16, b, sp, id + 1);
    this.rect("#8a6a4a", x, y + 15.5, 16, 1);
    this.box(OUTLINE, x - 1, y - 1, 18, 34);
  }

  /** Draws a health bar that is full at fraction 1. */
  bar(x: number, y: number, w: number, fraction: number, colour: string): void {
    const full = Math.round(w * Math.min(1, Math.max(0, fraction)));
    this.rect(OUTLINE, x - 1, y - 1, w + 2, BAR + 2);
    this.rect("#4a2a2a", x, y, w, BAR);
    this.rect(colour, x, y, full, BAR);
    this.rect("rgba(255,255,255,0.45)", x, y, full, 1);
  }
}
