// Scripture texts stay out of the program and load when they are asked for. A page opened from a file may not fetch,
// but it may load scripts: each text, imported as "<lang>.bin?script", becomes one beside the page.
import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { basename } from "node:path";
import type { Plugin } from "vite";

const QUERY = "?script";
const FOLDER = "texts";

/** Leaves the packed text in the page as `readerText`, where the reader takes it from. */
const asScript = (packed: Buffer) => `globalThis.readerText="${packed.toString("base64")}"`;

export function textScripts(): Plugin {
  let building = false;
  /** Script name to text file, for the development server. */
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
