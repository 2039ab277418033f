// Checks the drawn picture pixel by pixel.
import type { Browser } from "playwright-core";
import { afterAll, beforeAll, expect, onTestFinished, test } from "vitest";
import type { DentalMirror } from "../src/engine/modes/dental/mirror/mirror";
import type { Mouth } from "../src/engine/modes/dental/mouth/mouth";
import type { PirateRun } from "../src/engine/modes/pirate/rules/state";
import { openBrowser } from "./browser";
import { hasArrived, holdTime, openGame } from "./game-page";

let browser: Browser;

beforeAll(async () => {
  browser = await openBrowser();
});

afterAll(() => browser?.close());

test("game pixels are equal squares, colours are shown as named, and the picture returns after the graphics were lost", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    draws: true,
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

    /** Must run directly after drawing, since the browser clears the picture when it has shown it. */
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
          const corner = screen[(y - (y % pixelScale)) * width + x - (x % pixelScale)];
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

    function pictureFrom(x: number): Uint32Array {
      rig.camera.position.x = x;
      pipeline.drawPixels(rig.camera);
      return readScreen();
    }
    const { x } = rig.camera.position;
    const [here, beside] = [pictureFrom(x), pictureFrom(x + 5)];
    const share = here.filter((colour, i) => colour !== beside[i]).length / here.length;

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
    return {
      pixelScale,
      before,
      after,
      share,
      plain,
      dark: colourOf("#303030")[0],
      light: colourOf("#e6e6e6")[0],
    };
  });
  const whole = { torn: 0, colourful: true };
  expect(shown).toMatchObject({ pixelScale: 3, before: whole, after: whole, plain: [0x33, 0x66, 0xaa] });
  // The picture changes when the camera moves.
  expect(shown.share).toBeGreaterThan(0.2);
  // Even the strongest effects leave details in shadows and in bright sand.
  expect(shown.dark).toBeGreaterThan(30);
  expect(shown.light).toBeLessThan(255);
  expect(errors).toEqual([]);
});

test.each(["village", "primeira-limpeza"])(
  "the picture of '%s' has one pixel for each of the screen's, even with a density of 1.25",
  async (level) => {
    const { page } = await openGame(browser, "PLAYGROUND_URL", {
      draws: true,
      query: `level=${level}`,
      width: 1536,
      height: 864,
      density: 1.25,
    });
    await page.waitForFunction(hasArrived);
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
  },
);

test("a graphics card without light brighter than white still shows a patient in full light, and the smile in the mirror", async () => {
  const context = await browser.newContext({ viewport: { width: 640, height: 400 } });
  onTestFinished(() => context.close());
  await context.addInitScript(() => {
    const { prototype } = WebGL2RenderingContext;
    prototype.getExtension = new Proxy(prototype.getExtension, {
      apply: (real, gl, [name]) =>
        name.startsWith("EXT_color_buffer") ? null : Reflect.apply(real, gl, [name]),
    });
  });
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    draws: true,
    query: "level=primeira-limpeza",
    stored: { "playground.graphics": "real|" },
    beside: await context.newPage(),
  });
  await holdTime(page);
  const reds = await page.evaluate(() => {
    const { mirror, mouth } = __game!.extension.current() as unknown as {
      mirror: DentalMirror;
      mouth: Mouth;
    };
    mirror.showSmile(mouth);
    __game!.loop.frame(1 / 60);
    const gl = __game!.view.pipeline.renderer.getContext();
    const round = document.querySelector(".mirror-pip")!.getBoundingClientRect();
    const places = [
      [320, 300],
      [round.x + round.width / 2, round.y + 0.8 * round.height],
    ];
    return places.map(([x, y]) => {
      const pixel = new Uint8Array(4);
      gl.readPixels(x, 400 - y, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
      return pixel[0];
    });
  });
  for (const red of reds) expect(red).toBeGreaterThan(160);
  expect(errors).toEqual([]);
});

test("cannon balls stand out against water, sand and haze, by day and at sunset", async () => {
  const { page } = await openGame(browser, "PAGE_URL", { draws: true, query: "level=jogo" });
  await page.waitForFunction(hasArrived);
  const contrasts = await page.evaluate(() => {
    const game = __game!;
    game.clock.frozen = true;
    const mode = game.slot.controller()!;
    const { run } = mode as unknown as { run: PirateRun };
    const { renderer } = game.view.pipeline;
    const gl = renderer.getContext();
    const { width, height } = renderer.domElement;
    // The shadow of a ball must not count as a part of it.
    mode.root.traverse((part) => {
      if ("isLight" in part) part.castShadow = false;
    });
    const island = run.things.find(({ kind }) => kind === "deco")!;

    function picture(): Uint8Array {
      mode.updateVisual(0, true, false);
      game.view.render(0);
      const bytes = new Uint8Array(width * height * 4);
      gl.readPixels(0, 0, width, height, gl.RGBA, gl.UNSIGNED_BYTE, bytes);
      return bytes;
    }

    function brightness(bytes: Uint8Array, pixel: number): number {
      const [r, g, b] = [0, 1, 2].map((part) => (bytes[4 * pixel + part] / 255) ** 2.2);
      return 0.2126 * r + 0.7152 * g + 0.0722 * b;
    }

    /** Gives for each ball the contrast to the picture behind it that a third of its pixels reach. These are mostly
     * the pixels of its rim. */
    function measure(kind: "shot" | "eshot"): number[] {
      const places = [-50, -36, -24, -12, 0, 12].flatMap((z) => [-5, 0, 5].map((x) => ({ x, z })));
      const balls = [...places, { x: 0, z: -25 }].map(({ x, z }, i) => ({
        ...island,
        id: 1e6 + i,
        kind,
        model: "cannonBall",
        x,
        z,
        yaw: 0,
        size: kind === "shot" ? 0.6 : 0.7,
      }));
      // The last ball flies over the island's beach.
      island.x = 0.85 * island.size;
      island.z = -25;
      const { length } = run.things;
      const behind = picture();
      run.things.push(...balls);
      const before = picture();
      run.things.length = length;
      const place = mode.root.position.clone();
      return balls.flatMap(({ x, z, size }) => {
        place.set(x, 1.2 + size / 2, z).project(mode.cam3d!);
        const column = Math.round(((place.x + 1) / 2) * width);
        const row = Math.round(((place.y + 1) / 2) * height);
        const found: number[] = [];
        for (let dy = -12; dy <= 12; dy++) {
          for (let dx = -12; dx <= 12; dx++) {
            const pixel = (row + dy) * width + column + dx;
            const [a, b] = [brightness(before, pixel) + 0.05, brightness(behind, pixel) + 0.05];
            if (Math.abs(a - b) > 0.01) found.push(Math.max(a / b, b / a));
          }
        }
        return found.length > 0 ? found.sort((a, b) => a - b)[Math.floor((2 * found.length) / 3)] : [];
      });
    }

    return [0, 0.5, 1].flatMap((sunset) => {
      run.bossBlend = sunset;
      // The camera needs some time to get to its place.
      for (let i = 0; i < 100; i++) mode.updateVisual(0.05, true, false);
      return [measure("shot"), measure("eshot")];
    });
  });
  for (const balls of contrasts) {
    const middle = balls.sort((a, b) => a - b)[balls.length >> 1];
    expect(middle).toBeGreaterThan(2);
    // The sea differs each time, and one ball may lie on foam. Without a rim, the next worst has a contrast of 1.8 at
    // most.
    expect(balls[1]).toBeGreaterThan(2);
  }
});
