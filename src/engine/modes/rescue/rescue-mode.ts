// The rescue game's entry in the table of modes.
import { defineMode } from "../../contracts/mode";
import { RESCUE_HOST, RescueGame } from "./rescue-game";

export const mode = defineMode({
  type: "rescue",
  host: RESCUE_HOST,
  sounds: "same-name",
  build: (component, host) => new RescueGame(component, host),
});
