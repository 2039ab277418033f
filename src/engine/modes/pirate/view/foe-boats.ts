// Draws foes and bosses: hull, crew, wake, the flash of a hit, and the sinking hull.
import { Color, Matrix4 } from "three";
import { clamp, damp, wrapAngle } from "../../../core/maths";
import { BOSS_MODEL, FOE_TIERS } from "../rules/catalogue";
import type { PirateRun, SeaThing } from "../rules/state";
import { Crew, scaledSpots } from "./crew";
import { type Foam, Wake } from "./foam";
import { deckSpots, underFlag } from "./model-shapes";
import { at, pose, restingStance, type Stamps } from "./stamps";

/** The models and crews by tier, the boss last. */
const OUTFITS = [
  { walkers: 1, figure: 0.65, wake: 4, width: 0.6 },
  { walkers: 2, figure: 0.7, wake: 5, width: 0.8 },
  { walkers: 5, figure: 0.9, wake: 7, width: 1 },
  { walkers: 9, figure: 1.9, wake: 12, width: 2 },
] as const;
const BOSS_TIER = 3;
const MODELS = new Set([...FOE_TIERS.flatMap(({ openSeaModels }) => openSeaModels), BOSS_MODEL]);
/** Some foes sail the same model as the player. */
const OWN_MODEL = "ship_light";
const SINKING_SECONDS = 1.1;
/** How far a boat that circles the ship turns its bow away from the ship, into its own course. In radians. */
const BROADSIDE = 1.1;

interface FoeBoat {
  readonly thing: SeaThing;
  readonly model: string;
  readonly crew: Crew | null;
  readonly wake: Wake;
  /** The boat's place on the sea in the last frame. */
  seaX: number;
  seaZ: number;
  age: number;
  turn: number;
  flash: number;
  /** Seconds since the boat was sunk. */
  sunk: number;
}

const stance = restingStance();
const hull = new Matrix4();
const deck = new Matrix4();
const tint = new Color();

export class FoeBoats {
  private readonly boats = new Map<number, FoeBoat>();

  constructor(
    private readonly run: PirateRun,
    private readonly stamps: Stamps,
    private readonly foam: Foam,
    /** Size factor of the crews; 0 leaves the decks empty. */
    private readonly crewScale: number,
  ) {
    // In the middle of a fight, making a hull and searching its deck for spots would hold up the picture.
    for (const model of MODELS) {
      stamps.model(hullOf(model));
      deckSpots(model);
    }
  }

  flash(id: number): void {
    const boat = this.boats.get(id);
    if (boat) boat.flash = 1;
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
      model: hullOf(thing.model),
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
    const { thing, crew, wake } = boat;
    this.turnIntoCourse(boat, dt);
    boat.flash = Math.max(0, boat.flash - 7 * dt);
    this.drawHull(boat);
    if (thing.fleeing === 0) wake.trail(this.foam, at(boat.seaX, 0, boat.seaZ, 1, thing.yaw + boat.turn), dt);
    if (!crew) return;
    // Foes' crews move by the time of the run, so they stand still when it does.
    const step = clamp(thing.t - boat.age, 0, 0.1);
    boat.age = thing.t;
    const boss = thing.tier === BOSS_TIER;
    const sway = boss ? 0.35 * Math.sin(0.45 * thing.t + 1.2) : 0.12 * Math.sin(1.4 * thing.t);
    crew.animate(step, sway);
    crew.draw(this.stamps, deck);
  }

  /** In the rules, every bow points at the player's ship. A boat that passes the ship shows its side here. */
  private turnIntoCourse(boat: FoeBoat, dt: number): void {
    const { thing } = boat;
    const wayX = thing.x - this.run.seaX - boat.seaX;
    const wayZ = thing.z - this.run.seaZ - boat.seaZ;
    boat.seaX += wayX;
    boat.seaZ += wayZ;
    if (dt === 0) return;
    const speed = Math.sqrt(wayX * wayX + wayZ * wayZ) / dt;
    let wanted = 0;
    if (speed > 0.5 && speed < 20 && thing.tier !== BOSS_TIER) {
      const off = wrapAngle(Math.atan2(wayX, wayZ) - thing.yaw);
      wanted = clamp(off, -BROADSIDE, BROADSIDE) * Math.min(1, 2 * Math.abs(Math.sin(off)));
    }
    boat.turn = damp(boat.turn, wanted, 2.5, dt);
  }

  private goDown(boat: FoeBoat, dt: number, seaDx: number, seaDz: number): void {
    const { thing } = boat;
    boat.sunk += dt;
    // The rules have removed the boat. Here it still drifts with the water.
    thing.x += seaDx;
    thing.z += seaDz;
    this.drawHull(boat);
  }

  private isGone(boat: FoeBoat): boolean {
    const { thing, sunk } = boat;
    return thing.hp > 0 || thing.tier === BOSS_TIER || sunk > SINKING_SECONDS;
  }

  /** Draws the hull, and leaves the deck's place and tilt in `deck`. */
  private drawHull({ thing, model, turn, flash, sunk }: FoeBoat): void {
    // How far the boat has sunk; 0 while it sails.
    const down = sunk / SINKING_SECONDS;
    stance.x = thing.x;
    stance.y = thing.y - 0.55 * thing.size * down * down;
    stance.z = thing.z;
    stance.size = down > 0 ? 1 : thing.scale;
    // In the models, the bow points toward -z.
    stance.yaw = thing.yaw + turn + Math.PI;
    stance.roll = thing.roll + 0.9 * down;
    stance.pitch = -0.7 * down;
    pose(deck, stance);
    stance.size *= thing.size;
    this.stamps.model(model).put(pose(hull, stance), tint.setScalar(1 + 2.2 * flash));
  }
}

function hullOf(model: string): string {
  return model === OWN_MODEL ? underFlag(OWN_MODEL, "foe") : model;
}
