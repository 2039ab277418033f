// The keys that move the selection over the windows. The hero walks on beside them, so on a keyboard only a few keys
// belong to the windows, and all others to him.
import type { ActionInput, ModeHost } from "../../../contracts/mode";

const KEYS: Readonly<Record<string, readonly string[]>> = {
  forward: ["ArrowUp"],
  back: ["ArrowDown"],
  left: ["ArrowLeft"],
  right: ["ArrowRight"],
  confirm: ["Enter", "Space"],
  drop: ["Delete"],
};
const NONE: readonly string[] = [];

type Host = Pick<ModeHost, "device" | "input" | "keys" | "menuKeys">;

export function windowKeys({ device, input, keys, menuKeys }: Host): ActionInput {
  const answer = (ask: "held" | "hit") => (action: string) =>
    device() === "pad"
      ? menuKeys[ask](action)
      : (KEYS[action] ?? NONE).some(keys[ask]) ||
        // An arrow that no longer makes the hero walk still moves over the windows.
        (menuKeys[ask](action) && !input[ask](action));
  return { held: answer("held"), hit: answer("hit") };
}
