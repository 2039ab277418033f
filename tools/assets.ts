// npm run assets: makes all pictures, models and sounds again from their recipes.
import { makeModels } from "./models/make-models";

makeModels();
