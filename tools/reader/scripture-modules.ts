// Reads the plain text of two scripture modules, which are Debian packages (sword-text-web, sword-text-sparv). Each
// testament has three files: the packed text in blocks, the place and size of each block, and the block, start and
// length of each verse.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { inflateSync } from "node:zlib";
import { BOOK_IDS } from "./books";

/** The text of each verse, by book, chapter and verse. */
export type Scripture = string[][][];

const BLOCK_BYTES = 12;
const VERSE_BYTES = 10;

function readEntries(folder: string, testament: string): string[] {
  const file = (ending: string) => readFileSync(join(folder, `${testament}.${ending}`));
  const [blocks, verses, packed] = [file("bzs"), file("bzv"), file("bzz")];
  const texts: Buffer[] = [];
  for (let i = 0; i + BLOCK_BYTES <= blocks.length; i += BLOCK_BYTES) {
    const [at, size] = [blocks.readUInt32LE(i), blocks.readUInt32LE(i + 4)];
    texts.push(size ? inflateSync(packed.subarray(at, at + size)) : Buffer.alloc(0));
  }
  const entries: string[] = [];
  for (let i = 0; i + VERSE_BYTES <= verses.length; i += VERSE_BYTES) {
    const [block, start, size] = [
      verses.readUInt32LE(i),
      verses.readUInt32LE(i + 4),
      verses.readUInt16LE(i + 8),
    ];
    entries.push(size ? texts[block].toString("utf8", start, start + size) : "");
  }
  return entries;
}

/** Removes notes, titles and all markup. Words that the translation has added get braces, and the spaces round them that
 * the Spanish edition lacks. An added pronoun is one word with the verb before it, as in "sáca{lo}", but not with the
 * other words that stand there. */
export function plain(markup: string): string {
  return markup
    .replace(/<(note|title|speaker)\b.*?<\/\1>/gs, " ")
    .replace(/<l type="selah".*?<\/l>/gs, "")
    .replace(/<transChange[^>]*>(.*?)<\/transChange>/gs, "{$1}")
    .replace(/<(l|lb|lg|div|item)\b[^>]*>/g, " ")
    .replace(/<[^>]+>/g, "")
    .replace(/(?<=[\p{L},;:.])(?=\{(?!(l[aeo]s?|lo aún|[mt]e|n?os)\}))|(?<=\})(?=\p{L})/gu, " ")
    .replace(/(?<!\p{L})([cC]omo|cuánto|Dios|ellos|gentes|Jehová|Josué|no|os|que|y)(?=\{)/gu, "$1 ")
    .replace(/\s+/g, " ")
    .replace(/ ([,.;:!?”’])/g, "$1")
    .replace(/\{ /g, "{")
    .replace(/ \}/g, "}")
    .trim();
}

/** A chapter begins at its own marker. Chapters that the module lacks stay empty. */
export function readModule(folder: string): Scripture {
  const books: Scripture = BOOK_IDS.map(() => []);
  for (const entry of ["ot", "nt"].map((testament) => readEntries(folder, testament))) {
    let chapter: string[] | null = null;
    for (const text of entry) {
      const mark = /<chapter[^>]* osisID="([^".]+)\.(\d+)"[^>]* sID/.exec(text);
      const end = /<div[^>]* sID="[^"]*" type="(book|front|glossary)"/.exec(text);
      if (!mark && !end) {
        chapter?.push(plain(text));
        continue;
      }
      // The last verse of a chapter may stand in one entry with the marker that follows it.
      const before = plain(text.slice(0, Math.min(mark?.index ?? text.length, end?.index ?? text.length)));
      if (before) chapter?.push(before);
      const book = mark ? books[BOOK_IDS.indexOf(mark[1])] : undefined;
      chapter = book ? [] : null;
      if (book && chapter) book[Number(mark?.[2]) - 1] = chapter;
    }
  }
  return books;
}
