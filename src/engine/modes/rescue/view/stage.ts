// What all pictures of a level's beings need to know of the place where they stand.
import type { Group } from "three";
import type { ComponentOf } from "../../../level/components";
import type { RescueState } from "../rules/state";
import type { SideCamera } from "./side-camera";

export interface Stage {
  readonly root: Group;
  readonly state: RescueState;
  readonly camera: SideCamera;
  readonly visual: ComponentOf<"rescue">["visual"];
}

export interface Actor {
  /** `now` counts the seconds that the pictures have moved. */
  update(dt: number, now: number): void;
  dispose(): void;
}

/** Off and on again, so many times a second. */
export function blinksOff(now: number, rate: number): boolean {
  return Math.floor(now * rate) % 2 === 0;
}
