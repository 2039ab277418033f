// npm run assets: makes all pictures, models and sounds again from their recipes.
import { makeModels } from "./models/make-models";
import { makePictures } from "./pictures/make-pictures";
import { makeSounds } from "./sound/make-sounds";

makePictures();
makeModels();
makeSounds();
