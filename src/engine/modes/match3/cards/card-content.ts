// The content of all cards. The `data-act` of a button tells what it does.

import { html, type Markup } from "../../../core/markup";
import { RIGHT } from "../../../core/signs";
import { translate } from "../../../texts/translate";
import type { Match3Board } from "../rules/board";
import { goalIcon, goalLine, goalText } from "./goals";

export interface IntroCard {
  /** The level's number in the campaign, or 0 outside it. */
  readonly level: number;
  readonly name: string;
  readonly tip: string;
  /** True when the player can watch an ad for two specials. */
  readonly canBoost: boolean;
}

function adButton(act: string, label: string): Markup {
  return html`
    <button type="button" class="m3-ad" data-act="${act}">
      <span>${RIGHT} ${label}</span><small>${translate("assista a um anúncio")}</small>
    </button>`;
}

/** The panel of a card. On a phone held sideways, its text and its buttons stand side by side. */
function panel(heading: string, words: Markup, acts: Markup): Markup {
  return html`
    <div class="k-panel m3-panel">
      <h2>${heading}</h2>
      <div class="m3-words">${words}</div>
      <div class="m3-acts">${acts}</div>
    </div>`;
}

export function introCard(board: Match3Board, animals: readonly string[], intro: IntroCard): Markup {
  const { level, name, tip, canBoost } = intro;
  const words = html`
    ${level > 0 && name && html`<h3>${translate(name)}</h3>`}
    <ul class="m3-goallist">${board.goals.map((goal) => goalLine(board, goal, animals))}</ul>
    <p class="m3-movesline">${translate("{n} jogadas", { n: board.moves })}</p>`;
  const acts = html`
    ${tip && html`<p class="m3-tip">${translate(tip)}</p>`}
    <button type="button" class="k-main m3-go" data-act="go">${translate("Jogar!")}</button>
    ${canBoost && adButton("boost", translate("Começar com 2 especiais"))}`;
  return panel(level > 0 ? translate("Fase {n}", { n: level }) : translate(name), words, acts);
}

/** Offers more moves for watching an ad. */
export function offerCard(board: Match3Board, animals: readonly string[], moves: number): Markup {
  const missing = board.goals.filter(({ got, n }) => got < n);
  const chips = missing.map(
    (goal) => html`<li>${goalIcon(goal, animals)}<span>${goalText(goal)}</span></li>`,
  );
  const words = html`
    <h3>${translate("Falta:")}</h3>
    <ul class="m3-goallist m3-missing">${chips}</ul>`;
  const acts = html`
    ${adButton("moves", translate("+{n} jogadas", { n: moves }))}
    <button type="button" class="k-link m3-giveup" data-act="giveUp">${translate("Desistir")}</button>`;
  return panel(translate("Acabaram as jogadas!"), words, acts);
}

/** A card that only tells something. It has no buttons. */
export function bannerCard(title: string, below: string | Markup | false): Markup {
  return html`<div class="m3-banner-in"><h2>${title}</h2>${below && html`<div>${below}</div>`}</div>`;
}
