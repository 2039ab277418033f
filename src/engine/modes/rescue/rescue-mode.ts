// The rescue game as the modes' table lists it.
import { defineMode } from "../../contracts/mode";
import { RESCUE_HOST, RescueGame } from "./rescue-game";

export const mode = defineMode({
  type: "rescue",
  host: RESCUE_HOST,
  sounds: "same-name",
  build: (component, host) => new RescueGame(component, host),
});
