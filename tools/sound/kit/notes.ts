// Reads music as it is written in the tables: "D4 2 E4 1 | - 3", and chords as "D Bm A7".

/** A key of the keyboard: 60 is middle C, one more is a semitone higher. */
export type Key = number;

export interface Note {
  readonly bar: number;
  /** Beginning and length of the note, in eighths. */
  readonly at: number;
  readonly length: number;
  readonly key: Key;
}

/** Number of eighths in a bar, unless the music names another one. */
const EIGHTHS = 6;

const STEPS: Record<string, number> = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };

export function keyOf(name: string): Key {
  const [, letter, sharp, octave] = /^([A-G])(#?)(\d)$/.exec(name) ?? [];
  if (!letter) throw new Error(`"${name}" is no note; write it like C4 or F#5.`);
  return STEPS[letter] + (sharp ? 1 : 0) + 12 * (Number(octave) + 1);
}

export function pitchOf(key: Key): number {
  return 440 * 2 ** ((key - 69) / 12);
}

export function barsOf(text: string): string[][] {
  return text.split("|").map((bar) => bar.trim().split(/\s+/));
}

/** Reads notes with their lengths in eighths; `-` is a rest. Every bar must be full. */
export function readLine(text: string, eighths = EIGHTHS): Note[] {
  return barsOf(text).flatMap((words, bar) => {
    const notes: Note[] = [];
    let at = 0;
    for (let i = 0; i < words.length; i += 2) {
      const length = Number(words[i + 1]);
      if (words[i] !== "-") notes.push({ bar, at, length, key: keyOf(words[i]) });
      at += length;
    }
    if (at !== eighths)
      throw new Error(`Bar ${bar + 1} has ${at} eighths, not ${eighths}: ${words.join(" ")}`);
    return notes;
  });
}

/** The three notes of a chord that are nearest above A3. The root of a seventh chord is left to the bass. */
export function voicing(chord: string, up = 0): Key[] {
  const [, letter, sharp, minor, seventh] = /^([A-G])(#?)(m?)(7?)$/.exec(chord) ?? [];
  if (!letter) throw new Error(`"${chord}" is no chord; write it like D, Bm or A7.`);
  const root = STEPS[letter] + (sharp ? 1 : 0) + up;
  const third = minor ? 3 : 4;
  const lowest = keyOf("A3");
  return (seventh ? [third, 7, 10] : [0, third, 7])
    .map((step) => lowest + ((((root + step - lowest) % 12) + 12) % 12))
    .sort((a, b) => a - b);
}
