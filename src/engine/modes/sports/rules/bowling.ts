// Bowling with ten pins. Two bowlers take turns on one lane. Each turn has three parts: the direction, the power, and
// the rolling ball.
import { clamp } from "../../../core/maths";
import { type Athlete, type AthleteInput, NO_INPUT } from "./athlete";
import { BallSport, type ScoreCard } from "./ball-sport";
import { otherTeam, type Pair, type Team } from "./match-host";
import { DECK_END, PinDeck } from "./pin-deck";
import { TenPinGame } from "./ten-pin";

/** Half the width of a lane, the middle of its gutters, the line from which the ball starts, and the distance between
 * two lanes. */
export const LANE = { width: 0.62, gutter: 0.75, foul: -5.5, apart: 1.94 };

const ALL = 10;
/** After this point a ball can't fall into the gutter any more. */
const GUTTER_END = 5.3;
/** Up to this point the player can turn the ball to the side. */
const HOOK_END = 4;
const HOOK = 1.6;
/** A roll ends after this many seconds, whatever happens. */
const LONGEST_ROLL = 7;
const NEXT_ROLL_SECONDS = 1.4;
const ROLL_OFF_BALLS = 5;
/** How far the pins are from the bowler. */
const AIM_DISTANCE = 11;
/** How far beside the first pin a good ball is aimed. */
const POCKET = 0.09;
/** How far the arrow swings to each side, in radians. */
export const SWING = 0.075;

export class BowlingSport extends BallSport implements ScoreCard {
  protected readonly R = 0.13;
  protected readonly G = 14;

  override readonly scoreCard: ScoreCard = this;
  readonly frames = this.host.target;
  turn: Team = 0;
  phase: "pos" | "power" | "roll" = "pos";
  /** Seconds since the arrow or the power has begun to swing. */
  aimT = 0;
  /** The direction of the arrow. It is 0 straight ahead and grows towards +z. */
  angle = 0;
  /** The power of the throw, from 0 to 1. */
  power = 0;
  readonly deck = new PinDeck(this.host.random, (force) => this.soundPin(force));

  private readonly games: Pair<TenPinGame> = [new TenPinGame(this.frames), new TenPinGame(this.frames)];
  /** If the game ends in a tie, each player throws single balls. These are the pins that they knock down. */
  private readonly rollOff: Pair<number[]> = [[], []];
  private readonly streak: Pair = [0, 0];
  private spin = 0;
  private rollT = 0;
  private gutter = false;
  private standingBefore = ALL;
  private ended = false;

  resetServe(): void {
    const untouched = this.games.every(({ rolls }) => rolls.length === 0);
    if (untouched && !this.ended) {
      this.deck.rack();
      this.turn = 0;
    }
    this.startTurn();
  }

  // The score card.

  /** Gives the number of the frame. It changes only when the frame's last ball was announced. */
  frameNo(): number {
    const { rolls, frameDone } = this.games[this.turn];
    const opens = frameDone && this.state !== "dead";
    return Math.min(this.frames, rolls.length + (opens ? 1 : 0));
  }

  totals(): Pair {
    return [this.games[0].total(), this.games[1].total()];
  }

  marks(team: Team): readonly string[] {
    return this.games[team].marks();
  }

  card(team: Team): readonly (number | null)[] {
    return this.games[team].card();
  }

  // One turn.

  override awaitsHit(player: number): boolean {
    return this.state === "serve" && this.server?.human === player;
  }

  private startTurn(): void {
    const bowler = this.team(this.turn)[0];
    const waiting = this.rivals(bowler)[0];
    Object.assign(bowler, { x: -6.9, z: 0.15, y: 0 });
    Object.assign(waiting, { x: -7.4, z: -2.02, y: 0 });
    bowler.face(1, 0);
    waiting.face(1, 0.4);
    for (const athlete of this.athletes) athlete.play("idle");
    this.server = bowler;
    this.state = "serve";
    this.serveT = 0;
    this.phase = "pos";
    this.aimT = this.randomRange(0, 3);
    this.power = 0;
    this.spin = 0;
    this.gutter = false;
    this.lastTeam = this.turn;
    this.last = bowler;
    this.rally = 0;
    this.planTurn(bowler);
    this.holdBall(bowler);
    this.settle();
  }

  protected override holdBall({ x, z }: Athlete): void {
    this.placeBall(x + 0.15, 0.5, z + 0.25);
  }

  protected stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    if (athlete !== this.server) {
      this.move(athlete, 0, 0, dt);
      athlete.face(1, 0.4);
      return;
    }
    if (this.state === "serve") this.stepAim(athlete, input, dt);
    else this.move(athlete, athlete.x < -5.85 ? 0.6 : 0, 0, dt, 0.6);
    athlete.face(1, 0);
  }

  private stepAim(bowler: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    this.serveT += dt;
    this.aimT += dt;
    if (this.phase === "pos") {
      this.move(bowler, 0, input.z, dt, 0.35);
      bowler.z = clamp(bowler.z, -0.5, 0.5);
      this.angle = SWING * Math.sin(1.9 * this.aimT);
      if (input.hit && this.serveT > 0.35) {
        this.phase = "power";
        this.aimT = 0;
        this.host.sfx("ui_select", "land", { vol: 0.5 });
      }
    } else {
      this.move(bowler, 0, 0, dt);
      this.power = 0.5 - 0.5 * Math.cos(3.4 * this.aimT);
      if (input.hit && this.aimT > 0.2) {
        this.release(bowler);
        return;
      }
    }
    this.holdBall(bowler);
  }

  private release(bowler: Athlete): void {
    const speed = (6.5 + 4.5 * this.power) * this.s;
    this.placeBall(bowler.x + 0.35, this.R, bowler.z);
    this.ball.v.x = Math.cos(this.angle) * speed;
    this.ball.v.z = Math.sin(this.angle) * speed;
    this.state = "rally";
    this.phase = "roll";
    this.rollT = 0;
    this.standingBefore = this.deck.standing();
    bowler.play("fight");
    this.host.sfx("sp_bowl_roll", "dash", { vol: 0.8 });
  }

  // The roll.

  protected stepBall(dt: number): void {
    if (this.state !== "rally") return;
    const { ball, deck } = this;
    this.rollT += dt;
    this.roll(dt);
    const still = deck.step(this.gutter || ball.p.x >= DECK_END ? null : ball, dt);
    const through = ball.p.x > DECK_END && still && this.rollT > 1;
    if (!through && this.rollT <= LONGEST_ROLL) return;
    this.state = "dead";
    // The ball is hidden below the floor, behind the pins.
    this.placeBall(8.8, -2, 0);
    this.settle();
    this.endRoll();
  }

  private roll(dt: number): void {
    const { p, v } = this.ball;
    if (p.x < HOOK_END && !this.gutter) {
      const bowler = this.server!;
      const stick = bowler.human >= 0 ? this.padOf(bowler).z : 0;
      this.spin += (HOOK * stick - this.spin) * Math.min(1, 3 * dt);
      v.z += this.spin * dt * this.s;
    }
    p.x += v.x * dt;
    p.z += v.z * dt;
    v.x *= 1 - 0.04 * dt;
    v.z *= 1 - 0.04 * dt;
    if (!this.gutter && Math.abs(p.z) > LANE.width + 0.02 && p.x < GUTTER_END) {
      this.gutter = true;
      v.z = 0;
      this.host.sfx("sp_land", "land", { vol: 0.4, pitch: 0.7 });
    }
    if (this.gutter) p.z = LANE.gutter * Math.sign(p.z);
  }

  private soundPin(force: number): void {
    const vol = clamp(0.4 + 0.06 * force, 0.4, 1);
    this.host.sfx("sp_pins", "land", { vol, pitch: this.randomRange(0.9, 1.15) });
  }

  // Its result.

  private endRoll(): void {
    const { deck } = this;
    const felled = this.standingBefore - deck.standing();
    const text = this.bothDone ? this.countRollOff(felled) : this.countBall(felled);
    this.host.say(text, text.endsWith("!") ? String(felled) : undefined, { n: felled });
    deck.sweep();
    if (deck.standing() === 0) deck.rack();
    const { winner } = this;
    if (winner !== null) this.host.decide(winner);
    this.host.waitThen(NEXT_ROLL_SECONDS, () => this.nextRoll());
  }

  private countRollOff(felled: number): string {
    this.rollOff[this.turn].push(felled);
    return felled === ALL ? "Strike!" : pinsText(felled);
  }

  private countBall(felled: number): string {
    const { host, turn, streak } = this;
    const fullRack = this.games[turn].add(felled);
    const strike = fullRack && felled === ALL;
    streak[turn] = strike ? streak[turn] + 1 : 0;
    if (this.gutter && felled === 0) {
      host.count("gutter", turn);
      return "Canaleta!";
    }
    if (strike) {
      host.count("strike", turn);
      if (streak[turn] === 3) host.count("turkey", turn);
      return "Strike!";
    }
    if (!fullRack && this.deck.standing() === 0) {
      host.count("spare", turn);
      return "Spare!";
    }
    return pinsText(felled);
  }

  private nextRoll(): void {
    if (this.ended) return;
    const { winner } = this;
    if (winner !== null) {
      this.finishGame(winner);
    } else if (!this.games[this.turn].frameDone) {
      this.startTurn();
    } else {
      if (this.bothDone && this.rollOff[0].length === 0) this.host.say("Empate! Desempate");
      this.passTo(otherTeam(this.turn));
    }
  }

  /** Who has won, or null while that is open. After a tie, the first pair of single balls that differs decides. */
  private get winner(): Team | null {
    const [own, other] = this.rollOff;
    if (!this.bothDone || own.length > other.length) return null;
    const [a, b] = own.length > 0 ? [own.at(-1)!, other.at(-1)!] : this.totals();
    if (a !== b) return a > b ? 0 : 1;
    return own.length >= ROLL_OFF_BALLS ? 0 : null;
  }

  private passTo(team: Team): void {
    this.turn = team;
    this.deck.rack();
    this.startTurn();
  }

  private finishGame(winner: Team): void {
    this.ended = true;
    this.state = "dead";
    this.host.point(winner, "Fim de jogo!");
  }

  private get bothDone(): boolean {
    return this.games.every(({ done }) => done);
  }

  // How machines play.

  /** Plans a turn: where the machine will stand, how wrong its direction is, and how long it waits. */
  private planTurn({ ai, skill }: Athlete): void {
    ai.wait = this.randomRange(0.6, 1.2);
    ai.tz = clamp(0.12 + this.bellNoise() * 0.12, -0.4, 0.45);
    ai.tx = this.bellNoise() * (0.004 + (1 - skill) * 0.016);
  }

  protected think(athlete: Athlete): Readonly<AthleteInput> {
    if (athlete !== this.server || this.state !== "serve") return NO_INPUT;
    const { ai, skill } = athlete;
    const input = this.fresh(athlete);
    if (this.phase === "power") {
      const miss = Math.abs(this.power - (0.55 + 0.35 * skill));
      input.hit = this.aimT > 0.25 && miss < 0.05 + (1 - skill) * 0.15;
      return input;
    }
    const way = ai.tz - athlete.z;
    if (Math.abs(way) > 0.04) input.z = clamp(4 * way, -1, 1);
    else if (this.serveT > ai.wait) {
      const miss = Math.abs(this.angle - this.wantedAngle(athlete, ai.tx));
      input.hit = miss < 0.004 + (1 - skill) * 0.03;
    }
    return input;
  }

  /** Gives the direction from a bowler to the best point: beside the first pin, or at the pins that are left. `wrong`
   * is added to it. If a pin is farther to the side than the arrow swings, the arrow's last direction must do. */
  wantedAngle({ z }: Athlete, wrong = 0): number {
    const pocket = this.deck.standing() === ALL ? POCKET : 0;
    const angle = Math.atan2(this.deck.targetZ() + pocket - z, AIM_DISTANCE);
    return clamp(angle + wrong, -SWING, SWING);
  }
}

function pinsText(felled: number): string {
  return felled === 1 ? "1 pino" : "{n} pinos";
}
