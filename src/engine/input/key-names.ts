// The names by which players know the keys and gamepad buttons.
import { translate } from "../texts/translate";
import type { RebindDevice } from "./bindings";

const KEY_LABELS: Readonly<Record<string, string>> = {
  Space: "Espaço",
  Enter: "Enter",
  Escape: "Esc",
  Backspace: "⌫",
  Tab: "Tab",
  ShiftLeft: "Shift",
  ShiftRight: "Shift D",
  ControlLeft: "Ctrl",
  ControlRight: "Ctrl D",
  AltLeft: "Alt",
  AltRight: "Alt D",
  ArrowLeft: "←",
  ArrowRight: "→",
  ArrowUp: "↑",
  ArrowDown: "↓",
  Backquote: "`",
  Minus: "-",
  Equal: "=",
  Comma: ",",
  Period: ".",
  Slash: "/",
  Semicolon: ";",
  Quote: "'",
  BracketLeft: "[",
  BracketRight: "]",
  Backslash: "\\",
};

const PAD_BUTTON_LABELS = [
  "A",
  "B",
  "X",
  "Y",
  "LB",
  "RB",
  "LT",
  "RT",
  "View",
  "Menu",
  "LS",
  "RS",
  "✚↑",
  "✚↓",
  "✚←",
  "✚→",
  "Xbox",
];

const STICK_LABELS: Readonly<Record<string, string>> = {
  PadLeft: "L ←",
  PadRight: "L →",
  PadUp: "L ↑",
  PadDown: "L ↓",
};

/** Codes of letters, digits and the number pad begin so, and end with the character on the key. */
const PREFIXES = [
  ["Key", ""],
  ["Digit", ""],
  ["Numpad", "Num "],
] as const;

/** Keys that show another character on the player's keyboard than on an American one. */
let ownNames: ReadonlyMap<string, string> = new Map();

interface KeyboardNavigator {
  readonly keyboard?: { getLayoutMap(): Promise<ReadonlyMap<string, string>> };
}

/** Learns what is printed on the player's keys, if the browser tells it: French keyboards have Z where American ones
 * have W. Resolves to true if any key differs from an American keyboard. */
export async function learnKeyNames(): Promise<boolean> {
  ownNames = new Map();
  // The browser refuses the question when a page that embeds the game forbids it.
  const signs = await (navigator as KeyboardNavigator).keyboard?.getLayoutMap().catch(() => null);
  const names = [...(signs ?? [])].map(([code, sign]) => [code, sign.toUpperCase()] as const);
  // On some keyboards digits need Shift. Their keys are named by the digit all the same.
  ownNames = new Map(names.filter(([code, name]) => !code.startsWith("Digit") && name !== keyLabel(code)));
  return ownNames.size > 0;
}

/** What French and German keyboards show where American ones have another sign, as far as the games name such keys. */
const LAYOUTS: readonly Readonly<Record<string, string>>[] = [
  { KeyQ: "A", KeyW: "Z", KeyA: "Q", KeyZ: "W", KeyM: ",", Semicolon: "M", Comma: ";", Period: ":" },
  { KeyY: "Z", KeyZ: "Y" },
];

/** Firefox and Safari don't tell what is printed on the keys, but a pressed letter shows it, also for the others. Gives
 * true if keys have got other names by it. */
export function learnKeyNamesBy({ code, key }: Pick<KeyboardEvent, "code" | "key">): boolean {
  // Other signs don't show it: with Shift, German keyboards have the same ones there as French keyboards without it.
  const layout = LAYOUTS.find((signs) => /^Key/.test(code) && signs[code] === key.toUpperCase());
  if (!layout || ownNames.size > 0) return false;
  ownNames = new Map(Object.entries(layout));
  return true;
}

export function codeLabel(device: RebindDevice, code: string): string {
  return device === "pad" ? padLabel(code) : keyLabel(code);
}

export function keyLabel(code: string): string {
  const own = ownNames.get(code);
  if (own) return own;
  const label = KEY_LABELS[code];
  if (label) return translate(label);
  for (const [prefix, shown] of PREFIXES) {
    if (code.startsWith(prefix)) return shown + code.slice(prefix.length);
  }
  return code;
}

export function padLabel(code: string): string {
  const number = code.slice("Pad".length);
  return STICK_LABELS[code] ?? PAD_BUTTON_LABELS[Number(number)] ?? `#${number}`;
}
