// The HUD of a game of checkers as a function of the game.
import { html, type Markup } from "../../../core/markup";
import { boardSheetIconHtml } from "../../../kit/board/board-sheets";
import { translate } from "../../../texts/translate";
import { moveList, pauseTool, rotateTools, toolButton, undoTool } from "../board-markup";
import type { SidesState } from "../match-sides";
import type { CheckersBoard } from "../rules/checkers";
import type { Side } from "../rules/squares";
import { formatDuration } from "../times";
import { checkersSheet, teamName } from "./checkers-cards";

export interface CheckersHudState extends SidesState {
  readonly board: CheckersBoard;
  readonly notes: readonly string[];
}

const MEN = 12;

function playerHtml({ board, playing, decided, nameOf }: CheckersHudState, side: Side): Markup {
  const left = board.count(side);
  const on = playing && !decided && board.turn === side ? "on" : "";
  const lost = Array.from({ length: MEN - left }, () => html`<i class="bg-dot"></i>`);
  const [name, team] = [nameOf(side), teamName(side)];
  return html`<div class="chess-player ${side > 0 ? "light" : "dark"} ${on}">
    <span class="face">${boardSheetIconHtml(checkersSheet(side), 58)}</span>
    <span class="who info"><b>${name}</b>${name !== team && html`<small>${team}</small>`}
      <span class="clock bg-count">${left}</span></span>
    <span class="caps">${lost}</span>
  </div>`;
}

function statusText({ board, playing, decided, thinking, nameOf }: CheckersHudState): string {
  if (!playing || decided) return "";
  const nome = nameOf(board.turn);
  return thinking ? translate("{nome} está pensando…", { nome }) : translate("Vez de {nome}", { nome });
}

export function checkersHud(state: CheckersHudState): Markup {
  const { notes, matchTime, playing, decided, twoPlayers, thinking, busy } = state;
  const undoes = playing && !busy && notes.length > 0 && !thinking;
  const open = playing && !decided;
  return html`<div class="chess-top">
      ${playerHtml(state, 1)}
      <div class="chess-status">${statusText(state)}<span class="chess-time">${formatDuration(matchTime)}</span></div>
      ${playerHtml(state, -1)}
    </div>
    ${moveList(notes, "bg-notes")}
    <div class="chess-tools">${rotateTools()}
      ${undoTool(translate("Desfazer"), undoes)}
      ${twoPlayers && toolButton("draw", "½", translate("Empate?"), open)}
      ${toolButton("resign", "🏳", translate("Desistir (tabuleiro)"), open)}${pauseTool()}</div>`;
}
