// A tool and its shadow in pixels as coarse as the grains of a tooth of blocks, drawn anew whenever its handle turns
// or a spinning part has moved on.
import {
  Color,
  DataTexture,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  SRGBColorSpace,
  type Vector3,
} from "three";
import { DARK } from "../block-outline";
import { LINE_COLOR, toolOutlines } from "./tool-models";

/** How many pixels wide and high the picture is. The tool's tip lies in its middle. */
const SIDE = 100;
/** How many pixels one unit of a tool's model has. */
const DENSITY = 15;
/** How much longer a handle looks because its end is nearer to the eye. */
const LONGER = 1.4;
/** Even the thinnest part must show. */
const THINNEST = 1.2 / DENSITY;
const THINNEST_SPINNING = 2.2 / DENSITY;
/** From this width on a part has its corners cut off, by so much. */
const WIDE = 0.17;
const CORNER = 1.1 / DENSITY;
/** No part reaches farther from the line through the handle. */
const REACH = 0.4;
/** How much darker a tool is along its right side. */
const SHADE = 0.78;
/** How dark the stripes are that run round a spinning part, and how many pixels wide. */
const STRIPE_SHADE = 0.5;
const STRIPE = 2;
/** The shadow lies this many pixels to the right of the tool, and as many below it. */
const SHADOW_ASIDE = 2;
const SHADOW_ALPHA = 90;
/** How far the handle turns before the tool is drawn anew. */
const TURN = 0.02;
const EMPTY = -1;

const bytes = (color: string, share = 1) =>
  new Color(color)
    .convertLinearToSRGB()
    .toArray()
    .map((part) => Math.round(255 * share * part));
const LINE = bytes(LINE_COLOR);
const SHADOW = bytes(DARK);

/** Gives the parts of a tool with their colours in light and shade. Those of a spinning part are its two stripes. */
const partsOf = (model: string) =>
  toolOutlines(model).map((part) => ({
    ...part,
    light: bytes(part.color),
    dark: bytes(part.color, part.spins ? STRIPE_SHADE : SHADE),
  }));

export class PixelTool extends Mesh<PlaneGeometry, MeshBasicMaterial> {
  private readonly pixels = new Uint8Array(4 * SIDE * SIDE);
  private readonly texture = new DataTexture(this.pixels, SIDE, SIDE);
  /** For each pixel the part that it shows. */
  private readonly shown = new Int8Array(SIDE * SIDE);
  private readonly tools: readonly ReturnType<typeof partsOf>[];
  /** What the picture shows now: a tool, and where its handle points. */
  private current = -1;
  private seenX = 0;
  private seenY = 0;
  private turned = false;

  constructor(models: readonly string[]) {
    const side = SIDE / DENSITY;
    super(
      new PlaneGeometry(side, side),
      new MeshBasicMaterial({ transparent: true, depthTest: false, fog: false, toneMapped: false }),
    );
    this.tools = models.map(partsOf);
    this.texture.colorSpace = SRGBColorSpace;
    this.material.map = this.texture;
    this.raycast = () => {};
  }

  /** Shows a tool whose handle points this way for the camera. What spins has two pictures, and `turned` chooses. */
  show(tool: number, { x, y }: Vector3, turned: boolean): void {
    const stays = tool === this.current && Math.hypot(x - this.seenX, y - this.seenY) < TURN;
    if (stays && turned === this.turned) return;
    this.turned = turned;
    if (!stays) {
      this.current = tool;
      this.seenX = x;
      this.seenY = y;
      for (let i = 0; i < this.shown.length; i++) this.shown[i] = this.partAt(i);
    }
    for (let i = 0; i < this.shown.length; i++) this.paint(i);
    this.texture.needsUpdate = true;
  }

  override dispose(): void {
    this.removeFromParent();
    this.geometry.dispose();
    this.material.dispose();
    this.texture.dispose();
  }

  /** Gives the foremost part at a pixel. */
  private partAt(pixel: number): number {
    const length = Math.hypot(this.seenX, this.seenY);
    const stretch = LONGER * length;
    const x = ((pixel % SIDE) + 0.5 - SIDE / 2) / DENSITY;
    const y = (Math.floor(pixel / SIDE) + 0.5 - SIDE / 2) / DENSITY;
    const across = (x * this.seenY - y * this.seenX) / length;
    if (Math.abs(across) > REACH) return EMPTY;
    const along = (x * this.seenX + y * this.seenY) / length / stretch;
    const parts = this.tools[this.current];
    for (let i = parts.length - 1; i >= 0; i--) {
      const { h, spins, tilt, w, x: middle, y: height } = parts[i];
      const cos = Math.cos(tilt);
      const sin = Math.sin(tilt);
      const aside = (across - middle) * cos + (along - height) * sin;
      const above = (along - height) * cos - (across - middle) * sin;
      const besides = Math.abs(aside) - Math.max(w, spins ? THINNEST_SPINNING : THINNEST) / 2;
      const beyond = stretch * Math.abs(above) - Math.max(stretch * h, THINNEST) / 2;
      const corner = w < WIDE ? 0 : besides + beyond + CORNER;
      if (Math.max(besides, beyond, corner) <= 0) return i;
    }
    return EMPTY;
  }

  private isFilled(pixel: number): boolean {
    return (this.shown[pixel] ?? EMPTY) !== EMPTY;
  }

  private paint(pixel: number): void {
    const { pixels } = this;
    const part = this.tools[this.current][this.shown[pixel]];
    const right = this.isFilled(pixel + 1);
    const isLine =
      right || this.isFilled(pixel - 1) || this.isFilled(pixel + SIDE) || this.isFilled(pixel - SIDE);
    const lit = part?.spins ? this.isBetweenStripes(pixel) : right;
    const color = part ? (lit ? part.light : part.dark) : isLine ? LINE : SHADOW;
    for (let i = 0; i < 3; i++) pixels[4 * pixel + i] = color[i];
    const shaded = this.isFilled(pixel + SHADOW_ASIDE * (SIDE - 1));
    pixels[4 * pixel + 3] = part || isLine ? 255 : shaded ? SHADOW_ALPHA : 0;
  }

  private isBetweenStripes(pixel: number): boolean {
    const along = (pixel % SIDE) + Math.floor(pixel / SIDE) + (this.turned ? STRIPE : 0);
    return along % (2 * STRIPE) < STRIPE;
  }
}
