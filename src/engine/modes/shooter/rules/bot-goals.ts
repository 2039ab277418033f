// Where a bot wants to be: hunting, planting, defusing, holding a place, or watching the way that the others must come.
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent } from "./agent";
import { type ArenaRect, type ArenaSite, FLOOR_Y } from "./arena-things";
import type { BotBrain } from "./bot-brain";
import type { StrikeMatch } from "./match";

export interface BotGoal {
  readonly at: Vec3;
  /** Stand there and plant or defuse. */
  readonly use: boolean;
}

const HUNT_SECONDS = 2.5;
const AT_HAND = 1.2;
const TRIES = 30;
/** Heights from which a spot looks, and at which a watcher aims. */
const LOOKS_FROM = 1.8;
const WATCHES_AT = 1.3;

function shrinkRect({ x0, x1, z0, z1 }: ArenaRect, by: number): ArenaRect {
  return { x0: x0 + by, z0: z0 + by, x1: x1 - by, z1: z1 - by };
}

const flat = ([ax, , az]: Readonly<Vec3>, [bx, , bz]: Readonly<Vec3>) => Math.hypot(bx - ax, bz - az);
const go = (at: Vec3 | null): BotGoal | null => at && { at, use: false };
const use = (at: Vec3): BotGoal => ({ at, use: true });

export class BotGoals {
  /** The site that the attackers go for in this round. */
  plan: ArenaSite | null = null;
  private readonly watched = new Map<number, Vec3>();
  private readonly eye: Vec3 = [0, 0, 0];

  constructor(private readonly match: StrikeMatch) {}

  newRound(): void {
    const { sites } = this.match.arena;
    this.plan = sites[Math.floor(this.match.rnd() * sites.length)] ?? null;
  }

  of(agent: StrikeAgent, brain: BotBrain): BotGoal | null {
    const { match } = this;
    if (match.phase === "buy") return null;
    if (!match.bombMode) return this.hunt(agent, brain);
    return agent.side === "atk" ? this.attack(agent, brain) : this.defend(agent, brain);
  }

  /** Where somebody who waits looks. */
  watchPoint(agent: StrikeAgent): Vec3 | null {
    const { arena, bomb, bombMode } = this.match;
    const planted = bomb.state === "planted";
    if (!bombMode) return null;
    if (agent.side === "atk") return planted ? [bomb.pos[0], WATCHES_AT, bomb.pos[2]] : null;
    const zone = arena.zones.atk;
    if (planted || !zone) return null;
    const cell = arena.cell(Math.round(agent.pos[0]), Math.round(agent.pos[2]));
    const known = this.watched.get(cell);
    if (known) return known;
    const point = this.lastInSight(agent, [(zone.x0 + zone.x1) / 2, FLOOR_Y, (zone.z0 + zone.z1) / 2]);
    this.watched.set(cell, point);
    return point;
  }

  /** The farthest point of the way there that can be seen from here. */
  private lastInSight(agent: StrikeAgent, end: Vec3): Vec3 {
    const { arena } = this.match;
    const way = arena.path(agent.pos, end);
    let [last] = way.length > 0 ? way : [end];
    agent.eye(this.eye);
    for (const point of way) {
      point[1] = WATCHES_AT;
      if (!arena.see(this.eye, point)) break;
      last = point;
    }
    return [last[0], WATCHES_AT, last[2]];
  }

  private hunt(agent: StrikeAgent, brain: BotBrain): BotGoal | null {
    if (brain.lastSeen && brain.lastSeenT < 4) return go(brain.lastSeen);
    let nearest: StrikeAgent | null = null;
    let best = Number.POSITIVE_INFINITY;
    for (const other of this.match.agents) {
      if (!other.alive || other.team === agent.team) continue;
      const distance = flat(agent.pos, other.pos);
      if (distance >= best) continue;
      nearest = other;
      best = distance;
    }
    if (!nearest) return null;
    const { pos } = nearest;
    return go(sticky(brain, "hunt", () => [...pos], HUNT_SECONDS));
  }

  private attack(agent: StrikeAgent, brain: BotBrain): BotGoal | null {
    const { arena, bomb, rnd, round } = this.match;
    if (bomb.state === "planted") return go(sticky(brain, `post${round}`, () => this.near(bomb.pos, 3, 7)));
    if (bomb.state === "dropped" && this.isNearestTo(bomb.pos, agent)) return go(bomb.pos);
    const site = this.plan ?? arena.sites[0];
    if (!site) return null;
    if (!agent.hasBomb) return go(sticky(brain, `site${round}${site.name}`, () => arena.randomIn(site, rnd)));
    const spot = sticky(brain, `plant${round}`, () => arena.randomIn(shrinkRect(site, 2), rnd));
    const there = arena.siteAt(agent.pos) === site && flat(agent.pos, spot) <= AT_HAND;
    return there ? use(spot) : go(spot);
  }

  private defend(agent: StrikeAgent, brain: BotBrain): BotGoal | null {
    const { arena, bomb, rnd, round } = this.match;
    if (bomb.state === "planted") return flat(agent.pos, bomb.pos) <= AT_HAND ? use(bomb.pos) : go(bomb.pos);
    const { role } = brain;
    const site = arena.sites.find(({ name }) => name === role) ?? arena.sites[0];
    return go(
      sticky(brain, `hold${round}${role}`, () =>
        arena.randomIn(role === "mid" || !site ? this.middle() : site, rnd),
      ),
    );
  }

  private middle(): ArenaRect {
    const { depth, minX, minZ, width } = this.match.arena;
    const [x, z] = [minX + width / 2, minZ + depth / 2];
    return { x0: x - 3, z0: z - 6, x1: x + 3, z1: z + 2 };
  }

  private isNearestTo(point: Vec3, agent: StrikeAgent): boolean {
    const distance = flat(agent.pos, point);
    for (const other of this.match.agents) {
      if (other.alive && other.side === "atk" && flat(other.pos, point) < distance) return false;
    }
    return true;
  }

  /** A free place in a ring round a point that can be seen from there. */
  private near(point: Vec3, least: number, most: number): Vec3 {
    const { arena, rnd } = this.match;
    const seen: Vec3 = [point[0], point[1] + 0.5, point[2]];
    for (let i = 0; i < TRIES; i++) {
      const angle = rnd() * 2 * Math.PI;
      const reach = least + rnd() * (most - least);
      const x = Math.round(point[0] + Math.cos(angle) * reach);
      const z = Math.round(point[2] + Math.sin(angle) * reach);
      if (arena.walkable(x, z) && arena.see([x, LOOKS_FROM, z], seen)) return [x, FLOOR_Y, z];
    }
    return point;
  }
}

/** Keeps a goal as long as it is for the same, and no longer than `longest` seconds. */
function sticky(brain: BotBrain, key: string, make: () => Vec3, longest = Number.POSITIVE_INFINITY): Vec3 {
  if (brain.goal && brain.goalKey === key && brain.holdT <= longest) return brain.goal;
  brain.goal = make();
  brain.goalKey = key;
  brain.holdT = 0;
  brain.path = [];
  return brain.goal;
}
