// The part of the sea that a player sees on a phone held upright.
import { type PirateRun, type SeaThing, SHIP_Z } from "../../../src/engine/modes/pirate/rules/state";

export function inSight(thing: SeaThing): boolean {
  const ahead = SHIP_Z - thing.z;
  return ahead > -13 && ahead < 45 && Math.abs(thing.x) < 12.3 + 0.216 * ahead;
}

export function distanceToShip(run: PirateRun, thing: SeaThing): number {
  return Math.hypot(thing.x - run.x, thing.z - SHIP_Z);
}
