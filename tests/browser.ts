// Starts the Chromium or Chrome of this machine so that it draws 3D without a graphics card.
import { type Browser, chromium } from "playwright-core";
import { findChromium } from "../tools/find-chromium.mjs";

/** How long a test waits for something on the page. It is shorter than the time limit of a test, so that the error
 * tells what is missing. */
const PATIENCE_MS = 100_000;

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
      // Without a graphics card, the page around the 3D picture costs less when the browser draws it by itself.
      "--disable-gpu-compositing",
      "--disable-background-networking",
      "--disable-component-update",
      "--disable-sync",
      "--no-first-run",
      "--autoplay-policy=no-user-gesture-required",
    ],
  });
  // Everything may take long on a busy machine.
  browser.on("context", (context) => context.setDefaultTimeout(PATIENCE_MS));
  return browser;
}
