// What a bot sees, and what it remembers of it: the enemy whom it fights, and where it has seen him last.
import { lengthOf } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent } from "./agent";
import { angleDiff, type BotBrain, type BotSkill } from "./bot-brain";
import type { MatchRecord } from "./match-record";

/** Cosine of the largest angle from the direction of its view at which a bot sees anything. */
const SIGHT_COS = Math.cos((75 * Math.PI) / 180);
const FARTHEST = 60;
/** An enemy who is nearer than this is noticed even behind the bot's back. */
const FELT = 3;
/** How far beside its target a shot may go, as an angle. A bot that could thus hit an enemy whom it spares holds its fire
 * until it looks again, which takes less than these seconds. */
const STRAY = { angle: 0.05, pause: 0.2 };

export class BotEyes {
  /** Where the eye of the bot is that looks just now. `look` sets it for all methods below. */
  private readonly eye: Vec3 = [0, 0, 0];
  private readonly point: Vec3 = [0, 0, 0];

  constructor(
    private readonly match: MatchRecord,
    private readonly skill: BotSkill,
    /** Whether the player can see the place of this agent at all. */
    private readonly inPicture: (agent: StrikeAgent) => boolean,
  ) {}

  /** Looks round every now and then, and keeps the nearest enemy in sight as the target. */
  look(agent: StrikeAgent, brain: BotBrain, dt: number): void {
    const { botRnd: rnd } = this.match;
    brain.scanT -= dt;
    if (brain.target && !brain.target.alive) brain.target = null;
    if (brain.scanT > 0) return;
    brain.scanT = 0.1 + 0.05 * rnd();
    agent.eye(this.eye);
    const seen = this.visibleEnemy(agent, brain);
    if (seen && seen !== brain.target) {
      brain.target = seen;
      brain.react = this.skill.react * (0.8 + 0.6 * rnd());
      brain.settle = 0;
      brain.head = rnd() < this.skill.headChance;
      brain.errX = 2 * rnd() - 1;
      brain.errY = 2 * rnd() - 1;
    }
    if (seen && this.risksStray(agent, seen)) brain.pause = Math.max(brain.pause, STRAY.pause);
    if (seen) brain.chestHidden = !this.seesChest(seen);
    else if (brain.target) {
      brain.lastSeen = [...brain.target.pos];
      brain.lastSeenT = 0;
      brain.target = null;
    }
  }

  private visibleEnemy(agent: StrikeAgent, brain: BotBrain): StrikeAgent | null {
    const { eye } = this;
    let best: StrikeAgent | null = null;
    let bestScore = Number.POSITIVE_INFINITY;
    for (const other of this.match.agents) {
      if (!other.alive || other.team === agent.team) continue;
      const dx = other.pos[0] - eye[0];
      const dz = other.pos[2] - eye[2];
      const away = lengthOf(dx, other.pos[1] + 1 - eye[1], dz);
      const score = away - (other === brain.target ? 5 : 0);
      if (away > FARTHEST || score >= bestScore) continue;
      const flat = lengthOf(dx, dz) || 1;
      const ahead = (-Math.sin(agent.yaw) * dx - Math.cos(agent.yaw) * dz) / flat;
      if (this.spares(agent, other)) continue;
      const noticed = ahead > SIGHT_COS || other === brain.target || away < FELT || agent.dmgBy.has(other);
      if (!noticed || !this.sees(other)) continue;
      best = other;
      bestScore = score;
    }
    return best;
  }

  /** Whether the other agent is the player, who neither sees the bot nor has hurt it. */
  private spares(agent: StrikeAgent, other: StrikeAgent): boolean {
    return other.human && !agent.dmgBy.has(other) && !this.inPicture(agent);
  }

  /** Whether a shot at the target could hit an enemy whom the bot spares. */
  private risksStray(agent: StrikeAgent, target: StrikeAgent): boolean {
    for (const other of this.match.agents) {
      if (!other.alive || other.team === agent.team || !this.spares(agent, other)) continue;
      const between = angleDiff(yawTo(agent, target), yawTo(agent, other));
      if (Math.abs(between) < STRAY.angle && this.sees(other)) return true;
    }
    return false;
  }

  /** Whether the bot sees the other agent's head or chest. */
  private sees(other: StrikeAgent): boolean {
    const { eye, point } = this;
    const { arena } = this.match;
    return arena.see(eye, other.eye(point)) || this.seesChest(other);
  }

  private seesChest({ height, pos }: StrikeAgent): boolean {
    const { eye, point } = this;
    point[0] = pos[0];
    point[1] = pos[1] + 0.55 * height;
    point[2] = pos[2];
    return this.match.arena.see(eye, point);
  }
}

function yawTo({ pos: from }: StrikeAgent, { pos: to }: StrikeAgent): number {
  return Math.atan2(from[0] - to[0], from[2] - to[2]);
}
