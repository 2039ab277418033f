// Checks that each level shows only the touch controls that it uses, and that a finger can turn the camera.
import type { Browser, CDPSession, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { openBrowser } from "./browser";
import { hasArrived, openGame, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

async function openByTouch(
  level: string,
  [width, height] = [844, 390],
  controls = ".touch:not(.hidden)",
): Promise<{ page: Page; drag: (...xs: number[]) => Promise<void> }> {
  const options = { query: `level=${level}`, width, height };
  const { page } = await openGame(browser, "PLAYGROUND_URL", options);
  await page.waitForFunction(hasArrived);
  const finger: CDPSession = await page.context().newCDPSession(page);
  const drag = async (...xs: number[]) => {
    for (const [i, x] of xs.entries()) {
      const type = i === 0 ? "touchStart" : "touchMove";
      await finger.send("Input.dispatchTouchEvent", { type, touchPoints: [{ x, y: 180 }] });
    }
    await finger.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
  };
  // The touch controls appear with the first touch.
  await drag(width / 2);
  await page.waitForSelector(controls);
  return { page, drag };
}

const TURN_BUTTONS = [".t-rot-left", ".t-rot-right"];

test("each level shows only the controls that do something in it", async () => {
  const { page } = await openByTouch("first-steps");
  const parts = [...TURN_BUTTONS, ".t-zone-turn", ".t-colors", ".t-jump", ".t-dive"];
  const shownIn = async (level: string) => {
    await page.evaluate((id) => __game!.menus.startLevel(id), level);
    await page.waitForFunction((id) => __game!.currentLevelId === id, level);
    await page.waitForFunction(hasArrived);
    await page.waitForSelector(".touch:not(.hidden)");
    const visible = await Promise.all(parts.map((part) => page.locator(part).isVisible()));
    return parts.filter((_, i) => visible[i]);
  };
  const levels = {
    "first-steps": [...TURN_BUTTONS, ".t-zone-turn", ".t-jump"],
    "turning-isles": [...TURN_BUTTONS, ".t-zone-turn", ".t-colors", ".t-jump"],
    "island-chain": [".t-colors", ".t-jump"],
    "tile-steps": [...TURN_BUTTONS, ".t-zone-turn"],
    "sea-floor": [...TURN_BUTTONS, ".t-jump", ".t-dive"],
  };
  for (const [level, shown] of Object.entries(levels)) expect(await shownIn(level), level).toEqual(shown);
});

test.each([
  [844, 390],
  [667, 300],
])(
  "in %i x %i the map and the level's own buttons cover neither each other nor the controls",
  async (...size) => {
    const { page } = await openByTouch("sea-floor", size);
    const found = await page.evaluate(() => {
      const buttons = ["Jogar", "Voltar", "Fases"].map((label) => ({ id: label, label, corner: "br" }));
      __game!.ui.setButtons(buttons, () => {});
      const all = [
        ...document.querySelectorAll<HTMLElement>(".hud-btn, .t-btn, .t-stick, .minimap, .dash-ind"),
      ];
      const shown = all
        .map((element) => ({ name: element.className, box: element.getBoundingClientRect() }))
        .filter(({ box }) => box.width > 0);
      const meet = (a: DOMRect, b: DOMRect) =>
        a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
      const pairs = shown.flatMap((a, i) =>
        shown.slice(i + 1).flatMap((b) => (meet(a.box, b.box) ? `${a.name} on ${b.name}` : [])),
      );
      return { pairs, texts: document.querySelector(".hud-buttons")!.textContent!.match(/\w+/g) };
    });
    expect(found).toEqual({ pairs: [], texts: ["Play", "Back", "Levels"] });
  },
);

test("the hero walks until the thumb leaves the stick, jumps by the button, and a swipe turns the world", async () => {
  const { page } = await openByTouch("first-steps");
  const finger = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...touchPoints: { x: number; y: number }[]) =>
    finger.send("Input.dispatchTouchEvent", { type, touchPoints });
  const held = () =>
    page.evaluate(() => ["left", "right", "jump"].filter((action) => __game!.input.touchHeld(action)));
  /** Presses a control, slides to the right, and gives what is held before and after the thumb leaves. */
  const press = async (control: string, way: number) => {
    const { height, width, x, y } = (await page.locator(control).boundingBox())!;
    const middle = { x: x + width / 2, y: y + height / 2 };
    await touch("touchStart", middle);
    await touch("touchMove", { ...middle, x: middle.x + way });
    const during = await held();
    await touch("touchEnd");
    return [during, await held()];
  };
  expect(await press(".t-zone-move", 40)).toEqual([["right"], []]);
  expect(await press(".t-jump", 1)).toEqual([["jump"], []]);
  const view = await page.evaluate(() => __game!.view.rig.view);
  // A slow way isn't a swipe, so the second place doesn't wait for the first one.
  await Promise.all([touch("touchStart", { x: 640, y: 180 }), touch("touchMove", { x: 520, y: 180 })]);
  await touch("touchEnd");
  await page.waitForFunction((before) => __game!.view.rig.view !== before, view);
});

test("a finger on the right half of the screen can turn the follow camera all the way", async () => {
  const { page, drag } = await openByTouch("sea-floor");
  const yaw = () => page.evaluate(() => __game!.cam.yaw);
  const before = await yaw();
  await drag(500, 520, 540, 560, 580, 600);
  expect(before - (await yaw())).toBeCloseTo(0.6);

  // When the phone is turned, fingers that stay on the glass lie elsewhere in the window.
  const fingers = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove", ...places: [x: number, y: number][]) =>
    fingers.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: places.map(([x, y], id) => ({ id, x, y })),
    });
  await touch("touchStart", [600, 180], [700, 180]);
  await page.setViewportSize({ width: 390, height: 844 });
  await page.waitForFunction(() => innerHeight > innerWidth);
  const turned = await yaw();
  await touch("touchMove", [210, 600], [210, 700]);
  expect(await yaw()).toBe(turned);
});

test("while one thumb holds the stick, the other one presses buttons", async () => {
  const { page } = await openByTouch("rpg-treino", [844, 390], ".rpg-joy");
  const middleOf = async (selector: string) => {
    const { height, width, x, y } = (await page.locator(selector).boundingBox())!;
    return { x: x + width / 2, y: y + height / 2 };
  };
  const fingers = await page.context().newCDPSession(page);
  const send = (type: "touchStart" | "touchEnd", ...touchPoints: { id: number; x: number; y: number }[]) =>
    fingers.send("Input.dispatchTouchEvent", { type, touchPoints });
  const stick = { id: 0, ...(await middleOf(".rpg-joy")) };
  const bag = { id: 1, ...(await middleOf('[data-act="open:inv"]')) };
  const tapBag = () => Promise.all([send("touchStart", stick, bag), send("touchEnd", bag)]);
  const disableBag = (off: boolean) =>
    page
      .locator('[data-act="open:inv"]')
      .evaluate((button, is) => button.toggleAttribute("disabled", is), off);
  const open = ".rpg-panel.right:not(.hidden)";
  await send("touchStart", stick);
  await disableBag(true);
  await tapBag();
  expect(await page.locator(open).count()).toBe(0);
  await disableBag(false);
  await tapBag();
  await page.waitForSelector(open);
  await send("touchEnd");
  await settled(page);

  // The thumb on the button may also have come first.
  await Promise.all([send("touchStart", bag), send("touchStart", bag, stick), send("touchEnd", bag)]);
  await page.waitForSelector(open, { state: "detached" });
  await send("touchEnd");
});

test.each([
  [360, 640],
  [390, 844],
  [844, 390],
  [667, 300],
])("in a window of %i x %i messages cover neither the hero nor a control", async (width, height) => {
  const { page } = await openByTouch("moth-tower", [width, height]);
  const covered = await page.evaluate(() => {
    document.documentElement.classList.add("no-anim");
    const { play, ui, view } = __game!;
    ui.toast("A jar of light, three feathers and one old key");
    ui.toast("Moth");
    ui.setHint("To walk: left side of the screen. Go to the lantern, and light it!");
    const { x, y, z } = play.rig.player;
    const camera = view.rig.activeCam;
    const seen = (up: number) => {
      const place = camera.position
        .clone()
        .set(x, y + up, z)
        .project(camera);
      return { x: ((place.x + 1) / 2) * innerWidth, y: ((1 - place.y) / 2) * innerHeight };
    };
    const [head, feet] = [seen(1.4), seen(0)];
    const controls = [...document.querySelectorAll(".t-btn, .t-stick")].map((element) => ({
      name: element.className,
      box: element.getBoundingClientRect(),
    }));
    const hero = { name: "hero", box: new DOMRect(head.x - 16, head.y, 32, feet.y - head.y) };
    const messages = [...document.querySelectorAll(".toast-item, .hint")].map((item) =>
      item.getBoundingClientRect(),
    );
    return [hero, ...controls].flatMap(({ name, box }) =>
      box.width > 0 &&
      messages.some(
        (t) => t.left < box.right && box.left < t.right && t.top < box.bottom && box.top < t.bottom,
      )
        ? [name]
        : [],
    );
  });
  expect(covered).toEqual([]);
});

test("a tap on the line that offers a talk begins it", async () => {
  const { page } = await openByTouch("plaza");
  await page.evaluate(() => {
    const girl = __game!.level.entities.find(({ def }) => def.type === "npc" && def.name === "Nina")!;
    const [x, y, z] = girl.pos;
    __game!.player().spawn([x, y, z + 1]);
  });
  await page.locator(".prompt").click();
  await page.waitForSelector(".dialog:not(.hidden)");
});

test("the level's name, the hint for turning the world and a speech box show one at a time", async () => {
  const { page } = await openByTouch("first-steps");
  const seen = await page.evaluate(() => {
    const { ui } = __game!;
    const shown = () =>
      [".hint", ".t-hint", ".dialog"].filter((part) =>
        document.querySelector(part)?.checkVisibility({ visibilityProperty: true }),
      );
    ui.setHint(null);
    const alone = shown();
    ui.setHint("First steps");
    const named = shown();
    ui.showDialog({ text: "Hello!", more: false });
    return { alone, named, talking: shown() };
  });
  expect(seen).toEqual({ alone: [".t-hint"], named: [".hint"], talking: [".dialog"] });
});
