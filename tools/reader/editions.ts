// Two whole editions in the public domain. Their chapters and verses are cut where most Bibles cut them.
import { join } from "node:path";
import { readModule, type Scripture } from "./scripture-modules";

const MODULES = "usr/share/sword/modules/texts/ztext";
const [JOB, ROMANS] = [17, 44] as const;

/** Cuts a text into parts that begin with these words. What stands before the first part is dropped. */
function cutAt(text: string, beginnings: readonly string[]): string[] {
  const cuts = beginnings.map((beginning) => text.indexOf(beginning));
  if (cuts.includes(-1)) throw new Error(`This edition is cut differently: ${text.slice(0, 60)}`);
  return cuts.map((cut, i) => text.slice(cut, cuts[i + 1]).trim());
}

export function readEnglish(packages: string): Scripture {
  const text = readModule(join(packages, MODULES, "engWEB2015eb"));
  // This edition prints the last three verses of Romans after chapter 14.
  const [fourteenth, last] = [text[ROMANS][13], text[ROMANS][15]];
  const long = fourteenth.at(-1)!;
  const end = cutAt(long, ["Now to him who is able", "but now is revealed", "to the only wise God"]);
  while (!last.at(-1)) last.pop();
  last.push(...end);
  fourteenth[fourteenth.length - 1] = long.slice(0, long.indexOf(end[0])).trim();
  return text;
}

export function readSpanish(packages: string): Scripture {
  const text = readModule(join(packages, MODULES, "spaRV1909eb"));
  divideJob(text[JOB]);
  const calm = makeCalm(text);
  return text.map((book) =>
    book.map((chapter) => chapter.map((verse, v) => modernise(verse, v === 0, calm))),
  );
}

/** This edition counts some verses of Job to the next chapter, and prints the last nine of chapter 39 as one. */
function divideJob(job: string[][]): void {
  const beginnings = [
    "¿Se remonta",
    "Ella habita",
    "Desde allí acecha",
    "Sus pollos",
    "A más de eso",
    "¿Es sabiduría",
    "Y respondió Job",
    "He aquí que yo soy vil",
    "Una vez hablé",
  ];
  const verses = [
    ...job[37].filter(Boolean),
    ...job[38].slice(0, 29),
    ...cutAt(job[38][29], beginnings),
    ...job[39].filter(Boolean),
  ];
  job[37] = verses.slice(0, 41);
  job[38] = verses.slice(41, 71);
  job[39] = verses.slice(71);
}

/** Answers a function for words in capitals. It writes them the way the text usually does: names with one capital,
 * other words without. */
function makeCalm(text: Scripture): (word: string) => string {
  const often = new Map<string, number>();
  for (const word of text
    .flat(2)
    .join(" ")
    .match(/\p{L}+/gu) ?? []) {
    often.set(word, (often.get(word) ?? 0) + 1);
  }
  return (word) => {
    const name = word.charAt(0) + word.slice(1).toLowerCase();
    return (often.get(name) ?? 0) > 2 * (often.get(word.toLowerCase()) ?? 0) ? name : word.toLowerCase();
  };
}

/** What stands before the first word in capitals. Two such beginnings are no titles but belong to their verses. */
const TITLE = /^(?!Aleluya|Las sentencias)(?:(?!\p{Lu}{2}).)*?[.:,?] (?=[¡¿]?(?:\p{Lu} )?\p{Lu}{2})/u;

/** Removes what only old books print: titles before a psalm's first verse, capitals at the start of a chapter, and
 * accents that are no longer written. Within the other verses, capitals are for inscriptions and holy names, and stay. */
export function modernise(verse: string, isFirst: boolean, calm: (word: string) => string): string {
  const plainVowels: Readonly<Record<string, string>> = { á: "a", é: "e", ó: "o", ú: "u" };
  return verse
    .replace(isFirst ? TITLE : "", "")
    .replace(/\p{Lu}{2,}/gu, (word, at: number, text: string) => {
      const opensSentence = at < 2 || (isFirst && text[at - 2] === ".");
      if (opensSentence) return word.charAt(0) + word.slice(1).toLowerCase();
      return isFirst ? calm(word) : word;
    })
    .replace(/(?<!\p{L})[áéóú](?!\p{L})/gu, (vowel) => plainVowels[vowel])
    .replace(
      /(?<!\p{L})([fF]u)(é|í)(?!\p{L})/gu,
      (_, start: string, end) => start + (end === "é" ? "e" : "i"),
    )
    .replace(
      /(?<!\p{L})([dvDV])(ió|í)(?!\p{L})/gu,
      (_, start: string, end) => start + (end === "í" ? "i" : "io"),
    );
}
