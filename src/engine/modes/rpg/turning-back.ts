// Notices a hero who would run to and fro behind a resting pointer. The point under it moves with the camera. If it lies
// behind a wall, the nearest free place is now on this side and now on the other.
import { Vector2 } from "three";
import { lengthOf } from "../../core/maths";
import type { Point, RpgUnit } from "./rules/world";

export class TurningBack {
  /** The direction in which the hero was sent last. */
  private readonly way = new Vector2();
  private readonly next = new Vector2();
  /** The points to which the hero turned back while the pointer rested, one unit from where he was. */
  private readonly turns: Point[] = [];

  /** The pointer has moved, so the hero may turn anywhere again. */
  forget(): void {
    this.turns.length = 0;
    this.way.set(0, 0);
  }

  /** Has to see each new way of the hero. He may turn back anywhere once, as at the end of a blind alley. Answers whether
   * he would do the same again. */
  repeats({ path, x, z }: RpgUnit): boolean {
    const { next, turns, way } = this;
    if (!path[0]) return false;
    next.set(path[0][0] - x, path[0][1] - z).normalize();
    if (next.dot(way) < -0.5) {
      const turn: Point = [x + next.x, z + next.y];
      if (turns.some((each) => lengthOf(each[0] - turn[0], each[1] - turn[1]) < 1)) return true;
      turns.push(turn);
    }
    way.copy(next);
    return false;
  }
}
