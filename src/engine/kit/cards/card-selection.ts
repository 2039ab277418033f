// The way over a card's buttons by keys and gamepad. One of them is always selected, at first the main one.
import type { ActionInput } from "../../contracts/mode";
import { pressSelected } from "../../ui/fresh-view";
import { hostHandlesEnter } from "../../ui/pieces";

/** The ways that the steering actions lead on the screen. */
const WAYS = [
  { action: "forward", x: 0, y: -1 },
  { action: "back", x: 0, y: 1 },
  { action: "left", x: -1, y: 0 },
  { action: "right", x: 1, y: 0 },
] as const;
type Way = (typeof WAYS)[number];

export class CardSelection {
  constructor(
    private readonly card: HTMLElement,
    private readonly onMove: () => void,
    /** Null leaves Enter to the browser, for pages that the keyboard steers by Tab. */
    enter: "host" | null = "host",
  ) {
    if (enter) hostHandlesEnter(card);
    card.addEventListener("focusin", (event) => this.follow(event));
    // Only a pointer that really moved: under a resting one the buttons change by themselves.
    card.addEventListener("pointermove", (event) => {
      if (event.movementX !== 0 || event.movementY !== 0) this.follow(event);
    });
  }

  /** The selected button's `data-act`. */
  get act(): string | undefined {
    return this.selected?.dataset.act;
  }

  /** Selects the button with this act, or else the main one. */
  open(act?: string): void {
    const again = act && this.card.querySelector<HTMLElement>(`[data-act="${act}"]`);
    const main = () =>
      this.card.querySelector<HTMLElement>(".k-main") ?? this.card.querySelector("button:not([inert] *)");
    this.select(again || main());
  }

  navigate(input: ActionInput): void {
    if (input.hit("confirm")) {
      pressSelected(this.selected);
      return;
    }
    const way = WAYS.find(({ action }) => input.hit(action));
    const next = way && this.next(way);
    if (!next) return;
    this.select(next);
    next.scrollIntoView({ block: "nearest" });
    this.onMove();
  }

  /** The button to which this steering action would lead. */
  ahead(action: string): HTMLElement | null {
    const way = WAYS.find((each) => each.action === action);
    return way ? this.next(way) : null;
  }

  get selected(): HTMLElement | null {
    return this.card.querySelector(".sel");
  }

  private select(button: HTMLElement | null): void {
    this.selected?.classList.remove("sel");
    button?.classList.add("sel");
    if (document.activeElement !== button) button?.focus({ preventScroll: true });
  }

  private follow(event: Event): void {
    const button = (event.target as Element).closest<HTMLElement>("button");
    if (button && !button.classList.contains("sel")) this.select(button);
  }

  /** The nearest button that way; what lies aside counts as farther. */
  private next(way: Way): HTMLElement | null {
    const from = this.selected?.getBoundingClientRect();
    if (!from) return null;
    let best: HTMLElement | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (const button of this.card.querySelectorAll("button")) {
      if (button.disabled || button.offsetParent === null || button.closest("[inert]")) continue;
      const box = button.getBoundingClientRect();
      const dx = box.left + box.width / 2 - from.left - from.width / 2;
      const dy = box.top + box.height / 2 - from.top - from.height / 2;
      const ahead = dx * way.x + dy * way.y;
      const aside = Math.abs(dx * way.y) + Math.abs(dy * way.x);
      const distance = ahead + 2 * aside;
      if (ahead > 4 && distance < least) {
        least = distance;
        best = button;
      }
    }
    return best;
  }
}
