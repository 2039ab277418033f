// The way of keys and gamepad over the buttons of a card or a menu, as they lie on the screen.
import { type Box, nextBox, type Way } from "./next-box";
import { isScroller } from "./pieces";
import { windowBox } from "./window-box";

/** Farther up or down than anything on a page. */
const BEYOND = 1e6;

export class ButtonWay {
  /** Where going up and down began, while it lasts: wide buttons on the way lead nobody aside. */
  private column = 0;
  /** The button to which it led last. */
  private at: HTMLElement | null = null;

  /** With `round` up and down lead on at the other end, as menus do. */
  constructor(private readonly round = false) {}

  /** The button that lies that way. In a row that has the main one, up and down lead to it. */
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

  /** Goes there. */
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

/** How menus are told to move: on or back, down the screen or along a row. */
export function wayOf(delta: number, sideways: boolean): Way {
  if (sideways) return delta < 0 ? "left" : "right";
  return delta < 0 ? "up" : "down";
}

const isSideways = (way: Way) => way === "left" || way === "right";

function otherEnd({ left, right }: Box, way: Way): Box {
  const y = way === "down" ? -BEYOND : BEYOND;
  return { left, right, top: y, bottom: y };
}

/** What a list has scrolled away lies at its edge, and not behind the buttons around it. */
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
