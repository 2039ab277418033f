// Collects the licences of all work that a build carries, and writes them into one file beside the page.
import { readdirSync, readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import type { Plugin } from "vite";

const FILE = "notices.txt";
const PACKAGES = fileURLToPath(new URL("../node_modules", import.meta.url)).replaceAll("\\", "/");
/** Finds the folder of a module's package in its path. */
const FOLDER = /^.*\/node_modules\/(@[^/]+\/)?[^/]+/;
/** Finds the package of a font in a style sheet. */
const FONT = /url\("((?:@[^/"]+\/)?[a-z][^/":]*)\//g;

/** Libraries that were compiled into a package, which doesn't name them itself. */
const COMPILED_IN: Readonly<Record<string, string>> = {
  "stb-vorbis":
    "Its decoder holds parts of musl (Copyright © 2005-2020 Rich Felker, et al.) and of Emscripten (Copyright © 2010-2014 " +
    "Emscripten authors), both under the MIT License, whose words stand in this file at three.",
};

/** The folders of all packages that the build carries. */
const carried = new Set<string>();

/** The plugin that collects packages. The page's bundle needs it, and so do the workers' bundles, which are built
 * separately. */
export const collectNotices = (): Plugin => ({
  name: "collect-notices",
  apply: "build",
  enforce: "pre",
  transform(code, id) {
    if (!id.endsWith(".css")) return;
    for (const [, name] of code.matchAll(FONT)) carried.add(`${PACKAGES}/${name}`);
  },
  generateBundle(_options, bundle) {
    for (const file of Object.values(bundle)) {
      if (file.type === "asset") continue;
      for (const module of file.moduleIds) {
        const [folder] = FOLDER.exec(module) ?? [];
        if (folder) carried.add(folder);
      }
    }
  },
});

function noticeOf(folder: string): string {
  const { name, version, license } = JSON.parse(readFileSync(`${folder}/package.json`, "utf8")) as {
    name: string;
    version: string;
    license: string;
  };
  const file = readdirSync(folder).find((entry) => /^(licen[cs]e|copying)/i.test(entry));
  if (!file) throw new Error(`${name} has no licence file: add its notice by hand.`);
  const title = `${name} ${version} (${license})`;
  const text = readFileSync(`${folder}/${file}`, "utf8").trim();
  return [`${title}\n${"=".repeat(title.length)}`, COMPILED_IN[name], text].filter(Boolean).join("\n\n");
}

export const writeNotices = (): Plugin => ({
  name: "write-notices",
  apply: "build",
  generateBundle: {
    order: "post",
    handler() {
      const source = `${[...carried].sort().map(noticeOf).join("\n\n\n")}\n`;
      this.emitFile({ type: "asset", fileName: FILE, source });
    },
  },
});
