// Finds what somebody meant who mistyped a name.

import { clamp } from "../../src/engine/core/maths.ts";

/** Counts the letters that must be changed, added, left out or swapped with their neighbour to turn one word into the
 * other. */
function distance(a: string, b: string): number {
  const rows = [Array.from({ length: b.length + 1 }, (_, j) => j)];
  const at = (i: number, j: number) => rows[i]?.[j] ?? 0;
  for (let i = 1; i <= a.length; i++) {
    const row = [i];
    rows.push(row);
    for (let j = 1; j <= b.length; j++) {
      const same = a[i - 1] === b[j - 1];
      let least = Math.min(at(i - 1, j) + 1, at(i, j - 1) + 1, at(i - 1, j - 1) + (same ? 0 : 1));
      if (i > 1 && j > 1 && a[i - 1] === b[j - 2] && a[i - 2] === b[j - 1]) {
        least = Math.min(least, at(i - 2, j - 2) + 1);
      }
      row.push(least);
    }
  }
  return at(a.length, b.length);
}

/** Sprite sheets are often named without the word before the colon. */
const plain = (name: string) => name.toLowerCase().replace(/^sheet:|[\s_-]/g, "");

/** The name that is so near that it must be meant, if there is one. */
export function nearest(wrong: string, names: Iterable<string>): string | undefined {
  let found: string | undefined;
  let least = clamp(Math.floor(wrong.length / 3), 1, 3) + 0.5;
  for (const name of names) {
    if (Math.abs(plain(name).length - plain(wrong).length) > least) continue;
    const steps = distance(plain(wrong), plain(name));
    if (steps >= least) continue;
    least = steps;
    found = name;
  }
  return found;
}

const SHOWN = 8;
/** With more names than this, a message lists none: the few that fit into it would be no help. */
const TOO_MANY = 40;

/** The end of a message about a name that nothing bears: what was meant, or what there is. */
export function instead(wrong: string, names: readonly string[]): string {
  const meant = nearest(wrong, names);
  if (meant !== undefined) return `; did you mean \`${meant}\`?`;
  if (names.length === 0 || names.length > TOO_MANY) return "";
  const shown = names.slice(0, SHOWN).map((name) => `\`${name}\``);
  return ` (there are: ${[...shown, ...(names.length > SHOWN ? ["…"] : [])].join(", ")})`;
}
