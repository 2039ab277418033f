// The line that tells the player what to do next.
import { translate } from "../../../texts/translate";
import type { StrikeAgent } from "../rules/agent";
import { DEFUSED_FROM } from "../rules/bomb";
import { distanceOf } from "../rules/distance";
import type { StrikeMatch } from "../rules/match";
import { canBuy } from "../rules/shop";
import { keyText } from "./key-text";

/** The line for players with a phone or a gamepad. */
export const needsKeys = (): string => translate("Para jogar é preciso teclado e mouse");

function beaten({ bombMode }: StrikeMatch, { respawnT }: StrikeAgent): string {
  return bombMode
    ? translate("Você foi abatido — espere a próxima rodada")
    : translate("Renascendo em {n}…", { n: Math.ceil(respawnT) });
}

/** Seconds after a round's beginning in which the line tells the goal of the player's side. */
const GOAL_SECONDS = 8;
const GOALS = {
  atk: "Plante a cheesebomb numa das letras do mapa ou derrube todos",
  def: "Não deixe plantar a cheesebomb nas letras do mapa",
} as const;

/** The line for this moment. `caught` is false while the mouse must first be captured by a click. */
export function hintFor(match: StrikeMatch, human: StrikeAgent, caught: boolean): string {
  const { arena, bomb, bombMode, cfg, phase, phaseT, winner } = match;
  const { alive, hasBomb, pos, side } = human;
  if (!caught) return translate("Clique para mirar (Esc solta o mouse)");
  if (phase === "buy" && canBuy(match, human)) return keyText("Fase de compra: B abre a loja");
  if (!alive) return winner === null ? beaten(match, human) : "";
  if (!bombMode || phase !== "live") return "";
  if (hasBomb && arena.siteAt(pos)) return keyText("Segure F para plantar a cheesebomb");
  if (side === "def" && bomb.state === "planted" && distanceOf(pos, bomb.pos) <= DEFUSED_FROM)
    return keyText("Segure F para desarmar");
  return phaseT > cfg.roundTime - GOAL_SECONDS ? translate(GOALS[side]) : "";
}
