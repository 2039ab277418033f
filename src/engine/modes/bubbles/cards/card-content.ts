// What stands on each card. The buttons' `data-act` says what they do.
import { html, type Markup } from "../../../core/markup";
import { grouped, starRow } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import type { BubbleBoard } from "../rules/board";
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
      <span>▶ ${label}<small>${translate("assista a um anúncio")}</small></span>
    </button>`;
}

export function introCard(board: BubbleBoard, boost: boolean): Markup {
  const { n, boss, tip } = board.spec;
  return html`
    <div class="k-panel bb-panel ${boss && "boss"}">
      <h2>${translate("Fase {n}", { n })}</h2>
      <h3>${translate(boss ? "CHEFE" : "Desafio")}</h3>
      <ul class="bb-goallist">${board.goals.map(goalLine)}</ul>
      <p class="k-line">
        <span>${translate("{n} tiros", { n: board.shots })} ·</span>
        <span>${translate("o teto desce a cada {n} erros", { n: board.dropEvery })}</span>
      </p>
      ${tip && html`<p class="bb-tip">${translate(tip)}</p>`}
      ${mainButton("go", "JOGAR")}
      ${boost && adButton("boost", translate("Começar com bomba e arco-íris"))}
      ${link("map", "Mapa")}
    </div>`;
}

export function offerCard(board: BubbleBoard, shots: number): Markup {
  return html`
    <div class="k-panel bb-panel">
      <h2>${translate("Quase!")}</h2>
      <h3>${translate("Falta:")}</h3>
      ${goalsLeft(board)}
      ${adButton("shots", translate("+{n} tiros", { n: shots }), "big k-main")}
      ${link("giveup", "Desistir")}
    </div>`;
}

function fact(label: string, value: string): Markup {
  return html`<p class="k-line">${translate(label)}: <b>${value}</b></p>`;
}

export function wonCard(board: BubbleBoard, stars: number): Markup {
  return html`
    <div class="k-panel bb-panel win">
      <h2>${translate("Fase completa!")}</h2>
      ${starRow(stars)}
      <div class="bb-facts">
        ${fact("Pontos", grouped(board.score))}${fact("Ratinhos libertados", String(board.freed))}
      </div>
      ${mainButton("next", "Próxima fase")}${link("again", "Jogar de novo")}${link("map", "Mapa")}
    </div>`;
}

export function lostCard(board: BubbleBoard): Markup {
  return html`
    <div class="k-panel bb-panel lose">
      <h2>${translate(board.shots <= 0 ? "Acabaram os tiros!" : "As bolhas chegaram!")}</h2>
      <p class="k-line">${translate("Tente outra vez, você consegue!")}</p>
      ${goalsLeft(board)}
      ${mainButton("retry", "Tentar de novo")}${link("map", "Mapa")}
    </div>`;
}
