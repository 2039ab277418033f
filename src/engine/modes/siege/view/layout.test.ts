import { expect, test } from "vitest";
import { PANEL_TOP, SiegeLayout, uprightHand } from "./layout";

/** How far a selected slab is raised, with the outlines of both slabs, at scale 1. */
const RAISED = 7;

test.each([
  { panelH: 200, count: 7, scale: 2, rows: [5, 2] },
  { panelH: 154, count: 7, scale: 1.25, rows: [7] },
  { panelH: 98, count: 5, scale: 1.25, rows: [5] },
  { panelH: 92, count: 12, scale: 1, rows: [12] },
  { panelH: 92, count: 20, scale: 1, rows: [20] },
  { panelH: 159, count: 8, scale: 1.5, rows: [4, 4] },
])("$count slabs on a panel $panelH high", ({ panelH, count, scale, rows }) => {
  const hand = uprightHand(count, panelH);
  expect(hand.scale).toBe(scale);
  const tops = [...new Set(hand.boxes.map(({ y }) => y))];
  const byRow = tops.map((top) => hand.boxes.filter(({ y }) => y === top));
  expect(byRow.map((row) => row.length)).toEqual(rows);
  for (const row of byRow) expect(row[0].x + row.at(-1)!.x + row[0].w).toBeCloseTo(216);
});

test.each([
  { window: [390, 844, 0], inPlay: true, s: 390 / 216, landscape: false },
  { window: [390, 600, 60], inPlay: true, s: 540 / 406, landscape: false },
  { window: [1280, 800, 0], inPlay: true, s: 800 / 314, landscape: true },
  { window: [1280, 800, 0], inPlay: false, s: 2, landscape: false },
])("fits $window, in play: $inPlay", ({ window, inPlay, s, landscape }) => {
  const [width, height, bottom] = window as [number, number, number];
  const layout = new SiegeLayout();
  layout.fit({ width, height, ratio: 1, top: 0, bottom }, inPlay);
  expect(layout.s).toBeCloseTo(s);
  expect(layout.landscape).toBe(landscape);
  // The scene ends above the banner.
  const foot = layout.oy + layout.s * (landscape || !inPlay ? 0 : PANEL_TOP + layout.panelH);
  expect(foot).toBeLessThanOrEqual(height - bottom + 1);
  const { x, y } = layout.toLogic(layout.ox + 10 * layout.s, layout.oy);
  expect([x, y]).toEqual([expect.closeTo(10), expect.closeTo(0)]);
});

test("beside a battle, slabs stand on the shelf, and none covers another, not even a raised one", () => {
  const layout = new SiegeLayout();
  layout.fit({ width: 1280, height: 800, ratio: 1, top: 0, bottom: 0 }, true);
  const { shelf } = layout;
  for (let count = 1; count <= 20; count++) {
    const { boxes, scale } = layout.handOf(count);
    expect(boxes).toHaveLength(count);
    const pixel = 2 * scale * layout.s;
    expect(pixel).toBeCloseTo(Math.round(pixel));
    for (const { h, w, x, y } of boxes) {
      expect(x).toBeGreaterThanOrEqual(shelf.x);
      expect(x + w).toBeLessThanOrEqual(shelf.x + shelf.w);
      expect(y).toBeGreaterThanOrEqual(shelf.y);
      expect(y + h).toBeLessThanOrEqual(shelf.y + shelf.h);
      const over = boxes.filter(
        (other) => other.x < x + w && x < other.x + w && other.y < y + h && y - RAISED * scale < other.y + h,
      );
      expect(over).toHaveLength(1);
    }
  }
});
