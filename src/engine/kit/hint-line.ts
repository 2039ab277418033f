// One line that tells what keys, pad buttons or thumbs do, in the words of the device that the player holds.
import { html, type Markup } from "../core/markup";
import { bindings } from "../input/bindings";
import { isPadCode } from "../input/gamepad";
import type { Device } from "../input/input";
import { translate } from "../texts/translate";
import { codeLabel } from "../ui/glyphs";
import { makeDiv } from "../ui/pieces";
import "./hint-line.css";

export interface Hint {
  /** Actions, which are named as the player bound them, and codes that are the mode's own: of both devices together. With
   * none of them the text alone is told, to everybody. */
  readonly press: readonly string[];
  /** What stands on the thumb button, or the gesture. Thumbs are told nothing else. */
  readonly thumb?: string;
  /** Source text, like `thumb`. */
  readonly text: string;
}

/** Long enough to read it; then the picture is free. */
const SECONDS = 9;

/** What the player presses there, one name a key or button. */
export function pressNames(press: readonly string[], device: "keys" | "pad"): string[] {
  return press.flatMap((name) => {
    const bound = Object.hasOwn(bindings[device], name);
    const code = bound ? bindings[device][name][0] : name;
    if (code === undefined || (!bound && isPadCode(code) !== (device === "pad"))) return [];
    return [codeLabel(device, code)];
  });
}

function hintMarkup({ press, thumb, text }: Hint, device: Device): Markup | null {
  if (press.length === 0) return html`<span>${translate(text)}</span>`;
  const names = device !== "touch" ? pressNames(press, device) : thumb ? [translate(thumb)] : [];
  if (names.length === 0) return null;
  return html`<span>${names.map((name) => html`<kbd>${name}</kbd>`)} ${translate(text)}</span>`;
}

export class HintLine {
  private readonly el: HTMLElement;
  private hints: readonly Hint[] | null = null;
  private told: readonly Hint[] | null = null;
  private device: Device | null = null;
  private left = 0;
  private shown = false;

  /** `classes` place it. A line that stays for as long as its hints hold has endless `seconds`. */
  constructor(
    parent: HTMLElement,
    classes = "",
    private readonly seconds = SECONDS,
  ) {
    this.el = makeDiv(`k-hints ${classes}`);
    parent.append(this.el);
  }

  /** Every frame; null while there is nothing to tell. The same hints are told once a device. */
  update(dt: number, device: Device, hints: readonly Hint[] | null): void {
    if (hints !== this.hints || device !== this.device) {
      if (hints && (hints !== this.told || device !== this.device)) this.left = this.seconds;
      this.hints = hints;
      if (hints) this.write(hints, device);
    }
    if (hints) this.left -= dt;
    const shown = hints !== null && this.left > 0;
    if (shown === this.shown) return;
    this.shown = shown;
    this.el.classList.toggle("on", shown);
  }

  dispose(): void {
    this.el.remove();
  }

  /** Also when they come back from behind a menu, where language and keys may have changed. */
  private write(hints: readonly Hint[], device: Device): void {
    this.told = hints;
    this.device = device;
    const entries = hints.flatMap((hint) => hintMarkup(hint, device) ?? []);
    // While it fades, the line keeps its words.
    if (entries.length > 0) this.el.innerHTML = html`${entries}`.text;
    else this.left = 0;
  }
}
