// The content of all cards. The `data-act` of a button tells what it does, as in "buy-ponte" for buying a bridge
// slab.
import { html, type Markup } from "../../../core/markup";
import { grouped, starRow } from "../../../kit/cards/pieces";
import { colon, translate } from "../../../texts/translate";
import type { DominoSiegeBattle } from "../rules/battle";
import { bossOf, isLastCastle, SIEGE_BOSS_COUNT } from "../rules/bosses";
import type { RoundReason } from "../rules/events";
import { BOSS, PLAYER, type Side } from "../rules/field";
import type { SiegeLevel, SiegeMode } from "../rules/levels";
import { type DominoSiegeSave, ownedKinds, type SiegeOffer } from "../rules/save";
import {
  SHIELD_POINTS,
  SIEGE_MAX_CARRY,
  SIEGE_SPECIAL_INFO,
  SIEGE_SPECIALS,
  type SpecialId,
} from "../rules/slabs";
import { bossSpriteName, CRESTS, SIEGE_PICTURES, specialPicture, spriteIconUrl } from "../view/pictures";

type Save = Readonly<DominoSiegeSave>;

function panel(content: Markup, size: "" | "small" | "wide" = ""): Markup {
  return html`<div class="k-panel kp-panel ${size}">${content}</div>`;
}

function mainButton(act: string, label: string): Markup {
  return html`<button type="button" class="k-main kp-go" data-act="${act}">${translate(label)}</button>`;
}

function link(act: string, label: string): Markup {
  return html`<button type="button" class="k-link kp-link" data-act="${act}">${translate(label)}</button>`;
}

function picture(key: string, classes = ""): Markup {
  return html`<img src="${SIEGE_PICTURES.url(key)}" alt="" class="${classes}" />`;
}

const coin = () => picture("coin", "kp-coin");

/** The icon of a special slab, with the number that the player has. */
function spSlab(kind: SpecialId, count = 0): Markup {
  return html`<span class="kp-sp">${picture(specialPicture(kind))}${count > 0 && html`<b>${count}</b>`}</span>`;
}

// Before a battle

function powerOf({ boss, mode, n }: SiegeLevel): string {
  if (mode === "ponte" && boss.castleOnly) return "Sem poder na ponte";
  return (n > SIEGE_BOSS_COUNT && boss.again) || boss.power;
}

function bossBlock(level: SiegeLevel): Markup {
  const { boss, mode, n } = level;
  return html`
    <div class="kp-boss">
      <img src="${spriteIconUrl(bossSpriteName(boss.sprite))}" alt="" />
      <div>
        <h2>${mode === "ponte" ? translate("Duelo na ponte") : translate("Cerco {n}", { n })}</h2>
        <h3>${translate(boss.name)}</h3>
        <p class="kp-power">${translate(powerOf(level), { n: boss.every ?? 0 })}</p>
      </div>
    </div>`;
}

function chip(kind: SpecialId, save: Save, carried: boolean): Markup {
  return html`
    <button type="button" class="kp-chip ${carried ? "on" : ""}" data-act="carry-${kind}" aria-pressed="${String(carried)}">
      ${spSlab(kind, save.owned[kind])}${translate(SIEGE_SPECIAL_INFO[kind].name)}
    </button>`;
}

function chips(save: Save, carry: readonly SpecialId[]): Markup {
  const kinds = ownedKinds(save);
  if (kinds.length === 0) {
    const text = translate("Vença chefes ou visite o ferreiro para ganhar keepstone especiais.");
    return html`<p class="k-line">${text}</p>`;
  }
  return html`
    <h4>${translate("Keepstone especiais (leve até {n})", { n: SIEGE_MAX_CARRY })}</h4>
    <div class="kp-chips">${kinds.map((kind) => chip(kind, save, carry.includes(kind)))}</div>`;
}

export function introCard(level: SiegeLevel, save: Save, carry: readonly SpecialId[]): Markup {
  const { bossHp, playerHp, tip, towers } = level;
  return panel(html`
    ${bossBlock(level)}
    <p class="k-line">
      <span>${translate("Vida do chefe")}${colon()}<b>${bossHp}</b> ·</span>
      <span>${translate("Seus ratos")}${colon()}<b>${playerHp}</b></span>
    </p>
    ${
      towers.length > 0 &&
      html`<p class="k-line">
        ${translate("Torres com arqueiros")}${colon()}<b>${towers.length}</b> ·
        ${translate("leve uma estrada até elas para derrubar")}
      </p>`
    }
    ${tip && html`<p class="kp-tip">${translate(tip)}</p>`}
    ${chips(save, carry)}
    ${mainButton("go", "ATACAR!")}${link("map", "Mapa")}`);
}

const HELP = [
  "Sua estrada sai do acampamento (embaixo) e vai até o PORTÃO do castelo.",
  "Toque numa laje da bolsa e depois numa casa brilhando: o brasão tem que casar com a ponta da estrada.",
  "Cada laje é um ataque: o brasão que fica aberto é o dano.",
  "Chegar ao portão, ou esvaziar a bolsa (batida), é o golpe forte e acaba a rodada.",
  "Escombro numa laje tranca a ponta do chefe: toque nela e depois na ponta vermelha.",
  "Laje dupla é cruzamento: abre mais uma ponta.",
  "Sem jogada? Compre da pedreira. Sem pedreira, passe a vez.",
];

export function helpCard(): Markup {
  const crest = (value: number) => html`<span>${picture(CRESTS[value])}<b>${value || "X"}</b></span>`;
  return panel(html`
    <h2>${translate("Como jogar")}</h2>
    <ul class="kp-help k-list">${HELP.map((line) => html`<li>${translate(line)}</li>`)}</ul>
    <div class="kp-legend">${[1, 2, 3, 4, 5, 6, 0].map(crest)}</div>
    ${mainButton("close", "Entendi")}`);
}

function effectOf(kind: SpecialId): string {
  return translate(SIEGE_SPECIAL_INFO[kind].text, { n: SHIELD_POINTS });
}

function ware(kind: SpecialId, save: Save): Markup {
  const { name, price } = SIEGE_SPECIAL_INFO[kind];
  return html`
    <div class="kp-item">
      ${spSlab(kind, save.owned[kind])}
      <h4>${translate(name)}</h4>
      <p>${effectOf(kind)}</p>
      <button type="button" class="kp-buy ${save.gold < price ? "poor" : ""}" data-act="buy-${kind}" data-once
        aria-disabled="${String(save.gold < price)}">${coin()}${price}</button>
    </div>`;
}

export function shopCard(save: Save): Markup {
  const motto = "Laje boa abre caminho, laje ruim abre o portão do vizinho!";
  return panel(
    html`
      <div class="kp-boss">
        <img src="${spriteIconUrl("npc_ferreiro")}" alt="" />
        <div><h2>${translate("Ferreiro")}</h2><p>${translate(motto)}</p></div>
      </div>
      <p class="kp-gold">${coin()}${grouped(save.gold)}</p>
      <div class="kp-shop k-list">${SIEGE_SPECIALS.map((kind) => ware(kind, save))}</div>
      ${link("close", "Voltar")}`,
    "wide",
  );
}

// Between rounds

/** A bridge has neither gate nor camp. */
const BRIDGE_REASONS: Partial<Readonly<Record<RoundReason, string>>> = {
  gate: "Seus ratos atravessaram a ponte!",
  camp: "O chefe atravessou a ponte!",
};

const ROUND_REASONS: Readonly<Record<RoundReason, string>> = {
  gate: "Seus ratos chegaram ao portão!",
  camp: "O chefe chegou ao acampamento!",
  batida: "Bolsa vazia: batida!",
  trancado: "Ninguém conseguiu jogar: vence quem chegou mais perto.",
  // This reason ends a whole battle, not only a round, and is shown only when the player has lost.
  ko: "A vida dos seus ratos acabou.",
};

function whyOver({ roundOver, spec }: DominoSiegeBattle): Markup {
  const { reason } = roundOver!;
  const why = (spec.mode === "ponte" && BRIDGE_REASONS[reason]) || ROUND_REASONS[reason];
  return html`<p class="k-line">${translate(why)}</p>`;
}

function health({ hp, maxHp }: DominoSiegeBattle, side: Side, name: string): Markup {
  const share = Math.round((100 * hp[side]) / maxHp[side]);
  return html`
    <div class="kp-hp ${side === BOSS ? "boss" : ""}">
      <span>${translate(name)}</span><i style="--share: ${share}%"></i><b>${hp[side]}</b>
    </div>`;
}

export function roundCard(battle: DominoSiegeBattle): Markup {
  const won = battle.roundOver!.winner === PLAYER;
  return panel(
    html`
      <h2>${translate(won ? "Rodada vencida!" : "Rodada perdida")}</h2>
      ${whyOver(battle)}
      ${health(battle, PLAYER, "Seus ratos")}${health(battle, BOSS, battle.spec.boss.name)}
      ${mainButton("next", "Próxima rodada")}`,
    "small",
  );
}

// After a battle

function prize(kind: SpecialId): Markup {
  return html`
    <button type="button" class="kp-chip" data-act="take-${kind}">
      ${spSlab(kind)}${translate(SIEGE_SPECIAL_INFO[kind].name)}<small>${effectOf(kind)}</small>
    </button>`;
}

export function wonCard({ gold, slabs, stars }: SiegeOffer): Markup {
  return panel(html`
    <h2>${translate("Vitória!")}</h2>
    ${starRow(stars)}
    <p class="kp-gold">+${gold}${coin()}</p>
    <h4>${translate("Escolha 1 laje nova")}</h4>
    <div class="kp-chips">${slabs.map(prize)}</div>`);
}

function fact(label: string, value: string): Markup {
  return html`<p class="k-line">${translate(label)}${colon()}<b>${value}</b></p>`;
}

/** Shows a beaten boss and the stars that the player has won at his castle. */
function fallenCastle(siege: number, won: number): Markup {
  const { name, sprite } = bossOf(siege);
  const sheet = SIEGE_PICTURES.url(bossSpriteName(sprite));
  return html`<li><i role="img" aria-label="${translate(name)}" style="--sheet:url(${sheet})"></i>${starRow(won)}</li>`;
}

/** Tells what the last eight castles have brought. Only at the first time, their stars can all be won: later the bosses
 * are too strong for that. */
function kingdomFree(last: number, save: Save): Markup {
  const castles = Array.from({ length: SIEGE_BOSS_COUNT }, (_, i) => last - SIEGE_BOSS_COUNT + 1 + i);
  const starsOf = (siege: number) => save.stars[siege] ?? 0;
  const stars = castles.reduce((sum, siege) => sum + starsOf(siege), 0);
  return html`
    <h2>${translate("O reino está livre!")}</h2>
    <p class="k-line">${translate("Os {n} castelos caíram: este era o último.", { n: SIEGE_BOSS_COUNT })}</p>
    <ul class="kp-castles">${castles.map((siege) => fallenCastle(siege, starsOf(siege)))}</ul>
    ${fact("Estrelas", last > SIEGE_BOSS_COUNT ? String(stars) : `${stars}/${3 * SIEGE_BOSS_COUNT}`)}
    ${fact("Duelos vencidos", String(save.duels))}
    <p class="k-line">${translate("Os chefes já voltam aos castelos, mais fortes.")}</p>`;
}

export function afterWinCard(siege: number, mode: SiegeMode, save: Save): Markup {
  if (mode === "ponte") {
    const words = html`<h2>${translate("Duelo vencido!")}</h2>${fact("Duelos vencidos", String(save.duels))}`;
    return panel(html`${words}${mainButton("map", "Mapa")}`, "small");
  }
  const words = html`
    <h2>${translate("Cerco vencido!")}</h2>
    <p class="k-line">${translate("O próximo chefe espera no mapa.")}</p>`;
  return panel(
    html`
      ${isLastCastle(siege) ? kingdomFree(siege, save) : words}
      ${mainButton("next", "Próximo cerco")}${link("map", "Mapa")}`,
    "small",
  );
}

export function lostCard(battle: DominoSiegeBattle): Markup {
  return panel(
    html`
      <h2>${translate(battle.spec.mode === "ponte" ? "Duelo perdido" : "O cerco falhou...")}</h2>
      ${whyOver(battle)}
      <p class="k-line">${translate("Os ratos voltam mais fortes. Tente outra vez!")}</p>
      ${fact("Dano no chefe", String(battle.dealt))}
      ${mainButton("retry", "Tentar de novo")}${link("map", "Mapa")}`,
    "small",
  );
}

// On the map

export function mapBar(): Markup {
  return html`
    <button type="button" data-act="pause" aria-label="${translate("Pausa")}"><i aria-hidden="true"></i></button>
    <button type="button" data-act="shop"><img src="${spriteIconUrl("npc_ferreiro")}" alt="" />${translate("Ferreiro")}</button>
    <button type="button" data-act="duel">${picture("sp_ponte")}${translate("Duelo na ponte")}</button>
    <button type="button" data-act="help" aria-label="${translate("Como jogar")}">?</button>`;
}
