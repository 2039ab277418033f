// What the player's bodies share: the record of a step, the held direction, and two ways to ease a value.
import type { ActionInput } from "../contracts/mode";
import { TAU } from "../core/maths";
import type { World } from "../world/world";

/** What happened to a body in one fixed step. */
export type ControllerEvent =
  | { readonly type: "jump" | "doublejump" | "dash" | "bounce" | "hazard" | "fell" }
  /** Downward speed before landing. */
  | { readonly type: "land"; readonly impact: number }
  /** Side of the wall. */
  | { readonly type: "walljump"; readonly dir: number };

/** Shared, so that a step makes no garbage for them. */
export const DANGERS = { hazard: { type: "hazard" }, fell: { type: "fell" } } as const;

/** Moves `value` toward `target` by at most `step`. */
export function approach(value: number, target: number, step: number): number {
  return value < target ? Math.min(value + step, target) : Math.max(value - step, target);
}

interface StickTilt {
  x: number;
  y: number;
}

/** The held direction, each part -1, 0 or 1. A tap that is over already still counts. */
export function moveInput(input: ActionInput, into: StickTilt): StickTilt {
  into.x = wanted(input, "right") - wanted(input, "left");
  into.y = wanted(input, "forward") - wanted(input, "back");
  return into;
}

function wanted(input: ActionInput, action: string): number {
  return input.held(action) || input.hit(action) ? 1 : 0;
}

/** Turns an angle the short way to another like a damped spring. Its speed lives in the holder. */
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

/** Whoever sinks below this height has fallen out of the level. */
export function killHeight(world: World): number {
  return world.def.killY ?? world.bounds.min[1] - 12;
}
