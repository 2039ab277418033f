// The card that tells how the match has ended.
import { html, type Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import { menuName } from "../../../ui/menu-name";
import { STRIKE_TEAM_COLOURS } from "../roster";
import type { StrikeAgent } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import { boardHtml } from "./scoreboard";

export function resultCard(match: StrikeMatch, human: StrikeAgent): Markup {
  const { score, tied, winner } = match;
  const won = winner === human.team;
  const [outcome, heading] = tied ? ["tie", "EMPATE!"] : won ? ["win", "VITÓRIA!"] : ["lose", "DERROTA"];
  const [ours, theirs] = STRIKE_TEAM_COLOURS;
  return html`
    <div class="k-panel rf-result ${outcome}">
      <h2>${translate(heading)}</h2>
      <p class="rf-final">
        <b style="color:${ours}">${score[human.team]}</b> × <b style="color:${theirs}">${score[1 - human.team]}</b>
      </p>
      <div class="k-list">${boardHtml(match, human)}</div>
      <footer>
        <button type="button" class="k-main" data-act="again">${translate("Revanche")}</button>
        <button type="button" data-act="lobby">${translate("Trocar modo/personagem")}</button>
        <button type="button" data-act="menu">${translate(menuName())}</button>
      </footer>
    </div>`;
}
