// The music of the fight: a sea song of some 77 seconds, whose nine parts repeat without an end.
import { DRUMS, INSTRUMENTS } from "./instruments";
import type { Stereo, Track } from "./kit/mixer";
import { type Bar, type Cue, type Feel, type Part, Performance, type Singer } from "./performance";

/**
 * Renders the fight's music as one stereo loop, and hands out its melody separately as cues. Both
 * exports start from a `Performance` built with the constants here. For the sound, the singers go
 * first, then bass, guitar and drums are laid onto their tracks bar by bar, and the mix comes
 * last. A bar's `part` is an index into `FORM`, whose strain and drum pattern steer the
 * accompaniment, while its `place` decides where knocks close a phrase.
 */
const FEEL: Feel = {
  beatsPerMinute: 112,
  lilt: [0, 0.35, 0.68],
  accents: [1, 0.74, 0.82, 0.92, 0.74, 0.82],
  held: [0.82, 0.88, 0.92],
  loose: [0.004, 0.07],
  lead: 0.025,
};

const SQUEEZEBOX = { line: "tune", under: 0, pan: -0.1, room: 0.22 } as const;
const WHISTLE = { instrument: "whistle", line: "tune", room: 0.35 } as const;

const SINGERS = {
  squeezebox: { ...SQUEEZEBOX, instrument: "squeezebox" },
  mellowSqueezebox: { ...SQUEEZEBOX, instrument: "mellowSqueezebox" },
  secondVoice: { instrument: "mellowSqueezebox", line: "secondVoice", under: 8, pan: 0.25, room: 0.25 },
  whistle: { ...WHISTLE, under: 0, pan: 0.2 },
  whistleAlong: { ...WHISTLE, under: 9, pan: 0.2 },
  highWhistle: { ...WHISTLE, under: 7, pan: 0.25, up: 12 },
  descant: { ...WHISTLE, line: "descant", under: 9, pan: 0.3 },
  mandolin: {
    instrument: "mandolin",
    line: "tune",
    under: 0,
    pan: 0.1,
    room: 0.25,
    rings: 1.3,
    trembles: true,
  },
  lowMandolin: { instrument: "mandolin", line: "tune", under: 9, pan: 0.35, room: 0.25, rings: 1.3, up: -12 },
} satisfies Record<string, Singer>;

/**
 * Each singer gets a track under its own name. The shaker is kept off the drum track, so that it
 * has its own level, pan and room.
 */
const TRACKS = {
  ...SINGERS,
  bass: { under: 5, pan: 0, room: 0.03 },
  guitar: { under: 8, pan: -0.4, room: 0.2 },
  drums: { under: 8, pan: 0, room: 0.1 },
  shaker: { under: 16, pan: 0.4, room: 0.05 },
} satisfies Record<string, Track>;

const IN_G = 5;

/**
 * `drums` names a pattern in `BEATS`, which may stand further down because it is needed here just
 * for its type.
 */
const FORM: readonly (Part<keyof typeof SINGERS> & { readonly drums: keyof typeof BEATS })[] = [
  { strain: "A", drums: "light", singers: ["squeezebox"] },
  { strain: "A", drums: "plain", singers: ["mellowSqueezebox", "highWhistle"], run: true },
  { strain: "B", drums: "full", singers: ["squeezebox", "secondVoice"], run: true },
  { strain: "B", drums: "full", singers: ["mellowSqueezebox", "secondVoice", "whistleAlong"] },
  { strain: "C", drums: "breath", singers: ["whistle"] },
  { strain: "A", drums: "light", singers: ["mandolin"], up: IN_G },
  { strain: "A", drums: "plain", singers: ["whistle", "lowMandolin"], up: IN_G, run: true },
  { strain: "B", drums: "full", singers: ["squeezebox", "secondVoice"], run: true },
  { strain: "B", drums: "full", singers: ["mellowSqueezebox", "secondVoice", "descant"] },
];

/**
 * A drum left out of a pattern stays silent, since `playDrums` skips it.
 */
type Beat = { readonly [drum in keyof typeof DRUMS]?: readonly number[] };

/** Loudness on the six eighths of a bar. */
const BEATS = {
  breath: {
    skin: [0.7, 0, 0, 0, 0, 0],
    shaker: [0.45, 0.18, 0.3, 0.38, 0.18, 0.33],
  },
  light: {
    skin: [1.1, 0, 0, 0, 0, 0],
    tap: [0, 0, 0, 0, 0, 0.5],
    shaker: [0.63, 0, 0.42, 0.53, 0, 0.46],
  },
  plain: {
    skin: [1.4, 0, 0, 1, 0, 0],
    tap: [0, 0, 0.3, 0, 0, 0.5],
    shaker: [0.9, 0.35, 0.6, 0.75, 0.35, 0.65],
  },
  full: {
    skin: [1.4, 0, 0, 1, 0, 0],
    tap: [0, 0, 0.3, 0, 0, 0.5],
    slap: [0, 0, 0, 0.35, 0, 0],
    shaker: [1, 0.39, 0.66, 0.83, 0.39, 0.72],
  },
} satisfies Record<string, Beat>;

/** Two knocks end a part. They are soft and dull, or players would take them for hits on the hull. */
const KNOCKS = [0, 0, 0.3, 0, 0.7, 0.6];

const DRUM_PANS: Partial<Record<keyof typeof DRUMS, number>> = { tap: 0.15, slap: 0.2, shaker: 0.4 };

/** The guitar's strokes: on which eighth, how loud, and for how many seconds. */
const STRUM = [
  [2, 0.8, 0.26],
  [3, 0.3, 0.22],
  [5, 0.9, 0.26],
] as const;
const RINGING_STRUM = [
  [0, 0.6, 1.4],
  [3, 0.4, 1],
] as const;

type Shanty = Performance<keyof typeof TRACKS, keyof typeof SINGERS>;

function rehearse(): Shanty {
  return new Performance(FEEL, FORM, SINGERS, TRACKS);
}

export function gameTune(): Cue[] {
  return rehearse().tune;
}

export function playGameLoop(): Stereo {
  const shanty = rehearse();
  shanty.sing();
  for (const bar of shanty.bars) {
    playBass(shanty, bar);
    playGuitar(shanty, bar);
    playDrums(shanty, bar);
  }
  return shanty.mix(
    { under: 11, seconds: 1.1, delay: 0.012, lowPass: 4500 },
    { loudness: -18, highPass: 45, lowPass: 12_000, dip: 2.5 },
  );
}

/**
 * The two entries of `bass` fall on eighths 0 and 3, the second one softer. At 112 beats a minute
 * a beat lasts 0.536 seconds, so a note is held for about 0.43 seconds, or 1.02 in strain C.
 */
function playBass(shanty: Shanty, { number, part, bass }: Bar): void {
  const seconds = (FORM[part].strain === "C" ? 1.9 : 0.8) * shanty.beat;
  bass.forEach((key, half) => {
    // A rest. The index still counts it, so a second note stays on eighth 3.
    if (key === null) return;
    shanty.play("bass", INSTRUMENTS.bass(key, seconds), shanty.timeOf(number, 3 * half), half ? 0.78 : 1);
  });
}

function playGuitar(shanty: Shanty, { number, part, chords }: Bar): void {
  const ringing = FORM[part].strain === "C";
  for (const [eighth, level, seconds] of ringing ? RINGING_STRUM : STRUM) {
    // The end of the loop would cut off the very last stroke.
    if (number === shanty.bars.length - 1 && eighth === 5) continue;
    // The chord may change in the middle of the bar: a stroke on eighth 2 takes the first chord,
    // those on 3 and 5 the second.
    const chord = chords[eighth < 3 ? 0 : 1];
    // The stroke on eighth 5 runs over the strings the other way. `toReversed` makes a copy, so
    // the bar's own chord keeps its order.
    const strings = eighth === 5 ? chord.toReversed() : chord;
    strings.forEach((key, i) => {
      // The strings sound one after another: the fourth one comes 27 ms after the first, or 90 ms
      // in a ringing stroke.
      const time = shanty.timeOf(number, eighth) + i * (ringing ? 0.03 : 0.009);
      shanty.play("guitar", INSTRUMENTS.guitar(key, seconds), time, level);
    });
  }
}

function playDrums(shanty: Shanty, { number, part, place }: Bar): void {
  const { strain, drums, run } = FORM[part];
  // Knocks close a part at place 7 unless it has `run` or is strain C, and they also mark place 3
  // of strain A. So the first part knocks twice, the second just at place 3, and the third not at
  // all.
  const closes = (place === 7 && !run && strain !== "C") || (place === 3 && strain === "A");
  // The copy replaces the taps for this bar alone and leaves the shared pattern as it was.
  const beat: Beat = closes ? { ...BEATS[drums], tap: KNOCKS } : BEATS[drums];
  for (const drum of ["skin", "tap", "slap", "shaker"] as const) {
    beat[drum]?.forEach((level, eighth) => {
      if (level === 0) return;
      const track = drum === "shaker" ? "shaker" : "drums";
      shanty.play(track, DRUMS[drum], shanty.timeOf(number, eighth), level, DRUM_PANS[drum]);
    });
  }
}
