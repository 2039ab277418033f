// One fighter, a person or a bot: who it is, what it carries, and how one command a step moves it.
import { clamp, lengthOf } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeArena } from "./arena";
import type { Side } from "./arena-things";
import { STRIKE_ECONOMY } from "./economy";
import { STRIKE_WEAPONS, type WeaponId } from "./weapons";

export const AGENT_BODY = { hw: 0.32, h: 1.5, crouchH: 1.15, eye: 1.32, crouchEye: 1 } as const;
const AGENT_MOVE = {
  run: 5.2,
  walk: 2.6,
  crouch: 2,
  accel: 60,
  air: 12,
  friction: 14,
  jump: 6.4,
  gravity: 19,
} as const;

const STEEPEST = 1.35;
/** Sizes of the boxes that shots hit: half their widths, how far below the top the head begins, and how far it reaches
 * above the top. */
const HIT = { body: 0.34, head: 0.27, neck: 0.42, over: 0.05 };
const ON_TOP = 1e-4;
const FALLEN = -20;

/** What an agent does in a step. */
export interface StrikeCommand {
  /** Steps to the right and forward, from -1 to 1. */
  mx: number;
  my: number;
  yaw: number;
  pitch: number;
  fire: boolean;
  /** Whether the trigger was pressed in this step. */
  firePress: boolean;
  aim: boolean;
  jump: boolean;
  walk: boolean;
  crouch: boolean;
  reload: boolean;
  /** Whether the agent plants or defuses. */
  use: boolean;
  /** The slot to take in hand; 0 changes nothing. */
  slot: 0 | 1 | 2 | 3;
  /** The direction of shots, when it differs from that of the view. */
  aimDir?: Vec3;
}

export function emptyCommand(): StrikeCommand {
  return {
    mx: 0,
    my: 0,
    yaw: 0,
    pitch: 0,
    fire: false,
    firePress: false,
    aim: false,
    jump: false,
    walk: false,
    crouch: false,
    reload: false,
    use: false,
    slot: 0,
    aimDir: undefined,
  };
}

export interface HeldGun {
  readonly id: WeaponId;
  mag: number;
  reserve: number;
}

export function fullGun(id: WeaponId): HeldGun {
  const { mag, reserve } = STRIKE_WEAPONS[id];
  return { id, mag, reserve };
}

interface Box {
  readonly min: Vec3;
  readonly max: Vec3;
}

function copyVec(into: Vec3, from: Readonly<Vec3>): void {
  into[0] = from[0];
  into[1] = from[1];
  into[2] = from[2];
}

function setBox({ max, min }: Box, x: number, y0: number, y1: number, z: number, half: number): void {
  min[0] = x - half;
  min[1] = y0;
  min[2] = z - half;
  max[0] = x + half;
  max[1] = y1;
  max[2] = z + half;
}

export class StrikeAgent {
  /** The place of the feet. */
  readonly pos: Vec3 = [0, 0.5, 0];
  readonly vel: Vec3 = [0, 0, 0];
  /** Direction in radians. 0 looks toward -z; positive angles are to the left. */
  yaw = 0;
  pitch = 0;
  hp = 100;
  armor = 0;
  alive = true;
  grounded = true;
  crouching = false;
  money: number = STRIKE_ECONOMY.start;
  primary: HeldGun | null = null;
  pistol = fullGun("pistola");
  nades = 0;
  /** What is in hand: 1 the primary weapon, 2 the pistol, 3 a grenade. */
  slot: 1 | 2 | 3 = 2;
  cooldown = 0;
  reloading = 0;
  /** Spread that is left from recent shots. */
  bloom = 0;
  aiming = false;
  shotT = 9;
  hasBomb = false;
  /** Seconds for which the agent has been planting or defusing. */
  useT = 0;
  kills = 0;
  deaths = 0;
  assists = 0;
  /** Damage that each other agent has done since the last spawn. */
  readonly dmgBy = new Map<StrikeAgent, number>();
  respawnT = 0;
  invuln = 0;
  /** Seconds for which the player's team still sees this agent. */
  seenT = 0;
  side: Side = "atk";
  /** The last place where the agent stood on something. */
  private readonly stood: Vec3 = [0, 0.5, 0];
  private readonly boxes: { readonly body: Box; readonly head: Box } = {
    body: { min: [0, 0, 0], max: [0, 0, 0] },
    head: { min: [0, 0, 0], max: [0, 0, 0] },
  };

  constructor(
    readonly id: number,
    readonly name: string,
    readonly team: 0 | 1,
    readonly sheet: string,
    readonly human: boolean,
  ) {}

  get gun(): HeldGun | null {
    return this.slot === 1 ? this.primary : this.slot === 2 ? this.pistol : null;
  }

  get eyeH(): number {
    return this.crouching ? AGENT_BODY.crouchEye : AGENT_BODY.eye;
  }

  get height(): number {
    return this.crouching ? AGENT_BODY.crouchH : AGENT_BODY.h;
  }

  eye(out: Vec3): Vec3 {
    out[0] = this.pos[0];
    out[1] = this.pos[1] + this.eyeH;
    out[2] = this.pos[2];
    return out;
  }

  dir(out: Vec3): Vec3 {
    const flat = Math.cos(this.pitch);
    out[0] = -Math.sin(this.yaw) * flat;
    out[1] = Math.sin(this.pitch);
    out[2] = -Math.cos(this.yaw) * flat;
    return out;
  }

  speedNow(): number {
    return lengthOf(this.vel[0], this.vel[2]);
  }

  /** The boxes that shots hit. The next call changes them. */
  hitBoxes(): { readonly body: Readonly<Box>; readonly head: Readonly<Box> } {
    const { boxes, height, pos } = this;
    const [x, y, z] = pos;
    const neck = y + height - HIT.neck;
    setBox(boxes.body, x, y, neck, z, HIT.body);
    setBox(boxes.head, x, neck, y + height + HIT.over, z, HIT.head);
    return boxes;
  }

  credit(amount: number, max: number): void {
    this.money = clamp(this.money + amount, 0, max);
  }

  /** Puts the agent at its start. With `keep` it has survived the last round and keeps its things, refilled. */
  spawn(place: Readonly<Vec3>, yaw: number, keep: boolean): void {
    copyVec(this.pos, place);
    copyVec(this.stood, place);
    this.vel.fill(0);
    this.yaw = yaw;
    this.pitch = 0;
    this.hp = 100;
    this.primary = keep && this.primary ? fullGun(this.primary.id) : null;
    this.pistol = fullGun("pistola");
    if (!keep) {
      this.armor = 0;
      this.nades = 0;
    }
    this.alive = true;
    this.slot = this.primary ? 1 : 2;
    this.cooldown = 0;
    this.reloading = 0;
    this.bloom = 0;
    this.useT = 0;
    this.dmgBy.clear();
    this.crouching = false;
    this.grounded = true;
  }

  move(dt: number, command: StrikeCommand, arena: StrikeArena, frozen: boolean): void {
    const { pos, vel } = this;
    this.yaw = command.yaw;
    this.pitch = clamp(command.pitch, -STEEPEST, STEEPEST);
    this.crouch(command.crouch, arena);
    this.run(dt, command, frozen);
    if (command.jump && this.grounded && !frozen && !this.crouching) {
      vel[1] = AGENT_MOVE.jump;
      this.grounded = false;
    }
    vel[1] -= AGENT_MOVE.gravity * dt;
    this.slide(0, dt, arena);
    this.slide(2, dt, arena);
    this.fall(dt, arena);
    if (this.grounded) copyVec(this.stood, pos);
    else if (pos[1] < FALLEN) copyVec(pos, this.stood);
  }

  private crouch(asked: boolean, arena: StrikeArena): void {
    const { hw, h } = AGENT_BODY;
    const { pos } = this;
    if (asked) this.crouching = true;
    else if (this.crouching) this.crouching = arena.boxHits(pos[0], pos[1], pos[2], hw, h);
  }

  private run(dt: number, { crouch, mx, my, walk }: StrikeCommand, frozen: boolean): void {
    const { vel, yaw } = this;
    const sin = Math.sin(yaw);
    const cos = Math.cos(yaw);
    const wishX = cos * mx - sin * my;
    const wishZ = -sin * mx - cos * my;
    const wish = lengthOf(wishX, wishZ);
    const speed = frozen || this.useT > 0 ? 0 : this.topSpeed(crouch, walk) / Math.max(1, wish);
    const dx = wishX * speed - vel[0];
    const dz = wishZ * speed - vel[2];
    const change = lengthOf(dx, dz);
    const most = (this.grounded ? AGENT_MOVE.accel : AGENT_MOVE.air) * dt;
    const share = change > most ? most / change : 1;
    const kept = this.grounded && wish < 0.01 ? Math.max(0, 1 - AGENT_MOVE.friction * dt) : 1;
    vel[0] = (vel[0] + dx * share) * kept;
    vel[2] = (vel[2] + dz * share) * kept;
  }

  private topSpeed(crouch: boolean, walk: boolean): number {
    const { scope, speed } = STRIKE_WEAPONS[(this.gun ?? this.pistol).id];
    const slow = walk || (this.aiming && scope);
    return speed * (crouch ? AGENT_MOVE.crouch : slow ? AGENT_MOVE.walk : AGENT_MOVE.run);
  }

  private slide(axis: 0 | 2, dt: number, arena: StrikeArena): void {
    const { pos, vel } = this;
    const before = pos[axis];
    pos[axis] += vel[axis] * dt;
    if (!this.hits(arena)) return;
    pos[axis] = before;
    vel[axis] = 0;
  }

  private fall(dt: number, arena: StrikeArena): void {
    const { pos, vel } = this;
    const before = pos[1];
    const down = vel[1] <= 0;
    pos[1] += vel[1] * dt;
    this.grounded = false;
    if (this.hits(arena)) {
      const floor = down ? arena.groundUnder(pos[0], before + 0.01, pos[2], AGENT_BODY.hw) : null;
      pos[1] = floor === null ? before : floor + ON_TOP;
      this.grounded = down;
      vel[1] = 0;
      return;
    }
    if (!down) return;
    const floor = arena.groundUnder(pos[0], pos[1] + 0.05, pos[2], AGENT_BODY.hw);
    if (floor === null || pos[1] - floor > 0.03) return;
    pos[1] = floor + ON_TOP;
    vel[1] = 0;
    this.grounded = true;
  }

  private hits(arena: StrikeArena): boolean {
    const { height, pos } = this;
    return arena.boxHits(pos[0], pos[1], pos[2], AGENT_BODY.hw, height);
  }
}
