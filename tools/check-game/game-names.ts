// Everything in and around a game's folder that its files can name: levels, pictures, sheets, models and sounds.
import { existsSync, readdirSync } from "node:fs";
import { basename, extname, join } from "node:path";
import { SYNTH_SOUNDS } from "../../src/engine/audio/synth";
import { isRecord } from "../../src/engine/core/plain-record";
import { levelFiles, modeFolders } from "./game-folder";

/** The names that exist, by the type that the engine gives to such a name. */
export type NamesByType = Readonly<Record<string, ReadonlySet<string>>>;

const filesIn = (folder: string) =>
  (existsSync(folder) ? readdirSync(folder, { recursive: true }) : []).map(String);

function keysIn(folders: readonly string[], endings: readonly string[]): string[] {
  return folders
    .flatMap(filesIn)
    .filter((file) => endings.includes(extname(file)))
    .map((file) => basename(file, extname(file)));
}

/** The folder from whose assets the game borrows, or its own. */
export function borrowedFolder(game: string, config: unknown): string {
  const from = isRecord(config) && typeof config.assetsFrom === "string" ? config.assetsFrom : basename(game);
  return join(game, "..", from);
}

export function gameNames(root: string, game: string, config: unknown): NamesByType {
  const games = [borrowedFolder(game, config), game];
  const modes = modeFolders(game).map((folder) => join(root, "src/engine/modes", folder));
  const assets = (kind: string) => [root, ...modes, ...games].map((folder) => join(folder, "assets", kind));
  const pictures = keysIn(assets("pixel"), [".png"]);
  const sheets = keysIn(assets("sheets"), [".png"]);
  const sounds = keysIn(assets("audio"), [".ogg", ".mp3", ".wav"]);
  return {
    LevelId: new Set(levelFiles(game).map((file) => basename(file, ".json"))),
    PictureKey: new Set(pictures),
    Icon: new Set(pictures),
    SheetKey: new Set(sheets),
    LookKey: new Set([...pictures, ...sheets.map((sheet) => `sheet:${sheet}`)]),
    ModelKey: new Set(keysIn(assets("models"), [".glb"])),
    SoundKey: new Set([...sounds, ...SYNTH_SOUNDS]),
    MusicKey: new Set(sounds.filter((sound) => sound.startsWith("music_"))),
  };
}
