// Writes texts on the canvas. Drawing letters is slow, so each text is drawn only once, with its outline, and kept as
// a small picture.
import { lastingPen } from "../../../assets/lasting-canvas";
import { clamp } from "../../../core/maths";
import type { SiegeLayout } from "./layout";

export interface TextLook {
  /** The height of the letters in logical pixels. */
  readonly size: number;
  /** The letters are at least this high, in window pixels, so that they stay readable in a small scene. */
  readonly least?: number;
  readonly colour: string;
  /** Without a side, the text is centred. */
  readonly align?: "left" | "right";
  /** The most logical pixels that the text may take in width. A longer text is written smaller. */
  readonly widest?: number;
}

interface Line {
  text: string;
  x: number;
  y: number;
  look: TextLook;
  alpha: number;
  scale: number;
}

const FACES = `"Pixelify Sans", "PingFang SC", "Noto Sans SC", "Microsoft YaHei", monospace`;
const OUTLINE = [
  [-0.7, 0],
  [0.7, 0],
  [0, -0.7],
  [0, 0.7],
  [0.7, 0.7],
] as const;
/** Room for the outline, in logical pixels. */
const MARGIN = 1;
const MOST_KEPT = 400;

export class Lettering {
  /** The pictures of texts, by look and text. */
  private readonly kept = new Map<TextLook, Map<string, HTMLCanvasElement>>();
  private count = 0;
  /** The texts to write in this frame. The records are used again in every frame, and only the first `noted` of them
   * count. */
  private readonly lines: Line[] = [];
  private noted = 0;

  constructor(
    private readonly context: CanvasRenderingContext2D,
    private readonly layout: SiegeLayout,
  ) {
    // Texts that were drawn before the font had loaded must be drawn again.
    void document.fonts.load('700 8px "Pixelify Sans"', "Aa4").then(
      () => this.forget(),
      () => {},
    );
  }

  /** Throws all pictures away. It must be called when the scale has changed. */
  forget(): void {
    this.kept.clear();
    this.count = 0;
  }

  /** Notes a text that `show` will draw at this logical place, centred on `y`. `scale` and `alpha` serve texts that
   * grow or fade. */
  write(text: string, x: number, y: number, look: TextLook, alpha = 1, scale = 1): void {
    const line = this.lines[this.noted++];
    if (line) {
      line.text = text;
      line.x = x;
      line.y = y;
      line.look = look;
      line.alpha = alpha;
      line.scale = scale;
    } else this.lines.push({ text, x, y, look, alpha, scale });
  }

  /** Draws all noted texts over the picture. */
  show(): void {
    this.context.setTransform(1, 0, 0, 1, 0, 0);
    for (let i = 0; i < this.noted; i++) this.put(this.lines[i]);
    this.noted = 0;
    this.context.globalAlpha = 1;
  }

  private put({ text, x, y, look, alpha, scale }: Line): void {
    const { context, layout } = this;
    const picture = this.written(text, look);
    const width = picture.width * scale;
    const height = picture.height * scale;
    const { s } = layout;
    const left = look.align === "left" ? MARGIN * s : look.align ? width - MARGIN * s : width / 2;
    context.globalAlpha = alpha;
    context.drawImage(
      picture,
      // No text is cut off at the window's edge.
      Math.round(clamp(layout.left + x * s - left, 0, layout.width - width)),
      Math.round(layout.oy + y * s - height / 2),
      width,
      height,
    );
  }

  private written(text: string, look: TextLook): HTMLCanvasElement {
    let byText = this.kept.get(look);
    const known = byText?.get(text);
    if (known) return known;
    if (this.count++ > MOST_KEPT) this.forget();
    byText = this.kept.get(look) ?? new Map<string, HTMLCanvasElement>();
    this.kept.set(look, byText);
    const picture = this.draw(text, look);
    byText.set(text, picture);
    return picture;
  }

  private draw(text: string, { size: usual, least = 0, colour, widest }: TextLook): HTMLCanvasElement {
    const { s } = this.layout;
    const size = Math.max(usual, this.layout.length(least));
    const context = lastingPen();
    const picture = context.canvas;
    const font = (pixels: number) => `700 ${pixels}px ${FACES}`;
    context.font = font(size * s);
    const natural = context.measureText(text).width;
    const squeeze = widest ? Math.min(1, (widest * s) / natural) : 1;
    const face = font(size * s * squeeze);
    context.font = face;
    // Small letters don't shrink evenly, so they are measured again.
    picture.width = Math.ceil(context.measureText(text).width + 2 * MARGIN * s);
    picture.height = Math.ceil(size * 1.5 * s);
    context.font = face;
    context.textAlign = "center";
    context.textBaseline = "middle";
    const x = picture.width / 2;
    const y = picture.height / 2;
    context.fillStyle = "#000";
    for (const [dx, dy] of OUTLINE) context.fillText(text, x + dx * s, y + dy * s);
    context.fillStyle = colour;
    context.fillText(text, x, y);
    return picture;
  }
}
