// The cards and the HUD of the mate puzzles as functions of what they show.
import { html, type Markup } from "../../../core/markup";
import { cardHtml } from "../../../kit/board/board-cards";
import { boardSheetIconHtml, chessTeamImage } from "../../../kit/board/board-sheets";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { cardButton, labelled, leaveButtons, pauseTool, rotateTools, toolButton } from "../board-markup";
import { type ChessPuzzle, groupOf, type PuzzleGroup, type PuzzlesEnd } from "../rules/puzzles";

export type Depth = ChessPuzzle["mate"];

export interface PuzzleList {
  readonly puzzles: readonly ChessPuzzle[];
  readonly solved: ReadonlySet<string>;
  readonly tab: Depth;
  readonly daily: ChessPuzzle | undefined;
  readonly solvedToday: boolean;
  readonly streak: number;
}

const mateIn = (n: number) => translate("Mate em {n}", { n });
/** "Mate in 2 (5/120)" */
const groupText = ({ count, depth, done }: PuzzleGroup) => `${mateIn(depth)} (${done}/${count})`;

function dailyHtml({ daily, solvedToday, streak }: PuzzleList): Markup {
  if (!daily) return html``;
  const button = solvedToday ? labelled("✓", "Resolvido") : labelled("▶", "Jogar");
  return html`<div class="bg-daily ${solvedToday && "done"}">
    <span><b>${labelled("📅", "Enigma do dia")}</b><small>${mateIn(daily.mate)} · ${translate("igual para todo mundo")}</small></span>
    <span class="bg-streak">${icon("🔥")} ${translate("{n} dias seguidos", { n: streak })}</span>
    <button type="button" class="${!solvedToday && "k-main"}" data-a="daily">${button}</button>
  </div>`;
}

export function listCard(list: PuzzleList): Markup {
  const { puzzles, solved, tab } = list;
  const tabs = ([1, 2] as const).map((depth) => {
    const text = groupText(groupOf(puzzles, depth, solved));
    return html`<button type="button" class="k-paper ${depth === tab && "on"}" aria-pressed="${String(depth === tab)}" data-a="tab${depth}">${text}</button>`;
  });
  const shown = puzzles.filter(({ mate }) => mate === tab);
  const buttons = shown.map(({ id }, i) => {
    const done = solved.has(id);
    return html`<button type="button" class="k-paper ${done && "done"}" data-a="${id}" aria-label="${i + 1}${done && " ✓"}">${done ? "✓" : i + 1}</button>`;
  });
  return cardHtml(
    labelled("🧩", "Desafios"),
    html`<p class="bg-sub">${translate("Ache o xeque-mate! Você joga com as brancas.")}</p>
      ${dailyHtml(list)}
      <div class="chess-tabs chess-seg">${tabs}</div>
      ${
        buttons.length > 0
          ? html`<div class="bg-pgrid">${buttons}</div>`
          : html`<p class="chess-empty">${translate("Nenhum enigma neste jogo.")}</p>`
      }
      ${leaveButtons()}`,
    "wide puzzle-list",
  );
}

function endingTitle({ all, solved }: PuzzlesEnd): Markup {
  const text = all
    ? translate("Todos os desafios resolvidos!")
    : translate("Todos os mates em {n} resolvidos!", { n: solved.depth });
  return html`${icon("🏆")} ${text}`;
}

/** Two figures: how many puzzles of this depth are solved, and how many of the other one. */
function endingFigures({ other, solved }: PuzzlesEnd): Markup {
  const groups = [solved, other].filter(({ count }) => count > 0).sort((a, b) => a.depth - b.depth);
  const figures = groups.map(
    ({ count, depth, done }) => html`<div><small>${mateIn(depth)}</small><b>${done}/${count}</b></div>`,
  );
  return html`<div class="k-stats">${figures}</div>`;
}

function winnersHtml(ending: PuzzlesEnd | null): Markup {
  const team = ending && chessTeamImage(1);
  return team
    ? html`<div class="chess-teams"><img class="chess-team" src="${team}" alt=""></div>`
    : html`<div class="chess-kings">${boardSheetIconHtml("rei_claro", 72)}</div>`;
}

export function solvedCard(tries: number, streak: number | null, ending: PuzzlesEnd | null): Markup {
  // After the daily puzzle the player goes back to the list, and after the last puzzle there is no next one.
  const goesOn = streak === null && !ending?.all;
  const next = ending ? mateIn(ending.other.depth) : translate("Próximo");
  return cardHtml(
    ending ? endingTitle(ending) : translate("Xeque-mate!"),
    html`<div class="chess-told">
        ${winnersHtml(ending)}
        <p class="k-line">${ending && `${translate("Xeque-mate!")} `}${
          tries === 0 ? translate("De primeira!") : translate("Resolvido em {n} tentativas", { n: tries + 1 })
        }</p>
        ${ending && endingFigures(ending)}
        ${streak !== null && html`<p class="chess-record">${icon("🔥")} ${translate("{n} dias seguidos", { n: streak })}</p>`}
        ${ending?.all && html`<p>${translate("O Enigma do dia continua aqui todos os dias.")}</p>`}
      </div>
      <div class="chess-acts">
        ${goesOn && html`<button type="button" data-a="next" class="primary k-main">${icon("➜")} ${next}</button>`}
        ${cardButton("list", "🧩", "Desafios", goesOn ? "" : "primary k-main")}${leaveButtons()}
      </div>`,
  );
}

export interface PuzzleHudState {
  readonly puzzle: ChessPuzzle;
  /** The puzzle's place among those of the same depth, from 1. */
  readonly number: number;
  readonly isDaily: boolean;
  /** What the player has to do now. */
  readonly text: string;
}

export function puzzleHud({ puzzle, number, isDaily, text }: PuzzleHudState): Markup {
  const title = isDaily ? labelled("📅", "Enigma do dia") : translate("Enigma {n}", { n: number });
  return html`<div class="chess-status puzzle-task"><b>${title} · ${mateIn(puzzle.mate)}</b><small>${text}</small></div>
    <div class="chess-tools">${rotateTools()}
      ${toolButton("hint", "💡", translate("Dica"))}${toolButton("reset", "↺", translate("Recomeçar"))}
      ${toolButton("list", "🧩", translate("Desafios"))}${pauseTool()}</div>`;
}
