// Contact sheets: pages of pictures, saved to out/sheets/, where one can look at them after a change.
import { mkdirSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { html, type Markup, raw } from "../../src/engine/core/markup";
import { openBrowser } from "../../tests/browser";

const FOLDER = fileURLToPath(new URL("../../out/sheets/", import.meta.url));

const STYLE = `
  body { margin: 0; padding: 12px; background: #93c9d9; font: 11px sans-serif; color: #1d1430 }
  section { display: flex; flex-wrap: wrap; align-items: end; gap: 12px }
  figure { margin: 0; text-align: center }
  img { display: block; margin: 0 auto 2px; image-rendering: pixelated }
`;

interface SheetLook {
  /** Width of the page in pixels. */
  readonly width: number;
  /** Further style rules for these sheets. */
  readonly style?: string;
}

/** Writes one file for each name. */
export async function writeSheets(
  sheets: Readonly<Record<string, Markup>>,
  { width, style = "" }: SheetLook,
): Promise<void> {
  mkdirSync(FOLDER, { recursive: true });
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width, height: 300 } });
  for (const [name, content] of Object.entries(sheets)) {
    await page.setContent(html`<style>${raw(STYLE + style)}</style>${content}`.text);
    await page.screenshot({ path: `${FOLDER}${name}.png`, fullPage: true });
  }
  await browser.close();
}

/** An address for a picture that isn't in a file. */
export function pngAddress(png: Buffer): string {
  return `data:image/png;base64,${png.toString("base64")}`;
}
