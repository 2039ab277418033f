// One athlete on the court, steered by a person or by the machine.
import type { FigureAnim } from "../../../kit/figures/sheet-frames";
import type { Team } from "./match-host";
import type { RosterChar } from "./roster";

/** What one player asks for in one step, in court axes. */
export interface AthleteInput {
  x: number;
  z: number;
  /** Pressed in this step. */
  jump: boolean;
  hit: boolean;
  dive: boolean;
  hitHeld: boolean;
  /** The button for slices, lobs and clears is held. */
  special: boolean;
}

export function makeInput(): AthleteInput {
  return { x: 0, z: 0, jump: false, hit: false, dive: false, hitHeld: false, special: false };
}

export const NO_INPUT: Readonly<AthleteInput> = Object.freeze(makeInput());

/** The figure's blow ends by itself after so many seconds. */
const FIGHT_SECONDS = 6 / 14;

export class Athlete {
  x = 0;
  z = 0;
  /** Height of the feet. */
  y = 0;
  vy = 0;
  /** Above 0 in a dive, tackle or dodge, below 0 while getting up. */
  dive = 0;
  dvx = 0;
  dvz = 0;
  /** Place of the player's input record, or -1 for the machine. */
  human = -1;
  /** How well the machine plays this athlete, 0 to 1. */
  skill = 0.5;
  /** Seconds until the athlete can touch the ball again. */
  cd = 0;
  /** Seconds since the last press of the hit button. */
  hitBuf = 9;
  /** Seconds left of the racket's swing. */
  swing = 0;
  /** Notes of the machine player. */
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
  /** Where the figure looks. */
  readonly facing = { x: 0, z: 1 };
  /** Out of play, drawn grey. */
  faded = false;
  /** Where it stood a step ago: pictures fall between two steps. */
  readonly was = { x: 0, y: 0, z: 0 };
  /** The machine's own input record, written anew in every step. */
  readonly command = makeInput();

  private doing: FigureAnim = "idle";
  private animT = 0;

  constructor(
    readonly char: RosterChar,
    readonly team: Team,
    readonly slot: number,
  ) {}

  /** How fast it runs, in units a second. */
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

  face(x: number, z: number): void {
    this.facing.x = x;
    this.facing.z = z;
  }

  /** Moves everything on that counts seconds. */
  tick(dt: number): void {
    this.was.x = this.x;
    this.was.y = this.y;
    this.was.z = this.z;
    this.cd = Math.max(0, this.cd - dt);
    this.swing = Math.max(0, this.swing - dt);
    this.animT += dt;
    if (this.doing === "fight" && this.animT >= FIGHT_SECONDS) this.play("idle");
  }
}
