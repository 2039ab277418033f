// The score of one player in bowling.
const PINS = 10;
const MISS = "−";

export class TenPinGame {
  /** The number of pins that fell with each ball, by frame. */
  readonly rolls: number[][] = [];

  constructor(readonly frames: number) {}

  /** True when the next ball begins a new frame. */
  get frameDone(): boolean {
    const frame = this.rolls.at(-1);
    if (!frame) return true;
    if (this.rolls.length < this.frames) return frame.length === 2 || frame[0] === PINS;
    return frame.length === 3 || (frame.length === 2 && sum(frame) < PINS);
  }

  get done(): boolean {
    return this.rolls.length === this.frames && this.frameDone;
  }

  /** Counts a ball. Gives true if all ten pins stood before it. */
  add(felled: number): boolean {
    if (this.frameDone) this.rolls.push([]);
    const frame = this.rolls.at(-1)!;
    frame.push(felled);
    return metFullRack(frame, frame.length - 1);
  }

  /** Gives the running totals by frame. A total is null while its frame waits for bonus balls. */
  card(): (number | null)[] {
    const balls = this.rolls.flat();
    let total = 0;
    let first = 0;
    return this.rolls.map((frame, i) => {
      first += frame.length;
      const score = this.frameScore(frame, i, balls.slice(first));
      if (score === null) return null;
      total += score;
      return total;
    });
  }

  total(): number {
    return this.card().findLast((sum) => sum !== null) ?? 0;
  }

  marks(): string[] {
    return this.rolls.map((frame) => frame.map((_, i) => mark(frame, i)).join(" "));
  }

  private frameScore(frame: readonly number[], i: number, next: readonly number[]): number | null {
    const felled = sum(frame);
    if (i === this.frames - 1) return felled;
    if (felled < PINS) return frame.length === 2 ? felled : null;
    const bonus = frame.length === 1 ? 2 : 1;
    return next.length >= bonus ? PINS + sum(next.slice(0, bonus)) : null;
  }
}

function sum(balls: readonly number[]): number {
  return balls.reduce((total, felled) => total + felled, 0);
}

/** Whether all ten pins stood before this ball. They do before a frame's first ball, and in the last frame also after
 * a strike or a spare. */
function metFullRack(frame: readonly number[], i: number): boolean {
  if (i === 0) return true;
  if (frame[i - 1] === PINS && metFullRack(frame, i - 1)) return true;
  return i === 2 && frame[0] !== PINS && frame[0] + frame[1] === PINS;
}

function mark(frame: readonly number[], i: number): string {
  const felled = frame[i];
  if (metFullRack(frame, i)) {
    if (felled === PINS) return "X";
  } else if (frame[i - 1] + felled === PINS) {
    return "/";
  }
  return felled === 0 ? MISS : String(felled);
}
