// Draws the pictures of the nine sports into their mode. The spectators of the stands come with the figures.
import { writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { encodePng } from "../pictures/kit/png";
import { BALLS } from "./balls";
import { COURTS } from "./courts";
import { GEAR } from "./gear";
import { HUB_ICONS } from "./hub-icons";

export const SPORTS_PICTURES = Object.entries({ ...BALLS, ...GEAR, ...COURTS, ...HUB_ICONS }).map(
  ([key, picture]) => ({
    key,
    file: fileURLToPath(new URL(`../../src/engine/modes/sports/assets/pixel/${key}.png`, import.meta.url)),
    picture,
  }),
);

export function makeSportsPictures(): void {
  for (const { file, picture } of SPORTS_PICTURES) writeFileSync(file, encodePng(picture()));
}
