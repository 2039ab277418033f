// How files become registries: every asset is embedded in the program and reached by its file's short name.

/** File path to address of the embedded data. */
export type AssetFiles = Readonly<Record<string, string>>;

/** "…/icones/icon_coin.png" gives "icon_coin". */
function assetKey(path: string): string {
  return path.slice(path.lastIndexOf("/") + 1).replace(/\.\w+$/, "");
}

/** Key to address. A later table silently replaces the same key of an earlier one, as a game's asset does the
 * engine's; within one table `repeated` hears of it. */
export function registerAssets(
  tables: readonly AssetFiles[],
  repeated: (key: string) => void = () => {},
): Readonly<Record<string, string>> {
  // Without a prototype, so that "constructor" in a level file names no asset.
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

/** Decodes a picture; null when its data is broken. */
export function decodeImage(url: string): Promise<HTMLImageElement | null> {
  return new Promise((resolve) => {
    const image = new Image();
    image.onload = () => resolve(image);
    image.onerror = () => resolve(null);
    image.src = url;
  });
}
