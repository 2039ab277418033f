// Everything in and around a game's folder that its files can name: levels, pictures, sheets, models and sounds.
import { existsSync, readdirSync } from "node:fs";
import { basename, extname, join } from "node:path";
import { SYNTH_SOUNDS } from "../../src/engine/audio/synth";
import { gameConfig, levelFiles, modeFolders } from "./game-folder";

/** The names that exist. The key is the type that the engine gives to such a name, like "PictureKey". */
export type NamesByType = Readonly<Record<string, ReadonlySet<string>>>;

const filesIn = (folder: string) =>
  (existsSync(folder) ? readdirSync(folder, { recursive: true }) : []).map(String);

function keysIn(folders: readonly string[], endings: readonly string[]): string[] {
  return folders
    .flatMap(filesIn)
    .filter((file) => endings.includes(extname(file)))
    .map((file) => basename(file, extname(file)));
}

export function jsonFilesBelow(game: string, folders: readonly string[]): string[] {
  return folders.flatMap((folder) =>
    filesIn(join(game, folder))
      .filter((file) => extname(file) === ".json")
      .map((file) => `${folder}/${file}`),
  );
}

/** Nothing is known of pictures, models and sounds while nobody can tell whose the game borrows. */
export function gameNames(root: string, game: string, hasConfig: boolean): NamesByType {
  const all = join(game, "..");
  const { assetsFrom = basename(game) } = gameConfig(game);
  const names = {
    GameFolder: new Set(readdirSync(all).filter((name) => existsSync(join(all, name, "game.json")))),
    LevelId: new Set(levelFiles(game).map((file) => basename(file, ".json"))),
  };
  if (!hasConfig || !names.GameFolder.has(assetsFrom)) return names;
  const modes = modeFolders(game).map((folder) => join(root, "src/engine/modes", folder));
  const assets = (kind: string) =>
    [root, ...modes, join(all, assetsFrom), game].map((folder) => join(folder, "assets", kind));
  const pictures = keysIn(assets("pixel"), [".png"]);
  const sheets = keysIn(assets("sheets"), [".png"]);
  const sounds = keysIn(assets("audio"), [".ogg", ".mp3", ".wav"]);
  const animals = join(root, "src/engine/modes/match3/assets/pictures");
  return {
    ...names,
    AnimalKey: new Set(keysIn([animals], [".png"])),
    PictureKey: new Set(pictures),
    Icon: new Set(pictures),
    SheetKey: new Set(sheets),
    LookKey: new Set([...pictures, ...sheets.map((sheet) => `sheet:${sheet}`)]),
    ModelKey: new Set(keysIn(assets("models"), [".glb"])),
    SoundKey: new Set([...sounds, ...SYNTH_SOUNDS]),
    MusicKey: new Set(sounds.filter((sound) => sound.startsWith("music_"))),
  };
}
