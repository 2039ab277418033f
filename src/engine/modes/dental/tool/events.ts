// What a step of the tool brings about, in order.
import type { Vector3 } from "three";
import type { Block } from "../../../world/world";

export type ToolEvent =
  | { readonly type: "press"; readonly group: string }
  | {
      readonly type: "scrub";
      readonly at: Vector3;
      readonly normal: Vector3;
      readonly color: string;
      readonly model: string;
    }
  | WorkEvent
  | { readonly type: "wrong"; readonly text: string }
  | { readonly type: "hurt"; readonly at: Vector3; readonly text: string }
  | { readonly type: "mirror"; readonly at: Vector3 };

/** A block is done, or enough of a layer went. */
export interface WorkEvent {
  readonly type: "clean";
  readonly group: string;
  readonly block?: Block;
  readonly at: Vector3;
  readonly color: string;
  /** Art that the block takes. */
  readonly fill?: string;
}
