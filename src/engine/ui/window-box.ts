// Measures where an element stands in the window, and says up to which height a window is low.

/** A wide window up to this height, in pixels, is that of a phone held sideways, where thumbs cover the lower corners.
 * The style sheets say the same. */
export const LOW_WINDOW = 500;

/** Gives the box in window pixels. Browsers disagree on whether a measured box includes the overlay's zoom, so the
 * overlay is measured too and its known size tells. */
export function windowBox(element: Element): DOMRect {
  const box = element.getBoundingClientRect();
  const overlay = element.closest(".ui")?.getBoundingClientRect().width;
  const scale = overlay ? window.innerWidth / overlay : 1;
  return new DOMRect(box.x * scale, box.y * scale, box.width * scale, box.height * scale);
}
