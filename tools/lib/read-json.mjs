// Reads a JSON file. This is plain JavaScript, since run.mjs needs it before any package is there.
import { readFileSync } from "node:fs";

export function readJsonFile(file) {
  // Some Windows editors begin a file with an invisible mark, which JSON.parse refuses.
  return JSON.parse(readFileSync(file, "utf8").replace(/^\uFEFF/, ""));
}
