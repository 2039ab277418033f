// Lets keys and gamepad reach the buttons of a board's HUD: the way to them leads over the board's near edge.
import type { ActionInput } from "../../contracts/mode";
import { pressSelected } from "../../ui/fresh-view";

const ON = "sel";

export class ToolSelection {
  private chosen: HTMLElement | null = null;

  constructor(
    private readonly hud: HTMLElement,
    private readonly onMove: () => void,
  ) {}

  /** Whether the keys are on the buttons and not on the board. */
  get open(): boolean {
    return this.chosen !== null;
  }

  enter(tool: HTMLElement | null = this.buttons[0] ?? null): void {
    this.choose(tool);
  }

  leave(): void {
    this.choose(null);
  }

  /** Call it in every frame of play without a card. */
  steer(input: ActionInput): void {
    if (!this.chosen) return;
    if (input.hit("confirm")) pressSelected(this.chosen);
    else if (input.hit("forward")) this.leave();
    else if (input.hit("left")) this.step(-1);
    else if (input.hit("right") || input.hit("back")) this.step(1);
    else return;
    this.onMove();
  }

  /** Writes the HUD again by `write`. The selected tool stays selected. If it can't be pressed any more, the keys go back
   * to the board: the same key pressed again must not press another tool. */
  renew(write: () => void): void {
    const { chosen } = this;
    write();
    if (chosen) this.choose(this.buttons.find(({ dataset }) => dataset.a === chosen.dataset.a) ?? null);
  }

  private get buttons(): HTMLElement[] {
    const all = [...this.hud.querySelectorAll<HTMLButtonElement>("button:not(:disabled)")];
    return all.filter(({ offsetParent }) => offsetParent !== null);
  }

  private step(by: number): void {
    const { buttons } = this;
    const now = this.chosen ? buttons.indexOf(this.chosen) : 0;
    this.choose(buttons.at((now + by) % buttons.length) ?? null);
  }

  private choose(button: HTMLElement | null): void {
    this.chosen?.classList.remove(ON);
    // Whoever goes on from a tool that Tab has reached leaves no focus behind. It would come back with the window.
    if (button !== this.chosen) this.chosen?.blur();
    button?.classList.add(ON);
    this.chosen = button;
  }
}
