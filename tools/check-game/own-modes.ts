// A build carries the game modes that its levels name, and no others.
import type { Plugin } from "vite";
import { modeFolders } from "./game-folder.ts";

/** In an import.meta.glob, "@modes/" stands for the folders of these modes: what lies in others stays out. */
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
    /** A level that names another mode gets it at once: whoever asked for modes asks again. */
    hotUpdate() {
      if (served && served !== folders()) this.environment.moduleGraph.invalidateAll();
    },
  };
}
