// One line that tells what keys, gamepad buttons or thumbs do, for the device that the player uses.
import { html, type Markup } from "../core/markup";
import { bindings } from "../input/bindings";
import { isPadCode } from "../input/gamepad";
import type { Device } from "../input/input";
import { codeLabel } from "../input/key-names";
import { translate } from "../texts/translate";
import { glyphChanges } from "../ui/glyphs";
import { makeDiv } from "../ui/pieces";
import "./hint-line.css";

export interface Hint {
  /** Actions and codes whose keys or buttons the hint names. Actions are named as the player has bound them. Without
   * any, the hint's text is shown for every device. */
  readonly press: readonly string[];
  /** The label of the thumb button, or the name of the gesture. On touch screens, a hint without it isn't shown. */
  readonly thumb?: string;
  /** What the press does, as a source text. */
  readonly text: string;
}

/** Seconds that a line stays by default. */
const SECONDS = 9;

/** The names of what the player presses for these actions and codes, one for each key or button. */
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
  private drawnAt = 0;
  private left = 0;
  private shown = false;

  /** `classes` places the line. A line that shall stay for as long as its hints apply has endless `seconds`. */
  constructor(
    parent: HTMLElement,
    classes = "",
    private readonly seconds = SECONDS,
  ) {
    this.el = makeDiv(`k-hints ${classes}`);
    parent.append(this.el);
  }

  /** Call it in every frame, with null while there is nothing to tell. The same hints show once for each device. */
  update(dt: number, device: Device, hints: readonly Hint[] | null): void {
    const changes = glyphChanges();
    if (hints !== this.hints || device !== this.device || changes !== this.drawnAt) {
      if (hints && (hints !== this.told || device !== this.device)) this.left = this.seconds;
      this.hints = hints;
      this.drawnAt = changes;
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

  /** Also writes the hints again after a menu, since language and keys may have changed there. */
  private write(hints: readonly Hint[], device: Device): void {
    this.told = hints;
    this.device = device;
    const entries = hints.flatMap((hint) => hintMarkup(hint, device) ?? []);
    // While the line fades out, its words stay.
    if (entries.length > 0) this.el.innerHTML = html`${entries}`.text;
    else this.left = 0;
  }
}
