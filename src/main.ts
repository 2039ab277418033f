// Starts the game: first the page, then the pictures and models, then the game itself.
import { armFullscreen } from "./boot/fullscreen";
import { applyLook } from "./boot/game-look";
import { applyReset } from "./boot/reset";
import { showStartFailure } from "./boot/start-failure";
import { showStudioSplash } from "./boot/studio-splash";
import { preloadArt } from "./engine/assets/art";
import { preloadFonts } from "./engine/assets/fonts";
import { preloadModels } from "./engine/assets/models";
import { preloadSheets } from "./engine/assets/sheets";
import { loadMusic } from "./engine/audio/load-music";
import { Game } from "./engine/host/game";
import { platform } from "./engine/platform/platform";
import { onStorageTrouble } from "./engine/platform/stored-record";
import { storageWords } from "./engine/ui/storage-words";

/** Tells whether the browser knows the newest features that the pages need. In an older browser than README.md names,
 * they would fall apart. */
const isNewEnough = () =>
  "CSSPropertyRule" in window && CSS.supports("color", "color-mix(in srgb, red, red)");

async function start(): Promise<void> {
  if (!isNewEnough()) throw new Error("This browser is too old.");
  await applyReset();
  armFullscreen();
  const splash = showStudioSplash();
  await splash.seen;

  platform.loading(true);
  await platform.init();
  await Promise.all([preloadArt(), preloadModels(), preloadSheets(), preloadFonts()]);

  applyLook();
  const game = new Game(document.getElementById("app")!);
  await game.view.prepare();
  game.start();
  onStorageTrouble((trouble) => game.ui.toast(storageWords(trouble)));
  platform.loading(false);
  splash.done();
  void loadMusic(game.sfx);
}

start().catch((error: unknown) => {
  platform.loading(false);
  showStartFailure();
  throw error;
});
