// Where a bot wants to go: to hunt, plant, defuse, hold a place, or watch the way by which the enemies must come.
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent } from "./agent";
import { type ArenaRect, type ArenaSite, FLOOR_Y } from "./arena-things";
import type { BotBrain } from "./bot-brain";
import type { BotWays } from "./bot-ways";
import { flatDistance, type Spot } from "./distance";
import type { MatchRecord } from "./match-record";

export interface BotGoal {
  readonly at: Spot;
  /** Whether the bot plants or defuses there. */
  readonly use: boolean;
}

const HUNT_SECONDS = 2.5;
const AT_HAND = 1.2;
const TRIES = 30;
/** Height of the eyes at a spot, and height at which a bot that watches aims. */
const LOOKS_FROM = 1.8;
const WATCHES_AT = 1.3;

function shrinkRect({ x0, x1, z0, z1 }: ArenaRect, by: number): ArenaRect {
  return { x0: x0 + by, z0: z0 + by, x1: x1 - by, z1: z1 - by };
}

export class BotGoals {
  /** The site that the attackers choose for this round. */
  plan: ArenaSite | null = null;
  private readonly watched = new Map<number, Vec3>();
  private readonly eye: Vec3 = [0, 0, 0];
  private readonly watchedBomb: Vec3 = [0, WATCHES_AT, 0];
  private readonly answer: { at: Spot; use: boolean } = { at: this.eye, use: false };

  constructor(
    private readonly match: MatchRecord,
    private readonly ways: BotWays,
  ) {}

  newRound(): void {
    const { sites } = this.match.arena;
    this.plan = sites[Math.floor(this.match.botRnd() * sites.length)] ?? null;
  }

  /** The goal of a bot; null when it has none. The next call changes the answer. */
  of(agent: StrikeAgent, brain: BotBrain): BotGoal | null {
    const { match } = this;
    if (match.phase === "buy") return null;
    if (!match.bombMode) return this.hunt(agent, brain);
    return agent.side === "atk" ? this.attack(agent, brain) : this.defend(agent, brain);
  }

  private go(at: Spot): BotGoal {
    this.answer.at = at;
    this.answer.use = false;
    return this.answer;
  }

  private use(at: Spot): BotGoal {
    this.answer.at = at;
    this.answer.use = true;
    return this.answer;
  }

  /** The point at which a waiting bot looks. */
  watchPoint(agent: StrikeAgent): Spot | null {
    const { arena, bomb, bombMode } = this.match;
    const planted = bomb.state === "planted";
    if (!bombMode) return null;
    if (agent.side === "atk") return planted ? this.overBomb() : null;
    const zone = arena.zones.atk;
    if (planted || !zone) return null;
    const cell = arena.cell(Math.round(agent.pos[0]), Math.round(agent.pos[2]));
    const known = this.watched.get(cell);
    if (known) return known;
    const point = this.lastInSight(agent, [(zone.x0 + zone.x1) / 2, FLOOR_Y, (zone.z0 + zone.z1) / 2]);
    if (point) this.watched.set(cell, point);
    return point;
  }

  private overBomb(): Spot {
    const { pos } = this.match.bomb;
    this.watchedBomb[0] = pos[0];
    this.watchedBomb[2] = pos[2];
    return this.watchedBomb;
  }

  /** The farthest point of the way to `end` that can be seen from here. Null when too many other ways are searched in
   * this step. */
  private lastInSight(agent: StrikeAgent, end: Vec3): Vec3 | null {
    const way = this.ways.find(agent.pos, end);
    if (!way) return null;
    let [last] = way.length > 0 ? way : [end];
    agent.eye(this.eye);
    for (const point of way) {
      point[1] = WATCHES_AT;
      if (!this.match.arena.see(this.eye, point)) break;
      last = point;
    }
    return [last[0], WATCHES_AT, last[2]];
  }

  private hunt(agent: StrikeAgent, brain: BotBrain): BotGoal | null {
    if (brain.lastSeen && brain.lastSeenT < 4) return this.go(brain.lastSeen);
    let nearest: StrikeAgent | null = null;
    let best = Number.POSITIVE_INFINITY;
    for (const other of this.match.agents) {
      if (!other.alive || other.team === agent.team) continue;
      const distance = flatDistance(agent.pos, other.pos);
      if (distance >= best) continue;
      nearest = other;
      best = distance;
    }
    if (!nearest) return null;
    if (brain.goalKey !== "hunt" || brain.holdT > HUNT_SECONDS) setGoal(brain, "hunt", [...nearest.pos]);
    return this.go(brain.goal);
  }

  private attack(agent: StrikeAgent, brain: BotBrain): BotGoal | null {
    const { arena, bomb, botRnd } = this.match;
    if (bomb.state === "planted") {
      if (brain.goalKey !== "post") setGoal(brain, "post", this.near(bomb.pos, 3, 7));
      return this.go(brain.goal);
    }
    if (bomb.state === "dropped" && this.isNearestTo(bomb.pos, agent)) return this.go(bomb.pos);
    const site = this.plan ?? arena.sites[0];
    if (!site) return null;
    if (!agent.hasBomb) {
      if (brain.goalKey !== "site") setGoal(brain, "site", arena.randomIn(site, botRnd));
      return this.go(brain.goal);
    }
    if (brain.goalKey !== "plant") setGoal(brain, "plant", arena.randomIn(shrinkRect(site, 2), botRnd));
    const there = arena.siteAt(agent.pos) === site && flatDistance(agent.pos, brain.goal) <= AT_HAND;
    return there ? this.use(brain.goal) : this.go(brain.goal);
  }

  private defend(agent: StrikeAgent, brain: BotBrain): BotGoal {
    const { arena, bomb, botRnd } = this.match;
    if (bomb.state === "planted") {
      return flatDistance(agent.pos, bomb.pos) <= AT_HAND ? this.use(bomb.pos) : this.go(bomb.pos);
    }
    if (brain.goalKey !== "hold") setGoal(brain, "hold", arena.randomIn(this.post(brain), botRnd));
    return this.go(brain.goal);
  }

  private post({ role }: BotBrain): ArenaRect {
    const { sites } = this.match.arena;
    if (role === "mid" || sites.length === 0) return this.middle();
    return sites.find(({ name }) => name === role) ?? sites[0];
  }

  private middle(): ArenaRect {
    const { depth, minX, minZ, width } = this.match.arena;
    const [x, z] = [minX + width / 2, minZ + depth / 2];
    return { x0: x - 3, z0: z - 6, x1: x + 3, z1: z + 2 };
  }

  private isNearestTo(point: Spot, agent: StrikeAgent): boolean {
    const distance = flatDistance(agent.pos, point);
    for (const other of this.match.agents) {
      if (other.alive && other.side === "atk" && flatDistance(other.pos, point) < distance) return false;
    }
    return true;
  }

  /** A free place in a ring round a point from which that point can be seen. */
  private near(point: Spot, least: number, most: number): Spot {
    const { arena, botRnd } = this.match;
    const seen: Vec3 = [point[0], point[1] + 0.5, point[2]];
    for (let i = 0; i < TRIES; i++) {
      const angle = botRnd() * 2 * Math.PI;
      const reach = least + botRnd() * (most - least);
      const x = Math.round(point[0] + Math.cos(angle) * reach);
      const z = Math.round(point[2] + Math.sin(angle) * reach);
      if (arena.walkable(x, z) && arena.see([x, LOOKS_FROM, z], seen)) return [x, FLOOR_Y, z];
    }
    return point;
  }
}

function setGoal(brain: BotBrain, key: BotBrain["goalKey"], at: Spot): void {
  brain.goal = at;
  brain.goalKey = key;
  brain.holdT = 0;
  brain.path = [];
}
