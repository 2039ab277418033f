// Answers what the build itself must know of a game's folder. A broken file counts as an empty one here: whoever loads it
// tells what is wrong.
import { existsSync, readdirSync } from "node:fs";
import { basename, join } from "node:path";
import { MODE_FOLDERS } from "../../src/engine/modes/list.ts";
import { readJsonFile } from "../lib/read-json.mjs";

/** What is read here of game.json and of levels. */
interface Parts {
  readonly assetsFrom?: string;
  readonly components?: readonly ({ readonly type?: unknown } | null)[];
  readonly id?: string;
  readonly name?: string;
}

function read(file: string): Parts {
  try {
    return (readJsonFile(file) ?? {}) as Parts;
  } catch {
    return {};
  }
}

export function gameConfig(game: string): { readonly name?: string; readonly assetsFrom?: string } {
  const { assetsFrom, name } = read(join(game, "game.json"));
  return { assetsFrom, name };
}

/** Finds another game's folder whose game.json has the same id. */
export function namesake(game: string): string | undefined {
  const { id } = read(join(game, "game.json"));
  const others = readdirSync(join(game, "..")).filter((name) => name !== basename(game));
  return id && others.find((name) => read(join(game, "..", name, "game.json")).id === id);
}

/** Lists the files in levels/ itself. Folders below it don't count. */
export function levelFiles(game: string): string[] {
  const folder = join(game, "levels");
  return existsSync(folder) ? readdirSync(folder).filter((file) => file.endsWith(".json")) : [];
}

/** Lists the folders of the modes that the game's levels name. */
export function modeFolders(game: string): string[] {
  const named = new Set<unknown>();
  for (const file of levelFiles(game)) {
    const { components } = read(join(game, "levels", file));
    if (Array.isArray(components)) for (const component of components) named.add(component?.type);
  }
  return Object.entries(MODE_FOLDERS).flatMap(([type, folder]) => (named.has(type) ? folder : []));
}
