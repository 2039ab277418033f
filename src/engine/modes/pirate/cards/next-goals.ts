// Reasons to play once more: what the run has nearly reached, and what its coins can buy.
import { html, type Markup } from "../../../core/markup";
import { formatMinSec } from "../../../core/time-text";
import { grouped, icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { firstBossAt } from "../rules/boss-times";
import { PIRATE_UPGRADES, UPGRADE_KEYS, upgradePrice } from "../rules/catalogue";
import { nextBossName, winPurse } from "../rules/formulas";
import type { RunResult } from "../rules/run";
import { hasAllUpgrades } from "../rules/shop";
import type { PirateRun } from "../rules/state";

export const ALL_UPGRADES = () => translate("Seu navio tem todas as melhorias!");

/** Seconds that a run may lack to the record for the card to mention it. */
const NEAR_RECORD = 15;

/** One line about the run on the open sea, and one about the shop. */
export function nextGoals(run: PirateRun, result: RunResult & { won: boolean }): Markup[] {
  const shop = hasAllUpgrades(run.save) ? goal("⚓", ALL_UPGRADES()) : shopGoal(run);
  return run.survivor ? [voyageGoal(run, result), shop] : [shop];
}

function voyageGoal(run: PirateRun, { value, record, won }: RunResult & { won: boolean }): Markup {
  const { boss, config, save } = run;
  if (!won && boss && boss.hp > 0 && boss.hp < boss.maxHp) {
    const left = Math.ceil((100 * boss.hp) / boss.maxHp);
    const nome = translate(run.bossName);
    return goal("☠", translate("{nome} escapou com {n}% do casco!", { nome, n: left }));
  }
  const nextBoss = translate(nextBossName(save));
  // After a win the best time can't get any longer, so another goal is named.
  if (won || save.bestTime >= config.survivalGoal) {
    if (hasAllUpgrades(save)) {
      const facts = { n: save.wins, nome: nextBoss };
      return goal("🏆", translate("Vitórias: {n} · próximo desafio: {nome}", facts));
    }
    const moedas = grouped(winPurse(save.wins));
    return goal("🏆", translate("Vitórias: {n} · a próxima paga {moedas} moedas", { n: save.wins, moedas }));
  }
  const missing = save.bestTime + 1 - value;
  if (!record && missing > 0 && missing <= NEAR_RECORD) {
    return goal("⏱", translate("Só mais {n} s para um novo recorde!", { n: missing }));
  }
  const comesAt = Math.ceil(firstBossAt(run));
  // The clock runs on while the ship sinks, so it can pass his time although he never came.
  if (run.plan.bosses > 0 || value >= comesAt) {
    return goal("☠", translate("Próximo desafio: {nome}", { nome: nextBoss }));
  }
  const tempo = formatMinSec(comesAt);
  return goal("☠", translate("Aguente até {tempo}: {nome} espera por você!", { tempo, nome: nextBoss }));
}

/** The first item that this run's coins have made affordable. Otherwise the first item that the player can pay, or else
 * the cheapest one. The shop lists what helps most in a fight first. */
function shopGoal({ runCoins, save }: PirateRun): Markup {
  const offers = UPGRADE_KEYS.filter((key) => save.up[key] < PIRATE_UPGRADES[key].max).map((key) => ({
    ...PIRATE_UPGRADES[key],
    missing: upgradePrice(key, save.up[key]) - save.coins,
  }));
  const offer =
    offers.find(({ missing }) => missing <= 0 && missing + runCoins > 0) ??
    offers.find(({ missing }) => missing <= 0) ??
    offers.toSorted((a, b) => a.missing - b.missing)[0];
  const { icon: emoji, missing } = offer;
  const nome = translate(offer.name);
  if (missing <= 0) return goal(emoji, translate("Já dá para comprar: {nome}", { nome }));
  return goal(emoji, translate("{nome}: só mais {n} {n|moeda|moedas}", { nome, n: missing }));
}

function goal(emoji: string, text: string): Markup {
  return html`${icon(emoji)} <span>${text}</span>`;
}
