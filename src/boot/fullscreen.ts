// The first touch may take the whole screen, where the platform allows it.
import { GAME_CONFIG } from "../engine/platform/config";
import { platform } from "../engine/platform/platform";

/** Not every browser can lock, and the page's types don't know it. */
type LockableOrientation = ScreenOrientation & { lock?(orientation: string): Promise<void> };

async function goFullscreen(): Promise<void> {
  try {
    await document.documentElement.requestFullscreen({ navigationUI: "hide" });
    const orientation = screen.orientation as LockableOrientation;
    await orientation.lock?.(GAME_CONFIG.portrait ? "portrait" : "landscape");
  } catch {
    // Refused: the game runs in its window.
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
