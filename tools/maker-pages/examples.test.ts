import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { isRecord } from "../../src/engine/core/plain-record";
import { COMPONENT_TYPES } from "../../src/engine/level/component-types";
import type { LevelDef } from "../../src/engine/level/level-def";

const page = readFileSync("games/README.md", "utf8");
/** Examples from the playground bear the name of their level: "```json village". */
const EXAMPLES = [...page.matchAll(/^```json ?(\S*)\n(.+?)^```/gms)].map(([, level = "", text = ""], i) => ({
  name: `${i + 1} ${level}`,
  level,
  text,
}));

/** Whether the data has all that the part says, and maybe more. */
function holds(data: unknown, part: unknown): boolean {
  if (Array.isArray(part)) {
    return Array.isArray(data) && part.every((each) => data.some((item) => holds(item, each)));
  }
  if (!isRecord(part)) return data === part;
  return isRecord(data) && Object.entries(part).every(([name, value]) => holds(data[name], value));
}

const isSomewhereIn = (data: unknown, part: unknown): boolean =>
  holds(data, part) ||
  (typeof data === "object" &&
    data !== null &&
    Object.values(data).some((inner) => isSomewhereIn(inner, part)));

test.each(EXAMPLES)(
  "example $name of games/README.md can be read, and stands so in its level",
  ({ level, text }) => {
    const part: unknown = JSON.parse(text);
    if (!level) return;
    const data: unknown = JSON.parse(readFileSync(`games/playground/levels/${level}.json`, "utf8"));
    expect(isSomewhereIn(data, part)).toBe(true);
  },
);

test("the page names the components that no level has", () => {
  const [, names = ""] = /^\| (.+) \| components that no level here has/m.exec(page) ?? [];
  const levels = import.meta.glob<LevelDef>("/games/{brinewake,menagerie,playground}/levels/*.json", {
    eager: true,
    import: "default",
  });
  const used = new Set(
    Object.values(levels).flatMap(({ components, entities = [] }) =>
      [components, ...entities.map((entity) => entity.components)].flatMap(
        (list) => list?.map(({ type }) => type) ?? [],
      ),
    ),
  );
  const unused = Object.keys(COMPONENT_TYPES).filter((type) => !used.has(type));
  expect([...names.matchAll(/`(\w+)`/g)].map(([, name]) => name).sort()).toEqual(unused.sort());
});
