// Runs and jumps freely in three dimensions. The body is round, and nine points under it feel for the ground.
import type { ActionInput } from "../contracts/mode";
import type { ComponentOf } from "../level/components";
import { type ColorChannel, PHYSICS } from "../level/constants";
import type { Vec3 } from "../level/level-def";
import { cellOf, SIDES } from "../world/views";
import type { ColorState, World } from "../world/world";
import { approach, type ControllerEvent, DANGERS, killHeight, moveInput } from "./steering";

const FOOT = 0.25;
/** A corner must lie within the round body. Otherwise a wall beside it would count as a floor and a ceiling. */
const CORNER = 0.21;
/** These are records, since arrays that a loop takes apart make garbage. */
const FEET = [
  { dx: 0, dz: 0 },
  { dx: -FOOT, dz: 0 },
  { dx: FOOT, dz: 0 },
  { dx: 0, dz: -FOOT },
  { dx: 0, dz: FOOT },
  { dx: -CORNER, dz: -CORNER },
  { dx: CORNER, dz: -CORNER },
  { dx: -CORNER, dz: CORNER },
  { dx: CORNER, dz: CORNER },
] as const;
/** The body is a little wider than the feet. When they slip off an edge, it is moved so far out of the wall below. Mostly
 * the small steps do, with which it glides off. */
const SLIPS = [0, 0.02, -0.02, 0.1, -0.1] as const;
/** The round body ends so far above its feet. An edge that lies lower doesn't stop it, so it must land there. */
const ROUNDING = 0.05;
const CLIMB = 1;
const WALL_REACH = 0.22;
const WALL_PULL = 1.2;
const TIRED_PACE = 0.85;
const SLIDE_PACE = 0.75;
const DASH_SHARE = 0.6;
/** The bounce is multiplied by this if jump isn't held. */
const SOFT_BOUNCE = 0.8;

type IsoFreeConfig = Pick<ComponentOf<"isoFree">, "speed" | "jump">;

export class IsoFreeController {
  readonly hh = 0.6;
  readonly r = 0.3;
  x = 0;
  y = 0;
  z = 0;
  feet = 0;
  vx = 0;
  vy = 0;
  vz = 0;
  /** The last direction. Each number is -1, 0 or 1. */
  readonly dir = { x: 1, z: 0 };
  moving = false;
  grounded = false;
  airJumps = 0;
  /** True while the player wants to sprint. */
  hurry = false;
  /** The share of breath that is left, from 0 to 1. */
  stamina = 1;
  tired = false;

  private airLeft = 0;
  private jumpBuf = 0;
  private coyote = 0;
  private canCut = false;
  private onYellow = false;
  /** The direction to the red wall that the body touches in the air. Without one, it is 0, 0. */
  private readonly wall = { x: 0, z: 0 };
  /** Seconds left of the dash that a jump off yellow ground gives. */
  private boostT = 0;
  private readonly stick = { x: 0, y: 0 };
  private readonly events: ControllerEvent[] = [];

  /** Throws the body up after a stomp. */
  rebound(speed: number): void {
    this.vy = speed;
    this.grounded = false;
  }

  spawnAt([x, y, z]: Readonly<Vec3>, world: World): void {
    this.x = x;
    this.z = z;
    const ground = this.groundAt(world, x, z, y + 0.49);
    this.feet = ground ?? y - 0.5;
    this.y = this.feet + this.hh;
    this.vx = this.vy = this.vz = 0;
    this.grounded = ground !== null;
    this.airLeft = this.airJumps;
    this.jumpBuf = this.coyote = this.boostT = 0;
    this.canCut = this.onYellow = this.moving = this.tired = false;
    this.wall.x = this.wall.z = 0;
    this.stamina = 1;
  }

  fitsIn(world: World, state: ColorState): boolean {
    return !this.blocked(world, this.x, this.z, this.feet, state);
  }

  pressJump(): void {
    this.jumpBuf = PHYSICS.jumpBuffer;
  }

  /** Keeps the feet on a floor that sinks a little, and lets the body fall if the floor has gone. A body that has just
   * climbed a block has only its rim above it, and stands on that. */
  checkGround(world: World): void {
    if (!this.grounded) return;
    const ground = this.groundAt(world, this.x, this.z, this.feet + 0.1);
    if (ground !== null && ground >= this.feet - 0.15) {
      this.feet = ground;
    } else if (!world.sphereSolid(this.x, this.feet, this.z, this.r)) {
      this.grounded = false;
      this.vy = 0;
    }
  }

  /** Plays one fixed step and gives what happened. The next step changes the returned list. */
  step(
    dt: number,
    input: ActionInput,
    world: World,
    yaw: number,
    config: IsoFreeConfig,
  ): readonly ControllerEvent[] {
    this.events.length = 0;
    const fresh = this.passTime(dt);
    const { x, y } = moveInput(input, this.stick);
    this.moving = x !== 0 || y !== 0;
    const sprinting = this.sprint(dt);
    this.steer(dt, x, y, yaw, this.pace(config.speed, sprinting));
    this.moveAlong(dt, world);
    this.checkGround(world);
    if (this.jumpBuf > 0) this.jump(world, fresh, config.jump);
    this.shortenJump(input);
    this.feelWalls(world);
    if (!this.grounded) this.fly(dt, input, world);
    this.onYellow = this.grounded && this.colorUnder(world, "yellow");
    this.meetDangers(world);
    this.y = this.feet + this.hh;
    return this.events;
  }

  /** Gives the highest floor under the feet that isn't above `fromY`. */
  groundAt(world: World, x: number, z: number, fromY: number): number | null {
    let highest: number | null = null;
    for (const { dx, dz } of FEET) {
      const floor = world.floorBelow(cellOf(x + dx), cellOf(z + dz), fromY);
      if (floor !== null && floor <= fromY + 0.01 && (highest === null || floor > highest)) highest = floor;
    }
    return highest;
  }

  blocked(world: World, x: number, z: number, feet: number, state?: ColorState): boolean {
    return (
      world.sphereSolid(x, feet + 0.35, z, this.r, state) ||
      world.sphereSolid(x, feet + 2 * this.hh - 0.35, z, this.r, state)
    );
  }

  /** Climbs a block that is in the way. Gives false if it is too high. */
  stepUp(world: World, x: number, z: number, dx: number, dz: number): boolean {
    const top = this.feet + CLIMB;
    if (!this.grounded || this.blocked(world, x, z, top)) return false;
    const reach = this.r + 0.15;
    const ground = this.groundAt(world, x + dx * reach, z + dz * reach, top + 0.01);
    if (ground === null || ground <= this.feet + 0.05 || ground > top + 0.01) return false;
    this.feet = ground;
    return true;
  }

  private passTime(dt: number): boolean {
    const fresh = this.jumpBuf >= PHYSICS.jumpBuffer - 1e-6;
    this.jumpBuf = Math.max(0, this.jumpBuf - dt);
    this.coyote = this.grounded ? PHYSICS.coyoteTime : Math.max(0, this.coyote - dt);
    if (this.grounded) this.airLeft = this.airJumps;
    this.boostT = Math.max(0, this.boostT - dt);
    return fresh;
  }

  /** Uses up or restores stamina. Gives true if the body sprints. */
  private sprint(dt: number): boolean {
    if (this.hurry && this.moving && !this.tired && this.stamina > 0) {
      this.stamina = Math.max(0, this.stamina - dt / PHYSICS.sprintTime);
      this.tired = this.stamina === 0;
      return true;
    }
    this.stamina = Math.min(1, this.stamina + dt / PHYSICS.sprintRecover);
    if (this.stamina >= PHYSICS.sprintTiredAt) this.tired = false;
    return false;
  }

  private pace(factor: number, sprinting: boolean): number {
    let speed = PHYSICS.isoRunSpeed * (factor || 1);
    if (this.onYellow) speed *= PHYSICS.yellowWalkSpeed / PHYSICS.runSpeed;
    if (sprinting) speed *= PHYSICS.sprintMul;
    return this.tired ? speed * TIRED_PACE : speed;
  }

  private steer(dt: number, x: number, y: number, yaw: number, speed: number): void {
    let [goalX, goalZ] = [0, 0];
    if (this.moving) {
      const length = Math.hypot(x, y);
      const [sin, cos] = [Math.sin(yaw), Math.cos(yaw)];
      const ax = (x * cos - y * sin) / length;
      const az = (-y * cos - x * sin) / length;
      this.dir.x = Math.abs(ax) > 0.2 ? Math.sign(ax) : 0;
      this.dir.z = Math.abs(az) > 0.2 ? Math.sign(az) : 0;
      goalX = ax * speed;
      goalZ = az * speed;
    } else if (this.onYellow) {
      const slide = (speed * SLIDE_PACE) / (Math.hypot(this.dir.x, this.dir.z) || 1);
      goalX = this.dir.x * slide;
      goalZ = this.dir.z * slide;
    }
    if (this.boostT > 0) return;
    const onGround = this.moving ? PHYSICS.accelGround : PHYSICS.decelGround;
    const change = (this.grounded ? onGround : PHYSICS.accelAir) * dt;
    this.vx = approach(this.vx, goalX, change);
    this.vz = approach(this.vz, goalZ, change);
  }

  /** Moves a falling body out of a wall, since nobody can walk out of one. */
  private slipOff(world: World): void {
    if (!this.blocked(world, this.x, this.z, this.feet)) return;
    for (const dx of SLIPS) {
      for (const dz of SLIPS) {
        if (this.blocked(world, this.x + dx, this.z + dz, this.feet)) continue;
        this.x += dx;
        this.z += dz;
        return;
      }
    }
  }

  private moveAlong(dt: number, world: World): void {
    if (!this.grounded) this.slipOff(world);
    const x = this.x + this.vx * dt;
    if (!this.blocked(world, x, this.z, this.feet) || this.stepUp(world, x, this.z, Math.sign(this.vx), 0)) {
      this.x = x;
    } else {
      this.vx = 0;
    }
    const z = this.z + this.vz * dt;
    if (!this.blocked(world, this.x, z, this.feet) || this.stepUp(world, this.x, z, 0, Math.sign(this.vz))) {
      this.z = z;
    } else {
      this.vz = 0;
    }
  }

  private jump(world: World, fresh: boolean, factor: number): void {
    if (this.grounded || this.coyote > 0) {
      this.jumpOffGround(world, factor || 1);
      this.coyote = 0;
      this.grounded = false;
    } else if (this.wall.x !== 0 || this.wall.z !== 0) {
      this.rise(PHYSICS.wallJumpVy);
      if (this.wall.x !== 0) this.vx = 0;
      else this.vz = 0;
      this.airLeft = this.airJumps;
      this.events.push({ type: "walljump", dir: 1 });
    } else if (this.airLeft > 0 && fresh) {
      this.airLeft--;
      this.rise(PHYSICS.doubleJumpVel * (factor || 1));
      this.events.push({ type: "doublejump" });
    }
  }

  private jumpOffGround(world: World, factor: number): void {
    if (this.grounded && this.colorUnder(world, "blue")) {
      this.bounce(1);
      this.jumpBuf = 0;
      return;
    }
    this.rise(PHYSICS.jumpVel * factor);
    const length = Math.hypot(this.dir.x, this.dir.z);
    if (!this.onYellow || length === 0) {
      this.events.push({ type: "jump" });
      return;
    }
    this.canCut = false;
    this.vx = (this.dir.x / length) * PHYSICS.yellowDashSpeed;
    this.vz = (this.dir.z / length) * PHYSICS.yellowDashSpeed;
    this.boostT = PHYSICS.yellowDashTime * DASH_SHARE;
    this.events.push({ type: "dash" });
  }

  private rise(speed: number): void {
    this.vy = speed;
    this.jumpBuf = 0;
    this.canCut = true;
  }

  private bounce(share: number): void {
    this.vy = PHYSICS.blueBounceVel * share;
    this.grounded = false;
    this.canCut = false;
    this.events.push({ type: "bounce" });
  }

  private shortenJump(input: ActionInput): void {
    if (this.canCut && this.vy > 0 && !input.held("jump")) {
      this.vy *= PHYSICS.jumpCut;
      this.canCut = false;
    }
    if (this.vy <= 0) this.canCut = false;
  }

  /** Looks for a red wall beside the body. If there are several, the last side in `SIDES` counts. */
  private feelWalls(world: World): void {
    this.wall.x = this.wall.z = 0;
    if (this.grounded) return;
    const reach = this.r + WALL_REACH;
    for (const [dx, dz] of SIDES) {
      const x = cellOf(this.x + dx * reach);
      const z = cellOf(this.z + dz * reach);
      const low = isLit(world, x, cellOf(this.feet + 0.3), z, "red");
      if (!low && !isLit(world, x, cellOf(this.feet + 1), z, "red")) continue;
      this.wall.x = dx;
      this.wall.z = dz;
    }
  }

  private fly(dt: number, input: ActionInput, world: World): void {
    this.vy = Math.max(this.vy - PHYSICS.gravity * dt, -PHYSICS.maxFall);
    if (this.wall.x !== 0 || this.wall.z !== 0) this.cling();
    const before = this.feet;
    this.feet += this.vy * dt;
    if (this.vy > 0) {
      if (!this.hitsHead(world)) return;
      this.feet = before;
      this.vy = 0;
      this.canCut = false;
      return;
    }
    const ground = this.groundAt(world, this.x, this.z, before + ROUNDING);
    if (ground === null || this.feet > ground) return;
    const impact = -this.vy;
    this.feet = ground;
    this.vy = 0;
    this.grounded = true;
    this.airLeft = this.airJumps;
    if (this.colorUnder(world, "blue")) this.bounce(input.held("jump") ? 1 : SOFT_BOUNCE);
    else this.events.push({ type: "land", impact });
  }

  /** Lets the body slide down a red wall slowly. It stays at the wall while the player doesn't steer. */
  private cling(): void {
    this.vy = Math.max(this.vy, -PHYSICS.wallSlideSpeed);
    if (this.moving) return;
    const { x, z } = this.wall;
    if (x !== 0 && this.vx * x <= 0) this.vx = x * WALL_PULL;
    if (z !== 0 && this.vz * z <= 0) this.vz = z * WALL_PULL;
  }

  private hitsHead(world: World): boolean {
    const row = cellOf(this.feet + 2 * this.hh);
    for (const { dx, dz } of FEET) {
      if (world.solid3(cellOf(this.x + dx), row, cellOf(this.z + dz))) return true;
    }
    return false;
  }

  private colorUnder(world: World, color: ColorChannel): boolean {
    const row = cellOf(this.feet - 0.5);
    for (const { dx, dz } of FEET) {
      if (isLit(world, cellOf(this.x + dx), row, cellOf(this.z + dz), color)) return true;
    }
    return false;
  }

  private meetDangers(world: World): void {
    const row = cellOf(this.feet + 0.25);
    const low = this.feet - (row - 0.5) < 0.4;
    if (low && world.hazard3(cellOf(this.x), row, cellOf(this.z))) this.events.push(DANGERS.hazard);
    if (this.feet + this.hh < killHeight(world)) this.events.push(DANGERS.fell);
  }
}

/** Tells whether a block of this colour is here and its colour is switched on. */
function isLit(world: World, x: number, y: number, z: number, color: ColorChannel): boolean {
  const block = world.get(x, y, z);
  return block?.type === "color" && block.color === color && world.isSolid(block);
}
