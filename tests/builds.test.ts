// Checks that a build carries only the modes that its levels name, and the notices of everybody whose work it
// contains, and that its page can speak to players with old browsers.
import { readdirSync, readFileSync } from "node:fs";
import { transformWithOxc } from "vite";
import { expect, test } from "vitest";
import { MODE_FOLDERS } from "../src/engine/modes/list";

/** The style sheets by file. They are read from disk, since the test runner leaves imported ones empty. */
const SHEETS = Object.fromEntries(
  readdirSync("src", { recursive: true, encoding: "utf8" })
    .filter((file) => file.endsWith(".css"))
    .map((file) => [file.replaceAll("\\", "/"), readFileSync(`src/${file}`, "utf8")]),
);
const LEVELS = import.meta.glob<{ components?: { type: string }[] }>("/games/*/levels/*.json", {
  eager: true,
  import: "default",
});

/** Gives the whole program of a build, which is one script beside the page. */
async function program(page: string | undefined): Promise<string> {
  const html = await (await fetch(page!)).text();
  const [, script] = html.match(/src="([^"]+\.js)"/) ?? [];
  return (await fetch(new URL(script, page))).text();
}

/** Gives the prefixes of the classes in these style sheets, the most frequent first. */
function prefixes(isWanted: (path: string) => boolean): string[] {
  const counts = new Map<string, number>();
  for (const [path, sheet] of Object.entries(SHEETS)) {
    if (!isWanted(path)) continue;
    for (const [, prefix] of sheet.matchAll(/\.([a-z][a-z0-9]*-)[a-z]/g)) {
      counts.set(prefix, (counts.get(prefix) ?? 0) + 1);
    }
  }
  return [...counts].sort(([, a], [, b]) => b - a).map(([prefix]) => prefix);
}

/** Gives the prefix that only this mode's classes have. A mode without a style sheet has none. */
function ownPrefix(folder: string): string | undefined {
  const isInside = (path: string) => path.startsWith(`engine/modes/${folder}/`);
  const others = new Set(prefixes((path) => !isInside(path)));
  return prefixes(isInside).find((prefix) => !others.has(prefix));
}

function startsMode(game: string, type: string): boolean {
  return Object.entries(LEVELS).some(
    ([path, { components = [] }]) =>
      path.startsWith(`/games/${game}/`) && components.some((entry) => entry.type === type),
  );
}

test.each([
  ["brinewake", "PAGE_URL"],
  ["playground", "PLAYGROUND_URL"],
])("the build of %s holds the modes that its levels start, and no others", async (game, page) => {
  const code = await program(process.env[page]);
  const modes = Object.entries(MODE_FOLDERS).flatMap(([type, folder]) => {
    const prefix = ownPrefix(folder);
    return prefix ? [{ type, folder, named: new RegExp(`["'.\`\\s]${prefix}[a-z]`) }] : [];
  });
  expect(modes.length).toBeGreaterThan(10);
  const held = modes.map(({ folder, named }) => [folder, named.test(code)]);
  expect(held).toEqual(modes.map(({ folder, type }) => [folder, startsMode(game, type)]));
});

test("each build holds the notices of all packages that it carries, and none has the LGPL", async () => {
  const [shipped, playground] = await Promise.all(
    [process.env.PAGE_URL, process.env.PLAYGROUND_URL].map(async (page) =>
      (await fetch(new URL("notices.txt", page))).text(),
    ),
  );
  const { dependencies } = JSON.parse(readFileSync("package.json", "utf8")) as { dependencies: object };
  const lacking = (notices: string) =>
    Object.keys(dependencies).filter((name) => !new RegExp(`^${name} .+\\n=+\\n\\n\\S`, "m").test(notices));
  expect(lacking(playground)).toEqual([]);
  expect(lacking(shipped), "the comic's font").toEqual(["@fontsource/comic-neue"]);
  expect(playground).not.toMatch(/GPL|GNU/);
});

test("browsers that are too old for the program can read the script that tells their players so", async () => {
  const html = await (await fetch(process.env.PAGE_URL!)).text();
  const [, script] = html.match(/<script>(.+?)<\/script>/s)!;
  const [old, now] = await Promise.all(
    ["es2017", "esnext"].map((target) => transformWithOxc(script, "page.js", { target })),
  );
  expect(old.code).toBe(now.code);
});
