// The keys as the fixed steps see them. A press counts in exactly one step: not in several when a frame holds
// many, and not in none when it falls into a frame too short for a step.
import type { ActionInput } from "../contracts/mode";

/** The actions whose press means something to a body. */
const PRESSED_ACTIONS = ["left", "right", "forward", "back", "dash"] as const;

export class StepInput implements ActionInput {
  private readonly waiting = new Set<string>();

  constructor(private readonly input: ActionInput) {}

  /** Once a frame, before its steps. */
  collect(): void {
    for (const action of PRESSED_ACTIONS) if (this.input.hit(action)) this.waiting.add(action);
  }

  /** A step has seen them. */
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
