// Plays levels of the playground to their ends.
import type { Browser } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { openBrowser } from "./browser";
import { hasArrived, holdTime, openGame, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

test.each(["first-steps", "island-chain", "turning-isles"])(
  "the test route of %s leads to its end",
  async (id) => {
    const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
      query: `level=${id}`,
      draws: true,
    });
    const { ok, log } = await page.evaluate(() => __test!.run());
    expect(ok, log.join("\n")).toBe(true);
    expect(errors).toEqual([]);
  },
);

test("completing the first level from the map opens the next one", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "map",
    width: 844,
    height: 390,
  });
  const locks = () =>
    page.evaluate(() => __game!.mapFlow.map?.levels.slice(0, 3).map(({ locked }) => locked));
  await page.waitForFunction(() => __game!.clock.state === "map");
  expect(await locks()).toEqual([false, true, true]);

  await page.keyboard.press("Enter");
  await page.waitForFunction(hasArrived);
  const { ok, log } = await page.evaluate(() => __test!.route(__game!.level.def.testRoute!));
  expect(ok, log.join("\n")).toBe(true);
  await page.waitForFunction(() => __game!.ui.current === "complete");

  await page.getByRole("button", { name: "Next" }).click();
  await page.waitForFunction(() => __game!.currentLevelId === "island-chain" && !__game!.change.busy);
  await page.evaluate(() => __game!.mapFlow.openMap());
  expect(await locks()).toEqual([false, false, true]);
  expect(errors).toEqual([]);
});

test("a level that is entered again finds its shaders, and the picture doesn't wait for them", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=plaza" });
  await holdTime(page);
  const compiled = await page.evaluate(() => {
    const programsIn = (level: string) => {
      __game!.playEntry.start(__game!.play.host.levels.get(level)!, true);
      __game!.loop.frame(0.05);
      return __game!.view.pipeline.renderer.info.programs!.map(({ id }) => id);
    };
    programsIn("resgate-do-dente");
    const before = programsIn("plaza");
    return programsIn("resgate-do-dente").filter((id) => !before.includes(id));
  });
  expect(compiled).toEqual([]);
});

test("a new message lets the browser style some elements, not the whole page", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=lantern-garden&touch" });
  await holdTime(page);
  await settled(page);
  await browser.startTracing(page, { categories: ["devtools.timeline"] });
  const elements = await page.evaluate(() => {
    __game!.ui.toast("…");
    // Asking for a size makes the browser find all styles that have changed.
    void document.body.offsetWidth;
    return document.querySelectorAll("*").length;
  });
  const { traceEvents } = JSON.parse(String(await browser.stopTracing())) as {
    traceEvents: { name: string; args: { elementCount?: number } }[];
  };
  const styled = traceEvents.flatMap(({ args, name }) =>
    name === "UpdateLayoutTree" ? (args.elementCount ?? 0) : [],
  );
  const most = Math.max(...styled);
  expect(most).toBeGreaterThan(0);
  expect(most).toBeLessThan(elements / 2);
});
