// The lines that tell what the keys do, before a match and in its first seconds.
import { bindings, isGiven } from "../../../input/bindings";
import { keyLabel } from "../../../input/key-names";
import { quoted, translate } from "../../../texts/translate";
import type { SportDef } from "../rules/catalogue";
import { STRIKING, TWO_PLAYER_KEYS } from "./player-inputs";

type Codes = readonly string[];

/** `two` is true when two players share the keyboard, `alone` for players without mates. */
export function controlsHelp(info: SportDef, two: boolean, alone: boolean): string {
  const { keys1, keys2 } = (alone && info.alone) || info;
  if (!two) return translate(keys1, ownNames());
  const names = TWO_PLAYER_KEYS.flatMap(({ codes }, i) => {
    const { up, left, down, right, hit, jump, dive, special } = codes;
    const told = {
      ...namesOf({ hit, jump, special }),
      // The second player's first key for it is missing on many keyboards.
      dive: listed(dive.slice(0, 2)),
      ways: waysName([up, left, down, right]),
      sides: listed([left[0], right[0]]),
      hits: listed([hit[0], jump[0]]),
    };
    return Object.entries(told).map(([name, label]) => [`${name}${i + 1}`, label]);
  });
  return translate(keys2, Object.fromEntries(names));
}

function ownNames(): Record<string, string> {
  const { attack, ascend, back, descend, forward, left, right, special } = bindings.keys;
  const [space] = STRIKING;
  return {
    ...namesOf({ hit: attack, jump: ascend, dive: descend, special }),
    ways: waysName([forward, left, back, right]),
    sides: listed([left[0], right[0]]),
    hits: listed(isGiven(space) ? [attack[0]] : [space, attack[0]]),
  };
}

function namesOf(lists: Readonly<Record<string, Codes>>): Record<string, string> {
  return Object.fromEntries(Object.entries(lists).map(([name, codes]) => [name, listed(codes.slice(0, 1))]));
}

function listed(codes: Codes): string {
  return codes.map(nameOf).join("/");
}

/** A full stop or comma would get lost in the line. */
function nameOf(code: string): string {
  const name = keyLabel(code);
  return /^\p{P}$/u.test(name) ? quoted(name) : name;
}

/** Names the keys of the four directions, such as "↑←↓→/WASD". */
function waysName(ways: readonly Codes[]): string {
  const sets = [0, 1].map((i) => ways.flatMap((codes) => codes[i] ?? []));
  const whole = sets.filter(({ length }) => length === ways.length).map((codes) => codes.map(keyLabel));
  return whole.map((names) => names.join(names.some(({ length }) => length > 1) ? " " : "")).join("/");
}
