// Writes and draws at places of the world, on one canvas that covers the window. Texts keep off its edges, and what the
// HUD would cover isn't written.
import { clamp } from "../../../core/maths";
import type { ScreenPlace } from "../../../kit/screen-places";
import { windowBox } from "../../../ui/window-box";
import type { UiHost } from "./ui-host";

const MOST_RATIO = 2;
/** The pixels of the letters are sharp only in sizes that are a multiple of this, in pixels of the screen. */
const SHARP = 8;

class Font {
  /** The size in window pixels. */
  size = 0;
  css = "";
  /** The widths of the texts that were measured in this font. */
  readonly widths = new Map<string, number>();

  constructor(
    private readonly least: number,
    private readonly face: string,
  ) {}

  /** Chooses the smallest sharp size on a screen that has this many pixels for each pixel of the window. */
  fit(ratio: number): void {
    this.size = (Math.ceil((this.least * ratio) / SHARP) * SHARP) / ratio;
    this.css = `${this.size}px ${this.face}, monospace`;
    this.widths.clear();
  }
}

/** Bold letters of these fonts run together at small sizes. */
export const FONTS = {
  name: new Font(12, '"Pixelify Sans"'),
  boss: new Font(16, '"Pixelify Sans"'),
  mark: new Font(56, "Silkscreen"),
  number: new Font(16, "Silkscreen"),
  bigNumber: new Font(24, "Silkscreen"),
} as const;
/** How far the middle of a letter is above its foot, as a share of the font's size. */
const MIDDLE = 0.33;
/** The least room between a text and the window's edge. */
const EDGE = 8;
/** How far names reach above and below the point where they are drawn. */
export const REACH = 14;
const OUTLINE = "#120a10";
/** How wide the outline's line is. Half of it lies under the letters. */
const OUTLINE_WIDTH = 5;

export class WorldPen {
  readonly canvas = document.createElement("canvas");
  readonly context = this.canvas.getContext("2d")!;
  /** The point that was chosen last, in window pixels. */
  readonly spot: ScreenPlace = { x: 0, y: 0 };
  private width = 0;
  private height = 0;
  private ratio = 0;
  private blank = true;
  /** What lies over the names, and its boxes, or null until they are measured. */
  private covers: readonly Element[] = [];
  private coverBoxes: readonly DOMRect[] | null = null;
  /** How far the whole picture still moves before this frame is shown. */
  private slipX = 0;
  private slipY = 0;

  constructor(private readonly host: Pick<UiHost, "cam" | "screenOf">) {
    this.canvas.className = "rpg-cv";
  }

  /** Writes no text that one of these elements would cover. */
  hideUnder(covers: readonly Element[]): void {
    this.covers = covers;
    this.coverBoxes = null;
  }

  /** Clears the canvas. Answers whether the letters have got another size, since the window has. */
  clear(): boolean {
    const fitted = this.fit();
    if (!this.blank) this.context.clearRect(0, 0, this.width, this.height);
    this.blank = true;
    return fitted;
  }

  /** Has to run in each frame before anything is drawn. */
  begin(): void {
    this.blank = false;
    this.coverBoxes ??= this.covers.map(windowBox);
    this.lookAhead();
  }

  private fit(): boolean {
    const ratio = Math.min(MOST_RATIO, window.devicePixelRatio || 1);
    const { innerHeight: height, innerWidth: width } = window;
    if (width === this.width && height === this.height && ratio === this.ratio) return false;
    this.width = width;
    this.height = height;
    this.ratio = ratio;
    this.canvas.width = Math.round(width * ratio);
    this.canvas.height = Math.round(height * ratio);
    this.context.setTransform(ratio, 0, 0, ratio, 0, 0);
    this.context.lineJoin = "round";
    this.context.lineWidth = OUTLINE_WIDTH;
    for (const font of Object.values(FONTS)) font.fit(ratio);
    this.coverBoxes = null;
    return true;
  }

  /** The camera moves only after this canvas is drawn. Its target will then be in the middle of the window, which
   * tells how far everything moves. */
  private lookAhead(): void {
    const { x, y, z } = this.host.cam.target;
    const { spot } = this;
    this.host.screenOf(x, y, z, spot);
    this.slipX = this.width / 2 - spot.x;
    this.slipY = this.height / 2 - spot.y;
  }

  /** Sets where the next text or bar is drawn: at this point of the world. */
  at(x: number, y: number, z: number): ScreenPlace {
    const { spot } = this;
    this.host.screenOf(x, y, z, spot);
    spot.x += this.slipX;
    spot.y += this.slipY;
    return spot;
  }

  /** Does the same for a text of this width that reaches so far above and below the point. A text that would be cut or
   * covered there is drawn outside the window. */
  atFree(x: number, y: number, z: number, wide: number, above = REACH, below = REACH): ScreenPlace {
    const { height, width } = this;
    const spot = this.at(x, y, z);
    const inWindow = spot.x >= 0 && spot.x <= width && spot.y >= above && spot.y + below <= height;
    if (!inWindow || this.isCovered(wide, above, below)) spot.y = -height;
    return spot;
  }

  private isCovered(wide: number, above: number, below: number): boolean {
    const { y } = this.spot;
    const x = this.keepIn(wide);
    const half = wide / 2;
    for (const { bottom, left, right, top } of this.coverBoxes!) {
      if (x + half > left && x - half < right && y + below > top && y - above < bottom) return true;
    }
    return false;
  }

  /** Writes a text so far below the spot, and answers where its middle is. */
  writeAtSpot(text: string, below: number, colour: string, font: Font): number {
    const x = this.keepIn(this.widthOf(text, font));
    this.writeAt(text, x, this.spot.y + below, colour, font, true);
    return x;
  }

  /** Writes a text round this point of the window. It starts on a whole pixel of the screen, since it would be blurred
   * otherwise. */
  writeAt(text: string, x: number, y: number, colour: string, font: Font, outlined: boolean): void {
    const { context, ratio } = this;
    const left = Math.round((x - this.widthOf(text, font) / 2) * ratio) / ratio;
    const foot = Math.round((y + MIDDLE * font.size) * ratio) / ratio;
    context.font = font.css;
    if (outlined) {
      context.strokeStyle = OUTLINE;
      context.strokeText(text, left, foot);
    }
    context.fillStyle = colour;
    context.fillText(text, left, foot);
  }

  /** Gives the middle of something this wide at the spot, moved so far that the window's edge doesn't cut it. */
  keepIn(wide: number): number {
    const half = wide / 2;
    return clamp(this.spot.x, half + EDGE, this.width - half - EDGE);
  }

  widthOf(text: string, { css, widths }: Font): number {
    let width = widths.get(text);
    if (width === undefined) {
      this.context.font = css;
      width = this.context.measureText(text).width;
      widths.set(text, width);
    }
    return width;
  }
}
