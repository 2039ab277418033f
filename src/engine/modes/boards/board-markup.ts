// What the cards and HUDs of several board games have: buttons, and the list of moves.
import { html, type Markup } from "../../core/markup";
import { icon } from "../../kit/cards/pieces";
import { translate } from "../../texts/translate";
import { menuName } from "../../ui/menu-name";

const LINES_SHOWN = 8;

export function labelled(sign: string, text: string): Markup {
  return html`${icon(sign)} ${translate(text)}`;
}

export function cardButton(name: string, sign: string, text: string, classes = ""): Markup {
  return html`<button type="button" data-a="${name}" class="${classes}">${labelled(sign, text)}</button>`;
}

/** Buttons that lead to the other games and to the title. */
export function leaveButtons(): Markup {
  return html`<div class="chess-row">${cardButton("games", "🎲", "Jogos")}${cardButton("menu", "🏠", menuName())}</div>`;
}

/** The button that takes back a move. A quick second press counts for nothing, since it would take back another
 * move. */
export function undoTool(label: string, on: boolean): Markup {
  return html`<button type="button" data-a="undo" data-once title="${label}" aria-label="${label}"${!on && html` disabled`}>${icon("↶")}${label}</button>`;
}

/** A button under the board. Its label may be empty; screen readers read `title`. */
export function toolButton(name: string, sign: string, label: string, on = true, title = label): Markup {
  return html`<button type="button" data-a="${name}" title="${title}" aria-label="${title}"${!on && html` disabled`}>${icon(sign)}${label}</button>`;
}

/** The last moves as they were written down, a line for each pair of light and dark. */
export function moveList(notes: readonly string[], classes = ""): Markup {
  const lines: Markup[] = [];
  for (let i = 0; i < notes.length; i += 2) {
    lines.push(html`<span><i>${i / 2 + 1}. </i><b>${notes[i]}</b> <b>${notes[i + 1]}</b></span>`);
  }
  return html`<div class="chess-moves ${classes}">${lines.slice(-LINES_SHOWN)}</div>`;
}

export function rotateTools(): Markup {
  return html`${toolButton("left", "⟲", "", true, "Q")}${toolButton("right", "⟳", "", true, "E")}`;
}

export function pauseTool(): Markup {
  return toolButton("pause", "⏸", "", true, translate("Pausa"));
}
