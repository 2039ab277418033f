// All clips by their short key; a game's clip replaces the engine's of the same key. Music comes after the start in
// scripts of its own, since it is more than half of a small game.
import { registerAssets } from "../assets/asset-files";

const ENGINE_SOUND_FILES = import.meta.glob<string>("/assets/audio/*.{ogg,mp3,wav}", {
  eager: true,
  query: "?inline",
  import: "default",
});
const MODE_SOUND_FILES = import.meta.glob<string>(["@modes/assets/audio/*.{ogg,mp3,wav}", "!**/music_*"], {
  eager: true,
  query: "?inline",
  import: "default",
});
const BORROWED_SOUND_FILES = import.meta.glob<string>(
  ["@borrowed/assets/audio/*.{ogg,mp3,wav}", "!**/music_*"],
  { eager: true, query: "?inline", import: "default" },
);
const GAME_SOUND_FILES = import.meta.glob<string>(["@game/assets/audio/*.{ogg,mp3,wav}", "!**/music_*"], {
  eager: true,
  query: "?inline",
  import: "default",
});

const MODE_MUSIC_FILES = import.meta.glob<string>("@modes/assets/audio/music_*.{ogg,mp3,wav}", {
  eager: true,
  query: "?script",
  import: "default",
});
const BORROWED_MUSIC_FILES = import.meta.glob<string>("@borrowed/assets/audio/music_*.{ogg,mp3,wav}", {
  eager: true,
  query: "?script",
  import: "default",
});
const GAME_MUSIC_FILES = import.meta.glob<string>("@game/assets/audio/music_*.{ogg,mp3,wav}", {
  eager: true,
  query: "?script",
  import: "default",
});

/** The address of the script that brings each piece of music, by its key. */
export const MUSIC_SCRIPTS = registerAssets([MODE_MUSIC_FILES, BORROWED_MUSIC_FILES, GAME_MUSIC_FILES]);

const MUSIC_TO_COME = Object.fromEntries(Object.keys(MUSIC_SCRIPTS).map((key) => [key, ""]));

/** The address of each clip, by its key. It is empty for music that hasn't come yet. */
export const SOUND_URLS: Record<string, string> = registerAssets([
  ENGINE_SOUND_FILES,
  MODE_SOUND_FILES,
  BORROWED_SOUND_FILES,
  GAME_SOUND_FILES,
  MUSIC_TO_COME,
]);

/** Music is decoded only when it plays, and other clips with the first press. */
export function isMusic(key: string): boolean {
  return key.startsWith("music_");
}
