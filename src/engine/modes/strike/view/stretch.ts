// Stretches figures for a camera that looks from above. It would show little more than the tops of their heads, so
// they are drawn as if it were lower: higher, and flatter from front to back. Then faces, ears and tails are visible.

/** How many times wider, higher and deeper than usual a figure is, seen from the camera. */
export type Stretch = readonly [wide: number, high: number, deep: number];

/** Above streets and houses, figures of their real size would be hard to find. */
const LARGER = 1.15;
/** The angles, in degrees, from which figures seem to be seen, and up to which the camera may be above them. */
const SEEN_FROM = 33;
const STEEPEST = 60;

/** `elevation` is the camera's angle above the ground, in degrees. */
export function stretchBelow(elevation: number): Stretch {
  const real = (Math.min(STEEPEST, elevation) * Math.PI) / 180;
  const seen = Math.min(real, (SEEN_FROM * Math.PI) / 180);
  return [LARGER, (LARGER * Math.cos(seen)) / Math.cos(real), (LARGER * Math.sin(seen)) / Math.sin(real)];
}
