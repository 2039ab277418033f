// Waits for the key or pad button that an action is to be bound to.
import { type Action, bindings, type RebindDevice, rebind } from "../../input/bindings";
import { codeLabel } from "../glyphs";
import type { MenuContent } from "./menu-content";
import { actionLabel } from "./settings-screen";

interface CaptureEvents {
  rerender(): void;
  toast(text: string): void;
  onMenuMove(): void;
}

export class KeyCapture {
  /** A capture ended: the host ignores that frame's menu input and clears this. */
  justCaptured = false;

  constructor(
    private readonly content: MenuContent,
    private readonly events: CaptureEvents,
  ) {}

  start(device: RebindDevice, action: Action): void {
    this.end();
    this.content.capturing = { device, action };
    window.addEventListener("keydown", this.onKey, true);
    this.events.rerender();
  }

  cancel(): void {
    this.end();
    this.justCaptured = true;
    this.events.rerender();
  }

  finish(code: string): void {
    const { capturing } = this.content;
    if (!capturing) return;
    const { device, action } = capturing;
    this.end();
    this.justCaptured = true;
    const loser = rebind(device, action, code);
    if (loser) this.tellSwap(device, [action, loser]);
    this.events.onMenuMove();
    this.events.rerender();
  }

  /** Ends a capture without a word, as when its screen is left. */
  end(): void {
    window.removeEventListener("keydown", this.onKey, true);
    this.content.capturing = null;
  }

  /** A captured key moves neither the menu nor the game. */
  private readonly onKey = (event: KeyboardEvent): void => {
    event.preventDefault();
    event.stopImmediatePropagation();
    if (event.repeat) return;
    if (event.code === "Escape") this.cancel();
    else if (this.content.capturing?.device === "keys") this.finish(event.code);
  };

  private tellSwap(device: RebindDevice, actions: readonly Action[]): void {
    const named = actions
      .map((action) => ({ label: actionLabel(action), code: bindings[device][action]?.[0] }))
      .filter(({ label }) => label !== "")
      .map(({ label, code }) => `${label}: ${code === undefined ? "—" : codeLabel(device, code)}`);
    if (named.length > 0) this.events.toast(named.join(" · "));
  }
}
