// The steps in which a page is read. A step is a balloon, or a panel that has none.
import type { ComicPage } from "./book";

export interface ReadStep {
  readonly panel: number;
  /** The index of the balloon, or -1 for a panel without one. */
  readonly balloon: number;
}

export function readSteps({ panels, balloons }: ComicPage): readonly ReadStep[] {
  if (panels.length === 0) return [{ panel: 0, balloon: -1 }];
  return panels.flatMap((_, panel) => {
    const own = balloons.flatMap((balloon, i) => (balloon.panel === panel ? [{ panel, balloon: i }] : []));
    return own.length > 0 ? own : [{ panel, balloon: -1 }];
  });
}
