// Brings the music once the game runs, one piece after another.
import { loadDataFile } from "../assets/data-file";
import type { SoundEngine } from "./sound-engine";
import { MUSIC_SCRIPTS, SOUND_URLS } from "./sounds";

/** Long enough for a long piece over a slow connection. */
const LONGEST_LOAD_MS = 180_000;
/** The wait after a failure. It doubles with each further one. */
const FIRST_PAUSE_MS = 5000;

export async function loadMusic(sfx: SoundEngine): Promise<void> {
  if (sfx.silent) return;
  const missing = new Set(Object.keys(MUSIC_SCRIPTS));
  let pause = FIRST_PAUSE_MS;
  let failed = "";
  while (missing.size > 0) {
    // What should be playing comes first, unless it has just failed: then it holds up no other piece.
    const wanted = sfx.musicKey;
    const [next] = missing.has(wanted) && wanted !== failed ? [wanted] : missing;
    missing.delete(next);
    try {
      const piece = await loadDataFile(MUSIC_SCRIPTS[next], LONGEST_LOAD_MS);
      // Browsers tell mp3 and wav by the data itself.
      SOUND_URLS[next] = `data:audio/ogg;base64,${piece}`;
      failed = "";
      if (sfx.musicKey) sfx.playMusic(sfx.musicKey);
    } catch {
      missing.add(next);
      failed = next;
      await new Promise((resolve) => setTimeout(resolve, pause));
      pause *= 2;
    }
  }
}
