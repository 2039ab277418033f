// What a bot buys for its money.
import type { StrikeAgent } from "./agent";
import { STRIKE_ECONOMY } from "./economy";
import type { MatchRecord } from "./match-record";
import { buy as buyItem } from "./shop";

export function shopForBot(match: MatchRecord, agent: StrikeAgent): void {
  const { botRnd, halfRound, round } = match;
  const buy = (id: string) => buyItem(match, agent, id);
  const chance = (odds: number) => botRnd() < odds;
  const grenade = (odds: number) => {
    if (agent.money >= 300 && chance(odds)) buy("granada");
  };
  const armour = () => {
    if (agent.money >= 1000) buy("colete_pesado");
    else if (agent.money >= 400) buy("colete");
  };

  if (round === 1 || round === halfRound + 1) {
    if (chance(0.6)) buy("colete");
    grenade(0.5);
  } else if (agent.primary) {
    if (agent.armor < 50 && agent.money >= 1000) buy("colete_pesado");
    else if (agent.armor < 25 && agent.money >= 400) buy("colete");
    grenade(1);
  } else {
    if (agent.money >= 3900 || (agent.money >= 2900 && round > 3)) {
      buy(agent.money >= 5500 && chance(0.18) ? "sniper" : "rifle");
      armour();
    } else if (agent.money >= 2400 && chance(0.5)) {
      buy(chance(0.6) ? "smg" : "escopeta");
      if (agent.money >= 1000) buy("colete_pesado");
    } else if (agent.money >= STRIKE_ECONOMY.loss[0] + 400) {
      buy("colete");
    }
    grenade(0.6);
  }
}
