// Another page may hold the game in a frame. Neither the wheel over the game nor its menus may scroll that page, and the
// game must know when that page hides it.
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

/** Scrolls the list around an element until it shows. The browser's own way would also scroll the page around the game. */
export function showInList(element: Element): void {
  let list = element.parentElement;
  while (list && !isScroller(list)) list = list.parentElement;
  if (!list) return;
  const [own, seen] = [element.getBoundingClientRect(), list.getBoundingClientRect()];
  const way = Math.min(0, own.top - seen.top) || Math.max(0, own.bottom - seen.bottom);
  // The overlay is zoomed, and the scroll position isn't.
  list.scrollTop += (way * list.offsetHeight) / seen.height;
}

let inSight = true;

/** False while the page around the game hides its frame, or has scrolled it away. Browsers count neither as a hidden
 * page. */
export const isInSight = () => inSight;

/** Calls `changed` whenever `isInSight` has changed. */
export function watchFrame(game: Element, changed: () => void): void {
  if (window.parent === window) return;
  const look = (entries: IntersectionObserverEntry[]) => {
    // Browsers say that a frame intersects the window even when it is folded up, so the part that shows counts.
    const shows = entries[entries.length - 1].intersectionRatio > 0;
    if (shows === inSight) return;
    inSight = shows;
    changed();
  };
  new IntersectionObserver(look, { threshold: Number.EPSILON }).observe(game);
}
