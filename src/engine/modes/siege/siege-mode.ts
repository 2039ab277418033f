// The definition by which the host finds the domino siege.
import { defineMode } from "../../contracts/mode";
import { DominoSiegeGame, SIEGE_HOST } from "./siege-game";

export const mode = defineMode({
  type: "keepstone",
  upright: true,
  host: SIEGE_HOST,
  sounds: "crystal",
  build: (component, host) => new DominoSiegeGame(component, host),
});
