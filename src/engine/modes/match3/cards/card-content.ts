// What stands on each card. The buttons' `data-act` says what they do.
import { html, type Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import type { Match3Board } from "../rules/board";
import { goalIcon, goalLine, goalText } from "./goals";

export interface IntroCard {
  /** 0 outside the campaign. */
  readonly level: number;
  readonly name: string;
  readonly tip: string;
  /** A rewarded ad is ready. */
  readonly canBoost: boolean;
}

function adButton(act: string, label: string): Markup {
  return html`
    <button type="button" class="m3-ad" data-act="${act}">
      <span>▶ ${label}</span><small>${translate("assista a um anúncio")}</small>
    </button>`;
}

export function introCard(board: Match3Board, animals: readonly string[], intro: IntroCard): Markup {
  const { level, name, tip, canBoost } = intro;
  return html`
    <div class="k-panel m3-panel">
      <h2>${level > 0 ? translate("Fase {n}", { n: level }) : translate(name)}</h2>
      ${level > 0 && name && html`<h3>${translate(name)}</h3>`}
      <ul class="m3-goallist">${board.goals.map((goal) => goalLine(goal, animals))}</ul>
      <p class="m3-movesline">${translate("{n} jogadas", { n: board.moves })}</p>
      ${tip && html`<p class="m3-tip">${translate(tip)}</p>`}
      <button type="button" class="k-main m3-go" data-act="go">${translate("Jogar!")}</button>
      ${canBoost && adButton("boost", translate("Começar com 2 especiais"))}
    </div>`;
}

export function offerCard(board: Match3Board, animals: readonly string[], moves: number): Markup {
  const missing = board.goals.filter(({ got, n }) => got < n);
  const chips = missing.map(
    (goal) => html`<li>${goalIcon(goal, animals)}<span>${goalText(goal)}</span></li>`,
  );
  return html`
    <div class="k-panel m3-panel">
      <h2>${translate("Acabaram as jogadas!")}</h2>
      <h3>${translate("Falta:")}</h3>
      <ul class="m3-goallist m3-missing">${chips}</ul>
      ${adButton("moves", translate("+{n} jogadas", { n: moves }))}
      <button type="button" class="k-link m3-giveup" data-act="giveUp">${translate("Desistir")}</button>
    </div>`;
}

export function bannerCard(title: string, below: string | Markup): Markup {
  return html`<div class="m3-banner-in"><h2>${title}</h2>${below && html`<div>${below}</div>`}</div>`;
}
