import { readdirSync, readFileSync } from "node:fs";
import { basename, dirname } from "node:path";
import { expect, test } from "vitest";
import { encodePng } from "../pictures/kit/png";
import { ACTION_PICTURES } from "./make-action";

test("the action modes' pictures are what their recipes give (else run npm run assets)", () => {
  const changed = ACTION_PICTURES.filter(({ draw, file }) => !encodePng(draw()).equals(readFileSync(file)));
  expect(changed.map(({ key }) => key)).toEqual([]);
  const folders = [...new Set(ACTION_PICTURES.map(({ file }) => dirname(file)))];
  const files = folders.flatMap((folder) => readdirSync(folder));
  expect(files.sort()).toEqual(ACTION_PICTURES.map(({ file }) => basename(file)).sort());
});
