// Builds the registries of pictures, models and sounds. All files but music are embedded in the program, and found by
// their short names.

/** The address of the embedded data, by the file's path. */
export type AssetFiles = Readonly<Record<string, string>>;

/** Gives the short name of a file: "…/icones/icon_coin.png" becomes "icon_coin". */
function assetKey(path: string): string {
  return path.slice(path.lastIndexOf("/") + 1).replace(/\.\w+$/, "");
}

/** Gives the address for each short name. Later tables replace names of earlier ones, as a game's picture replaces
 * the engine's. If one table holds a name twice, `repeated` is called with it. */
export function registerAssets(
  tables: readonly AssetFiles[],
  repeated: (key: string) => void = () => {},
): Readonly<Record<string, string>> {
  // The record has no prototype, so that a name like "constructor" in a level finds nothing.
  const urls: Record<string, string> = Object.create(null);
  for (const files of tables) {
    const seen = new Set<string>();
    for (const path of Object.keys(files).sort()) {
      const key = assetKey(path);
      if (seen.has(key)) repeated(key);
      seen.add(key);
      urls[key] = files[path];
    }
  }
  return urls;
}

/** Decodes a picture. Gives null if its data is broken. */
export function decodeImage(url: string): Promise<HTMLImageElement | null> {
  return new Promise((resolve) => {
    const image = new Image();
    image.onload = () => resolve(image);
    image.onerror = () => resolve(null);
    image.src = url;
  });
}
