// All pictures of the bubble shooter, by their keys.
import { mkdirSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { inkHex } from "../pictures/kit/ink";
import { outline } from "../pictures/kit/light";
import { Picture } from "../pictures/kit/picture";
import { encodePng } from "../pictures/kit/png";
import {
  ANIMALS,
  type AnimalCode,
  animalBall,
  BALL,
  freedMouse,
  hood,
  MONKEY_STEPS,
  monkeyIn,
  onBall,
  prison,
} from "./bubble-heads";
import {
  beaverKing,
  bombHood,
  cheeseBomb,
  darkFloor,
  iceShell,
  lattice,
  lightFloor,
  lordToad,
  rainbowHood,
  stone,
} from "./bubble-things";
import { WALL } from "./bubble-wall";
import type { SoftPicture } from "./soft-picture";
import { encodeSoftPng } from "./soft-png";

/** Opacity of the ice over an animal's face, of 255. */
const VEIL = 77;
const FOLDER = "../../src/engine/modes/bubbles/assets/pictures/";

function monkey(makeHood: (step: number) => Picture): Picture {
  const strip = new Picture(MONKEY_STEPS * BALL, BALL);
  for (let step = 0; step < MONKEY_STEPS; step++) strip.put(monkeyIn(makeHood(step), step), step * BALL);
  return strip;
}

function animalPictures(code: AnimalCode): Record<string, () => Picture> {
  return {
    [`ball_${code}`]: () => animalBall(code),
    [`pet_${code}`]: () => prison(code),
    [`rat_${code}`]: () => freedMouse(code),
    [`head_${code}`]: () => outline(animalBall(code), "night0"),
    [`monkey_${code}`]: () => monkey(() => hood(code)),
  };
}

const PICTURES: Readonly<Record<string, () => Picture>> = {
  ...Object.assign({}, ...(Object.keys(ANIMALS) as AnimalCode[]).map(animalPictures)),
  monkey_bomb: () => monkey(bombHood),
  monkey_rainbow: () => monkey(rainbowHood),
  stone,
  bomb: cheeseBomb,
  boss_castor: beaverKing,
  boss_sapo: lordToad,
  borda: lattice,
  casa_clara: lightFloor,
  casa_clara_2: darkFloor,
  ...WALL,
};

/** The ice is the only picture that is partly transparent. */
function ice(): SoftPicture {
  const shell = iceShell();
  const pixels = Buffer.alloc(4 * BALL * BALL);
  shell.pixels.forEach((ink, place) => {
    if (!onBall(place % BALL, Math.floor(place / BALL))) return;
    pixels.write(inkHex(ink ?? "sea4").slice(1), 4 * place, "hex");
    pixels[4 * place + 3] = ink ? 255 : VEIL;
  });
  return { size: BALL, pixels };
}

export const BUBBLES: readonly { readonly file: string; readonly png: () => Buffer }[] = [
  ...Object.entries(PICTURES).map(([key, draw]) => ({ key, png: () => encodePng(draw()) })),
  { key: "ice", png: () => encodeSoftPng(ice()) },
].map(({ key, png }) => ({ file: fileURLToPath(new URL(`${FOLDER}${key}.png`, import.meta.url)), png }));

export function makeBubbles(): void {
  mkdirSync(new URL(FOLDER, import.meta.url), { recursive: true });
  for (const { file, png } of BUBBLES) writeFileSync(file, png());
}
