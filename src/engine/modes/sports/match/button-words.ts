// What a sport's buttons are called, as source texts.
import { PASS, type SportDef, type TouchButton } from "../rules/catalogue";

/** Gives what a button does now, or an empty text if it does nothing. `alone` is true for an athlete without mates. */
export function wordNow({ touch }: SportDef, name: TouchButton, hasBall: boolean, alone: boolean): string {
  const { only, without } = touch;
  if (only?.[name] === (hasBall ? "without" : "with")) return "";
  if (!hasBall && without?.[name]) return without[name].does;
  if (alone && touch[name] === PASS) return touch.hit;
  return touch[name] ?? "";
}

/** Gives what a button does with and without the ball. */
export function wordOf({ touch }: SportDef, name: TouchButton, alone = false): string | undefined {
  const without = touch.without?.[name];
  if (alone && touch[name] === PASS) return without?.does;
  return without?.both ?? touch[name];
}
