// How bots find ways and follow them.
import { lengthOf } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent, StrikeCommand } from "./agent";
import { angleDiff, type BotBrain } from "./bot-brain";
import { distanceOf, flatDistance } from "./distance";
import type { MatchRecord } from "./match-record";

/** Each search takes long. Bots that come later wait for the next step. */
const WAYS_A_STEP = 2;
const ARRIVED = 0.6;

export class BotWays {
  private found = 0;
  private step = -1;

  constructor(private readonly match: MatchRecord) {}

  /** The way, or null when this step has no search left. */
  find(from: Readonly<Vec3>, to: Readonly<Vec3>): Vec3[] | null {
    const { arena, time } = this.match;
    if (this.step !== time) {
      this.step = time;
      this.found = 0;
    }
    if (this.found >= WAYS_A_STEP) return null;
    this.found++;
    return arena.path(from, to);
  }

  /** Walks on to a point. True once the bot is there. */
  follow(
    agent: StrikeAgent,
    brain: BotBrain,
    point: Readonly<Vec3>,
    command: StrikeCommand,
    dt: number,
  ): boolean {
    const { pos } = agent;
    brain.holdT += dt;
    brain.repath -= dt;
    if (flatDistance(point, pos) < ARRIVED) {
      brain.path.length = 0;
      return true;
    }
    this.findWay(agent, brain, point);
    while (brain.path.length > 1 && flatDistance(brain.path[0], pos) < 0.45) {
      brain.path.shift();
    }
    const next = brain.path[0] ?? point;
    const dx = next[0] - pos[0];
    const dz = next[2] - pos[2];
    const length = lengthOf(dx, dz) || 1;
    brain.lookYaw += angleDiff(Math.atan2(-dx, -dz), brain.lookYaw) * Math.min(1, 7 * dt);
    const sin = Math.sin(brain.lookYaw);
    const cos = Math.cos(brain.lookYaw);
    command.mx = (cos * dx - sin * dz) / length;
    command.my = (-sin * dx - cos * dz) / length;
    this.getUnstuck(agent, brain, command, dt);
    return false;
  }

  private findWay({ pos }: StrikeAgent, brain: BotBrain, point: Readonly<Vec3>): void {
    const { arena, botRnd } = this.match;
    if (brain.path.length > 0 && brain.repath > 0 && brain.pathVer === arena.version) return;
    const way = this.find(pos, point);
    if (!way) return;
    brain.path = way;
    brain.repath = 3 + botRnd();
    brain.pathVer = arena.version;
    if (brain.path.length === 0) brain.path.push([point[0], point[1], point[2]]);
  }

  private getUnstuck({ pos }: StrikeAgent, brain: BotBrain, command: StrikeCommand, dt: number): void {
    const { stuckPos } = brain;
    if (distanceOf(pos, stuckPos) > 0.5) {
      for (let i = 0; i < 3; i++) stuckPos[i] = pos[i];
      brain.stuckT = 0;
      return;
    }
    brain.stuckT += dt;
    if (brain.stuckT <= 0.8) return;
    command.jump = true;
    brain.repath = 0;
    brain.stuckT = 0;
  }
}
