// A gamepad on a page that was made for Tab and mouse: the cross chooses a button or scrolls, A presses, B leads back.
import type { CodeInput } from "../contracts/mode";
import { CardSelection } from "./cards/card-selection";
import "./page-pad.css";

const UP = ["Pad12", "PadUp"];
const DOWN = ["Pad13", "PadDown"];
const LEFT = ["Pad14", "PadLeft"];
const RIGHT = ["Pad15", "PadRight"];
const STEERING = [
  { action: "forward", codes: UP },
  { action: "back", codes: DOWN },
  { action: "left", codes: LEFT },
  { action: "right", codes: RIGHT },
  { action: "confirm", codes: ["Pad0"] },
] as const;
const KEYS: Readonly<Record<string, readonly string[]>> = {
  Enter: ["Pad0"],
  Space: ["Pad0"],
  Escape: ["Pad1"],
  ArrowUp: UP,
  ArrowDown: DOWN,
  ArrowLeft: LEFT,
  ArrowRight: RIGHT,
};
/** Of the scrolled part's height. */
const SCROLL = 0.4;

/** The gamepad was pressed where the keyboard has this key. */
export function hitByPad({ hit }: CodeInput, key: string): boolean {
  return KEYS[key]?.some(hit) ?? false;
}

/** Keys by code, with the gamepad's cross for the arrows, A for Enter and Space, B for Escape. */
export function withPad(keys: CodeInput): CodeInput {
  return {
    held: (code) => keys.held(code) || (KEYS[code]?.some(keys.held) ?? false),
    hit: (code) => keys.hit(code) || hitByPad(keys, code),
  };
}

export class PagePad {
  private readonly selection: CardSelection;

  constructor(
    page: HTMLElement,
    private readonly keys: CodeInput,
    private readonly back: () => void,
    /** What lies between far buttons is there to be read. */
    private readonly scrolled: () => HTMLElement | null = () => null,
  ) {
    page.classList.add("k-pad-page");
    this.selection = new CardSelection(page, () => {}, null);
  }

  /** Every frame in which the page is open. */
  update(): void {
    const { keys, selection } = this;
    if (keys.hit("Pad1")) {
      this.back();
      return;
    }
    const action = this.pressed();
    if (!action) return;
    if (!selection.selected) selection.open();
    else if (!this.scroll(action) && !this.leaveList(action))
      selection.navigate({ hit: (asked) => asked === action, held: () => false });
  }

  /** Down may go on and on, so left and right lead out of a list where nothing lies beside. */
  private leaveList(action: string): boolean {
    const part = this.scrolled();
    const sideways = action === "left" || action === "right";
    if (!part?.contains(this.selection.selected) || !sideways || this.selection.ahead(action)) return false;
    this.selection.leave(part);
    return true;
  }

  private pressed(): string | null {
    for (const { action, codes } of STEERING)
      for (const code of codes) if (this.keys.hit(code)) return action;
    return null;
  }

  private scroll(action: string): boolean {
    const part = this.scrolled();
    const way = action === "back" ? 1 : action === "forward" ? -1 : 0;
    if (!part || way === 0) return false;
    const { top, bottom, height } = part.getBoundingClientRect();
    const next = this.selection.ahead(action)?.getBoundingClientRect();
    if (next && next.bottom > top && next.top < bottom) return false;
    const before = part.scrollTop;
    part.scrollTop += way * SCROLL * height;
    return part.scrollTop !== before;
  }
}
