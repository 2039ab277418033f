import { describe, expect, it } from "vitest";
import { type BubbleAmmo, BubbleBoard, type BubbleGoal } from "./board";
import { BOMB, type Bubble, makeBubble, STONE } from "./field";
import { muzzle } from "./flight";
import { genLevel } from "./levels";

const KINDS: Readonly<Record<string, () => Bubble>> = {
  g: () => makeBubble(0),
  y: () => makeBubble(1),
  r: () => makeBubble(2),
  I: () => ({ ...makeBubble(0), ice: true }),
  M: () => ({ ...makeBubble(1), pet: true }),
  "#": () => makeBubble(STONE),
  "*": () => makeBubble(BOMB),
};

const GREEN: BubbleAmmo = { t: "c", k: 0 };

/** Makes a board from rows of text with one letter for each cell. The first row is a long one. The goal can't be
 * reached unless another is given. */
function boardOf(rows: string[], ammo = GREEN, goal: Partial<BubbleGoal> = {}): BubbleBoard {
  const board = new BubbleBoard(genLevel(1));
  board.top = false;
  board.rows = rows.map((row) => [...row].map((letter) => KINDS[letter]?.() ?? null));
  board.queue[0] = ammo;
  board.goals = [{ type: "score", n: 1e6, got: 0, ...goal }];
  return board;
}

/** Lets the loaded shot land in this cell. */
function shoot(board: BubbleBoard, row: number, column: number) {
  const { x, y } = board.pos(row, column);
  return board.resolve(x, y);
}

function shown(board: BubbleBoard): string[] {
  const letter = (bubble: Bubble | null) =>
    Object.keys(KINDS).find((key) => JSON.stringify(KINDS[key]()) === JSON.stringify(bubble)) ?? ".";
  return board.rows.map((cells) => cells.map(letter).join(""));
}

describe("a new board", () => {
  it.each([
    [1, [9, 8, 9, 8, 9], 18, 950],
    [2, [8, 9, 8, 9, 8], 18, 13],
  ])("of level %i is the same for everybody", (n, rows, shots, target) => {
    const board = new BubbleBoard(genLevel(n));
    expect(board.rows.map((cells) => cells.length)).toEqual(rows);
    expect([board.shots, board.goals[0].n]).toEqual([shots, target]);
  });

  it("hangs as many stones as its goal needs", () => {
    const board = new BubbleBoard(genLevel(4));
    expect([board.countColor(STONE), board.goals[0].n]).toEqual([4, 3]);
  });

  it("asks for no animals that are absent", () => {
    const impossible = Array.from({ length: 2000 }, (_, i) => new BubbleBoard(genLevel(i + 1))).filter(
      (board) => board.goals.some(({ piece }) => piece !== undefined && board.countColor(piece) === 0),
    );
    expect(impossible).toEqual([]);
  });
});

describe("a shot", () => {
  it.each([
    { what: "makes a pair and stays", rows: ["gyyyyyyyy"], after: ["gyyyyyyyy", "g......."], score: 0 },
    { what: "bursts three", rows: ["ggyyyyyyy"], after: ["..yyyyyyy", "........"], score: 30 },
    { what: "bursts five for more each", rows: ["ggggyyyyy"], after: ["....yyyyy", "........"], score: 100 },
    {
      what: "breaks ice, and the bubble stays",
      rows: ["gIyyyyyyy"],
      after: [".gyyyyyyy", "........"],
      score: 50,
    },
    { what: "breaks a stone once", rows: ["gg#yyyyyy"], after: ["...yyyyyy", "........"], score: 80 },
    { what: "sets off a bomb after it", rows: ["gg*yyyyyy"], after: [".....yyyy", "........"], score: 90 },
  ])("$what", ({ rows, after, score }) => {
    const board = boardOf(rows);
    expect(shoot(board, 1, 0).score).toBe(score);
    if (after) expect(shown(board).slice(0, 2)).toEqual(after);
  });

  it.each([
    { way: "to the left", angle: -0.5, cell: [6, 1] },
    { way: "off the left wall", angle: -0.8, cell: [1, 7] },
    { way: "off the right wall", angle: 0.8, cell: [1, 1] },
  ])("$way sticks to the first bubble that it meets", ({ angle, cell }) => {
    const chain = Array.from({ length: 6 }, (_, row) => "y".padEnd(row % 2 ? 9 : 8, "."));
    const board = boardOf(["yyyyyyyyy", ...chain]);
    const { x, y } = muzzle(angle);
    const end = board.trace(x, y, angle).at(-1)!;
    board.resolve(end.x, end.y);
    expect(board.at(cell[0], cell[1])?.k).toBe(0);
  });

  it("frees the mice that fall", () => {
    const board = boardOf(["ggyyyyyyy", ".M......"], GREEN, { type: "rats", n: 1 });
    board.rows[0][2] = null;
    const { events } = shoot(board, 1, 0);
    expect(events.map(({ type }) => type)).toEqual(["pop", "pop", "pop", "drop", "free"]);
    expect([board.freed, board.score, board.state]).toEqual([1, 350, "won"]);
  });

  it.each([
    { colour: "what most of its neighbours have", rows: ["ryyyyyyyy", "r......."], k: 1 },
    { colour: "the first met of equals", rows: ["yy.yyyyyy", "r......."], k: 2 },
    { colour: "one that still hangs, if only stones are near", rows: ["y##yyyyyy"], k: 1 },
  ])("of a rainbow takes $colour", ({ rows, k }) => {
    const board = boardOf(rows, { t: "rainbow" });
    const { events } = shoot(board, 1, 1);
    expect((events[0]?.b ?? board.at(1, 1))?.k).toBe(k);
  });

  it("of a bomb cracks ice, which the next bomb in the chain then takes", () => {
    const board = boardOf(["yyI*yyyyy"], { t: "bomb" });
    const { events, popped } = shoot(board, 1, 1);
    expect(events.map(({ type }) => type)).toEqual([
      "bomb",
      "pop",
      "pop",
      "crack",
      "bomb",
      "pop",
      "pop",
      "pop",
    ]);
    expect([popped, shown(board)[0]]).toEqual([5, "......yyy"]);
  });

  it("that clears the field wins, whatever the goals are", () => {
    expect(shoot(boardOf(["gg......."]), 1, 0).state).toBe("won");
  });

  it("loses if it is the last one, or if a bubble hangs too low afterwards", () => {
    const last = boardOf(["yyyyyyyyy"]);
    last.shots = 1;
    expect(shoot(last, 1, 0).state).toBe("lost");
    const low = boardOf(
      Array.from({ length: 11 }, (_, row) => (row % 2 ? "r" : "y").padEnd(9 - (row % 2), ".")),
    );
    expect(shoot(low, 11, 0).state).toBe("lost");
  });
});

describe("the ceiling", () => {
  it("comes down after seven misses, and all rows keep their shape", () => {
    const board = boardOf(["yrgyrgyrg", "........"]);
    const misses = Array.from({ length: 7 }, (_, i) => {
      board.queue[0] = { t: "c", k: 3 + (i % 3) };
      return shoot(board, 1, i).rowAdded;
    });
    expect(misses).toEqual([false, false, false, false, false, false, true]);
    expect([board.drop, board.top, board.rows[0].length, shown(board)[1]]).toEqual([7, true, 8, "yrgyrgyrg"]);
  });

  it("waits longer after a hit, and cracking ice alone is no hit", () => {
    const board = boardOf(["ggyyyyyyI"]);
    board.drop = 3;
    shoot(board, 1, 0);
    expect(board.drop).toBe(4);
    board.queue[0] = { t: "bomb" };
    board.rows = [new Array(8).fill(null).concat({ ...makeBubble(0), ice: true }), []];
    shoot(board, 1, 7);
    expect(board.drop).toBe(3);
  });
});

describe("the next shot", () => {
  it.each([
    { hit: "seven popped", rows: ["ggggggyyy"], next: "c" },
    { hit: "eight popped", rows: ["gggggggyy"], next: "bomb" },
    { hit: "three popped and six fallen", rows: ["gg.....yy", "r.......", "rrrrr...."], next: "bomb" },
  ])("after $hit is of kind $next", ({ rows, next }) => {
    const board = boardOf(rows);
    shoot(board, 1, rows[1] ? 1 : 0);
    expect(board.queue[0].t).toBe(next);
  });

  it("never has a colour that is no longer on the field", () => {
    const board = boardOf(["ggyyyyyyy"]);
    board.queue = [GREEN, GREEN, GREEN];
    shoot(board, 1, 0);
    expect(board.queue).toEqual(new Array(3).fill({ t: "c", k: 1 }));
  });
});

describe("more shots", () => {
  it("clear the low rows, which counts for the goals but earns no points", () => {
    const rows = Array.from({ length: 11 }, (_, row) => (row % 2 ? "r" : "y").padEnd(9 - (row % 2), "."));
    rows[9] = "M.......";
    const board = boardOf(rows, GREEN, { type: "rats", n: 2 });
    Object.assign(board, { state: "lost", shots: 0, shotsMax: 18 });
    const events = board.rescue(5);
    expect(events.map(({ type }) => type)).toEqual(["pop", "pop", "free", "pop"]);
    expect(board).toMatchObject({ state: "play", shots: 5, shotsMax: 23, score: 0, freed: 1 });
    expect([board.lowestRow(), board.goals[0].got]).toEqual([7, 1]);
  });
});
