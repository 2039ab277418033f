// The shooter as the modes' table lists it.
import { defineMode } from "../../contracts/mode";
import { STRIKE_HOST, StrikeGame } from "./strike-game";

export const mode = defineMode({
  type: "strike",
  // A phone only looks on, however it is held.
  upright: true,
  host: STRIKE_HOST,
  sounds: "same-name",
  build: (component, host) => new StrikeGame(component, host),
});
