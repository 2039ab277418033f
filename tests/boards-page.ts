// Presses squares of a board in the places where a player sees them, and reads what he has earned.
import type { Page } from "playwright-core";
import type { ChessMatch } from "../src/engine/modes/boards/chess/chess-match";
import type { PuzzlesScene } from "../src/engine/modes/boards/puzzles/puzzles-scene";

/** Clicks squares one after the other. A piece is clicked at its face, and an empty square on the floor. Squares are
 * numbered from a1 to h1, and on in the rows above. */
export async function pressSquares(page: Page, ...squares: readonly number[]): Promise<void> {
  for (const square of squares) {
    const { x, y } = await page.evaluate(async (at) => {
      // After three drawn frames, the camera has turned and the pieces look at it.
      for (let frame = 0; frame < 3; frame++) {
        __game!.clock.setFrozen(true);
        await new Promise(requestAnimationFrame);
      }
      const game = __game!.slot.controller() as ChessMatch | PuzzlesScene;
      const pieces = "pieces" in game ? game.pieces : game.view.pieces;
      const camera = __game!.view.rig.activeCam;
      const point = pieces.squares.pos(at);
      const up = camera.up.clone().applyQuaternion(camera.quaternion);
      const piece = pieces.at(at);
      if (piece) point.add(piece.pickMesh.position).addScaledVector(up, 0.6 * piece.height * piece.top);
      point.project(camera);
      return { x: ((point.x + 1) / 2) * innerWidth, y: ((1 - point.y) / 2) * innerHeight };
    }, square);
    await page.mouse.click(x, y);
  }
}

/** Gives what the player has earned with the board games, as it is stored. */
export const earned = (page: Page) =>
  page.evaluate(() => {
    const read = (name: string) => JSON.parse(localStorage.getItem(`playground.${name}`) ?? "{}");
    const { levels = {}, stats = {} } = read("save");
    return {
      levels,
      counters: stats.counters ?? {},
      games: read("boardgames.stats"),
      matches: read("chess.matches"),
      daily: read("puzzles.daily"),
    };
  });
