// The footer with the privacy policy and the terms of use, on the title screen of either interface layer.
import { html, type Markup, raw } from "../core/markup";
import { GAME_CONFIG } from "../platform/config";
import { translate } from "../texts/translate";
import legalCss from "./legal.css?inline";

export const LEGAL_CSS = legalCss;

export function legalLinksHtml(): Markup {
  const links = [
    { url: GAME_CONFIG.privacyUrl, text: "Política de Privacidade" },
    { url: GAME_CONFIG.termsUrl, text: "Termos de Uso" },
  ]
    .filter(({ url }) => url)
    .map(({ url, text }) => html`<a href="${url}" target="_blank" rel="noopener">${translate(text)}</a>`);
  if (links.length === 0) return raw("");
  return html`<div class="legal">${links.map((link, i) => [i > 0 ? " · " : "", link])}</div>`;
}
