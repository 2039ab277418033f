// Checks that sound still works after thousands of clips, and after a phone call.
import type { Browser } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { openBrowser } from "./browser";
import { openGame } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

test("after 1,200 clips and songs the music still changes", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  await page.mouse.click(5, 400);
  await page.waitForFunction(() => __game!.sfx.music?.track.playing);
  await page.evaluate(async () => {
    // Drawing the title would take most of the time.
    __game!.clock.frozen = true;
    const clips: HTMLAudioElement[] = [];
    globalThis.Audio = class extends Audio {
      constructor(src?: string) {
        super(src);
        clips.push(this);
      }
    };
    const sounds = () => clips.some(({ ended, loop, src }) => src && !ended && !loop);
    // After 1,000 sounds that are never freed, a browser plays no more.
    for (let i = 0; i < 1200; i++) {
      if (i % 10 === 0) __game!.sfx.playMusic(i % 20 === 0 ? "music_bw_game" : "music_bw_menu");
      else __game!.sfx.playFile("bw_coin");
      // This many sounds at the same time are usual in a busy game. On a slow machine they may take long.
      if (i % 50 > 0) continue;
      while (sounds()) await new Promise((resolve) => setTimeout(resolve, 50));
      clips.length = 0;
    }
    __game!.sfx.playMusic("music_bw_game");
  });
  await page.waitForFunction(() => {
    const { music } = __game!.sfx;
    const { element } = music!.track as unknown as { element: HTMLAudioElement };
    return music!.key === "music_bw_game" && element.currentTime > 0;
  });
});

test("a click on a card's button switches the sound on", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=match3-01" });
  await page.locator('.k-card [data-act="go"]').click();
  expect(await page.evaluate(() => __game!.sfx.ctx)).not.toBeNull();
});

test("sounds that a call has silenced aren't heard after it", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  await page.mouse.click(5, 400);
  await page.waitForFunction(() => __game!.sfx.buffers.has("bw_coin"));
  const loudest = await page.evaluate(async () => {
    const { sfx } = __game!;
    const context = sfx.ctx!;
    const ear = new AnalyserNode(context, { fftSize: 32768 });
    sfx.master!.connect(ear);
    const heard = new Float32Array(ear.fftSize);
    const listen = async () => {
      await new Promise((resolve) => setTimeout(resolve, 100));
      ear.getFloatTimeDomainData(heard);
      return heard.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
    };
    do sfx.play("bw_coin");
    while ((await listen()) < 0.01);
    while ((await listen()) > 0);
    await context.suspend();
    for (let i = 0; i < 100; i++) sfx.play("bw_coin");
    await context.resume();
    let most = 0;
    for (let i = 0; i < 10; i++) most = Math.max(most, await listen());
    return most;
  });
  expect(loudest).toBe(0);
});
