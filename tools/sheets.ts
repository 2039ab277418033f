// npm run sheets: writes contact sheets of all assets to out/sheets/, to look at after a change. Names of models
// as arguments give one sheet with just these.
import { sheetComic } from "./comic/sheet-comic";
import { sheetToothTiles } from "./dental/sheet-tiles";
import { sheetFigures } from "./figures/sheet-figures";
import { sheetModels } from "./models/sheet-models";
import { sheetPictures } from "./pictures/sheet-pictures";
import { sheetAnimals } from "./puzzles/sheet-animals";
import { sheetBubbles } from "./puzzles/sheet-bubbles";
import { sheetSiege } from "./puzzles/sheet-siege";
import { sheetSounds } from "./sound/sheet-sounds";
import { sheetSports } from "./sports/sheet-sports";

const models = process.argv.slice(2);
if (models.length === 0) {
  await sheetPictures();
  await sheetFigures();
  await sheetComic();
  await sheetAnimals();
  await sheetBubbles();
  await sheetSiege();
  await sheetSports();
  await sheetToothTiles();
  await sheetSounds();
}
await sheetModels(models);
console.log("The pages lie in out/sheets/.");
