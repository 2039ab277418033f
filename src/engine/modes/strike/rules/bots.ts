// The bots of a match: what they see and hear, and what each does in a step.
import { lengthOf } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";
import { type AgentCommand, emptyCommand, type StrikeAgent } from "./agent";
import {
  angleDiff,
  BOT_SKILLS,
  type BotBrain,
  type BotSkill,
  type Difficulty,
  freshBrain,
  lookAt,
} from "./bot-brain";
import { fight } from "./bot-fight";
import { BotGoals } from "./bot-goals";
import { shopForBot } from "./bot-shopping";
import { BotWays } from "./bot-ways";
import { distanceOf, flatDistance } from "./distance";
import type { MatchRecord } from "./match-record";
import { STRIKE_WEAPONS } from "./weapons";

export const BOT_NAMES = [
  "Queijinho",
  "Ricota",
  "Gouda",
  "Brie",
  "Edam",
  "Feta",
  "Grana",
  "Minas",
  "Coalho",
  "Prato",
  "Gruyère",
  "Emmental",
  "Muçarela",
  "Pecorino",
  "Camembert",
  "Requeijão",
  "Provolone",
  "Catupiry",
  "Cottage",
  "Mascarpone",
] as const;

/** Cosine of the largest angle from the direction of its view at which a bot sees anything. */
const SIGHT_COS = Math.cos((75 * Math.PI) / 180);
const FARTHEST = 60;
const FELT = 3;
const HEARING = 28;
const ARRIVED = 0.6;
/** How far beside its target a shot may go, as an angle. A bot that could thus hit an enemy whom it spares holds its fire
 * until it looks again, which takes less than these seconds. */
const STRAY = { angle: 0.05, pause: 0.2 };
const ROLES = ["A", "B", "mid"] as const;

export class StrikeBot {
  private readonly brains = new Map<StrikeAgent, BotBrain>();
  private readonly commands = new Map<StrikeAgent, AgentCommand>();
  private readonly skill: BotSkill;
  private readonly ways: BotWays;
  private readonly goals: BotGoals;
  private planRound = -1;
  private readonly eye: Vec3 = [0, 0, 0];
  private readonly point: Vec3 = [0, 0, 0];

  /** `inPicture` tells whether the player can see this place at all. Bots shoot at him only from there, or if he has hurt
   * them. */
  constructor(
    private readonly match: MatchRecord,
    difficulty: Difficulty,
    private readonly inPicture: (agent: StrikeAgent) => boolean = () => true,
  ) {
    this.skill = BOT_SKILLS[difficulty];
    this.ways = new BotWays(match);
    this.goals = new BotGoals(match, this.ways);
  }

  /** Tells the bots that somebody has shot at this place. */
  hear(at: Readonly<Vec3>, shooter: StrikeAgent): void {
    for (const agent of this.match.agents) {
      const brain = this.brains.get(agent);
      if (!brain || !agent.alive || agent.team === shooter.team || brain.target) continue;
      const { pos } = agent;
      if (distanceOf(at, pos) > HEARING) continue;
      for (let i = 0; i < 3; i++) brain.heard[i] = at[i];
      brain.heardT = 0;
    }
  }

  /** The bot's command for this step. The agent's next step changes it. */
  think(agent: StrikeAgent, dt: number): AgentCommand {
    const command = this.blankCommand(agent);
    if (!agent.alive) {
      // The agent comes back at another place, from which its old way would lead into walls.
      this.brains.delete(agent);
      return command;
    }
    const { match } = this;
    if (match.bombMode && this.planRound !== match.round) this.newRound();
    const brain = this.brain(agent);
    brain.heardT += dt;
    brain.lastSeenT += dt;
    this.shop(agent, brain, dt);
    this.lookRound(agent, brain, dt);
    const fights = brain.target !== null && match.phase !== "buy";
    if (fights) {
      fight(match, agent, brain, this.skill, command, dt);
      // A hunter steps aside meanwhile, and from there its old way could lead into walls. In rounds with a bomb, new
      // ways would let the attackers win too often.
      if (!match.bombMode) brain.repath = 0;
    } else this.pursue(agent, brain, command, dt);
    this.chooseHand(agent, brain, command, fights);
    command.yaw = brain.lookYaw;
    command.pitch = brain.lookPitch;
    if (!fights && !brain.nadeAt) brain.lookPitch -= brain.lookPitch * Math.min(1, 4 * dt);
    return command;
  }

  private blankCommand(agent: StrikeAgent): AgentCommand {
    let command = this.commands.get(agent);
    if (!command) {
      command = emptyCommand();
      this.commands.set(agent, command);
    }
    command.mx = command.my = 0;
    command.yaw = agent.yaw;
    command.pitch = agent.pitch;
    command.fire = command.firePress = command.aim = command.jump = false;
    command.walk = command.crouch = command.reload = command.use = false;
    command.slot = 0;
    command.aimDir = undefined;
    return command;
  }

  private brain(agent: StrikeAgent): BotBrain {
    let brain = this.brains.get(agent);
    if (!brain) {
      brain = freshBrain(agent);
      this.brains.set(agent, brain);
    }
    return brain;
  }

  private newRound(): void {
    const { agents, botRnd, round } = this.match;
    this.planRound = round;
    this.goals.newRound();
    let defenders = 0;
    for (const agent of agents) {
      if (agent.human) continue;
      const brain = freshBrain(agent);
      brain.buyAt = 0.6 + 3 * botRnd();
      if (agent.side === "def") brain.role = ROLES[defenders++ % ROLES.length];
      this.brains.set(agent, brain);
    }
  }

  private shop(agent: StrikeAgent, brain: BotBrain, dt: number): void {
    if (this.match.phase !== "buy" || brain.bought) return;
    brain.buyAt -= dt;
    if (brain.buyAt > 0) return;
    brain.bought = true;
    shopForBot(this.match, agent);
  }

  // What bots see.

  private lookRound(agent: StrikeAgent, brain: BotBrain, dt: number): void {
    const { botRnd: rnd } = this.match;
    brain.scanT -= dt;
    if (brain.target && !brain.target.alive) brain.target = null;
    if (brain.scanT > 0) return;
    brain.scanT = 0.1 + 0.05 * rnd();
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
    agent.eye(eye);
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

  // How bots move.

  private pursue(agent: StrikeAgent, brain: BotBrain, command: AgentCommand, dt: number): void {
    const goal = this.goals.of(agent, brain);
    if (brain.heardT < 2.5) lookAt(agent, brain, brain.heard, dt, 6);
    else if (brain.lastSeen && brain.lastSeenT < 2) lookAt(agent, brain, brain.lastSeen, dt, 6);
    this.planGrenade(agent, brain, command, dt);
    if (goal?.use) command.use = true;
    else if (goal && !brain.nadeAt && this.match.phase !== "end")
      this.follow(agent, brain, goal.at, command, dt);
  }

  private follow(
    agent: StrikeAgent,
    brain: BotBrain,
    point: Readonly<Vec3>,
    command: AgentCommand,
    dt: number,
  ): void {
    const { pos } = agent;
    brain.holdT += dt;
    brain.repath -= dt;
    if (flatDistance(point, pos) < ARRIVED) {
      brain.path.length = 0;
      this.keepWatch(agent, brain, dt);
      return;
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
  }

  private findWay({ pos }: StrikeAgent, brain: BotBrain, point: Readonly<Vec3>): void {
    const { arena, botRnd } = this.match;
    if (brain.path.length > 0 && brain.repath > 0 && brain.pathVer === arena.version) return;
    const way = this.ways.find(pos, point);
    if (!way) return;
    brain.path = way;
    brain.repath = 3 + botRnd();
    brain.pathVer = arena.version;
    if (brain.path.length === 0) brain.path.push([point[0], point[1], point[2]]);
  }

  private keepWatch(agent: StrikeAgent, brain: BotBrain, dt: number): void {
    if (brain.lastSeenT < 2 || brain.heardT < 2.5) return;
    const { time } = this.match;
    const watch = this.goals.watchPoint(agent);
    if (watch) {
      lookAt(agent, brain, watch, dt, 3);
      brain.lookYaw += Math.sin(0.9 * time + agent.id) * 0.5 * dt;
    } else {
      brain.lookYaw += Math.sin(0.7 * time + agent.id) * 0.6 * dt;
    }
  }

  private getUnstuck({ pos }: StrikeAgent, brain: BotBrain, command: AgentCommand, dt: number): void {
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

  // How bots use grenades.

  private planGrenade(agent: StrikeAgent, brain: BotBrain, command: AgentCommand, dt: number): void {
    const { botRnd, phase } = this.match;
    const { lastSeen, lastSeenT } = brain;
    if (!brain.nadeAt) {
      if (phase !== "live" || agent.nades === 0 || !lastSeen || lastSeenT < 0.6 || lastSeenT > 2) return;
      const away = flatDistance(lastSeen, agent.pos);
      if (away < 5 || away > 18 || botRnd() >= 1.5 * dt) return;
      brain.nadeT = 0.9;
      brain.nadeAt = lastSeen;
    }
    const at = brain.nadeAt;
    brain.nadeT -= dt;
    command.slot = 3;
    lookAt(agent, brain, at, dt, 10);
    brain.lookPitch = Math.min(0.6, 0.12 + 0.022 * flatDistance(at, agent.pos));
    if (agent.slot === 3 && brain.nadeT < 0.5) {
      command.fire = command.firePress = true;
      brain.nadeAt = brain.lastSeen = null;
    } else if (brain.nadeT <= 0) {
      brain.nadeAt = null;
    }
  }

  private chooseHand(agent: StrikeAgent, brain: BotBrain, command: AgentCommand, fights: boolean): void {
    const { gun, primary, slot } = agent;
    if (command.slot === 0) {
      const loaded = primary !== null && primary.mag + primary.reserve > 0;
      if (slot === 3 && !brain.nadeAt) command.slot = primary ? 1 : 2;
      else if (slot !== 1 && loaded) command.slot = 1;
    }
    if (fights || !gun) return;
    command.reload = gun.reserve > 0 && gun.mag < STRIKE_WEAPONS[gun.id].mag / 2;
  }
}

function yawTo({ pos: from }: StrikeAgent, { pos: to }: StrikeAgent): number {
  return Math.atan2(from[0] - to[0], from[2] - to[2]);
}
