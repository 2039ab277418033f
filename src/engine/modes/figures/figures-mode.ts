// The show of all figures as the modes' table lists it.
import { defineMode } from "../../contracts/mode";
import { FIGURES_HOST, FiguresGame } from "./figures-game";

export const mode = defineMode({
  type: "figures",
  upright: true,
  host: FIGURES_HOST,
  sounds: "same-name",
  build: (_component, host) => new FiguresGame(host),
});
