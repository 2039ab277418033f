import { expect, test } from "vitest";
import puzzleData from "../../../../../games/playground/design/puzzles.json";
import { makeRng } from "../../../core/random";
import { boardFromFen, isMate, moveKey, readPuzzles } from "./puzzles";
import { KING, PAWN, QUEEN, ROOK, squareName } from "./squares";
import { ARCHER, BOMBER, MAGE, MOLE, parseSquare, SHIELD, VariantBoard, type VariantMove } from "./variant";
import { chooseVariantMove } from "./variant-search";

function boardWith(pieces: Readonly<Record<string, number>>): VariantBoard {
  const board = new VariantBoard();
  for (const [name, code] of Object.entries(pieces)) board.b[parseSquare(name)] = code;
  return board;
}

const KINGS = { a1: KING, h8: -KING };
const from = (board: VariantBoard, name: string) =>
  board.legal().filter((move) => move.from === parseSquare(name));
const targets = (moves: readonly VariantMove[]) => moves.map(({ to }) => squareName(to)).sort();

test("each special piece moves in its own way", () => {
  const pawn = boardWith({ ...KINGS, d4: PAWN, e5: -SHIELD, c5: -ROOK, d5: -PAWN });
  expect(targets(from(pawn, "d4"))).toEqual(["c5"]);
  const archer = boardWith({ ...KINGS, d4: ARCHER, d6: -ROOK, f4: -ROOK, e4: PAWN });
  expect(targets(from(archer, "d4"))).toEqual(["c4", "d3", "d5", "d6"]);
  expect(from(archer, "d4").find(({ shoot }) => shoot)).toMatchObject({ captured: -ROOK });
  const mole = boardWith({ ...KINGS, d4: MOLE, d5: PAWN, d7: -ROOK });
  mole.rocks[parseSquare("d6")] = 1;
  expect(targets(from(mole, "d4"))).toContain("d7");
  const mage = boardWith({ ...KINGS, b2: MAGE, b1: ROOK, c3: MAGE });
  expect(targets(from(mage, "b2").filter(({ swap }) => swap))).toEqual(["b1"]);
});

test("explosions and traps work, and can be taken back", () => {
  const board = boardWith({ a1: KING, d8: -KING, d1: QUEEN, d7: -BOMBER, e7: -ROOK, c6: PAWN, a7: -PAWN });
  board.traps[parseSquare("d4")] = -1;
  const before = board.serialize();
  const [toTrap, toBomb] = ["d4", "d7"].map(
    (name) => from(board, "d1").find(({ to }) => to === parseSquare(name))!,
  );
  board.make(toBomb);
  expect(toBomb.boom!.map(squareName).sort()).toEqual(["c6", "d7", "e7"]);
  expect(board.king(-1)).toBe(parseSquare("d8"));
  board.unmake();
  expect(board.serialize()).toEqual(before);
  board.make(toTrap);
  expect([toTrap.trapped, board.b[parseSquare("d4")], board.traps[parseSquare("d4")]]).toEqual([true, 0, 0]);
  board.unmake();
  expect(board.serialize()).toEqual(before);
});

/** Every kind of piece, at random. */
function wildBoard(random: () => number): VariantBoard {
  const board = boardWith({ e1: KING, e8: -KING });
  const put = (rank: number, side: number) => {
    for (let file = 0; file < 8; file++) {
      const square = rank * 8 + file;
      if (board.b[square] === 0)
        board.b[square] = side * (1 + Math.floor(random() * 5 + (random() < 0.5 ? 6.5 : 0)));
      if (Math.abs(board.b[square]) === KING && file !== 4) board.b[square] = side * MOLE;
    }
  };
  put(0, 1);
  put(1, 1);
  put(6, -1);
  put(7, -1);
  for (let i = 0; i < 3; i++) board.rocks[24 + Math.floor(random() * 16)] = 1;
  board.traps[24 + Math.floor(random() * 16)] = random() < 0.5 ? 1 : -1;
  const styles = ["normal", "cat", "frog"] as const;
  board.opts.kingStyle = [styles[Math.floor(random() * 3)], styles[Math.floor(random() * 3)]];
  board.opts.swiss = [random() < 0.5, random() < 0.5];
  return board;
}

test("a piece is threatened if a move in the list captures it", () => {
  const random = makeRng(5);
  for (let game = 0; game < 60; game++) {
    const board = wildBoard(random);
    for (let ply = 0; ply < 60; ply++) {
      for (const side of [1, -1]) {
        const taken = new Set(board.pseudo(side, true).map(({ to }) => to));
        const attacked = [...board.b.keys()].filter((square) => board.attacked(square, side));
        expect(attacked).toEqual([...taken].sort((a, b) => a - b));
      }
      const moves = board.legal();
      if (moves.length === 0) break;
      board.make(moves[Math.floor(random() * moves.length)]);
    }
  }
});

const TEMPERS = ["greedy", "coward", "aggressive"] as const;

test.each([
  ["easy", 30],
  ["medium", 3],
  ["hard", 3],
] as const)("the machine can play itself, %s", (level, games) => {
  const random = makeRng(9);
  for (let game = 0; game < games; game++) {
    const board = wildBoard(random);
    let clock = 0;
    const mind = { random, now: () => (clock += 1500) };
    while (!board.status().over) {
      const before = board.serialize();
      const move = chooseVariantMove(board, level, TEMPERS[game % 3], mind)!;
      expect(board.serialize()).toEqual(before);
      expect(board.legal().map(moveKey)).toContain(moveKey(move));
      board.make(move);
    }
  }
});

test("the machine mates a lone king with a queen", () => {
  const random = makeRng(2);
  const board = boardWith({ e1: KING, e8: -KING, d8: -QUEEN });
  while (!board.status().over) {
    const level = board.turn > 0 ? "easy" : "medium";
    board.make(chooseVariantMove(board, level, "normal", { random, now: () => 0 })!);
  }
  expect(board.status()).toMatchObject({ result: "mate", winner: -1 });
});

/** First moves after which every answer allows a mate. */
function solutions(fen: string, mate: number): string[] {
  const board = boardFromFen(fen);
  const mates = () => board.legal().some((move) => isMate(board, move));
  const forces = (move: VariantMove): boolean => {
    if (mate === 1) return isMate(board, move);
    board.make(move);
    const replies = board.legal();
    const forced = replies.every((reply) => {
      board.make(reply);
      const lost = mates();
      board.unmake();
      return lost;
    });
    board.unmake();
    return replies.length > 0 && forced;
  };
  return board.legal().filter(forces).map(moveKey);
}

test("each puzzle of the playground has one first move, its key", () => {
  const report = (place: string) => expect.unreachable(place);
  const puzzles = readPuzzles(puzzleData, report);
  expect(puzzles).toHaveLength(180);
  const wrong = puzzles.filter(({ fen, mate, key }) => String(solutions(fen, mate)) !== key);
  expect(wrong).toEqual([]);
});
