// The cards and the HUD of the mate puzzles as functions of what they show.
import { html, type Markup } from "../../../core/markup";
import { cardHtml } from "../../../kit/board/board-cards";
import { boardSheetIconHtml } from "../../../kit/board/board-sheets";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { cardButton, labelled, leaveButtons, pauseTool, toolButton, turnTools } from "../board-markup";
import type { ChessPuzzle } from "../rules/puzzles";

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
  const group = (depth: Depth) => puzzles.filter(({ mate }) => mate === depth);
  const tabs = ([1, 2] as const).map((depth) => {
    const all = group(depth);
    const done = all.filter(({ id }) => solved.has(id)).length;
    return html`<button type="button" class="${depth === tab && "on"}" aria-pressed="${String(depth === tab)}" data-a="tab${depth}">${mateIn(depth)} (${done}/${all.length})</button>`;
  });
  const buttons = group(tab).map(({ id }, i) => {
    const done = solved.has(id);
    return html`<button type="button" class="${done && "done"}" data-a="${id}" aria-label="${i + 1}${done && " ✓"}">${done ? "✓" : i + 1}</button>`;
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

/** The player has solved the last puzzle of a depth, or of all (null). */
export interface Ending {
  readonly depth: Depth | null;
  readonly count: number;
}

function endingHtml({ count, depth }: Ending): Markup {
  const text =
    depth === null
      ? translate("Todos os desafios resolvidos!")
      : translate("Todos os mates em {n} resolvidos!", { n: depth });
  return html`<p class="chess-record">${icon("🏆")} ${text} ${count}/${count}</p>
    ${depth === null && html`<p>${translate("O Enigma do dia continua aqui todos os dias.")}</p>`}`;
}

export function solvedCard(tries: number, streak: number | null, ending: Ending | null): Markup {
  // Whoever has solved the daily puzzle came for that one, and after the very last there is none to go on to.
  const goesOn = streak === null && ending?.depth !== null;
  return cardHtml(
    translate("Xeque-mate!"),
    html`<div class="chess-told">
        <div class="chess-kings">${boardSheetIconHtml("rei_claro", 72)}</div>
        <p class="k-line">${
          tries === 0 ? translate("De primeira!") : translate("Resolvido em {n} tentativas", { n: tries + 1 })
        }</p>
        ${ending && endingHtml(ending)}
        ${streak !== null && html`<p class="chess-record">${icon("🔥")} ${translate("{n} dias seguidos", { n: streak })}</p>`}
      </div>
      <div class="chess-acts">
        ${goesOn && cardButton("next", "➜", "Próximo", "primary k-main")}
        ${cardButton("list", "🧩", "Desafios", goesOn ? "" : "primary k-main")}${leaveButtons()}
      </div>`,
  );
}

export interface PuzzleHudState {
  readonly puzzle: ChessPuzzle;
  /** Its place among the puzzles of its depth, from 1. */
  readonly number: number;
  readonly isDaily: boolean;
  /** What the player has to do now. */
  readonly text: string;
}

export function puzzleHud({ puzzle, number, isDaily, text }: PuzzleHudState): Markup {
  const title = isDaily ? labelled("📅", "Enigma do dia") : translate("Enigma {n}", { n: number });
  return html`<div class="chess-status puzzle-task"><b>${title} · ${mateIn(puzzle.mate)}</b><small>${text}</small></div>
    <div class="chess-tools">${turnTools()}
      ${toolButton("hint", "💡", translate("Dica"))}${toolButton("reset", "↺", translate("Recomeçar"))}
      ${toolButton("list", "🧩", translate("Desafios"))}${pauseTool()}</div>`;
}
