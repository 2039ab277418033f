// Moves the selection of keys and gamepad from button to button, as they lie on the screen.
import { type Box, nextBox, type Way } from "./next-box";
import { isScroller } from "./pieces";
import { windowBox } from "./window-box";

/** A distance in pixels that is longer than any page. */
const BEYOND = 1e6;
/** The share of its height by which one press scrolls a list or text. */
const SCROLL = 0.5;
/** Pixels at the end of a list that can only be its margin. */
const MARGIN = 20;

export class ButtonWay {
  /** The column in which a way up or down began. It is kept until the way ends, so that wide buttons don't lead it
   * aside. */
  private column = 0;
  /** The button that was reached last. */
  private at: HTMLElement | null = null;

  /** With `round`, a way down from the last button leads to the first, and up from the first to the last, as in
   * menus. */
  constructor(private readonly round = false) {}

  /** Finds the next button in a direction. Up or down into a row with a main button, the main one is chosen. */
  ahead(
    from: HTMLElement,
    buttons: readonly HTMLElement[],
    way: Way,
    main?: HTMLElement | null,
  ): HTMLElement | null {
    const column = this.columnOf(from);
    const nearest = (start: Box, among: readonly HTMLElement[], boxes: readonly Box[]) => {
      const next = nextBox(start, boxes, way, column, main ? boxes[among.indexOf(main)] : undefined);
      return next && among[boxes.indexOf(next)];
    };
    const list = listAround(from);
    const own = list ? buttons.filter((button) => list.contains(button)) : [];
    const box = windowBox(from);
    const seen = buttons.map(seenBox);
    return (
      nearest(box, own, own.map(windowBox)) ??
      nearest(box, buttons, seen) ??
      (this.round && !isSideways(way) ? nearest(otherEnd(box, way), buttons, seen) : null)
    );
  }

  /** Moves the selection to the next button in a direction. */
  go(
    from: HTMLElement,
    buttons: readonly HTMLElement[],
    way: Way,
    main?: HTMLElement | null,
  ): HTMLElement | null {
    const next = this.ahead(from, buttons, way, main);
    if (!next) return null;
    this.column = isSideways(way) ? middleOf(next) : this.columnOf(from);
    this.at = next;
    return next;
  }

  private columnOf(button: HTMLElement): number {
    return button === this.at ? this.column : middleOf(button);
  }
}

function middleOf(button: HTMLElement): number {
  const { left, width } = windowBox(button);
  return left + width / 2;
}

/** Scrolls by one press. Answers whether there was anything left to show. */
export function scrollPart(part: HTMLElement, way: Way): boolean {
  const before = part.scrollTop;
  part.scrollTop += (way === "down" ? SCROLL : -SCROLL) * part.clientHeight;
  return part.scrollTop !== before;
}

/** Scrolls to what no button leads to: the end of a list before the selection leaves it, and a text before the selection
 * starts over at the menu's other end. Answers whether there was anything left to show. */
export function showRest(menu: HTMLElement, from: HTMLElement, next: HTMLElement | null, way: Way): boolean {
  if (isSideways(way)) return false;
  const sign = way === "down" ? 1 : -1;
  const list = listAround(from);
  const goesOn = next && sign * (windowBox(next).top - windowBox(from).top) > 0;
  if (goesOn && (!list || list.contains(next))) return false;
  const parts = list ? [list] : [menu, ...menu.querySelectorAll<HTMLElement>("*")].filter(isScroller);
  return parts.some((part) => restOf(part, way) > MARGIN && scrollPart(part, way));
}

/** How many pixels can still be scrolled. */
function restOf({ clientHeight, scrollHeight, scrollTop }: HTMLElement, way: Way): number {
  return way === "down" ? scrollHeight - clientHeight - scrollTop : scrollTop;
}

/** Turns a step of the menus into a direction: up or down, or left or right in a row. */
export function wayOf(delta: number, sideways: boolean): Way {
  if (sideways) return delta < 0 ? "left" : "right";
  return delta < 0 ? "up" : "down";
}

const isSideways = (way: Way) => way === "left" || way === "right";

function otherEnd({ left, right }: Box, way: Way): Box {
  const y = way === "down" ? -BEYOND : BEYOND;
  return { left, right, top: y, bottom: y };
}

/** A button that a list has scrolled out of sight counts as lying at the list's edge, not behind the buttons around
 * it. */
function seenBox(button: HTMLElement): Box {
  const box = windowBox(button);
  const list = listAround(button);
  if (!list) return box;
  const { top, bottom } = windowBox(list);
  return {
    left: box.left,
    right: box.right,
    top: Math.min(Math.max(box.top, top), bottom - 1),
    bottom: Math.max(Math.min(box.bottom, bottom), top + 1),
  };
}

function listAround({ parentElement: parent }: HTMLElement): HTMLElement | null {
  return !parent || isScroller(parent) ? parent : listAround(parent);
}
