// Gives the keys to the fixed steps so that each press counts in exactly one step. A frame can have several steps, or
// none if it is short.
import type { ActionInput } from "../contracts/mode";

/** The actions that begin with a press, besides those that are held. */
const PRESSED_ACTIONS = ["left", "right", "forward", "back", "dash"] as const;

export class StepInput implements ActionInput {
  private readonly waiting = new Set<string>();

  constructor(private readonly input: ActionInput) {}

  /** Must be called once a frame, before its fixed steps. */
  collect(): void {
    for (const action of PRESSED_ACTIONS) if (this.input.hit(action)) this.waiting.add(action);
  }

  /** Forgets the presses, since a step has used them. */
  spend(): void {
    this.waiting.clear();
  }

  held(action: string): boolean {
    return this.input.held(action);
  }

  hit(action: string): boolean {
    return this.waiting.has(action);
  }
}
