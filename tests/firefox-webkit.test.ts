// Plays the games in Firefox and WebKit, which lay out pages differently from Chromium. In every window all buttons
// must be visible and take presses, and the game behind them must run.
import { afterAll, beforeAll, describe, expect, test } from "vitest";
import type { PirateRun } from "../src/engine/modes/pirate/rules/state";
import { ENGINES, EnginePage } from "./firefox-webkit";
import { gameAddress, hasArrived } from "./game-page";

const WINDOWS = [
  [390, 844],
  [844, 390],
  [1280, 800],
] as const;

/** One level of each mode. */
const LEVELS = [
  "tabuleiro",
  "damas",
  "ludo",
  "desafios",
  "jornada",
  "esportes",
  "vale",
  "cheese-market",
  "mill-hill",
  "midnight-pantry",
  "match3-01",
  "bubbles",
  "siege",
  "quadrinho",
  "biblia",
  "primeira-limpeza",
  "plaza",
];

interface Button {
  name: string;
  /** The middle of the button in the window. */
  x: number;
  y: number;
  inside: boolean;
  hit: boolean;
  /** True if a quick double tap on the button would enlarge the page. */
  zooms: boolean;
  /** True if Enter would press this button. */
  chosen: boolean;
}

/** Finds all buttons that the player sees, or only those with this name. */
function seenButtons(only?: string): Button[] {
  // Browsers differ in whether a measured box contains the zoom around it. This finds out.
  const probe = document.createElement("div");
  probe.style.cssText = "position: fixed; width: 10px; zoom: 2";
  document.body.append(probe);
  const isBare = probe.getBoundingClientRect().width === 10;
  probe.remove();
  const zoomAround = (element: Element | null): number =>
    element
      ? Number(getComputedStyle(element).getPropertyValue("zoom") || 1) * zoomAround(element.parentElement)
      : 1;
  const scrollerOf = (element: HTMLElement | null): HTMLElement | null => {
    if (!element) return null;
    const { clientHeight, clientWidth, scrollHeight, scrollWidth } = element;
    const isLonger = scrollHeight > clientHeight || scrollWidth > clientWidth;
    return isLonger && /auto|scroll/.test(getComputedStyle(element).overflow)
      ? element
      : scrollerOf(element.parentElement);
  };
  /** Whether a double tap enlarges the page. Each list decides for its own content what fingers can do. */
  const zooms = (element: HTMLElement | null): boolean =>
    element !== null &&
    getComputedStyle(element).touchAction === "auto" &&
    (/auto|scroll/.test(getComputedStyle(element).overflow) || zooms(element.parentElement));
  /** Scrolls the button to the middle of its list. `scrollIntoView` would also move parts of the page that a finger
   * can't scroll. */
  const scrollTo = (button: HTMLElement) => {
    const scroller = scrollerOf(button);
    if (!scroller) return;
    // A list that turns whole pages would stop at the next page.
    scroller.style.scrollSnapType = "none";
    const [list, box] = [scroller, button].map((element) => element.getBoundingClientRect());
    const scale = isBare ? 1 : zoomAround(scroller);
    scroller.scrollBy({
      left: (box!.left + box!.right - list!.left - list!.right) / 2 / scale,
      top: (box!.top + box!.bottom - list!.top - list!.bottom) / 2 / scale,
      behavior: "instant",
    });
    // The browser may skip parts of a list that aren't visible. This call makes it lay out the button at once.
    button.scrollIntoView({ block: "nearest", inline: "nearest", behavior: "instant" });
  };

  return Array.from(document.querySelectorAll<HTMLButtonElement>("button, select, input")).flatMap(
    (button) => {
      if (button.disabled || !button.checkVisibility({ visibilityProperty: true, opacityProperty: true }))
        return [];
      const name = `${button.className} ${button.textContent}`.trim();
      if (only && only !== name) return [];
      scrollTo(button);
      const box = button.getBoundingClientRect();
      const zoom = isBare ? zoomAround(button) : 1;
      const [left, right, top, bottom] = [box.left, box.right, box.top, box.bottom].map(
        (edge) => edge * zoom,
      );
      const [x, y] = [(left + right) / 2, (top + bottom) / 2];
      const hit = document.elementFromPoint(x, y);
      // Buttons that lie under an open card, or under the request to turn the phone, can't be pressed now.
      const card = hit?.closest('[role="dialog"], .rotate-hint');
      if (card && !card.contains(button)) return [];
      return {
        name,
        x,
        y,
        inside: left > -1 && top > -1 && right < innerWidth + 1 && bottom < innerHeight + 1,
        hit: button.contains(hit),
        zooms: zooms(button),
        chosen: button.matches(".k-main, .sel"),
      };
    },
  );
}

/** Gives all errors since the page has started. */
const mistakes = () => [
  ...(window as unknown as { mistakes: string[] }).mistakes,
  ...(document.getElementById("app")?.dataset.failed ?? []),
];

describe.each(ENGINES)("$name", (engine) => {
  if (!engine.here) return void test.skip("isn't on this machine", () => {});

  let page: EnginePage;
  beforeAll(async () => {
    page = await EnginePage.launch(engine);
  });
  afterAll(() => page.close());

  async function open(build: "PAGE_URL" | "PLAYGROUND_URL", query?: string): Promise<void> {
    await page.open(gameAddress(build, query) + engine.query);
    await page.run(() => {
      const all: string[] = [];
      Object.assign(window, { mistakes: all });
      addEventListener("error", ({ message }) => all.push(message));
      addEventListener("unhandledrejection", ({ reason }) => all.push(String(reason)));
      console.error = (...words) => all.push(words.join(" "));
    });
    await page.waitFor(() => globalThis.__game !== undefined);
  }

  /** Waits until new buttons take presses, and until the page has adapted to a new window. */
  async function settled(): Promise<void> {
    await page.run(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))));
    await page.waitFor(() => !document.querySelector(".fresh, .fresh-view, .faded"));
  }

  async function outOfReach(): Promise<string[]> {
    const wrong: string[] = [];
    for (const [width, height] of WINDOWS) {
      await page.resize(width, height);
      await settled();
      for (const { name, x, y, inside, hit, zooms } of await page.run(seenButtons)) {
        if (!inside || !hit || zooms)
          wrong.push(`${name} at ${Math.round(x)}, ${Math.round(y)} of ${width} x ${height}`);
      }
    }
    return wrong;
  }

  /** Presses the button with these words, or else the one that Enter would press. Gives false if there is none. */
  async function press(words?: string): Promise<boolean> {
    await settled();
    const buttons = await page.run(seenButtons);
    const wanted = buttons.find(({ name, chosen }) => (words ? name.includes(words) : chosen));
    if (!wanted) return false;
    // The search for buttons may have scrolled the list, and the screen may be closed by now.
    const [there] = await page.run(seenButtons, wanted.name);
    if (!there) return press(words);
    await page.press(there.x, there.y);
    return true;
  }

  test("the pirates sail and are heard", async () => {
    await open("PAGE_URL");
    expect(await outOfReach()).toEqual([]);
    await press("PLAY");
    await page.waitFor(hasArrived);
    expect(await outOfReach()).toEqual([]);
    await press();
    const sailed = () => {
      const { run } = __game!.slot.controller() as unknown as { run: PirateRun };
      return run.phase === "play" ? run.time : 0;
    };
    const before = await page.waitFor(sailed);
    await page.run(() => __game!.sim(1));
    expect(await page.run(sailed)).toBeGreaterThan(before + 0.9);
    expect(await outOfReach()).toEqual([]);

    const coin = await page.waitFor(() =>
      __game!.sfx.buffers
        .get("bw_coin")
        ?.getChannelData(0)
        .reduce((a, b) => Math.max(a, b)),
    );
    expect(coin).toBeGreaterThan(0.05);
    expect(await page.run(mistakes)).toEqual([]);
  });

  test.each(LEVELS)("%s can be played", async (level) => {
    await open("PLAYGROUND_URL", `level=${level}`);
    await page.waitFor(hasArrived);
    await page.run(() => {
      __game!.clock.frozen = true;
    });
    const wrong = await outOfReach();
    for (let card = 0; card < 3 && (await press()); card++) await page.run(() => __game!.sim(0.5));
    await page.run(() => __game!.sim(1));
    wrong.push(...(await outOfReach()), ...(await page.run(mistakes)));
    expect(wrong).toEqual([]);
  });

  test("a gamepad chooses verses in a window as large as a television", async () => {
    await open("PLAYGROUND_URL", "level=biblia");
    await page.waitFor(hasArrived);
    await page.resize(2240, 1320);
    await settled();
    const chosen = await page.run(() => {
      __game!.clock.frozen = true;
      for (const way of ["[data-tab=read]", "[data-book='18']", "[data-open='18:23:1']"])
        document.querySelector<HTMLElement>(way)!.click();
      for (let presses = 0; presses < 3; presses++) __game!.sim(1 / 60, [], ["PadDown"]);
      return document.querySelector<HTMLElement>(".bf-app .sel")?.dataset.v;
    });
    expect(chosen).toBe("2");
  });
});
