// Draws on the stage of the little games: sprites, backgrounds, bars, texts and balloons.
import { clamp, TAU } from "../../../core/maths";
import { isGiven } from "../../../input/bindings";
import { keyLabel } from "../../../input/key-names";
import { translate } from "../../../texts/translate";
import { glyphChanges, glyphMode } from "../../../ui/glyphs";
import { MINIGAME_HEIGHT, MINIGAME_WIDTH } from "../rules/mini-game";
import { COMIC_BACKGROUNDS, COMIC_SPRITES, OWN_PICTURES } from "./pictures";

/** How far a scene goes on beyond the edges of the stage, for windows of other shapes. */
export const WING_X = 320;
export const WING_Y = 160;

const GRASS = "#58b34a";
const FRESH_GRASS = "#72c750";
const DARK_GRASS = "#439a48";
const BLADES = (MINIGAME_WIDTH + 2 * WING_X) / 32;

export const INK = "#1d1430";
const PAPER = "#ffffff";
const NO_BACKDROP = "#cfe0c0";
const LINE_HEIGHT = 1.15;
const BALLOON_WIDTH = 260;
const BALLOON_LETTERS = 26;
/** The smallest size of letters in window pixels. Smaller ones can't be read on a phone. */
const SMALLEST_LETTERS = 12;

interface SpriteOptions {
  readonly alpha?: number;
  readonly rot?: number;
  readonly flip?: boolean;
  readonly sx?: number;
  readonly sy?: number;
  /** The part of the picture that is at the given point: 1 is its lower edge, 0 its upper edge. */
  readonly anchorY?: number;
}

interface WordOptions {
  readonly fill?: string;
  readonly align?: CanvasTextAlign;
  /** The width of the outline. */
  readonly line?: number;
  readonly alpha?: number;
}

const AS_IT_IS: SpriteOptions = {};
const PLAIN_WORD: WordOptions = {};
const KEYCAP = "#fff6e0";
const KEY_LETTER: WordOptions = { fill: INK, line: 0 };

interface SetText {
  readonly lines: readonly string[];
  /** Half the width and half the height of the ellipse around the text. */
  readonly radiusX: number;
  readonly radiusY: number;
}

export class Brush {
  private readonly fonts = new Map<number, string>();
  /** Texts that were already broken into lines. */
  private readonly broken = new Map<string, SetText>();
  /** What is written on the keys, by their codes. */
  private readonly keyNames = new Map<string, string>();
  /** The value of `glyphChanges` when the keys were named last. */
  private namedAt = 0;
  /** The smallest size of letters in units of the stage. */
  private smallest = 0;

  constructor(readonly context: CanvasRenderingContext2D) {}

  /** Must be called in every frame. `scale` is how many pixels a unit of the stage takes. */
  fit(scale: number): void {
    const smallest = Math.ceil(SMALLEST_LETTERS / scale);
    if (scale === 0 || smallest === this.smallest) return;
    this.smallest = smallest;
    this.broken.clear();
  }

  /** Gives the size in which letters are drawn. It is larger than the given one if that couldn't be read. */
  letters(size: number): number {
    return Math.max(size, this.smallest);
  }

  sprite(name: string, x: number, y: number, h: number, options = AS_IT_IS): void {
    this.place(COMIC_SPRITES.image(name), x, y, h, options);
  }

  /** Draws one of the mode's own pictures, which don't belong to a book. */
  sign(name: string, x: number, y: number, h: number, options = AS_IT_IS): void {
    this.place(OWN_PICTURES.image(name), x, y, h, options);
  }

  private place(
    picture: HTMLImageElement | null,
    x: number,
    y: number,
    h: number,
    options: SpriteOptions,
  ): void {
    if (!picture) return;
    const { alpha = 1, rot = 0, flip = false, sx = 1, sy = 1, anchorY = 1 } = options;
    const width = (h * picture.width) / picture.height;
    const { context } = this;
    context.save();
    context.globalAlpha = alpha;
    context.translate(x, y);
    if (rot !== 0) context.rotate(rot);
    context.scale(flip ? -sx : sx, sy);
    context.drawImage(picture, -width / 2, -h * anchorY, width, h);
    context.restore();
  }

  /** Draws a background that covers the stage. Mirrored copies go on beside it, and its edges above and below it. */
  backdrop(name: string, dx = 0, dy = 0, zoom = 1): void {
    const picture = COMIC_BACKGROUNDS.image(name);
    if (!picture) {
      this.ground(-WING_Y, NO_BACKDROP);
      return;
    }
    const scale = Math.max(MINIGAME_WIDTH / picture.width, MINIGAME_HEIGHT / picture.height) * zoom;
    const width = picture.width * scale;
    const height = picture.height * scale;
    const x = (MINIGAME_WIDTH - width) / 2 + dx;
    const y = (MINIGAME_HEIGHT - height) / 2 + dy;
    this.scenery(picture, x, y, width, height);
    const { context } = this;
    context.save();
    context.scale(-1, 1);
    this.scenery(picture, -x, y, width, height);
    this.scenery(picture, -x - 2 * width, y, width, height);
    context.restore();
  }

  private scenery(picture: HTMLImageElement, x: number, y: number, width: number, height: number): void {
    const { context } = this;
    const above = y + WING_Y;
    const below = MINIGAME_HEIGHT + WING_Y - y - height;
    if (above > 0) context.drawImage(picture, 0, 0, picture.width, 1, x, -WING_Y, width, above + 1);
    context.drawImage(picture, x, y, width, height);
    if (below <= 0) return;
    context.drawImage(picture, 0, picture.height - 1, picture.width, 1, x, y + height - 1, width, below + 1);
  }

  /** Paints everything below this height. */
  ground(y: number, color: string): void {
    this.box(-WING_X, y, MINIGAME_WIDTH + 2 * WING_X, MINIGAME_HEIGHT + WING_Y - y, color);
  }

  box(x: number, y: number, width: number, height: number, color: string): void {
    this.context.fillStyle = color;
    this.context.fillRect(x, y, width, height);
  }

  /** Paints a meadow from this height down to `foot`, or to the window's edge. */
  meadow(y: number, foot?: number): void {
    this.ground(y, GRASS);
    this.box(-WING_X, y, MINIGAME_WIDTH + 2 * WING_X, 4, FRESH_GRASS);
    const last = foot ?? MINIGAME_HEIGHT + WING_Y;
    for (let i = 0; i < BLADES; i++) {
      const x = -WING_X + i * 32 + ((i * 53) % 24);
      // The blades at the upper edge stand before what is behind the meadow.
      this.box(x, y - 4 - 4 * (i % 3), 4, 8 + 4 * (i % 3), FRESH_GRASS);
      const low = y + 20 + ((i * 67) % 140);
      if (low + 12 > last) continue;
      this.box(x, low, 12, 4, DARK_GRASS);
      this.box(x + 4, low - 4, 4, 4, FRESH_GRASS);
    }
  }

  /** Draws the shadow of somebody whose feet are at (x, y). */
  shadow(x: number, y: number, radius: number): void {
    this.ellipse(x, y, radius, radius * 0.2, "#1d143040");
  }

  disc(x: number, y: number, radius: number, fill: string | null, edge?: string, line = 4): void {
    this.ellipse(x, y, radius, radius, fill, edge, line);
  }

  ellipse(
    x: number,
    y: number,
    radiusX: number,
    radiusY: number,
    fill: string | null,
    edge?: string,
    line = 4,
  ): void {
    const { context } = this;
    context.beginPath();
    context.ellipse(x, y, radiusX, radiusY, 0, 0, TAU);
    if (fill) {
      context.fillStyle = fill;
      context.fill();
    }
    if (edge) {
      context.strokeStyle = edge;
      context.lineWidth = line;
      context.stroke();
    }
  }

  /** Draws a bar that is full when `part` is 1. */
  bar(x: number, y: number, width: number, height: number, part: number, color: string): void {
    const full = width * clamp(part, 0, 1);
    this.box(x - 8, y - 8, width + 16, height + 16, INK);
    this.box(x - 5, y - 5, width + 10, height + 10, PAPER);
    this.box(x, y, width, height, "#4a3d63");
    this.box(x, y, full, height, color);
    this.box(x, y + 3, full, 4, "#ffffff80");
  }

  /** Writes a text whose upper edge is at `y`. */
  word(text: string, x: number, y: number, size: number, options = PLAIN_WORD): void {
    const { fill = PAPER, align = "center", line = 6, alpha = 1 } = options;
    const { context } = this;
    context.globalAlpha = alpha;
    context.font = this.font(this.letters(size));
    context.textAlign = align;
    context.textBaseline = "top";
    if (line > 0) {
      context.lineJoin = "round";
      context.lineWidth = line;
      context.strokeStyle = INK;
      context.strokeText(text, x, y);
    }
    context.fillStyle = fill;
    context.fillText(text, x, y);
    context.globalAlpha = 1;
  }

  /** Draws the key that does something here, with the upper edge of its letter at `y`. Who plays with his fingers
   * needs none. */
  key(code: string, x: number, y: number, size: number): void {
    if (glyphMode === "touch" || isGiven(code)) return;
    const half = this.letters(size) * 0.75;
    const top = y - half * 0.35;
    this.box(x - half, top, 2 * half, 2 * half + 4, INK);
    this.box(x - half + 3, top + 3, 2 * half - 6, 2 * half - 6, KEYCAP);
    this.word(this.nameOf(code), x, y, size, KEY_LETTER);
  }

  private nameOf(code: string): string {
    const changes = glyphChanges();
    if (changes !== this.namedAt) this.keyNames.clear();
    this.namedAt = changes;
    const known = this.keyNames.get(code);
    if (known) return known;
    const name = keyLabel(code);
    this.keyNames.set(code, name);
    return name;
  }

  /** Draws a balloon with the translation of a source text. The speaker is at (x, y). */
  balloon(text: string, x: number, y: number, alpha = 1): void {
    const size = this.letters(BALLOON_LETTERS);
    const { lines, radiusX, radiusY } = this.breakUp(translate(text), size, BALLOON_WIDTH);
    const height = 2 * radiusY - 8;
    const middle = clamp(x, radiusX + 2, MINIGAME_WIDTH - radiusX - 2);
    const top = Math.max(8, y - height - 18);
    const { context } = this;
    context.globalAlpha = alpha;
    this.ellipse(middle, top + height / 2, radiusX, radiusY, PAPER, INK, 3);
    this.tail(x, y, top + height);
    lines.forEach((line, i) => {
      this.word(line, middle, top + 11 + i * size * LINE_HEIGHT, size, { fill: INK, line: 0, alpha });
    });
    context.globalAlpha = 1;
  }

  private tail(x: number, y: number, foot: number): void {
    const { context } = this;
    context.beginPath();
    context.moveTo(x - 10, foot - 2);
    context.lineTo(x, y - 6);
    context.lineTo(x + 12, foot - 4);
    context.fillStyle = PAPER;
    context.fill();
    context.strokeStyle = INK;
    context.lineWidth = 3;
    context.stroke();
  }

  private font(size: number): string {
    let font = this.fonts.get(size);
    if (!font) {
      font = `700 ${size}px "Wrigglet Hand", "Comic Sans MS", sans-serif`;
      this.fonts.set(size, font);
    }
    return font;
  }

  private breakUp(text: string, size: number, width: number): SetText {
    let set = this.broken.get(text);
    if (!set) {
      this.context.font = this.font(size);
      const measure = (line: string) => this.context.measureText(line).width;
      const lines = wrapWords(text, width, measure);
      const radiusY = (lines.length * size * LINE_HEIGHT) / 2 + 15;
      // The ellipse is narrower above and below its middle, so those lines need a wider one.
      const reaches = lines.map((line, i) => {
        const away = (Math.abs(i - (lines.length - 1) / 2) * LINE_HEIGHT + 0.3) * size;
        return measure(line) / 2 / Math.sqrt(1 - (away / radiusY) ** 2);
      });
      set = { lines, radiusX: Math.max(0, ...reaches) + 12, radiusY };
      this.broken.set(text, set);
    }
    return set;
  }
}

/** Breaks a text into lines. A word that is wider than `width` gets a line of its own. */
function wrapWords(text: string, width: number, measure: (line: string) => number): string[] {
  const lines: string[] = [];
  let line = "";
  for (const word of text.split(" ")) {
    const longer = line ? `${line} ${word}` : word;
    if (line && measure(longer) > width) {
      lines.push(line);
      line = word;
    } else {
      line = longer;
    }
  }
  if (line) lines.push(line);
  return lines;
}
