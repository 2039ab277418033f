// Another page may hold the game in a frame. Turning the wheel over the game must not scroll that page.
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
