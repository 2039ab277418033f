// Writes goals for the bar over the board and for the cards.
import { html, type Markup } from "../../../core/markup";
import { grouped } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import type { Match3Board } from "../rules/board";
import type { Match3Goal, Match3GoalType } from "../rules/board-state";
import type { Match3Layers } from "../rules/layout";
import { ANIMAL_PICTURES } from "../view/animals";
import { blockerIcon } from "../view/blockers";

const GOAL_LINES: Readonly<Record<Match3GoalType, string>> = {
  score: "Faça {n} pontos",
  collect: "Junte {n} {bicho}",
  mud: "Limpe {n} lamas",
  ice: "Quebre {n} gelos",
  crate: "Quebre {n} caixas",
  cheese: "Leve {n} queijos até embaixo",
};

/** A goal counts layers. These lines say so on boards where some things have two. */
const LAYER_LINES = {
  mud: "Limpe {n} {n|camada|camadas} de lama",
  ice: "Quebre {n} {n|camada|camadas} de gelo",
  crate: "Quebre {n} {n|camada|camadas} das caixas",
} as const satisfies Record<keyof Match3Layers, string>;

/** The names of animals in the plural, as texts to translate. */
const PIECE_NAMES: Readonly<Record<string, string>> = {
  frog: "sapos",
  chick: "pintinhos",
  pig: "porquinhos",
  hippo: "hipopótamos",
  parrot: "papagaios",
  panda: "pandas",
  monkey: "macacos",
  rabbit: "coelhos",
  penguin: "pinguins",
  giraffe: "girafas",
  cow: "vaquinhas",
  owl: "corujas",
  elephant: "elefantes",
  bear: "ursos",
};

/** The icon of a goal. `animals` are the names of those in play, by kind. */
export function goalIcon({ type, piece }: Match3Goal, animals: readonly string[]): Markup {
  if (type === "score") return html`<i class="m3-star"></i>`;
  const name = animals[piece ?? -1];
  const url = type === "collect" ? name !== undefined && ANIMAL_PICTURES.url(name) : blockerIcon(type);
  return html`<img src="${url || "data:,"}" alt="" draggable="false">`;
}

/** Gives a number that tells how much of a goal is left to do. */
export function goalText({ type, n, got }: Match3Goal): string {
  return type === "score" ? `${grouped(Math.min(got, n))}/${grouped(n)}` : String(Math.max(0, n - got));
}

/** Tells what a goal asks for on this board. */
export function goalWords(
  { cells }: Match3Board,
  { n, piece, type }: Match3Goal,
  animals: readonly string[],
): string {
  const name = animals[piece ?? -1] ?? "";
  const bicho = translate(PIECE_NAMES[name] ?? name);
  const isThick =
    (type === "mud" || type === "ice" || type === "crate") && cells.some((cell) => cell[type] > 1);
  return translate(isThick ? LAYER_LINES[type] : GOAL_LINES[type], { n: grouped(n), bicho });
}

export function goalLine(board: Match3Board, goal: Match3Goal, animals: readonly string[]): Markup {
  return html`<li>${goalIcon(goal, animals)}<span>${goalWords(board, goal, animals)}</span></li>`;
}
