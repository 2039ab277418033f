// Moves over a card's buttons by keys and gamepad. One button is always selected, at first the main one.
import type { ActionInput } from "../../contracts/mode";
import { ButtonWay, showRest } from "../../ui/button-way";
import { pressSelected } from "../../ui/fresh-view";
import type { Way } from "../../ui/next-box";
import { hostHandlesEnter } from "../../ui/pieces";
import { windowScale } from "../../ui/window-box";

/** The direction on the screen of each steering action. */
const WAYS: readonly (readonly [action: string, way: Way])[] = [
  ["forward", "up"],
  ["back", "down"],
  ["left", "left"],
  ["right", "right"],
];

/** A text can be pressed, too, such as a verse in its chapter. */
const TEXT = "[role=button]";

export class CardSelection {
  private readonly way = new ButtonWay();

  constructor(
    private readonly card: HTMLElement,
    private readonly onMove: () => void,
    /** Null leaves Enter to the browser, for pages on which the keyboard uses Tab. */
    enter: "host" | null = "host",
  ) {
    if (enter) hostHandlesEnter(card);
    card.addEventListener("focusin", (event) => this.follow(event));
    // Only a pointer that really moves selects. When buttons change under a resting pointer, the browser sends an
    // event, too.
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
    this.select(again || this.main || this.card.querySelector("button:not([inert] *)"));
  }

  /** In a slow frame, both a direction and a press may arrive. The direction comes first, as in the host's menus. */
  navigate(input: ActionInput): void {
    this.move(input);
    if (input.hit("confirm")) pressSelected(this.selected);
  }

  private move(input: ActionInput): void {
    const way = WAYS.find(([action]) => input.hit(action))?.[1];
    const { main, selected } = this;
    if (!way || !selected) return;
    const buttons = this.buttons();
    if (showRest(this.card, selected, this.way.ahead(selected, buttons, way, main), way)) return;
    const next = this.way.go(selected, buttons, way, main);
    if (next) this.moveTo(next);
  }

  moveTo(button: HTMLElement): void {
    this.select(button);
    button.scrollIntoView({ block: "nearest" });
    this.onMove();
  }

  /** The button to which this steering action would move. */
  ahead(action: string): HTMLElement | null {
    const way = WAYS.find(([each]) => each === action)?.[1];
    return way && this.selected ? this.way.ahead(this.selected, this.buttons(), way, this.main) : null;
  }

  /** Moves on to the first button behind a list. */
  leave(list: HTMLElement): void {
    // Buttons inside the list also follow it in the document, so a second flag tells them apart.
    const next = this.buttons().find(
      (button) => list.compareDocumentPosition(button) === Node.DOCUMENT_POSITION_FOLLOWING,
    );
    if (next) this.moveTo(next);
  }

  get selected(): HTMLElement | null {
    return this.card.querySelector(`button.sel, ${TEXT}.sel`);
  }

  select(button: HTMLElement | null): void {
    this.selected?.classList.remove("sel");
    button?.classList.add("sel");
    if (document.hasFocus() && document.activeElement !== button) button?.focus({ preventScroll: true });
  }

  private follow(event: Event): void {
    // A pointer presses a text without selecting it. A frame round a disabled button would promise that it works.
    const button = (event.target as Element).closest<HTMLElement>(`button:enabled, ${TEXT}:focus-visible`);
    if (button && !button.classList.contains("sel")) this.select(button);
  }

  private get main(): HTMLElement | null {
    return this.card.querySelector(".k-main");
  }

  private buttons(): HTMLElement[] {
    return [...this.card.querySelectorAll<HTMLElement>(`button, ${TEXT}`)].filter(
      (button) =>
        !button.matches(":disabled, [inert] *") &&
        button.offsetParent !== null &&
        (!button.matches(TEXT) || isUncovered(button)),
    );
  }
}

/** Whether the text's last line is in sight. Bars lie over the text of a page, and ways between their buttons don't
 * lead to what is behind them. */
function isUncovered(text: HTMLElement): boolean {
  const { height, left, top, width } = [...text.getClientRects()].at(-1)!;
  const scale = windowScale(text);
  return text.contains(document.elementFromPoint((left + width / 2) * scale, (top + height / 2) * scale));
}
