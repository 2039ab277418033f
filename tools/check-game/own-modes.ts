// A build carries the game modes that its levels name, and no others.
import type { Plugin } from "vite";
import { modeFolders } from "./game-folder.ts";

/** Replaces "@modes/" in an import.meta.glob by the folders of these modes, so that the others stay out of the build. */
export function ownModes(game: string): Plugin {
  let served = "";
  const folders = () => `{${[...modeFolders(game), "none"]}}`;
  return {
    name: "own-modes",
    enforce: "pre",
    transform(code) {
      if (!code.includes('"@modes/')) return null;
      served = folders();
      return code.replaceAll('"@modes/', `"/src/engine/modes/${served}/`);
    },
    /** Loads all files anew when a level names another mode while the game is served, so that the mode is there at once. */
    hotUpdate() {
      if (served && served !== folders()) this.environment.moduleGraph.invalidateAll();
    },
  };
}
