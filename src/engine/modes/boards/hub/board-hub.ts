// The page that leads to all board games, before a set of chess that nobody plays.
import { html } from "../../../core/markup";
import { cardHtml } from "../../../kit/board/board-cards";
import { BoardScene } from "../../../kit/board/board-scene";
import { boardSheetIconHtml, chessSheet } from "../../../kit/board/board-sheets";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { BoardSquares } from "../board-squares";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { ChessBoard } from "../rules/chess";
import { BOARD_GAMES } from "./games";

export class BoardHubScene extends BoardScene<BoardsConfig, BoardsHost> {
  constructor(cfg: BoardsConfig, host: BoardsHost) {
    super(cfg, host);
    const squares = new BoardSquares(cfg);
    this.lookAt.copy(squares.center);
    ChessBoard.initial().b.forEach((code, square) => {
      if (code === 0) return;
      const ring = code > 0 ? cfg.ringLight : cfg.ringDark;
      const sprite = this.addSprite(chessSheet(Math.abs(code), code), { ring });
      sprite.root.position.copy(squares.pos(square));
      sprite.facing.copy(squares.facing(Math.sign(code)));
    });
  }

  protected override get boardWidth(): number {
    return 8;
  }

  /** The pieces only stand there. */
  protected override onPick(): void {}

  override begin(): void {
    super.begin();
    this.phase = "setup";
    const games = BOARD_GAMES.map(
      ({
        level,
        icon: sign,
        name,
        desc,
        sheet,
        info,
      }) => html`<button type="button" class="bg-game" data-g="${level}" data-a="${level}">
        <span class="bg-gicon">${boardSheetIconHtml(sheet, 56)}</span>
        <span><b>${icon(sign)} ${translate(name)}</b><small>${translate(desc)}</small><em>${info()}</em></span>
      </button>`,
    );
    const card = this.openOverlay(
      "chess-setup bg-hub",
      cardHtml(
        html`${icon("🎲")} ${translate("Jogos")}`,
        html`<p class="bg-sub">${translate("Escolha o que jogar com os roedores do Vellmire.")}</p>
          <div class="bg-games k-list">${games}</div>
          <div class="chess-row">
            <button type="button" data-a="ach">${icon("🏆")} ${translate("Conquistas")}</button>
            <button type="button" data-a="menu">${icon("🏠")} ${translate("Menu inicial")}</button>
          </div>`,
        "wide",
      ),
    );
    const ways = BOARD_GAMES.map(({ level }) => [level, () => this.host.goto(level)] as const);
    this.bind(card, {
      ...Object.fromEntries(ways),
      ach: () => this.host.achievements(),
      menu: () => this.host.toMenu(),
    });
  }
}
