// Foes and the boss as they are seen: hull, crew, wake, the flash of a hit, and the hull going down.
import { Color, Matrix4, Vector3 } from "three";
import { clamp, damp, wrapAngle } from "../../../core/maths";
import type { PirateRun, SeaThing } from "../rules/state";
import { Crew, scaledSpots } from "./crew";
import { type Foam, Wake } from "./foam";
import { deckSpots, underFlag } from "./model-shapes";
import { pose, type Stamps } from "./stamps";

/** By tier, the boss last. */
const OUTFITS = [
  { walkers: 1, figure: 0.65, wake: 4, width: 0.6 },
  { walkers: 2, figure: 0.7, wake: 5, width: 0.8 },
  { walkers: 5, figure: 0.9, wake: 7, width: 1 },
  { walkers: 9, figure: 1.9, wake: 12, width: 2 },
] as const;
const BOSS_TIER = 3;
/** Foes sail the player's own ship too. */
const OWN_MODEL = "ship_light";
const SINKING_SECONDS = 1.1;
/** How far a boat that circles turns its bow from the ship into its own course. */
const BROADSIDE = 1.1;

interface FoeBoat {
  readonly thing: SeaThing;
  readonly model: string;
  readonly crew: Crew | null;
  readonly wake: Wake;
  /** Its place on the sea in the last frame. */
  seaX: number;
  seaZ: number;
  age: number;
  turn: number;
  flash: number;
  /** Seconds since it was sunk. */
  sunk: number;
}

const hull = new Matrix4();
const deck = new Matrix4();
const tint = new Color();
const bossPlace = new Vector3();

export class FoeBoats {
  private readonly boats = new Map<number, FoeBoat>();

  constructor(
    private readonly run: PirateRun,
    private readonly stamps: Stamps,
    private readonly foam: Foam,
    /** Size factor of the crews; 0 for empty decks. */
    private readonly crewScale: number,
  ) {}

  flash(id: number): void {
    const boat = this.boats.get(id);
    if (boat) boat.flash = 1;
  }

  get bossCrew(): Crew | null {
    return (this.run.boss && this.boats.get(this.run.boss.id)?.crew) ?? null;
  }

  get bossPlace(): Vector3 | null {
    const { boss } = this.run;
    return boss && bossPlace.set(boss.x, boss.y, boss.z);
  }

  update(dt: number, seaDx: number, seaDz: number): void {
    const { run } = this;
    for (const thing of run.things) if (thing.kind === "foe") this.board(thing);
    if (run.boss) this.board(run.boss);
    for (const boat of this.boats.values()) {
      if (!boat.thing.dead) this.sail(boat, dt);
      else if (this.isGone(boat)) this.boats.delete(boat.thing.id);
      else this.goDown(boat, dt, seaDx, seaDz);
    }
  }

  clear(): void {
    this.boats.clear();
  }

  private board(thing: SeaThing): void {
    if (!this.boats.has(thing.id)) this.boats.set(thing.id, this.build(thing));
  }

  private build(thing: SeaThing): FoeBoat {
    const { walkers, figure, wake, width } = OUTFITS[thing.tier];
    const spots = this.crewScale > 0 ? scaledSpots(deckSpots(thing.model), thing.size) : [];
    return {
      thing,
      model: thing.model === OWN_MODEL ? underFlag(OWN_MODEL, "foe") : thing.model,
      crew: spots.length > 0 ? new Crew(spots, walkers, figure * this.crewScale, Math.random) : null,
      wake: new Wake(wake, width, 0.36 * thing.size),
      seaX: thing.x - this.run.seaX,
      seaZ: thing.z - this.run.seaZ,
      age: thing.t,
      turn: 0,
      flash: 0,
      sunk: 0,
    };
  }

  private sail(boat: FoeBoat, dt: number): void {
    const { thing, crew } = boat;
    const { seaX, seaZ } = this.run;
    const x = thing.x - seaX;
    const z = thing.z - seaZ;
    if (dt > 0) this.turnIntoCourse(boat, (x - boat.seaX) / dt, (z - boat.seaZ) / dt, dt);
    boat.seaX = x;
    boat.seaZ = z;
    boat.flash = Math.max(0, boat.flash - 7 * dt);

    const yaw = thing.yaw + boat.turn;
    this.drawHull(boat, thing.y, yaw, thing.roll, 0, thing.scale);
    if (thing.fleeing === 0) boat.wake.trail(this.foam, x, z, Math.sin(yaw), Math.cos(yaw), dt);
    if (!crew) return;
    // Crews of foes live in the time of the run, and stand still with it.
    const step = clamp(thing.t - boat.age, 0, 0.1);
    boat.age = thing.t;
    const boss = thing.tier === BOSS_TIER;
    const sway = boss ? 0.35 * Math.sin(0.45 * thing.t + 1.2) : 0.12 * Math.sin(1.4 * thing.t);
    crew.animate(step, thing.t, sway);
    crew.draw(this.stamps, deck);
  }

  /** The rules keep every bow on the player's ship; a boat that passes it shows its side. */
  private turnIntoCourse(boat: FoeBoat, vx: number, vz: number, dt: number): void {
    const { thing } = boat;
    const speed = Math.sqrt(vx * vx + vz * vz);
    let wanted = 0;
    if (speed > 0.5 && speed < 20 && thing.tier !== BOSS_TIER) {
      const off = wrapAngle(Math.atan2(vx, vz) - thing.yaw);
      wanted = clamp(off, -BROADSIDE, BROADSIDE) * Math.min(1, 2 * Math.abs(Math.sin(off)));
    }
    boat.turn = damp(boat.turn, wanted, 2.5, dt);
  }

  private goDown(boat: FoeBoat, dt: number, seaDx: number, seaDz: number): void {
    const { thing } = boat;
    boat.sunk += dt;
    // The rules are done with it; from here on it drifts with the water.
    thing.x += seaDx;
    thing.z += seaDz;
    const down = boat.sunk / SINKING_SECONDS;
    const depth = 0.55 * thing.size * down * down;
    this.drawHull(boat, thing.y - depth, thing.yaw + boat.turn, thing.roll + 0.9 * down, -0.7 * down, 1);
  }

  private isGone(boat: FoeBoat): boolean {
    const { thing, sunk } = boat;
    return thing.hp > 0 || thing.tier === BOSS_TIER || sunk > SINKING_SECONDS;
  }

  /** Leaves the deck's own place and attitude in `deck`. */
  private drawHull(boat: FoeBoat, y: number, yaw: number, roll: number, pitch: number, scale: number): void {
    const { x, z, size } = boat.thing;
    // Models have their bow toward -z.
    pose(deck, x, y, z, scale, yaw + Math.PI, roll, pitch);
    pose(hull, x, y, z, scale * size, yaw + Math.PI, roll, pitch);
    this.stamps.model(boat.model).put(hull, tint.setScalar(1 + 2.2 * boat.flash));
  }
}
