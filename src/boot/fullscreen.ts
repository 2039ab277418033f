// Goes fullscreen at the first touch, where the platform allows it.
import { GAME_CONFIG } from "../engine/platform/config";
import { platform } from "../engine/platform/platform";

/** Only some browsers can lock the orientation, and TypeScript's types lack the method. */
type LockableOrientation = ScreenOrientation & { lock?(orientation: string): Promise<void> };

async function goFullscreen(): Promise<void> {
  try {
    await document.documentElement.requestFullscreen({ navigationUI: "hide" });
    const orientation = screen.orientation as LockableOrientation;
    await orientation.lock?.(GAME_CONFIG.portrait ? "portrait" : "landscape");
  } catch {
    // The browser refused, so the game stays in its window.
  }
}

export function armFullscreen(): void {
  window.addEventListener(
    "pointerup",
    (event) => {
      const wanted = event.pointerType === "touch" && platform.allowFullscreen;
      if (wanted && !document.fullscreenElement) goFullscreen();
    },
    { once: true },
  );
}
