// A build carries the modes that its levels name and nothing of the others, and the notices of whose work it carries.
import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import type { MODE_FOLDERS } from "../src/engine/modes/list";

/** The whole program of a build: one script beside the page. */
async function program(page: string | undefined): Promise<string> {
  const html = await (await fetch(page!)).text();
  const [, script] = html.match(/src="([^"]+\.js)"/) ?? [];
  return (await fetch(new URL(script, page))).text();
}

type Folder = (typeof MODE_FOLDERS)[keyof typeof MODE_FOLDERS];

/** What the style sheet of each mode begins its classes with, but for the shipped game's own. */
const PREFIXES: Readonly<Record<Exclude<Folder, "pirate">, string>> = {
  boards: "bg-",
  bubbles: "bb-",
  comic: "wg-",
  dental: "edu-",
  figures: "fg-",
  match3: "m3-",
  platformer: "p3-",
  reader: "bf-",
  rescue: "rc-",
  rpg: "rpg-",
  shooter: "rf-",
  siege: "kp-",
  sports: "sp-",
};

test("the shipped game holds nothing of the modes that it doesn't start", async () => {
  const [shipped, playground] = await Promise.all([
    program(process.env.PAGE_URL),
    program(process.env.PLAYGROUND_URL),
  ]);
  for (const [mode, prefix] of Object.entries(PREFIXES)) {
    const named = new RegExp(`["'.\`\\s]${prefix}[a-z]`);
    expect([mode, named.test(playground), named.test(shipped)]).toEqual([mode, true, false]);
  }
});

test("each build holds the notices of all packages that it carries, none of them LGPL", async () => {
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
