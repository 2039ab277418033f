// The score of one bowler under the ten-pin rules.
const PINS = 10;
const MISS = "−";

export class TenPinGame {
  /** Per frame the pins that each ball felled. */
  readonly rolls: number[][] = [];

  constructor(readonly frames: number) {}

  /** The next ball opens a frame. */
  get frameDone(): boolean {
    const frame = this.rolls.at(-1);
    if (!frame) return true;
    if (this.rolls.length < this.frames) return frame.length === 2 || frame[0] === PINS;
    return frame.length === 3 || (frame.length === 2 && sum(frame) < PINS);
  }

  get done(): boolean {
    return this.rolls.length === this.frames && this.frameDone;
  }

  /** Answers whether the ball met all ten pins. */
  add(felled: number): boolean {
    if (this.frameDone) this.rolls.push([]);
    const frame = this.rolls.at(-1)!;
    frame.push(felled);
    return metFullRack(frame, frame.length - 1);
  }

  /** Running totals; null while a frame waits for its bonus balls. */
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

/** A frame's first ball does; in the last frame also whatever follows a strike or a spare. */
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
