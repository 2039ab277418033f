// What the player's controllers share: the events of a step, the held direction, and helpers for speeds and turns.
import type { ActionInput } from "../contracts/mode";
import { TAU } from "../core/maths";
import type { World } from "../world/world";

/** What happened to the player in one fixed step. */
export type ControllerEvent =
  | { readonly type: "jump" | "doublejump" | "dash" | "bounce" | "hazard" | "fell" }
  /** `impact` is the speed of the fall before landing. */
  | { readonly type: "land"; readonly impact: number }
  /** `dir` is the side of the wall: -1 or 1. */
  | { readonly type: "walljump"; readonly dir: number };

/** These two are used again and again, so that they make no garbage. */
export const DANGERS = { hazard: { type: "hazard" }, fell: { type: "fell" } } as const;

/** Moves `value` toward `target` by at most `step`. */
export function approach(value: number, target: number, step: number): number {
  return value < target ? Math.min(value + step, target) : Math.max(value - step, target);
}

interface StickTilt {
  x: number;
  y: number;
}

/** Writes the held direction into `into`. Each number is -1, 0 or 1. A key that was pressed and let go within the
 * frame counts, too. */
export function moveInput(input: ActionInput, into: StickTilt): StickTilt {
  into.x = wanted(input, "right") - wanted(input, "left");
  into.y = wanted(input, "forward") - wanted(input, "back");
  return into;
}

function wanted(input: ActionInput, action: string): number {
  return input.held(action) || input.hit(action) ? 1 : 0;
}

/** Turns an angle toward another, the short way and smoothly. `holder` keeps the speed of the turn for the next
 * call. */
export function smoothTurn(
  angle: number,
  target: number,
  holder: { headingVel: number },
  smoothTime: number,
  dt: number,
): number {
  let way = (target - angle) % TAU;
  if (way > Math.PI) way -= TAU;
  else if (way < -Math.PI) way += TAU;
  const goal = angle + way;
  const omega = 2 / Math.max(1e-4, smoothTime);
  const x = omega * dt;
  const decay = 1 / (1 + x + 0.48 * x ** 2 + 0.235 * x ** 3);
  const pull = (holder.headingVel - omega * way) * dt;
  holder.headingVel = (holder.headingVel - omega * pull) * decay;
  return goal + (pull - way) * decay;
}

/** Gives the height below which a body has fallen out of the level. */
export function killHeight(world: World): number {
  return world.def.killY ?? world.bounds.min[1] - 12;
}
