// Writes all sounds into the assets of the engine and the games, and reports faults that listeners would notice.
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { SOUND_RECIPES } from "./catalogue";
import { decodeOgg, encodeOgg } from "./kit/ogg";
import { faultsOf, measure } from "./measure";

export function makeSounds(recipes = SOUND_RECIPES): void {
  for (const { key, file, quality, channels, play, loop } of recipes) {
    const ogg = encodeOgg(play(), quality);
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, ogg);
    for (const fault of faultsOf(measure(decodeOgg(ogg, channels), loop))) console.warn(`${key}: ${fault}`);
  }
}
