// Steps from tile to tile: one timed hop after the other, up and down small steps, off ledges.
import type { ActionInput } from "../contracts/mode";
import type { ComponentOf } from "../level/components";
import type { Vec3 } from "../level/level-def";
import { cellOf } from "../world/views";
import type { ColorState, World } from "../world/world";
import { type ControllerEvent, DANGERS, moveInput } from "./steering";

const GRAVITY = 25;
const HOP = 0.12;
/** How deep below the lowest block a fall without a floor ends. */
const ABYSS = 20;
/** From the feet down into the cells below the floor. */
const BELOW_FLOOR = 0.6;

type GridConfig = Omit<ComponentOf<"grid">, "type">;

interface Fall {
  vy: number;
  /** Landing height; null over the void. */
  readonly to: number | null;
  readonly from: number;
}

export class GridController {
  /** The tile. */
  cx = 0;
  cz = 0;
  /** Height of the floor's face under the feet. */
  feet = 0;
  readonly hh = 0.6;
  x = 0;
  y = 0;
  z = 0;
  moving = false;
  fall: Fall | null = null;
  /** The last step's direction. */
  readonly dir = { x: 1, z: 0 };

  /** Start of the step under way, at the feet. */
  private readonly from = { x: 0, y: 0, z: 0 };
  private goalFeet = 0;
  /** Share of the step done. */
  private t = 0;
  private duration = 0.3;
  private readonly stick = { x: 0, y: 0 };
  private readonly events: ControllerEvent[] = [];

  get grounded(): boolean {
    return this.fall === null;
  }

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

  /** Starts a fall when the floor has gone. */
  checkGround(world: World): void {
    if (!this.moving && !this.fall && !this.standsOnFloor(world)) this.startFall(world);
  }

  /** One fixed step. The list is reused by the next. */
  step(
    dt: number,
    input: ActionInput,
    world: World,
    yaw: number,
    config: GridConfig,
  ): readonly ControllerEvent[] {
    this.events.length = 0;
    if (this.fall) this.drop(dt, this.fall, world, config);
    // A held direction chains steps without a pause.
    else if (!this.moving || this.finishStep(dt, world)) this.chooseStep(input, world, yaw, config);
    return this.events;
  }

  /** Room for the body, two cells high, over a floor face. */
  fits(world: World, x: number, z: number, feet: number, state?: ColorState): boolean {
    const row = cellOf(feet + 0.5);
    return !world.solid3(x, row, z, state) && !world.solid3(x, row + 1, z, state);
  }

  /** The floor that one step reaches, the highest first. */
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

  /** True when the feet stand on the next tile. */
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

  /** Height of the feet after a step that way; null when it is barred. */
  private feetOn(world: World, dx: number, dz: number, config: GridConfig): number | null {
    const { cx, cz, feet } = this;
    const cutsCorner =
      dx !== 0 && dz !== 0 && !(this.fits(world, cx + dx, cz, feet) && this.fits(world, cx, cz + dz, feet));
    if (cutsCorner) return null;
    const floor = this.floorFor(world, cx + dx, cz + dz, config);
    if (floor !== null) return floor;
    // Off a ledge, as long as there is something to land on.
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
