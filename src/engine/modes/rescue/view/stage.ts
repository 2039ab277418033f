// What the pictures of beings and things need to know about the level in which they stand.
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
  /** `now` is the number of seconds for which the pictures have been moving. */
  update(dt: number, now: number): void;
  dispose(): void;
}

/** Whether something that blinks `rate` times a second is hidden now. */
export function blinksOff(now: number, rate: number): boolean {
  return Math.floor(now * rate) % 2 === 0;
}
