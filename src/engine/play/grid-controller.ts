// Moves the player from tile to tile in small hops: up and down low steps, and off ledges.
import type { ActionInput } from "../contracts/mode";
import type { ComponentOf } from "../level/components";
import type { Vec3 } from "../level/level-def";
import { cellOf } from "../world/views";
import type { ColorState, World } from "../world/world";
import { type ControllerEvent, DANGERS, moveInput } from "./steering";

const GRAVITY = 25;
const HOP = 0.12;
/** Without a floor, a fall ends this many blocks below the lowest block. */
const ABYSS = 20;
/** The search for a lower floor begins so far below the feet. */
const BELOW_FLOOR = 0.6;

type GridConfig = Omit<ComponentOf<"grid">, "type">;

interface Fall {
  vy: number;
  /** The height of the landing. It is null if there is no floor below. */
  readonly to: number | null;
  readonly from: number;
}

export class GridController {
  /** The tile on which the player stands, or to which a step leads. */
  cx = 0;
  cz = 0;
  /** The height of the floor under the feet. */
  feet = 0;
  readonly hh = 0.6;
  x = 0;
  y = 0;
  z = 0;
  moving = false;
  fall: Fall | null = null;
  /** The direction of the last step. */
  readonly dir = { x: 1, z: 0 };

  /** The place of the feet when the current step began. */
  private readonly from = { x: 0, y: 0, z: 0 };
  private goalFeet = 0;
  /** How much of the current step is done, from 0 to 1. */
  private t = 0;
  private duration = 0.3;
  private readonly stick = { x: 0, y: 0 };
  private readonly events: ControllerEvent[] = [];

  spawnAt([x, y, z]: Readonly<Vec3>, world: World): void {
    this.cx = cellOf(x);
    this.cz = cellOf(z);
    this.feet = world.floorBelow(this.cx, this.cz, y + 0.49) ?? y - 0.5;
    this.moving = false;
    this.fall = null;
    this.place(this.cx, this.feet, this.cz);
  }

  fitsIn(world: World, state: ColorState): boolean {
    return this.fits(world, this.cx, this.cz, this.moving ? this.goalFeet : this.feet, state);
  }

  /** Lets the player fall if the floor has gone. */
  checkGround(world: World): void {
    if (!this.moving && !this.fall && !this.standsOnFloor(world)) this.startFall(world);
  }

  /** Plays one fixed step and gives what happened. The next step changes the returned list. */
  step(
    dt: number,
    input: ActionInput,
    world: World,
    yaw: number,
    config: GridConfig,
  ): readonly ControllerEvent[] {
    this.events.length = 0;
    if (this.fall) this.drop(dt, this.fall, world, config);
    // While a direction is held, one hop follows the other without a pause.
    else if (!this.moving || this.finishStep(dt, world)) this.chooseStep(input, world, yaw, config);
    return this.events;
  }

  /** Tells whether a body, which is two blocks high, has room on a floor of this height. */
  fits(world: World, x: number, z: number, feet: number, state?: ColorState): boolean {
    const row = cellOf(feet + 0.5);
    return !world.solid3(x, row, z, state) && !world.solid3(x, row + 1, z, state);
  }

  /** Gives the height of the floor that a step can reach on this tile. The highest one is chosen, and null means
   * none. */
  floorFor(world: World, x: number, z: number, { maxStep }: Pick<GridConfig, "maxStep">): number | null {
    const row = cellOf(this.feet - 0.5);
    for (let y = row + maxStep; y >= row - maxStep; y--) {
      if (world.solid3(x, y, z) && this.fits(world, x, z, y + 0.5)) return y + 0.5;
    }
    return null;
  }

  startFall(world: World): void {
    this.fall = {
      vy: 0,
      to: world.floorBelow(this.cx, this.cz, this.feet - BELOW_FLOOR),
      from: this.feet,
    };
  }

  private drop(dt: number, fall: Fall, world: World, { fallDamage }: GridConfig): void {
    fall.vy += GRAVITY * dt;
    this.feet -= fall.vy * dt;
    if (fall.to !== null && this.feet <= fall.to) {
      const height = fall.from - fall.to;
      this.feet = fall.to;
      this.fall = null;
      this.events.push({ type: "land", impact: 4 * height });
      if ((fallDamage > 0 && height >= fallDamage) || this.onHazard(world)) this.events.push(DANGERS.hazard);
    } else if (fall.to === null && this.feet < world.bounds.min[1] - ABYSS) {
      this.fall = null;
      this.events.push(DANGERS.fell);
    }
    this.place(this.cx, this.feet, this.cz);
  }

  /** Moves on with the current step. Gives true when the player stands on the next tile. */
  private finishStep(dt: number, world: World): boolean {
    this.t += dt / this.duration;
    const share = Math.min(1, this.t);
    const { from, goalFeet } = this;
    this.place(
      from.x + (this.cx - from.x) * share,
      from.y + (goalFeet - from.y) * share + Math.sin(Math.PI * share) * HOP,
      from.z + (this.cz - from.z) * share,
    );
    if (share < 1) return false;
    this.moving = false;
    this.feet = goalFeet;
    if (this.onHazard(world)) this.events.push(DANGERS.hazard);
    if (this.standsOnFloor(world)) return true;
    this.startFall(world);
    return false;
  }

  private chooseStep(input: ActionInput, world: World, yaw: number, config: GridConfig): void {
    const { x, y } = moveInput(input, this.stick);
    this.place(this.cx, this.feet, this.cz);
    if (x === 0 && y === 0) return;
    const [sin, cos] = [Math.sin(yaw), Math.cos(yaw)];
    const dx = Math.round(x * cos - y * sin);
    const dz = dx !== 0 && !config.diagonal ? 0 : Math.round(-y * cos - x * sin);
    this.dir.x = dx;
    this.dir.z = dz;
    const feet = this.feetOn(world, dx, dz, config);
    if (feet !== null) this.startStep(dx, dz, feet, config);
  }

  /** Gives the height of the feet after a step in this direction, or null if the way is blocked. */
  private feetOn(world: World, dx: number, dz: number, config: GridConfig): number | null {
    const { cx, cz, feet } = this;
    const cutsCorner =
      dx !== 0 && dz !== 0 && !(this.fits(world, cx + dx, cz, feet) && this.fits(world, cx, cz + dz, feet));
    if (cutsCorner) return null;
    const floor = this.floorFor(world, cx + dx, cz + dz, config);
    if (floor !== null) return floor;
    // The player may step off a ledge if there is a floor to land on.
    const lands =
      this.fits(world, cx + dx, cz + dz, feet) &&
      world.floorBelow(cx + dx, cz + dz, feet - BELOW_FLOOR) !== null;
    return lands ? feet : null;
  }

  private startStep(dx: number, dz: number, feet: number, { stepTime }: GridConfig): void {
    this.from.x = this.cx;
    this.from.y = this.feet;
    this.from.z = this.cz;
    this.cx += dx;
    this.cz += dz;
    this.goalFeet = feet;
    this.t = 0;
    this.duration = stepTime * (dx !== 0 && dz !== 0 ? Math.SQRT2 : 1);
    this.moving = true;
  }

  private standsOnFloor(world: World): boolean {
    return world.solid3(this.cx, cellOf(this.feet - 0.5), this.cz);
  }

  private onHazard(world: World): boolean {
    return world.hazard3(this.cx, cellOf(this.feet + 0.5), this.cz);
  }

  private place(x: number, feet: number, z: number): void {
    this.x = x;
    this.y = feet + this.hh;
    this.z = z;
  }
}
