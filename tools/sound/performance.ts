// Plays the written tune: which instrument plays which part, and in what manner. The two loops add their own
// accompaniment.
import { makeRng, type Rng } from "../../src/engine/core/random";
import { INSTRUMENTS, type InstrumentName } from "./instruments";
import { type Master, Mixer, type Room, type Stereo, type Track } from "./kit/mixer";
import { barsOf, type Key, keyOf, type Note, readLine, voicing } from "./kit/notes";
import { type Line, RUN, SCORE, STRAIN_BARS } from "./score";

export interface Singer extends Track {
  readonly instrument: InstrumentName;
  readonly line: Line;
  /** How many semitones higher than written the instrument plays. */
  readonly up?: number;
  /** How many times its length a struck note rings. */
  readonly rings?: number;
  /** Whether long notes are struck again on every eighth. */
  readonly trembles?: boolean;
}

export interface Feel {
  /** Speed in beats of three eighths. */
  readonly beatsPerMinute: number;
  /** Where the eighths of a beat are, from 0 to 1. */
  readonly lilt: readonly [number, number, number];
  /** Loudness of the six eighths. */
  readonly accents: readonly number[];
  /** The share of its length for which a note of one, two or more eighths sounds. */
  readonly held: readonly [number, number, number];
  /** By how many seconds and by what share of the level players differ from the written music. */
  readonly loose: readonly [seconds: number, level: number];
  /** Seconds before its first beat at which the loop begins, so that a player's small gap at the end is heard as a
   * rest. */
  readonly lead: number;
}

export interface Part<Name extends string> {
  readonly strain: keyof typeof SCORE;
  readonly singers: readonly Name[];
  /** How many semitones higher the whole band plays. */
  readonly up?: number;
  /** Whether the part ends in the notes that lead to the next one. */
  readonly run?: boolean;
  /** What the accompaniment plays in the last bar instead of the written notes. */
  readonly ending?: { readonly chord: string; readonly bass: string };
}

/** What the accompaniment needs to know of a bar. Each half of a bar may have its own chord and bass note. */
export interface Bar {
  readonly number: number;
  readonly part: number;
  /** The bar's number in its part. */
  readonly place: number;
  readonly chords: readonly [Key[], Key[]];
  readonly bass: readonly (Key | null)[];
}

/** A note of the tune, and the seconds of the loop at which it sounds. */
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

  /** Seconds from the first beat to an eighth, which may be beyond the bar. */
  timeOf(bar: number, eighth: number): number {
    return (2 * bar + Math.floor(eighth / 3) + this.feel.lilt[eighth % 3]) * this.beat;
  }

  /** The notes that the leading instrument of each part plays. */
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

/** Above this note, a bass sounds like a guitar. */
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
