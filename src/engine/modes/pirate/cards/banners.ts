// What the banners over a run say.
import { html, type Markup } from "../../../core/markup";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { ESCORT_KINDS, type EscortKind } from "../rules/catalogue";
import type { BannerKey } from "../rules/events";
import { phrases } from "./pieces";

type BannerText = (name: string, count: number) => Markup;

export const BANNERS: Readonly<Record<BannerKey, BannerText>> = {
  buoy: (_, owned) => html`${icon("🛟")} ${translate("Boia salva-vidas!")} (${owned})`,
  heart: () => html`${icon("❤️")} ${translate("+1 coração")}`,
  goldHeart: () => html`${icon("💛")} ${translate("+1 coração máximo!")}`,
  medicHeart: () => html`${icon("✚")} ${translate("+1 coração")}`,
  escort: (kind) => {
    const { icon: emoji, name } = ESCORT_KINDS[kind as EscortKind];
    return html`${icon(emoji)} ${translate(name)} ${translate("a bordo!")}`;
  },
  boss: (name, level) =>
    html`${icon("☠")} ${phrases(translate(name) + (level > 1 ? ` · ${translate("nível {n}", { n: level })}` : ""))}`,
  bossSunk: (name) =>
    html`${translate("{nome} afundou! Ele vai voltar mais forte…", { nome: translate(name) })}`,
  stronger: () => html`${icon("⚔")} ${translate("Seu navio ficou mais forte!")}`,
  siege: () => html`${translate("Cerco!")}`,
};
