// The order in which things start.
import { armFullscreen } from "./boot/fullscreen";
import { applyReset } from "./boot/reset";
import { showStartFailure } from "./boot/start-failure";
import { showStudioSplash } from "./boot/studio-splash";
import { preloadArt } from "./engine/assets/art";
import { preloadFonts } from "./engine/assets/fonts";
import { preloadModels } from "./engine/assets/models";
import { preloadSheets } from "./engine/assets/sheets";
import { Game } from "./engine/host/game";
import { platform } from "./engine/platform/platform";

async function start(): Promise<void> {
  applyReset();
  armFullscreen();
  const splash = showStudioSplash();
  await splash.seen;

  platform.loading(true);
  await platform.init();
  await Promise.all([preloadArt(), preloadModels(), preloadSheets(), preloadFonts()]);

  const game = new Game(document.getElementById("app")!);
  await game.view.prepare();
  game.start();
  platform.loading(false);
  splash.done();
}

start().catch((error: unknown) => {
  platform.loading(false);
  showStartFailure();
  throw error;
});
