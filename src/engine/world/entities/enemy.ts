// An enemy of the side view: its body and its hit points. How it moves stands in enemy-moves.ts.
import type { ColorChannel } from "../../level/constants";
import type { EntityDef } from "../../level/level-def";
import { cellOf, viewDepth, viewToWorld, viewU } from "../views";
import type { World } from "../world";
import { EnemyFigure } from "./enemy-figure";
import { ENEMY_SPECS, type EnemyKind, type EnemySpec, enemyKind, enemySkin } from "./enemy-kinds";
import { ENEMY_MOVES } from "./enemy-moves";
import { Entity } from "./entity";

export type EnemyEvent = "dead" | "dash" | "rise" | "slam";
type EnemyMode = "idle" | "dash" | "rise" | "bite" | "sink" | "attack";

export interface EnemyContext {
  world: World;
  view: number;
  /** The player's place along the screen, and the player's height. */
  pu: number;
  py: number;
  /** An enemy that falls below this height is gone. */
  killY?: number;
}

/** A box in the side view: its middle, and half its width and height. */
export interface BodyBox {
  u: number;
  y: number;
  hw: number;
  hh: number;
}

const GRAVITY = 34;
const MAX_FALL = 18;
const DEATH_TIME = 0.28;
const DEATH_FRAME = 0.09;
/** The first and the last frame of dying, for kinds that have such pictures. */
const DEATH_FRAMES: Partial<Record<EnemyKind, readonly [number, number]>> = { blob: [4, 6], slime: [6, 8] };

export class Enemy extends Entity {
  readonly kind: EnemyKind;
  readonly spec: EnemySpec;
  readonly color: ColorChannel | null;
  readonly range: number;
  readonly spd: number;
  readonly home: { readonly x: number; readonly y: number; readonly z: number };
  hp: number;

  /** The middle of the body in the world. */
  x: number;
  y: number;
  z: number;
  vy = 0;
  grounded = false;
  /** The side of the screen to which the enemy looks. */
  dir: 1 | -1 = 1;
  /** How far a ghost is from its home, along the screen. */
  off = 0;
  invuln = 0;
  frame = 0;
  /** Seconds since the current frame began. `mt` counts since the current mode began. */
  ft = 0;
  mode: EnemyMode = "idle";
  mt = 0;
  /** Seconds until the enemy may attack again. */
  cool = 0;
  dying = false;
  /** Whether the figure is see-through, since the colour of the enemy is switched on. */
  faded = false;

  /** The enemy's place in the current view: along the screen, and in depth. */
  u = 0;
  depth = 0;

  private readonly figure: EnemyFigure;
  private readonly events: EnemyEvent[] = [];
  private readonly box: BodyBox = { u: 0, y: 0, hw: 0, hh: 0 };
  private readonly shock: BodyBox = { u: 0, y: 0, hw: 1.9, hh: 0.35 };
  private readonly calm = [this.box];
  private readonly slamming = [this.box, this.shock];

  constructor(def: EntityDef, weather?: string) {
    super(def);
    this.kind = enemyKind(def.kind);
    this.spec = ENEMY_SPECS[this.kind];
    this.color = (def.color ?? null) as ColorChannel | null;
    this.range = def.range ?? this.spec.range;
    this.spd = def.speed ?? 1;
    this.hp = this.spec.hp;
    this.billboard = true;
    this.figure = this.own(new EnemyFigure(this.kind, enemySkin(def.skin, weather), this.color !== null));
    this.obj.add(this.figure.root);

    const [x, y, z] = def.pos;
    this.home = { x, y: y - 0.5 + this.spec.hh, z };
    this.x = x;
    this.y = this.home.y;
    this.z = z;
    this.place();
  }

  /** Tells whether the enemy's colour is switched on. It then neither hurts nor can be stomped. */
  phased(world: World): boolean {
    return this.color !== null && world.state.activeColor === this.color;
  }

  setFaded(on: boolean): void {
    this.faded = on;
  }

  /** Gives the body's box. The next call changes the returned record. */
  body(view: number): Readonly<BodyBox> {
    const { box, spec } = this;
    box.u = viewU(this.x, this.z, view);
    box.hw = spec.hw;
    box.hh = spec.hh;
    box.y = this.y;
    if (this.kind === "slime") {
      // The player can only touch the part of the slime that is above the ground.
      box.hh = 0.12 + 0.085 * Math.min(5, this.frame);
      box.y = this.home.y - spec.hh + box.hh;
    } else if (this.isSlamming()) {
      box.hh = 0.62 * spec.hh;
      box.y = this.y - spec.hh + box.hh;
    }
    return box;
  }

  /** Gives the boxes that hurt the player: the body, and the shock wave that a slam sends along the ground. */
  hurtBoxes(view: number): readonly Readonly<BodyBox>[] {
    const { box, shock } = this;
    this.body(view);
    if (!this.isSlamming()) return this.calm;
    shock.u = box.u + this.dir * (box.hw + shock.hw);
    shock.y = this.y - this.spec.hh + shock.hh;
    return this.slamming;
  }

  harmful(): boolean {
    return !this.dying && this.isOut();
  }

  stompable(): boolean {
    return !this.dying && this.invuln <= 0 && this.isOut();
  }

  /** Takes one hit point. The result is true if it was the last one. */
  stomp(): boolean {
    this.hp--;
    if (this.hp > 0) {
      this.invuln = 1;
      this.mode = "idle";
      this.frame = 0;
      this.cool = 1.2;
      return false;
    }
    this.dying = true;
    this.ft = 0;
    this.frame = DEATH_FRAMES[this.kind]?.[0] ?? this.frame;
    return true;
  }

  /** Lets a defeated enemy live again, where it first stood. */
  revive(): void {
    Object.assign(this, this.home);
    this.hp = this.spec.hp;
    this.dying = false;
    this.mode = "idle";
    this.frame = this.off = this.vy = 0;
    this.place();
  }

  /** Plays one step and gives what happened in it. The next step changes the returned list. */
  step(dt: number, context: EnemyContext): readonly EnemyEvent[] {
    this.events.length = 0;
    if (!this.alive) return this.events;
    this.invuln = Math.max(0, this.invuln - dt);
    this.cool = Math.max(0, this.cool - dt);
    if (this.dying) {
      this.die(dt);
      return this.events;
    }
    this.u = viewU(this.x, this.z, context.view);
    this.depth = viewDepth(this.x, this.z, context.view);
    ENEMY_MOVES[this.kind](this, dt, context);
    if (!this.alive) return this.events;
    const { x, z } = viewToWorld(this.u, this.depth, context.view);
    this.x = x;
    this.z = z;
    this.place();
    return this.events;
  }

  say(event: EnemyEvent): void {
    this.events.push(event);
  }

  /** Lets the enemy fall and land, and keeps it at the front of the ground that one sees. Gives false when it has
   * fallen out of the level. */
  fall(dt: number, { world, view, killY }: EnemyContext): boolean {
    const { hw, hh } = this.spec;
    this.vy = Math.max(-MAX_FALL, this.vy - GRAVITY * dt);
    const next = this.y + this.vy * dt;
    this.grounded = false;
    if (!world.boxSolid(this.u, next, hw - 0.04, hh, view)) {
      this.y = next;
    } else {
      if (this.vy <= 0) {
        this.y = cellOf(next - hh) + 0.5 + hh;
        this.grounded = true;
      }
      this.vy = 0;
    }
    if (killY !== undefined && this.y < killY) {
      this.hp = 0;
      this.end();
      return false;
    }
    if (this.grounded) {
      const ground = world.frontSolid(cellOf(this.u), cellOf(this.y - hh - 0.5), view);
      if (ground) this.depth = viewDepth(ground.x, ground.z, view);
    }
    return true;
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.figure.update(this, dt);
  }

  private isSlamming(): boolean {
    return this.kind === "brute" && this.frame >= 9 && this.frame <= 13;
  }

  /** Tells whether the enemy is above the ground, where it can hurt and be hit. Only slimes hide below it. */
  private isOut(): boolean {
    return this.kind !== "slime" || this.frame >= 2;
  }

  private die(dt: number): void {
    this.ft += dt;
    const frames = DEATH_FRAMES[this.kind];
    if (frames) {
      this.frame = Math.min(frames[1], frames[0] + Math.floor(this.ft / DEATH_FRAME));
      if (this.ft <= DEATH_TIME) return;
    }
    this.end();
    this.say("dead");
  }

  private end(): void {
    this.alive = false;
    this.obj.visible = false;
  }

  private place(): void {
    // A slime's figure always stays at home.
    const y = this.kind === "slime" ? this.home.y : this.y;
    this.obj.position.set(this.x, y - (this.spec.anchor === "bottom" ? this.spec.hh : 0), this.z);
  }
}
