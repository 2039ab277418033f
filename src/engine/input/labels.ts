// Keys and buttons as players know them.
import { translate } from "../texts/translate";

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

/** Letters, digits and the number block are named by what stands on the key. */
const PREFIXES = [
  ["Key", ""],
  ["Digit", ""],
  ["Numpad", "Num "],
] as const;

export function keyLabel(code: string): string {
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
