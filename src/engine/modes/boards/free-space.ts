// Finds the part of a picture that the panels of a HUD leave free.
export interface Space {
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly bottom: number;
}

type Worth = (width: number, height: number) => number;

const area: Worth = (width, height) => width * height;

/** A measure for `freeSpace`: the scale, up to `enough`, at which something of this size fits into a space. Of two
 * spaces with the same scale the larger is worth more. */
export function scaleOf(width: number, height: number, enough: number): Worth {
  return (w, h) => Math.min(w / width, h / height, enough) + 1e-9 * area(w, h);
}

/** The part of the window that no panel covers and that is worth the most. */
export function freeSpace(whole: Space, panels: readonly Space[], worth = area): Space {
  const { bottom, left, right, top } = whole;
  const at = panels.findIndex(
    (panel) =>
      Math.max(panel.left, left) < Math.min(panel.right, right) &&
      Math.max(panel.top, top) < Math.min(panel.bottom, bottom),
  );
  if (at < 0) return { left, top, right, bottom };
  // What is free lies wholly above, below, to the left or to the right of the panel.
  const panel = panels[at]!;
  const others = panels.slice(at + 1);
  const rests: Space[] = [
    { left, top, right, bottom: panel.top },
    { left, top: panel.bottom, right, bottom },
    { left, top, right: panel.left, bottom },
    { left: panel.right, top, right, bottom },
  ];
  const sizeOf = (space: Space) => worth(space.right - space.left, space.bottom - space.top);
  return rests
    .map((rest) => freeSpace(rest, others, worth))
    .reduce((best, rest) => (sizeOf(rest) > sizeOf(best) ? rest : best));
}
