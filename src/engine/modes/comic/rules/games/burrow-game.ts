// The game with nine holes: the player taps the worms that come out, but not João or the hero.
import { clamp } from "../../../../core/maths";
import { MiniGame, type Place } from "../mini-game";

interface HoleRow {
  readonly y: number;
  /** The size of the figures. Nearer rows have larger ones. */
  readonly scale: number;
  readonly x: readonly number[];
  readonly keys: readonly string[];
}

const HOLE_ROWS: readonly HoleRow[] = [
  { y: 330, scale: 0.72, x: [380, 640, 900], keys: ["KeyQ", "KeyW", "KeyE"] },
  { y: 480, scale: 0.86, x: [300, 640, 980], keys: ["KeyA", "KeyS", "KeyD"] },
  { y: 640, scale: 1, x: [220, 640, 1060], keys: ["KeyZ", "KeyX", "KeyC"] },
];
const HOLE_KEYS = HOLE_ROWS.flatMap(({ keys }) => keys);
/** A gamepad has no button for each hole, so its cross or stick points at one. */
const PAD = {
  left: ["Pad14", "PadLeft"],
  right: ["Pad15", "PadRight"],
  up: ["Pad12", "PadUp"],
  down: ["Pad13", "PadDown"],
} as const;
const PAD_HITS = "Pad0";

const WORM_CRIES = [
  "Vamos embora!",
  "Lá vem o Wrigglet!",
  "Socorro!",
  "Ahhh não!",
  "Que esquisito!",
  "Vamos saindo devagar...",
] as const;

/** Bruno's sprite isn't used here, since he comes only in the story. */
const NOT_HERE = "minhoca_9";
const KNOCKED_FOR = 0.3;
/** A figure must be this far out to be hit by a finger; below, by a key. */
const TAP_AT = 0.4;
const KEY_AT = 0.3;
const EARLY = 0.6;

type Dweller = "worm" | "joao" | "wrigglet";

export interface BurrowHole {
  readonly x: number;
  readonly y: number;
  readonly s: number;
  readonly key: string;
  kind: Dweller | null;
  sprite: string;
  /** How far the figure has come out, from 0 to 1. */
  up: number;
  /** Seconds until the figure goes back by itself. */
  t: number;
  /** Seconds until a figure that was hit is gone. */
  hit: number;
}

export const figureHeight = ({ kind, s }: BurrowHole): number => (kind === "joao" ? 190 : 170) * s;

export class BurrowGame extends MiniGame {
  readonly keys = [...HOLE_KEYS, ...Object.values(PAD).flat(), PAD_HITS];
  readonly holes: BurrowHole[] = HOLE_ROWS.flatMap(({ x, y, scale, keys }) =>
    x.map((each, i) => ({
      x: each,
      y,
      s: scale,
      key: keys[i],
      kind: null,
      sprite: "",
      up: 0,
      t: 0,
      hit: 0,
    })),
  );
  private next = 0.6;
  private readonly worms = this.host.spriteVariants("minhoca").filter((name) => name !== NOT_HERE);

  start(): void {}

  /** The hole at which the gamepad points. Without a direction it is the middle one. */
  get aimed(): BurrowHole {
    const row = 1 + this.points(PAD.down) - this.points(PAD.up);
    const column = 1 + this.points(PAD.right) - this.points(PAD.left);
    return this.holes[3 * row + column];
  }

  private points([cross, stick]: readonly [string, string]): number {
    return Number(this.holds(cross, stick));
  }

  protected step(dt: number): void {
    this.next -= dt;
    if (this.next <= 0) this.popUp(Math.min(1, this.time / this.limit));
    for (const hole of this.holes) if (hole.kind) this.move(hole, dt);
    let hasTapped = false;
    for (const pointer of this.pointers) {
      if (!pointer.pressed) continue;
      const tapped = this.holes.find((hole) => this.stands(hole, TAP_AT) && this.isInside(hole, pointer));
      if (tapped) this.whack(tapped);
      else this.popBeep(0.6);
      hasTapped ||= tapped !== undefined;
    }
    if (hasTapped) return;
    const aimed = this.hit.has(PAD_HITS) ? this.aimed : null;
    for (const hole of this.holes)
      if ((hole === aimed || this.hit.has(hole.key)) && this.stands(hole, KEY_AT)) this.whack(hole);
  }

  private popUp(progress: number): void {
    this.next = this.randomBetween(0.45, 0.9) * (1 - 0.45 * progress);
    const empty = this.holes.filter(({ kind }) => kind === null);
    if (empty.length === 0) return;
    const hole = this.pickRandom(empty);
    const chance = this.host.random();
    const joao = 0.14 + 0.08 * progress;
    hole.kind = chance < joao ? "joao" : chance < joao + 0.1 ? "wrigglet" : "worm";
    hole.sprite = this.spriteOf(hole.kind);
    hole.t = this.randomBetween(0.8, 1.3) * (1 - 0.4 * progress);
    hole.up = 0;
    hole.hit = 0;
  }

  private spriteOf(kind: Dweller): string {
    if (kind === "joao") return "pinto_paixao";
    if (kind === "wrigglet" || this.worms.length === 0) return "wrigglet_frente";
    return this.pickRandom(this.worms);
  }

  private move(hole: BurrowHole, dt: number): void {
    if (hole.hit > 0) {
      hole.hit -= dt;
      hole.up = Math.max(0, hole.up - 5 * dt);
      if (hole.hit <= 0) hole.kind = null;
      return;
    }
    hole.t -= dt;
    hole.up = clamp(hole.up + (hole.t > 0 ? 6 : -5) * dt, 0, 1);
    if (hole.t <= 0 && hole.up <= 0) hole.kind = null;
  }

  private stands({ kind, hit, up }: BurrowHole, out: number): boolean {
    return kind !== null && hit <= 0 && up > out;
  }

  private isInside(hole: BurrowHole, { x, y }: Place): boolean {
    const height = figureHeight(hole);
    const half = this.host.spriteWidth(hole.sprite, height) / 2 + 14;
    return Math.abs(x - hole.x) < half && y > hole.y - height * hole.up - 14 && y < hole.y + 12;
  }

  private whack(hole: BurrowHole): void {
    const { x, y } = hole;
    const top = y - figureHeight(hole);
    hole.hit = KNOCKED_FOR;
    if (hole.kind === "joao") {
      this.hurt("O João te pegou!");
      this.say("Eu amo minhocas!", x, top, 1.3);
    } else if (hole.kind === "wrigglet") {
      this.host.sfx("deny");
      this.gain(-3, x, top, "#ffb0a0");
      this.say("Ei! Sou eu, o Senhor Wrigglet!", x, top, 1.3);
    } else {
      this.popBeep(1 + 0.4 * this.host.random());
      this.gain(hole.t > EARLY ? 2 : 1, x, top);
      this.say(this.pickRandom(WORM_CRIES), x, top, 1.1);
      this.burst(x, y - 20, "#ff8fa0", 7, 200);
    }
  }
}
