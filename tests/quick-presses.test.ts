// Checks that players who press twice without thinking lose nothing. Every button of the cards that sell or erase is
// pressed twice in a tenth of a second, by pointer and by keys.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { openBrowser } from "./browser";
import { holdTime, openGame, pass, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

type Stored = Readonly<Record<string, string | undefined>>;

interface Case {
  readonly card: string;
  readonly level: string;
  readonly stored: Readonly<Record<string, unknown>>;
  /** The buttons that lead to the card, from wherever the player is. */
  readonly way?: string;
  /** The name of a character who opens the card when the player talks to him. */
  readonly seller?: string;
  readonly buttons: string;
  /** Gives how many things the player has of those that are sold or erased. */
  readonly owned: (stored: Stored) => number;
  /** The most things that two presses may buy. */
  readonly sells: 0 | 1;
}

const read = (stored: Stored, key: string) => JSON.parse(stored[`playground.${key}`] ?? "null");
const sum = (amounts: object) =>
  Object.values(amounts).reduce((all: number, one: number) => all + one, 0) as number;
/** The wares of the journey's shop: four soldiers and a trap. */
const WARES = [1, 2, 3, 4, 0].map((type) =>
  type > 0 ? { kind: "unit", type, price: 9 } : { kind: "trick", id: "trap", price: 9 },
);
const match = { date: 1, light: "A", dark: "B", winner: 1, time: 60, moves: 20 };

const CASES: readonly Case[] = [
  {
    card: "the siege's smith",
    level: "siege",
    stored: { keepstone: { gold: 5000, owned: { ponte: 1 } } },
    way: '.kp-bar [data-act="shop"]',
    buttons: ".k-card .kp-buy",
    owned: (stored) => sum(read(stored, "keepstone").owned),
    sells: 1,
  },
  {
    card: "the journey's shop",
    level: "jornada",
    stored: {
      "journey.run": { stop: 3, crumbs: 900, hearts: 1, army: [{ id: 1, type: 6 }], shop: WARES },
    },
    way: '[data-a="continue"], [data-a="shop"]',
    buttons: ".jr-offer:not(:disabled)",
    owned: (stored) => WARES.length - read(stored, "journey.run").shop.length,
    sells: 1,
  },
  {
    card: "the shipyard",
    level: "pirate-run",
    stored: { "pirate.save": { coins: 50000, buoys: 1, up: { dmg: 1 } } },
    way: '.k-card [data-act="shop"]',
    buttons: '.k-card [data-act^="buy-"]',
    owned: (stored) => read(stored, "pirate.save").buoys + sum(read(stored, "pirate.save").up),
    sells: 1,
  },
  {
    card: "the square's shop",
    level: "plaza",
    stored: { "hub-plaza": { items: { moeda: 500, vida: 1 } } },
    seller: "Grande Castor Andante",
    buttons: ".pw-card button:not(:disabled)",
    owned: (stored) => {
      const { moeda, ...powers } = read(stored, "hub-plaza").items;
      return sum(powers);
    },
    sells: 1,
  },
  {
    card: "the chess ranking",
    level: "tabuleiro",
    stored: { "chess.matches": [match, match] },
    way: '[data-a="ranking"]',
    buttons: ".chess-ranking button:not([data-a=back])",
    owned: (stored) => read(stored, "chess.matches")?.length ?? 0,
    sells: 0,
  },
  {
    card: "the heroes",
    level: "vale",
    stored: {
      "rpg.heroes": ["a", "b"].map((id) => ({ id, name: id, cls: "cavaleiro", last: 1, created: 1 })),
    },
    way: '[data-act="keep"]',
    buttons: '.rpg-screen :is([data-act="del"], [data-act^="hero:"])',
    owned: (stored) => read(stored, "rpg.heroes").length,
    sells: 0,
  },
];

const talkTo = (page: Page, name: string) =>
  page.evaluate((who) => {
    const [x, y, z] = __game!.level.entities.find(({ def }) => def.name === who)!.pos;
    __game!.player().spawn([x, y, z + 1]);
    __game!.sim(0.1, [], ["KeyF"]);
  }, name);

/** Presses a button, and at once again whatever is in its place then. */
const pressTwice = (page: Page, buttons: string, index: number, by: string) =>
  page.evaluate(
    async ([selector, place, device]) => {
      const button = document.querySelectorAll<HTMLElement>(selector)[place];
      button.scrollIntoView({ block: "nearest" });
      button.focus();
      const { x, y, width, height } = button.getBoundingClientRect();
      // Both events are made before the first press. Their times are close together, even if the machine draws slowly
      // between them.
      const keys = [1, 2].map(() => new KeyboardEvent("keydown", { code: "Enter" }));
      for (const key of keys) {
        if (device === "keys") {
          window.dispatchEvent(key);
          __game!.sim(0.02, [], ["Enter"]);
          window.dispatchEvent(new KeyboardEvent("keyup", { code: "Enter" }));
        } else {
          const hit = document.elementFromPoint(x + width / 2, y + height / 2);
          hit?.dispatchEvent(new MouseEvent("click", { bubbles: true }));
          await new Promise((done) => setTimeout(done, 100));
        }
      }
      __game!.sim(0.02);
    },
    [buttons, index, by] as const,
  );

test.each(CASES)("$card", async ({ buttons, level, owned, sells, seller, stored, way }) => {
  const entries = Object.entries(stored).map(([key, value]) => [`playground.${key}`, JSON.stringify(value)]);
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: `level=${level}`,
    stored: Object.fromEntries(entries) as Record<string, string>,
    width: 700,
    height: 420,
  });
  const open = async () => {
    while (!(await page.locator(buttons).first().isVisible())) {
      const next = way && page.locator(way).filter({ visible: true }).first();
      if (next && (await next.isVisible())) await next.dispatchEvent("click");
      else if (seller) await talkTo(page, seller);
      // In places without a card, such as the journey's map, Enter leads on.
      else await pass(page, 0.2, "Enter");
    }
    await settled(page);
  };
  const holdings = async () =>
    owned(
      await page.evaluate(() => {
        // Some modes store their progress only when the page closes.
        window.dispatchEvent(new Event("pagehide"));
        return { ...localStorage } as Record<string, string>;
      }),
    );
  const found: string[] = [];
  let changed = 0;
  for (const by of ["pointer", "keys"]) {
    // A question that was opened by pointer could also be confirmed by keys. The reload closes it.
    if (by === "keys" && sells === 0) await page.reload();
    await holdTime(page);
    await open();
    for (let i = 0; i < (await page.locator(buttons).count()); i++) {
      const before = await holdings();
      await pressTwice(page, buttons, i, by);
      const gain = (await holdings()) - before;
      changed += gain;
      if (gain < 0 || gain > sells) found.push(`${by}, button ${i}: ${gain}`);
      await open();
    }
  }
  expect(found).toEqual([]);
  // At least one press must have bought something.
  if (sells > 0) expect(changed).toBeGreaterThan(0);
  expect(errors).toEqual([]);
});

test("a quick second press doesn't reach the map behind a card that was just closed", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=siege",
    stored: { "playground.keepstone": '{"unlocked":12}' },
    width: 1280,
    height: 800,
  });
  await holdTime(page);
  await page.locator('.kp-bar [data-act="shop"]').dispatchEvent("click");
  await settled(page);
  const { x, y, width, height } = (await page.locator(".k-card .k-link").boundingBox())!;
  /** Taps the button that closes the shop. A castle of the map lies behind it. */
  const press = (times: number) =>
    page.evaluate(
      ([clientX, clientY, count]) => {
        const at = { bubbles: true, clientX, clientY, pointerId: 1, detail: 1 };
        const types = Array.from({ length: count }, () => ["pointerdown", "pointerup", "click"]).flat();
        for (const event of types.map((type) => new PointerEvent(type, at))) {
          document.elementFromPoint(clientX, clientY)!.dispatchEvent(event);
        }
        __game!.sim(0.05);
      },
      [x + width / 2, y + height / 2, times] as const,
    );
  const cards = page.locator(".k-card:not(.hidden)");
  await press(2);
  expect(await cards.count()).toBe(0);
  await settled(page);
  await press(1);
  expect(await cards.count()).toBe(1);
  expect(errors).toEqual([]);
});
