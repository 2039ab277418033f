// Damage and its results: it takes armour first, then health, and an agent without health is out, which pays a
// reward.
import type { StrikeAgent } from "./agent";
import { dropBomb } from "./bomb-drop";
import { STRIKE_ECONOMY } from "./economy";
import type { MatchRecord } from "./match-record";
import type { KillerId } from "./weapons";

const RESPAWN_SECONDS = 4;
/** Seconds for which a hit agent is visible to the other team. */
const REVEALED = 0.4;
const ASSIST = 40;

export function damage(
  match: MatchRecord,
  victim: StrikeAgent,
  attacker: StrikeAgent | null,
  amount: number,
  head: boolean,
  weapon: KillerId,
): void {
  if (!victim.alive || victim.invuln > 0 || amount <= 0) return;
  if (attacker && attacker !== victim && attacker.team === victim.team) return;
  const absorbed = Math.min(victim.armor, amount);
  victim.armor -= absorbed;
  victim.hp -= amount - absorbed;
  if (attacker) {
    victim.dmgBy.set(attacker, (victim.dmgBy.get(attacker) ?? 0) + amount);
    match.fx.hurt(victim, attacker, amount, head);
  }
  victim.seenT = Math.max(victim.seenT, REVEALED);
  if (victim.hp <= 0) kill(match, victim, attacker, weapon, head);
}

function kill(
  match: MatchRecord,
  victim: StrikeAgent,
  killer: StrikeAgent | null,
  weapon: KillerId,
  head: boolean,
): void {
  victim.hp = 0;
  victim.alive = false;
  victim.deaths++;
  victim.useT = 0;
  victim.reloading = 0;
  // Or the picture would stay zoomed while the player is out.
  victim.aiming = false;
  if (killer && killer !== victim) {
    killer.kills++;
    if (match.bombMode) killer.credit(STRIKE_ECONOMY.kill, STRIKE_ECONOMY.max);
    // A grenade may explode after the match is decided. It counts no more then.
    else if (match.phase === "live") match.score[killer.team]++;
  }
  for (const [helper, dealt] of victim.dmgBy) {
    if (helper !== killer && helper.team !== victim.team && dealt >= ASSIST) helper.assists++;
  }
  if (victim.hasBomb) dropBomb(match, victim);
  if (!match.bombMode) victim.respawnT = RESPAWN_SECONDS;
  match.fx.kill(killer, victim, weapon, head);
}
