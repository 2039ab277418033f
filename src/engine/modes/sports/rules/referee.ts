// Keeps the score. There is one way of counting for each kind of scoring.
import type { Scoring } from "./catalogue";
import { otherTeam, type Pair, type Team } from "./match-host";

export interface Ruling {
  /** The largest thing that this point has ended. The last point of a match also ends a set. */
  readonly ended: "rally" | "game" | "set" | "match";
  /** Seconds until the next serve, or until the results. */
  readonly wait: number;
  /** What the next point could end, or null. */
  readonly looms: "set" | "match" | null;
}

const TENNIS_CALLS = ["0", "15", "30", "40"] as const;
/** The most points that one shot can bring. A team that is this near to its target could win with the next shot. */
const SHOT_WORTH = { goals: 1, basket: 3 };

export class Referee {
  /** The points, goals or pins of both teams. In tennis, it is the games of the set. */
  score: Pair = [0, 0];
  readonly sets: Pair = [0, 0];
  /** The scores of all finished sets. Sports without sets have only the final score. */
  readonly setLog: Pair[] = [];
  /** The number of the set to which `score` belongs. */
  setNo = 1;
  /** The points of the running tennis game. */
  tp: Pair = [0, 0];
  serveTeam: Team;
  /** How often each team has begun to serve. The athletes of a team take turns by it. */
  readonly serverIdx: Pair = [0, 0];

  /** A match goes to the winner of most of `sets` sets. `firstServe` is the team that begins the running set. */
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

  /** The half of the court from which the server serves. It is the first one at an even score. */
  get serveSide(): 1 | -1 {
    const played = this.scoring === "tennis" ? this.tp[0] + this.tp[1] : this.score[this.serveTeam];
    return played % 2 === 0 ? 1 : -1;
  }

  /** Counts a point, and tells what it has ended. */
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

  /** Ends a match of a sport that keeps its own score. */
  close(winner: Team, totals: Pair): Ruling {
    this.score = totals;
    this.endSet(winner);
    return { ended: "match", wait: 1.8, looms: null };
  }

  /** Begins the next set. In tennis, this happens by itself. */
  nextSet(): void {
    this.score = [0, 0];
    this.setNo++;
    this.firstServe = otherTeam(this.firstServe);
    this.serveTeam = this.firstServe;
  }

  /** Gives the score of a tennis game as "30 – 15". Once both have 40, it gives the team that is ahead, or null at
   * deuce. */
  tennisCall(): string | { readonly ahead: Team | null } {
    const [a, b] = this.tp;
    if (a >= 3 && b >= 3) return { ahead: a === b ? null : a > b ? 0 : 1 };
    return `${TENNIS_CALLS[Math.min(3, a)]} – ${TENNIS_CALLS[Math.min(3, b)]}`;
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
    this.setNo++;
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

  /** Gives the team that serves. Both serve twice in turn, and only once as soon as both are one point from the
   * set. */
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

  /** Counts the set. Gives true when the match is over. */
  private endSet(team: Team): boolean {
    this.sets[team] += 1;
    this.setLog.push([...this.score]);
    return this.sets[team] >= this.setsToWin;
  }
}
