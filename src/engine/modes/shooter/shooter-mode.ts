// The shooter as the modes' table lists it.
import { defineMode } from "../../contracts/mode";
import { STRIKE_HOST, StrikeGame } from "./shooter-game";

export const mode = defineMode({
  type: "strike",
  host: STRIKE_HOST,
  sounds: "same-name",
  build: (component, host) => new StrikeGame(component, host),
});
