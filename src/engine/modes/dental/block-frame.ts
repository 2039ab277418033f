// What a window shows of the teeth in a level of blocks.
import type { PerspectiveCamera } from "three";

/** In shares of what the lens alone would show: `size` of it, moved up by `rise`, so that the tooth has air above it. An
 * upright phone shows a good part of the teeth beside it, too. */
const FRAMES = { wide: { size: 1, rise: 0.063 }, narrow: { size: 1.25, rise: 0.095 } } as const;
const NARROW = 0.8;

export function frameTeeth(camera: PerspectiveCamera): void {
  const { aspect, view } = camera;
  const { rise, size } = FRAMES[aspect < NARROW ? "narrow" : "wide"];
  const edge = (1 - size) / 2;
  if (view?.enabled && view.offsetY === edge - rise) return;
  camera.setViewOffset(aspect, 1, edge * aspect, edge - rise, size * aspect, size);
}
