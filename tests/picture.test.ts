import type { Browser } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { openBrowser } from "./browser";
import { openGame } from "./game-page";

let browser: Browser;

beforeAll(async () => {
  browser = await openBrowser();
});

afterAll(() => browser?.close());

test("game pixels are squares of equal size, colours arrive as they were named, and a lost context comes back", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=village",
    width: 1920,
    height: 1080,
  });
  const shown = await page.evaluate(async () => {
    const game = globalThis.__game!;
    game.clock.frozen = true;
    const { pipeline, rig } = game.view;
    const { renderer, scene, pixelScale } = pipeline;
    const gl = renderer.getContext();
    const { width, height } = renderer.domElement;

    /** Must be read in the same breath: the browser clears the picture when it has shown it. */
    function readScreen(): Uint32Array {
      const bytes = new Uint8Array(width * height * 4);
      gl.readPixels(0, 0, width, height, gl.RGBA, gl.UNSIGNED_BYTE, bytes);
      return new Uint32Array(bytes.buffer);
    }

    function countPixels() {
      game.view.render(0);
      const screen = readScreen();
      const colours = new Set<number>();
      let torn = 0;
      for (let y = 0; y < height; y++) {
        for (let x = 0; x < width; x++) {
          const corner = screen[(y - (y % pixelScale)) * width + x - (x % pixelScale)]!;
          if (screen[y * width + x] !== corner) torn++;
          colours.add(corner);
        }
      }
      return { torn, colourful: colours.size > 200 };
    }

    const before = countPixels();
    const lose = gl.getExtension("WEBGL_lose_context")!;
    lose.loseContext();
    await new Promise((done) => setTimeout(done, 100));
    const restored = new Promise((done) =>
      renderer.domElement.addEventListener("webglcontextrestored", done, { once: true }),
    );
    lose.restoreContext();
    await restored;
    const after = countPixels();

    const { uniforms } = pipeline.picture;
    uniforms.sat.value = 1;
    uniforms.vig.value = 0;
    game.level.levelRoot.visible = false;
    game.view.environment.bg!.sky.visible = false;

    function colourOf(background: string): number[] {
      scene.background = scene.fog!.color.clone().set(background);
      pipeline.drawPixels(rig.camera);
      return [...new Uint8Array(readScreen().buffer, 0, 3)];
    }

    const plain = colourOf("#3366aa");
    uniforms.bloom.value = 0.55;
    uniforms.contrast.value = 1.08;
    return { pixelScale, before, after, plain, dark: colourOf("#303030")[0], light: colourOf("#e6e6e6")[0] };
  });
  const whole = { torn: 0, colourful: true };
  expect(shown).toMatchObject({ pixelScale: 3, before: whole, after: whole, plain: [0x33, 0x66, 0xaa] });
  // The strongest moods leave something to see in shadows and in bright sand.
  expect(shown.dark).toBeGreaterThan(30);
  expect(shown.light).toBeLessThan(255);
  expect(errors).toEqual([]);
});

test("where the screen's pixels are no whole part of the page's, the picture still has one for each", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=village",
    width: 1536,
    height: 864,
    density: 1.25,
  });
  const picture = await page.evaluate(() => {
    const { view } = globalThis.__game!;
    view.render(0);
    const { pixelScale, renderer } = view.pipeline;
    const canvas = renderer.domElement;
    const { width, height } = canvas.getBoundingClientRect();
    const shown = [width * devicePixelRatio, height * devicePixelRatio];
    return { pixelScale, drawn: [canvas.width, canvas.height], shown };
  });
  expect(picture).toEqual({ pixelScale: 3, drawn: [1920, 1080], shown: [1920, 1080] });
});
