// All clips by their short key; a game's clip replaces the engine's of the same key.
import { registerAssets } from "../assets/asset-files";

const ENGINE_SOUND_FILES = import.meta.glob<string>("/assets/audio/*.{ogg,mp3,wav}", {
  eager: true,
  query: "?inline",
  import: "default",
});
const MODE_SOUND_FILES = import.meta.glob<string>("@modes/assets/audio/*.{ogg,mp3,wav}", {
  eager: true,
  query: "?inline",
  import: "default",
});
const BORROWED_SOUND_FILES = import.meta.glob<string>("@borrowed/assets/audio/*.{ogg,mp3,wav}", {
  eager: true,
  query: "?inline",
  import: "default",
});
const GAME_SOUND_FILES = import.meta.glob<string>("@game/assets/audio/*.{ogg,mp3,wav}", {
  eager: true,
  query: "?inline",
  import: "default",
});

/** The address of each clip, by its key. */
export const SOUND_URLS = registerAssets([
  ENGINE_SOUND_FILES,
  MODE_SOUND_FILES,
  BORROWED_SOUND_FILES,
  GAME_SOUND_FILES,
]);

/** Music is loaded only when it plays, and other clips with the first press. */
export function isMusic(key: string): boolean {
  return key.startsWith("music_");
}
