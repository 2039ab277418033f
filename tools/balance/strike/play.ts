// One match between bots in the cheese market, by the real rules.
import { makeMulberryRng } from "../../../src/engine/core/random";
import { componentDefaults } from "../../../src/engine/level/components";
import type { LevelDef } from "../../../src/engine/level/level-def";
import { StrikeAgent, type StrikeCommand } from "../../../src/engine/modes/strike/rules/agent";
import { StrikeArena } from "../../../src/engine/modes/strike/rules/arena";
import type { Difficulty } from "../../../src/engine/modes/strike/rules/bot-brain";
import { StrikeBot } from "../../../src/engine/modes/strike/rules/bots";
import { StrikeMatch } from "../../../src/engine/modes/strike/rules/match";
import { STRIKE_MODES, type StrikeFx } from "../../../src/engine/modes/strike/rules/match-record";
import { World } from "../../../src/engine/world/world";
import { readJsonFile } from "../../lib/read-json.mjs";
import { Person } from "./person";

const CONFIG = componentDefaults("strike");
const STEP = 1 / 60;
const LONGEST = 3600;

export interface Round {
  readonly attackersWon: boolean;
  readonly planted: boolean;
  /** Seconds since the time for buying ended. */
  readonly seconds: number;
  readonly reason: string;
}

export interface MatchReport {
  readonly rounds: readonly Round[];
  readonly ended: boolean;
  /** The time that each step took, in milliseconds. */
  readonly steps: readonly number[];
  /** Enemies beaten by the first agent of the first team, and below, whether that team won. */
  readonly kills: number;
  readonly deaths: number;
  readonly won: boolean;
}

const file = new URL("../../../games/playground/levels/cheese-market.json", import.meta.url);
const level = readJsonFile(file) as LevelDef;

/** Plays a match. With a person, he is in the first team, and the report tells his result. */
export function play(
  mode: keyof typeof STRIKE_MODES,
  difficulty: Difficulty,
  seed: number,
  withPerson = false,
): MatchReport {
  const arena = new StrikeArena(new World(level), level.entities ?? []);
  const rounds: Round[] = [];
  let liveSince = 0;
  const silent = () => {};
  const fx: StrikeFx = {
    shot: (shooter, from) => bots.hear(from, shooter),
    hurt: silent,
    kill: silent,
    broke: silent,
    sound: (key) => {
      if (key === "rf_go") liveSince = match.time;
    },
    explode: silent,
    message: silent,
    roundEnd(team, reason) {
      const attackersWon = match.sides[team] === "atk";
      rounds.push({ attackersWon, planted: match.planted, seconds: match.time - liveSince, reason });
    },
    matchEnd: silent,
    nade: silent,
  };
  const match = new StrikeMatch({ ...CONFIG, mode }, arena, fx, seed);
  const { size } = STRIKE_MODES[mode];
  for (let id = 0; id < 2 * size; id++) {
    match.agents.push(new StrikeAgent(id, `${id}`, id < size ? 0 : 1, "rato", false));
  }
  const bots = new StrikeBot(match, difficulty);
  const commands = new Map<StrikeAgent, StrikeCommand>();
  const steps: number[] = [];
  const person = withPerson ? new Person(match, match.agents[0], makeMulberryRng(seed)) : null;
  match.start();
  while (match.phase !== "end" && match.time < LONGEST) {
    const begun = performance.now();
    for (const agent of match.agents) commands.set(agent, bots.think(agent, STEP));
    person?.act(commands.get(person.agent)!, STEP);
    match.step(STEP, commands);
    steps.push(performance.now() - begun);
  }
  const { deaths, kills } = match.agents[0];
  return { rounds, ended: match.phase === "end", steps, kills, deaths, won: match.winner === 0 };
}
