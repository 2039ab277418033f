// Shows what a step of a move has cleared: tiles burst, special tiles shoot beams, and layers break.
import { type Match3Tile, SPECIAL } from "../rules/board-state";
import type { Match3ApplyResult, Match3Blast, PlacedTile } from "../rules/clear-plan";
import type { Match3Round } from "../rules/round";
import type { Effects } from "./effects";

const CRUMBS = {
  ice: { count: 9, color: "#d8f4ff", star: true },
  crate: { count: 10, color: "#b07a40", star: false },
  mud: { count: 6, color: "#8a5a2c", star: false },
} as const;

export function showClear(
  effects: Effects,
  { board, motion }: Match3Round,
  { removed, blasts, hits, created, score }: Match3ApplyResult,
  colorOf: (tile: Match3Tile) => string,
): void {
  for (const { tile, r, c } of removed) {
    const { x, y } = motion.take(tile) ?? { x: c, y: r };
    effects.fade(tile, x, y);
    effects.burst(c, r, colorOf(tile), 5);
  }
  if (score > 0) {
    const middle = removed[Math.floor(removed.length / 2)];
    const { r, c } = middle ?? { r: board.rows / 2, c: board.cols / 2 };
    effects.float(c, r, `+${score}`, "#ffffff");
  }
  for (const blast of blasts) showBlast(effects, blast, removed);
  for (const { what, r, c } of hits) {
    const { color, count, star } = CRUMBS[what];
    effects.burst(c, r, color, count, star);
  }
  for (const { tile, r, c } of created) {
    motion.grow(tile, r, c, 0.2);
    effects.burst(c, r, "#ffffff", 12, true);
  }
}

function showBlast(effects: Effects, { sp, r, c, combo }: Match3Blast, removed: readonly PlacedTile[]): void {
  if (combo === "all") {
    effects.beam({ kind: "ring", r, c, max: 0.8, color: "#ffffff", size: 12 });
    effects.shake(0.6);
  } else if (sp === SPECIAL.rainbow) {
    effects.beam({ kind: "bolt", r, c, max: 0.5, color: "#fff6a0", size: 1, to: removed });
    effects.shake(0.25);
  } else if (sp === SPECIAL.bomb) {
    const big = combo === "big";
    effects.beam({ kind: "ring", r, c, max: 0.45, color: "#ffe080", size: big ? 3 : 2 });
    effects.shake(big ? 0.5 : 0.3);
  } else {
    const size = combo === "wide" ? 3 : 1;
    const kind = sp === SPECIAL.row ? "row" : "col";
    effects.beam({ kind, r, c, max: 0.35, color: "#ffffff", size });
    if (combo === "wide") {
      effects.beam({ kind: kind === "row" ? "col" : "row", r, c, max: 0.35, color: "#ffffff", size });
    }
    effects.shake(0.12);
  }
}
