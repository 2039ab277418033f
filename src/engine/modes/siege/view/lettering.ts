// Texts on the canvas. Each is drawn once, outline and all, and kept as a small picture: lettering is the dearest thing
// that a frame can ask of a canvas.
import type { SiegeLayout } from "./layout";

export interface TextLook {
  /** In logical pixels. */
  readonly size: number;
  /** In window pixels: where the scene is small, the text isn't. */
  readonly least?: number;
  readonly colour: string;
  readonly align?: "left" | "right";
  readonly bare?: boolean;
  /** A longer text is written smaller. */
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
  private readonly kept = new Map<TextLook, Map<string, HTMLCanvasElement>>();
  private count = 0;
  /** Used again in every frame; so many of them count. */
  private readonly lines: Line[] = [];
  private noted = 0;

  constructor(
    private readonly context: CanvasRenderingContext2D,
    private readonly layout: SiegeLayout,
  ) {
    // What was written before the faces were there is written again.
    void document.fonts.load('700 8px "Pixelify Sans"', "Aa4").then(
      () => this.forget(),
      () => {},
    );
  }

  /** After a change of scale. */
  forget(): void {
    this.kept.clear();
    this.count = 0;
  }

  /** Notes a text for a logical place, centred on `y`; `scale` and `alpha` for texts that swell or fade. */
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

  /** Puts what was noted over all that is drawn by now. */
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
      Math.round(layout.left + x * s - left),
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

  private draw(text: string, { size: usual, least = 0, colour, bare, widest }: TextLook): HTMLCanvasElement {
    const { s } = this.layout;
    const size = Math.max(usual, this.layout.length(least));
    const picture = document.createElement("canvas");
    const context = picture.getContext("2d")!;
    const font = (pixels: number) => `700 ${pixels}px ${FACES}`;
    context.font = font(size * s);
    const natural = context.measureText(text).width;
    const squeeze = widest ? Math.min(1, (widest * s) / natural) : 1;
    picture.width = Math.ceil(natural * squeeze + 2 * MARGIN * s);
    picture.height = Math.ceil(size * 1.5 * s);
    context.font = font(size * s * squeeze);
    context.textAlign = "center";
    context.textBaseline = "middle";
    const x = picture.width / 2;
    const y = picture.height / 2;
    if (!bare) {
      context.fillStyle = "#000";
      for (const [dx, dy] of OUTLINE) context.fillText(text, x + dx * s, y + dy * s);
    }
    context.fillStyle = colour;
    context.fillText(text, x, y);
    return picture;
  }
}
