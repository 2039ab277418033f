// Buying: where, when and what.
import { fullGun, type StrikeAgent } from "./agent";
import { STRIKE_GRENADE } from "./grenades";
import type { MatchRecord } from "./match-record";
import { type ShopItemId, STRIKE_SHOP } from "./weapons";

const ARMOUR = { colete: 25, colete_pesado: 50 } as const;

export function canBuy(match: MatchRecord, agent: StrikeAgent): boolean {
  const { arena, bombMode, phase } = match;
  return bombMode && phase === "buy" && agent.alive && arena.inZone(match.sideOf(agent), agent.pos);
}

/** Buys something. False when the agent lacks the money or has it already. */
export function buy(match: MatchRecord, agent: StrikeAgent, id: string): boolean {
  const item = STRIKE_SHOP.find((each) => each.id === id);
  if (!item || !canBuy(match, agent) || agent.money < item.price || !take(agent, item.id)) return false;
  agent.money -= item.price;
  match.fx.sound("rf_buy", agent.pos, 0.6, "crystal");
  return true;
}

function take(agent: StrikeAgent, id: ShopItemId): boolean {
  if (id === "colete" || id === "colete_pesado") {
    if (agent.armor >= ARMOUR[id]) return false;
    agent.armor = ARMOUR[id];
  } else if (id === "granada") {
    if (agent.nades >= STRIKE_GRENADE.max) return false;
    agent.nades++;
  } else {
    if (agent.primary?.id === id) return false;
    agent.primary = fullGun(id);
    agent.slot = 1;
  }
  return true;
}
