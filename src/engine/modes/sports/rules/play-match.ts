// Plays whole matches by the real rules without a picture, for tests and for measuring the balance.
import type { Rng } from "../../../core/random";
import { type AthleteInput, NO_INPUT } from "./athlete";
import { type BallSport, SPORTS_STEP } from "./ball-sport";
import { SPORTS_CATALOGUE, type SportId } from "./catalogue";
import type { CountKind, Pair, Team } from "./match-host";
import { Referee } from "./referee";
import { PLAIN_CHAR, type RosterChar } from "./roster";
import { silentHost } from "./silent-host";
import { teamSkills } from "./skill";
import { makeSport } from "./sports";

/** Plays in place of a person, with a team's first athlete. */
export interface MatchPilot {
  read(match: BallSport, dt: number): Readonly<AthleteInput>;
}

/** Makes a pilot. `player` is the number of the input record that he fills, which his athletes have in `human`. */
export type PilotMaker = (random: Rng, player: Team) => MatchPilot;

/** A match to play. */
export interface Trial {
  readonly sport: SportId;
  readonly seed: number;
  /** The pilots of team 0 and of team 1. Machines play for teams without one. */
  readonly pilots?: readonly [PilotMaker?, PilotMaker?];
  readonly skills?: Readonly<Pair>;
  readonly size?: number;
  readonly points?: number;
  readonly sets?: number;
  /** The team that serves or kicks off first. */
  readonly first?: Team;
  readonly chars?: Readonly<Pair<readonly RosterChar[]>>;
  /** The match is given up after this many of its seconds. */
  readonly limit?: number;
}

/** A point, goal or round, and how it was won. */
export interface PlayedPoint {
  readonly winner: Team;
  /** The team that had the ball at the beginning. */
  readonly served: Team;
  /** The seconds from the serve to the end of the point. */
  readonly seconds: number;
  readonly touches: number;
}

export interface PlayedMatch {
  /** The winner, or null when the match was given up. */
  readonly winner: Team | null;
  /** The length of the match with the pauses between points. */
  readonly seconds: number;
  readonly counts: Partial<Record<CountKind, Pair>>;
  /** How often points have ended with each text. */
  readonly texts: Record<string, number>;
  readonly points: readonly PlayedPoint[];
  readonly referee: Referee;
  readonly match: BallSport;
}

interface Wait {
  left: number;
  readonly action: () => void;
}

const VERSUS_SECONDS = 3.2;
const FAULT_SECONDS = 1.2;

export function playMatch(trial: Trial): PlayedMatch {
  const { sport, seed, limit = 1800, skills = teamSkills("medium", "machine") } = trial;
  const def = SPORTS_CATALOGUE[sport];
  const size = trial.size ?? def.sizes[0];
  const referee = new Referee(def.scoring, trial.points ?? def.pointsDef, trial.sets, trial.first);
  const counts: PlayedMatch["counts"] = {};
  const texts: Record<string, number> = {};
  const points: PlayedPoint[] = [];
  const waits = new Set<Wait>();
  let pending: { team: Team | -1; value: number } | null = null;

  const host = silentHost(seed, {
    target: referee.target,
    waitThen: (left, action) => waits.add({ left, action }),
    count(kind, team) {
      counts[kind] ??= [0, 0];
      counts[kind][team] += 1;
    },
    point(team, text, value = 1) {
      texts[text] = (texts[text] ?? 0) + 1;
      if (team !== -1) {
        points.push({ winner: team, served: referee.serveTeam, seconds: played, touches: match.rally });
      }
      pending = { team, value };
    },
  });
  const side = (team: Team) => Array.from({ length: size }, (_, i) => trial.chars?.[team][i] ?? PLAIN_CHAR);
  const match: BallSport = makeSport(sport, host, [side(0), side(1)]);
  for (const athlete of match.athletes) athlete.skill = skills[athlete.team];
  const pilots = (trial.pilots ?? []).map((make, player) => make?.(host.random, player as Team));
  pilots.forEach((pilot, player) => {
    if (pilot) match.team(player as Team)[0].human = player;
  });
  match.resetServe(referee.serveTeam, 0);

  let seconds = VERSUS_SECONDS;
  let played = 0;
  let winner: Team | null = null;
  const inputs = [NO_INPUT, NO_INPUT];
  while (seconds < limit && winner === null) {
    pilots.forEach((pilot, player) => {
      if (pilot) inputs[player] = pilot.read(match, SPORTS_STEP);
    });
    match.step(SPORTS_STEP, inputs);
    seconds += SPORTS_STEP;
    played += SPORTS_STEP;
    runWaits(waits);
    const scored = pending as { team: Team | -1; value: number } | null;
    if (!scored) continue;
    pending = null;
    played = 0;
    const { team, value } = scored;
    if (team < 0) {
      seconds += FAULT_SECONDS;
    } else {
      const card = match.scoreCard;
      const ruling = card ? referee.close(team as Team, card.totals()) : referee.point(team as Team, value);
      seconds += ruling.wait;
      if (ruling.ended === "match") winner = team as Team;
      if (ruling.ended === "set" && def.scoring !== "tennis") referee.nextSet();
    }
    match.serveSide = referee.serveSide;
    if (winner === null) match.resetServe(referee.serveTeam, referee.serverIdx[referee.serveTeam], team < 0);
  }
  return { winner, seconds, counts, texts, points, referee, match };
}

function runWaits(waits: Set<Wait>): void {
  for (const wait of [...waits]) {
    wait.left -= SPORTS_STEP;
    if (wait.left <= 0 && waits.delete(wait)) wait.action();
  }
}
