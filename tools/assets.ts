// npm run assets: makes all pictures, figures, models and sounds again from their recipes.
import { makeActionPictures } from "./action/make-action";
import { makeBoardTiles } from "./boards/board-tiles";
import { makeComic } from "./comic/make-comic";
import { makeToothTiles } from "./dental/tooth-tiles";
import { makeFigures } from "./figures/make-figures";
import { makeModels } from "./models/make-models";
import { makePictures } from "./pictures/make-pictures";
import { makeAnimals } from "./puzzles/animals";
import { makeBubbles } from "./puzzles/bubbles";
import { makeSiege } from "./puzzles/siege";
import { makeSounds } from "./sound/make-sounds";
import { makeSportsPictures } from "./sports/sports-pictures";

makePictures();
makeFigures();
makeActionPictures();
makeComic();
makeAnimals();
makeBubbles();
makeSiege();
makeBoardTiles();
makeToothTiles();
makeSportsPictures();
makeModels();
makeSounds();
