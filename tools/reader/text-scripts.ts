// Makes a script of each scripture text, so that the reader can load it when it is needed. A page that was opened
// from a file may load scripts, but no other files. Code imports a text as "<lang>.bin?script" and gets the script's
// address.
import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { basename } from "node:path";
import type { Plugin } from "vite";

const QUERY = "?script";
const FOLDER = "texts";

/** The script stores the packed text in the global variable `readerText`, from which the reader takes it. */
const asScript = (packed: Buffer) => `globalThis.readerText="${packed.toString("base64")}"`;

export function textScripts(): Plugin {
  let building = false;
  /** The text file behind each script's name, for the development server. */
  const served = new Map<string, string>();
  return {
    name: "text-scripts",
    enforce: "pre",
    configResolved: ({ command }) => {
      building = command === "build";
    },
    load(id) {
      if (!id.endsWith(`.bin${QUERY}`)) return null;
      const file = id.slice(0, -QUERY.length);
      const packed = readFileSync(file);
      const mark = createHash("sha256").update(packed).digest("hex").slice(0, 8);
      const name = `${basename(file, ".bin")}-${mark}.js`;
      if (building) this.emitFile({ type: "asset", fileName: `${FOLDER}/${name}`, source: asScript(packed) });
      else served.set(`/${name}`, file);
      return `export default ${JSON.stringify(`${FOLDER}/${name}`)}`;
    },
    configureServer: ({ middlewares }) => {
      middlewares.use(`/${FOLDER}`, (request, response, next) => {
        const file = served.get(request.url ?? "");
        if (!file) return next();
        response.setHeader("content-type", "text/javascript");
        response.end(asScript(readFileSync(file)));
      });
    },
  };
}
