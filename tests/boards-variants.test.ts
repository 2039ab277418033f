// Plays checkers, ludo and the mate puzzles as a player would.
import { readFileSync } from "node:fs";
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { CheckersMatch } from "../src/engine/modes/boards/checkers/checkers-match";
import type { PuzzlesScene } from "../src/engine/modes/boards/puzzles/puzzles-scene";
import { CheckersBoard, landingOf } from "../src/engine/modes/boards/rules/checkers";
import type { LudoState } from "../src/engine/modes/boards/rules/ludo";
import { type ChessPuzzle, isMate } from "../src/engine/modes/boards/rules/puzzles";
import { VariantBoard } from "../src/engine/modes/boards/rules/variant";
import { earned, pressSquares } from "./boards-page";
import { openBrowser } from "./browser";
import { holdTime, openGame, pass, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const SMALL = { width: 700, height: 420 };

/** Opens a level at its first card. From then on, time passes only when the test lets it. */
async function open(level: string, stored: Readonly<Record<string, string>> = {}) {
  const game = await openGame(browser, "PLAYGROUND_URL", { query: `level=${level}`, stored, ...SMALL });
  await game.page.waitForSelector(".chess-setup");
  await holdTime(game.page);
  return game;
}

const press = (page: Page, button: string) =>
  page.locator(button).filter({ visible: true }).first().dispatchEvent("click");
const playing = (page: Page) =>
  page.waitForFunction(() => (__game!.slot.controller() as CheckersMatch).scene.phase === "play");
const stats = async (page: Page) =>
  JSON.parse((await page.evaluate(() => localStorage.getItem("playground.boardgames.stats")))!);

test("in checkers the machine answers, a move can be taken back, and giving up is a loss", async () => {
  const { page, errors } = await open("damas");
  await press(page, '[data-v="easy"]');
  await press(page, '[data-a="start"]');
  await playing(page);
  await pass(page, 2);
  const notes = () => page.locator(".chess-moves").evaluate((list) => list.textContent!.trim());
  const serialized = await page.evaluate(() =>
    (__game!.slot.controller() as CheckersMatch).board.serialize(),
  );
  const first = CheckersBoard.from(serialized).legal()[0];
  await pressSquares(page, first.from, landingOf(first));
  await pass(page, 2);
  await page.waitForFunction(() =>
    /^1\. \S+ \S+/.test(document.querySelector(".chess-moves")!.textContent!.trim()),
  );
  await pass(page, 3);
  await press(page, '.chess-tools [data-a="undo"]');
  expect(await notes()).toBe("");
  await press(page, '.chess-tools [data-a="resign"]');
  await press(page, '.chess-confirm [data-a="y"]');
  await pass(page, 2);
  expect(await page.locator(".chess-result").innerText()).toContain("Computer (Easy) won!");
  expect(await stats(page)).toEqual({ checkers: { played: 1, wins: 0, losses: 1, draws: 0 } });

  /** Begins another match, and takes the last two pieces in one move. */
  const win = async () => {
    await press(page, '[data-a="rematch"]');
    await playing(page);
    await page.evaluate(() => {
      const match = __game!.slot.controller() as CheckersMatch;
      const { b, turn } = match.board;
      b.fill(0);
      b[18] = turn;
      b[27] = b[45] = -turn;
      const inside = match as unknown as { sides: { human: number }; syncPieces(): void; nextTurn(): void };
      inside.sides.human = turn;
      inside.syncPieces();
      inside.nextTurn();
    });
    await pass(page, 2);
    expect(await notes()).toBe("");
    await pressSquares(page, 18, 54);
    return earned(page);
  };
  expect(await win()).toMatchObject({
    counters: { checkers_games: 2, checkers_wins: 1, checkers_win_easy: 1, checkers_multi: 2 },
    games: { checkers: { played: 2, wins: 1 } },
    levels: { damas: { done: true } },
  });
  expect(await page.locator('.chess-tools [data-a="resign"]').isDisabled()).toBe(true);
  await pass(page, 5);
  expect(await page.locator(".chess-result").innerText()).toMatch(/won!/);

  // A player who leaves while his last piece still moves has won. He doesn't see the result on the way out.
  const won = await win();
  expect(won.counters.checkers_wins).toBe(2);
  await page.evaluate(() => __game!.slot.controller()!.leave!());
  await pass(page, 4);
  expect(await earned(page)).toEqual(won);
  expect(await page.locator(".chess-result").count()).toBe(0);

  // "Restart" in a pause begins a match without the setup card, both after a match and during one.
  for (let time = 0; time < 2; time++) {
    const last = await page.evaluateHandle(() => {
      const { board } = __game!.slot.controller() as CheckersMatch;
      __game!.menus.pause();
      __game!.menus.restart("retry");
      return board;
    });
    await page.waitForFunction(
      (before) => (__game!.slot.controller() as CheckersMatch).board !== before && !__game!.change.busy,
      last,
    );
    await pass(page, 0.1);
    const phase = await page.evaluate(() => (__game!.slot.controller() as CheckersMatch).scene.phase);
    expect(phase).toBe("play");
  }
  expect(errors).toEqual([]);
});

test("keys reach the button below the board that takes a move back, and a quick second press of it doesn't count", async () => {
  const { page, errors } = await open("damas", {
    "playground.checkers.settings": JSON.stringify({ mode: "2p" }),
    "playground.boardgames.prefs": JSON.stringify({ turnCamera: false }),
  });
  await press(page, '[data-a="start"]');
  await playing(page);
  const notes = () => page.evaluate(() => (__game!.slot.controller() as CheckersMatch).board.history.length);
  const play = async () => {
    const legal = await page.evaluate(() => {
      const { board } = __game!.slot.controller() as CheckersMatch;
      return { from: board.legal()[0].from, path: board.legal()[0].path };
    });
    await pass(page, 3);
    await pressSquares(page, legal.from, legal.path.at(-1)!);
    await pass(page, 3);
  };
  // Buttons that have just appeared ignore presses.
  const settled = () => page.waitForFunction(() => !document.querySelector(".chess-tools .fresh"));
  for (let i = 0; i < 3; i++) await play();
  expect(await notes()).toBe(3);
  const key = (code: string) => page.evaluate((name) => void __game!.sim(0.05, [], [name]), code);
  // The cursor goes down from the fourth rank, over the edge of the board to its buttons, and past three of them.
  for (let i = 0; i < 5; i++) await key("ArrowDown");
  for (let i = 0; i < 3; i++) await key("ArrowRight");
  await settled();
  await key("Enter");
  expect(await notes()).toBe(2);

  await settled();
  await page.locator('.chess-tools [data-a="undo"]').dblclick();
  expect(await notes()).toBe(1);
  expect(errors).toEqual([]);
});

test("a fingertip that lands just above a figure's head still chooses it", async () => {
  const { page } = await open("damas");
  await press(page, '[data-a="start"]');
  await playing(page);
  await pass(page, 2);
  const finger = await page.context().newCDPSession(page);
  const tap = async (x: number, y: number) => {
    await finger.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [{ x, y }] });
    await finger.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
  };
  // The first touch tells the game that the player uses a finger.
  await tap(2, 200);
  const { from, x, y } = await page.evaluate(async () => {
    for (let frame = 0; frame < 3; frame++) {
      __game!.clock.setFrozen(true);
      await new Promise(requestAnimationFrame);
    }
    const { board, pieces } = __game!.slot.controller() as CheckersMatch;
    const from = board.legal()[0].from;
    const { height, pickMesh, root, top } = pieces.at(from)!;
    const camera = __game!.view.rig.activeCam;
    const up = camera.up.clone().applyQuaternion(camera.quaternion);
    const head = root.position
      .clone()
      .add(pickMesh.position)
      .addScaledVector(up, height * top)
      .project(camera);
    return { from, x: ((head.x + 1) / 2) * innerWidth, y: ((1 - head.y) / 2) * innerHeight - 5 };
  });
  await tap(x, y);
  const chosen = await page.evaluate(() => {
    const match = __game!.slot.controller() as unknown as { choice: { selected: number } };
    return match.choice.selected;
  });
  expect(chosen).toBe(from);
});

test("four machines play ludo to the end; a person's keys move the mouse that is meant, and his win counts at once", async () => {
  const { page, errors } = await open("ludo", {
    "playground.ludo.settings": JSON.stringify({ seats: ["ai", "ai", "ai", "ai"] }),
    "playground.boardgames.prefs": JSON.stringify({ speed: "turbo" }),
  });
  await press(page, '[data-a="start"]');
  await playing(page);
  // Nothing is drawn, since whole matches would take minutes otherwise.
  await page.evaluate(() => {
    const match = __game!.slot.controller()!;
    const ui = document.querySelector<HTMLElement>(".ui")!;
    ui.style.display = "none";
    for (let i = 0; i < 40_000 && !document.querySelector(".chess-result"); i++) {
      match.update!(0.3);
      match.updateVisual!(0.3, true, false);
    }
    ui.style.display = "";
  });
  expect(await page.locator(".chess-result").innerText()).toMatch(/Computer \w+ won!/i);
  expect(await page.locator(".bg-places tr").allInnerTexts()).toHaveLength(4);
  expect(await stats(page)).toMatchObject({ ludo: { played: 1, wins: 0 } });

  await press(page, '[data-a="new"]');
  for (const [seat, player] of ["human", "ai", "off", "off"].entries())
    await press(page, `[data-name="seat${seat}"] [data-v="${player}"]`);
  await press(page, '[data-a="start"]');
  await playing(page);
  /** Puts up the mice of the person, whose turn it is. */
  const place = (...mice: number[]) =>
    page.evaluate((pos) => {
      // Every die shows 3.
      Math.random = () => 0.4;
      const { st } = __game!.slot.controller() as unknown as { st: LudoState };
      st.pos[0].splice(0, 4, ...pos);
    }, mice);
  const mice = () =>
    page.evaluate(() => (__game!.slot.controller() as unknown as { st: LudoState }).st.pos[0]);
  await place(5, 8, -1, -1);
  await pass(page, 1, "Enter");
  // The first mouse would land where the second one stands.
  await pass(page, 0.05, "ArrowRight");
  await pass(page, 0.05, "Enter");
  expect(await mice()).toEqual([5, 11, -1, -1]);

  // A die that still rolls when the match begins anew means nothing in the new one.
  const restart = () => page.evaluate(() => __game!.slot.controller()!.pauseWay!.run());
  await restart();
  await pass(page, 0.1, "Enter");
  await restart();
  await pass(page, 1);
  expect(await page.locator(".chess-status").textContent()).toContain("roll the die");

  await place(56, 56, 56, 53);
  await pass(page, 1.2, "Enter");
  // The last mouse is on its way home.
  const won = await earned(page);
  expect(won).toMatchObject({
    counters: { ludo_games: 1, ludo_wins: 1 },
    games: { ludo: { played: 2, wins: 1 } },
    levels: { ludo: { done: true } },
  });
  expect(await page.locator(".chess-result").count()).toBe(0);
  await pass(page, 4);
  expect(await page.locator(".chess-result").innerText()).toContain("won!");
  expect(await earned(page)).toEqual(won);

  // A player who leaves while his last mouse still walks doesn't see the result on the way out.
  await press(page, '[data-a="rematch"]');
  await playing(page);
  await place(56, 56, 56, 53);
  await pass(page, 1.2, "Enter");
  await page.evaluate(() => __game!.slot.controller()!.leave!());
  await pass(page, 4);
  expect((await earned(page)).counters.ludo_wins).toBe(2);
  expect(await page.locator(".chess-result").count()).toBe(0);
  expect(errors).toEqual([]);
});

test("ludo's board lies straight for each of four people", async () => {
  const { page, errors } = await open("ludo", {
    "playground.ludo.settings": JSON.stringify({ seats: ["human", "human", "human", "human"] }),
  });
  // Nobody plays alone. The warning goes as soon as there are enough players.
  const seat = async (who: string) => {
    for (const n of [1, 2, 3]) await press(page, `[data-name="seat${n}"] [data-v="${who}"]`);
  };
  const warned = () => page.locator(".bg-warn").isVisible();
  await seat("off");
  await press(page, '[data-a="start"]');
  expect(await warned()).toBe(true);
  await seat("human");
  expect(await warned()).toBe(false);
  await press(page, '[data-a="start"]');
  await playing(page);
  // Every die shows 3, with which no mouse can start, so the turn passes on.
  await page.evaluate(() => {
    Math.random = () => 0.4;
  });
  // The keys go to the button that rolls. After a roll they are back on the board, where Enter rolls, too.
  await pass(page, 0.05, "ArrowDown");
  expect(await page.locator("button.sel").getAttribute("data-a")).toBe("roll");
  await settled(page);
  const turns: number[] = [];
  for (let seat = 0; seat < 4; seat++) {
    turns.push(
      await page.evaluate(() => {
        const { yawWant } = (__game!.slot.controller() as CheckersMatch).scene.camera;
        return yawWant / (Math.PI / 2);
      }),
    );
    await pass(page, 2, "Enter");
  }
  for (const turn of turns) expect(turn).toBeCloseTo(Math.round(turn));
  expect(new Set(turns.map((turn) => (Math.round(turn) + 4) % 4)).size).toBe(4);
  // The die beside the button rolls, too, from a turn's first moment.
  await page.click(".bg-die", { force: true });
  await pass(page, 0.05);
  expect(await page.locator("button.roll").isDisabled()).toBe(true);
  expect(errors).toEqual([]);
});

test("the puzzle of the day can be solved after a wrong move and after midnight, and adds a day to the row", async () => {
  const yesterday = new Date(Date.now() - 86_400_000).toISOString().slice(0, 10);
  const { page, errors } = await open("desafios", {
    "playground.puzzles.daily": JSON.stringify({ last: yesterday, streak: 4, best: 4 }),
  });
  await press(page, '[data-a="daily"]');
  await playing(page);
  await pass(page, 2);
  const hinted = () =>
    page.evaluate(() => {
      const { board, choice } = (__game!.slot.controller() as PuzzlesScene).view;
      return { selected: choice.selected, board: board.serialize() };
    });
  const key = await page.evaluate(() => (__game!.slot.controller() as PuzzlesScene).task!.puzzle.key);
  const square = (name: string) => "abcdefgh".indexOf(name[0]) + 8 * (Number(name[1]) - 1);
  const legal = VariantBoard.from((await hinted()).board).legal();
  const wrong = legal.find(({ from, captured }) => from !== square(key) && !captured)!;
  await pressSquares(page, wrong.from, wrong.to);
  await pass(page, 4);

  await press(page, '[data-a="hint"]');
  expect((await hinted()).selected).toBe(square(key));
  await pressSquares(page, square(key.slice(2)));
  await pass(page, 3);
  await page.waitForFunction(() => {
    __game!.sim(0.5, [], []);
    return /Give checkmate/.test(document.querySelector(".puzzle-task")!.textContent!);
  });
  // Midnight passes before the last move. The puzzle still counts for the day on which it was opened.
  const moveClock = (days: number) =>
    page.evaluate((time) => {
      const now = Date.now() + time;
      Date.now = () => now;
    }, days * 86_400_000);
  await moveClock(1);
  const after = VariantBoard.from((await hinted()).board);
  const mate = after.legal().find((each) => isMate(after, each))!;
  await pressSquares(page, mate.from, mate.to);
  const solved = await earned(page);
  expect([solved.daily.streak, solved.counters.puzzles_streak]).toEqual([5, 5]);
  await pass(page, 5);
  expect(await earned(page)).toEqual(solved);
  expect(await page.locator(".chess-result").innerText()).toMatch(/Solved in 2 tries[\s\S]*5 days in a row/);
  await press(page, '.chess-result [data-a="list"]');
  // The list may stay open while the day changes.
  const offer = () => page.locator(".bg-daily").innerText();
  expect(await offer()).toMatch(/Play/);
  await moveClock(-1);
  await pass(page, 0.5);
  expect(await offer()).toMatch(/Solved/);
  await moveClock(1);
  await pass(page, 0.5);
  expect(await offer()).toMatch(/Play/);
  expect(errors).toEqual([]);
});

test("after the last mate in 1 a card says so, the level counts as won, and a button leads to the mates in 2", async () => {
  const file = readFileSync(new URL("../games/playground/design/puzzles.json", import.meta.url), "utf8");
  const { puzzles }: { puzzles: ChessPuzzle[] } = JSON.parse(file);
  const [last, ...others] = puzzles.filter(({ mate }) => mate === 1).map(({ id }) => id);
  const { page, errors } = await open("desafios", { "playground.puzzles.solved": JSON.stringify(others) });
  await press(page, `[data-a="${last}"]`);
  await playing(page);
  await pass(page, 2);
  const serialized = await page.evaluate(() =>
    (__game!.slot.controller() as PuzzlesScene).view.board.serialize(),
  );
  const board = VariantBoard.from(serialized);
  const mate = board.legal().find((each) => isMate(board, each))!;
  await pressSquares(page, mate.from, mate.to);
  expect(await page.evaluate(() => __game!.progress.level("desafios").done)).toBe(true);
  await pass(page, 5);
  expect(await page.locator(".chess-result").innerText()).toMatch(
    /Every mate in 1 solved![\s\S]*60\/60\s+Mate in 2\s+0\/120/,
  );
  await press(page, '.chess-result [data-a="next"]');
  await page.waitForFunction(() => /Mate in 2/.test(document.querySelector(".puzzle-task")!.textContent!));
  expect(errors).toEqual([]);
});
