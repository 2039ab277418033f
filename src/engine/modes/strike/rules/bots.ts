// The bots of a match: what they hear, and what each does in a step.
import type { Vec3 } from "../../../level/level-def";
import { emptyCommand, type StrikeAgent, type StrikeCommand } from "./agent";
import { BOT_SKILLS, type BotBrain, type BotSkill, type Difficulty, freshBrain, lookAt } from "./bot-brain";
import { BotEyes } from "./bot-eyes";
import { fight } from "./bot-fight";
import { BotGoals } from "./bot-goals";
import { shopForBot } from "./bot-shopping";
import { BotWays } from "./bot-ways";
import { distanceOf, flatDistance } from "./distance";
import type { MatchRecord } from "./match-record";
import { STRIKE_WEAPONS } from "./weapons";

export const STRIKE_BOT_NAMES = [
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

const HEARING = 28;
const ROLES = ["A", "B", "mid"] as const;

/** Plays all bots of a match. */
export class StrikeBot {
  private readonly brains = new Map<StrikeAgent, BotBrain>();
  private readonly commands = new Map<StrikeAgent, StrikeCommand>();
  private readonly skill: BotSkill;
  private readonly eyes: BotEyes;
  private readonly ways: BotWays;
  private readonly goals: BotGoals;
  private planRound = -1;

  /** `inPicture` tells whether the player can see this place at all. Bots shoot at him only from there, or if he has hurt
   * them. */
  constructor(
    private readonly match: MatchRecord,
    difficulty: Difficulty,
    inPicture: (agent: StrikeAgent) => boolean = () => true,
  ) {
    this.skill = BOT_SKILLS[difficulty];
    this.eyes = new BotEyes(match, this.skill, inPicture);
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
  think(agent: StrikeAgent, dt: number): StrikeCommand {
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
    this.eyes.look(agent, brain, dt);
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

  private blankCommand(agent: StrikeAgent): StrikeCommand {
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

  // How bots move.

  private pursue(agent: StrikeAgent, brain: BotBrain, command: StrikeCommand, dt: number): void {
    const goal = this.goals.of(agent, brain);
    if (brain.heardT < 2.5) lookAt(agent, brain, brain.heard, dt, 6);
    else if (brain.lastSeen && brain.lastSeenT < 2) lookAt(agent, brain, brain.lastSeen, dt, 6);
    this.planGrenade(agent, brain, command, dt);
    if (goal?.use) command.use = true;
    else if (goal && !brain.nadeAt && this.match.phase !== "end") {
      if (this.ways.follow(agent, brain, goal.at, command, dt)) this.keepWatch(agent, brain, dt);
    }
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

  // How bots use grenades.

  private planGrenade(agent: StrikeAgent, brain: BotBrain, command: StrikeCommand, dt: number): void {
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

  private chooseHand(agent: StrikeAgent, brain: BotBrain, command: StrikeCommand, fights: boolean): void {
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
