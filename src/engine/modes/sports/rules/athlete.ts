// One athlete on the court, steered by a person or by a machine. In the sports, "machine" means the computer as a
// player.
import type { FigureAnim } from "../../../kit/figures/sheet-frames";
import type { Team } from "./match-host";
import type { RosterChar } from "./roster";

/** What a player wants in one step. `x` and `z` are the direction on the court. */
export interface AthleteInput {
  x: number;
  z: number;
  /** These three are true only in the step of the press. */
  jump: boolean;
  hit: boolean;
  dive: boolean;
  hitHeld: boolean;
  /** True while the button for slices, lobs and high strokes is held. */
  special: boolean;
}

export function makeInput(): AthleteInput {
  return { x: 0, z: 0, jump: false, hit: false, dive: false, hitHeld: false, special: false };
}

export const NO_INPUT: Readonly<AthleteInput> = Object.freeze(makeInput());

/** The seconds that a figure's stroke takes. */
const FIGHT_SECONDS = 6 / 14;
/** A machine's figure stands once its athlete has stood for so many seconds. Machines often correct their place step by
 * step, and the figure would flicker. */
const STILL_SECONDS = 0.15;

export class Athlete {
  x = 0;
  z = 0;
  /** The height of the feet above the ground. */
  y = 0;
  vy = 0;
  /** Seconds left of a dive, tackle or dodge. Below 0, the athlete is getting up. */
  dive = 0;
  dvx = 0;
  dvz = 0;
  /** Seconds for which the athlete stays on the ground after a tackle, since his player makes too many. */
  winded = 0;
  /** The number of the player who steers the athlete, or -1 for a machine. */
  human = -1;
  /** How well the machine plays this athlete, from 0 to 1. */
  skill = 0.5;
  /** Seconds until the athlete can touch the ball again. */
  cd = 0;
  /** Seconds since the last press of the button that strikes. */
  hitBuf = 9;
  /** Seconds left of the racket's movement. */
  swing = 0;
  /** The plans of the machine: where it wants to go, and what it has decided already. */
  readonly ai = {
    tx: 0,
    tz: 0,
    think: 0,
    jumpAt: -1,
    chase: false,
    wait: 0,
    seen: -1,
    dive: -1,
    judged: -1,
    leaps: false,
  };
  /** The direction in which the figure looks. */
  readonly facing = { x: 0, z: 1 };
  /** The direction in which the athlete has struck or thrown the ball. */
  private readonly aim = { x: 0, z: 1 };
  /** Seconds for which the figure still looks there. */
  private aimT = 0;
  /** Where the athlete has last struck at the ball, counted from his feet. */
  readonly reach = { x: 0, y: 0, z: 0 };
  /** True when the athlete is out of the game. The figure is grey then. */
  faded = false;
  /** The athlete's place one step ago. The figure is drawn between the two places. */
  readonly was = { x: 0, y: 0, z: 0 };
  /** What the machine wants this athlete to do. It is written again in every step. */
  readonly command = makeInput();
  /** Whether the athlete ran in the last step. His figure may still run a moment longer. */
  runs = false;

  private doing: FigureAnim = "idle";
  private animT = 0;
  /** Seconds since the athlete has last run. */
  private stillT = 0;

  constructor(
    readonly char: RosterChar,
    readonly team: Team,
    readonly slot: number,
  ) {}

  /** How fast the athlete runs, in units a second. */
  get speed(): number {
    return 4 + 0.45 * this.char.speed;
  }

  get power(): number {
    return this.char.power;
  }

  get control(): number {
    return this.char.control;
  }

  get airborne(): boolean {
    return this.y > 0.05;
  }

  get anim(): FigureAnim {
    return this.doing;
  }

  play(anim: FigureAnim): void {
    if (anim === this.doing) return;
    this.doing = anim;
    this.animT = 0;
  }

  /** Lets the figure run or stand, unless it does something else. */
  stride(runs: boolean): void {
    this.runs = runs;
    if (runs) this.stillT = 0;
    if (this.doing === "fight" || this.doing === "death") return;
    if (runs) this.play("run");
    else if (this.human >= 0 || this.stillT >= STILL_SECONDS) this.play("idle");
  }

  /** Turns the figure to this direction. */
  face(x: number, z: number): void {
    this.facing.x = x;
    this.facing.z = z;
  }

  /** Lets the figure strike or throw the ball in this direction, wherever the athlete runs meanwhile. */
  strike(x: number, z: number): void {
    if (this.doing === "death") return;
    this.play("fight");
    this.aim.x = x;
    this.aim.z = z;
    this.aimT = FIGHT_SECONDS;
  }

  /** Notes where the ball was when the athlete struck at it. */
  reachFor(x: number, y: number, z: number): void {
    this.reach.x = x - this.x;
    this.reach.y = y - this.y;
    this.reach.z = z - this.z;
  }

  /** The direction in which the figure is drawn. */
  get look(): Readonly<{ x: number; z: number }> {
    return this.aimT > 0 && this.doing === "fight" ? this.aim : this.facing;
  }

  /** Moves on everything that counts seconds. */
  tick(dt: number): void {
    this.was.x = this.x;
    this.was.y = this.y;
    this.was.z = this.z;
    this.cd = Math.max(0, this.cd - dt);
    this.swing = Math.max(0, this.swing - dt);
    this.animT += dt;
    this.stillT += dt;
    this.aimT -= dt;
    if (this.doing === "fight" && this.animT >= FIGHT_SECONDS) this.play("idle");
  }
}
