// The keys of a match are fixed. One that the player has given to Pause or Sound does only that, and a spare key takes
// its place here.
import type { CodeInput } from "../../contracts/mode";
import { OwnKeys } from "../../kit/own-keys";

const LETTERS = [..."WASDBCEFGQRV"].map((letter) => `Key${letter}`);
const KEYS = new OwnKeys(Object.fromEntries(LETTERS.map((code) => [code, [code]])), ["KeyT", "KeyY"]);

/** The key that now does what this one usually does. */
export function matchKey(code: string): string {
  return KEYS.codes[code]?.[0] ?? code;
}

/** Answers for each key by the one that stands for it now. */
export function matchKeys({ held, hit }: CodeInput): CodeInput {
  return { held: (code) => held(matchKey(code)), hit: (code) => hit(matchKey(code)) };
}
