// The tune, in 6/8 and D major with a cheeky C natural. A note and its length in eighths, "-" rests, "|" parts
// the bars. `npm run assets` plays a change into both music loops.

/** Two bars that rise like a wave and fall again, the same a step lower, then the answer. These words fit the tune:
 * "Up she goes and / down with a splash, / low she goes but / never crash." */
const A = {
  tune: `D4 2 E4 1 F#4 2 A4 1 | A4 1 G4 1 F#4 1 D4 3 | C4 2 D4 1 E4 2 G4 1 | G4 2 F#4 1 E4 3 |
         D4 2 E4 1 F#4 2 A4 1 | B4 1 A4 1 G4 1 D5 3 | A4 2 G4 1 E4 2 C#4 1 | D4 3 - 3`,
  chords: "D | D | C | G A | D | G | A7 | D",
  bass: "D2 A2 | D2 F#2 | C3 G2 | G2 A2 | D3 A2 | G2 B2 | A2 C#3 | D3 D2",
};

/** The strain opens with the notes D5 B4, as if somebody called "Brine-wake!" */
const B = {
  tune: `D5 3 B4 3 | A4 1 G4 1 F#4 1 A4 3 | D5 3 B4 3 | C#5 1 B4 1 A4 1 E5 3 |
         F#5 2 E5 1 D5 2 A4 1 | B4 1 C#5 1 D5 1 B4 3 | A4 2 G4 1 E4 2 C#4 1 | D4 3 - 3`,
  secondVoice: `B4 3 G4 3 | F#4 1 E4 1 D4 1 F#4 3 | B4 3 F#4 3 | A4 1 G4 1 F#4 1 C#5 3 |
                D5 2 C#5 1 A4 2 F#4 1 | G4 1 A4 1 B4 1 G4 3 | E4 2 E4 1 C#4 2 A3 1 | A3 3 - 3`,
  descant: "G5 6 | F#5 6 | F#5 6 | E5 6 | A5 6 | G5 6 | E5 6 | D5 3 - 3",
  chords: "G | D | Bm | A | D | G | A7 | D",
  bass: "G2 D3 | D3 A2 | B2 F#2 | A2 C#3 | D3 A2 | G2 B2 | A2 C#3 | D3 D2",
};

/** A calm strain with long notes. */
const C = {
  tune: "A4 3 F#4 3 | G4 3 E4 3 | G4 3 D4 3 | F#4 6 | A4 3 F#4 3 | G4 3 C5 3 | B4 3 G4 3 | A4 6",
  chords: "D | C | G | D | D | C | G | D7",
  bass: "D2 - | C3 - | G2 - | D2 A2 | D2 - | C3 - | G2 - | D3 C3",
};

interface Strain {
  readonly tune: string;
  readonly secondVoice?: string;
  readonly descant?: string;
  readonly chords: string;
  readonly bass: string;
}

export type Line = "tune" | "secondVoice" | "descant";

export const SCORE: Readonly<Record<"A" | "B" | "C", Strain>> = { A, B, C };

export const STRAIN_BARS = 8;

/** Notes that lead into the next strain. They replace the rest at the end of the first. */
export const RUN = { tune: "- 3 A4 1 B4 1 C#5 1", chord: "A7", bass: "A2" };
