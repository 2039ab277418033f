// Writes goals: as sentences on the cards, and as numbers on the panel.
import { html, type Markup } from "../../../core/markup";
import { grouped } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { bubbleAnimalPlural } from "../rules/animals";
import type { BubbleBoard, BubbleGoal } from "../rules/board";
import type { BubbleGoalType } from "../rules/levels";
import { BUBBLE_PICTURES, headPicture, ratPicture } from "../view/pictures";

const WORDS: Readonly<Record<BubbleGoalType, string>> = {
  score: "Faça {n} pontos",
  collect: "Estoure {n} {bicho}",
  rats: "Liberte {n} ratinhos",
  stone: "Quebre {n} pedras",
  ice: "Quebre {n} gelos",
  clear: "Limpe todas as bolhas",
};
const YELLOW = 1;

function goalWords({ type, piece, n }: BubbleGoal): string {
  const bicho = piece === undefined ? "" : translate(bubbleAnimalPlural(piece));
  return translate(WORDS[type], { n: grouped(n), bicho });
}

function goalPicture({ type, piece }: BubbleGoal): string | null {
  if (type === "collect") return headPicture(piece!);
  if (type === "rats") return ratPicture(YELLOW);
  return type === "stone" || type === "ice" ? type : null;
}

export function goalIcon(goal: BubbleGoal): Markup {
  const key = goalPicture(goal);
  if (key) return html`<img src="${BUBBLE_PICTURES.url(key)}" alt="" draggable="false">`;
  return html`<i class="bb-star">${goal.type === "clear" ? "✦" : "★"}</i>`;
}

/** Gives a number that tells how much of a goal is left to do. */
export function goalText(board: BubbleBoard, { type, n, got }: BubbleGoal): string {
  if (type === "clear") return String(board.count());
  if (type === "score") return `${grouped(Math.min(got, n))}/${grouped(n)}`;
  return String(Math.max(0, n - got));
}

export function goalLine(goal: BubbleGoal): Markup {
  return html`<li>${goalIcon(goal)}<span>${goalWords(goal)}</span></li>`;
}

export function goalsLeft(board: BubbleBoard): Markup {
  const goals = board
    .goalsLeft()
    .map((goal) => html`<li>${goalIcon(goal)}<b>${goalText(board, goal)}</b></li>`);
  return html`<ul class="bb-goallist bb-left">${goals}</ul>`;
}
