// The keys and gamepad buttons of what the player can't bind, such as the valley's windows. One that he gives to an
// action does only that, and a free one takes its place here.
import { LEFT, RIGHT } from "../../core/signs";
import { bindings, isBound, isGiven, keyLabel, padLabel, type RebindDevice } from "../../input/bindings";
import { isPadCode } from "../../input/gamepad";

type Uses = Readonly<Record<string, readonly string[]>>;

const USES = {
  inv: ["KeyI", "KeyB", "Pad14"],
  char: ["KeyC"],
  skills: ["KeyH", "Pad15"],
  quests: ["KeyL"],
  map: ["Tab", "Pad8"],
  scroll: ["KeyT", "Pad13"],
  /** Leads keys and gamepad into the panel of the training ground, and out of it. */
  training: ["KeyO", "Pad10"],
  /** The skill on the mouse's right button. */
  rpgRight: ["Pad11"],
} satisfies Uses;

type Use = keyof typeof USES;

/** What to take instead, the best first. The right skill can be put on another button, so its own one comes last. */
const SPARE: Readonly<Record<RebindDevice, readonly string[]>> = {
  keys: ["KeyG", "KeyM", "KeyR", "KeyU", "KeyV", "KeyY", "Digit5", "Digit6", "Digit7", "Digit8"],
  pad: [3, 7, 6, 2, 5, 4, 12, 1, 0, 11].map((button) => `Pad${button}`),
};

/** These signs stand for the gamepad's cross, because small arrows beside an icon are hard to see. */
const CROSS: Readonly<Record<string, string>> = { Pad12: "▲", Pad13: "▼", Pad14: LEFT, Pad15: RIGHT };

let settledFor: unknown = null;
let heard: Uses = USES;

function settle(): Uses {
  const { rpgRight, ...others } = USES;
  const kept = Object.values(others)
    .flat()
    .filter((code) => !isGiven(code));
  const lent: string[] = [];
  const isFree = (code: string) => !isBound(code) && !kept.includes(code) && !lent.includes(code);
  const codesOn = (device: RebindDevice, all: readonly string[]) => {
    const own = all.filter((code) => isPadCode(code) === (device === "pad"));
    const left = own.filter((code) => !isGiven(code) && !lent.includes(code));
    if (own.length === 0 || left.length > 0) return left;
    const spare = SPARE[device].filter(isFree).slice(0, 1);
    lent.push(...spare);
    return spare;
  };
  return Object.fromEntries(
    Object.entries(USES).map(([use, codes]) => [use, [...codesOn("keys", codes), ...codesOn("pad", codes)]]),
  );
}

/** The keys and buttons that now stand for this use. */
export function ownKeys(use: Use): readonly string[] {
  const { keys } = bindings;
  if (keys !== settledFor) heard = settle();
  settledFor = keys;
  return heard[use];
}

export function padSign(code: string): string {
  return CROSS[code] ?? padLabel(code);
}

/** What the player sees on the key or button of an action or a use, or "" if it has none. */
export function signOf(name: string, device: RebindDevice): string {
  const isPad = device === "pad";
  const codes = name in USES ? ownKeys(name as Use) : bindings[device][name];
  const code = codes.find((each) => isPadCode(each) === isPad);
  if (code === undefined) return "";
  return isPad ? padSign(code) : keyLabel(code);
}
