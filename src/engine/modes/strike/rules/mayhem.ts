// Brings agents back in the long fight, armed and far from all enemies.
import { fullGun, type StrikeAgent } from "./agent";
import { FLOOR_Y } from "./arena-things";
import { distanceOf } from "./distance";
import type { MatchRecord } from "./match-record";
import type { WeaponId } from "./weapons";

const BOT_WEAPONS = ["smg", "escopeta", "rifle", "rifle", "sniper"] as const satisfies readonly WeaponId[];
const GEAR = { armor: 25, nades: 1, safe: 2 };
/** A random amount up to this is added to each place's distance, so that chance decides between similar places. */
const JITTER = 4;

export function respawnMayhem(match: MatchRecord, agent: StrikeAgent): void {
  const at = farthestSpawn(match, agent);
  agent.spawn(at, match.yawInward(at[0], at[2]), false);
  const weapon = agent.human ? match.mayhemPick : BOT_WEAPONS[Math.floor(match.rnd() * BOT_WEAPONS.length)];
  agent.primary = fullGun(weapon);
  agent.primary.reserve *= 2;
  agent.slot = 1;
  agent.armor = GEAR.armor;
  agent.nades = GEAR.nades;
  agent.invuln = GEAR.safe;
}

function farthestSpawn({ agents, arena, rnd }: MatchRecord, { side, team }: StrikeAgent) {
  const spawns = arena.spawns[side];
  let best = spawns[0] ?? ([0, FLOOR_Y, 0] as const);
  let bestScore = Number.NEGATIVE_INFINITY;
  for (const spawn of spawns) {
    let nearest = Number.POSITIVE_INFINITY;
    for (const { alive, pos, team: other } of agents) {
      if (alive && other !== team) {
        nearest = Math.min(nearest, distanceOf(pos, spawn));
      }
    }
    const score = nearest + JITTER * rnd();
    if (score <= bestScore) continue;
    best = spawn;
    bestScore = score;
  }
  return best;
}
