// What a level may say of its mouth, and how finely it is built for that.
import type { ComponentOf } from "../../../level/components";

export type MouthOptions = ComponentOf<"mouth3d">;

const PLAIN_STYLES: readonly string[] = ["toon", "cartoon", "pbr"];

/** Replaces an unknown style by the realistic one. */
export function withKnownStyle(options: MouthOptions): MouthOptions {
  return PLAIN_STYLES.includes(options.style) ? options : { ...options, style: "real" };
}

export interface MouthDetail {
  /** The mouth has the finest meshes: it is realistic, and not on a phone. */
  readonly fine: boolean;
  /** The mouth is drawn without shadows and reflections. */
  readonly flat: boolean;
  /** Gives one of three values, depending on how finely the mouth is built. */
  pick<T>(fine: T, normal: T, coarse: T): T;
}

export function mouthDetail(style: MouthOptions["style"], coarsePointer: boolean): MouthDetail {
  const toon = style === "toon";
  const fine = style === "real" && !coarsePointer;
  return {
    fine,
    flat: toon || style === "cartoon",
    pick: (best, normal, coarse) => (fine ? best : toon ? coarse : normal),
  };
}
