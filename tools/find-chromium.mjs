// Finds the Chromium or Chrome of this machine. It is plain JavaScript, since tools/run.mjs needs it before any package
// is installed.
import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";

/** The first one has no window of its own to draw, which leaves more of the processors to the pages. */
const NAMES = [
  "chromium-headless-shell",
  "chromium",
  "chromium-browser",
  "google-chrome",
  "google-chrome-stable",
  "chrome",
];

export function findChromium() {
  const { CHROMIUM, PATH = "" } = process.env;
  const candidates = [
    ...(CHROMIUM ? [CHROMIUM] : []),
    ...PATH.split(delimiter).flatMap((dir) => NAMES.map((name) => join(dir, name))),
  ];
  return candidates.find((path) => {
    try {
      accessSync(path, constants.X_OK);
      return true;
    } catch {
      return false;
    }
  });
}
