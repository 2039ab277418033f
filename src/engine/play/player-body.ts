// The player's body in the side view: a box that runs and jumps across the screen. Blocks at any depth can carry it,
// and it always moves to the depth of the block that one sees under it. The other controllers store their position
// here, too.
import type { ActionInput } from "../contracts/mode";
import type { PlayerPosition } from "../contracts/play";
import { PHYSICS } from "../level/constants";
import type { Vec3 } from "../level/level-def";
import type { Pose } from "../world/player-sprite";
import { COLLIDE_EPSILON, cellOf, viewDepth, viewToWorld, viewU } from "../world/views";
import type { Block, ColorState, World } from "../world/world";
import { approach, type ControllerEvent, DANGERS, killHeight } from "./steering";

/** After a turn of the world or a change of colour, the body may reach so far into a block. It is then moved out. */
const SQUEEZE = 0.02;
const FEET_REACH = 0.01;
const WALL_REACH = 0.03;
const HURT_STUN = 0.35;
const SQUEEZES = [0, SQUEEZE, -SQUEEZE] as const;

// These blocks count only while their colour is switched on, since others aren't solid.
const isBlue = (block: Block) => block.type === "color" && block.color === "blue";
const isYellow = (block: Block) => block.type === "color" && block.color === "yellow";
const isRed = (block: Block) => block.type === "color" && block.color === "red";

export class PlayerBody implements PlayerPosition {
  /** The middle of the body. */
  x = 0;
  y = 0;
  z = 0;
  /** The speed along the screen. It is positive to the right. */
  vx = 0;
  vy = 0;
  facing = 1;
  grounded = false;
  /** The side of the red wall that the body touches in the air: -1, 1, or 0 for none. */
  wallDir = 0;
  wallSliding = false;
  onYellow = false;
  /** Seconds left of these three states: safe after a hit, thrown by a hit, and dashing. */
  invuln = 0;
  hurtT = 0;
  dashT = 0;

  // The level sets these four.
  airJumps = 0;
  speedMul = 1;
  jumpMul = 1;
  hurtInvuln: number = PHYSICS.hurtInvuln;

  readonly hw = PHYSICS.halfW;
  readonly hh = PHYSICS.halfH;

  private airLeft = 0;
  private coyote = 0;
  private jumpBuf = 0;
  private wallLock = 0;
  /** True while letting go of the jump button still makes the jump lower. */
  private canCut = false;
  /** The place of the body in the current view: along the screen, and in depth. */
  private across = 0;
  private depth = 0;
  private readonly events: ControllerEvent[] = [];

  /** Puts the body on the block below this position. */
  spawnAt([x, y, z]: Readonly<Vec3>): void {
    this.x = x;
    this.y = y - 0.5 + this.hh + 0.001;
    this.z = z;
    this.vx = this.vy = 0;
    this.dashT = this.hurtT = 0;
    // A press from before the change of place must not make the body jump here.
    this.jumpBuf = this.coyote = 0;
    this.grounded = false;
  }

  u(view: number): number {
    return viewU(this.x, this.z, view);
  }

  /** Tells whether the body has room in this view and with this colour switched on. */
  fitsIn(world: World, view: number, state: ColorState = world.state): boolean {
    return !world.boxSolid(this.u(view), this.y, this.hw - SQUEEZE, this.hh - SQUEEZE, view, state);
  }

  pressJump(): void {
    this.jumpBuf = PHYSICS.jumpBuffer;
  }

  /** Throws the body to this side after a hit. */
  knock(dir: number): void {
    this.vx = dir * PHYSICS.knockbackX;
    this.vy = PHYSICS.knockbackY;
    this.hurtT = HURT_STUN;
    this.invuln = this.hurtInvuln;
    this.dashT = 0;
    this.grounded = false;
  }

  /** Throws the body up after a stomp. */
  rebound(speed: number): void {
    this.vy = speed;
    this.grounded = false;
  }

  get pose(): Pose {
    if (this.hurtT > 0) return "hurt";
    if (this.wallSliding) return "wall";
    if (this.grounded) return Math.abs(this.vx) > 0.4 ? "run" : "idle";
    return this.vy > 0 ? "jump" : "fall";
  }

  /** Plays one fixed step and gives what happened. The next step changes the returned list. */
  step(dt: number, input: ActionInput, world: World, view: number): readonly ControllerEvent[] {
    this.events.length = 0;
    this.across = viewU(this.x, this.z, view);
    this.depth = viewDepth(this.x, this.z, view);

    const fresh = this.passTime(dt);
    const dir = this.steer(input);
    this.run(dt, dir);
    this.sink(dt, dir);
    if (this.jumpBuf > 0) this.jump(fresh);
    this.shortenJump(input);
    this.squeezeOut(world, view);
    this.moveAcross(dt, world, view);
    this.moveUp(dt, world, view);
    this.feelWalls(world, view);
    if (this.invuln <= 0 && world.boxHazard(this.across, this.y, this.hw, this.hh, view)) {
      this.events.push(DANGERS.hazard);
    }
    if (this.y < killHeight(world)) this.events.push(DANGERS.fell);

    const { x, z } = viewToWorld(this.across, this.depth, view);
    this.x = x;
    this.z = z;
    return this.events;
  }

  /** Counts the timers down. Gives true if jump was pressed just before this step. */
  private passTime(dt: number): boolean {
    this.invuln = Math.max(0, this.invuln - dt);
    this.hurtT = Math.max(0, this.hurtT - dt);
    this.wallLock = Math.max(0, this.wallLock - dt);
    const fresh = this.jumpBuf >= PHYSICS.jumpBuffer - 1e-6;
    this.jumpBuf = Math.max(0, this.jumpBuf - dt);
    this.coyote = this.grounded ? PHYSICS.coyoteTime : Math.max(0, this.coyote - dt);
    if (this.grounded || this.wallDir !== 0) this.airLeft = this.airJumps;
    return fresh;
  }

  private steer(input: ActionInput): number {
    if (this.hurtT > 0 || this.wallLock > 0) return 0;
    return Number(input.held("right")) - Number(input.held("left"));
  }

  private run(dt: number, dir: number): void {
    if (this.dashT > 0) {
      this.dashT = Math.max(0, this.dashT - dt);
      this.vx = this.facing * PHYSICS.yellowDashSpeed;
    } else {
      const top = (this.onYellow ? PHYSICS.yellowWalkSpeed : PHYSICS.runSpeed) * this.speedMul;
      this.vx = approach(this.vx, dir * top, this.acceleration(dir) * dt);
    }
    if (dir !== 0) this.facing = dir;
  }

  private acceleration(dir: number): number {
    if (this.grounded) return dir === 0 ? PHYSICS.decelGround : PHYSICS.accelGround;
    // In the air, a body that is faster than it can run loses its speed slowly.
    const faster = Math.abs(this.vx) > PHYSICS.runSpeed * this.speedMul && Math.sign(this.vx) === dir;
    return PHYSICS.accelAir * (faster ? 0.25 : 1);
  }

  private sink(dt: number, dir: number): void {
    this.vy -= PHYSICS.gravity * dt;
    this.wallSliding = !this.grounded && this.wallDir !== 0 && this.vy < 0 && dir === this.wallDir;
    if (this.wallSliding) {
      this.vy = Math.max(this.vy, -PHYSICS.wallSlideSpeed);
      this.facing = this.wallDir;
    }
    this.vy = Math.max(this.vy, -PHYSICS.maxFall);
  }

  private jump(fresh: boolean): void {
    if (this.grounded || this.coyote > 0) this.jumpOffGround();
    else if (this.wallDir !== 0) this.jumpOffWall();
    else if (this.airLeft > 0 && fresh && this.dashT <= 0) {
      this.airLeft--;
      this.rise(PHYSICS.doubleJumpVel * this.jumpMul);
      this.events.push({ type: "doublejump" });
    }
    // A press that does nothing now is kept for the landing.
  }

  private jumpOffGround(): void {
    this.rise(PHYSICS.jumpVel * this.jumpMul);
    this.coyote = 0;
    this.grounded = false;
    if (this.onYellow) {
      this.dashT = PHYSICS.yellowDashTime;
      this.vx = this.facing * PHYSICS.yellowDashSpeed;
    }
    this.events.push({ type: this.onYellow ? "dash" : "jump" });
  }

  private jumpOffWall(): void {
    const dir = this.wallDir;
    this.rise(PHYSICS.wallJumpVy);
    this.vx = -dir * PHYSICS.wallJumpVx;
    this.facing = -dir;
    this.wallLock = PHYSICS.wallJumpLock;
    this.events.push({ type: "walljump", dir });
  }

  private rise(speed: number): void {
    this.vy = speed;
    this.jumpBuf = 0;
    this.canCut = true;
  }

  private shortenJump(input: ActionInput): void {
    if (this.canCut && this.vy > 0 && !input.held("jump")) {
      this.vy *= PHYSICS.jumpCut;
      this.canCut = false;
    }
    if (this.vy <= 0) this.canCut = false;
  }

  /** Moves the body out of a block into which it reaches a little, so that the block doesn't count as a wall. */
  private squeezeOut(world: World, view: number): void {
    const { hw, hh } = this;
    if (!world.boxSolid(this.across, this.y, hw, hh, view)) return;
    for (const rise of SQUEEZES) {
      for (const shift of SQUEEZES) {
        if (world.boxSolid(this.across + shift, this.y + rise, hw, hh, view)) continue;
        this.across += shift;
        this.y += rise;
        return;
      }
    }
  }

  private moveAcross(dt: number, world: World, view: number): void {
    const { hw } = this;
    this.across += this.vx * dt;
    if (!world.boxSolid(this.across, this.y, hw, this.hh, view)) return;
    if (this.vx > 0) this.across = cellOf(this.across + hw - COLLIDE_EPSILON) - 0.5 - hw;
    else if (this.vx < 0) this.across = cellOf(this.across - hw + COLLIDE_EPSILON) + 0.5 + hw;
    this.vx = this.dashT = 0;
  }

  private moveUp(dt: number, world: World, view: number): void {
    const { hw, hh } = this;
    const speed = this.vy;
    const stood = this.grounded;
    this.y += speed * dt;
    if (world.boxSolid(this.across, this.y, hw, hh, view)) {
      if (speed < 0) this.y = cellOf(this.y - hh + COLLIDE_EPSILON) + 0.5 + hh;
      else if (speed > 0) this.y = cellOf(this.y + hh - COLLIDE_EPSILON) - 0.5 - hh;
      this.grounded = speed < 0;
      this.vy = 0;
    } else {
      this.grounded = speed <= 0 && world.boxSolid(this.across, this.y - SQUEEZE, hw, hh, view);
    }
    this.onYellow = false;
    if (this.grounded) this.touchGround(world, view, stood, -speed);
  }

  private touchGround(world: World, view: number, stood: boolean, impact: number): void {
    const ground = this.support(world, view);
    if (ground) this.depth = viewDepth(ground.x, ground.z, view);
    if (!stood && this.standsOn(world, view, isBlue)) {
      this.vy = PHYSICS.blueBounceVel;
      this.grounded = false;
      this.canCut = false;
      this.events.push({ type: "bounce" });
      return;
    }
    if (!stood) this.events.push({ type: "land", impact });
    this.onYellow = this.standsOn(world, view, isYellow);
  }

  /** Gives the front block under the feet: the one below the middle if there is one, else the first from the left. */
  private support(world: World, view: number): Block | null {
    const row = this.groundRow;
    let block = world.frontSolid(cellOf(this.across), row, view);
    for (let u = this.firstColumn; u <= this.lastColumn && !block; u++)
      block = world.frontSolid(u, row, view);
    return block;
  }

  private standsOn(world: World, view: number, test: (block: Block) => boolean): boolean {
    for (let u = this.firstColumn; u <= this.lastColumn; u++) {
      if (world.hasSolid(u, this.groundRow, view, test)) return true;
    }
    return false;
  }

  private get groundRow(): number {
    return cellOf(this.y - this.hh - FEET_REACH);
  }

  private get firstColumn(): number {
    return cellOf(this.across - this.hw + COLLIDE_EPSILON);
  }

  private get lastColumn(): number {
    return cellOf(this.across + this.hw - COLLIDE_EPSILON);
  }

  /** Looks for a red wall beside the body. Between two of them the left one counts. */
  private feelWalls(world: World, view: number): void {
    this.wallDir = 0;
    if (this.grounded) return;
    for (let side = -1; side <= 1 && this.wallDir === 0; side += 2) {
      const column = cellOf(this.across + side * (this.hw + WALL_REACH));
      const low = cellOf(this.y - this.hh + 0.1);
      const high = cellOf(this.y + this.hh - 0.1);
      if (world.hasSolid(column, low, view, isRed) || world.hasSolid(column, high, view, isRed)) {
        this.wallDir = side;
      }
    }
  }
}
