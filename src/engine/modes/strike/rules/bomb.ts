// The cheesebomb: carried, dropped, picked up, planted, and then defused or not.
import type { Vec3 } from "../../../level/level-def";
import { AGENT_BODY, type StrikeAgent, type StrikeCommand } from "./agent";
import { distanceOf } from "./distance";
import { explode } from "./grenades";
import type { MatchRecord, StrikeBomb } from "./match-record";

const GOLD = "#ffcc33";
const TAKEN_FROM = 1.1;
export const DEFUSED_FROM = 1.6;
const BLAST = { radius: 9, dmg: 400 };
/** Seconds between two beeps. They become shorter as the time to the explosion does. */
const BEEPS = { slowest: 1, fastest: 0.12, share: 1 / 30 };

export function freshBomb(carrier: StrikeAgent | null): StrikeBomb {
  const pos: Vec3 = carrier ? [...carrier.pos] : [0, 0, 0];
  return { state: "carried", carrier, pos, timer: 0, site: null, saved: 0 };
}

export function useBomb(match: MatchRecord, agent: StrikeAgent, { use }: StrikeCommand, dt: number): void {
  const { arena, bomb } = match;
  if (match.phase !== "live") {
    agent.useT = 0;
    return;
  }
  const attacks = agent.side === "atk";
  if (attacks && bomb.state === "dropped" && distanceOf(bomb.pos, agent.pos) <= TAKEN_FROM)
    pickUp(match, agent);
  const ready = use && agent.grounded;
  if (ready && agent.hasBomb && arena.siteAt(agent.pos)) plant(match, agent, dt);
  else if (ready && !attacks && bomb.state === "planted" && distanceOf(bomb.pos, agent.pos) <= DEFUSED_FROM) {
    defuse(match, agent, dt);
  } else if (agent.useT > 0) {
    const half = match.cfg.defuseTime / 2;
    if (!attacks && bomb.state === "planted") bomb.saved = agent.useT >= half ? half : 0;
    agent.useT = 0;
  }
}

function pickUp({ bomb, fx }: MatchRecord, agent: StrikeAgent): void {
  bomb.state = "carried";
  bomb.carrier = agent;
  agent.hasBomb = true;
  fx.sound("rf_pickup", agent.pos, 0.6, "crystal");
}

function plant(match: MatchRecord, agent: StrikeAgent, dt: number): void {
  const { arena, bomb, cfg, fx } = match;
  if (agent.useT === 0) fx.sound("rf_plant", agent.pos, 0.7, "crystal");
  agent.useT += dt;
  if (agent.useT < cfg.plantTime) return;
  agent.useT = 0;
  agent.hasBomb = false;
  bomb.state = "planted";
  bomb.carrier = null;
  for (let i = 0; i < 3; i++) bomb.pos[i] = agent.pos[i];
  bomb.timer = cfg.bombTime;
  bomb.site = arena.siteAt(agent.pos);
  match.planted = true;
  fx.message("CHEESEBOMB PLANTADA!", GOLD, "Site {s}", { s: bomb.site?.name ?? "" });
  fx.sound("rf_planted", bomb.pos, 1, "crystal");
}

function defuse(match: MatchRecord, agent: StrikeAgent, dt: number): void {
  const { bomb, cfg, fx } = match;
  if (agent.useT === 0) {
    agent.useT = bomb.saved;
    fx.sound("rf_defuse", agent.pos, 0.7, "crystal");
  }
  agent.useT += dt;
  if (agent.useT < cfg.defuseTime) return;
  agent.useT = 0;
  bomb.state = "defused";
  fx.message("CHEESEBOMB DESARMADA!", "#7ad0ff");
  fx.sound("rf_defused", bomb.pos, 1, "crystal");
  match.endRound(match.teamOf("def"), "Bomba desarmada");
}

export function stepBomb(match: MatchRecord, dt: number): void {
  const { arena, bomb, fx } = match;
  const { carrier, pos } = bomb;
  if (carrier) for (let i = 0; i < 3; i++) pos[i] = carrier.pos[i];
  // The crate on which it lay may be broken.
  else pos[1] = arena.groundUnder(pos[0], pos[1], pos[2], AGENT_BODY.hw) ?? pos[1];
  if (bomb.state !== "planted" || match.phase !== "live") return;
  bomb.timer -= dt;
  match.beepT -= dt;
  if (match.beepT <= 0) {
    match.beepT = Math.min(BEEPS.slowest, Math.max(BEEPS.fastest, bomb.timer * BEEPS.share));
    fx.sound("rf_beep", bomb.pos, 0.5, "crystal");
  }
  if (bomb.timer > 0) return;
  bomb.state = "exploded";
  const [x, y, z] = bomb.pos;
  explode(match, [x, y + 0.5, z], BLAST.radius, BLAST.dmg, null, "cheesebomb");
  match.endRound(match.teamOf("atk"), "Cheesebomb explodiu");
}
