// Draws all pictures into the assets of the engine and the playground.
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { fileURLToPath } from "node:url";
import { type Drawings, ENGINE_PICTURES, PLAYGROUND_PICTURES } from "./catalogue";
import { closeHoles } from "./kit/holes";
import type { Picture } from "./kit/picture";
import { encodePng } from "./kit/png";

/**
 * Turns the catalogue's drawings into a flat list of recipes, each with its key, its target file
 * and a function that draws it, and writes them all as PNG files when `makePictures` is called.
 * Importing the list draws nothing.
 */
interface PictureRecipe {
  readonly key: string;
  readonly folder: string;
  readonly file: string;
  readonly draw: () => Picture;
}

function recipes(folder: string, drawings: Drawings): PictureRecipe[] {
  return Object.entries(drawings).map(([key, draw]) => {
    const file = fileURLToPath(new URL(`../../${folder}/${key}.png`, import.meta.url));
    // Holes are closed here, inside `draw`, so whoever uses a recipe gets the same pixels as the
    // written file.
    return { key, folder, file, draw: () => closeHoles(draw()) };
  });
}

export const PICTURE_RECIPES: readonly PictureRecipe[] = [
  ...Object.entries(ENGINE_PICTURES).flatMap(([name, drawings]) => recipes(`assets/pixel/${name}`, drawings)),
  ...recipes("games/playground/assets/pixel", PLAYGROUND_PICTURES),
];

export function makePictures(): void {
  for (const { file, draw } of PICTURE_RECIPES) {
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, encodePng(draw()));
  }
}
