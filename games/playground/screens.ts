// The usual menus of the engine, with a title screen for the playground.
import type { ScreensConfig } from "../../src/engine/ui/screens-types";
import { usualScreens } from "../../src/engine/ui/usual-screens";

export const screens: ScreensConfig = {
  ...usualScreens,
  title: {
    ...usualScreens.title,
    logoLine1: "Play",
    logoLine2: "Ground",
    showColorSquares: true,
    music: "music_bw_menu",
  },
  // The campaign is only one of many things here.
  complete: {
    ...usualScreens.complete,
    titleFinal: "Você conseguiu!",
    subtitleFinal: "Era a última fase do ateliê. Na praça há muito mais portas!",
  },
};
