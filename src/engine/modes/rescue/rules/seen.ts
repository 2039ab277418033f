// Steps have one length and frames have any. Between two steps everybody is seen on the way from one to the other, or
// running would look like stumbling.
import { lerp } from "../../../core/maths";
import type { RescueState } from "./state";

/** Farther than anybody moves in a step: he was put there. */
const PUT = 1;

/** Before each step. */
export function rememberPlaces({ bodies }: RescueState): void {
  for (const body of bodies) {
    body.oldX = body.x;
    body.oldY = body.y;
  }
}

/** Before each picture, with how far the next step has come. */
export function lookBetween({ bodies }: RescueState, share: number): void {
  for (const body of bodies) {
    const put = Math.abs(body.x - body.oldX) > PUT || Math.abs(body.y - body.oldY) > PUT;
    body.seenX = put ? body.x : lerp(body.oldX, body.x, share);
    body.seenY = put ? body.y : lerp(body.oldY, body.y, share);
  }
}
