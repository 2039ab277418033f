// How a bot fights an enemy that it sees: its aim becomes more exact, it shoots in bursts, and it steps to the side.
import { lengthOf } from "../../../core/maths";
import type { Rng } from "../../../core/random";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent, StrikeCommand } from "./agent";
import { angleDiff, type BotBrain, type BotSkill, lookAt } from "./bot-brain";
import type { MatchRecord } from "./match-record";
import { STRIKE_WEAPONS } from "./weapons";

const STEADIEST = 0.15;
const CLOSE = { reach: 6, more: 6 };
const FAR = 22;
const HURT = 35;

const aim: Vec3 = [0, 0, 0];

export function fight(
  { botRnd }: MatchRecord,
  agent: StrikeAgent,
  brain: BotBrain,
  skill: BotSkill,
  command: StrikeCommand,
  dt: number,
): void {
  const target = brain.target!;
  brain.react -= dt;
  brain.settle += dt;
  const distance = takeAim(agent, brain, skill, target);
  lookAt(agent, brain, aim, dt, 14);
  const dir = brain.aimDir;
  command.aimDir = dir;
  const { eyeH, pos } = agent;
  for (let i = 0; i < 3; i++) dir[i] = aim[i] - pos[i] - (i === 1 ? eyeH : 0);
  const length = lengthOf(dir[0], dir[1], dir[2]) || 1;
  for (let i = 0; i < 3; i++) dir[i] /= length;

  brain.pause -= dt;
  const { gun, primary } = agent;
  if (!gun) command.slot = primary ? 1 : 2;
  else if (gun === primary && gun.mag === 0 && gun.reserve === 0) command.slot = 2;

  const onTarget = Math.abs(angleDiff(brain.lookYaw, agent.yaw)) < 0.25;
  // An empty pistol would click in every step.
  const loaded = gun !== null && gun.mag + gun.reserve > 0;
  const fires = brain.react <= 0 && onTarget && loaded && agent.reloading <= 0 && brain.pause <= 0;
  if (fires) pullTrigger(botRnd, agent, brain, skill, command, distance);
  else sidestep(botRnd, agent, brain, command, distance, dt);
  brain.firePrev = command.fire;
  if (agent.hp < HURT && botRnd() < 0.2 * dt) command.crouch = true;
}

/** Sets the direction of the aim, with the error that is left, and returns the distance to the target. */
function takeAim(agent: StrikeAgent, brain: BotBrain, skill: BotSkill, target: StrikeAgent): number {
  const { eyeH, pos, yaw } = agent;
  aim[0] = target.pos[0];
  aim[1] = target.pos[1] + (brain.head || brain.chestHidden ? target.height - 0.2 : 0.55 * target.height);
  aim[2] = target.pos[2];
  const distance = lengthOf(aim[0] - pos[0], aim[1] - pos[1] - eyeH, aim[2] - pos[2]);
  const calm = Math.max(STEADIEST, 1 - brain.settle / skill.settle);
  const off = skill.aimErr * calm * (1 + 0.6 * Math.min(1, target.speedNow() / 5)) * distance;
  aim[0] -= Math.cos(yaw) * brain.errX * off;
  aim[1] += 0.6 * brain.errY * off;
  aim[2] += Math.sin(yaw) * brain.errX * off;
  return distance;
}

function pullTrigger(
  rnd: Rng,
  agent: StrikeAgent,
  brain: BotBrain,
  { tap }: BotSkill,
  command: StrikeCommand,
  distance: number,
): void {
  const { auto, scope } = STRIKE_WEAPONS[agent.gun!.id];
  command.aim = scope;
  if (!auto) {
    command.fire = command.firePress = agent.cooldown <= 0;
    return;
  }
  command.fire = true;
  command.firePress = !brain.firePrev;
  if (agent.shotT === 0) brain.burst++;
  if (brain.burst < tap + (distance < CLOSE.reach ? CLOSE.more : 0)) return;
  brain.burst = 0;
  brain.pause = 0.18 + 0.25 * rnd();
}

function sidestep(
  rnd: Rng,
  { gun }: StrikeAgent,
  brain: BotBrain,
  command: StrikeCommand,
  distance: number,
  dt: number,
): void {
  brain.strafeT -= dt;
  if (brain.strafeT <= 0) {
    brain.strafe = rnd() < 0.5 ? 1 : -1;
    brain.strafeT = 0.35 + 0.5 * rnd();
  }
  command.mx = brain.strafe;
  if (distance > FAR && gun && !STRIKE_WEAPONS[gun.id].scope) command.my = 0.6;
  if (gun?.id === "escopeta" && distance > CLOSE.reach) command.my = 1;
}
