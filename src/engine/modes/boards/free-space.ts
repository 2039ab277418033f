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

/** The largest part of the window that no panel covers. Each panel in turn cuts off a strip at that side where the
 * most is left. */
export function freeSpace(whole: Space, panels: Iterable<Space>, worth = area): Space {
  const sizeOf = ({ bottom, left, right, top }: Space) =>
    worth(Math.max(0, right - left), Math.max(0, bottom - top));
  let free: Space = { left: whole.left, top: whole.top, right: whole.right, bottom: whole.bottom };
  for (const { bottom, left, right, top } of panels) {
    const across = Math.max(left, free.left) < Math.min(right, free.right);
    const down = Math.max(top, free.top) < Math.min(bottom, free.bottom);
    if (!across || !down) continue;
    const rests: Space[] = [
      { ...free, bottom: top },
      { ...free, top: bottom },
      { ...free, left: right },
      { ...free, right: left },
    ];
    free = rests.reduce((best, rest) => (sizeOf(rest) > sizeOf(best) ? rest : best));
  }
  return free;
}
