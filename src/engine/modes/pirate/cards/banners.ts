// The texts of the banners over a run.
import { html, type Markup } from "../../../core/markup";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { type BOSS_NAMES, ESCORT_KINDS, type EscortKind } from "../rules/catalogue";
import type { BannerKey } from "../rules/events";

/** The only boss who is a woman, for languages in which that changes the text. */
const QUEEN: (typeof BOSS_NAMES)[number] = "Rainha das Marés";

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
    html`${icon("☠")} ${translate(name)} ${level > 1 && html`<br>${translate("nível {n}", { n: level })}`}`,
  bossSunk: (name) => {
    const line =
      name === QUEEN
        ? "{nome} afundou! Ela vai voltar mais forte…"
        : "{nome} afundou! Ele vai voltar mais forte…";
    return html`${translate(line, { nome: translate(name) })}`;
  },
  stronger: () => html`${icon("⚔")} ${translate("Seu navio ficou mais forte!")}`,
  siege: () => html`${translate("Cerco!")}`,
};
