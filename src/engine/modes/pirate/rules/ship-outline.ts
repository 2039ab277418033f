// The shape with which the ship touches things. It is a box that turns with the ship on the open sea, so that it touches
// what it is seen to touch.
import { type PirateRun, type SeaThing, SHIP_Z } from "./state";

/** Half the ship's width and length. They are added to a thing's own size. */
const HALF_WIDTH = 1.4;
const HALF_LENGTH = 3;
/** How near to the ship's middle a near miss passes. `abeam` counts from the thing's side, `along` from its middle. */
const NEAR_MISS = { abeam: 2.7, along: 2 };

export function touchesShip(run: PirateRun, thing: SeaThing, heading = run.heading): boolean {
  return (
    abeamOf(run, thing, heading) < thing.r + HALF_WIDTH &&
    alongOf(run, thing, heading) < thing.r + HALF_LENGTH
  );
}

/** Whether a thing passes close by the ship's side without touching it. */
export function missesNarrowly(run: PirateRun, thing: SeaThing): boolean {
  const abeam = abeamOf(run, thing, run.heading);
  if (abeam <= thing.r + HALF_WIDTH || abeam >= thing.r + NEAR_MISS.abeam) return false;
  return alongOf(run, thing, run.heading) < NEAR_MISS.along;
}

/** How far a thing is from the ship's middle to its sides; below, towards bow or stern. */
function abeamOf({ x }: PirateRun, thing: SeaThing, heading: number): number {
  return Math.abs((thing.x - x) * Math.cos(heading) - (thing.z - SHIP_Z) * Math.sin(heading));
}

function alongOf({ x }: PirateRun, thing: SeaThing, heading: number): number {
  return Math.abs((thing.x - x) * Math.sin(heading) + (thing.z - SHIP_Z) * Math.cos(heading));
}
