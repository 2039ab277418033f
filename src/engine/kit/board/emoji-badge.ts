// Turns an emoji or a short text into a texture, for badges over figures and marks on a board. Emoji are drawn with
// our own icons, since a device may lack them.
import { CanvasTexture, SRGBColorSpace } from "three";
import { lastingPen } from "../../assets/lasting-canvas";
import { EMOJI_ICONS, ICONS } from "../cards/icons";
import { type Cutout, drawCutout } from "../cards/shapes";
import { BOARD_EMOJI, BOARD_ICONS } from "./board-icons";

const ALL_ICONS: Readonly<Record<string, Cutout>> = { ...ICONS, ...BOARD_ICONS };
const ICON_NAMES: Readonly<Record<string, string>> = { ...EMOJI_ICONS, ...BOARD_EMOJI };
/** Share of the texture's width that an icon fills. */
const ICON_PART = 0.62;
/** Width of a rim, as a share of the texture's width. */
const RIM = 0.08;
/** Clear pixels round a disc. */
const EDGE = 2;

/** Colour of signs that have no colour of their own. They would be invisible on their disc otherwise. */
const INK = "#2b1a12";

/** A texture with an icon or a short text. With a colour for `disc` it is drawn on a filled circle, which may have a
 * rim. The caller disposes of the texture. */
export function emojiBadgeTexture(text: string, size = 64, disc = "", rim = ""): CanvasTexture {
  const context = lastingPen(size);
  if (disc) circle(context, rim || disc, size / 2 - EDGE);
  if (rim) circle(context, disc, size / 2 - EDGE - RIM * size);
  const icon = ALL_ICONS[ICON_NAMES[text] ?? ""];
  if (icon) {
    const edge = (size * (1 - ICON_PART)) / 2;
    drawCutout(context, icon, edge, edge, size * ICON_PART);
  } else write(context, text, size);
  const texture = new CanvasTexture(context.canvas);
  texture.colorSpace = SRGBColorSpace;
  return texture;
}

function circle(context: CanvasRenderingContext2D, colour: string, radius: number): void {
  const middle = context.canvas.width / 2;
  context.fillStyle = colour;
  context.beginPath();
  context.arc(middle, middle, radius, 0, 2 * Math.PI);
  context.fill();
}

function write(context: CanvasRenderingContext2D, text: string, size: number): void {
  context.fillStyle = INK;
  context.font = `${Math.round(size * 0.7)}px "Segoe UI Emoji", "Apple Color Emoji", "Noto Color Emoji", sans-serif`;
  context.textAlign = "center";
  context.textBaseline = "middle";
  context.fillText(text, size / 2, size / 2 + size * 0.04);
}
