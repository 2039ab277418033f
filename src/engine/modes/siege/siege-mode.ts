// The definition by which the host finds the domino siege.
import { defineMode } from "../../contracts/mode";
import { isKingdomFree } from "./rules/save";
import { DominoSiegeGame, SIEGE_HOST, SIEGE_SAVE } from "./siege-game";

export const mode = defineMode({
  type: "keepstone",
  upright: true,
  host: SIEGE_HOST,
  sounds: "crystal",
  hasWon: () => isKingdomFree(SIEGE_SAVE.get()),
  build: (component, host) => new DominoSiegeGame(component, host),
});
