// The content of each card. The buttons' `data-act` tells what they do.
import { html, type Markup } from "../../../core/markup";
import { formatMinSec } from "../../../core/time-text";
import { grouped, icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { PIRATE_UPGRADES, UPGRADE_KEYS, type UpgradeKey } from "../rules/catalogue";
import type { PirateSave } from "../rules/config";
import { maxHearts } from "../rules/formulas";
import type { RunResult } from "../rules/run";
import { hasAllUpgrades, priceOf, type ShopItem } from "../rules/shop";
import type { PirateRun } from "../rules/state";
import { ALL_UPGRADES, nextGoals } from "./next-goals";
import { coinTag, phrases } from "./pieces";

export interface ResultsCard extends RunResult {
  won: boolean;
  /** Whether a rewarded ad can double the run's coins. */
  canDouble: boolean;
}

function stat(label: string, value: string | Markup): Markup {
  return html`<div><small>${translate(label)}</small><b>${value}</b></div>`;
}

function mainButton(act: string, label: string): Markup {
  return html`<button type="button" class="k-main" data-act="${act}">${translate(label)}</button>`;
}

const shopButton = () =>
  html`<button type="button" class="k-btn" data-act="shop">${icon("⚓")} ${translate("Melhorias")}</button>`;

/** A button that gives a continue or coins for a life buoy or an ad. */
function giftButton(act: string, emoji: string, label: Markup, small: string): Markup {
  return html`
    <button type="button" class="k-gift" data-act="${act}">
      ${icon(emoji)} <span>${label}<small>${small}</small></span>
    </button>`;
}

const inMetres = (distance: number) => `${grouped(Math.floor(distance))} m`;

export function readyCard({ save, survivor }: PirateRun): Markup {
  const hint = survivor
    ? translate("Arraste para navegar · os canhões miram sozinhos")
    : translate("Arraste para desviar · os canhões atiram sozinhos");
  return html`
    <h2>${translate("Zarpar!")}</h2>
    <p class="k-line">${phrases(hint)}</p>
    <div class="k-stats">
      ${survivor ? stat("Melhor tempo", formatMinSec(save.bestTime)) : stat("Recorde", inMetres(save.best))}
      ${stat("Cofre", coinTag(save.coins))}${stat("Boias", html`${icon("🛟")} ${save.buoys}`)}
    </div>
    ${mainButton("go", "JOGAR")}${shopButton()}`;
}

export function offerCard(run: PirateRun, by: "buoy" | "ad"): Markup {
  const hearts = Array.from({ length: Math.min(5, maxHearts(run)) }, () => icon("❤️"));
  const [line, gift] =
    by === "buoy"
      ? [
          translate("Use uma boia salva-vidas e continue de onde parou."),
          giftButton(
            "buoy",
            "🛟",
            html`${translate("Usar boia")}`,
            translate("você tem {n}", { n: run.save.buoys }),
          ),
        ]
      : [
          translate("Volte com o casco cheio e continue de onde parou."),
          giftButton(
            "revive",
            "▶",
            html`${translate("Continuar")} <span class="k-price">${hearts}</span>`,
            translate("assista a um anúncio"),
          ),
        ];
  return html`
    <h2>${translate("Afundou!")}</h2>
    <div class="bw-scene"></div>
    <p class="k-line">${line}</p>
    ${gift}
    <button type="button" class="k-link" data-act="no">${translate("Não, obrigado")}</button>`;
}

export function resultsCard(run: PirateRun, { value, record, won, canDouble }: ResultsCard): Markup {
  const heading = won ? "Sobreviveu!" : record ? "Novo recorde!" : "Fim da viagem";
  // On the open sea, few runs sink a boss. Without one, the coins have the row to themselves.
  const bosses = (!run.survivor || run.bossesRun > 0) && stat("Chefes", html`${icon("☠")} ${run.bossesRun}`);
  const double = () =>
    giftButton(
      "double",
      "▶",
      html`${translate("Dobrar moedas")} ${coinTag(run.runCoins)}`,
      translate("assista a um anúncio"),
    );
  return html`
    <h2>${translate(heading)}</h2>
    <div class="k-stats">
      ${run.survivor ? stat("Tempo", formatMinSec(value)) : stat("Distância", inMetres(value))}
      ${stat("Moedas", coinTag(run.runCoins))}${bosses}
    </div>
    <ul class="bw-goals">${nextGoals(run, { value, record, won }).map((goal) => html`<li>${goal}</li>`)}</ul>
    ${canDouble && double()}${mainButton("again", "Jogar de novo")}${shopButton()}`;
}

interface ShopRow {
  item: ShopItem;
  emoji: string;
  name: string;
  /** The text as it is shown, already translated. */
  text: Markup;
  /** The price; null at the maximum. */
  price: number | null;
  pips?: Markup;
}

function shopRow({ item, emoji, name, text, price, pips }: ShopRow, vault: number): Markup {
  const off = price === null || price > vault;
  const label = translate(name);
  return html`
    <div class="bw-up">
      <span class="bw-upicon">${icon(emoji)}</span>
      <span class="bw-uptext"><b>${label}</b><small>${text}</small>${pips}</span>
      <button type="button" class="bw-buy${off ? " off" : ""}" data-act="buy-${item}" aria-disabled="${String(off)}"
        aria-label="${label}: ${price === null ? translate("MÁX") : grouped(price)}">
        ${price === null ? translate("MÁX") : coinTag(price)}
      </button>
    </div>`;
}

function buoyRow(save: PirateSave): ShopRow {
  const owned = translate("você tem {n}", { n: save.buoys });
  return {
    item: "buoy",
    emoji: "🛟",
    name: "Boia salva-vidas",
    text: phrases(`${translate("volta depois de afundar")} · ${owned}`),
    price: priceOf(save, "buoy"),
  };
}

function upgradeRow(save: PirateSave, key: UpgradeKey): ShopRow {
  const { icon: emoji, name, text, max } = PIRATE_UPGRADES[key];
  const level = save.up[key];
  const pips = Array.from({ length: max }, (_, i) => html`<i class="${i < level ? "on" : ""}"></i>`);
  return {
    item: key,
    emoji,
    name,
    text: html`${translate(text)}`,
    price: priceOf(save, key),
    pips: html`<span class="bw-pips" role="img" aria-label="${level} / ${max}">${pips}</span>`,
  };
}

export function shopCard({ save }: PirateRun, from: "ready" | "results"): Markup {
  const rows = [buoyRow(save), ...UPGRADE_KEYS.map((key) => upgradeRow(save, key))];
  return html`
    <h2>${icon("⚓")} ${translate("Melhorias")}</h2>
    <div class="k-stats">${stat("Cofre", coinTag(save.coins))}</div>
    <div class="bw-ups k-list">
      ${rows.map((row) => shopRow(row, save.coins))}
      ${hasAllUpgrades(save) && html`<p class="k-line">${ALL_UPGRADES()}</p>`}
    </div>
    ${mainButton("back", from === "ready" ? "JOGAR" : "Jogar de novo")}`;
}
