// Finds out which enemies the player's team sees.
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent } from "./agent";
import { distanceOf } from "./distance";
import type { MatchRecord } from "./match-record";

const LOOK_EVERY = 0.12;
const SHOWN = 0.35;
const FARTHEST = 55;
const BODY = 0.7;

const eye: Vec3 = [0, 0, 0];
const head: Vec3 = [0, 0, 0];
const body: Vec3 = [0, 0, 0];

export function spotEnemies(match: MatchRecord, dt: number): void {
  const { agents } = match;
  for (const agent of agents) agent.seenT = Math.max(0, agent.seenT - dt);
  match.visT -= dt;
  if (match.visT > 0) return;
  match.visT = LOOK_EVERY;
  for (const target of agents) {
    if (target.alive && target.team === 1 && isSeen(match, target))
      target.seenT = Math.max(SHOWN, target.seenT);
  }
}

function isSeen({ agents, arena }: MatchRecord, target: StrikeAgent): boolean {
  target.eye(head);
  body[0] = target.pos[0];
  body[1] = target.pos[1] + BODY;
  body[2] = target.pos[2];
  for (const watcher of agents) {
    if (!watcher.alive || watcher.team !== 0) continue;
    watcher.eye(eye);
    if (distanceOf(eye, head) > FARTHEST) continue;
    if (arena.see(eye, head) || arena.see(eye, body)) return true;
  }
  return false;
}
