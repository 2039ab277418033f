// Keeps the score that a sport reports, each by its kind of scoring.
import type { Scoring } from "./catalogue";
import { otherTeam, type Pair, type Team } from "./match-host";

export interface Ruling {
  /** What this point has ended. The last point of a match also ends a set, and that isn't told. */
  readonly ended: "rally" | "game" | "set" | "match";
  /** Seconds until the next serve, or until the results. */
  readonly wait: number;
  /** What the next point may end. */
  readonly looms: "set" | "match" | null;
}

const CALLS = ["0", "15", "30", "40"] as const;
/** What one shot may be worth: so near to the target the next one may end the match. */
const SHOT_WORTH = { goals: 1, basket: 3 };

export class Referee {
  /** Points, games, goals or pins. */
  score: Pair = [0, 0];
  readonly sets: Pair = [0, 0];
  /** The finished sets; for sports without sets the final score. */
  readonly setLog: Pair[] = [];
  /** Points of the running tennis game. */
  tp: Pair = [0, 0];
  serveTeam: Team;
  /** How often a team has taken the serve: its athletes take turns. */
  readonly serverIdx: Pair = [0, 0];

  /** Best of so many sets. `firstServe` is who begins the running set. */
  constructor(
    readonly scoring: Scoring,
    readonly target: number,
    sets = 1,
    private firstServe: Team = 0,
  ) {
    this.serveTeam = firstServe;
    this.setsToWin = Math.ceil(sets / 2);
  }

  readonly setsToWin: number;

  /** The half of the court to serve from: the first at an even score. */
  get serveSide(): 1 | -1 {
    const played = this.scoring === "tennis" ? this.tp[0] + this.tp[1] : this.score[this.serveTeam];
    return played % 2 === 0 ? 1 : -1;
  }

  point(team: Team, value = 1): Ruling {
    switch (this.scoring) {
      case "goals":
      case "basket":
        return this.shot(team, value, SHOT_WORTH[this.scoring]);
      case "tennis":
        return this.tennisPoint(team);
      case "rally":
      case "pingpong":
        return this.rallyPoint(team);
      case "bowling":
        throw new Error("Bowling keeps its own score");
    }
  }

  /** A sport that keeps its own score is over. */
  close(winner: Team, totals: Pair): Ruling {
    this.score = totals;
    this.endSet(winner);
    return { ended: "match", wait: 1.8, looms: null };
  }

  /** Begins the next set. Tennis does that by itself. */
  nextSet(): void {
    this.score = [0, 0];
    this.firstServe = otherTeam(this.firstServe);
    this.serveTeam = this.firstServe;
  }

  /** "30 – 15"; from 40 all on the name of whoever leads, or null when nobody does. */
  tennisCall(): string | { readonly ahead: Team | null } {
    const [a, b] = this.tp;
    if (a >= 3 && b >= 3) return { ahead: a === b ? null : a > b ? 0 : 1 };
    return `${CALLS[Math.min(3, a)]} – ${CALLS[Math.min(3, b)]}`;
  }

  private shot(team: Team, value: number, worth: number): Ruling {
    this.score[team] += value;
    this.serveTeam = otherTeam(team);
    if (this.score[team] >= this.target) {
      this.endSet(team);
      return { ended: "match", wait: 1.6, looms: null };
    }
    return { ended: "rally", wait: 2.2, looms: this.target - this.score[team] <= worth ? "match" : null };
  }

  private tennisPoint(team: Team): Ruling {
    const other = otherTeam(team);
    this.tp[team] += 1;
    if (this.tp[team] < 4 || this.tp[team] - this.tp[other] < 2) {
      return { ended: "rally", wait: 1.6, looms: null };
    }
    this.tp = [0, 0];
    this.score[team] += 1;
    this.serveTeam = otherTeam(this.serveTeam);
    const games = this.score[team];
    if (games < this.target || (games - this.score[other] < 2 && games === this.target)) {
      return { ended: "game", wait: 2.4, looms: null };
    }
    if (this.endSet(team)) return { ended: "match", wait: 1.4, looms: null };
    this.score = [0, 0];
    return { ended: "set", wait: 2.4, looms: null };
  }

  private rallyPoint(team: Team): Ruling {
    const { score, target } = this;
    score[team] += 1;
    if (score[team] >= target && score[team] - score[otherTeam(team)] >= 2) {
      return this.endSet(team)
        ? { ended: "match", wait: 1.4, looms: null }
        : { ended: "set", wait: 2.6, looms: null };
    }
    if (this.scoring === "pingpong") this.serveTeam = this.pingpongServer();
    else if (team !== this.serveTeam) {
      this.serveTeam = team;
      this.serverIdx[team] += 1;
    }
    return { ended: "rally", wait: 1.5, looms: this.setPoint() };
  }

  /** Two serves each, and one each once both are a point from the set. */
  private pingpongServer(): Team {
    const [a, b] = this.score;
    const close = Math.min(a, b) >= this.target - 1;
    const changes = close ? a + b : Math.floor((a + b) / 2);
    return ((this.firstServe + changes) % 2) as Team;
  }

  private setPoint(): Ruling["looms"] {
    const [a, b] = this.score;
    if (a === b || Math.max(a, b) < this.target - 1) return null;
    return this.sets[a > b ? 0 : 1] + 1 >= this.setsToWin ? "match" : "set";
  }

  /** Answers whether the match is over. */
  private endSet(team: Team): boolean {
    this.sets[team] += 1;
    this.setLog.push([...this.score]);
    return this.sets[team] >= this.setsToWin;
  }
}
