// References to verses, their keys in stored records, and the text of a verse.

/** The book counts from 0, chapter and verse from 1. */
export interface VerseRef {
  readonly b: number;
  readonly c: number;
  readonly v: number;
}

/** The text of each verse, by book, chapter and verse. Any of them may be missing. */
export type ScriptureText = readonly (readonly (readonly string[])[])[];

/** For example "42:3:16". */
export function refKey({ b, c, v }: VerseRef): string {
  return `${b}:${c}:${v}`;
}

export function parseRefKey(key: string): VerseRef {
  const [b = 0, c = 1, v] = key.split(":").map(Number);
  return { b, c, v: v || 1 };
}

export function chapterKey(b: number, c: number): string {
  return `${b}:${c}`;
}

/** The verses of a chapter. The list is empty when the text lacks the chapter. */
export function versesOf(text: ScriptureText, b: number, c: number): readonly string[] {
  return text[b]?.[c - 1] ?? [];
}

export function verseText(text: ScriptureText, { b, c, v }: VerseRef): string {
  return versesOf(text, b, c)[v - 1] ?? "";
}

/** A verse as plain text. Braces stand around words that the translation has added. */
export function cleanVerse(verse: string): string {
  return verse.replace(/[{}]/g, "").replace(/\s+/g, " ").trim();
}

/** A number that looks random but is always the same for the same value (MurmurHash3's last step), so that every
 * device shows the same verse of the day. */
export function hash32(value: number): number {
  let mixed = value ^ 0x9e3779b9;
  mixed = Math.imul(mixed ^ (mixed >>> 16), 0x85ebca6b);
  mixed = Math.imul(mixed ^ (mixed >>> 13), 0xc2b2ae35);
  return (mixed ^ (mixed >>> 16)) >>> 0;
}

const CARD_COLOURS = [
  ["#3d5afe", "#00c2ff"],
  ["#ff3d77", "#ffb13d"],
  ["#7b2ff7", "#f107a3"],
  ["#0f9b6c", "#2fd5a0"],
  ["#ff6a3d", "#ffcc4d"],
  ["#1e1b4b", "#6d28d9"],
  ["#0f2027", "#2c5364"],
  ["#c2185b", "#7b1fa2"],
  ["#00897b", "#3949ab"],
  ["#f857a6", "#ff5858"],
] as const;

const CARD_GRADIENTS = CARD_COLOURS.map(([from, to]) => `linear-gradient(170deg, ${from}, ${to})`);

/** The colours behind a verse, always the same for the same verse. */
export function cardGradient({ b, c, v }: VerseRef): string {
  return CARD_GRADIENTS[hash32(b * 1000003 + c * 1009 + v) % CARD_GRADIENTS.length];
}
