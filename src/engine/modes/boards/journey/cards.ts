// The cards of the journey as functions of what they show.
import "./cards.css";
import { html, type Markup } from "../../../core/markup";
import { TICK } from "../../../core/signs";
import { cardHtml } from "../../../kit/board/board-cards";
import { boardSheetIconHtml, figureTop } from "../../../kit/board/board-sheets";
import { icon } from "../../../kit/cards/pieces";
import { colon, quoted, translate } from "../../../texts/translate";
import { menuName } from "../../../ui/menu-name";
import { cardButton, labelled, leaveButtons } from "../board-markup";
import { formatDuration } from "../times";
import { pieceSheet } from "../variant/variant-board-view";
import { MOST, VETERAN } from "./rules/army";
import { crumbsFor, type Losses } from "./rules/battle";
import {
  type CheeseId,
  heroOf,
  JOURNEY_CHEESES,
  JOURNEY_HEROES,
  JOURNEY_PIECES,
  JOURNEY_TRICKS,
  PIECE_BY_LETTER,
  STOP_KINDS,
  type TrickId,
} from "./rules/catalogue";
import { isBattle, type JourneyFile, type JourneyStop } from "./rules/journey-file";
import {
  isHeroUnlocked,
  isNeeded,
  type JourneyMeta,
  type JourneyOffer,
  type JourneyRun,
  offerPrice,
} from "./rules/run";

const said = (text: string) => html`<p class="jr-say">${quoted(translate(text))}</p>`;
const face = (sheet: string, size: number) =>
  html`<div class="jr-face" style="--top:${figureTop(sheet)}">${boardSheetIconHtml(sheet, size)}</div>`;
const pieceName = (type: number) => translate(JOURNEY_PIECES[type].name);

export function heartsHtml({ hearts, maxHearts }: Pick<JourneyRun, "hearts" | "maxHearts">): Markup {
  const signs = Array.from({ length: maxHearts }, (_, i) => icon(i < hearts ? "❤️" : "🖤"));
  return html`<span class="jr-hearts" title="${translate("Corações")}">${signs}</span>`;
}

export function noJourneyCard(): Markup {
  return cardHtml(
    labelled("🧀", "Jornada do Rato"),
    html`<p class="k-line">${translate("Este jogo não tem journey.json.")}</p>${cardButton("games", "🎲", "Jogos", "primary k-main")}`,
  );
}

export function homeCard(
  { stops, title }: JourneyFile,
  run: JourneyRun | null,
  meta: Readonly<JourneyMeta>,
): Markup {
  const total = stops.length;
  const goesOn =
    run &&
    html`<div class="jr-run">
    <span><b>${labelled("▶", "Jornada em andamento")}</b>
      <small>${translate(heroOf(run.hero).name)} · ${translate("Parada {n} de {total}", { n: run.stop + 1, total })} · ${heartsHtml(run)} · <span>${icon("🍞")} ${run.crumbs}</span></small></span>
    <button type="button" data-a="continue" class="primary k-main">${translate("Continuar")}</button>
  </div>`;
  return cardHtml(
    labelled("🧀", title),
    html`<p class="bg-sub jr-story">${translate(
      "O Gato Rei tomou o Reino de Vellmire. Atravesse o jardim, o porão e o castelo desafiando quem estiver no caminho. Seu exército é para sempre: peça capturada fica ferida, peão promovido vira dama. Sem corações, a jornada recomeça.",
    )}</p>
      ${goesOn}
      <p class="jr-label">${translate(run ? "Ou comece uma nova com:" : "Escolha seu herói:")}</p>
      <div class="jr-heroes">${Object.keys(JOURNEY_HEROES).map((id) => heroButton(id, stops, meta))}</div>
      <p class="jr-meta"><span>${icon("🗺")} ${translate("Tentativas")}${colon()}${meta.runs}</span> · <span>${icon("👑")} ${translate("Vitórias")}${colon()}${meta.wins}</span> · <span>${icon("📍")} ${translate("Mais longe")}${colon()}${meta.bestStop}/${total}</span></p>
      <div class="chess-row">${cardButton("games", "🎲", "Jogos")}${cardButton("awards", "🏆", "Conquistas")}${cardButton("menu", "🏠", menuName())}</div>`,
    "wide jr-home",
  );
}

function heroButton(id: string, stops: readonly JourneyStop[], meta: Readonly<JourneyMeta>): Markup {
  const { army, desc, name, sheet, unlock } = heroOf(id);
  const open = isHeroUnlocked(id, meta);
  const nome = translate(stops.find((stop) => stop.id === unlock)?.npc ?? unlock);
  const line = open
    ? translate(desc)
    : html`${icon("🔒")} ${translate("Vença {nome} para liberar", { nome })}`;
  return html`<button type="button" class="k-paper jr-hero ${!open && "locked"}" data-a="hero:${id}"${!open && html` disabled`}>
    ${boardSheetIconHtml(sheet, 48)}<span><b>${translate(name)}</b><small>${line}</small>
    <span class="jr-army">${army.map((type) => boardSheetIconHtml(pieceSheet(type), 20))}</span></span></button>`;
}

function ruleOf({ rules }: JourneyStop): string {
  if (rules.kingStyle === "frog") return translate("Regra: o rei dele anda 1 casa ou pula em L.");
  if (rules.kingStyle === "cat") return translate("Regra: o rei dele anda como uma dama.");
  if (rules.spawn) return translate("Regra: a cada {n} turnos nasce um peão inimigo.", { n: rules.spawn });
  return rules.fog ? translate("Regra: névoa. Você só vê perto das suas peças e aonde elas podem ir.") : "";
}

function enemyIcons({ kind, rows, sheet }: JourneyStop): Markup[] {
  return [...rows.join("")].flatMap((letter) => {
    const piece = PIECE_BY_LETTER.get(letter);
    if (!piece) return [];
    return [boardSheetIconHtml(kind === "boss" && letter === "k" ? sheet : pieceSheet(-piece), 28)];
  });
}

/** The card of a stop, with buttons by its kind. The last stop offers no prize, since nobody could use it. */
export function stopCard(run: JourneyRun, stop: JourneyStop, last: boolean): Markup {
  const { kind, npc, say, sheet } = stop;
  const { icon: sign, name } = STOP_KINDS[kind];
  const rule = ruleOf(stop);
  const fights = isBattle(stop);
  return cardHtml(
    translate(npc),
    html`<div class="chess-told">
        <small class="jr-kind">${labelled(sign, name)}</small>
        ${face(sheet, 160)}${say && said(say)}
        ${rule && html`<p class="jr-rule">${icon("⚠️")} ${rule}</p>`}
        ${fights && html`<p class="jr-army" title="${translate("Exército dele")}">${enemyIcons(stop)}</p>`}
        ${fights && !last && html`<p class="k-line">${icon("🏆")} ${translate("Prêmio: {n} migalhas + 1 recompensa", { n: crumbsFor(run, stop) })}</p>`}
      </div>
      <div class="chess-acts">${stopActions(stop, run)}</div>`,
    "bg-stop",
  );
}

function stopActions(stop: JourneyStop, { hearts, maxHearts }: JourneyRun): Markup | Markup[] {
  switch (stop.kind) {
    case "shop":
      return cardButton("shop", "🛒", "Ver a loja", "primary k-main");
    case "rest":
      return cardButton(
        "rest",
        "🔥",
        hearts < maxHearts ? "Descansar (cura as feridas e +1 ❤️)" : "Descansar (cura as feridas)",
        "primary k-main",
      );
    case "puzzle":
      return html`${cardButton("puzzle", "🧩", "Resolver", "primary k-main")}<button type="button" data-a="skip">${translate("Pular")}</button>`;
    case "event":
      return stop.choices.map(
        ({ text }, i) =>
          html`<button type="button" data-a="choice${i}" class="${i === 0 && "primary k-main"}">${translate(text)}</button>`,
      );
    default:
      return html`${cardButton("fight", "⚔️", "Desafiar!", "primary k-main")}${cardButton("army", "🎒", "Exército")}`;
  }
}

export function offerHtml({ id, kind, type }: JourneyOffer): Markup {
  const line = (picture: Markup, name: string, desc: string) =>
    html`${picture}<span><b>${translate(name)}</b><small>${translate(desc)}</small></span>`;
  const sign = (emoji: string) => html`<span class="jr-sign">${icon(emoji)}</span>`;
  if (kind === "unit") {
    const { desc, name } = JOURNEY_PIECES[type!]!;
    return line(boardSheetIconHtml(pieceSheet(type!), 48), name, desc);
  }
  if (kind === "heart") return line(sign("❤️"), "Coração", "Recupera 1 coração.");
  if (kind === "heal") return line(sign("🩹"), "Curativo", "Cura todas as peças feridas.");
  const entry = kind === "cheese" ? JOURNEY_CHEESES[id as CheeseId] : JOURNEY_TRICKS[id as TrickId];
  return line(sign(entry.icon), entry.name, entry.desc);
}

export function shopCard({ npc }: JourneyStop, run: JourneyRun, stock: readonly JourneyOffer[]): Markup {
  const { crumbs, shop } = run;
  const goods = stock.map((offer, i) => {
    const price = offerPrice(offer);
    const sold = !shop?.includes(offer);
    const forSale = !sold && price <= crumbs && isNeeded(run, offer);
    return html`<button type="button" class="k-paper jr-offer" data-a="buy${i}"${!forSale && html` disabled`}>${offerHtml(offer)}<em>${sold ? TICK : html`${icon("🍞")} ${price}`}</em></button>`;
  });
  return cardHtml(
    labelled("🛒", npc),
    html`<p class="k-line">${icon("🍞")} ${translate("Você tem {n} migalhas", { n: crumbs })}</p>
      <div class="jr-offers">${goods}</div>
      <div class="chess-row">${cardButton("army", "🎒", "Exército")}${cardButton("on", "➜", "Seguir caminho", "primary k-main")}</div>`,
    "wide jr-goods",
  );
}

export function offerCard(offers: readonly JourneyOffer[]): Markup {
  const buttons = offers.map(
    (offer, i) =>
      html`<button type="button" class="k-paper jr-offer" data-a="take${i}">${offerHtml(offer)}</button>`,
  );
  return cardHtml(
    labelled("🎁", "Escolha uma recompensa"),
    html`<div class="jr-offers">${buttons}</div>
      <div class="chess-row">${cardButton("army", "🎒", "Exército")}<button type="button" data-a="none">${translate("Não quero nada")}</button></div>`,
    "wide jr-goods",
  );
}

export function armyCard({ army, cheeses, tricks }: JourneyRun): Markup {
  const units = army.map(({ hurt, type, xp }) => {
    const stars = xp >= VETERAN ? labelled("⭐", "Veterano") : "✦".repeat(xp) + "·".repeat(VETERAN - xp);
    return html`<div class="jr-unit ${hurt > 0 && "hurt"}" title="${translate(JOURNEY_PIECES[type].desc)}">
      ${boardSheetIconHtml(pieceSheet(type), 40)}<b>${pieceName(type)}</b><small>${stars}</small>
      ${hurt > 0 && html`<small>${labelled("🤕", "Ferida")}</small>`}</div>`;
  });
  const row = (sign: string, name: string, desc: string) =>
    html`<p class="jr-row">${icon(sign)} <b>${name}</b> <small>${translate(desc)}</small></p>`;
  const none = html`<p class="jr-row"><small>${translate("Nenhum ainda.")}</small></p>`;
  const owned = cheeses.map((id) => {
    const { desc, icon: sign, name } = JOURNEY_CHEESES[id];
    return row(sign, translate(name), desc);
  });
  const charged = (Object.entries(tricks) as [TrickId, number][])
    .filter(([, count]) => count > 0)
    .map(([id, count]) => {
      const { desc, icon: sign, name } = JOURNEY_TRICKS[id];
      return row(sign, `${translate(name)} ×${count}`, desc);
    });
  return cardHtml(
    labelled("🎒", "Exército"),
    html`<div class="jr-scroll">
        <p class="bg-sub">${translate(
          "No máximo {max} peças lutam, e os peões sobram primeiro. Peças feridas ficam de fora da próxima batalha. {n} capturas = veterana (não se fere).",
          { max: MOST, n: VETERAN },
        )}</p>
        <div class="jr-units">${units}</div>
        <p class="jr-label">${labelled("🧀", "Queijos")}</p>${owned.length > 0 ? owned : none}
        <p class="jr-label">${labelled("🃏", "Truques")}</p>${charged.length > 0 ? charged : none}
      </div>
      <button type="button" data-a="back" class="primary k-main">${translate("Voltar")}</button>`,
    "wide jr-bag",
  );
}

const stat = (name: string, value: Markup | string | number) =>
  html`<div><small>${translate(name)}</small><b>${value}</b></div>`;

export interface Victory {
  readonly stop: JourneyStop;
  readonly run: JourneyRun;
  readonly losses: Losses;
  readonly crumbs: number;
  readonly seconds: number;
  /** Name of a hero whom this victory has set free. */
  readonly unlocked: string;
  readonly last: boolean;
}

export function victoryCard({ crumbs, last, losses, run, seconds, stop, unlocked }: Victory): Markup {
  const list = (sign: string, label: string, types: readonly number[]) =>
    types.length > 0 &&
    html`<p class="jr-row">${icon(sign)} ${translate(label)} ${types.map(pieceName).join(", ")}</p>`;
  return cardHtml(
    translate("Vitória!"),
    html`<div class="chess-told">${face(stop.sheet, 64)}<b>${translate(stop.npc)}</b>${stop.sayWin && said(stop.sayWin)}
        <div class="k-stats">${stat("Migalhas", html`+${crumbs} ${icon("🍞")}`)}${stat("Tempo", formatDuration(seconds))}${stat("Corações", heartsHtml(run))}</div>
        ${!last && list("🤕", "Feridas (ficam de fora da próxima):", losses.wounded)}
        ${list("⭐", "Veteranos não se ferem:", losses.veterans)}
        ${list("💀", "Perdidas para sempre (Roquefort):", losses.dead)}
        ${unlocked && html`<p class="jr-rule">${icon("🔓")} ${translate("Novo herói liberado: {nome}", { nome: translate(unlocked) })}</p>`}
      </div>
      <div class="chess-acts">${last ? cardButton("on", "👑", "Fim da jornada!", "primary k-main") : cardButton("on", "🎁", "Recompensa", "primary k-main")}</div>`,
  );
}

/** The card after a battle that the player hasn't won. */
export function againCard(
  stop: JourneyStop,
  run: JourneyRun,
  title: string,
  line: string,
  hearts: boolean,
  reason = "",
): Markup {
  return cardHtml(
    translate(title),
    html`<div class="chess-told">${face(stop.sheet, 72)}${reason && html`<p class="k-line">${reason}</p>`}<p class="k-line">${translate(line)}</p>${hearts && html`<p>${heartsHtml(run)}</p>`}</div>
      <div class="chess-acts">${cardButton("again", "⚔️", "Tentar de novo", "primary k-main")}${cardButton("map", "🗺", "Voltar para a trilha")}</div>`,
  );
}

export function puzzleCard({ npc, sayWin, sheet }: JourneyStop, solved: boolean, crumbs: number): Markup {
  const line = solved ? sayWin || "Muito bem!" : "Hu-hu… não foi desta vez. Siga em frente, pequeno.";
  return cardHtml(
    translate(npc),
    html`<div class="chess-told"><small class="jr-kind">${translate("Enigma")}</small>${face(sheet, 64)}${said(line)}
        ${solved && html`<p class="k-line">+${crumbs} ${icon("🍞")}</p>`}</div>
      <div class="chess-acts">${solved ? cardButton("on", "🎁", "Recompensa", "primary k-main") : cardButton("on", "➜", "Seguir caminho", "primary k-main")}</div>`,
  );
}

export function endCard({ army, hero, over, seconds, stop, won }: JourneyRun, total: number): Markup {
  const free = over === "win";
  return cardHtml(
    translate(free ? "Vellmire está livre!" : "Fim da jornada"),
    html`<div class="chess-told">${face(free ? heroOf(hero).sheet : "rei_escuro", 72)}
        <p class="k-line">${translate(
          free
            ? "Você derrotou o Gato Rei. Os ratos fazem festa no castelo!"
            : "Sem corações… mas o próximo herói vai mais longe.",
        )}</p>
        <div class="k-stats">${stat("Paradas", `${stop}/${total}`)}${stat("Batalhas vencidas", won)}${seconds !== undefined && stat("Tempo", formatDuration(seconds))}</div>
        <p class="jr-army">${army.map(({ type }) => boardSheetIconHtml(pieceSheet(type), 28))}</p></div>
      <div class="chess-acts">${cardButton("new", "🧀", "Nova jornada", "primary k-main")}${leaveButtons()}</div>`,
  );
}
