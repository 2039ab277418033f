// A running match. It moves the rules on step by step, keeps the score and the pauses between points, and announces
// what happens. It counts time only while the game runs.
import { type Camera, type Object3D, Vector3 } from "three";
import { Delays } from "../../../core/delays";
import { makeMulberryRng } from "../../../core/random";
import { FixedStep } from "../../../kit/fixed-step";
import { translate } from "../../../texts/translate";
import { rosterChar } from "../athletes";
import { ballSpeedFactor, sportsPrefs } from "../records";
import { NO_INPUT } from "../rules/athlete";
import { type BallSport, SPORTS_STEP } from "../rules/ball-sport";
import { SPORTS_CATALOGUE, type SportDef, type SportId } from "../rules/catalogue";
import {
  type CountKind,
  type MatchHost,
  otherTeam,
  type Pair,
  type SoundOptions,
  type Team,
} from "../rules/match-host";
import { Referee, type Ruling } from "../rules/referee";
import { makeSport } from "../rules/sports";
import { setWord } from "../set-words";
import type { SportsSetup } from "../setup";
import { lookOf } from "../view/looks";
import { MatchView, TEAM_COLOURS, type ViewPlace } from "../view/match-view";
import type { PlayerInputs } from "./player-inputs";
import type { MatchSide } from "./sides";

export const GOLD = "#ffe27a";

/** Seconds from the match's start until the panel with both sides closes, and until play begins. `count` is the time
 * of each number that is counted down. */
const VERSUS = { panel: 1.6, count: 0.5, play: 3.2 };
const HINT_SECONDS = 7;
const FAULT_SECONDS = 1.2;
/** Seconds from the last point of the match to the card with the result. */
const RESULT_SECONDS = 1.2;
const HELD = [NO_INPUT, NO_INPUT];

/** What a match asks the game to show or play. */
export interface Announcer {
  sound(name: string, fallback: string, options?: SoundOptions): void;
  burst(position: Vector3, colour: string, count: number): void;
  shake(amount: number): void;
  banner(title: string, sub?: string, colour?: string): void;
  toast(text: string, colour?: string): void;
  /** Called with the last point, which decides the match. The player may leave before `finished`. */
  decided(winner: Team): void;
  /** Called when the players have seen the last point, and the match is over. */
  finished(): void;
  /** Called when it is time for the card with the result. */
  showResult(winner: Team): void;
}

/** The place of the court in the level's world. */
export interface Ground extends Omit<ViewPlace, "marker"> {
  readonly root: Object3D;
}

export interface MatchPlan {
  readonly sport: SportId;
  readonly sides: Readonly<Pair<MatchSide>>;
  readonly setup: Readonly<SportsSetup>;
  /** How well the machines of each team play, from 0 to 1. */
  readonly skills: Readonly<Pair>;
  /** The team that serves or kicks off first. */
  readonly first: Team;
}

export class LiveMatch {
  readonly info: SportDef;
  readonly referee: Referee;
  readonly match: BallSport;
  /** The longest rally, and how often each team has done each thing that is counted. */
  readonly stats: { best: number; readonly c: Partial<Record<CountKind, Pair>> } = { best: 0, c: {} };
  /** True while the panel with both sides is open. */
  versus = true;
  /** True once the match is over. */
  over = false;
  /** Grows with everything that the HUD may show, so that the HUD knows when to draw. */
  changes = 0;

  private readonly view: MatchView;
  private readonly steps = new FixedStep(SPORTS_STEP);
  private readonly waits = new Delays();
  /** Seconds for which the athletes stand still. */
  private freeze = VERSUS.play;
  /** What ends the match, from the moment that decides it. */
  private last: Ruling | null = null;
  private hintT = HINT_SECONDS;

  constructor(
    public plan: MatchPlan,
    ground: Ground,
    private readonly game: Announcer,
  ) {
    const { first: begins, sport, setup, sides, skills } = plan;
    this.info = SPORTS_CATALOGUE[sport];
    this.referee = new Referee(this.info.scoring, setup.points, setup.sets, begins);
    const [first, second] = sides.map(({ chars }) => chars.map(rosterChar));
    this.match = makeSport(sport, this.hostOf(ground), [first, second]);
    for (const athlete of this.match.athletes) {
      athlete.human = sides[athlete.team].humans[athlete.slot] ?? -1;
      athlete.skill = skills[athlete.team];
    }
    this.view = new MatchView(this.match, lookOf(sport), ground.root, {
      ...ground,
      marker: () => sportsPrefs().marker,
    });
    this.serve();
    this.open();
  }

  /** True while the athletes stand still. */
  get held(): boolean {
    return this.freeze > 0;
  }

  /** True while the control hints are visible. */
  get hinting(): boolean {
    return this.hintT > 0 && !this.over;
  }

  /** True when a person serves next. */
  get awaitsServe(): boolean {
    const { state, server } = this.match;
    return !this.over && !this.held && state === "serve" && server !== null && server.human >= 0;
  }

  /** Takes over settings that the player has changed in the pause. */
  obey(sides: MatchPlan["sides"], skills: MatchPlan["skills"]): void {
    this.plan = { ...this.plan, sides, skills };
    for (const athlete of this.match.athletes) athlete.skill = skills[athlete.team];
    this.changes++;
  }

  /** Must be called in every frame of play. */
  tick(dt: number, inputs: PlayerInputs): void {
    this.waits.update(dt);
    if (this.over) return;
    this.hintT -= dt;
    if (this.freeze > 0) {
      this.freeze -= dt;
      // The ball rolls on, and the machines finish their movements.
      if (this.match.state === "dead") this.match.step(dt, HELD);
      inputs.spend();
      return;
    }
    this.steps.run(dt, () => {
      this.match.step(SPORTS_STEP, inputs.players);
      inputs.spend();
      return this.freeze <= 0;
    });
  }

  draw(dt: number, camera: Camera, yaw: number): void {
    this.view.update(dt, camera, yaw, this.steps.share);
  }

  /** Runs an action after this many seconds of the match. */
  after(seconds: number, action: () => void): void {
    this.waits.later(seconds * 1000, action);
  }

  dispose(): void {
    this.waits.clear();
    this.view.dispose();
  }

  /** Whether the match is decided, but not over yet. */
  get ending(): boolean {
    return this.last !== null && !this.over;
  }

  /** Gives the score of a tennis game as "30 – 15", "Iguais" or "Vantagem …". */
  tennisCall(): string {
    const call = this.referee.tennisCall();
    if (typeof call === "string") return call;
    if (call.ahead === null) return translate("Iguais");
    return translate("Vantagem {nome}", { nome: this.plan.sides[call.ahead].name });
  }

  /** Gives how often team 0 has done something. */
  mine(kind: CountKind): number {
    return this.stats.c[kind]?.[0] ?? 0;
  }

  // The start.

  private open(): void {
    this.game.sound("sp_whistle", "checkpoint");
    this.after(VERSUS.panel, () => {
      this.versus = false;
      this.changes++;
      this.countDown(3);
    });
  }

  private countDown(number: number): void {
    if (number === 0) {
      this.game.banner(translate("Já!"));
      this.game.sound("sp_vgo", "checkpoint");
      return;
    }
    this.game.banner(String(number));
    this.game.sound(`sp_v${number}`, "ui_move");
    this.after(VERSUS.count, () => this.countDown(number - 1));
  }

  private serve(keepFaults = false): void {
    const { match, referee } = this;
    const { serveTeam, serverIdx } = referee;
    match.serveSide = referee.serveSide;
    match.resetServe(serveTeam, serverIdx[serveTeam], keepFaults);
    match.settle();
    this.changes++;
  }

  // Reports of the rules.

  private hostOf({ origin, athleteH }: Ground): MatchHost {
    const { game } = this;
    const place = new Vector3();
    return {
      random: makeMulberryRng(Math.floor(Math.random() * 2 ** 32)),
      speed: ballSpeedFactor(),
      get autoHit() {
        return sportsPrefs().autoHit;
      },
      target: this.referee.target,
      athleteH,
      sfx: (name, fallback, options) => game.sound(name, fallback, options),
      burst: (x, y, z, colour, count) => game.burst(place.set(x, y, z).add(origin), colour, count),
      shake: (amount) => {
        if (sportsPrefs().shake) game.shake(amount);
      },
      point: (team, text, value) => this.onPoint(team, text, value),
      decide: (winner) => this.decide(winner, this.referee.close(winner, this.match.scoreCard!.totals())),
      count: (kind, team) => this.count(kind, team),
      say: (text, sub, vars) => {
        game.banner(translate(text, vars), sub, TEAM_COLOURS[this.match.lastTeam === 1 ? 1 : 0]);
        this.changes++;
      },
      waitThen: (seconds, action) => this.after(seconds, action),
    };
  }

  private onPoint(team: Team | -1, text: string, value = 1): void {
    if (this.over) return;
    this.changes++;
    if (team === -1) {
      this.fault(text);
      return;
    }
    const { match, referee, stats } = this;
    if (this.info.rally) stats.best = Math.max(stats.best, match.rally);
    this.soundPoint(team, text);
    for (const athlete of match.team(team)) if (athlete.dive === 0) athlete.play("fight");

    const ruling = this.last ?? referee.point(team, value);
    this.announce(team, text, ruling);
    if (ruling.ended === "match") {
      this.freeze = Number.POSITIVE_INFINITY;
      if (!this.last) this.decide(team, ruling);
      this.after(ruling.wait, () => this.finish(team));
      return;
    }
    this.freeze = ruling.wait;
    if (ruling.ended === "set") this.endSet(ruling.wait);
    this.after(ruling.wait, () => this.serve());
  }

  private decide(winner: Team, ruling: Ruling): void {
    this.last = ruling;
    this.game.decided(winner);
  }

  private fault(text: string): void {
    this.game.banner(translate(text));
    this.game.sound("sp_out", "checkpoint", { vol: 0.7 });
    this.freeze = FAULT_SECONDS;
    this.after(FAULT_SECONDS, () => this.serve(true));
  }

  private soundPoint(team: Team, text: string): void {
    const missed = text === "Fora!" || text.startsWith("Erro") || text.startsWith("Dupla");
    this.game.sound(missed ? "sp_out" : "sp_point", "checkpoint", { vol: 0.8 });
    if (this.plan.sides[team].humans.length > 0) {
      this.after(0.25, () => this.game.sound("sp_cheer", "checkpoint", { vol: 0.6 }));
    }
  }

  private announce(team: Team, text: string, { ended, looms, wait }: Ruling): void {
    const { referee, game, info } = this;
    const colour = TEAM_COLOURS[team];
    const closed = ended === "set" || ended === "match";
    const score = scoreText(closed ? referee.setLog.at(-1)! : referee.score);
    if (info.scoring === "bowling") game.banner(translate("Fim de jogo!"), score, colour);
    else if (info.scoring !== "tennis") game.banner(translate(text), score, colour);
    else if (ended === "rally") game.banner(translate(text), this.tennisCall(), colour);
    else game.banner(translate("Game!"), score, colour);

    if (!looms) return;
    const bySets = info.sets.length > 0;
    this.after(bySets ? wait : 1.2, () => game.toast(this.loomingText(looms), GOLD));
  }

  private loomingText(looms: "set" | "match"): string {
    if (this.info.scoring === "goals") {
      const { score, target } = this.referee;
      const decides = score.every((goals) => goals === target - 1);
      if (this.plan.sport === "dodgeball")
        return translate(decides ? "Rodada decisiva!" : "Falta uma rodada!");
      return translate(decides ? "Gol de ouro!" : "Falta um gol!");
    }
    return looms === "match" ? translate("Match point!") : setWord(this.plan.sport, "point");
  }

  /** Between two sets. */
  private endSet(wait: number): void {
    const { referee, game, info } = this;
    const tennis = info.scoring === "tennis";
    this.after(tennis ? 1.2 : wait / 2, () => {
      game.banner(setWord(this.plan.sport, "over", referee.setLog.length), scoreText(referee.sets));
      if (!tennis) {
        game.sound("sp_whistle", "checkpoint");
        referee.nextSet();
      }
      this.changes++;
    });
  }

  private count(kind: CountKind, team: Team): void {
    const { game, stats } = this;
    stats.c[kind] ??= [0, 0];
    stats.c[kind][team] += 1;
    const colour = TEAM_COLOURS[team];
    if (kind === "turkey") game.toast(translate("Peru! 3 strikes seguidos!"), GOLD);
    if (kind === "back") game.toast(translate("Voltou do cemitério!"), colour);
    if (kind === "burn") game.banner(translate("Queimado!"), "", colour);
    if (kind === "catch") game.banner(translate("Defendeu!"), "", colour);
    if (kind === "block") {
      game.banner(translate(this.plan.sport === "basket" ? "Toco!" : "Bloqueio!"), "", colour);
    }
  }

  private finish(winner: Team): void {
    this.over = true;
    this.freeze = 0;
    this.changes++;
    for (const athlete of this.match.team(winner)) athlete.play("fight");
    for (const athlete of this.match.team(otherTeam(winner))) athlete.play("idle");
    const won = this.plan.sides[winner].humans.length > 0;
    this.game.sound(won ? "sp_win" : "sp_lose", "checkpoint");
    this.game.finished();
    this.after(RESULT_SECONDS, () => this.game.showResult(winner));
  }
}

function scoreText([a, b]: Readonly<Pair>): string {
  return `${a} – ${b}`;
}
