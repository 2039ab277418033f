import { afterEach, expect, test, vi } from "vitest";
import type { Brush } from "./brush";
import { BubbleEffects } from "./effects";

afterEach(() => vi.unstubAllGlobals());

test("large texts of one moment stand below each other", () => {
  vi.stubGlobal("window", { matchMedia: () => ({ matches: false }) });
  const effects = new BubbleEffects();
  for (const y of [60, 71, 60]) effects.float(80, y, "Text", "#fff", true);
  const lines: number[] = [];
  effects.drawFloats({ text: (_text: string, _x: number, y: number) => lines.push(y) } as unknown as Brush);
  expect(lines).toEqual([60, 71, 82]);
});
