// The HUD of a chess match. It is written again when something happens; between that only the clocks run.
import { html, type Markup } from "../../../core/markup";
import type { BoardScene } from "../../../kit/board/board-scene";
import { boardSheetIconHtml, chessPieceIconHtml, chessSheet } from "../../../kit/board/board-sheets";
import { moveList, pauseTool, rotateTools, toolButton, undoTool } from "../board-markup";
import type { SidesState } from "../match-sides";
import { KING, type Side, sideIndex } from "../rules/squares";
import { formatClock, formatDuration } from "../times";
import type { ChessGame } from "./chess-game";
import { chessText } from "./chess-text";

export interface ChessHudState extends SidesState {
  readonly game: ChessGame;
  readonly check: boolean;
}

const LOW_CLOCK = 30;

function playerHtml({ game, playing, decided, nameOf }: ChessHudState, side: Side): Markup {
  const name = nameOf(side);
  const team = chessText(side > 0 ? "lightTeam" : "darkTeam");
  const taken = game.captured.filter((code) => code * side < 0).map(Math.abs);
  const on = playing && !decided && game.turn === side ? "on" : "";
  return html`<div class="chess-player ${side > 0 ? "light" : "dark"} ${on}">
    <span class="face">${boardSheetIconHtml(chessSheet(KING, side), 58)}</span>
    <span class="who"><b>${name}</b>${name !== team && html`<small>${team}</small>`}
      ${game.minutes > 0 && html`<span class="clock"></span>`}</span>
    <span class="caps">${takenHtml(taken, -side)}</span>
  </div>`;
}

/** The taken pieces: one figure for each kind, the strongest first. All of them in a row would be too small to tell
 * apart. */
function takenHtml(types: readonly number[], side: number): Markup[] {
  const kinds = [...new Set(types)].sort((a, b) => b - a);
  return kinds.map((kind) => {
    const count = types.filter((type) => type === kind).length;
    return html`<span class="taken">${chessPieceIconHtml(kind, side, 31)}${count > 1 && html`<em>${count}</em>`}</span>`;
  });
}

function statusHtml({ game, matchTime, playing, decided, thinking, check, nameOf }: ChessHudState): Markup {
  const nome = nameOf(game.turn);
  const turn = thinking ? chessText("thinking", { nome }) : chessText("turnOf", { nome });
  const text = thinking || !check ? turn : `${turn} · ${chessText("check")}`;
  return html`<div class="chess-status ${playing && check ? "check" : ""}">${playing && !decided && text}<span class="chess-time">${formatDuration(matchTime)}</span></div>`;
}

/** The list of moves, with the letters by which players know the pieces in their language. */
function movesHtml({ game }: ChessHudState): Markup {
  const letters = chessText("letters");
  const moves = game.sanList.map((san) => san.replace(/[CBTDR]/g, (own) => letters["CBTDR".indexOf(own)]));
  return moveList(moves);
}

function toolsHtml({ game, playing, decided, twoPlayers, thinking, busy }: ChessHudState): Markup {
  const undoes = playing && !busy && game.sanList.length > 0 && !thinking;
  const open = playing && !decided;
  return html`<div class="chess-tools">
    ${rotateTools()}
    ${undoTool(chessText("undo"), undoes)}
    ${twoPlayers && toolButton("draw", "½", chessText("draw"), open)}
    ${toolButton("resign", "🏳", chessText("resign"), open)}
    ${pauseTool()}
  </div>`;
}

export class ChessHud {
  /** The clocks' texts as they are shown. */
  private shown = "";

  constructor(private readonly scene: BoardScene) {}

  render(state: ChessHudState): void {
    this.scene.writeHud(
      html`<div class="chess-top">${playerHtml(state, 1)}${statusHtml(state)}${playerHtml(state, -1)}</div>
        ${movesHtml(state)}${toolsHtml(state)}`,
    );
    this.shown = "";
    this.renderClocks(state.game);
  }

  renderClocks(game: ChessGame): void {
    if (game.minutes === 0) return;
    const clocks = game.clocks.map(formatClock);
    const shown = clocks.join();
    if (shown === this.shown) return;
    this.shown = shown;
    for (const side of [1, -1] as const) {
      const el = this.scene.hud.querySelector(`.${side > 0 ? "light" : "dark"} .clock`)!;
      el.textContent = clocks[sideIndex(side)];
      el.classList.toggle("low", game.clocks[sideIndex(side)] < LOW_CLOCK);
    }
  }
}
