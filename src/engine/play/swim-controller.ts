// Swims freely. The body is a sphere that glides along blocks, and the player steers it as the camera looks.
import type { ActionInput } from "../contracts/mode";
import type { ComponentOf } from "../level/components";
import { cellOf } from "../world/views";
import type { ColorState, World } from "../world/world";
import { type ControllerEvent, DANGERS, killHeight, smoothTurn } from "./steering";

const DASH_TIME = 0.35;
const SINK_SPEED = 0.6;
const MOST_BONUS = 0.5;

export type SwimConfig = Omit<ComponentOf<"swim">, "type">;

export class SwimController {
  x = 0;
  y = 0;
  z = 0;
  readonly r = 0.38;
  /** The direction in radians. It is 0 toward +z and grows toward +x. */
  heading = 0;
  headingVel = 0;
  dashLeft = 0;
  dashCooldown = 0;
  /** How long the last pause between two dashes was, in seconds. */
  cooldownMax = 1.6;
  moving = false;
  /** The share of speed that the collected lights have added. */
  speedBonus = 0;
  private readonly events: ControllerEvent[] = [];

  spawnAt(x: number, y: number, z: number, heading = 0): void {
    this.x = x;
    this.y = y;
    this.z = z;
    this.heading = heading;
    this.headingVel = this.dashLeft = this.dashCooldown = 0;
    this.moving = false;
  }

  /** Makes the swimmer a little faster, for each collected light. */
  hurryUp(): void {
    this.speedBonus = Math.min(MOST_BONUS, this.speedBonus + 0.01);
  }

  fitsIn(world: World, state: ColorState): boolean {
    return !world.sphereSolid(this.x, this.y, this.z, this.r, state);
  }

  /** Plays one fixed step and gives what happened. The next step changes the returned list. */
  step(
    dt: number,
    input: ActionInput,
    world: World,
    yaw: number,
    config: SwimConfig,
  ): readonly ControllerEvent[] {
    this.events.length = 0;
    const across = Number(input.held("right")) - Number(input.held("left"));
    const ahead = Number(input.held("forward")) - Number(input.held("back"));
    // Touch screens have one button for both jumping and rising.
    const up = Number(input.held("ascend") || input.held("jump")) - Number(input.held("descend"));
    this.moving = across !== 0 || ahead !== 0 || up !== 0;
    this.dashCooldown = Math.max(0, this.dashCooldown - dt);
    this.dashLeft = Math.max(0, this.dashLeft - dt);
    if (config.dash && this.moving && this.dashCooldown <= 0 && input.hit("dash")) {
      this.dashLeft = DASH_TIME;
      this.dashCooldown = this.cooldownMax = config.dashCooldown;
      this.events.push({ type: "dash" });
    }
    if (this.moving) {
      const [sin, cos] = [Math.sin(yaw), Math.cos(yaw)];
      const dx = across * cos - ahead * sin;
      const dz = -ahead * cos - across * sin;
      if (across !== 0 || ahead !== 0) {
        this.heading = smoothTurn(this.heading, Math.atan2(dx, dz), this, config.turn, dt);
      }
      const speed = config.speed * (1 + this.speedBonus) * (this.dashLeft > 0 ? config.dashSpeed : 1);
      const reach = (speed * dt) / Math.hypot(dx, up, dz);
      this.move(world, dx * reach, up * reach, dz * reach);
    } else if (config.gravity) {
      this.move(world, 0, -SINK_SPEED * dt, 0);
    }
    return this.events;
  }

  /** Adds to the step's events what the place does to the swimmer. */
  meetDangers(world: World): void {
    if (world.hazard3(cellOf(this.x), cellOf(this.y), cellOf(this.z))) this.events.push(DANGERS.hazard);
    if (this.y < killHeight(world)) this.events.push(DANGERS.fell);
  }

  /** Moves the swimmer along one axis after the other, so that a wall only stops the way into it. Nothing stops a
   * swimmer who is within a block already, since he must get out. */
  move(world: World, dx: number, dy: number, dz: number): void {
    const caught = world.sphereSolid(this.x, this.y, this.z, this.r);
    this.x += dx;
    if (!caught && world.sphereSolid(this.x, this.y, this.z, this.r)) this.x -= dx;
    this.y += dy;
    if (!caught && world.sphereSolid(this.x, this.y, this.z, this.r)) this.y -= dy;
    this.z += dz;
    if (!caught && world.sphereSolid(this.x, this.y, this.z, this.r)) this.z -= dz;
  }
}
