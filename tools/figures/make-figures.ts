// Draws all figures into the modes that show them.
import { existsSync, mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { fileURLToPath } from "node:url";
import { constants } from "node:zlib";
import type { Picture } from "../pictures/kit/picture";
import { encodePng } from "../pictures/kit/png";
import { FIGURE_PICTURES, FIGURE_SHEETS } from "./catalogue";
import { readPng } from "./read-png";
import { sheetOf } from "./sheet";

export interface FigureRecipe {
  readonly key: string;
  readonly folder: string;
  readonly file: string;
  readonly draw: () => Picture;
}

function recipes(folders: Readonly<Record<string, Readonly<Record<string, () => Picture>>>>): FigureRecipe[] {
  return Object.entries(folders).flatMap(([folder, drawings]) =>
    Object.entries(drawings).map(([key, draw]) => {
      const file = fileURLToPath(new URL(`../../${folder}/${key}.png`, import.meta.url));
      return { key, folder, file, draw };
    }),
  );
}

export const SHEET_RECIPES = recipes(
  Object.fromEntries(
    Object.entries(FIGURE_SHEETS).map(([folder, figures]) => [
      folder,
      Object.fromEntries(Object.entries(figures).map(([key, make]) => [key, () => sheetOf(make())])),
    ]),
  ),
);
export const PICTURE_RECIPES = recipes(FIGURE_PICTURES);

/** Whether the file contains this picture, however it is packed. */
export function shows(file: string, { width, height, pixels }: Picture): boolean {
  if (!existsSync(file)) return false;
  const stored = readPng(readFileSync(file));
  return (
    stored.width === width &&
    stored.height === height &&
    stored.pixels.every((ink, place) => ink === pixels[place])
  );
}

export function makeFigures(): void {
  for (const { file, draw } of [...SHEET_RECIPES, ...PICTURE_RECIPES]) {
    const picture = draw();
    // Versions of the library pack large pictures differently, which would look like a change.
    if (shows(file, picture)) continue;
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, encodePng(picture, constants.Z_DEFAULT_STRATEGY));
  }
}
