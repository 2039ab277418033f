// Another page may hold the game in a frame. Turning the wheel over the game must not scroll that page, and the game must
// know when that page hides it.
import { isScroller } from "./pieces";

export function keepPageAround(): void {
  if (window.parent === window) return;
  const turn = (event: WheelEvent) => {
    // With Ctrl held, the wheel zooms.
    if (!event.ctrlKey && !scrollsHere(event)) event.preventDefault();
  };
  window.addEventListener("wheel", turn, { passive: false });
}

/** Answers whether something in the game can be scrolled that way. */
function scrollsHere({ target, deltaY }: WheelEvent): boolean {
  for (let at = target as Element | null; at; at = at.parentElement) {
    const left = deltaY < 0 ? at.scrollTop : at.scrollHeight - at.clientHeight - at.scrollTop;
    if (left >= 1 && isScroller(at)) return true;
  }
  return false;
}

let inSight = true;

/** False while the page around the game hides its frame, or has scrolled it away. Browsers count neither as a hidden
 * page. Nothing may be scrolled into view then, since that would scroll the page around, too. */
export const isInSight = () => inSight;

/** Calls `turn` whenever `isInSight` has changed. */
export function watchFrame(game: Element, turn: () => void): void {
  if (window.parent === window) return;
  const look = (entries: IntersectionObserverEntry[]) => {
    // Browsers say that a frame intersects the window even when it is folded up, so the part that shows counts.
    const shows = entries[entries.length - 1].intersectionRatio > 0;
    if (shows === inSight) return;
    inSight = shows;
    turn();
  };
  new IntersectionObserver(look, { threshold: Number.EPSILON }).observe(game);
}
