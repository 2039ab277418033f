// The definition by which the host finds the bubble shooter.
import { defineMode } from "../../contracts/mode";
import { BUBBLE_HOST, BUBBLE_SAVE, BubbleGame } from "./bubble-game";
import { hasWonWorld } from "./rules/save";

export const mode = defineMode({
  type: "bubbleshooter",
  upright: true,
  host: BUBBLE_HOST,
  sounds: "crystal",
  hasWon: () => hasWonWorld(BUBBLE_SAVE.get()),
  build: (component, host) => new BubbleGame(component, host),
});
