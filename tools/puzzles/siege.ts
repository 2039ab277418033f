// All pictures of the domino siege, by their keys.
import { mkdirSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { constants } from "node:zlib";
import { shows } from "../figures/make-figures";
import { type Ink, inkHex } from "../pictures/kit/ink";
import type { Picture } from "../pictures/kit/picture";
import { encodePng } from "../pictures/kit/png";
import { BAGGAGE } from "./siege-baggage";
import { archer, BOSSES, smith } from "./siege-bosses";
import { brokenTower, camp, castleBack, castleFront, gateBars } from "./siege-castle";
import { GORGE } from "./siege-gorge";
import { chest, field, grass, rock, tree, water } from "./siege-ground";
import { LAND } from "./siege-land";
import { back, CRESTS, coin, rubble, SPECIAL_MARKS, STONES } from "./siege-slabs";
import { WALKERS } from "./siege-walkers";

const FOLDER = "../../src/engine/modes/siege/assets/pictures/";

type Drawings = Readonly<Record<string, () => Picture>>;

const named = (prefix: string, drawings: Drawings): Drawings =>
  Object.fromEntries(Object.entries(drawings).map(([key, draw]) => [`${prefix}_${key}`, draw]));

const PICTURES: Drawings = {
  ...named("stone", Object.fromEntries(STONES.entries())),
  ...named("crest", CRESTS),
  ...named("sp", SPECIAL_MARKS),
  ...named("water", { 0: () => water(0), 1: () => water(1) }),
  ...named("land", LAND),
  ...named("beside", BAGGAGE),
  ...named("gorge", GORGE),
  ...BOSSES,
  ...WALKERS,
  rubble,
  back,
  grass,
  field,
  rock,
  tree,
  chest,
  coin,
  camp,
  castle_back: castleBack,
  castle_front: castleFront,
  gate_bars: gateBars,
  tower_broken: brokenTower,
  tower_archer: archer,
  npc_ferreiro: smith,
};

export const SIEGE = Object.entries(PICTURES).map(([key, draw]) => ({
  key,
  file: fileURLToPath(new URL(`${FOLDER}${key}.png`, import.meta.url)),
  picture: () => draw().repaint((ink) => ink && (inkHex(ink) as Ink)),
}));

export function makeSiege(): void {
  mkdirSync(new URL(FOLDER, import.meta.url), { recursive: true });
  for (const { file, picture } of SIEGE) {
    const drawn = picture();
    if (!shows(file, drawn)) writeFileSync(file, encodePng(drawn, constants.Z_DEFAULT_STRATEGY));
  }
}
