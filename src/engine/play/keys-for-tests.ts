// Keys that tests can hold and press.
import type { ActionInput } from "../contracts/mode";

export class Keys implements ActionInput {
  readonly down = new Set<string>();
  readonly pressed = new Set<string>();

  held(action: string): boolean {
    return this.down.has(action);
  }

  hit(action: string): boolean {
    return this.pressed.has(action);
  }

  /** Holds these actions and lets go of all others. */
  hold(...actions: string[]): void {
    this.down.clear();
    for (const action of actions) this.down.add(action);
  }
}
