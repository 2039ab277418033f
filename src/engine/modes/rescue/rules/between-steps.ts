// Where bodies are in the picture. Steps have a fixed length and frames have not, so between two steps bodies are
// drawn on their way from one place to the next. Otherwise they would jerk.
import { lerp } from "../../../core/maths";
import type { RescueState } from "./state";

/** A body that has moved farther than this in one step was put at another place. */
const PUT = 1;

/** Stores all places. Call it before each step. */
export function rememberPlaces({ bodies }: RescueState): void {
  for (const body of bodies) {
    body.oldX = body.x;
    body.oldY = body.y;
  }
}

/** Finds the places for a picture. `share` is how much of the next step has passed. */
export function placeBetweenSteps({ bodies }: RescueState, share: number): void {
  for (const body of bodies) {
    const put = Math.abs(body.x - body.oldX) > PUT || Math.abs(body.y - body.oldY) > PUT;
    body.seenX = put ? body.x : lerp(body.oldX, body.x, share);
    body.seenY = put ? body.y : lerp(body.oldY, body.y, share);
  }
}
