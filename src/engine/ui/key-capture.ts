// Waits for the key or pad button that an action is to be bound to.
import { type Action, bindings, type RebindDevice, rebind } from "../input/bindings";
import { codeOf, isQuickOk } from "../input/input";
import { codeLabel } from "./glyphs";
import { actionLabel } from "./key-table";

export interface Capture {
  readonly device: RebindDevice;
  readonly action: Action;
}

interface CaptureEvents {
  /** It began or ended. */
  changed(): void;
  toast(text: string): void;
  bound(): void;
}

export class KeyCapture {
  /** The binding that waits for its key or button. */
  current: Capture | null = null;
  /** A capture ended: the host ignores that frame's menu input and clears this. */
  justCaptured = false;

  constructor(private readonly events: CaptureEvents) {}

  start(device: RebindDevice, action: Action): void {
    this.end();
    this.current = { device, action };
    window.addEventListener("keydown", this.onKey, true);
    this.events.changed();
  }

  cancel(): void {
    this.end();
    this.justCaptured = true;
    this.events.changed();
  }

  finish(code: string): void {
    // A quick second press of what chose the row is not meant for it.
    if (!this.current || isQuickOk(code)) return;
    const { device, action } = this.current;
    this.end();
    this.justCaptured = true;
    const loser = rebind(device, action, code);
    if (loser) this.tellSwap(device, [action, loser]);
    this.events.bound();
    this.events.changed();
  }

  /** A pad button ends every capture, and is taken where one was waited for. */
  padPressed(code: string): void {
    if (this.current?.device === "pad") this.finish(code);
    else this.cancel();
  }

  /** Ends a capture without a word, as when its screen is left. */
  end(): void {
    window.removeEventListener("keydown", this.onKey, true);
    this.current = null;
  }

  /** A captured key moves neither the menu nor the game. One that is still held chose the row. */
  private readonly onKey = (event: KeyboardEvent): void => {
    event.preventDefault();
    event.stopImmediatePropagation();
    if (event.repeat) return;
    if (event.code === "Escape") this.cancel();
    else if (this.current?.device === "keys") this.finish(codeOf(event));
  };

  private tellSwap(device: RebindDevice, actions: readonly Action[]): void {
    const named = actions
      .map((action) => ({ label: actionLabel(action), code: bindings[device][action]?.[0] }))
      .filter(({ label }) => label !== "")
      .map(({ label, code }) => `${label}: ${code === undefined ? "—" : codeLabel(device, code)}`);
    if (named.length > 0) this.events.toast(named.join(" · "));
  }
}
