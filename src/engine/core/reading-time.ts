// How long messages stay that go away by themselves.

/** The most letters that a short message has. */
export const SHORT_MESSAGE = 46;
const SHORT_MS = 2200;
const LETTER_MS = 55;
const LONGEST_MS = 9000;

/** What slow readers need to notice a message, for each letter, and for each Chinese sign, which says more. */
const SLOW = { noticing: 500, letter: 83, sign: 200 } as const;

/** Gives the milliseconds for which a message must stay. One that comes only `once` waits for slow readers. */
export function readingTime(text: string, once = false): number {
  const signs = text.match(/\p{Script=Han}/gu)?.length ?? 0;
  const usual = text.length > SHORT_MESSAGE ? SHORT_MS + LETTER_MS * text.length : SHORT_MS;
  const slow = SLOW.noticing + SLOW.sign * signs + (once ? SLOW.letter * (text.length - signs) : 0);
  return Math.min(LONGEST_MS, Math.max(usual, slow));
}
