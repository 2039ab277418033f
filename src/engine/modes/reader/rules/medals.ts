// The medals on the person's page. A text may have only some chapters, and all its medals can still be won.
import { chaptersIn } from "./chapters";
import type { Library } from "./library";
import { areRead, bestStreak, isBookRead } from "./reading";
import type { ReaderState } from "./state";
import type { ScriptureText } from "./verses";

/** The first and the last of the four books. */
const GOSPELS = [39, 42] as const;

export function medals(
  state: Readonly<ReaderState>,
  library: Library,
  text: ScriptureText,
): [medal: string, isWon: boolean][] {
  const all = chaptersIn(text);
  const read = Object.keys(state.read).length;
  // A chapter counts once, so nobody can read more of them, or on more days, than the text has.
  const reaches = (count: number, goal: number) => count >= Math.min(goal, all.length);
  return [
    ["📖", read >= 1],
    ["🔥", reaches(bestStreak(state), 7)],
    ["⛰️", reaches(bestStreak(state), 30)],
    ["📜", library.books.some((_, b) => isBookRead(state, b, library.chapters(b)))],
    ["💯", reaches(read, 100)],
    ["🕊️", areRead(state, chaptersIn(text, ...GOSPELS))],
    ["👑", areRead(state, all)],
  ];
}
