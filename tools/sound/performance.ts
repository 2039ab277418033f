// Plays the score: who sings which strain, and with what feel. The two loops add their own accompaniment.
import { makeRng, type Rng } from "../../src/engine/core/random";
import { INSTRUMENTS, type InstrumentName } from "./instruments";
import { type Master, Mixer, type Room, type Stereo, type Track } from "./kit/mixer";
import { barsOf, type Key, keyOf, type Note, readLine, voicing } from "./kit/notes";
import { type Line, RUN, SCORE, STRAIN_BARS } from "./score";

export interface Singer extends Track {
  readonly instrument: InstrumentName;
  readonly line: Line;
  /** Semitones above what is written. */
  readonly up?: number;
  /** A struck note rings on for so many times its length. */
  readonly rings?: number;
  /** Long notes are struck again on every eighth. */
  readonly trembles?: boolean;
}

export interface Feel {
  /** Beats of three eighths. */
  readonly beatsPerMinute: number;
  /** Where the eighths of a beat fall, from 0 to 1. */
  readonly lilt: readonly [number, number, number];
  /** Levels of the six eighths. */
  readonly accents: readonly number[];
  /** How much of its length a note of one, two or more eighths sounds. */
  readonly held: readonly [number, number, number];
  /** Players are off by up to so many seconds, and by a share of the level. */
  readonly loose: readonly [seconds: number, level: number];
  /** The loop is cut so many seconds before its first beat, where a player's small gap falls into a breath. */
  readonly lead: number;
}

export interface Part<Name extends string> {
  readonly strain: keyof typeof SCORE;
  readonly singers: readonly Name[];
  /** The whole band plays so many semitones higher. */
  readonly up?: number;
  /** Ends in the run that leads into the next strain. */
  readonly run?: boolean;
  /** Replaces what the accompaniment plays in the last bar. */
  readonly ending?: { readonly chord: string; readonly bass: string };
}

/** What the accompaniment plays from. Both halves of a bar may have a chord and a bass note of their own. */
export interface Bar {
  readonly number: number;
  readonly part: number;
  /** Within the strain. */
  readonly place: number;
  readonly chords: readonly [Key[], Key[]];
  readonly bass: readonly (Key | null)[];
}

/** A note of the tune and where it sounds in the loop, in seconds. */
export interface Cue {
  readonly part: number;
  readonly at: number;
  readonly seconds: number;
  readonly key: Key;
}

export class Performance<Name extends string, Singing extends Name> {
  readonly bars: readonly Bar[];
  readonly beat: number;
  private readonly mixer: Mixer<Name>;
  private readonly random: Rng;

  constructor(
    private readonly feel: Feel,
    private readonly form: readonly Part<Singing>[],
    private readonly singers: Readonly<Record<Singing, Singer>>,
    tracks: Readonly<Record<Name, Track>>,
  ) {
    this.beat = 60 / feel.beatsPerMinute;
    this.random = makeRng(feel.beatsPerMinute * 7919);
    this.bars = form.flatMap(barsOfPart);
    this.mixer = new Mixer(this.bars.length * 2 * this.beat, tracks);
  }

  /** In seconds from the first beat. The eighth may lie beyond the bar. */
  timeOf(bar: number, eighth: number): number {
    return (2 * bar + Math.floor(eighth / 3) + this.feel.lilt[eighth % 3]) * this.beat;
  }

  /** What the leading voice of each part sings. */
  get tune(): Cue[] {
    return this.form.flatMap((part, i) => {
      const leader = part.singers.map((name) => this.singers[name]).find(({ under }) => under <= 0)!;
      return notesOf(part, leader).map((note) => {
        const { start, seconds } = this.placeOf(note, i);
        return { part: i, at: this.feel.lead + start, seconds, key: note.key };
      });
    });
  }

  sing(): void {
    this.form.forEach((part, i) => {
      for (const name of part.singers) {
        for (const note of notesOf(part, this.singers[name])) this.singNote(name, note, i);
      }
    });
  }

  play(name: Name, sound: Float32Array, seconds: number, level: number, pan?: number): void {
    const [time, strength] = this.feel.loose;
    const at = this.feel.lead + seconds + time * (this.random() * 2 - 1);
    this.mixer.add(name, sound, at, level * (1 + strength * (this.random() * 2 - 1)), pan);
  }

  mix(room: Room, master: Master): Stereo {
    return this.mixer.mix(room, master);
  }

  private singNote(name: Singing, note: Note, part: number): void {
    const { instrument, rings = 1, trembles } = this.singers[name];
    const { start, seconds } = this.placeOf(note, part);
    const level = this.feel.accents[note.at];
    const sound = INSTRUMENTS[instrument];
    if (!trembles || note.length < 3) {
      this.play(name, sound(note.key, seconds * rings), start, level);
      return;
    }
    for (let i = 0; i < note.length; i++) {
      const time = this.timeOf(part * STRAIN_BARS + note.bar, note.at + i);
      this.play(
        name,
        sound(note.key, i === note.length - 1 ? 0.5 : 0.22),
        time,
        level * (i === 0 ? 1 : 0.55),
      );
    }
  }

  private placeOf({ bar, at, length }: Note, part: number): { start: number; seconds: number } {
    const start = this.timeOf(part * STRAIN_BARS + bar, at);
    const written = this.timeOf(part * STRAIN_BARS + bar, at + length) - start;
    return { start, seconds: written * this.feel.held[Math.min(length, 3) - 1] };
  }
}

function notesOf({ strain, up = 0, run }: Part<string>, singer: Singer): Note[] {
  const line = SCORE[strain][singer.line];
  if (!line) throw new Error(`Strain ${strain} has no ${singer.line}.`);
  const raise = (notes: Note[], by: number) => notes.map((note) => ({ ...note, key: note.key + by }));
  const notes = raise(readLine(line), up + (singer.up ?? 0));
  if (!run || singer.line !== "tune") return notes;
  const last = STRAIN_BARS - 1;
  return [...notes, ...raise(readLine(RUN.tune), singer.up ?? 0).map((note) => ({ ...note, bar: last }))];
}

/** Above it a bass sounds like a guitar. */
const HIGHEST_BASS = keyOf("E3");

function barsOfPart({ strain, up = 0, run, ending }: Part<string>, part: number): Bar[] {
  const lows = barsOf(SCORE[strain].bass).map((names) => names.map((name) => bassKey(name, up)));
  const bars = barsOf(SCORE[strain].chords).map(([first, second], place): Bar => {
    const opening = voicing(first, up);
    const chords: Bar["chords"] = [opening, second ? voicing(second, up) : opening];
    return { number: part * STRAIN_BARS + place, part, place, chords, bass: lows[place] };
  });
  const last = bars.pop()!;
  if (run) {
    bars.push({
      ...last,
      chords: [last.chords[0], voicing(RUN.chord)],
      bass: [last.bass[0], keyOf(RUN.bass)],
    });
  } else if (ending) {
    const chord = voicing(ending.chord);
    bars.push({ ...last, chords: [chord, chord], bass: [keyOf(ending.bass), null] });
  } else {
    bars.push(last);
  }
  return bars;
}

function bassKey(name: string, up: number): Key | null {
  if (name === "-") return null;
  const key = keyOf(name) + up;
  return key > HIGHEST_BASS ? key - 12 : key;
}
