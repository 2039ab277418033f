// The panel at the top. On the map it shows the world and all stars, in a level the shots, the score and the goals.

import { html, type Markup } from "../../../core/markup";
import { TICK } from "../../../core/signs";
import { grouped, icon } from "../../../kit/cards/pieces";
import { isSingular, translate } from "../../../texts/translate";
import { setMarkup } from "../../../ui/pieces";
import { type BubbleBoard, FEW_SHOTS } from "../rules/board";
import { worldNumber } from "../rules/levels";
import { starsInAll } from "../rules/save";
import type { BubbleState } from "../rules/state";
import { goalIcon, goalText } from "./goals";

export class BubbleHud {
  readonly el = document.createElement("div");
  /** This button is made only once. A press on it could be lost if it were replaced together with the rest. */
  private readonly pause = document.createElement("button");
  private readonly facts = document.createElement("div");

  constructor(
    private readonly state: BubbleState,
    onPause: () => void,
  ) {
    this.pause.type = "button";
    this.pause.className = "k-pause bb-pause";
    this.pause.addEventListener("click", (event) => {
      event.stopPropagation();
      onPause();
    });
    this.facts.className = "bb-facts";
    this.el.append(this.pause, this.facts);
    this.render();
  }

  /** Must be called after every step of the game, and when the language has changed. */
  render(): void {
    const { phase, board } = this.state;
    this.el.hidden = phase === "cover";
    if (this.el.hidden) return;
    const onMap = phase === "map" || !board;
    this.el.className = `k-hud bb-hud ${onMap ? "bb-maphud" : ""}`;
    this.pause.setAttribute("aria-label", translate("Pausa"));
    setMarkup(this.pause, icon("❚❚"));
    setMarkup(this.facts, onMap ? this.mapFacts() : levelFacts(board));
  }

  private mapFacts(): Markup {
    const { unlocked, save } = this.state;
    return html`
      <div class="bb-level"><small>${translate("Mundo")}</small><b>${worldNumber(unlocked)}</b></div>
      <div class="bb-title">${translate("INFINITO")}</div>
      <div class="bb-total"><i class="bb-star">★</i> ${grouped(starsInAll(save))}</div>`;
  }
}

function levelFacts(board: BubbleBoard): Markup {
  const goals = board.goals.map((goal) => {
    const done = board.isMet(goal);
    return html`
      <div class="bb-goal ${done && "done"}">${goalIcon(goal)}<b>${done ? TICK : goalText(board, goal)}</b></div>`;
  });
  return html`
    <div class="bb-level"><small>${translate("Fase")}</small><b>${board.spec.n}</b></div>
    <div class="bb-shots ${board.shots <= FEW_SHOTS && "low"}">
      <b>${board.shots}</b><small>${translate(isSingular(board.shots) ? "tiro" : "tiros")}</small>
    </div>
    <div class="bb-score">${grouped(board.score)}</div>
    <div class="bb-goals">${goals}</div>`;
}
