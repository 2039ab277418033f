// A match of two teams: rounds with a bomb until one team has won enough of them, or one long fight with respawns.
import { lengthOf } from "../../../core/maths";
import { makeMulberryRng, type Rng } from "../../../core/random";
import { AGENT_BODY, type StrikeAgent, type StrikeCommand } from "./agent";
import type { StrikeArena } from "./arena";
import { FLOOR_Y, type Side } from "./arena-things";
import { freshBomb, stepBomb, useBomb } from "./bomb";
import { makeMatchRng } from "./chance";
import { STRIKE_ECONOMY } from "./economy";
import { spreadOf, useWeapons } from "./firing";
import { stepNades } from "./grenades";
import { damage } from "./harm";
import {
  type MatchRecord,
  STRIKE_MODES,
  type StrikeBomb,
  type StrikeFx,
  type StrikeGrenade,
  type StrikeMatchConfig,
} from "./match-record";
import { respawnMayhem } from "./mayhem";
import { buy, canBuy } from "./shop";
import { spotEnemies } from "./spotting";
import type { KillerId, WeaponId } from "./weapons";

/** Seconds of the pause after a round, after the deciding round, and after the long fight. */
const PAUSE = { round: 5, last: 4, mayhem: 3 };
/** How far outside its own zone an agent may be while it buys. */
const ZONE_MARGIN = 0.2;
const ELBOW_ROOM = 0.62;
const SAME_FLOOR = 1.2;

export class StrikeMatch implements MatchRecord {
  readonly agents: StrikeAgent[] = [];
  readonly score: [number, number] = [0, 0];
  sides: [Side, Side] = ["atk", "def"];
  round = 0;
  phase: "buy" | "live" | "post" | "end" = "buy";
  phaseT = 0;
  time = 0;
  bomb: StrikeBomb = freshBomb(null);
  readonly nades: StrikeGrenade[] = [];
  lossStreak: [number, number] = [0, 0];
  planted = false;
  winner: 0 | 1 | null = null;
  readonly bombMode: boolean;
  visT = 0;
  beepT = 0;
  mayhemPick: WeaponId = "rifle";
  readonly rnd: Rng;
  readonly botRnd: Rng;
  private readonly living: StrikeAgent[] = [];

  constructor(
    readonly cfg: StrikeMatchConfig,
    readonly arena: StrikeArena,
    readonly fx: StrikeFx,
    seed: number,
  ) {
    this.bombMode = STRIKE_MODES[cfg.mode].bomb;
    this.rnd = makeMatchRng(seed);
    this.botRnd = makeMulberryRng(seed);
  }

  sideOf({ team }: StrikeAgent): Side {
    return this.sides[team];
  }

  teamOf(side: Side): 0 | 1 {
    return this.sides[0] === side ? 0 : 1;
  }

  anyAlive(team: 0 | 1): boolean {
    for (const agent of this.agents) if (agent.alive && agent.team === team) return true;
    return false;
  }

  /** Whether time has ended the long fight at equal scores. The winner is then the player's team, but only for the
   * rules. */
  get tied(): boolean {
    return !this.bombMode && this.winner !== null && this.score[0] === this.score[1];
  }

  get halfRound(): number {
    return this.cfg.roundsToWin - 1;
  }

  yawInward(x: number, z: number): number {
    const { depth, minX, minZ, width } = this.arena;
    return Math.atan2(-(minX + width / 2 - x), -(minZ + depth / 2 - z));
  }

  start(): void {
    if (this.bombMode) this.newRound(true);
    else this.startMayhem();
  }

  canBuy(agent: StrikeAgent): boolean {
    return canBuy(this, agent);
  }

  buy(agent: StrikeAgent, id: string): boolean {
    return buy(this, agent, id);
  }

  spreadOf(agent: StrikeAgent): number {
    return spreadOf(agent);
  }

  damage(
    victim: StrikeAgent,
    attacker: StrikeAgent | null,
    amount: number,
    head: boolean,
    by: KillerId,
  ): void {
    damage(this, victim, attacker, amount, head, by);
  }

  step(dt: number, commands: ReadonlyMap<StrikeAgent, StrikeCommand>): void {
    this.time += dt;
    this.phaseT -= dt;
    for (const agent of this.agents) this.act(agent, commands.get(agent), dt);
    this.separate();
    stepNades(this, dt);
    if (this.bombMode) stepBomb(this, dt);
    spotEnemies(this, dt);
    this.changePhase();
  }

  private act(agent: StrikeAgent, command: StrikeCommand | undefined, dt: number): void {
    agent.invuln = Math.max(0, agent.invuln - dt);
    agent.shotT += dt;
    if (!agent.alive) {
      if (this.bombMode || this.phase !== "live") return;
      agent.respawnT -= dt;
      if (agent.respawnT <= 0) respawnMayhem(this, agent);
      return;
    }
    if (!command) return;
    const frozen = this.phase === "end" || (this.phase === "post" && this.winner !== null);
    agent.move(dt, command, this.arena, frozen);
    if (this.bombMode && this.phase === "buy") this.keepInZone(agent);
    useWeapons(this, agent, command, dt);
    if (this.bombMode && agent.alive) useBomb(this, agent, command, dt);
  }

  private keepInZone(agent: StrikeAgent): void {
    const zone = this.arena.zones[this.sideOf(agent)];
    if (!zone) return;
    const { pos } = agent;
    pos[0] = Math.min(zone.x1 + ZONE_MARGIN, Math.max(zone.x0 - ZONE_MARGIN, pos[0]));
    pos[2] = Math.min(zone.z1 + ZONE_MARGIN, Math.max(zone.z0 - ZONE_MARGIN, pos[2]));
  }

  private changePhase(): void {
    if (this.phase === "live") {
      if (this.bombMode) this.judgeRound();
      else this.judgeMayhem();
    } else if (this.phaseT > 0) {
      return;
    } else if (this.phase === "buy") {
      this.phase = "live";
      this.phaseT = this.cfg.roundTime;
      this.fx.message("VALENDO!", "#7aff8a");
      this.fx.sound("rf_go", null, 0.8, "crystal");
    } else if (this.phase === "post") {
      this.afterRound();
    }
  }

  private afterRound(): void {
    if (this.winner !== null) {
      this.phase = "end";
      // No command follows that could end it, and the result would show the view through a scope.
      for (const agent of this.agents) agent.aiming = false;
      this.fx.matchEnd(this.winner);
      return;
    }
    const half = this.round === this.halfRound;
    if (half) {
      this.sides.reverse();
      this.lossStreak = [0, 0];
      for (const agent of this.agents) agent.money = STRIKE_ECONOMY.start;
    }
    this.newRound(half);
  }

  // Rounds.

  /** Begins a round. With `fresh` nobody keeps anything. */
  private newRound(fresh: boolean): void {
    this.round++;
    this.phase = "buy";
    this.phaseT = this.cfg.buyTime;
    this.planted = false;
    this.arena.resetBreakables();
    for (const grenade of this.nades) this.fx.nade(grenade, true);
    this.nades.length = 0;
    this.spawnAll(fresh);
    const attackers = this.agents.filter(({ side }) => side === "atk");
    const carrier = attackers[Math.floor(this.rnd() * attackers.length)] ?? null;
    if (carrier) carrier.hasBomb = true;
    this.bomb = freshBomb(carrier);
    const swapped = this.round > 1 && this.round === this.halfRound + 1;
    const sub = swapped ? "Troca de lado!" : "Fase de compra";
    this.fx.message("Rodada {n}", "#ffe27a", sub, { n: this.round });
  }

  private spawnAll(fresh: boolean): void {
    const next = { atk: 0, def: 0 };
    const people = this.agents.filter(({ human }) => human);
    for (const agent of [...people, ...this.agents.filter(({ human }) => !human)]) {
      const side = this.sideOf(agent);
      const spawns = this.arena.spawns[side];
      const at = spawns[next[side]++ % spawns.length] ?? [0, FLOOR_Y, 0];
      agent.side = side;
      agent.spawn(at, this.yawInward(at[0], at[2]), !fresh && agent.alive);
      agent.hasBomb = false;
      agent.respawnT = 0;
    }
  }

  /** Ends the round when it is decided. Once the bomb is planted, it must explode or be defused, or all defenders must
   * be out. */
  private judgeRound(): void {
    const [attackers, defenders] = [this.teamOf("atk"), this.teamOf("def")];
    if (!this.anyAlive(defenders)) this.endRound(attackers, "Defesa eliminada");
    else if (this.bomb.state === "planted") return;
    else if (!this.anyAlive(attackers)) this.endRound(defenders, "Ataque eliminado");
    else if (this.phaseT <= 0) this.endRound(defenders, "Tempo esgotado");
  }

  endRound(team: 0 | 1, reason: string): void {
    if (this.phase !== "live") return;
    const loser = team === 0 ? 1 : 0;
    const { loss, max, plant, win } = STRIKE_ECONOMY;
    this.phase = "post";
    this.phaseT = PAUSE.round;
    this.score[team]++;
    const comfort = loss[Math.min(this.lossStreak[loser], loss.length - 1)];
    this.lossStreak[team] = 0;
    this.lossStreak[loser]++;
    for (const agent of this.agents) {
      const bonus = this.planted && agent.side === "atk" ? plant : 0;
      agent.credit(agent.team === team ? win : comfort + bonus, max);
    }
    if (this.score[team] >= this.cfg.roundsToWin) {
      this.winner = team;
      this.phaseT = PAUSE.last;
    }
    this.fx.roundEnd(team, reason);
  }

  // The long fight.

  private startMayhem(): void {
    this.round = 1;
    this.phase = "live";
    this.phaseT = this.cfg.mayhemTime;
    for (const agent of this.agents) agent.side = this.sideOf(agent);
    for (const agent of this.agents) respawnMayhem(this, agent);
    this.fx.message("MAYHEM!", "#ff7a3a", "Primeiro time a {n} abates", { n: this.cfg.mayhemKills });
  }

  private judgeMayhem(): void {
    const [own, others] = this.score;
    const late = this.phaseT <= 0;
    if (!late && Math.max(own, others) < this.cfg.mayhemKills) return;
    this.phase = "post";
    this.phaseT = PAUSE.mayhem;
    this.winner = own >= others ? 0 : 1;
    this.fx.roundEnd(this.winner, late ? "Tempo esgotado" : "Meta de abates");
  }

  // Bodies.

  /** Pushes agents apart that stand in each other, unless a wall is behind them. */
  private separate(): void {
    const { living } = this;
    living.length = 0;
    for (const agent of this.agents) if (agent.alive) living.push(agent);
    for (let i = 0; i < living.length; i++) {
      for (let j = i + 1; j < living.length; j++) {
        const a = living[i].pos;
        const b = living[j].pos;
        if (Math.abs(a[1] - b[1]) > SAME_FLOOR) continue;
        let dx = b[0] - a[0];
        let dz = b[2] - a[2];
        const distance = lengthOf(dx, dz);
        if (distance >= ELBOW_ROOM) continue;
        if (distance > 0.0001) {
          dx /= distance;
          dz /= distance;
        } else {
          dx = Math.cos(i + j);
          dz = Math.sin(i + j);
        }
        const push = (ELBOW_ROOM - distance) / 2;
        this.push(living[i], -dx * push, -dz * push);
        this.push(living[j], dx * push, dz * push);
      }
    }
  }

  private push({ height, pos }: StrikeAgent, dx: number, dz: number): void {
    pos[0] += dx;
    pos[2] += dz;
    if (!this.arena.boxHits(pos[0], pos[1], pos[2], AGENT_BODY.hw, height)) return;
    pos[0] -= dx;
    pos[2] -= dz;
  }
}
