// Draws pictures and texts, in the units that the canvas has at the moment. A picture that isn't loaded yet is left
// out.
import type { BubbleAmmo } from "../rules/board";
import { BUBBLE_SIZE, type Bubble } from "../rules/field";
import { ammoPicture, BUBBLE_PICTURES, bubblePicture } from "./pictures";

const AMMO_FRAMES = 6;
const OUTLINE = "#1d1430";
const OUTLINE_WIDTH = 2.6;

export class Brush {
  /** The smallest size of a text, in the canvas's units. */
  leastText = 0;
  private readonly fonts = new Map<number, string>();

  constructor(readonly context: CanvasRenderingContext2D) {}

  /** Draws a picture around that point, in its own size or another. Gives false if it isn't loaded yet. */
  picture(key: string, x: number, y: number, size?: number): boolean {
    const image = BUBBLE_PICTURES.image(key);
    if (!image) return false;
    const width = size ?? image.width;
    const height = size ?? image.height;
    this.context.drawImage(image, Math.round(x - width / 2), Math.round(y - height / 2), width, height);
    return true;
  }

  /** Draws a bubble. Its place isn't rounded, so that new rows slide in smoothly. */
  sprite(bubble: Bubble, x: number, y: number, scale = 1, alpha = 1): void {
    const { context } = this;
    const size = Math.round(BUBBLE_SIZE * scale);
    const image = BUBBLE_PICTURES.image(bubblePicture(bubble));
    const ice = bubble.ice ? BUBBLE_PICTURES.image("ice") : null;
    if (alpha !== 1) context.globalAlpha = alpha;
    if (image) context.drawImage(image, x - size / 2, y - size / 2, size, size);
    if (ice) context.drawImage(ice, x - size / 2, y - size / 2, size, size);
    if (alpha !== 1) context.globalAlpha = 1;
  }

  ammoSprite(ammo: BubbleAmmo, x: number, y: number, frame: number, size = BUBBLE_SIZE): void {
    this.frame(ammoPicture(ammo), x, y, frame, size);
  }

  /** Draws one frame of a monkey, whose picture is a strip of frames. */
  frame(key: string, x: number, y: number, frame: number, size: number): void {
    const image = BUBBLE_PICTURES.image(key);
    if (!image) return;
    const left = BUBBLE_SIZE * (Math.floor(frame) % AMMO_FRAMES);
    const place = size / 2;
    this.context.drawImage(image, left, 0, BUBBLE_SIZE, BUBBLE_SIZE, x - place, y - place, size, size);
  }

  text(text: string, x: number, y: number, size: number, colour: string, outline = false): void {
    const { context } = this;
    context.font = this.font(Math.max(size, this.leastText));
    context.textAlign = "center";
    context.textBaseline = "middle";
    if (outline) {
      context.strokeStyle = OUTLINE;
      context.lineWidth = OUTLINE_WIDTH;
      context.lineJoin = "round";
      context.strokeText(text, x, y);
    }
    context.fillStyle = colour;
    context.fillText(text, x, y);
  }

  rect(colour: string, x: number, y: number, width: number, height: number): void {
    this.context.fillStyle = colour;
    this.context.fillRect(x, y, width, height);
  }

  private font(size: number): string {
    let font = this.fonts.get(size);
    if (!font) {
      font = `900 ${size}px Nunito, sans-serif`;
      this.fonts.set(size, font);
    }
    return font;
  }
}
