import { expect, test } from "vitest";
import { isModeType } from "../level/components";
import { MODE_FOLDERS } from "./list";

const FILES = import.meta.glob<string>("./*/*-{mode,extension}.ts", {
  eager: true,
  query: "?raw",
  import: "default",
});

test.each(Object.entries(MODE_FOLDERS))("%s has its definition where builds look for it", (type, folder) => {
  const defined = Object.entries(FILES).filter(
    ([path, source]) =>
      path.startsWith(`./${folder}/`) &&
      new RegExp(
        `export const (mode = defineMode\\(|extension: ExtensionDefinition = )\\{\\s+type: "${type}"`,
      ).test(source),
  );
  expect(
    defined.map(([path]) => path),
    `modes/${folder}/ needs one <name>-mode.ts with "export const mode = defineMode({ type: "${type}", ..."`,
  ).toHaveLength(1);
  // An extension leaves its levels to the built-in play, with all that lies over it.
  const isMode = defined[0][0].endsWith("-mode.ts");
  const says = isMode ? "needs" : "must not have";
  expect(isModeType(type), `"${type}" ${says} "mode: true" in level/component-types.ts`).toBe(isMode);
});

test("no definition is missing in the list", () => {
  const folders = Object.keys(FILES).map((path) => path.split("/")[1]);
  expect(new Set(folders), "list.ts names each folder that defines a mode, and no other").toEqual(
    new Set(Object.values(MODE_FOLDERS)),
  );
});
