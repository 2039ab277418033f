// Plays the board games as a player would: from the hub into a chess match, and to a result that is still there after
// a reload.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { ChessGame } from "../src/engine/modes/boards/chess/chess-game";
import type { ChessMatch } from "../src/engine/modes/boards/chess/chess-match";
import type { JourneyScene } from "../src/engine/modes/boards/journey/journey-scene";
import type { JourneyBattle } from "../src/engine/modes/boards/journey/rules/battle";
import type { JourneyRun } from "../src/engine/modes/boards/journey/rules/run";
import type { MateTask } from "../src/engine/modes/boards/puzzles/mate-task";
import { isMate, moveKey } from "../src/engine/modes/boards/rules/puzzles";
import { LONGEST, parseSquare, VariantBoard } from "../src/engine/modes/boards/rules/variant";
import { earned, pressSquares } from "./boards-page";
import { openBrowser } from "./browser";
import { hear, holdTime, openGame, pass, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const SMALL = { width: 700, height: 420 };

const press = (page: Page, button: string) =>
  page.locator(button).filter({ visible: true }).first().dispatchEvent("click");

/** Gives the moves of the match, as the list on the page shows them. */
const moves = (page: Page) => page.locator(".chess-moves").evaluate((list) => list.textContent?.trim() ?? "");

/** Moves a piece. The name of the move is like "e2e4". */
const move = (page: Page, name: string) =>
  pressSquares(page, parseSquare(name.slice(0, 2)), parseSquare(name.slice(2)));

const phase = (page: Page, name: string) =>
  page.waitForFunction((want) => (__game!.slot.controller() as ChessMatch).scene.phase === want, name);

/** Lets time pass until there is such a button. */
const shown = (page: Page, button: string) =>
  page.waitForFunction((selector) => {
    __game!.sim(0.5, [], []);
    return document.querySelector(selector);
  }, button);

/** Sets up two rooks and a king in a journey's battle, so that a move of the first rook to the last rank is mate. */
async function setUpMate(page: Page): Promise<void> {
  await phase(page, "play");
  await page.evaluate(() => {
    const { view } = __game!.slot.controller() as JourneyScene;
    const squares = { 4: 6, 8: 4, 49: 4, 60: -6, 55: -1 };
    view.board.b.fill(0);
    for (const [square, piece] of Object.entries(squares)) view.board.b[Number(square)] = piece;
    view.board.opts.kingStyle = ["normal", "normal"];
    view.legal = view.board.legal();
    view.syncSprites();
  });
  await pass(page, 3);
}

test("a player gets from the hub to a chess match against the computer, and its result is still there after a reload", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query: "level=jogos", ...SMALL });
  await holdTime(page);
  expect(await page.locator(".bg-game").allInnerTexts()).toHaveLength(5);
  // A game that lacks the first level has no button for it. Another one is selected then.
  const selected = await page.evaluate(() => {
    const hub = __game!.slot.controller() as unknown as {
      host: { hasLevel(id: string): boolean };
      showStart(): void;
    };
    const { hasLevel } = hub.host;
    hub.host.hasLevel = (id) => id !== "tabuleiro";
    hub.showStart();
    const level = document.querySelector<HTMLElement>(".bg-hub .sel")?.dataset.g;
    hub.host.hasLevel = hasLevel;
    hub.showStart();
    return level;
  });
  expect(selected).toBe("damas");
  await page.evaluate(() => {
    __game!.clock.frozen = false;
  });
  await press(page, '[data-g="tabuleiro"]');
  await page.waitForFunction(() => document.querySelector('.chess-setup [data-a="start"]'));
  await holdTime(page);
  await press(page, '[data-v="ai"]');
  await press(page, '[data-v="easy"]');
  await press(page, '[data-a="start"]');
  await page.waitForFunction(() => (__game!.slot.controller() as ChessMatch).scene.phase === "play");
  await pass(page, 2);
  await move(page, "e2e4");
  await pass(page, 2);
  expect(await moves(page)).toMatch(/^1\. e4/);
  // The computer thinks in a worker, so its answer takes real time.
  await page.waitForFunction(() =>
    /^1\. e4 \S+/.test(document.querySelector(".chess-moves")?.textContent ?? ""),
  );
  await pass(page, 3);

  // Settings that are changed during a pause count at once.
  const openSettings = () =>
    page.evaluate(() => {
      __game!.menus.pause();
      __game!.menus.openSettings();
    });
  await openSettings();
  for (const key of ["ArrowDown", "ArrowRight", "Escape"]) await page.keyboard.press(key);
  await page.evaluate(() => void __game!.menus.resume());
  await pass(page, 0.1);
  expect(await page.locator(".chess-player.dark").innerText()).toContain("Computer (Medium)");

  // Escape and a gamepad's B answer "No", and the match goes on.
  const refuse = [() => page.keyboard.press("Escape"), () => pass(page, 0.1, "Pad1")];
  for (const no of refuse) {
    await press(page, '.chess-tools [data-a="resign"]');
    await no();
    expect(await page.locator(".chess-overlay").count()).toBe(0);
    expect(await page.evaluate(() => __game!.clock.state)).toBe("playing");
  }
  await press(page, '.chess-tools [data-a="resign"]');
  await press(page, '.chess-confirm [data-a="y"]');
  await pass(page, 2);
  const result = await page.locator(".chess-result.k-lost").innerText();
  // The difficulty was changed during the match. The result names the easier level.
  expect(result).toMatch(/Computer \(Easy\) won!\s+you resigned[\s\S]*Easy/);
  expect(result).not.toMatch(/record|Medium/);

  // The settings show the new level.
  await openSettings();
  await page.keyboard.press("ArrowDown");
  expect(await page.locator(".bg-srow.on").innerText()).toMatch(/Computer difficulty[\s\S]*Medium/);

  await page.reload();
  await holdTime(page);
  expect(await page.locator('[data-g="tabuleiro"]').innerText()).toContain("0✓ 1✗");
  await page.evaluate(() => void __game!.menus.openRanking());
  await press(page, '[data-tab="recent"]');
  expect(await page.locator(".chess-table").innerText()).toContain("you resigned");
  await page.keyboard.press("Escape");
  expect(await page.locator(".chess-ranking").count()).toBe(0);
  const stats = await page.evaluate(() => localStorage.getItem("playground.boardgames.stats"));
  expect(JSON.parse(stats!)).toEqual({ chess: { played: 1, wins: 0, losses: 1, draws: 0 } });
  expect(errors).toEqual([]);
});

test("two people play chess on one device with keys and pointer, and change sides for the rematch", async () => {
  const stored = {
    "playground.chess.settings": JSON.stringify({ mode: "2p", nameLight: "Ana", nameDark: "Rui", clock: 5 }),
  };
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=tabuleiro",
    stored,
    ...SMALL,
  });
  await holdTime(page);
  await press(page, '[data-a="start"]');
  await page.waitForFunction(() => (__game!.slot.controller() as ChessMatch).scene.phase === "play");
  await pass(page, 2);
  // The cursor of players with keys begins at d4.
  for (const key of ["ArrowDown", "ArrowDown", "ArrowRight", "Enter"]) await pass(page, 0.05, key);
  for (const key of ["ArrowUp", "ArrowUp", "Enter"]) await pass(page, 0.05, key);
  await pass(page, 3);
  for (const name of ["f7f5", "e4f5", "g7g5"]) {
    await move(page, name);
    await pass(page, 4);
  }
  // Dragging turns the board, and moves no piece.
  await page.mouse.move(350, 200);
  await page.mouse.down();
  await page.mouse.move(390, 200, { steps: 3 });
  await page.mouse.up();
  await pass(page, 0.5);
  expect(await moves(page)).toBe("1. e4 f52. exf5 g5");
  await move(page, "d1h5");
  // The match counts before the queen has arrived, and only once.
  const won = await earned(page);
  expect([won.matches.length, won.games]).toMatchObject([1, { chess: { played: 1 } }]);
  await pass(page, 4);
  expect(await earned(page)).toEqual(won);
  const result = page.locator(".chess-result.k-rays");
  expect(await result.innerText()).toMatch(/Ana won![\s\S]*by checkmate[\s\S]*fastest win/);
  // The English letter for the queen is Q, not D as in Portuguese.
  expect(await moves(page)).toMatch(/Qh5#$/);
  await press(page, '[data-a="rematch"]');
  await page.waitForFunction(() => (__game!.slot.controller() as ChessMatch).scene.phase === "play");
  expect(await page.locator(".chess-player.light").innerText()).toContain("Rui");

  // Below the board, the keys reach the tools. The lock stays selected when the tools are written again.
  for (let i = 0; i < 5; i++) await pass(page, 0.5, "ArrowDown");
  for (const count of [1, 0]) {
    await pass(page, 0.5, "Enter");
    expect(await page.locator(".bg-lock.on").count()).toBe(count);
  }
  // A tool that has the focus takes Enter alone: the chosen pawn stays where it is.
  for (const key of ["ArrowUp", "ArrowUp", "Enter", "ArrowUp", "ArrowUp"]) await pass(page, 0.05, key);
  await page.locator('[data-a="right"]').focus();
  await pass(page, 0.05, "Enter");
  expect(await moves(page)).toBe("");
  // On the way back to the board, it loses the focus.
  await pass(page, 0.05, "ArrowUp");
  expect(await page.locator(".chess-tools :focus").count()).toBe(0);

  // Opens the settings of the boards, changes one by keys, and gives an action another key.
  await page.evaluate(() => {
    __game!.menus.pause();
    __game!.menus.openSettings();
  });
  const settings = page.locator(".bg-settings");
  for (const key of ["ArrowDown", "ArrowRight"]) await page.keyboard.press(key);
  expect(await settings.locator(".bg-srow.on").innerText()).toMatch(/Computer difficulty[\s\S]*Hard/);
  await press(page, '.bg-srow.bind [data-bind="keys"]');
  await page.keyboard.press("KeyG");
  expect(await settings.locator('[data-bind="keys"]').first().innerText()).toMatch(/^G/);
  await page.keyboard.press("Escape");
  expect(await settings.count()).toBe(0);
  expect(await page.evaluate(() => __game!.ui.current)).toBe("pause");
  const prefs = await page.evaluate(() => localStorage.getItem("playground.boardgames.prefs"));
  expect(JSON.parse(prefs!)).toMatchObject({ level: "hard" });

  // Tab leads over the name to "Back", and Enter presses it, though the pointer has selected a row.
  await page.evaluate(() => __game!.menus.openSettings());
  for (const key of ["Tab", "Tab"]) await page.keyboard.press(key);
  await settings.locator(".bg-srow").nth(2).hover();
  await settled(page);
  await page.keyboard.press("Enter");
  expect(await settings.count()).toBe(0);
  expect(errors).toEqual([]);
});

test("the rook follows a king who castles, a pawn becomes what the player chooses, and beating the computer wins the level", async () => {
  const stored = { "playground.chess.settings": JSON.stringify({ mode: "ai", level: "easy", clock: 5 }) };
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=tabuleiro",
    stored,
    ...SMALL,
  });
  await holdTime(page);
  // The card stays the same while nothing changes. Buttons that were just written would ignore a press.
  const stays = await page.evaluate(() => {
    const card = document.querySelector(".chess-setup")!;
    __game!.sim(0.1);
    return card.isConnected;
  });
  expect(stays).toBe(true);
  await press(page, '[data-a="start"]');
  await phase(page, "play");
  await page.evaluate(() => {
    const match = __game!.slot.controller() as unknown as {
      game: ChessGame;
      syncPieces(): void;
      nextTurn(): void;
    };
    const { board } = match.game;
    board.b.fill(0);
    const squares = { 4: 6, 7: 4, 48: 1, 53: -1, 54: -1, 55: -1, 62: -6 };
    for (const [square, piece] of Object.entries(squares)) board.b[Number(square)] = piece;
    board.kings[1] = 62;
    match.game.legal = board.legal();
    match.syncPieces();
    match.nextTurn();
  });
  await pass(page, 2);
  const corner = () =>
    page.evaluate(() => {
      const { pieces } = __game!.slot.controller() as ChessMatch;
      return [4, 5, 6, 7].map((square) => Number(pieces.at(square) !== null)).join("");
    });
  await move(page, "e1g1");
  await pass(page, 2);
  expect(await corner()).toBe("0110");
  await page.waitForFunction(() =>
    /^1\. O-O \S+/.test(document.querySelector(".chess-moves")?.textContent ?? ""),
  );
  await pass(page, 3);
  await press(page, '.chess-tools [data-a="undo"]');
  expect([await corner(), await moves(page)]).toEqual(["1001", ""]);

  await move(page, "a7a8");
  await press(page, '.chess-promo[data-a="4"]');
  expect(await moves(page)).toBe("1. a8=R#");
  expect(await earned(page)).toMatchObject({
    games: { chess: { played: 1, wins: 1 } },
    matches: [{ mode: "ai-easy", winner: 1 }],
    levels: { tabuleiro: { done: true } },
  });
  await pass(page, 4);
  expect(await page.locator(".chess-result").innerText()).toMatch(/won!\s+by checkmate/);

  // In the rematch the computer begins, and then the player's time runs out.
  await press(page, '[data-a="rematch"]');
  await phase(page, "play");
  await page.waitForFunction(() => /^1\. \S/.test(document.querySelector(".chess-moves")?.textContent ?? ""));
  await pass(page, 3);
  await page.evaluate(() => {
    const { game } = __game!.slot.controller() as unknown as { game: ChessGame };
    game.clocks.fill(1);
  });
  await pass(page, 4);
  expect(await page.locator(".chess-result.k-lost").innerText()).toContain("you ran out of time");
  expect((await earned(page)).games).toMatchObject({ chess: { played: 2, wins: 1, losses: 1 } });
  expect(errors).toEqual([]);
});

test("on a narrow phone a journey's tools leave the way on free, and the same press again buys nothing else", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=jornada",
    width: 320,
    height: 568,
  });
  await holdTime(page);
  await press(page, '[data-a="hero:queijada"]');
  await press(page, '[data-a="go"]');
  await shown(page, '[data-a="fight"]');
  await press(page, '[data-a="fight"]');
  await shown(page, '.chess-tools [data-a="resign"]:enabled');
  await press(page, '.chess-tools [data-a="resign"]');
  await press(page, '.chess-confirm [data-a="y"]');
  await shown(page, '.chess-card [data-a="map"]');
  await press(page, '.chess-card [data-a="map"]');
  await pass(page, 0.1);
  await page.locator('[data-a="go"]').click({ trial: true });

  // Opens a shop with plenty of crumbs. With this seed, its third offer has a long text.
  await page.evaluate(() => {
    const journey = __game!.slot.controller() as unknown as {
      run: { stop: number; crumbs: number; seed: number };
      showMap(): void;
    };
    Object.assign(journey.run, { stop: 3, crumbs: 300, seed: 4 });
    journey.showMap();
  });
  await press(page, '[data-a="go"]');
  await shown(page, '[data-a="shop"]');
  await press(page, '[data-a="shop"]');
  const goods = page.locator(".jr-offer:enabled");
  const left = await goods.count();
  // The next offer begins right below this one's lower edge.
  const offer = page.locator('[data-a="buy2"]');
  await offer.evaluate((button) => button.scrollIntoView());
  // Waits until the card stands still.
  await offer.click({ trial: true });
  const { x, y, height } = (await offer.boundingBox())!;
  for (let i = 0; i < 2; i++) {
    await settled(page);
    await page.mouse.click(x + 20, y + height - 4);
    expect(await goods.count()).toBe(left - 1);
  }
  await pass(page, 0.1, "ArrowUp");
  for (let i = 0; i < 2; i++) {
    await settled(page);
    await pass(page, 0.1, "Enter");
    expect(await goods.count()).toBe(left - 2);
  }
  expect(errors).toEqual([]);
});

test("a journey continues after a reload: with its battle, the last moves, and a reward that waits to be chosen", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query: "level=jornada", ...SMALL });
  await holdTime(page);
  const bar = () => page.locator(".jr-bar").innerText();
  await press(page, '[data-a="hero:queijada"]');
  await pass(page, 1);
  await pass(page, 6, "Enter");
  // Below the list of the army is the card's only button, so keys and gamepad scroll the list.
  await press(page, '.chess-setup [data-a="army"]');
  await pass(page, 0.1, "PadDown");
  expect(await page.locator(".jr-scroll").evaluate((list) => list.scrollTop)).toBeGreaterThan(0);
  await press(page, '.chess-setup [data-a="back"]');
  const attack = async (name: string) => {
    await setUpMate(page);
    await move(page, name);
  };
  await press(page, '[data-a="fight"]');
  await phase(page, "play");
  await pass(page, 3);
  // After a reload, the player can still take back a move.
  const pieces = () =>
    page.evaluate(() => [...(__game!.slot.controller() as JourneyScene).view.board.b].join());
  const lastMove = () =>
    page.evaluate(() => {
      const { from, to } = (__game!.slot.controller() as JourneyScene).view.lastMove!;
      return [from, to];
    });
  const comeBack = async () => {
    await page.reload();
    await holdTime(page);
    await press(page, '[data-a="continue"]');
    await page.waitForFunction(() => {
      __game!.sim(0.5, [], []);
      return document.querySelector<HTMLButtonElement>('[data-a="trick:undo"]')?.disabled === false;
    });
  };
  const start = await pieces();
  await move(page, "e2e4");
  await comeBack();
  expect(await pieces()).not.toBe(start);
  const answer = await lastMove();
  await comeBack();
  expect(await lastMove()).toEqual(answer);
  await press(page, '[data-a="trick:undo"]');
  expect(await pieces()).toBe(start);
  await attack("a2a7");
  // A battle can be given up while a piece still moves.
  await press(page, '.chess-tools [data-a="resign"]');
  await press(page, '.chess-confirm [data-a="y"]');
  await pass(page, 4);
  expect(await page.locator(".chess-card").innerText()).toContain("You lost 1 heart");
  expect(await page.locator('.chess-card [data-icon="❤️"]').count()).toBe(2);

  await press(page, '[data-a="again"]');
  await attack("a2a8");
  // A victory counts at once, though the piece still moves, and can't be given up. After a reload, the battle ends as it
  // would have.
  const won = await earned(page);
  expect(won.counters.journey_battles).toBe(1);
  expect(await page.locator('.chess-tools [data-a="resign"]').isDisabled()).toBe(true);
  expect(await page.evaluate(() => __game!.slot.controller()!.pauseWay)).toBeNull();
  await page.reload();
  await holdTime(page);
  await press(page, '[data-a="continue"]');
  await pass(page, 4);
  expect(await page.locator(".chess-card").innerText()).toMatch(/Victory![\s\S]*\+\d+/);
  expect(await earned(page)).toEqual(won);
  await press(page, '[data-a="on"]');
  await page.waitForFunction(() => document.querySelector('[data-a="take0"]'));

  // The reward is still there after a reload.
  await page.reload();
  await holdTime(page);
  await press(page, '[data-a="continue"]');
  // Tab reaches none of the tools under the card, which would close it.
  for (let i = 0; i < 8; i++) {
    await page.keyboard.press("Tab");
    expect(await page.evaluate(() => document.activeElement!.closest(".chess-tools"))).toBeNull();
  }
  // The note about the reward is read in the same call, since it vanishes after some seconds.
  const { gain, reward } = await page.evaluate(() => {
    const button = document.querySelector<HTMLElement>('[data-a="take0"]')!;
    const reward = button.querySelector("b")!.textContent!;
    button.click();
    const note = document.querySelector(".jr-gain");
    return { reward, gain: { text: note?.textContent, pictures: note?.querySelectorAll("i").length } };
  });
  expect(gain.text).toContain(reward);
  expect(gain.pictures).toBeGreaterThan(0);
  await pass(page, 2);
  expect(await bar()).toContain("2/18");
  const run = JSON.parse((await page.evaluate(() => localStorage.getItem("playground.journey.run")))!);
  // One of the cheeses adds a heart, so only the lost one counts.
  expect(run).toMatchObject({ stop: 1, hearts: run.maxHearts - 1, heartsLost: 1, won: 1 });
  expect(run.offer).toBeUndefined();
  expect(errors).toEqual([]);
});

test("a journey leads over rests, events and puzzles, solved or not, and ends with its last battle or the last heart", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query: "level=jornada", ...SMALL });
  await holdTime(page);
  await press(page, '[data-a="hero:queijada"]');
  const visit = async (stop: number, button: string) => {
    await page.evaluate((at) => {
      const journey = __game!.slot.controller() as unknown as { run: JourneyRun; showMap(): void };
      // With this seed, the puzzle's mating move isn't possible at its start.
      Object.assign(journey.run, { seed: 3, stop: at, tricks: { trap: 1, tunnel: 1, shout: 1 } });
      journey.showMap();
    }, stop);
    await press(page, '[data-a="go"]');
    await shown(page, button);
    await press(page, button);
  };
  const passed = async (stops: number) => {
    await pass(page, 4);
    expect(await page.locator(".jr-bar").innerText()).toContain(`${stops + 1}/18`);
  };
  await visit(9, '[data-a="rest"]');
  await passed(10);
  await visit(10, '[data-a="choice2"]');
  await passed(11);

  const puzzle = async () => {
    await pass(page, 3);
    const { position, key } = await page.evaluate(() => {
      const { onBoard, view } = __game!.slot.controller() as unknown as {
        onBoard: { task: MateTask };
        view: JourneyScene["view"];
      };
      return { position: view.board.serialize(), key: onBoard.task.puzzle.key };
    });
    const board = VariantBoard.from(position);
    return { board, key, legal: board.legal() };
  };
  // A solved puzzle brings a reward.
  await visit(7, '[data-a="puzzle"]');
  await phase(page, "play");
  await move(page, (await puzzle()).key);
  await page.waitForFunction(() => {
    __game!.sim(0.5, [], []);
    return /Give checkmate/.test(document.querySelector(".jr-foe")!.textContent!);
  });
  const { board, legal } = await puzzle();
  const mate = legal.find((each) => isMate(board, each))!;
  await pressSquares(page, mate.from, mate.to);
  for (const button of ["on", "take0"]) {
    await shown(page, `.chess-overlay [data-a="${button}"]`);
    await press(page, `.chess-overlay [data-a="${button}"]`);
  }
  await passed(8);
  // After three wrong moves the journey goes on without one.
  await visit(7, '[data-a="puzzle"]');
  await phase(page, "play");
  for (let tries = 0; tries < 3; tries++) {
    const { key, legal } = await puzzle();
    const { from, to } = legal.find((each) => moveKey(each) !== key && !each.captured)!;
    await pressSquares(page, from, to);
  }
  await shown(page, '.chess-card [data-a="on"]');
  await press(page, '.chess-card [data-a="on"]');
  await passed(8);

  // During the cockroach's battle, pawns hatch. Whoever beats her frees a hero.
  await visit(11, '[data-a="fight"]');
  await setUpMate(page);
  await page.evaluate(() => {
    const { onBoard } = __game!.slot.controller() as unknown as { onBoard: { battle: JourneyBattle } };
    onBoard.battle.enemyMoves = onBoard.battle.stop.rules.spawn - 1;
  });
  await move(page, "a2a3");
  await page.waitForFunction(() => {
    __game!.sim(0.5, [], []);
    const { board, pieces } = (__game!.slot.controller() as JourneyScene).view;
    const pawns = [...board.b.keys()].filter((square) => board.b[square] === -1);
    return pawns.length === 2 && pawns.every((square) => pieces.at(square));
  });
  await setUpMate(page);
  await move(page, "a2a8");
  for (const button of ["on", "take0"]) {
    await shown(page, `.chess-overlay [data-a="${button}"]`);
    await press(page, `.chess-overlay [data-a="${button}"]`);
  }
  await passed(12);

  await visit(17, '[data-a="fight"]');
  await setUpMate(page);
  await press(page, '[data-a="trick:trap"]');
  await pressSquares(page, parseSquare("e4"));
  await press(page, '[data-a="trick:tunnel"]');
  await pressSquares(page, parseSquare("a2"), parseSquare("c2"));
  // After a war cry, the player moves twice.
  await press(page, '[data-a="trick:shout"]');
  await move(page, "c2c3");
  await pass(page, 2);
  await move(page, "c3c8");
  const traps = () => page.evaluate(() => [...(__game!.slot.controller() as JourneyScene).view.board.traps]);
  expect((await traps()).indexOf(1)).toBe(parseSquare("e4"));
  const won = await earned(page);
  expect(won).toMatchObject({
    counters: { journey_boss_gato: 1, journey_wins: 1 },
    games: { journey: { played: 1, wins: 1 } },
    levels: { jornada: { done: true } },
  });
  await shown(page, '.chess-card [data-a="on"]');
  await press(page, '.chess-card [data-a="on"]');
  await shown(page, '.chess-card [data-a="new"]');
  expect(await earned(page)).toEqual(won);

  await press(page, '.chess-card [data-a="new"]');
  expect(await page.locator('[data-a="continue"]').count()).toBe(0);
  expect(await page.locator(".jr-hero:enabled").count()).toBe(2);
  await press(page, '[data-a="hero:toupeira"]');
  await visit(0, '[data-a="fight"]');
  await setUpMate(page);
  // A battle that takes too long is a draw, which costs no heart.
  await page.evaluate((longest) => {
    const { run, view } = __game!.slot.controller() as unknown as {
      run: JourneyRun;
      view: JourneyScene["view"];
    };
    run.hearts = 1;
    view.board.plies = longest - 1;
  }, LONGEST);
  await move(page, "a2a3");
  await shown(page, '.chess-card [data-a="again"]');
  await press(page, '.chess-card [data-a="again"]');
  await phase(page, "play");
  await press(page, '.chess-tools [data-a="resign"]');
  await press(page, '.chess-confirm [data-a="y"]');
  await shown(page, '.chess-card [data-a="new"]');
  expect((await earned(page)).games).toMatchObject({ journey: { played: 2, wins: 1, losses: 1 } });
  expect(errors).toEqual([]);
});

test("when a phone is turned under the card of a stop, the hero and whoever waits for him stand beside the card at once", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query: "level=jornada" });
  await holdTime(page);
  await press(page, '[data-a="hero:queijada"]');
  await pass(page, 1);
  await pass(page, 6, "Enter");
  const card = page.locator(".bg-stop");
  await card.waitFor();
  await page.setViewportSize({ width: 844, height: 390 });
  const places = await page.evaluate(async () => {
    // Frames are drawn, but no time passes in them.
    for (let frame = 0; frame < 6; frame++) {
      __game!.clock.setFrozen(true);
      await new Promise(requestAnimationFrame);
    }
    const figures = (__game!.slot.controller() as JourneyScene).view.pieces.figures.all;
    return [figures[0], figures.at(-1)!].map(({ root }) => {
      const { x, y } = root.position.clone().project(__game!.view.rig.activeCam);
      return { x: ((1 + x) / 2) * innerWidth, y: ((1 - y) / 2) * innerHeight };
    });
  });
  const covered = (await card.boundingBox())!;
  for (const { x, y } of places) {
    expect(x).toBeGreaterThan(covered.x + covered.width);
    expect(x).toBeLessThan(800);
    expect(y).toBeGreaterThan(50);
    expect(y).toBeLessThan(390);
  }
  expect(errors).toEqual([]);
});

test("a window that is behind takes over the newest state of the journey, and an erased journey stays erased", async () => {
  const army = [6, 4, 2].map((type, i) => ({ id: i + 1, type }));
  const stored = {
    "playground.journey.run": JSON.stringify({ stop: 3, crumbs: 40, hearts: 3, army, seed: 5 }),
    "playground.journey.meta": JSON.stringify({ runs: 1 }),
  };
  const query = "level=jornada";
  const old = await openGame(browser, "PLAYGROUND_URL", { query, stored, ...SMALL });
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query, beside: old.page });
  for (const each of [old.page, page]) {
    await holdTime(each);
    await press(each, '[data-a="continue"]');
    await pass(each, 1);
  }
  const bar = (window: Page) => window.locator(".jr-bar").innerText();
  /** Goes past a shop, where the player needn't fight. */
  const passShop = async (window: Page) => {
    await press(window, '[data-a="go"]');
    await pass(window, 4);
    await press(window, '[data-a="shop"]');
    await press(window, '[data-a="on"]');
    await pass(window, 2);
  };
  await passShop(page);
  expect(await bar(page)).toContain("5/18");

  expect(await hear(old.page, 0.1)).toContain("another window");
  expect(await old.page.locator(".jr-run").innerText()).toContain("Stop 5 of 18");
  await press(old.page, '[data-a="continue"]');
  expect(await bar(old.page)).toContain("5/18");

  await old.page.evaluate(() => {
    __game!.menus.pause();
    for (let i = 0; i < 2; i++) __game!.menus.eraseProgress();
  });
  await old.page.waitForFunction(() => __game!.clock.state === "title");
  await pass(page, 2);
  expect(await page.locator(".jr-run, .jr-bar:visible").count()).toBe(0);
  expect(await page.locator('[data-a="hero:queijada"]').count()).toBe(1);
  expect(await page.evaluate(() => localStorage.getItem("playground.journey.run"))).toBeNull();
  expect([...errors, ...old.errors]).toEqual([]);
});
