// What a bot knows and plans, and how well it plays at each difficulty.
import { lengthOf } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent } from "./agent";

export interface BotSkill {
  /** Seconds before the first shot at a new target. */
  readonly react: number;
  /** How far the first aim is off, as a share of the distance. */
  readonly aimErr: number;
  /** Seconds until the aim is exact. */
  readonly settle: number;
  readonly headChance: number;
  /** Number of shots in a burst. */
  readonly tap: number;
}

export const BOT_SKILLS = {
  facil: { react: 0.6, aimErr: 0.11, settle: 1.1, headChance: 0.05, tap: 3 },
  normal: { react: 0.38, aimErr: 0.07, settle: 0.8, headChance: 0.15, tap: 4 },
  dificil: { react: 0.24, aimErr: 0.045, settle: 0.55, headChance: 0.3, tap: 5 },
} as const satisfies Record<string, BotSkill>;

export type Difficulty = keyof typeof BOT_SKILLS;

export interface BotBrain {
  path: Vec3[];
  goal: Readonly<Vec3>;
  /** What the bot walks to its goal for; empty without a goal. */
  goalKey: "" | "hunt" | "post" | "site" | "plant" | "hold";
  repath: number;
  pathVer: number;
  holdT: number;
  target: StrikeAgent | null;
  react: number;
  settle: number;
  head: boolean;
  chestHidden: boolean;
  errX: number;
  errY: number;
  lastSeen: Vec3 | null;
  lastSeenT: number;
  readonly heard: Vec3;
  heardT: number;
  scanT: number;
  strafe: 1 | -1;
  strafeT: number;
  burst: number;
  pause: number;
  firePrev: boolean;
  /** Direction of the next shot. */
  readonly aimDir: Vec3;
  lookYaw: number;
  lookPitch: number;
  stuckT: number;
  readonly stuckPos: Vec3;
  role: "A" | "B" | "mid";
  bought: boolean;
  buyAt: number;
  nadeT: number;
  nadeAt: Vec3 | null;
}

export function freshBrain({ pos, yaw }: StrikeAgent): BotBrain {
  return {
    path: [],
    goal: pos,
    goalKey: "",
    repath: 0,
    pathVer: -1,
    holdT: 0,
    target: null,
    react: 0,
    settle: 0,
    head: false,
    chestHidden: false,
    errX: 0,
    errY: 0,
    lastSeen: null,
    lastSeenT: 99,
    heard: [0, 0, 0],
    heardT: 99,
    scanT: 0,
    strafe: 1,
    strafeT: 0,
    burst: 0,
    pause: 0,
    firePrev: false,
    aimDir: [0, 0, -1],
    lookYaw: yaw,
    lookPitch: 0,
    stuckT: 0,
    stuckPos: [...pos],
    role: "A",
    bought: false,
    buyAt: 0,
    nadeT: 0,
    nadeAt: null,
  };
}

/** The angle from b to a, the shorter way round. */
export function angleDiff(a: number, b: number): number {
  return Math.atan2(Math.sin(a - b), Math.cos(a - b));
}

/** Turns the view towards a point. A higher `rate` turns it faster. */
export function lookAt(
  { eyeH, pos }: StrikeAgent,
  brain: BotBrain,
  [x, y, z]: Readonly<Vec3>,
  dt: number,
  rate: number,
): void {
  const dx = x - pos[0];
  const dz = z - pos[2];
  const share = Math.min(1, dt * rate);
  brain.lookYaw += angleDiff(Math.atan2(-dx, -dz), brain.lookYaw) * share;
  brain.lookPitch += (Math.atan2(y - pos[1] - eyeH, lengthOf(dx, dz)) - brain.lookPitch) * share;
}
