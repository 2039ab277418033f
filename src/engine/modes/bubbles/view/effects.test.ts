import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BubbleBoard } from "../rules/board";
import { FIELD_WIDTH } from "../rules/field";
import { genLevel } from "../rules/levels";
import type { Brush } from "./brush";
import { BubbleEffects } from "./effects";

beforeEach(() => void vi.stubGlobal("window", { matchMedia: () => ({ matches: false }) }));
afterEach(() => vi.unstubAllGlobals());

test("large texts that appear together stand below each other", () => {
  const effects = new BubbleEffects();
  for (const y of [60, 71, 60]) effects.float(80, y, "Text", "#fff", true);
  const lines: number[] = [];
  effects.drawFloats({ text: (_text: string, _x: number, y: number) => lines.push(y) } as unknown as Brush);
  expect(lines).toEqual([60, 71, 82]);
});

test("the points in the flying texts are those that the score gains", () => {
  const board = new BubbleBoard(genLevel(12));
  for (let shot = 0; shot < 40; shot++) {
    const before = board.score;
    const effects = new BubbleEffects();
    // Shots at all parts of the field meet many walls and groups.
    effects.land(board.resolve(((shot * 37) % 100) * (FIELD_WIDTH / 100), 60 + ((shot * 13) % 60)));
    let told = 0;
    const text = (words: string) => (told += Number(/\+(\d+)/.exec(words)?.[1] ?? 0));
    effects.drawFloats({ text } as unknown as Brush);
    expect(told, `shot ${shot}`).toBe(board.score - before);
  }
  expect(board.score).toBeGreaterThan(1000);
});
