// Finds the Chromium or Chrome of this machine, and starts it so that it draws 3D without a graphics card.
import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";
import { type Browser, chromium } from "playwright-core";

/** How long a test waits for something on the page. It is shorter than the time limit of a test, so that the error
 * tells what is missing. */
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

/** Lets a page draw at most some 20 pictures a second. The games run right at that rate, and without a graphics card
 * each picture is much work for the processors, which other tests need too. */
function drawLess(): void {
  const shortestFrameMs = 45;
  const request = window.requestAnimationFrame.bind(window);
  const cancel = window.cancelAnimationFrame.bind(window);
  // What has to wait for a later picture is requested anew, but keeps the number that its caller knows.
  const renewed = new Map<number, number>();
  let drawnAt = 0;
  window.requestAnimationFrame = (callback) => {
    const id = request(function draw(now) {
      if (now !== drawnAt && now - drawnAt < shortestFrameMs) {
        renewed.set(id, request(draw));
        return;
      }
      renewed.delete(id);
      drawnAt = now;
      callback(now);
    });
    return id;
  };
  window.cancelAnimationFrame = (id) => cancel(renewed.get(id) ?? id);
}

export async function openBrowser(): Promise<Browser> {
  const executablePath = findChromium();
  const browser = await chromium.launch({
    // If no browser is on the path, playwright looks for Chrome where its installer puts it, or for Edge on Windows.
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
  // Everything may take long on a busy machine.
  browser.on("context", (context) => {
    context.setDefaultTimeout(PATIENCE_MS);
    void context.addInitScript(drawLess);
  });
  return browser;
}
