// Waits for the key or pad button to which the player wants to bind an action.
import { type Action, bindings, type RebindDevice, rebind } from "../input/bindings";
import { codeOf } from "../input/input";
import { codeLabel } from "../input/key-names";
import { isQuickOk } from "../input/quick-presses";
import { actionLabel } from "./key-table";

export interface Capture {
  readonly device: RebindDevice;
  readonly action: Action;
}

interface CaptureEvents {
  /** Called when waiting begins or ends. */
  changed(): void;
  toast(text: string): void;
  bound(): void;
}

export class KeyCapture {
  /** The binding that waits for its key or button, or null. */
  current: Capture | null = null;
  /** True when waiting has just ended. The host then ignores the menu input of that frame and clears this. */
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
    // A quick second press of the key that selected the row must not be bound.
    if (!this.current || isQuickOk(code)) return;
    const { device, action } = this.current;
    this.end();
    this.justCaptured = true;
    const loser = rebind(device, action, code);
    if (loser) this.tellSwap(device, [action, loser]);
    this.events.bound();
    this.events.changed();
  }

  /** Any pad button ends the waiting. It is bound if a pad button was asked for. */
  padPressed(code: string): void {
    if (this.current?.device === "pad") this.finish(code);
    else this.cancel();
  }

  /** Ends the waiting without binding anything, as when the player leaves the screen. */
  end(): void {
    window.removeEventListener("keydown", this.onKey, true);
    this.current = null;
  }

  /** A key that gets bound steers neither the menu nor the game. A key that is still held from selecting the row is
   * ignored. */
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
