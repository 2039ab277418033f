// The player's bodies and figure. One controller moves the player at a time, but the position is always stored in
// `player`, so that all other code can read it there.
import { Vector3 } from "three";
import type { ControllerKind, PlayerRigFace, PlayHost } from "../contracts/play";
import { clamp } from "../core/maths";
import { componentDefaults, slotComponent } from "../level/components";
import { PHYSICS } from "../level/constants";
import type { Vec3 } from "../level/level-def";
import { Avatar, type AvatarPose } from "../world/avatar";
import { markCharacter } from "../world/character-layer";
import { cellOf, type Flat, viewDepth, viewToWorld, viewU, viewYaw } from "../world/views";
import type { Block, ColorState } from "../world/world";
import { GridController } from "./grid-controller";
import { IsoFreeController } from "./iso-free-controller";
import { PlayerBody } from "./player-body";
import type { ControllerEvent } from "./steering";
import { StepInput } from "./step-input";
import { type SwimConfig, SwimController } from "./swim-controller";

const POINTER_HALF_HEIGHT = 0.3;
/** A step that is longer than this is a jump to another place, so the figure isn't moved there smoothly. */
const LONGEST_STEP = 1.5;
const HIGH_REBOUND = 14;
const LOW_REBOUND = 10;
const RUNS_FROM = 0.3;
const TURNS_FROM = 0.1;
const REACHES = {
  platformer: { wide: PHYSICS.halfW, high: PHYSICS.halfH },
  swim: { wide: 0.38, high: 0.38 },
  grid: { wide: 0.35, high: 0.6 },
  pointer: { wide: 0.35, high: 0.35 },
} as const satisfies Record<ControllerKind, unknown>;
const NO_EVENTS: readonly ControllerEvent[] = [];

export class PlayerRig implements PlayerRigFace {
  readonly player = new PlayerBody();
  readonly swimmer = new SwimController();
  readonly walker = new GridController();
  readonly runner = new IsoFreeController();
  lumo = new Avatar("sprite", PHYSICS.halfH);

  private component = slotComponent([componentDefaults("platformer")], "controller");
  private collidesWithScenery = false;
  private readonly keys: StepInput;
  private readonly before = new Vector3();
  /** How far the figure is drawn from the body, since it is drawn between the last two steps. */
  private readonly lag = new Vector3();
  private readonly centre = new Vector3();
  private readonly sight = { x: 1, z: 0 };
  /** The height of the feet when the frame began, if the body was falling. */
  private fellFrom: number | null = null;
  private readonly pose: AvatarPose = {
    pose: "idle",
    facing: 1,
    speed: 0,
    vy: 0,
    invuln: 0,
    camYaw: 0,
    heading: 0,
    moving: false,
    casting: false,
  };
  casting = false;
  rival: Vector3 | null = null;
  lookAt: Vector3 | null = null;

  constructor(private readonly host: PlayHost) {
    this.keys = new StepInput(host.input);
  }

  get ctrl(): ControllerKind {
    return this.isoFree ? "grid" : (this.component.type as ControllerKind);
  }

  get isoFree(): boolean {
    return this.component.type === "isoFree";
  }

  private get moving(): boolean {
    return this.mover?.moving ?? Math.abs(this.player.vx) > RUNS_FROM;
  }

  get heading(): number {
    return this.swimmer.heading;
  }

  /** Half the width and half the height with which the player touches things, except in the side view. */
  get reach(): { readonly wide: number; readonly high: number } {
    return REACHES[this.ctrl];
  }

  get dashReady(): number | null {
    if (this.component.type !== "swim" || !this.component.dash) return null;
    const { dashCooldown, cooldownMax } = this.swimmer;
    return 1 - clamp(dashCooldown / (cooldownMax || 1), 0, 1);
  }

  load(): void {
    const { level } = this.host;
    this.keys.spend();
    this.lookAt = null;
    this.component = slotComponent(level.comps, "controller");
    const { player } = this;
    const tuning = level.comp("platformer");
    player.airJumps = tuning?.airJumps ?? 0;
    player.speedMul = tuning?.speed ?? 1;
    player.jumpMul = tuning?.jump ?? 1;
    player.hurtInvuln = level.comp("health")?.invuln ?? PHYSICS.hurtInvuln;
    player.invuln = 0;
    player.facing = 1;
    this.collidesWithScenery = level.comp("scene3d")?.collision ?? false;
    if (this.component.type === "isoFree") this.runner.airJumps = this.component.airJumps;
    this.dress();
  }

  spawn(pos: Vec3): void {
    this.player.spawnAt(pos);
    this.spawnController(pos);
  }

  spawnController(pos: Vec3): void {
    const { level } = this.host;
    const { mover } = this;
    if (mover instanceof SwimController) mover.spawnAt(...pos, viewYaw(level.def.start.view) + Math.PI);
    else mover?.spawnAt(pos, level.world);
    this.syncBody();
    this.lag.setScalar(0);
  }

  /** Gives the direction on the ground in which the player looks, with length 1. The next call changes the returned
   * record. */
  aim(): Flat {
    const { host, mover, player, sight } = this;
    if (mover instanceof SwimController) {
      sight.x = Math.sin(mover.heading);
      sight.z = Math.cos(mover.heading);
    } else Object.assign(sight, mover?.dir ?? viewToWorld(player.facing, 0, host.view));
    const length = Math.hypot(sight.x, sight.z);
    sight.x = length > 0 ? sight.x / length : 1;
    sight.z = length > 0 ? sight.z / length : 0;
    return sight;
  }

  /** Gives where a place on the ground is for the player, or for what he has sent off. In the side view it counts as being
   * at their depth. */
  placeOf(x: number, z: number, from: Flat = this.player): Flat {
    if (this.ctrl !== "platformer") return { x, z };
    const { view } = this.host;
    return viewToWorld(viewU(x, z, view), viewDepth(from.x, from.z, view), view);
  }

  /** Finds a block in a cell that passes the test. In the side view it can be at any depth. */
  blockAt(x: number, y: number, z: number, test: (block: Block) => boolean): Block | undefined {
    const { level, view } = this.host;
    if (this.ctrl === "platformer") return level.world.column(viewU(x, z, view), y, view).find(test);
    const block = level.world.get(x, y, z);
    return block && test(block) ? block : undefined;
  }

  /** Tells whether a shot that is at this place meets a wall. In the side view, walls at any depth stop it, as they stop
   * the player. */
  isWall(x: number, y: number, z: number): boolean {
    const { level, view } = this.host;
    if (this.ctrl !== "platformer") return level.world.solidPoint(x, y, z);
    return level.world.solidAt(cellOf(viewU(x, z, view)), cellOf(y), view);
  }

  /** Gives the height from which the body can stomp, or null if it isn't falling. On a slow device the feet may fall
   * past a foe's middle, or land, within one frame. */
  get stompsFrom(): number | null {
    return this.fellFrom ?? this.fallingFeet;
  }

  private get fallingFeet(): number | null {
    const { player, runner } = this;
    if (this.isoFree) return runner.vy < 0 ? player.y - 0.5 * runner.hh : null;
    return this.ctrl === "platformer" && player.vy < 0 ? player.y - player.hh : null;
  }

  /** Whether the body is in the air and doesn't fall yet. Where it hits a ceiling, it stands still for a moment. */
  get rising(): boolean {
    const { grounded, vy } = this.isoFree ? this.runner : this.player;
    return !grounded && vy >= 0;
  }

  /** Throws the player up after a stomp, and higher while jump is held. */
  rebound(): void {
    const speed = this.host.input.held("jump") ? HIGH_REBOUND : LOW_REBOUND;
    if (this.isoFree) this.runner.rebound(speed);
    else this.player.rebound(speed);
  }

  pushSwimmer(dx: number, dy: number, dz: number): void {
    this.swimmer.move(this.host.level.world, dx, dy, dz);
    this.syncBody();
  }

  /** Copies the position of the current controller into the body. */
  private syncBody(): void {
    const { mover, player } = this;
    if (!mover) return;
    player.x = mover.x;
    player.y = mover.y;
    player.z = mover.z;
    player.vx = player.vy = 0;
    const across = this.headingAcross(mover);
    if (Math.abs(across) > TURNS_FROM) player.facing = Math.sign(across);
  }

  /** Moves the player through a story. Nothing falls there, and nothing is in the way. */
  puppet(x: number, z: number, vx: number, vz: number): void {
    const { player, runner } = this;
    player.x = runner.x = x;
    player.z = runner.z = z;
    runner.vx = vx;
    runner.vz = vz;
    runner.moving = vx !== 0 || vz !== 0;
    // The side-view body shows a walk if it has speed on the ground.
    player.vx = this.mover ? 0 : Math.hypot(vx, vz);
    player.grounded = true;
    this.lag.setScalar(0);
  }

  fitsIn(view: number, state?: ColorState): boolean {
    const { mover, player } = this;
    const { world } = this.host.level;
    // Only in the side view does the depth of blocks not matter.
    return mover ? mover.fitsIn(world, state ?? world.state) : player.fitsIn(world, view, state);
  }

  /** Must be called once a frame, before its fixed steps. */
  readKeys(): void {
    const { input } = this.host;
    this.fellFrom = this.fallingFeet;
    this.keys.collect();
    this.runner.hurry = input.held("dash");
    if (!input.hit("jump")) return;
    if (this.isoFree) this.runner.pressJump();
    else if (!this.mover) this.player.pressJump();
  }

  /** Plays one fixed step of the current controller and gives what happened. */
  step(dt: number): readonly ControllerEvent[] {
    const { player } = this;
    this.before.copy(player);
    const events = this.stepController(dt);
    if (this.mover) {
      this.syncBody();
      player.invuln = Math.max(0, player.invuln - dt);
    }
    this.keys.spend();
    return events;
  }

  /** Must be called after the fixed steps of a frame. It draws the figure between the last two steps: at 0 it is where
   * the last step began, at 1 where it ended. */
  smooth(share: number): void {
    const { lag } = this;
    lag.copy(this.before).sub(this.player);
    if (Math.abs(lag.x) + Math.abs(lag.z) < LONGEST_STEP) lag.multiplyScalar(1 - share);
    else lag.setScalar(0);
  }

  updateFigure(dt: number, still: boolean, halted: boolean): void {
    const { lumo, player, pose, runner } = this;
    const moving = this.moving && !halted;
    lumo.root.position.copy(player).add(this.lag);
    if (still) pose.pose = "idle";
    else if (!this.mover) pose.pose = player.pose === "run" && !moving ? "idle" : player.pose;
    else if (this.mover instanceof SwimController) pose.pose = moving ? "swim" : "float";
    else pose.pose = moving ? "run" : "idle";
    pose.facing = player.facing;
    pose.speed = this.isoFree ? Math.hypot(runner.vx, runner.vz) : Math.abs(player.vx);
    pose.vy = player.vy;
    pose.invuln = player.invuln;
    pose.camYaw = this.host.cam.yaw;
    pose.heading = this.heading;
    pose.moving = moving;
    pose.casting = this.casting;
    lumo.update(dt, pose);
  }

  /** The controller that moves the player, or null if the side-view body moves itself. */
  private get mover(): SwimController | GridController | IsoFreeController | null {
    switch (this.component.type) {
      case "swim":
        return this.swimmer;
      case "grid":
        return this.walker;
      case "isoFree":
        return this.runner;
      default:
        return null;
    }
  }

  private stepController(dt: number): readonly ControllerEvent[] {
    const { component, host, keys, player, runner, walker } = this;
    const { world } = host.level;
    switch (component.type) {
      case "platformer":
        return player.step(dt, keys, world, host.view);
      case "swim":
        return this.swim(dt, component);
      case "grid":
        walker.checkGround(world);
        return walker.step(dt, keys, world, host.gridYaw(), component);
      case "isoFree":
        runner.checkGround(world);
        return runner.step(dt, keys, world, host.gridYaw(), component);
      default:
        return NO_EVENTS;
    }
  }

  private swim(dt: number, config: SwimConfig): readonly ControllerEvent[] {
    const { centre, swimmer } = this;
    const { cam, level } = this.host;
    const events = swimmer.step(dt, this.keys, level.world, cam.yaw, config);
    if (level.sea && this.collidesWithScenery && level.sea.collideSphere(centre.copy(swimmer), swimmer.r)) {
      // There may be no room between scenery and blocks. The swimmer then goes back to where the step began.
      const { x, y, z } = level.world.sphereSolid(centre.x, centre.y, centre.z, swimmer.r)
        ? this.before
        : centre;
      swimmer.x = x;
      swimmer.y = y;
      swimmer.z = z;
    }
    swimmer.meetDangers(level.world);
    return events;
  }

  /** Gives how far the controller heads to the right of the screen, from -1 to 1. It is 0 for a way straight toward or
   * away from the viewer. */
  private headingAcross(mover: SwimController | GridController | IsoFreeController): number {
    const { yaw } = this.host.cam;
    if (mover instanceof SwimController) return mover.moving ? Math.sin(mover.heading - yaw) : 0;
    return mover.dir.x * Math.cos(yaw) - mover.dir.z * Math.sin(yaw);
  }

  /** Builds the figure that the level wants, unless it is already there. */
  private dress(): void {
    const { model, scale, key } = slotComponent(this.host.level.comps, "avatar");
    const halfH = this.figureHalfHeight;
    const { lumo } = this;
    if (
      !lumo.root.parent ||
      lumo.model !== model ||
      lumo.scale !== scale ||
      lumo.key !== key ||
      lumo.halfH !== halfH
    ) {
      lumo.dispose();
      this.lumo = new Avatar(model, halfH, scale, key);
      markCharacter(this.lumo.root);
      this.host.scene.add(this.lumo.root);
    }
    this.lumo.setOcclusion(this.component.type !== "platformer");
  }

  private get figureHalfHeight(): number {
    const { mover } = this;
    if (mover instanceof SwimController) return mover.r;
    if (mover) return mover.hh;
    return this.component.type === "pointer" ? POINTER_HALF_HEIGHT : PHYSICS.halfH;
  }
}
