// The cards and the HUD of ludo as functions of what they show.
import { html, type Markup } from "../../../core/markup";
import { cardHtml, type SegOption, segHtml } from "../../../kit/board/board-cards";
import { BOARD_SHEETS, boardSheetIconHtml } from "../../../kit/board/board-sheets";
import { translate } from "../../../texts/translate";
import { cardButton, labelled, leaveButtons, pauseTool, rotateTools } from "../board-markup";
import { levelOptions } from "../game-settings";
import { type LudoState, PIECES, SEATS } from "../rules/ludo";
import { formatDuration } from "../times";
import { LUDO_COLOR_KEYS, LUDO_COLOR_NAMES, LUDO_PALETTE } from "./ludo-pictures";
import type { LudoSettings } from "./ludo-settings";

export function seatSheet(seat: number): string {
  const own = `ludo_${LUDO_COLOR_KEYS[seat]}`;
  return BOARD_SHEETS.has(own) ? own : "peao_claro";
}

export function colourName(seat: number): string {
  return translate(LUDO_COLOR_NAMES[seat]);
}

/** The settings with one value for each picker and field of the card. */
export function draftOf({ seats, names, ...rest }: LudoSettings): Record<string, unknown> {
  const each = SEATS.flatMap((seat) => [
    [`seat${seat}`, seats[seat]],
    [`name${seat}`, names[seat]],
  ]);
  return { ...rest, ...Object.fromEntries(each) };
}

/** Turns what `draftOf` gave, with the player's changes, back into settings. */
export function settingsFrom(draft: Readonly<Record<string, unknown>>): LudoSettings {
  const { level, needSix, threeSixes, bonus } = draft;
  const seats = SEATS.map((seat) => draft[`seat${seat}`]);
  const names = SEATS.map((seat) => String(draft[`name${seat}`]));
  return { seats, names, level, needSix, threeSixes, bonus } as LudoSettings;
}

/** What ludo is about, by the rule that is chosen for leaving the yard. */
export function aimText({ needSix }: Pick<LudoSettings, "needSix">): string {
  return translate(
    "Leve seus 4 ratinhos até o centro. Tire {n} para sair; parar em cima de um adversário manda ele de volta, menos em estrela ou cor.",
    { n: needSix ? 6 : translate("1 ou 6") },
  );
}

export function setupCard(set: LudoSettings): Markup {
  const yes = translate("Sim");
  const no = translate("Não");
  const rule = (name: "needSix" | "threeSixes" | "bonus", label: string, off: string) =>
    html`<div class="chess-field"><small>${translate(label)}</small>${segHtml(name, set[name], [
      [true, yes],
      [false, off],
    ])}</div>`;
  const players: readonly SegOption[] = [
    ["human", labelled("🙂", "Pessoa")],
    ["ai", labelled("🤖", "Máquina")],
    ["off", html`— ${translate("Fora")}`],
  ];
  const row = (seat: number) => html`<div class="bg-seat" style="--c:${LUDO_PALETTE[seat]}">
    <span class="bg-swatch">${boardSheetIconHtml(seatSheet(seat), 26)}</span>
    ${segHtml(`seat${seat}`, set.seats[seat], players)}
    <input data-in="name${seat}" maxlength="14" value="${set.names[seat]}" placeholder="${colourName(seat)}" aria-label="${colourName(seat)}" autocomplete="off">
  </div>`;
  return cardHtml(
    labelled("🎲", "Ludo"),
    html`<div class="chess-fields">
        <p class="bg-sub">${aimText(set)}</p>
        ${SEATS.map(row)}
        <div class="chess-field"><small>${translate("Dificuldade da máquina")}</small>${segHtml("level", set.level, levelOptions())}</div>
        <div class="bg-rules">
          ${rule("needSix", "Precisa de 6 para sair", translate("1 ou 6"))}
          ${rule("threeSixes", "Três 6 seguidos perde a vez", no)}
          ${rule("bonus", "Capturar ou chegar: joga de novo", no)}
        </div>
      </div>
      <div class="chess-acts">
        <p class="bg-warn hidden" role="alert">${translate("Escolha pelo menos 2 jogadores.")}</p>
        ${cardButton("start", "▶", "Começar", "primary k-main")}${leaveButtons()}
      </div>`,
    "wide ludo-setup",
  );
}

/** Seats in the order of how far they have come, the winner first. */
function ranking(state: LudoState, winner: number): number[] {
  const order = (a: number, b: number) =>
    Number(b === winner) - Number(a === winner) ||
    state.home(b) - state.home(a) ||
    state.progress(b) - state.progress(a);
  return SEATS.filter((seat) => state.active[seat]).sort(order);
}

export function resultCard(
  state: LudoState,
  winner: number,
  seconds: number,
  nameOf: (seat: number) => string,
): Markup {
  const rows = ranking(state, winner).map((seat, place) => {
    const home = state.home(seat);
    return html`<tr><td>${translate("{n}º", { n: place + 1 })}</td><td><i style="color:${LUDO_PALETTE[seat]}">●</i> ${nameOf(seat)}</td>
      <td>${"🐭".repeat(home)}${"·".repeat(PIECES.length - home)}</td></tr>`;
  });
  return cardHtml(
    html`<span class="bg-won" style="--c:${LUDO_PALETTE[winner]}">${translate("{nome} venceu!", { nome: nameOf(winner) })}</span>`,
    html`<div class="chess-told">
        <div class="chess-kings">${boardSheetIconHtml(seatSheet(winner), 72)}</div>
        <table class="bg-places">${rows}</table>
        <p>${translate("Tempo de partida")} <b>${formatDuration(seconds)}</b></p>
      </div>
      <div class="chess-acts">
        ${cardButton("rematch", "🔁", "Revanche", "primary k-main")}
        <button type="button" data-a="new">${translate("Nova partida")}</button>${leaveButtons()}
      </div>`,
  );
}

export interface LudoHudState {
  readonly state: LudoState;
  readonly playing: boolean;
  /** 0 when nobody has rolled yet, or the die still rolls. */
  readonly die: number;
  readonly canRoll: boolean;
  readonly text: string;
  readonly matchTime: number;
  nameOf(seat: number): string;
}

/** Where the dots of each value lie in a square of three by three. */
const DOTS = ["", "22", "11 33", "11 22 33", "11 13 31 33", "11 13 22 31 33", "11 13 21 23 31 33"];

function dieHtml(die: number): Markup {
  const dots = DOTS[die].split(" ").filter(Boolean);
  return html`<div class="bg-die" role="img" aria-label="${die || "?"}">${
    die === 0 ? html`<b>?</b>` : dots.map(([row, column]) => html`<s style="grid-area:${row}/${column}"></s>`)
  }</div>`;
}

export function ludoHud({ state, playing, die, canRoll, text, matchTime, nameOf }: LudoHudState): Markup {
  const players = SEATS.filter((seat) => state.active[seat]).map((seat) => {
    const home = state.home(seat);
    const on = playing && seat === state.turn ? "on" : "";
    return html`<div class="bg-lplayer ${on}" style="--c:${LUDO_PALETTE[seat]}">${boardSheetIconHtml(seatSheet(seat), 30)}
      <span>${nameOf(seat)}</span><em><i>${"🐭".repeat(home)}</i> ${home}/${PIECES.length}</em></div>`;
  });
  return html`<div class="bg-lside">${players}</div>
    <div class="bg-turn" style="--c:${LUDO_PALETTE[state.turn]}">
      <div class="chess-status bg-lstatus">${text}<span class="chess-time">${formatDuration(matchTime)}</span></div>
      <div class="bg-dicebox">${dieHtml(die)}<button type="button" class="k-main roll" data-a="roll"${
        !canRoll && html` disabled`
      }>${labelled("🎲", "Rolar dado")}</button></div>
    </div>
    <div class="chess-tools">${rotateTools()}${pauseTool()}</div>`;
}
