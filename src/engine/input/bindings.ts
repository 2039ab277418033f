// Which keys and buttons stand for which action: the defaults, the player's own choice with its
// storing, and the names that players know the keys by.
import { isRecord } from "../core/plain-record";
import { warnOnce } from "../core/warn-once";
import { storageKey } from "../platform/config";
import { deviceStorage } from "../platform/storage";
import { translate } from "../texts/translate";

const DEFAULT_KEYS = {
  left: ["ArrowLeft", "KeyA"],
  right: ["ArrowRight", "KeyD"],
  jump: ["Space"],
  rotateLeft: ["KeyQ"],
  rotateRight: ["KeyE"],
  interact: ["KeyF"],
  green: ["Digit1"],
  blue: ["Digit2"],
  red: ["Digit3"],
  yellow: ["Digit4"],
  pause: ["Escape", "KeyP"],
  confirm: ["Enter", "Space"],
  mute: ["KeyN"],
  debug: ["Backquote", "F2"],
  forward: ["ArrowUp", "KeyW"],
  back: ["ArrowDown", "KeyS"],
  ascend: ["Space", "KeyR"],
  descend: ["KeyC", "ControlLeft"],
  dash: ["ShiftLeft", "ShiftRight"],
  attack: ["KeyJ", "KeyX"],
  special: ["KeyK", "KeyZ"],
} satisfies Record<string, readonly string[]>;

export type Action = keyof typeof DEFAULT_KEYS;

const DEFAULT_PAD: Readonly<Record<Action, readonly string[]>> = {
  left: ["PadLeft", "Pad14"],
  right: ["PadRight", "Pad15"],
  jump: ["Pad0"],
  rotateLeft: ["Pad4"],
  rotateRight: ["Pad5"],
  interact: ["Pad13", "Pad6"],
  green: ["Pad7", "Pad12"],
  blue: ["Pad2"],
  red: ["Pad1"],
  yellow: ["Pad3"],
  pause: ["Pad9"],
  confirm: ["Pad0"],
  mute: [],
  debug: [],
  forward: ["PadUp", "Pad12"],
  back: ["PadDown", "Pad13"],
  ascend: ["Pad0"],
  descend: ["Pad1"],
  dash: ["Pad2"],
  attack: ["Pad2", "Pad7"],
  special: ["Pad3"],
};

/** The actions that the player may rebind, in the order of the rebinding screens. */
export const REBIND_ACTIONS = [
  "left",
  "right",
  "jump",
  "rotateLeft",
  "rotateRight",
  "interact",
  "green",
  "blue",
  "red",
  "yellow",
  "forward",
  "back",
  "ascend",
  "descend",
  "dash",
  "attack",
  "special",
  "pause",
  "mute",
] as const satisfies readonly Action[];

export type RebindDevice = "keys" | "pad";

/** Codes by action. The first of a list is its main code, the one that interfaces show. */
type KeyBindings = Record<RebindDevice, Record<string, readonly string[]>>;

const CONTROLS_KEY = storageKey("controls");

const DEFAULTS: Readonly<Record<RebindDevice, Readonly<Record<Action, readonly string[]>>>> = {
  keys: DEFAULT_KEYS,
  pad: DEFAULT_PAD,
};
const DEVICES: readonly RebindDevice[] = ["keys", "pad"];

/** The bindings in use: every test of an action goes through them. */
export const bindings: KeyBindings = { keys: {}, pad: {} };
loadBindings();

function readStored(): Record<string, unknown> {
  try {
    const stored: unknown = JSON.parse(deviceStorage.getItem(CONTROLS_KEY) || "{}");
    if (isRecord(stored)) return stored;
  } catch (error) {
    warnOnce("[input] teclas guardadas ilegíveis: valem as padrão", error);
  }
  return {};
}

function isCodeList(value: unknown): value is string[] {
  return Array.isArray(value) && value.every((code) => typeof code === "string");
}

export function loadBindings(): void {
  const stored = readStored();
  for (const device of DEVICES) {
    const own = stored[device];
    for (const action of Object.keys(DEFAULT_KEYS) as Action[]) {
      const codes = isRecord(own) ? own[action] : undefined;
      bindings[device][action] = isCodeList(codes) ? codes : DEFAULTS[device][action];
    }
  }
}

/** Stores what differs from the defaults. */
function saveBindings(): void {
  const changed: KeyBindings = { keys: {}, pad: {} };
  for (const device of DEVICES) {
    for (const action of REBIND_ACTIONS) {
      const codes = bindings[device][action];
      const before = DEFAULTS[device][action];
      const same = codes.length === before.length && codes.every((code, i) => code === before[i]);
      if (!same) changed[device][action] = codes;
    }
  }
  deviceStorage.setItem(CONTROLS_KEY, JSON.stringify(changed));
}

/** Makes `code` the action's main code. Another action that held it takes the old main code in its place, or
 * just loses it. Gives the action that lost the code. */
export function rebind(device: RebindDevice, action: Action, code: string): Action | null {
  const lists = bindings[device];
  const previous = lists[action]?.[0];
  let loser: Action | null = null;
  for (const other of REBIND_ACTIONS) {
    const codes = lists[other];
    if (other === action || !codes.includes(code)) continue;
    const swaps = previous !== undefined && previous !== code && !codes.includes(previous);
    lists[other] = swaps
      ? codes.map((held) => (held === code ? previous : held))
      : codes.filter((held) => held !== code);
    loser = other;
  }
  lists[action] = [code, ...lists[action].slice(1).filter((held) => held !== code)];
  saveBindings();
  return loser;
}

export function resetBindings(): void {
  deviceStorage.removeItem(CONTROLS_KEY);
  loadBindings();
}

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
