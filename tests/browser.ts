// Finds the machine's own Chromium or Chrome and opens pages in it, with 3D drawn in software.
import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";
import { type Browser, chromium } from "playwright-core";

/** What never comes fails its test before the test's own time is up, and so is named. */
const PATIENCE_MS = 100_000;

const NAMES = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable", "chrome"];

function findChromium(): string | undefined {
  const candidates = [
    ...(process.env.CHROMIUM ? [process.env.CHROMIUM] : []),
    ...(process.env.PATH ?? "").split(delimiter).flatMap((dir) => NAMES.map((name) => join(dir, name))),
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

export async function openBrowser(): Promise<Browser> {
  const executablePath = findChromium();
  const browser = await chromium.launch({
    // Off the path it lies where its own installer puts it, and Windows brings Edge.
    ...(executablePath
      ? { executablePath }
      : { channel: process.platform === "win32" ? "msedge" : "chrome" }),
    args: [
      "--use-angle=swiftshader",
      "--enable-unsafe-swiftshader",
      "--ignore-gpu-blocklist",
      "--disable-background-networking",
      "--disable-component-update",
      "--disable-sync",
      "--no-first-run",
      "--autoplay-policy=no-user-gesture-required",
    ],
  });
  // A busy machine is slow, not wrong.
  browser.on("context", (context) => context.setDefaultTimeout(PATIENCE_MS));
  return browser;
}
