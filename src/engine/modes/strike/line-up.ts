// Who plays in a match: the player first, then his friends, then the enemies, each with a name and a figure.
import { translate } from "../../texts/translate";
import { STRIKE_ROSTER, type StrikeSheet } from "./roster";
import { StrikeAgent } from "./rules/agent";
import { STRIKE_BOT_NAMES } from "./rules/bots";

function shuffled(names: readonly string[]): string[] {
  const pool = [...names];
  for (let i = pool.length - 1; i > 0; i--) {
    const j = Math.floor(Math.random() * (i + 1));
    [pool[i], pool[j]] = [pool[j], pool[i]];
  }
  return pool;
}

const sheetAt = (place: number) => STRIKE_ROSTER[place % STRIKE_ROSTER.length].sheet;

export function lineUp(size: number, sheet: StrikeSheet): StrikeAgent[] {
  const names = shuffled(STRIKE_BOT_NAMES);
  const agents = [new StrikeAgent(0, translate("Você"), 0, sheet, true)];
  const addBot = (team: 0 | 1, coat: string) => {
    const id = agents.length;
    agents.push(new StrikeAgent(id, translate(names[(id + 1) % names.length]), team, coat, false));
  };
  for (let k = 1; k < size; k++) addBot(0, sheetAt(3 * k + 1));
  for (let k = 0; k < size; k++) addBot(1, sheetAt(5 * k + 2));
  return agents;
}
