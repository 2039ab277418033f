// The game with falling food: the chick runs below it and eats what he touches. Healthy food makes him slimmer, and
// everything else fatter.
import { keepOnly } from "../../../../core/keep-only";
import { clamp } from "../../../../core/maths";
import { MiniGame } from "../mini-game";

const HEALTHY_FOODS = ["🥗", "🍎", "🍌", "🍉", "🥕", "🍇", "🥦", "🍓", "🍐"] as const;
const JUNK_FOODS = ["🍔", "🍟", "🍩", "🍰", "🍕", "🍫", "🧁"] as const;

type FoodKind = "good" | "junk" | "worm";

const JUICE: Readonly<Record<FoodKind, number>> = { good: -6, junk: 17, worm: 12 };
const FULL = 100;
const SWEATS_ABOVE = 70;

export interface FallingFood {
  readonly kind: FoodKind;
  /** An emoji, or the name of a worm's sprite. */
  readonly icon: string;
  readonly x: number;
  y: number;
  readonly vy: number;
  readonly rot: number;
}

export class DietGame extends MiniGame {
  readonly keys = ["ArrowLeft", "ArrowRight", "KeyA", "KeyD"];
  override hearts = 0;
  override maxHearts = 0;
  x = 640;
  vx = 0;
  /** How fat the chick is, from 0 to 100. At 100 the game is lost. */
  juicy = 0;
  readonly foods: FallingFood[] = [];
  face: "pinto_idle" | "pinto_feliz" | "pinto_suado" = "pinto_idle";
  private faceT = 0;
  private next = 0.5;
  private readonly worms = this.host.spriteVariants("minhoca");

  start(): void {
    this.say("Como salada? Como frutas?", this.x, 470, 2.4, () => ({ x: this.x, y: 470 }));
  }

  protected step(dt: number): void {
    this.run(dt);
    this.next -= dt;
    if (this.next <= 0) this.drop(this.time / this.limit);
    this.faceT -= dt;
    if (this.faceT <= 0) this.face = this.juicy > SWEATS_ABOVE ? "pinto_suado" : "pinto_idle";
    this.juicy = Math.max(0, this.juicy - 1.5 * dt);
    keepOnly(this.foods, (food) => {
      food.y += food.vy * dt;
      const caught = food.y > 520 && food.y < 600 && Math.abs(food.x - this.x) < 85;
      if (caught) this.eat(food);
      return !caught && food.y < 800;
    });
  }

  private run(dt: number): void {
    const finger = this.steering();
    const ax = finger ? clamp((finger.x - this.x) / 60, -1, 1) : this.axisX();
    this.vx += (620 * ax - this.vx) * Math.min(1, 10 * dt);
    this.x = clamp(this.x + this.vx * dt, 90, 1190);
  }

  private drop(progress: number): void {
    this.next = this.randomBetween(0.35, 0.7) * (1 - 0.4 * progress);
    const chance = this.host.random();
    const kind: FoodKind = chance < 0.5 ? "good" : chance < 0.82 || this.worms.length === 0 ? "junk" : "worm";
    const icons = { good: HEALTHY_FOODS, junk: JUNK_FOODS, worm: this.worms }[kind];
    this.foods.push({
      kind,
      icon: this.pickRandom(icons),
      x: this.randomBetween(70, 1210),
      y: -60,
      vy: this.randomBetween(220, 320) * (1 + 0.7 * progress),
      rot: this.randomBetween(-1, 1),
    });
  }

  private eat({ kind, x }: FallingFood): void {
    this.juicy = Math.max(0, this.juicy + JUICE[kind]);
    this.faceT = 0.5;
    if (kind === "good") {
      this.face = "pinto_feliz";
      this.popBeep(1.2);
      this.gain(2, x, 500, "#9df59d");
      return;
    }
    this.face = "pinto_suado";
    this.shake = 0.3;
    this.host.sfx("deny");
    this.say(kind === "worm" ? "Ei! Sou irmão do Wrigglet!" : "Estou suculento?", x, 470, 1);
    if (this.juicy >= FULL) this.finish(true, "Virou frango frito!");
  }
}
