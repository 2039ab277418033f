import { expect, test } from "vitest";
import { makeRng } from "../../../core/random";
import { ChessBoard, type ChessMove } from "./chess";
import { chooseChessMove, evaluateChess } from "./chess-search";
import { squareName } from "./squares";

const LETTERS = ".pnbrqk";

function position(fen: string): ChessBoard {
  const [rows, turn, rights = "-", ep = "-"] = fen.split(" ");
  const b = new Array<number>(64).fill(0);
  rows.split("/").forEach((row, n) => {
    let square = (7 - n) * 8;
    for (const sign of row) {
      if (sign >= "1" && sign <= "8") square += Number(sign);
      else b[square++] = LETTERS.indexOf(sign.toLowerCase()) * (sign < "a" ? 1 : -1);
    }
  });
  const castling = ["K", "Q", "k", "q"].reduce(
    (bits, way, i) => bits | (rights.includes(way) ? 1 << i : 0),
    0,
  );
  const target = ep === "-" ? -1 : "abcdefgh".indexOf(ep[0]) + (Number(ep[1]) - 1) * 8;
  const board = ChessBoard.from({ b, turn: turn === "b" ? -1 : 1, castling, ep: target, half: 0, keys: [] });
  board.keys.push(board.key());
  return board;
}

function count(board: ChessBoard, depth: number): number {
  const moves = board.legal();
  if (depth === 1) return moves.length;
  let all = 0;
  for (const move of moves) {
    board.make(move, false);
    all += count(board, depth - 1);
    board.unmake();
  }
  return all;
}

function play(board: ChessBoard, ...names: readonly string[]): ChessBoard {
  for (const name of names) {
    const move = board.legal().find((each) => squareName(each.from) + squareName(each.to) === name);
    if (!move) throw new Error(`${name} is no move`);
    board.make(move);
  }
  return board;
}

test.each([
  ["rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq -", [20, 400, 8902, 197281]],
  ["r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq -", [48, 2039, 97862]],
  ["8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - -", [14, 191, 2812, 43238]],
  ["r3k2r/Pppp1ppp/1b3nbN/nP6/BBP1P3/q4N2/Pp1P2PP/R2Q1RK1 w kq -", [6, 264, 9467]],
  ["rnbq1k1r/pp1Pbppp/2p5/8/2B5/8/PPP1NnPP/RNBQK2R w KQ -", [44, 1486, 62379]],
])("the number of possible games is the published one: %s", (fen, counts) => {
  const board = position(fen);
  const before = JSON.stringify(board.serialize());
  expect(counts.map((_, i) => count(board, i + 1))).toEqual(counts);
  expect(JSON.stringify(board.serialize())).toBe(before);
});

test.each([
  ["4k3/8/8/8/8/8/8/R4R1K w - -", "a1d1", "Tad1", "Rad1"],
  ["4k3/8/8/6N1/8/8/8/K5N1 w - -", "g1f3", "C1f3", "N1f3"],
  ["7k/5r2/8/7Q/8/8/8/K7 w - -", "h5f7", "Dxf7", "Qxf7"],
  ["6k1/4P3/8/8/8/8/8/K7 w - -", "e7e8", "e8=D+", "e8=Q+"],
  ["4k3/8/8/3p4/4P3/8/8/4K3 w - -", "e4d5", "exd5", "exd5"],
  ["4k3/8/8/8/8/8/8/4K2R w K -", "e1g1", "O-O", "O-O"],
  ["6k1/5ppp/8/8/8/8/8/K6R w - -", "h1h2", "Th2", "Rh2"],
  ["6k1/5ppp/8/8/8/8/8/K3R3 w - -", "e1e8", "Te8#", "Re8#"],
])("moves are written as players do: %s %s", (fen, name, portuguese, english) => {
  const board = position(fen);
  const move = board.legal().find((each) => squareName(each.from) + squareName(each.to) === name)!;
  expect([board.san(move), board.san(move, "en")]).toEqual([portuguese, english]);
});

test("games end by the rules", () => {
  const shuffle = ["g1f3", "g8f6", "f3g1", "f6g8"];
  const ends = (board: ChessBoard) => {
    const status = board.status();
    return status.over ? [status.result, status.winner] : status.check;
  };
  expect(ends(play(ChessBoard.initial(), "f2f3", "e7e5", "g2g4", "d8h4"))).toEqual(["mate", -1]);
  expect(ends(position("7k/5Q2/6K1/8/8/8/8/8 b - -"))).toEqual(["stalemate", 0]);
  expect(ends(play(ChessBoard.initial(), ...shuffle))).toBe(false);
  expect(ends(play(ChessBoard.initial(), ...shuffle, ...shuffle))).toEqual(["repetition", 0]);
  expect(ends(position("4k3/8/8/8/8/8/8/4KB2 w - -"))).toEqual(["material", 0]);
  expect(ends(position("4kb2/8/8/8/8/8/8/4KB2 w - -"))).toBe(false);
  expect(ends(position("4k3/8/8/8/8/8/8/3NKN2 w - -"))).toBe(false);
  // Fifty moves end a game only when the last of them was no mate.
  const late = position("6k1/5ppp/8/8/8/8/8/K3R3 w - -");
  late.half = 99;
  expect(ends(play(late, "e1e8"))).toEqual(["mate", 1]);
  late.takeBack();
  expect(ends(play(late, "e1e7"))).toEqual(["fifty", 0]);
});

test("the value of a position depends on its pieces and their places", () => {
  const start = ChessBoard.initial();
  expect(evaluateChess(start)).toBe(0);
  // A king in the middle is good once few pieces are left, and bad before.
  const value = (fen: string) => evaluateChess(position(fen));
  expect(value("7k/8/8/8/4K3/8/8/q6R w - -") - value("7k/8/8/8/8/8/8/q3K2R w - -")).toBe(70);
  expect(value("7k/8/8/8/4K3/8/8/q2R3R w - -") - value("7k/8/8/8/8/8/8/q2RK2R w - -")).toBe(-40);
});

test("the machine plays itself at every level, and the game can be taken back to its start", () => {
  let now = 0;
  const mind = { random: makeRng(7), now: () => now++ };
  for (const level of ["easy", "easy", "easy", "medium"] as const) {
    const board = ChessBoard.initial();
    const before = JSON.stringify(board.serialize());
    for (let i = 0; i < (level === "medium" ? 8 : 80) && !board.status().over; i++) {
      const move: ChessMove | null = chooseChessMove(board, level, mind);
      expect(board.legal()).toContainEqual(move);
      board.make(move!);
      const again = ChessBoard.from(board.serialize());
      expect([again.kings, again.status()]).toEqual([board.kings, board.status()]);
    }
    while (board.takeBack());
    expect(JSON.stringify(board.serialize())).toBe(before);
  }
});

test("the machine doesn't chase a lone king for ever", () => {
  const mind = { random: makeRng(1), now: () => 0 };
  const board = position("8/3k4/8/3K4/8/8/8/Q7 w - -");
  for (let moves = 0; moves < 10 && !board.status().over; moves++)
    board.make(chooseChessMove(board, board.turn > 0 ? "medium" : "easy", mind)!);
  expect(board.status()).toMatchObject({ result: "mate", winner: 1 });
});

test("the machine finds a mate, and plays it at once", () => {
  const mind = { random: makeRng(1), now: () => 0 };
  const board = position("6k1/5ppp/8/8/8/8/5PPP/K3R3 w - -");
  for (const level of ["medium", "hard"] as const)
    expect(board.san(chooseChessMove(board, level, mind)!)).toBe("Te8#");
  // A king takes a queen that nobody guards, although kings' captures are tried last.
  const hanging = position("7k/8/8/8/8/8/1q6/K7 w - -");
  expect(hanging.san(chooseChessMove(hanging, "hard", mind)!)).toBe("Rxb2");
  expect(chooseChessMove(position("7k/5KQ1/8/8/8/8/8/8 b - -"), "hard", mind)).toBeNull();
});
