// The cards of checkers as functions of what they show.
import { html, type Markup } from "../../../core/markup";
import { cardHtml, type SegOption, segHtml } from "../../../kit/board/board-cards";
import { boardSheetIconHtml } from "../../../kit/board/board-sheets";
import { translate } from "../../../texts/translate";
import { cardButton, labelled, leaveButtons } from "../board-markup";
import { levelOptions } from "../game-settings";
import { formatDuration } from "../times";
import type { CheckersSettings } from "./checkers-settings";

/** The figure of an army's man or king. */
export function checkersSheet(side: number, king = false): string {
  return `${king ? "dama" : "peao"}_${side > 0 ? "claro" : "escuro"}`;
}

export function teamName(side: number): string {
  return translate(side > 0 ? "Ratos Brancos" : "Ratos Pretos");
}

export function setupCard(set: CheckersSettings): Markup {
  const picker = (name: keyof CheckersSettings, label: string, options: readonly SegOption[], only = "") =>
    html`<div class="chess-field ${only}"><small>${translate(label)}</small>${segHtml(name, set[name], options)}</div>`;
  const team = (side: 1 | -1): SegOption => [
    side,
    html`${boardSheetIconHtml(checkersSheet(side), 22)}<span>${teamName(side)}</span>`,
  ];
  const name = (
    field: "nameLight" | "nameDark",
    label: string,
    side: number,
  ) => html`<label class="chess-field">
    <small>${translate(label)}</small>
    <input data-in="${field}" maxlength="16" value="${set[field]}" placeholder="${teamName(side)}" autocomplete="off"></label>`;
  return cardHtml(
    labelled("⛀", "Damas"),
    html`<div class="chess-fields">
        <p class="bg-sub forced-only">${translate(
          "Regra brasileira: captura obrigatória pela maioria, dama voadora, a pedra captura para trás.",
        )}</p>
        <p class="bg-sub free-only">${translate("Regra brasileira: dama voadora, a pedra captura para trás.")}</p>
        ${picker("mode", "Modo", [
          ["2p", labelled("👥", "2 jogadores")],
          ["ai", labelled("🤖", "Contra a máquina")],
        ])}
        ${picker("level", "Dificuldade", levelOptions(), "ai-only")}
        ${picker("team", "Seu time", [team(1), team(-1), [0, labelled("🎲", "Sorteio")]], "ai-only")}
        <div class="p2-only chess-row chess-names">
          ${name("nameLight", "Nome (brancos)", 1)}${name("nameDark", "Nome (pretos)", -1)}
        </div>
        ${picker("forced", "Captura obrigatória", [
          [true, translate("Sim (oficial)")],
          [false, translate("Não (livre)")],
        ])}
      </div>
      <div class="chess-acts">${cardButton("start", "▶", "Começar", "primary k-main")}${leaveButtons()}</div>`,
    "chess-setup-card",
  );
}

export interface CheckersResult {
  readonly winner: number;
  readonly name: string;
  readonly reason: string;
  readonly seconds: number;
  readonly plies: number;
  readonly left: readonly [light: number, dark: number];
}

export function resultCard({ winner, name, reason, seconds, plies, left }: CheckersResult): Markup {
  const kings = winner === 0 ? [1, -1] : [winner];
  const figure = (label: string, value: string | number) =>
    html`<div><small>${translate(label)}</small><b>${value}</b></div>`;
  return cardHtml(
    winner === 0 ? translate("Empate!") : translate("{nome} venceu!", { nome: name }),
    html`<div class="chess-told">
        <div class="chess-kings">${kings.map((side) => boardSheetIconHtml(checkersSheet(side, true), 72))}</div>
        <p class="k-line chess-reason">${reason}</p>
        <div class="k-stats chess-stats">
          ${figure("Tempo de partida", formatDuration(seconds))}${figure("Lances", Math.ceil(plies / 2))}
          ${figure("Peças restantes", `${left[0]} × ${left[1]}`)}
        </div>
      </div>
      <div class="chess-acts">
        ${cardButton("rematch", "🔁", "Revanche", "primary k-main")}
        <button type="button" data-a="new">${translate("Nova partida")}</button>${leaveButtons()}
      </div>`,
  );
}
