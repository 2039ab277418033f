// Photographs the model sheets, one for each family.
import { mkdirSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { createServer } from "vite";
import { openBrowser } from "../../tests/browser";
import { FAMILIES } from "./catalogue";

const root = fileURLToPath(new URL("../..", import.meta.url));

export async function sheetModels(only: readonly string[] = []): Promise<void> {
  // With chosen keys there is one sheet for all of them, otherwise one for each family.
  const sheets: [name: string, keys: readonly string[]][] = only.length
    ? [["chosen", only]]
    : Object.entries(FAMILIES).map(([family, recipes]) => [family, Object.keys(recipes)]);
  mkdirSync(`${root}/out/sheets`, { recursive: true });
  const server = await createServer({
    root,
    configFile: false,
    logLevel: "error",
    cacheDir: "out/sheets/.vite",
    optimizeDeps: { entries: ["tools/models/sheet/index.html"] },
    server: { port: 0, hmr: false },
  });
  // Port 0 lets the system pick a free port, so the address used below is known only after this
  // call.
  await server.listen();
  const browser = await openBrowser();
  const page = await browser.newPage({
    viewport: { width: 1450, height: 300 },
    deviceScaleFactor: only.length ? 2 : 1,
  });
  // Set before the first page opens, so that errors while it loads are printed too.
  page.on("pageerror", (error) => console.error(error));
  for (const [name, keys] of sheets) {
    await page.goto(`${server.resolvedUrls!.local[0]}tools/models/sheet/?models=${keys.join(",")}`);
    // The picture is taken only once the page marks its body as done. After two minutes without
    // that, the run fails.
    await page.waitForSelector("body.done", { timeout: 120_000 });
    await page.screenshot({ path: `${root}/out/sheets/models-${name}.png`, fullPage: true });
  }
  await browser.close();
  await server.close();
}
