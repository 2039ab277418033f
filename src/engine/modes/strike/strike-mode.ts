// The shoot-out's entry in the table of modes.
import { defineMode } from "../../contracts/mode";
import { matchKeys } from "./own-keys";
import { STRIKE_HOST, StrikeGame } from "./strike-game";

export const mode = defineMode({
  type: "strike",
  // Phones only show the market, so they may be held upright, too.
  upright: true,
  host: STRIKE_HOST,
  sounds: "same-name",
  build: (component, host) => new StrikeGame(component, { ...host, keys: matchKeys(host.keys) }),
  hasWon: (_, { rf_wins: wins = 0 }) => wins > 0,
});
