// The content of all cards. The `data-act` of a button tells what it does.

import { html, type Markup } from "../../../core/markup";
import { RIGHT } from "../../../core/signs";
import { grouped, starRow } from "../../../kit/cards/pieces";
import { colon, translate } from "../../../texts/translate";
import type { BubbleBoard } from "../rules/board";
import { BOSS_EVERY, worldNumber } from "../rules/levels";
import { type BubbleSave, starsInWorld } from "../rules/save";
import { BUBBLE_PICTURES, bossPicture } from "../view/pictures";
import { goalLine, goalsLeft } from "./goals";

function mainButton(act: string, label: string): Markup {
  return html`<button type="button" class="k-main bb-go" data-act="${act}">${translate(label)}</button>`;
}

function link(act: string, label: string): Markup {
  return html`<button type="button" class="k-link bb-link" data-act="${act}">${translate(label)}</button>`;
}

function adButton(act: string, label: string, classes = ""): Markup {
  return html`
    <button type="button" class="k-gift bb-ad ${classes}" data-act="${act}">
      <span>${RIGHT} ${label}<small>${translate("assista a um anúncio")}</small></span>
    </button>`;
}

/** The panel of a card. On a phone held sideways, its text and its buttons stand side by side. */
function panel(heading: string, words: Markup, buttons: Markup, classes = ""): Markup {
  return html`
    <div class="k-panel bb-panel ${classes}">
      <h2>${heading}</h2>
      <div class="bb-words">${words}</div>
      <div class="bb-acts">${buttons}</div>
    </div>`;
}

export function introCard(board: BubbleBoard, boost: boolean): Markup {
  const { n, boss, tip } = board.spec;
  const words = html`
    <h3>${translate(boss ? "CHEFE" : "Desafio")}</h3>
    <ul class="bb-goallist">${board.goals.map(goalLine)}</ul>
    <p class="k-line">
      ${translate("{n} tiros", { n: board.shots })}&nbsp;· ${translate("o teto desce a cada {n} erros", { n: board.dropEvery })}
    </p>
    ${tip && html`<p class="bb-tip">${translate(tip)}</p>`}`;
  const buttons = html`
    ${mainButton("go", "JOGAR")}
    ${boost && adButton("boost", translate("Começar com bomba e arco-íris"))}
    ${link("map", "Mapa")}`;
  return panel(translate("Fase {n}", { n }), words, buttons, boss ? "boss" : "");
}

/** Offers more shots for watching an ad. */
export function offerCard(board: BubbleBoard, shots: number): Markup {
  const words = html`<h3>${translate("Falta:")}</h3>${goalsLeft(board)}`;
  const label = translate("+{n} tiros", { n: shots });
  return panel(
    translate("Quase!"),
    words,
    html`${adButton("shots", label, "big")}${link("giveup", "Desistir")}`,
  );
}

function fact(label: string, value: string): Markup {
  return html`<p class="k-line">${translate(label)}${colon()}<b>${value}</b></p>`;
}

/** The card of a won level. A boss's level ends a world, so its card also tells how many of the world's stars are
 * still to be won. */
export function wonCard(board: BubbleBoard, stars: number, save: Readonly<BubbleSave>): Markup {
  const { boss, n } = board.spec;
  const words = html`
    ${boss && html`<img src="${BUBBLE_PICTURES.url(bossPicture(n))}" alt="" class="bb-boss" />`}
    ${starRow(stars)}
    ${fact("Pontos", grouped(board.score))}${fact("Ratinhos libertados", String(board.freed))}
    ${boss && fact("Estrelas neste mundo", `${starsInWorld(save, n)}/${3 * BOSS_EVERY}`)}`;
  const buttons = html`
    ${mainButton("next", "Próxima fase")}
    <div class="bb-links">${link("again", "Jogar de novo")}${link("map", "Mapa")}</div>`;
  const heading = boss
    ? translate("Mundo {n} completo!", { n: worldNumber(n) })
    : translate("Fase completa!");
  return panel(heading, words, buttons, "win");
}

export function lostCard(board: BubbleBoard): Markup {
  const heading = board.shots <= 0 ? "Acabaram os tiros!" : "As bolhas chegaram!";
  const words = html`
    <p class="k-line">${translate("Tente outra vez, você consegue!")}</p>
    ${goalsLeft(board)}`;
  return panel(
    translate(heading),
    words,
    html`${mainButton("retry", "Tentar de novo")}${link("map", "Mapa")}`,
    "lose",
  );
}
