// Finds the part of a picture that the panels of a HUD leave free.
import { clamp } from "../../core/maths";

export interface Space {
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly bottom: number;
}

type Worth = (space: Space) => number;

/** How much smaller a thing may be for standing nearer to the window's middle. */
const MIDDLE = 0.5;

const area: Worth = ({ bottom, left, right, top }) => (right - left) * (bottom - top);

/** A measure for `freeSpace`: the scale, up to `enough`, at which something of this size fits into a space. It counts
 * less the farther the thing then stands from the window's middle. Of two equal spaces the larger is worth more. */
export function scaleOf(whole: Space, width: number, height: number, enough: number): Worth {
  const x = (whole.left + whole.right) / 2;
  const y = (whole.top + whole.bottom) / 2;
  return (space) => {
    const { bottom, left, right, top } = space;
    const scale = Math.min((right - left) / width, (bottom - top) / height, enough);
    const [across, down] = [(scale * width) / 2, (scale * height) / 2];
    const aside = Math.hypot(
      clamp(x, left + across, right - across) - x,
      clamp(y, top + down, bottom - down) - y,
    );
    return scale * (1 - (MIDDLE * aside) / (whole.bottom - whole.top)) + 1e-9 * area(space);
  };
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
  return rests
    .map((rest) => freeSpace(rest, others, worth))
    .reduce((best, rest) => (worth(rest) > worth(best) ? rest : best));
}
