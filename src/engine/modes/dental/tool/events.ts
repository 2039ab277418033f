// What a step of the tool can bring about.
import type { Vector3 } from "three";
import type { Block } from "../../../world/world";
import type { ToolDef } from "./tools";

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
  /** The dirt there needs another tool, `right`, unless the level has none for it. */
  | { readonly type: "wrong"; readonly tool: ToolDef; readonly right: ToolDef | undefined }
  | { readonly type: "hurt" }
  | { readonly type: "mirror"; readonly at: Vector3 };

/** A block is done, or enough of a layer is gone. */
export interface WorkEvent {
  readonly type: "clean";
  readonly group: string;
  readonly block?: Block;
  readonly at: Vector3;
  readonly color: string;
  /** The picture that the block shows from then on. */
  readonly fill?: string;
}
