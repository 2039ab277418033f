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
  // Each game here has a settings page, and its button erases what was earned in all of them.
  controls: { ...usualScreens.controls, resetConfirm: "Apagar o progresso de todos os jogos?" },
  // The campaign is only one of many things here.
  complete: {
    ...usualScreens.complete,
    titleFinal: "Você conseguiu!",
    subtitleFinal: "Era a última fase do ateliê. Na praça há muito mais portas!",
  },
};
