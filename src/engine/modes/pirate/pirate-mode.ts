// The pirate game's entry in the table of modes.
import { defineMode } from "../../contracts/mode";
import { hasWon, PirateGame } from "./pirate-game";
import { PIRATE_HOST } from "./pirate-host";

export const mode = defineMode({
  type: "pirate",
  upright: true,
  host: PIRATE_HOST,
  sounds: "clip-then-crystal",
  build: (component, host) => new PirateGame(component, host),
  hasWon,
});
