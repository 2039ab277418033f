// Small pieces of markup that the cards of the sports share.
import { html, type Markup } from "../../../core/markup";
import { BOARD_SHEETS } from "../../../kit/board/board-sheets";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { menuName } from "../../../ui/menu-name";
import { artUrl, picture } from "../../../ui/pieces";
import { rosterChar, SPORTS_ROSTER } from "../athletes";
import { SPORTS_CATALOGUE, type SportId } from "../rules/catalogue";

const SPORT_ICONS: Readonly<Record<SportId, string>> = {
  volley: "icone_volei",
  soccer: "icone_futebol",
  basket: "icone_basquete",
  tennis: "icone_tenis",
  pingpong: "icone_pingpong",
  badminton: "icone_badminton",
  hockey: "icone_hoquei",
  dodgeball: "icone_queimada",
  bowling: "icone_boliche",
};

/** Adds style rules with the pictures of all athletes to the page, so that markup can use them by name. Gives the
 * function that removes the rules. */
export function dressFaces(): () => void {
  const style = document.createElement("style");
  const sheets = new Set(SPORTS_ROSTER.chars.map(({ sheet }) => sheet));
  style.textContent = [...sheets]
    .map((sheet) => `[data-face="${CSS.escape(sheet)}"]{background-image:url(${BOARD_SHEETS.url(sheet)})}`)
    .join("");
  document.head.append(style);
  return () => style.remove();
}

/** The picture of an athlete who looks at the viewer. `size` is in units of the card. */
export function face(id: string, size: number, classes = ""): Markup {
  return html`<i class="sp-face ${classes}" style="--s:${size}" data-face="${rosterChar(id).sheet}"></i>`;
}

export function faces(ids: readonly string[], size: number, classes = ""): Markup {
  return html`<span class="sp-faces">${ids.map((id) => face(id, size, classes))}</span>`;
}

/** The picture of a sport, or its emoji if the game has no picture. */
export function sportPicture(sport: SportId): Markup {
  const key = SPORT_ICONS[sport];
  return artUrl(key)
    ? picture(key, "sp-art")
    : html`<span class="sp-art">${SPORTS_CATALOGUE[sport].icon}</span>`;
}

export function sportTitle(sport: SportId): Markup {
  return html`${sportPicture(sport)} ${translate(SPORTS_CATALOGUE[sport].name)}`;
}

/** An icon, and a text beside it. */
export function labelled(sign: string, text: string): Markup {
  return html`${icon(sign)} ${text}`;
}

export function actButton(act: string, label: string | Markup, classes = ""): Markup {
  return html`<button type="button" data-a="${act}" class="${classes}">${label}</button>`;
}

export function menuButton(): Markup {
  return actButton("menu", labelled("🏠", translate(menuName())));
}
