// Where an element stands in the window.

/** In window pixels. Browsers disagree on whether the overlay's zoom is in a measured box, so the overlay itself is the
 * measure. */
export function windowBox(element: Element): DOMRect {
  const box = element.getBoundingClientRect();
  const overlay = element.closest(".ui")?.getBoundingClientRect().width;
  const scale = overlay ? window.innerWidth / overlay : 1;
  return new DOMRect(box.x * scale, box.y * scale, box.width * scale, box.height * scale);
}
