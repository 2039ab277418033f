// The singing game: notes fall down four lanes, and the player strikes each one when it reaches its circle.
import { MiniGame } from "../mini-game";

export const LANE_X = [500, 610, 720, 830] as const;
export const LANE_KEYS = [
  ["KeyD", "ArrowLeft"],
  ["KeyF", "ArrowDown"],
  ["KeyJ", "ArrowUp"],
  ["KeyK", "ArrowRight"],
] as const;
export const HIT_LINE_Y = 600;
/** Seconds that a note is visible before it must be struck. */
export const NOTE_TRAVEL = 1.6;
export const SONG_BPM = 112;
export const LEAD_IN = 2;
const FAN_COUNT = 7;

const MAJOR_SCALE = [0, 2, 4, 5, 7, 9, 11] as const;
const TAIL = 2.5;
const MIDDLE_C = 261.63;
const PERFECT = 0.08;
const GOOD = 0.2;
const FAINTED_FOR = 3;
/** Half the width of the widest balloon. */
const HALF_BALLOON = 153;

/** The notes of the song, as "beat:degree of the scale". */
const SONG_NOTES = (
  "0:0 1:2 2:4 3:4 4:5 5:4 6:2 8:0 9:2 10:4 11:7 12:5 14:4 16:4 17:5 18:7 19:7 20:9 21:7 22:5 23:4 24:2 25:4 " +
  "26:0 28:7 28.5:7 29:9 30:7 31:5 32:4 33:2 34:4 35:5 36:4 37:2 38:0 40:0 41:4 42:7 43:12 44:11 45:9 46:7 " +
  "47:5 48:4 50:2 52:0"
)
  .split(" ")
  .map((note) => note.split(":").map(Number) as [beat: number, degree: number]);
const LAST_BEAT = SONG_NOTES.at(-1)![0];

const beatTime = (beat: number) => LEAD_IN + (beat * 60) / SONG_BPM;

export interface SongNote {
  /** The second at which the note must be struck. */
  readonly t: number;
  readonly lane: number;
  readonly deg: number;
  /** True once the note was struck or missed. */
  done: boolean;
  ok: boolean;
}

export interface SingFan {
  readonly key: string;
  readonly x: number;
  /** For how many more seconds the listener lies on the floor. */
  faint: number;
}

export type Judgement = "" | "Perfeito!" | "Bom!" | "Desafinou!";

function noteFrequency(degree: number): number {
  const octave = Math.floor(degree / MAJOR_SCALE.length);
  return MIDDLE_C * 2 ** ((MAJOR_SCALE[degree % MAJOR_SCALE.length] + 12 * octave) / 12);
}

/** Gives the place for a balloon that hides no note: to the left or right of the lanes. */
function besideLanes(x: number): number {
  const reach = 48 + HALF_BALLOON;
  const [left, right] = [LANE_X[0] - reach, LANE_X[3] + reach];
  return x < (left + right) / 2 ? Math.min(x, left) : Math.max(x, right);
}

export class SingGame extends MiniGame {
  readonly keys = LANE_KEYS.flat();
  override readonly hasTune = true;
  override hearts = 0;
  override maxHearts = 0;
  readonly notes: SongNote[] = SONG_NOTES.map(([beat, deg]) => ({
    t: beatTime(beat),
    lane: deg % LANE_X.length,
    deg,
    done: false,
    ok: false,
  }));
  readonly fans: SingFan[] = this.host
    .spriteVariants("minhoca")
    .slice(0, FAN_COUNT)
    .map((key, i) => ({ key, x: 120 + 175 * i, faint: 0 }));
  /** How much the hero likes the song, from 0 to 100. */
  love = 0;
  combo = 0;
  /** How bright each lane still is after its last strike, from 0 to 1. */
  readonly flash = LANE_X.map(() => 0);
  judge: Judgement = "";
  judgeT = 0;

  start(): void {
    this.say("Que alegria! Sempre quis compartilhar esse dom!", 230, 206, 2);
  }

  /** The game is as long as the song. */
  override get limit(): number {
    return beatTime(LAST_BEAT) + TAIL;
  }

  protected step(dt: number): void {
    this.flash.forEach((light, lane) => {
      this.flash[lane] = Math.max(0, light - 4 * dt);
    });
    this.judgeT -= dt;
    LANE_KEYS.forEach((codes, lane) => {
      if (codes.some((code) => this.hit.has(code))) this.strike(lane);
    });
    for (const { pressed, x, y } of this.pointers) {
      const lane = pressed && y > 140 ? LANE_X.findIndex((each) => Math.abs(each - x) < 55) : -1;
      if (lane >= 0) this.strike(lane);
    }
    for (const note of this.notes) if (!note.done && this.time - note.t > GOOD) this.miss(note);
    for (const fan of this.fans) fan.faint = Math.max(0, fan.faint - dt);
  }

  private strike(lane: number): void {
    this.flash[lane] = 1;
    const note = this.notes.find(
      (each) => each.lane === lane && !each.done && Math.abs(each.t - this.time) <= GOOD,
    );
    if (!note) {
      this.host.beep({ frequency: 140, duration: 0.12, wave: "square", volume: 0.05 });
      return;
    }
    note.done = true;
    note.ok = true;
    const perfect = Math.abs(note.t - this.time) <= PERFECT;
    this.sing(note.deg);
    this.combo++;
    this.gain(perfect ? 3 : 1, LANE_X[lane], 560, perfect ? "#ffe45c" : "#c8f4ff");
    this.showJudgement(perfect ? "Perfeito!" : "Bom!");
    this.love = Math.min(100, this.love + (perfect ? 3.5 : 2));
    if (this.combo % 8 === 0) this.say(this.combo % 16 === 0 ? "É lindo, né?" : "AMEI!", 1090, 360, 1.2);
  }

  /** Plays a note of João's song. Some of them are a little wrong on purpose. */
  private sing(degree: number): void {
    const { random } = this.host;
    const detune = random() < 0.35 ? 2 ** (this.randomBetween(-0.9, 0.9) / 12) : 1;
    const frequency = noteFrequency(degree) * detune;
    const slide = random() < 0.3 ? 1.06 : 0;
    this.host.beep({ frequency, duration: 0.28, wave: "sawtooth", volume: 0.09, slide });
    this.host.beep({ frequency: 2 * frequency, duration: 0.2, wave: "triangle", volume: 0.05 });
  }

  private miss(note: SongNote): void {
    note.done = true;
    this.combo = 0;
    this.showJudgement("Desafinou!");
    const frequency = 0.94 * noteFrequency(note.deg);
    this.host.beep({ frequency, duration: 0.3, wave: "sawtooth", volume: 0.07, slide: 0.7 });
    const fan = this.fans.find(({ faint }) => faint === 0);
    if (!fan) return;
    fan.faint = FAINTED_FOR;
    this.say("AI MEUS OUVIDOS!", besideLanes(fan.x), 560, 1.1);
  }

  private showJudgement(judge: Judgement): void {
    this.judge = judge;
    this.judgeT = 0.5;
  }
}
