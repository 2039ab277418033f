// Measures where an element stands in the window.

/** Gives the box in window pixels. Browsers disagree on whether a measured box includes the overlay's zoom, so the
 * overlay is measured too and its known size tells. */
export function windowBox(element: Element): DOMRect {
  const box = element.getBoundingClientRect();
  const overlay = element.closest(".ui")?.getBoundingClientRect().width;
  const scale = overlay ? window.innerWidth / overlay : 1;
  return new DOMRect(box.x * scale, box.y * scale, box.width * scale, box.height * scale);
}
