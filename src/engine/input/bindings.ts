// Which keys and gamepad buttons stand for which action: the defaults, and what the player has changed.
import { type Check, fields, tableOf } from "../core/checks";
import { storageKey } from "../platform/config";
import { deviceStorage } from "../platform/storage";
import { StoredRecord } from "../platform/stored-record";
import { type Codes, type HeardCodes, settleCodes } from "./settle-codes";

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

/** Every level listens to these. */
export const ALWAYS: readonly Action[] = ["pause", "mute"];

/** Who usually has one of these gives it away only if he has no other code: in most levels stick and cross lead the way,
 * and Escape pauses. */
const KEPT: ReadonlySet<string> = new Set(
  ["Escape", DEFAULT_PAD.left, DEFAULT_PAD.right, DEFAULT_PAD.forward, DEFAULT_PAD.back].flat(),
);

export type RebindDevice = "keys" | "pad";

/** The codes of each action. The first code of a list is the one that the interface shows. */
type KeyBindings = Readonly<Record<RebindDevice, Codes>>;

const DEFAULTS: Readonly<Record<RebindDevice, Readonly<Record<Action, readonly string[]>>>> = {
  keys: DEFAULT_KEYS,
  pad: DEFAULT_PAD,
};

/** Codes of keys and buttons look like "KeyA" and "Pad14". Any other word in a stored record, such as "constructor",
 * could name a member that every object has. */
const CODE = /^[A-Z][A-Za-z0-9]{0,30}$/;

const codeList: Check<readonly string[]> = (value) =>
  Array.isArray(value) && value.every((code) => typeof code === "string" && CODE.test(code))
    ? value
    : undefined;

/** The lists of codes that differ from the defaults. */
const CONTROLS = new StoredRecord<KeyBindings>(
  storageKey("controls"),
  "own",
  fields<KeyBindings>({ keys: {}, pad: {} }, { keys: tableOf(codeList), pad: tableOf(codeList) }),
  deviceStorage,
);

/** What the loaded level listens to. */
export interface LevelKeys {
  readonly actions: readonly Action[];
  /** The keys and gamepad buttons that some of these actions have here until the player chooses others. */
  readonly keys?: Readonly<Partial<Record<Action, readonly string[]>>>;
  readonly pad?: Readonly<Partial<Record<Action, readonly string[]>>>;
}

let level: LevelKeys = { actions: [] };
let changes: KeyBindings | null = null;
let heard: Readonly<Record<RebindDevice, HeardCodes>>;

function current(): typeof heard {
  const stored = CONTROLS.get();
  if (stored !== changes) {
    changes = stored;
    const lists = withDefaults(stored);
    const codes = usual();
    const settle = (device: RebindDevice) => settleCodes(lists[device], codes[device], level.actions);
    heard = { keys: settle("keys"), pad: settle("pad") };
  }
  return heard;
}

/** Call it when a level is loaded. */
export function listenFor(keys: LevelKeys): void {
  level = keys;
  changes = null;
}

/** The bindings in use. Every question whether an action is pressed reads them, and so does every text that names a
 * key. After a change they are new records. */
export const bindings: KeyBindings = {
  get keys() {
    return current().keys.codes;
  },
  get pad() {
    return current().pad.codes;
  },
};

/** Whether the player has given this key or button to an action of the loaded level. It must do nothing else then. */
export function isGiven(code: string): boolean {
  const { keys, pad } = current();
  return keys.given.has(code) || pad.given.has(code);
}

/** Whether an action of the loaded level has this key or button. */
export function isBound(code: string): boolean {
  const { keys, pad } = current();
  return keys.bound.has(code) || pad.bound.has(code);
}

export function bindsCtrl(): boolean {
  return isBound("ControlLeft") || isBound("ControlRight");
}

/** The codes that the actions have in the loaded level until the player changes them. */
function usual(): KeyBindings {
  return { keys: { ...DEFAULTS.keys, ...level.keys }, pad: { ...DEFAULTS.pad, ...level.pad } };
}

function withDefaults({ keys, pad }: KeyBindings): KeyBindings {
  const over = (own: Codes, codes: Codes) =>
    Object.fromEntries(Object.entries(codes).map(([action, list]) => [action, own[action] ?? list]));
  const { keys: usualKeys, pad: usualPad } = usual();
  const lists = over(keys, usualKeys);
  // Players choose the first key of a list. Others that don't usually pause are from older versions, in which Pause got
  // a key in exchange for a lost one.
  lists.pause = lists.pause.filter((code, i) => i === 0 || usualKeys.pause.includes(code));
  return { keys: lists, pad: over(pad, usualPad) };
}

/** The lists of codes that differ from the defaults. `before` has those that were stored until now. */
function changedOf(lists: Codes, before: Codes, device: RebindDevice): Codes {
  const same = (a: readonly string[], b: readonly string[]) => String(a) === String(b);
  const changed = REBIND_ACTIONS.filter((action) => {
    const isUsual = same(lists[action], usual()[device][action]);
    return isUsual ? action in before && !same(lists[action], DEFAULTS[device][action]) : true;
  });
  return Object.fromEntries(changed.map((action) => [action, lists[action]]));
}

/** Makes `code` the action's main code. If another action had that code, it gets the one that this action
 * gives up, or just loses the code. Returns the action that lost it. Nothing changes if another action would be left
 * without any code, or if the level needs this code for something else: then the one that keeps it is returned. */
export function rebind(device: RebindDevice, action: Action, code: string): Action | null {
  let loser: Action | null = null;
  CONTROLS.change((stored) => {
    const lists = { ...withDefaults(stored)[device] };
    if (lists[action][0] === code) return stored;
    const settle = () => settleCodes(lists, usual()[device], level.actions);
    const before = settle().clashing;
    loser = giveCode(lists, action, code, usual()[device][action]);
    const { clashing, codes } = settle();
    if (clashing > before || !codes[action].includes(code)) return stored;
    return { ...stored, [device]: changedOf(lists, stored[device], device) };
  });
  return loser;
}

function giveCode(
  lists: Record<string, readonly string[]>,
  action: Action,
  code: string,
  own: readonly string[],
): Action | null {
  const previous = lists[action].find((held) => !KEPT.has(held) || !own.includes(held)) ?? lists[action][0];
  const holders = REBIND_ACTIONS.filter((other) => other !== action && lists[other].includes(code));
  // Several may share the code, since few levels use all actions. The player is told of the last one, so those of this
  // level stand there.
  const isHere = (other: Action) => level.actions.includes(other);
  const losers = [...holders.filter((other) => !isHere(other)), ...holders.filter(isHere)];
  // A key that Pause or Sound got in exchange would pause or silence all games, and nobody expects Escape to steer.
  const swaps = (other: Action) =>
    previous !== undefined &&
    previous !== "Escape" &&
    !lists[other].includes(previous) &&
    !ALWAYS.includes(other);
  // Others may be left without any, since a level that listens to them finds a spare one. Sound isn't worth that.
  const isNeeded = (other: Action) =>
    other === "pause" || (other !== "mute" && (action === "mute" || level.actions.includes(other)));
  const stripped = losers.findLast((other) => isNeeded(other) && lists[other].length === 1 && !swaps(other));
  if (stripped) return stripped;
  for (const other of losers) {
    lists[other] = swaps(other)
      ? lists[other].map((held) => (held === code ? previous : held))
      : lists[other].filter((held) => held !== code);
  }
  lists[action] = [code, ...lists[action].filter((held) => held !== code && held !== previous)];
  return losers.at(-1) ?? null;
}

export function resetBindings(): void {
  CONTROLS.erase();
}
