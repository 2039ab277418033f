// The cards of chess as functions of what they show.
import { html, type Markup } from "../../../core/markup";
import { cardHtml, type SegOption, segHtml } from "../../../kit/board/board-cards";
import { chessPieceIconHtml, chessTeamImage } from "../../../kit/board/board-sheets";
import type { ChessSettings } from "../../../kit/board/chess-settings";
import { STRENGTHS } from "../../../kit/board/strength";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { menuHook, menuName } from "../../../ui/menu-name";
import { BISHOP, KNIGHT, QUEEN, ROOK } from "../rules/squares";
import { formatDuration } from "../times";
import { type ChessMatchRecord, matchModeLabel, winnerName } from "./chess-records";
import { chessText } from "./chess-text";

const CLOCKS = [0, 1, 3, 5, 10, 15, 30];
const INCREMENTS = [0, 2, 5, 10];
const PROMOTIONS = [QUEEN, ROOK, BISHOP, KNIGHT];

function teamPicture(side: number): Markup {
  const url = chessTeamImage(side);
  return url ? html`<img class="chess-team" src="${url}" alt="">` : html``;
}

function withSign(sign: string, text: string): Markup {
  return html`${icon(sign)} ${text}`;
}

/** Buttons that lead to the ranking, the other games and the title. */
function waysHtml(): Markup {
  // A game's screens may name the title, but not the square.
  const menu = menuHook.leadsToSquare() ? translate(menuName()) : chessText("menu");
  const button = (name: string, sign: string, text: string) =>
    html`<button type="button" data-a="${name}">${withSign(sign, text)}</button>`;
  return html`<div class="chess-row">${button("ranking", "🏆", chessText("ranking"))}${button("games", "🎲", translate("Jogos"))}${button("menu", "🏠", menu)}</div>`;
}

export function setupCard(set: ChessSettings): Markup {
  const picker = (
    name: keyof ChessSettings,
    label: string | Markup,
    options: readonly SegOption[],
    only = "",
  ) =>
    html`<div class="chess-field ${only}"><small>${label}</small>${segHtml(name, set[name], options)}</div>`;
  const name = (field: "yourName" | "nameLight" | "nameDark", hint: string, side = 0) => html`<label
    class="chess-field"><small>${side !== 0 && teamPicture(side)} ${chessText(field)}</small>
    <input data-in="${field}" maxlength="16" value="${set[field]}" placeholder="${hint}" autocomplete="off"></label>`;
  return cardHtml(
    chessText("setupTitle"),
    html`<div class="chess-fields">
        ${picker("mode", chessText("mode"), [
          ["2p", withSign("👥", chessText("mode2p"))],
          ["ai", withSign("🤖", chessText("modeAi"))],
        ])}
        ${picker(
          "level",
          chessText("level"),
          STRENGTHS.map((level) => [level, chessText(level)]),
          "ai-only",
        )}
        ${picker(
          "team",
          chessText("yourTeam"),
          [
            [1, html`${teamPicture(1)}<span>${chessText("lightTeam")}</span>`],
            [-1, html`${teamPicture(-1)}<span>${chessText("darkTeam")}</span>`],
            [0, withSign("🎲", chessText("random"))],
          ],
          "ai-only",
        )}
        <div class="ai-only">${name("yourName", chessText("colPlayer"))}</div>
        <div class="p2-only chess-row">${name("nameLight", chessText("lightTeam"), 1)}${name("nameDark", chessText("darkTeam"), -1)}</div>
        <label class="p2-only chess-check"><input type="checkbox" data-in="turnCamera"${
          set.turnCamera && html` checked`
        }> ${chessText("turnCamera")}</label>
        ${picker(
          "clock",
          withSign("⏱", chessText("clock")),
          CLOCKS.map((n) => [n, n === 0 ? chessText("noClock") : chessText("minutes", { n })]),
        )}
        ${picker(
          "inc",
          chessText("increment"),
          INCREMENTS.map((n) => [n, chessText("seconds", { n })]),
          "clock-only",
        )}
      </div>
      <div class="chess-acts">
        <button type="button" class="primary k-main" data-a="start">${withSign("▶", chessText("start"))}</button>
        ${waysHtml()}
      </div>`,
    "chess-setup-card",
  );
}

/** The card on which a pawn becomes one of four pieces. Each button's `data-a` is the type of its piece. */
export function promotionCard(side: number): Markup {
  const buttons = PROMOTIONS.map(
    (type) =>
      html`<button type="button" class="chess-promo" data-a="${type}">${chessPieceIconHtml(type, side, 64)}</button>`,
  );
  return cardHtml(chessText("promote"), html`<div class="chess-row">${buttons}</div>`);
}

/** `place` is the match's place among the fastest wins, or 0. */
export function resultCard(record: ChessMatchRecord, place: number): Markup {
  const { winner, reason, time, moves, mode, light, dark } = record;
  const title = winner === 0 ? chessText("drawTitle") : chessText("wins", { nome: winnerName(record) });
  const teams = winner === 0 ? [1, -1] : [winner];
  const rank = place === 1 ? withSign("🏆", chessText("newRecord")) : chessText("rankPos", { n: place });
  return cardHtml(
    title,
    html`<div class="chess-told"><div class="chess-teams">${teams.map(teamPicture)}</div>
      <p class="k-line">${reason}</p>
      ${place > 0 && html`<p class="chess-place">${rank}</p>`}
      <div class="k-stats">
        <div><small>${chessText("matchTime")}</small><b>${formatDuration(time)}</b></div>
        <div><small>${chessText("moves")}</small><b>${moves}</b></div>
      </div>
      <p class="chess-versus">${light} × ${dark}<small>${matchModeLabel(mode)}</small></p></div>
      <div class="chess-acts">
        <button type="button" class="primary k-main" data-a="rematch">${withSign("🔁", chessText("rematch"))}</button>
        <button type="button" data-a="new">${chessText("newGame")}</button>
        ${waysHtml()}
      </div>`,
  );
}
