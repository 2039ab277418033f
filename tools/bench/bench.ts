// npm run bench: builds the games into out/bench/ and prints what their heaviest scenes cost, one result on each
// line. A frame's script time contains play, picture, and all calls to the graphics card except the drawing itself.
import type { Browser, Page } from "playwright-core";
import { openBrowser } from "../../tests/browser";
import { runPackage } from "../lib/run-package";
import { measureBoards, measureJourney } from "./boards";
import { measureBubbles } from "./bubbles";
import { watchCard } from "./card";
import { measureComic } from "./comic";
import { measureDental } from "./dental";
import { measureFight } from "./fight";
import { measureFigures } from "./figures";
import { measureMatch3 } from "./match3";
import { measureMeadow } from "./meadow";
import { measurePlat3d } from "./plat3d";
import { measureReader } from "./reader";
import { measureRescue } from "./rescue";
import type { Result } from "./result";
import { measureSiege } from "./siege";
import { measureSoccer, measureVolley } from "./sports";
import { measureShots, measureSquare } from "./square";
import { measureStrike } from "./strike";
import { measureValley } from "./valley";

interface Scene {
  readonly game: string;
  /** The switches of the page address. */
  readonly at: string;
  readonly width: number;
  readonly height: number;
  readonly measure: (page: Page) => Promise<Result[]>;
}

const SCENES: readonly Scene[] = [
  { game: "playground", at: "level=meadow-50000", width: 1280, height: 800, measure: measureMeadow },
  { game: "brinewake", at: "level=jogo&fleet=all", width: 390, height: 844, measure: measureFight },
  { game: "playground", at: "level=figures", width: 390, height: 844, measure: measureFigures },
  { game: "playground", at: "level=match3-01", width: 1280, height: 800, measure: measureMatch3 },
  { game: "playground", at: "level=bubbles", width: 1280, height: 800, measure: measureBubbles },
  { game: "playground", at: "level=siege&kpauto", width: 1280, height: 800, measure: measureSiege },
  { game: "playground", at: "level=quadrinho", width: 844, height: 390, measure: measureComic },
  { game: "playground", at: "level=biblia", width: 390, height: 844, measure: measureReader },
  { game: "playground", at: "level=clockwork-keep", width: 1280, height: 800, measure: measurePlat3d },
  { game: "playground", at: "level=tabuleiro", width: 1280, height: 800, measure: measureBoards },
  { game: "playground", at: "level=jornada", width: 1280, height: 800, measure: measureJourney },
  { game: "playground", at: "level=roof-gardens", width: 1280, height: 800, measure: measureRescue },
  { game: "playground", at: "level=cheese-market", width: 1280, height: 800, measure: measureStrike },
  { game: "playground", at: "level=plaza", width: 1280, height: 800, measure: measureSquare },
  { game: "playground", at: "level=moth-tower", width: 1280, height: 800, measure: measureShots },
  { game: "playground", at: "level=futebol", width: 844, height: 390, measure: measureSoccer },
  { game: "playground", at: "level=volei", width: 844, height: 390, measure: measureVolley },
  { game: "playground", at: "level=vale", width: 1280, height: 800, measure: measureValley },
  { game: "playground", at: "level=resgate-do-dente", width: 1280, height: 800, measure: measureDental },
];

const built = new Set<string>();

/** Builds a game. Returns the address of its page. */
function build(game: string): string {
  const folder = `out/bench/${game}`;
  const address = new URL(`../../${folder}/index.html`, import.meta.url).href;
  if (built.has(game)) return address;
  built.add(game);
  runPackage("vite", ["build", "--outDir", folder, "--logLevel", "warn"], {
    env: { ...process.env, GAME: game },
  });
  return address;
}

async function open(browser: Browser, { game, at, width, height }: Scene): Promise<Page> {
  const page = await browser.newPage({ viewport: { width, height } });
  page.on("pageerror", (error) => {
    throw error;
  });
  // tsx wraps functions in a helper, which pages don't have.
  await page.addInitScript("globalThis.__name = (value) => value");
  await page.addInitScript(watchCard);
  await page.goto(`${build(game)}?shots&nosplash&${at}`);
  await page.waitForFunction(() => globalThis.__game !== undefined);
  return page;
}

/** Words choose the scenes whose address contains them: npm run bench -- bubbles */
const words = process.argv.slice(2);
const asked = SCENES.filter(({ at }) => words.length === 0 || words.some((word) => at.includes(word)));
const unknown = words.filter((word) => !asked.some(({ at }) => at.includes(word)));
if (unknown.length > 0) {
  const levels = SCENES.map(({ at }) => new URLSearchParams(at).get("level"));
  console.error(`No scene for ${unknown.join(", ")}. There are scenes in ${levels.join(", ")}.`);
  process.exit(2);
}

async function main(): Promise<void> {
  const browser = await openBrowser();
  for (const scene of asked) {
    const page = await open(browser, scene);
    for (const [name, value, unit] of await scene.measure(page)) {
      const digits = unit === "ms" || unit === "MB" ? 1 : 0;
      console.log(`${name.padEnd(52)} ${value.toFixed(digits).padStart(10)} ${unit}`);
    }
    await page.close();
  }
  await browser.close();
}

await main();
