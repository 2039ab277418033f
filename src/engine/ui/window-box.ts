// Measures where an element stands in the window, and says up to which height a window is low.

/** A wide window up to this height, in pixels, is that of a phone held sideways, where thumbs cover the lower corners.
 * The style sheets say the same. */
export const LOW_WINDOW = 500;

/** What the style sheets zoom: the overlay, and pages of modes with a zoom of their own, which have this class. Each is as
 * wide as the window. */
const ZOOMED = ".ui, .zoomed";

/** Gives the box in window pixels. */
export function windowBox(element: Element): DOMRect {
  const box = element.getBoundingClientRect();
  const scale = windowScale(element);
  return new DOMRect(box.x * scale, box.y * scale, box.width * scale, box.height * scale);
}

/** Gives how many window pixels one pixel of a measured box takes. Browsers disagree on whether such a box includes the
 * zoom, so what is zoomed is measured too and its known size tells. */
export function windowScale(element: Element): number {
  const width = element.closest(ZOOMED)?.getBoundingClientRect().width;
  return width ? window.innerWidth / width : 1;
}
