// The keys and gamepad buttons of what the player can't bind, such as the valley's windows. One that he gives to an
// action does only that, and a free one takes its place here.
import { LEFT, RIGHT } from "../../core/signs";
import { bindings, type RebindDevice } from "../../input/bindings";
import { keyLabel, padLabel } from "../../input/key-names";
import { OwnKeys } from "../../kit/own-keys";

const KEYS = new OwnKeys(
  {
    inv: ["KeyI", "KeyB"],
    char: ["KeyC"],
    skills: ["KeyH"],
    quests: ["KeyL"],
    map: ["Tab"],
    scroll: ["KeyT"],
    training: ["KeyO"],
  },
  ["KeyG", "KeyM", "KeyR", "KeyU", "KeyV", "KeyY", "Digit5", "Digit6", "Digit7", "Digit8"],
);
const PAD = new OwnKeys(
  {
    inv: ["Pad14"],
    skills: ["Pad15"],
    map: ["Pad8"],
    scroll: ["Pad13"],
    /** Leads keys and gamepad into the panel of the training ground, and out of it. */
    training: ["Pad10"],
    /** The skill on the mouse's right button. It can also be put on another button of the skill bar. */
    rpgRight: ["Pad11"],
  },
  [3, 7, 6, 2, 5, 4, 12, 1, 0, 11].map((button) => `Pad${button}`),
);

type Use = keyof typeof KEYS.codes | keyof typeof PAD.codes;

/** These signs stand for the gamepad's cross, because small arrows beside an icon are hard to see. */
const CROSS: Readonly<Record<string, string>> = { Pad12: "▲", Pad13: "▼", Pad14: LEFT, Pad15: RIGHT };

export function codesOf(use: string, device: RebindDevice): readonly string[] | undefined {
  const lists: Readonly<Record<string, readonly string[]>> = device === "pad" ? PAD.codes : KEYS.codes;
  return lists[use];
}

/** Whether one of the keys and buttons that now stand for this use is pressed. */
export function pressesOwn(use: Use, isPressed: (code: string) => boolean): boolean {
  return (codesOf(use, "keys")?.some(isPressed) || codesOf(use, "pad")?.some(isPressed)) ?? false;
}

export function padSign(code: string): string {
  return CROSS[code] ?? padLabel(code);
}

/** What the player sees on the key or button of an action or a use, or "" if it has none. */
export function signOf(name: string, device: RebindDevice): string {
  const [code] = codesOf(name, device) ?? bindings[device][name] ?? [];
  if (code === undefined) return "";
  return device === "pad" ? padSign(code) : keyLabel(code);
}
