// The music of the menus: the same tune at half the speed, with a harp and the sea.
import { makeRng } from "../../src/engine/core/random";
import { DRUMS, INSTRUMENTS } from "./instruments";
import { filter } from "./kit/filter";
import type { Stereo, Track } from "./kit/mixer";
import { samplesIn, whiteNoise } from "./kit/samples";
import { type Bar, type Cue, type Feel, type Part, Performance, type Singer } from "./performance";

const FEEL: Feel = {
  beatsPerMinute: 56,
  lilt: [0, 1 / 3, 2 / 3],
  accents: [1, 0.8, 0.8, 0.93, 0.8, 0.8],
  held: [0.96, 0.96, 0.96],
  loose: [0.006, 0.08],
  lead: 0.035,
};

const SINGERS = {
  harp: { instrument: "harp", line: "tune", under: -1, pan: 0.1, room: 0.24, rings: 4 },
  whistle: { instrument: "whistle", line: "tune", under: 0, pan: 0.1, room: 0.32 },
  highWhistle: { instrument: "whistle", line: "tune", under: 7, pan: -0.3, room: 0.32, up: 12 },
  squeezebox: { instrument: "calmSqueezebox", line: "tune", under: -1, pan: -0.1, room: 0.24 },
  secondVoice: { instrument: "calmSqueezebox", line: "secondVoice", under: 10, pan: 0.25, room: 0.24 },
} satisfies Record<string, Singer>;

const TRACKS = {
  ...SINGERS,
  figure: { under: 7, pan: -0.35, room: 0.2 },
  bass: { under: 7, pan: 0, room: 0.03 },
  pad: { under: 10, pan: 0, room: 0.15 },
  skin: { under: 17, pan: 0, room: 0.1 },
  sea: { under: 22, pan: 0, room: 0 },
} satisfies Record<string, Track>;

const FORM: readonly Part<keyof typeof SINGERS>[] = [
  { strain: "A", singers: ["harp"] },
  { strain: "A", singers: ["whistle"] },
  { strain: "B", singers: ["squeezebox", "secondVoice"] },
  { strain: "C", singers: ["harp", "highWhistle"], ending: { chord: "A7", bass: "A2" } },
];

/** The harp's way through the three notes of a chord, one eighth each, with their loudness. Note 3 is the first one
 * again, an octave higher. */
const FIGURE = [
  [0, 1],
  [1, 0.65],
  [2, 0.65],
  [3, 0.85],
  [2, 0.65],
  [1, 0.65],
] as const;

const WAVES = 8;

type Lullaby = Performance<keyof typeof TRACKS, keyof typeof SINGERS>;

function rehearse(): Lullaby {
  return new Performance(FEEL, FORM, SINGERS, TRACKS);
}

export function menuTune(): Cue[] {
  return rehearse().tune;
}

export function playMenuLoop(): Stereo {
  const lullaby = rehearse();
  lullaby.sing();
  for (const bar of lullaby.bars) playBar(lullaby, bar);
  addSea(lullaby);
  return lullaby.mix(
    { under: 6.5, seconds: 2.6, delay: 0.03, lowPass: 3500 },
    { loudness: -20, highPass: 40, lowPass: 11_000, dip: 0 },
  );
}

function playBar(lullaby: Lullaby, { number, chords, bass }: Bar): void {
  const { beat } = lullaby;
  FIGURE.forEach(([note, level], eighth) => {
    const chord = chords[eighth < 3 ? 0 : 1];
    const key = chord[note] ?? chord[0] + 12;
    lullaby.play("figure", INSTRUMENTS.harp(key, 2.2), lullaby.timeOf(number, eighth), level);
  });
  const halves = chords[0] === chords[1] ? [0] : [0, 1];
  const seconds = (2 / halves.length) * beat;
  for (const half of halves) {
    const time = lullaby.timeOf(number, 3 * half);
    lullaby.play("bass", INSTRUMENTS.bass(bass[half]!, seconds * 0.95), time, half ? 0.8 : 1);
    chords[half].forEach((key, i) => {
      lullaby.play("pad", INSTRUMENTS.pad(key, seconds * 0.97), time, 1, (i - 1) * 0.6);
    });
  }
  if (number % 2 === 0) lullaby.play("skin", DRUMS.softSkin, lullaby.timeOf(number, 0), 1);
}

/** Adds waves of the sea. Each is heard a little earlier on the left than on the right. */
function addSea(lullaby: Lullaby): void {
  const seconds = (lullaby.bars.length * 2 * lullaby.beat) / WAVES;
  const random = makeRng(210_021);
  for (let wave = 0; wave < WAVES; wave++) {
    for (const side of [-1, 1]) {
      const noise = whiteNoise(samplesIn(seconds), random);
      const sound = filter(filter(noise, "lowPass", 700), "highPass", 150).map(
        (sample, i) => sample * Math.sin((Math.PI * i) / noise.length) ** 3,
      );
      lullaby.play("sea", sound, (wave + 0.04 * side) * seconds, 1, side);
    }
  }
}
