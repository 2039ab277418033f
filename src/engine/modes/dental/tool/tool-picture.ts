// Draws the picture on a tool's button from the tool's own model, so that no font is needed.
import { type ToolOutline, toolOutlines } from "./tool-models";

const INK = "#1d1430";
const LINE = 0.13;
/** From this height on a tool's handle is drawn much shorter, so that the whole tool fits on its button. */
const NECK = 0.5;
const HANDLE = 0.32;
const pictures = new Map<string, string>();

const shortened = (y: number) => (y < NECK ? y : NECK + (y - NECK) * HANDLE);

function withShortHandle(part: ToolOutline): ToolOutline {
  const top = shortened(part.y + part.h / 2);
  const bottom = shortened(part.y - part.h / 2);
  return { ...part, y: (top + bottom) / 2, h: top - bottom };
}

function shapeOf({ h, round, tilt, w, x, y }: ToolOutline, paint: string, grown = 0): string {
  const look = `${paint} transform="translate(${x} ${y}) rotate(${((tilt * 180) / Math.PI).toFixed(1)})"`;
  const [wide, high] = [w + grown, h + grown];
  return round
    ? `<circle r="${wide / 2}" ${look}/>`
    : `<rect x="${-wide / 2}" y="${-high / 2}" width="${wide}" height="${high}" ${look}/>`;
}

/** Gives the picture's address for an image. */
export function toolPicture(model: string): string {
  let picture = pictures.get(model);
  if (!picture) {
    const parts = toolOutlines(model).map(withShortHandle);
    const top = Math.max(...parts.map(({ h, y }) => y + h / 2));
    const tip = Math.min(...parts.map(({ h, y }) => y - h / 2));
    const scale = Math.min(1.55, 1.45 / (top - tip));
    const outline = parts.map((part) => shapeOf(part, `fill="${INK}"`, LINE)).join("");
    const faces = parts.map((part) => shapeOf(part, `fill="${part.color}"`)).join("");
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-0.8 -0.8 1.6 1.6"><g transform="rotate(38) scale(${scale} ${-scale}) translate(0 ${-(top + tip) / 2})">${outline}${faces}</g></svg>`;
    picture = `data:image/svg+xml,${encodeURIComponent(svg)}`;
    pictures.set(model, picture);
  }
  return picture;
}
