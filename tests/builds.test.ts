// A build carries the modes that its levels name, and nothing of the others.
import { readdirSync } from "node:fs";
import { expect, test } from "vitest";

/** The whole program of a build: one script beside the page. */
async function program(page: string | undefined): Promise<string> {
  const html = await (await fetch(page!)).text();
  const [, script] = html.match(/src="([^"]+\.js)"/) ?? [];
  return (await fetch(new URL(script!, page))).text();
}

/** What the style sheets of a mode begin their classes with, and one of its pictures or sounds. */
const MARKS = {
  boards: ["bg-", "chess_"],
  bubbles: ["bb-", "bb_"],
  comic: ["wg-"],
  match3: ["m3-", "m3_"],
  platformer: ["p3-", "p3_"],
  reader: ["bf-"],
  rescue: ["rc-", "rc_"],
  siege: ["kp-", "kp_"],
};

test("the shipped game holds nothing of the modes that it doesn't start", async () => {
  const [shipped, playground] = await Promise.all([
    program(process.env.PAGE_URL),
    program(process.env.PLAYGROUND_URL),
  ]);
  const folders = readdirSync(new URL("../src/engine/modes", import.meta.url));
  for (const [mode, marks] of Object.entries(MARKS)) {
    expect(folders).toContain(mode);
    for (const mark of marks) {
      const named = new RegExp(`["'.\`\\s]${mark}[a-z]`);
      expect([mark, named.test(playground), named.test(shipped)]).toEqual([mark, true, false]);
    }
  }
});
