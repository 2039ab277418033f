// The definition by which the host finds the bubble shooter.
import { defineMode } from "../../contracts/mode";
import { BUBBLE_HOST, BubbleGame } from "./bubble-game";

export const mode = defineMode({
  type: "bubbleshooter",
  upright: true,
  host: BUBBLE_HOST,
  sounds: "crystal",
  build: (component, host) => new BubbleGame(component, host),
});
