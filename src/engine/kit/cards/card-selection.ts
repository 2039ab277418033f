// The way over a card's buttons by keys and gamepad. One of them is always selected, at first the main one.
import type { ActionInput } from "../../contracts/mode";
import { pressSelected } from "../../ui/fresh-view";
import { nextBox, type Way } from "../../ui/next-box";
import { hostHandlesEnter } from "../../ui/pieces";

/** The ways that the steering actions lead on the screen. */
const WAYS: readonly (readonly [action: string, way: Way])[] = [
  ["forward", "up"],
  ["back", "down"],
  ["left", "left"],
  ["right", "right"],
];

export class CardSelection {
  /** Where going up and down began, while it lasts: wide buttons on the way lead nobody aside. */
  private column: number | null = null;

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
    const way = WAYS.find(([action]) => input.hit(action))?.[1];
    const next = way && this.next(way);
    if (!next) return;
    const column = way === "up" || way === "down" ? this.ownColumn : null;
    this.select(next);
    this.column = column;
    next.scrollIntoView({ block: "nearest" });
    this.onMove();
  }

  /** The button to which this steering action would lead. */
  ahead(action: string): HTMLElement | null {
    const way = WAYS.find(([each]) => each === action)?.[1];
    return way ? this.next(way) : null;
  }

  get selected(): HTMLElement | null {
    return this.card.querySelector(".sel");
  }

  private select(button: HTMLElement | null): void {
    this.selected?.classList.remove("sel");
    button?.classList.add("sel");
    this.column = null;
    if (document.hasFocus() && document.activeElement !== button) button?.focus({ preventScroll: true });
  }

  private follow(event: Event): void {
    const button = (event.target as Element).closest<HTMLElement>("button");
    if (button && !button.classList.contains("sel")) this.select(button);
  }

  private next(way: Way): HTMLElement | null {
    const { selected } = this;
    if (!selected) return null;
    const buttons = [...this.card.querySelectorAll("button")].filter(
      (button) => !button.disabled && button.offsetParent !== null && !button.closest("[inert]"),
    );
    // What a list has scrolled away lies behind the buttons around it.
    const list = listAround(selected);
    const own = buttons.filter((button) => list?.contains(button));
    return this.nextAmong(own, selected, way) ?? this.nextAmong(buttons, selected, way);
  }

  private nextAmong(buttons: readonly HTMLElement[], from: HTMLElement, way: Way): HTMLElement | null {
    const boxes = buttons.map((button) => button.getBoundingClientRect());
    const main = boxes[buttons.findIndex((button) => button.matches(".k-main"))];
    const next = nextBox(from.getBoundingClientRect(), boxes, way, this.ownColumn, main);
    return buttons.find((_, i) => boxes[i] === next) ?? null;
  }

  private get ownColumn(): number {
    const { left = 0, width = 0 } = this.selected?.getBoundingClientRect() ?? {};
    return this.column ?? left + width / 2;
  }
}

function listAround({ parentElement: parent }: HTMLElement): HTMLElement | null {
  return !parent || parent.scrollHeight > parent.clientHeight ? parent : listAround(parent);
}
