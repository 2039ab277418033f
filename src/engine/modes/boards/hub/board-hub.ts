// The page that leads to all board games. Behind it stand the pieces of a chess game that nobody plays.
import { html } from "../../../core/markup";
import { cardHtml, wayTo } from "../../../kit/board/board-cards";
import { boardSheetIconHtml, chessSheet } from "../../../kit/board/board-sheets";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { menuName } from "../../../ui/menu-name";
import { BoardGame } from "../board-game";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { PieceBoard } from "../piece-board";
import { ChessBoard } from "../rules/chess";
import { BOARD_GAMES } from "./games";

export class BoardHubScene extends BoardGame {
  private readonly pieces = new PieceBoard(this.cfg, this.scene);

  constructor(cfg: BoardsConfig, host: BoardsHost) {
    super(cfg, host);
    this.pieces.place(ChessBoard.initial().b, (code) => chessSheet(Math.abs(code), code));
  }

  protected override visual(dt: number): void {
    this.pieces.update(dt);
  }

  override dispose(): void {
    super.dispose();
    this.pieces.dispose();
  }

  protected override showStart(): void {
    this.hideHud();
    const games = BOARD_GAMES.map(
      ({
        level,
        icon: sign,
        name,
        desc,
        sheet,
        info,
      }) => html`<button type="button" class="k-paper bg-game" data-g="${level}" data-a="${level}">
        <span class="bg-gicon">${boardSheetIconHtml(sheet, 56)}</span>
        <span><b>${icon(sign)} ${translate(name)}</b><small>${translate(desc)}</small><em>${info()}</em></span>
      </button>`,
    );
    const card = this.cards.open(
      "chess-setup bg-hub",
      cardHtml(
        html`${icon("🎲")} ${translate("Jogos")}`,
        html`<p class="bg-sub">${translate("Escolha o que jogar com os roedores do Vellmire.")}</p>
          <div class="bg-games k-list">${games}</div>
          <div class="chess-row">
            <button type="button" data-a="ach">${icon("🏆")} ${translate("Conquistas")}</button>
            <button type="button" data-a="menu">${icon("🏠")} ${translate(menuName())}</button>
          </div>`,
        "wide",
      ),
    );
    const ways = BOARD_GAMES.map(({ level }) => [level, wayTo(this.host, level)] as const);
    this.cards.bind(card, {
      ...this.ways,
      ...Object.fromEntries(ways),
      ach: () => this.host.achievements(),
    });
  }
}
