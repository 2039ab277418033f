// The HUD of the journey: the run's bar, and what one can do on the map, in a battle and at a puzzle.
import "./hud.css";
import { html, type Markup } from "../../../core/markup";
import { boardSheetIconHtml } from "../../../kit/board/board-sheets";
import { icon } from "../../../kit/cards/pieces";
import { colon, translate } from "../../../texts/translate";
import { labelled, pauseTool, rotateTools, toolButton } from "../board-markup";
import { heartsHtml } from "./cards";
import { heroOf, JOURNEY_CHEESES, JOURNEY_TRICKS, STOP_KINDS, type TrickId } from "./rules/catalogue";
import type { JourneyFile, JourneyStop } from "./rules/journey-file";
import type { JourneyRun } from "./rules/run";

function runBar(run: JourneyRun, total: number): Markup {
  const { name, sheet } = heroOf(run.hero);
  const cheeses = run.cheeses.map((id) => {
    const { desc, icon: sign, name: cheese } = JOURNEY_CHEESES[id];
    return html`<span title="${translate(cheese)}${colon()}${translate(desc)}">${icon(sign)}</span>`;
  });
  return html`<div class="jr-bar">
    <span class="jr-who">${boardSheetIconHtml(sheet, 40)}<b>${translate(name)}</b></span>${heartsHtml(run)}
    <span title="${translate("Migalhas")}">${icon("🍞")} <b>${run.crumbs}</b></span>
    <span class="jr-cheeses ${cheeses.length === 0 && "jr-none"}">${cheeses.length > 0 ? cheeses : html`<small>${translate("sem queijos")}</small>`}</span>
    <span>${icon("📍")} ${Math.min(run.stop + 1, total)}/${total}</span>
  </div>`;
}

export function mapHud(run: JourneyRun, { regions, stops }: JourneyFile): Markup {
  const stop = stops[run.stop];
  return html`${runBar(run, stops.length)}${stop && !run.offer && nextStop(stop, regions[stop.region])}
    <div class="chess-tools">${toolButton("army", "🎒", translate("Exército"))}${rotateTools()}
      ${toolButton("home", "🏠", "", true, translate("Jornada do Rato"))}${pauseTool()}</div>`;
}

function nextStop(
  { kind, npc, sheet }: JourneyStop,
  region: JourneyFile["regions"][number] | undefined,
): Markup {
  const { icon: sign, name } = STOP_KINDS[kind];
  return html`<div class="jr-next k-panel">${boardSheetIconHtml(sheet, 56)}
    <span><small>${translate("Próxima parada")}${region && html` · ${icon(region.icon)} ${translate(region.name)}`}</small>
      <b>${translate(npc)}</b><small>${labelled(sign, name)}</small></span>
    <button type="button" data-a="go" class="primary k-main">${translate("Seguir em frente")} ${icon("➜")}</button></div>`;
}

export interface BattleHudState {
  readonly run: JourneyRun;
  readonly total: number;
  readonly stop: JourneyStop;
  readonly playing: boolean;
  /** Whether the battle is won, so that the player can't give it up any more. */
  readonly decided: boolean;
  readonly thinking: boolean;
  readonly check: boolean;
  /** Whether the player may act now. */
  readonly ready: boolean;
  /** The trick that waits for a square. */
  readonly trick: TrickId | "";
  /** The player moves twice in this turn. */
  readonly shouting: boolean;
}

export function battleHud(state: BattleHudState): Markup {
  const { check, decided, playing, run, stop, total } = state;
  return html`${runBar(run, total)}
    <div class="chess-status jr-foe ${check && playing && "check"}">${icon(STOP_KINDS[stop.kind].icon)} ${statusOf(state)}</div>
    ${tricksHtml(state)}
    <div class="chess-tools">${toolButton("army", "🎒", "", true, translate("Exército"))}${rotateTools()}
      ${toolButton("resign", "🏳", translate("Desistir (batalha)"), playing && !decided)}${pauseTool()}</div>`;
}

function statusOf({ check, playing, stop, thinking, trick }: BattleHudState): string | Markup {
  const nome = translate(stop.npc);
  if (!playing) return nome;
  if (thinking) return translate("{nome} está pensando…", { nome });
  const next = trick ? "Usando truque…" : check ? "Xeque! Proteja o rei" : "Sua vez";
  return html`${nome}<span class="jr-turn"><span> · </span>${translate(next)}</span>`;
}

function tricksHtml({ ready, run, shouting, trick }: BattleHudState): Markup | false {
  const charged = (Object.entries(run.tricks) as [TrickId, number][]).filter(([, count]) => count > 0);
  if (charged.length === 0) return false;
  const buttons = charged.map(([id, count]) => {
    const { desc, icon: sign, name } = JOURNEY_TRICKS[id];
    const title = `${translate(name)}${colon()}${translate(desc)}`;
    const on = trick === id || (id === "shout" && shouting);
    return html`<button type="button" class="k-paper ${on && "on"}" data-a="trick:${id}" data-once title="${title}" aria-label="${title} ×${count}"${!ready && html` disabled`}>${icon(sign)}<em>×${count}</em></button>`;
  });
  return html`<div class="jr-tricks" role="group" aria-label="${translate("Truques")}">${buttons}</div>`;
}

export interface StopPuzzleState {
  readonly run: JourneyRun;
  readonly total: number;
  readonly stop: JourneyStop;
  /** What is to be done now. */
  readonly text: string;
  readonly tries: number;
  readonly most: number;
  readonly ready: boolean;
}

export function stopPuzzleHud(state: StopPuzzleState): Markup {
  const { most, ready, run, stop, text, total, tries } = state;
  return html`${runBar(run, total)}
    <div class="chess-status jr-foe">${labelled("🧩", stop.npc)}<small>${text} · ${translate("Tentativas: {n}/{total}", { n: tries, total: most })}</small></div>
    <div class="chess-tools">${rotateTools()}${toolButton("resign", "🏳", translate("Desistir (batalha)"), ready)}${pauseTool()}</div>`;
}
