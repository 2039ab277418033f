// The ranking of finished chess games: the fastest wins, the players, the latest games.
import { html, type Markup } from "../../../core/markup";
import { readPad } from "../../../input/gamepad";
import { codeOf } from "../../../input/input";
import { BoardCards, cardHtml } from "../../../kit/board/board-cards";
import { icon } from "../../../kit/cards/pieces";
import { getLocale } from "../../../texts/translate";
import { pressSelected } from "../../../ui/fresh-view";
import { formatDuration } from "../times";
import {
  type ChessMatchRecord,
  clearMatches,
  fastestWins,
  loadMatches,
  loserName,
  matchModeLabel,
  playerScores,
  winnerName,
} from "./chess-records";
import { chessText } from "./chess-text";

type Matches = readonly ChessMatchRecord[];
type Cell = string | number | Markup;

interface Tab {
  readonly label: "tabFastest" | "tabPlayers" | "tabRecent";
  table(list: Matches): Markup;
}

const TABS = {
  fastest: { label: "tabFastest", table: fastestTable },
  players: { label: "tabPlayers", table: playersTable },
  recent: { label: "tabRecent", table: recentTable },
} as const satisfies Record<string, Tab>;
type TabName = keyof typeof TABS;

const SHOWN = { fastest: 15, players: 20, recent: 15 };

function tableHtml(heads: readonly string[], rows: readonly (readonly Cell[])[], ranked = true): Markup {
  const lines = rows.map((cells, i) => {
    const top = ranked && i < 3 ? `top${i}` : "";
    return html`<tr class="${top}">${cells.map((cell) => html`<td>${cell}</td>`)}</tr>`;
  });
  return html`<table><thead><tr>${heads.map((head) => html`<th>${head}</th>`)}</tr></thead><tbody>${lines}</tbody></table>`;
}

function fastestTable(list: Matches): Markup {
  const heads = [
    "#",
    ...(["colPlayer", "colOpponent", "colTime", "colMoves"] as const).map((key) => chessText(key)),
  ];
  const rows = fastestWins(list)
    .slice(0, SHOWN.fastest)
    .map((match, i) => [
      i + 1,
      html`<b>${winnerName(match)}</b>`,
      html`${loserName(match)}<small>${matchModeLabel(match.mode)}</small>`,
      formatDuration(match.time),
      match.moves,
    ]);
  return tableHtml(heads, rows);
}

function playersTable(list: Matches): Markup {
  const keys = ["colPlayer", "colWins", "colLosses", "colDraws", "colTime"] as const;
  const rows = playerScores(list)
    .slice(0, SHOWN.players)
    .map(({ name, wins, losses, draws, best }, i) => [
      i + 1,
      html`<b>${name}</b>`,
      wins,
      losses,
      draws,
      best === null ? "—" : formatDuration(best),
    ]);
  return tableHtml(["#", ...keys.map((key) => chessText(key))], rows);
}

function recentTable(list: Matches): Markup {
  const keys = ["vsLabel", "colResult", "colTime", "colMoves"] as const;
  const day = new Intl.DateTimeFormat(getLocale(), { dateStyle: "short" });
  const rows = list
    .slice(-SHOWN.recent)
    .toReversed()
    .map((match) => {
      const { light, dark, date, mode, winner, reason, time, moves } = match;
      return [
        html`${light} × ${dark}<small>${day.format(date)} · ${matchModeLabel(mode)}</small>`,
        html`${winner === 0 ? "½ – ½" : html`${icon("🏆")} <b>${winnerName(match)}</b>`}<small>${reason}</small>`,
        formatDuration(time),
        moves,
      ];
    });
  return tableHtml(
    keys.map((key) => chessText(key)),
    rows,
    false,
  );
}

/** `armed`: the erase button was pressed once. */
function rankingCard(list: Matches, shown: TabName, armed: boolean): Markup {
  const tabs = Object.entries(TABS).map(
    ([name, { label }]) =>
      html`<button type="button" data-tab="${name}" class="k-paper ${name === shown && "on"}">${chessText(label)}</button>`,
  );
  const table =
    list.length > 0 ? TABS[shown].table(list) : html`<p class="chess-empty">${chessText("empty")}</p>`;
  const clear = html`<button type="button" data-a="clear" class="small ${armed ? "danger" : ""}">${chessText(
    armed ? "clearConfirm" : "clearRanking",
  )}</button>`;
  return cardHtml(
    chessText("rankingTitle"),
    html`<div class="chess-tabs chess-seg">${tabs}</div>
      <div class="chess-table k-list">${table}</div>
      <div class="chess-row">${list.length > 0 && clear}<button type="button" class="primary k-main" data-a="back">${chessText("back")}</button></div>`,
    "wide",
  );
}

/** Shows the ranking as the open card until it is closed. */
export function openChessRanking(
  cards: BoardCards,
  onClose: () => void,
  sound: (name: string) => void = () => {},
): void {
  let tab: TabName = "fastest";
  let armed = false;
  const content = () => rankingCard(loadMatches(), tab, armed);
  const acts: Readonly<Record<string, () => void>> = {
    clear: () => {
      if (armed) clearMatches();
      else sound("deny");
      armed = !armed;
      cards.redraw(content());
    },
    back: () => {
      cards.close();
      sound("ui_select");
      onClose();
    },
  };
  cards.open("chess-ranking", content()).addEventListener("click", ({ target }) => {
    const { a = "", tab: asked = "" } = (target as Element).closest("button")?.dataset ?? {};
    acts[a]?.();
    if (!Object.hasOwn(TABS, asked)) return;
    tab = asked as TabName;
    sound("ui_move");
    cards.redraw(content());
  });
}

const PAD_CODES: Readonly<Record<string, readonly string[]>> = {
  confirm: ["Pad0"],
  cancel: ["Pad1"],
  forward: ["Pad12", "PadUp"],
  back: ["Pad13", "PadDown"],
  left: ["Pad14", "PadLeft"],
  right: ["Pad15", "PadRight"],
};

/** Lets the gamepad steer the ranking page, since over a menu no game passes the gamepad on. A button counts when it
 * is let go: its press would act in the menu that comes back as well. Gives the function that ends this. */
function steerByPad(cards: BoardCards): () => void {
  let before = new Set<string>();
  let now = new Set<string>();
  // The press that opened the page does nothing on it.
  const opening = new Set<string>();
  readPad(opening);
  const released = (code: string) => before.has(code) && !now.has(code) && !opening.delete(code);
  const input = {
    held: () => false,
    hit: (action: string) => PAD_CODES[action]?.some(released) ?? false,
  };
  let frame = requestAnimationFrame(function step() {
    frame = requestAnimationFrame(step);
    [before, now] = [now, before];
    readPad(now);
    cards.navigate(input);
  });
  return () => cancelAnimationFrame(frame);
}

/** Lets Enter and Space press the focused button of the ranking page, for the same reason. The menu that comes back
 * doesn't hear them. */
function pressFocused(event: KeyboardEvent): void {
  if (!["Enter", "Space"].includes(codeOf(event))) return;
  // The browser's own click would be a second press, which confirms what the first one has asked.
  event.preventDefault();
  event.stopPropagation();
  if (!event.repeat) pressSelected((event.target as Element).closest("button"));
}

/** Shows the ranking from a menu, whatever level is loaded. The promise settles when the page is closed. */
export async function showChessRanking(parent: HTMLElement): Promise<void> {
  const cards = new BoardCards(parent, () => {});
  const endPad = steerByPad(cards);
  await new Promise<void>((closed) => {
    openChessRanking(cards, closed);
    cards.overlay?.addEventListener("keydown", pressFocused);
  });
  endPad();
}
