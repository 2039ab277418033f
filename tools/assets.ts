// npm run assets: makes pictures, figures, models and sounds again from their recipes. With names after it, as in
// `npm run assets -- figures p3_coin`, it makes those groups and single sounds alone.
import { relative } from "node:path";
import { makeActionPictures } from "./action/make-action";
import { makeBoardTiles } from "./boards/board-tiles";
import { makeComic } from "./comic/make-comic";
import { makeTeeth } from "./dental/make-teeth";
import { makeFigures } from "./figures/make-figures";
import { makeLetters } from "./letters/letters";
import { makeModels } from "./models/make-models";
import { makePictures } from "./pictures/make-pictures";
import { makeAnimals } from "./puzzles/animals";
import { makeBubbles } from "./puzzles/bubbles";
import { makeSiege } from "./puzzles/siege";
import { makeVersePictures } from "./reader/verse-pictures";
import { SOUND_RECIPES } from "./sound/catalogue";
import { makeSounds } from "./sound/make-sounds";
import { makeSportsPictures } from "./sports/sports-pictures";

const MAKERS = {
  pictures: makePictures,
  figures: makeFigures,
  action: makeActionPictures,
  comic: makeComic,
  animals: makeAnimals,
  bubbles: makeBubbles,
  siege: makeSiege,
  boards: makeBoardTiles,
  teeth: makeTeeth,
  sports: makeSportsPictures,
  reader: makeVersePictures,
  letters: makeLetters,
  models: makeModels,
  sounds: () => makeSounds(),
};

const names = process.argv.slice(2);
const sounds = SOUND_RECIPES.filter(({ key }) => names.includes(key));
const known = new Set([...Object.keys(MAKERS), ...sounds.map(({ key }) => key)]);
const unknown = names.filter((name) => !known.has(name));
if (unknown.length > 0) {
  console.error(
    `Unknown: ${unknown.join(", ")}. Groups are ${Object.keys(MAKERS).join(", ")}; a sound has its key.`,
  );
  process.exit(2);
}
for (const [name, make] of Object.entries(MAKERS)) {
  if (names.length > 0 && !names.includes(name)) continue;
  console.log(name);
  make();
}
if (sounds.length > 0 && !names.includes("sounds")) {
  makeSounds(sounds);
  for (const { file } of sounds) console.log(relative("", file));
}
