import { expect, test, vi } from "vitest";
import { BubbleControls } from "./bubble-controls";
import type { BubbleState } from "./rules/state";
import type { BubbleView } from "./view/bubble-view";

test.each([
  ["chooses a level", 4, [3]],
  ["chooses a level", 14, [3]],
  ["only drags the map", 30, []],
])("on a phone with a sharp screen, a finger %s when it moves by %d pixels", (_, way, chosen) => {
  vi.stubGlobal("window", { devicePixelRatio: 3 });
  const tapped: unknown[] = [];
  const map = { hold() {}, drag() {}, letGo() {}, hit: () => 3 };
  const view = { map, toMap: () => ({ x: 0, y: 0 }), toMapLength: (length: number) => length };
  const controls = new BubbleControls(
    { phase: "map" } as BubbleState,
    view as unknown as BubbleView,
    { held: () => false, hit: () => false },
    {
      isActive: () => true,
      shoot() {},
      swap() {},
      tapMap: (level) => tapped.push(level),
      sound() {},
    },
  );
  controls.down(100, 100);
  controls.move(100, 100 + way);
  controls.up(100, 100 + way);
  expect(tapped).toEqual(chosen);
});
