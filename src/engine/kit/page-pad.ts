// Lets a gamepad use a page that was made for Tab and mouse: the cross selects a button or scrolls, A presses it, B
// leads back.
import type { CodeInput } from "../contracts/mode";
import { scrollPart } from "../ui/button-way";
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

/** Whether the gamepad was pressed where the keyboard has this key. */
export function hitByPad({ hit }: CodeInput, key: string): boolean {
  return KEYS[key]?.some(hit) ?? false;
}

/** The input with the gamepad's buttons added to the keys: the cross to the arrows, A to Enter and Space, B to
 * Escape. */
export function withPad(keys: CodeInput): CodeInput {
  return {
    held: (code) => keys.held(code) || (KEYS[code]?.some(keys.held) ?? false),
    hit: (code) => keys.hit(code) || hitByPad(keys, code),
  };
}

export class PagePad {
  private readonly selection: CardSelection;
  /** The `data-act` of the button that was selected last. */
  private act: string | undefined;

  constructor(
    page: HTMLElement,
    private readonly keys: CodeInput,
    private readonly back: () => void,
    /** `scrolled` gives the part of the page that scrolls between buttons that are far apart, so that what stands
     * between them can be read. */
    private readonly scrolled: () => HTMLElement | null = () => null,
  ) {
    page.classList.add("k-pad-page");
    this.selection = new CardSelection(page, () => {}, null);
  }

  /** Selects a button on a page that has just been drawn: the same as before, or else the main one. */
  select(): void {
    const { selection } = this;
    if (selection.selected) this.act = selection.act;
    else selection.open(this.act);
  }

  /** The next page selects its main button. Call it between pages that don't belong together. */
  forget(): void {
    this.act = undefined;
  }

  /** Call it in every frame in which the page is open. */
  update(): void {
    const { keys, selection } = this;
    if (keys.hit("Pad1")) {
      this.back();
      return;
    }
    const action = this.pressed();
    if (!action) return;
    if (!selection.selected) selection.open();
    else if (!this.walk(action) && !this.scroll(action) && !this.leaveList(action))
      selection.navigate({ hit: (asked) => asked === action, held: () => false });
  }

  /** Moves from one piece of a text to the next, such as from verse to verse. Left and right leave the text. */
  private walk(action: string): boolean {
    const { selected } = this.selection;
    if (!selected || selected instanceof HTMLButtonElement) return false;
    const { nextElementSibling: next, parentElement: text, previousElementSibling: previous } = selected;
    const piece = action === "back" ? next : action === "forward" ? previous : null;
    if (piece) this.selection.moveTo(piece as HTMLElement);
    else if (action === "left" || action === "right") this.selection.leave(text!);
    else return false;
    return true;
  }

  /** A list can be long, so left and right leave it when no button lies beside the selected one. */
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
    const way = action === "back" ? "down" : action === "forward" ? "up" : null;
    if (!part || !way) return false;
    const { top, bottom } = part.getBoundingClientRect();
    const next = this.selection.ahead(action)?.getBoundingClientRect();
    if (next && next.bottom > top && next.top < bottom) return false;
    return scrollPart(part, way);
  }
}
