// Data files that a game brings for its modes: games/<id>/design/<name>.json.

const FILES = import.meta.glob<unknown>("@game/design/*.json", { eager: true, import: "default" });

/** Gives the file's content unchecked, or undefined when the game has no such file. */
export function designData(name: string): unknown {
  const path = Object.keys(FILES).find((each) => each.endsWith(`/${name}.json`));
  return path === undefined ? undefined : FILES[path];
}
