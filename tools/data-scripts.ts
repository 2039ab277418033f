// Makes scripts of data files that the program loads by itself when it needs them. A page that was opened from a file
// may load scripts, but no other files. Code imports such a file as "<name>?script" and gets the script's address.
import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { basename, extname } from "node:path";
import type { Plugin } from "vite";

const QUERY = "?script";

/** The script stores the file as base64 in the global variable `dataFile`, from which the program takes it. */
const asScript = (file: string) => `globalThis.dataFile="${readFileSync(file, "base64")}"`;

export function dataScripts(): Plugin {
  let building = false;
  /** The file behind each script's address, for the development server. */
  const served = new Map<string, string>();
  return {
    name: "data-scripts",
    enforce: "pre",
    configResolved: ({ command }) => {
      building = command === "build";
    },
    load(id) {
      if (!id.endsWith(QUERY)) return null;
      const file = id.slice(0, -QUERY.length);
      const kind = extname(file);
      const source = asScript(file);
      const mark = createHash("sha256").update(source).digest("hex").slice(0, 8);
      const fileName = `${kind === ".bin" ? "texts" : "music"}/${basename(file, kind)}-${mark}.js`;
      if (building) this.emitFile({ type: "asset", fileName, source });
      else served.set(`/${fileName}`, file);
      return `export default ${JSON.stringify(fileName)}`;
    },
    configureServer: ({ middlewares }) => {
      middlewares.use((request, response, next) => {
        const file = served.get(request.url ?? "");
        if (!file) return next();
        response.setHeader("content-type", "text/javascript");
        response.end(asScript(file));
      });
    },
  };
}
