// The bar over the board, with pause, level, moves, score and goals. Page elements change only when their content
// does.

import { html } from "../../../core/markup";
import { TICK } from "../../../core/signs";
import { grouped } from "../../../kit/cards/pieces";
import { getLanguage, isSingular, translate } from "../../../texts/translate";
import { makeDiv, setMarkup } from "../../../ui/pieces";
import type { Match3Config } from "../rules/config";
import { FEW_MOVES, type Match3Round } from "../rules/round";
import { goalIcon, goalText } from "./goals";

export class Match3Hud {
  readonly el = makeDiv("m3-hud");
  private readonly level = makeDiv("m3-level");
  private readonly moves = makeDiv("m3-moves");
  private readonly score = makeDiv("m3-score");
  private readonly points = document.createElement("b");
  private readonly fill = document.createElement("i");
  private readonly marks = makeDiv("");
  private readonly goals = makeDiv("m3-goals");
  private readonly pause = document.createElement("button");

  private language = "";
  /** The numbers that the bar shows. The goals need no such note, since their progress always changes the score. */
  private shownMoves = Number.NaN;
  private shownScore = Number.NaN;

  constructor(
    private readonly config: Match3Config,
    private readonly animals: readonly string[],
    private readonly levelNo: () => number,
    onPause: () => void,
  ) {
    this.pause.type = "button";
    this.pause.className = "m3-pause";
    this.pause.addEventListener("click", onPause);
    const bar = makeDiv("m3-bar");
    bar.append(this.fill, this.marks);
    this.score.append(this.points, bar);
    this.el.append(this.pause, this.level, this.moves, this.score, this.goals);
  }

  /** Writes what has changed. Gives true if anything has, since the bar may have another height then. */
  update({ board }: Match3Round): boolean {
    const { moves, score, goals } = board;
    const language = getLanguage();
    const translated = language === this.language;
    if (translated && moves === this.shownMoves && score === this.shownScore) return false;
    if (!translated) this.writeLevel();
    this.writeMoves(moves);
    this.writeScore(score, goals.find(({ type }) => type === "score")?.n ?? 0);
    this.writeGoals(board);
    this.language = language;
    this.shownMoves = moves;
    this.shownScore = score;
    return true;
  }

  private writeLevel(): void {
    this.pause.setAttribute("aria-label", translate("Pausa"));
    const level = this.levelNo();
    // A level outside the campaign has no number.
    setMarkup(this.level, html`${level > 0 && html`<small>${translate("Fase")}</small><b>${level}</b>`}`);
  }

  private writeMoves(left: number): void {
    this.moves.classList.toggle("low", left <= FEW_MOVES);
    setMarkup(
      this.moves,
      html`<b>${left}</b><small>${translate(isSingular(left) ? "jogada" : "jogadas")}</small>`,
    );
  }

  private writeScore(score: number, goal: number): void {
    const { star2, star3 } = this.config;
    const full = star3 || 1;
    const marks = [goal, star2, star3].flatMap((value) =>
      value > 0
        ? html`<i class="m3-mark ${score >= value ? "on" : ""}" style="left:${Math.min(100, (100 * value) / full)}%"></i>`
        : [],
    );
    this.points.textContent = grouped(score);
    this.fill.style.width = `${100 * Math.min(1, score / full)}%`;
    setMarkup(this.marks, html`${marks}`);
  }

  private writeGoals(board: Match3Round["board"]): void {
    board.syncScore();
    const chips = board.goals.map((goal) => {
      const done = goal.got >= goal.n;
      return html`<div class="m3-goal ${done ? "done" : ""}">
        ${goalIcon(goal, this.animals)}<b>${done ? TICK : goalText(goal)}</b>
      </div>`;
    });
    setMarkup(this.goals, html`${chips}`);
  }
}
