// The two windows of adventures: the shop, and the list of the player's powers.
import type { PlayHost } from "../../contracts/play";
import { html, type Markup } from "../../core/markup";
import { warnOnce } from "../../core/warn-once";
import { CardLayer } from "../../kit/cards/card-layer";
import type { ShopItem } from "../../level/rule-def";
import { translate } from "../../texts/translate";
import { escapeKbd } from "../../ui/glyphs";
import { artUrl, picture } from "../../ui/pieces";
import { hitsFixed, POWERS_KEYS } from "../fixed-keys";
import type { Rules } from "../rules/rules";
import { type Count, weaponLevel, weaponOf } from "./blows";
import { barOf, COIN, isOwned, isSound, offerId, POWER_ITEMS, purchase } from "./shop";
import { SHIELD_AFTER, type ToolBelt } from "./tool-belt";
import "./powers.css";

interface WindowsPlay {
  readonly host: PlayHost;
  readonly rules: Rules;
  readonly belt: ToolBelt;
  readonly hub: { meetPurse(): void };
  readonly visits: { noteBought(power: string): void };
  refreshHud(): void;
}

interface PowerCard {
  readonly name: string;
  readonly text: string;
  readonly icon: string;
  readonly tag?: string;
}

export class PowerWindows {
  private layer: CardLayer | null = null;

  constructor(private readonly play: WindowsPlay) {}

  get open(): boolean {
    return this.layer?.open ?? false;
  }

  /** Must be called once a frame while a window is open. */
  update(): void {
    const { input } = this.play.host;
    const { menuKeys } = input;
    if (menuKeys.hit("cancel") || hitsFixed(input, POWERS_KEYS)) this.close();
    else this.layer?.navigate(menuKeys);
  }

  close(): void {
    this.layer?.hide();
  }

  openShop(title: string, offers: readonly ShopItem[]): void {
    const { host } = this.play;
    const { id } = host.level.def;
    const sound = offers.filter((offer, i) => {
      if (isSound(offer)) return true;
      warnOnce(`[loja] ${id}: oferta inválida em ${title}[${i}]`);
      return false;
    });
    const { stars } = host.progress.summary();
    const content = () => this.shop(title, sound, stars);
    const acts = Object.fromEntries(
      sound.map((offer) => [offerId(offer), () => this.buy(offer, stars, content)]),
    );
    this.show(content(), acts);
  }

  openPowers(): void {
    const { belt } = this.play;
    const powers = powersOf(belt.count, belt.water);
    const cards = powers.map(
      ({ icon, name, tag, text }) =>
        html`<div class="pw-card owned">${pictureOf(icon)}<b>${translate(name)}</b><small>${escapeKbd(translate(text, { n: SHIELD_AFTER }))}</small>${tag ? html`<span class="pw-tag">${tag}</span>` : ""}</div>`,
    );
    const list = powers.length > 0 ? cards : html`<p>${translate("Ainda nada. Fale com os moradores!")}</p>`;
    const about = "Tudo o que a Lumo já conseguiu. Compre mais com o Grande Castor Andante.";
    this.show(panel("Poderes", about, html`<div class="pw-grid k-list">${list}</div>`), {});
  }

  private show(content: Markup, acts: Readonly<Record<string, () => void>>): void {
    const { sfx, ui } = this.play.host;
    ui.setPrompt(null);
    this.layer ??= new CardLayer(ui.el, (name) => sfx.play(name));
    this.layer.show(content, { ...acts, close: () => this.close() });
  }

  private buy(offer: ShopItem, stars: number, content: () => Markup): void {
    const { belt, host, hub, rules, visits } = this.play;
    hub.meetPurse();
    const changes = purchase(offer, belt.count, stars);
    if (!changes) {
      this.layer?.redraw(content());
      return;
    }
    for (const [item, n] of Object.entries(changes)) rules.add(item, n);
    visits.noteBought(offer.id);
    if (offer.id === "mochila") belt.refill();
    this.play.refreshHud();
    host.sfx.play("crystal");
    host.ui.toast(boughtText(offer), "#ffd21f");
    this.layer?.redraw(content());
  }

  private shop(title: string, offers: readonly ShopItem[], stars: number): Markup {
    const { count } = this.play.belt;
    const coins = count(COIN);
    const cards = offers.map((offer) => {
      const owned = isOwned(offer, count);
      return html`<div class="pw-card${owned ? " owned" : ""}">${pictureOf(offer.icon)}<b>${translate(offer.name, { n: 1 })}</b><small>${translate(offer.desc ?? "")}</small>${owned ? html`<span class="pw-tag">✓ ${translate("Seu")}</span>` : buyButton(offer, count, stars)}</div>`;
    });
    const wallet = html`<p class="pw-wallet"><span>${picture("icon_coin")} ${coins}</span><span>${picture("star")} ${stars}</span></p>`;
    const about = offers.some(({ id }) => POWER_ITEMS.includes(id))
      ? "Troque o que você juntou por poderes. Cada um fica com a Lumo para sempre."
      : "";
    return panel(title, about, html`${wallet}<div class="pw-grid k-list">${cards}</div>`);
  }
}

function panel(title: string, about: string, content: Markup): Markup {
  return html`<div class="k-panel pw-panel"><h2>${translate(title)}</h2>${about && html`<p>${translate(about)}</p>`}${content}<button type="button" class="k-main" data-act="close">${translate("Fechar")}</button></div>`;
}

function buyButton(offer: ShopItem, count: Count, stars: number): Markup {
  const bar = barOf(offer, count, stars);
  if (bar) {
    const reasons = {
      weapon: () => translate("compre a anterior"),
      power: () => translate("precisa de outro poder"),
      stars: () => translate("{n} estrelas", { n: offer.stars ?? 0 }),
    };
    return html`<button type="button" class="pw-barred" disabled>${reasons[bar]()}</button>`;
  }
  const poor = count(COIN) < offer.price ? html` disabled` : "";
  return html`<button type="button" data-act="${offerId(offer)}" data-once${poor}>${picture("icon_coin")} ${offer.price}</button>`;
}

function pictureOf(icon = ""): Markup {
  return picture(artUrl(icon) ? icon : "icon_gear");
}

/** Gives the powers that the player has, with a text about each. */
function powersOf(count: Count, water: number): PowerCard[] {
  const weapon = weaponOf(count);
  const all: (PowerCard & { owned: boolean })[] = [
    {
      owned: count("graveto") + count("arma") > 0,
      name: weapon.name,
      text: "Golpe na frente [@attack] e giro em volta [@special].",
      icon: weapon.icon,
      tag: `${translate("Nível")} ${weaponLevel(count) + 1}`,
    },
    {
      owned: count("vassoura") > 0,
      name: "Vassoura",
      text: "Varre a sujeira do caminho. Bate fraco, mas empurra.",
      icon: "poder_vassoura",
    },
    {
      owned: count("mochila") > 0,
      name: "Mochila de água",
      text: "Apaga fogo. Encha em poços e fontes.",
      icon: "poder_mochila",
      tag: `${Math.round(water)}%`,
    },
    {
      owned: count("tiro") > 0,
      name: "Tiro mágico",
      text: "Bola de energia que acerta de longe.",
      icon: "poder_tiro",
    },
    {
      owned: count("escudo") > 0,
      name: "Escudo",
      text: "Aguenta um golpe e volta depois de {n} s.",
      icon: "poder_escudo",
    },
    {
      owned: count("forca") > 0,
      name: "Força",
      text: "Todos os golpes batem mais forte.",
      icon: "poder_forca",
      tag: `×${count("forca")}`,
    },
    {
      owned: count("vida") > 0,
      name: "Corações extras",
      text: "Mais vida para aguentar os chefes.",
      icon: "poder_vida",
      tag: `+${count("vida")}`,
    },
  ];
  return all.filter(({ owned }) => owned);
}

/** Gives the message after a purchase. A shop may sell other things than powers, too. */
export function boughtText({ id, name }: ShopItem): string {
  const p = translate(name, { n: 1 });
  return POWER_ITEMS.includes(id) ? translate("Novo poder: {p}!", { p }) : `+1 ${p}`;
}
