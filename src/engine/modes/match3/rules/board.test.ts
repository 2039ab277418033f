import { expect, test } from "vitest";
import { Match3Board, type Match3Setup } from "./board";
import { boardOf, textOf } from "./board-for-tests";
import { CHEESE, SPECIAL } from "./board-state";
import { makeMatch3Rng } from "./random";

const SETUP: Match3Setup = { layout: "", cols: 8, rows: 8, colors: 5, moves: 20, goals: [], seed: 7 };

test("the random numbers are those for which the levels were made", () => {
  const rng = makeMatch3Rng(1);
  expect([rng(), rng(), rng()]).toEqual([0.270369, 0.634689, 0.435461]);
  expect(makeMatch3Rng(0)()).toBe(0.270369);
});

test("a layout describes holes, layers and cheeses, and short rows end in holes", () => {
  const goals = [
    { type: "mud", n: 0 },
    { type: "ice", n: 0 },
    { type: "cheese", n: 1 },
    { type: "score", n: 0 },
  ] as const;
  const board = new Match3Board({ ...SETUP, layout: " MkkC. / ..q_q/.", goals });
  expect([board.rows, board.cols]).toEqual([3, 5]);
  expect(board.cells.map(({ hole }) => (hole ? "_" : ".")).join("")).toBe("....." + "..._." + ".____");
  expect(board.goals.map(({ n }) => n)).toEqual([4, 2, 1, 0]);
  expect(board.at(0, 3)).toMatchObject({ crate: 2, tile: null });
  // The board starts with only as many cheeses as the goal asks for.
  expect([board.at(1, 2)?.tile?.kind === CHEESE, board.cheeseOnBoard()]).toEqual([true, 1]);
});

test("the same seed deals the same board, without a line and with a move", () => {
  for (let seed = 1; seed <= 30; seed++) {
    const board = new Match3Board({ ...SETUP, seed });
    expect(textOf(board)).toEqual(textOf(new Match3Board({ ...SETUP, seed })));
    expect(board.findGroups()).toEqual([]);
    expect(board.findHint()).not.toBeNull();
  }
});

test.each([
  { name: "three make nothing", board: ["1 0 1 5", "2 1 3 3"], from: 5, to: 1, made: [] },
  { name: "four across: a column stripe", board: ["1 1 0 1", "2 3 1 3"], from: 6, to: 2, made: ["2: 1|"] },
  {
    name: "four upright: a row stripe",
    board: ["1 2", "1 3", "0 1", "1 4"],
    from: 5,
    to: 4,
    made: ["4: 1-"],
  },
  { name: "five: a rainbow", board: ["1 1 0 1 1", "2 3 1 3 2"], from: 7, to: 2, made: ["2: R"] },
  {
    name: "an L: a bomb where the moved tile lands",
    board: ["2 3 4 5", "1 0 1 1", "3 1 4 2", "4 1 5 3"],
    from: 4,
    to: 5,
    made: ["5: 1*"],
  },
])("$name", ({ board: text, from, to, made }) => {
  const board = boardOf(text.join("\n"));
  const { created } = board.apply(board.trySwap(from, to)!);
  const words = textOf(board).flatMap((row) => row.split(" "));
  expect(created.map(({ r, c }) => `${board.idx(r, c)}: ${words[board.idx(r, c)]}`)).toEqual(made);
});

test("in a cascade, a new special tile appears in the middle of its line, or where lines cross", () => {
  const places = (text: string) =>
    boardOf(text)
      .matchClear()
      ?.creates.map(({ idx }) => idx);
  expect(places("1 1 1 1")).toEqual([2]);
  expect(places("1 1 1\n2 1 3\n3 1 2")).toEqual([1]);
});

/** The kinds are spread so that only the two tiles in the middle matter. */
const CALM = ["0 1 2 3 4 5", "2 3 4 0 1 6", "4 0 X Y 3 5", "1 2 3 4 0 6", "3 4 0 1 2 5"];

test.each([
  { met: "2-", moved: "4|", gone: 10, name: "two stripes clear a row and a column" },
  { met: "2*", moved: "4*", gone: 25, name: "two bombs clear a square of five" },
  { met: "2*", moved: "4|", gone: 24, name: "a bomb and a stripe clear three rows and three columns" },
  { met: "R", moved: "4", gone: 7, name: "a rainbow clears one kind" },
  { met: "R", moved: "R", gone: 30, name: "two rainbows clear the board" },
])("$name", ({ met, moved, gone }) => {
  // The moved tile comes from the right and lands in the middle.
  const board = boardOf(CALM.join("\n").replace("X", met).replace("Y", moved));
  const { removed, score } = board.apply(board.trySwap(15, 14)!);
  expect([removed.length, score]).toEqual([gone, 20 * gone]);
});

test("a rainbow turns the kind of a bomb into bombs, and refuses cheese", () => {
  const board = boardOf("R 1* 2\n2 3 1\n3 2 3");
  const { blasts } = board.apply(board.trySwap(0, 1)!);
  expect(blasts.map(({ sp }) => sp)).toEqual([SPECIAL.rainbow, SPECIAL.bomb, SPECIAL.bomb]);
  expect(boardOf("R Q 2\n2 3 1").trySwap(0, 1)).toBeNull();
});

test("ice keeps its tile, mud goes with it, and crates break beside lines but not beside blasts", () => {
  const goals = (["mud", "ice", "crate"] as const).map((type) => ({ type, n: 0 }));
  const board = boardOf("1 0 1 2\n. 1 . 3", { layout: "mMi./c.c.", goals });
  const { hits } = board.apply(board.trySwap(5, 1)!);
  expect(hits.map(({ what, left }) => `${what} ${left}`)).toEqual([
    "mud 0",
    "mud 1",
    "ice 0",
    "crate 0",
    "crate 0",
  ]);
  expect(textOf(board)[0]).toBe(". . 1 2");
  expect(board.score).toBe(2 * 20 + 2 * 50 + 40 + 2 * 60);
  expect(board.goals.map(({ got, n }) => `${got}/${n}`)).toEqual(["2/3", "1/1", "2/2"]);

  const blasted = boardOf("1- 2| 3\n. 4 5", { layout: ".../c.." });
  blasted.apply(blasted.trySwap(0, 1)!);
  expect(blasted.at(1, 0)?.crate).toBe(1);
});

test("tiles fall through holes and slide in under crates, and cheese leaves only at the bottom", () => {
  const holes = boardOf("1 2\n. .\n. 3", { layout: "../_./.." });
  holes.collapse();
  expect(textOf(holes)[2]).toBe("1 3");

  const slides = boardOf("1 . 2\n3 . 4\n5 . 6", { layout: ".c./.../..." });
  slides.collapse();
  expect(slides.cells.filter(({ tile }) => !tile)).toHaveLength(1);

  const cheese = boardOf("Q 1\n2 Q", { goals: [{ type: "cheese", n: 2 }] });
  expect(cheese.deliverCheese().map(({ r, c }) => [r, c])).toEqual([[1, 1]]);
  expect([cheese.cheeseLeft, cheese.score, cheese.goals[0]?.got]).toEqual([1, 500, 1]);
});

test("the hint is the best move, and shuffling moves only free animals", () => {
  expect(boardOf("1 2 R 3\n2 1 3 4").findHint()).toEqual([1, 2]);
  expect(boardOf("1- 2* 3 4\n2 1 4 3").findHint()).toEqual([0, 1]);
  expect(boardOf("1 2 1 3\n3 1 4 4").findHint()).toEqual([1, 5]);
  expect(boardOf("1 2 3\n3 1 2").findHint()).toBeNull();

  const board = boardOf("0 1 2 0\n1 2 0 1\n2 Q 1 2\n0 1 2 0", { layout: "..../.i../..../...." });
  const before = textOf(board);
  expect(board.shuffle()).toBe(true);
  expect([board.findGroups(), board.findHint()]).toEqual([[], expect.anything()]);
  const held = (rows: string[]) => [rows[1].split(" ")[1], rows[2].split(" ")[1]];
  expect(held(textOf(board))).toEqual(held(before));
  expect(boardOf("0 1\n1 0").shuffle()).toBe(false);
});
