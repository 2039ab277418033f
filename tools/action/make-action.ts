// Draws the pictures of the action modes, each mode's into its own folder.
import { writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { closeHoles } from "../pictures/kit/holes";
import { encodePng } from "../pictures/kit/png";
import { LAND_PICTURES } from "./land-pictures";
import { RESCUE_PICTURES } from "./rescue-pictures";
import { STRIKE_PICTURES } from "./strike-pictures";

const MODES = { plat3d: LAND_PICTURES, rescue: RESCUE_PICTURES, strike: STRIKE_PICTURES };

export const ACTION_PICTURES = Object.entries(MODES).flatMap(([mode, drawings]) =>
  Object.entries(drawings).map(([key, draw]) => {
    const path = `../../src/engine/modes/${mode}/assets/pixel/${key}.png`;
    return { key, file: fileURLToPath(new URL(path, import.meta.url)), draw: () => closeHoles(draw()) };
  }),
);

export function makeActionPictures(): void {
  for (const { draw, file } of ACTION_PICTURES) writeFileSync(file, encodePng(draw()));
}
