// The pages of the story, and what stands there when the hero has fallen or has won.
import { html, type Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import type { DifficultyDef, StoryPage } from "../rules/data";
import type { RpgHero } from "../rules/hero-record";
import { coin } from "./pieces";

export function storyScreen(pages: readonly StoryPage[], page: number): Markup {
  const { text = "", title = "" } = pages[page] ?? {};
  const last = page === pages.length - 1;
  return html`
    <div class="rpg-page" data-act="turn">
      <small>${page + 1}/${pages.length}</small>
      <h2>${translate(title)}</h2>
      <p>${translate(text)}</p>
      <div class="rpg-go">
        <button type="button" class="main k-main" data-act="next">${last ? translate("Começar") : `${translate("Continuar")} ▸`}</button>
        ${!last && html`<button type="button" data-act="skip">${translate("Pular")}</button>`}
      </div>
    </div>`;
}

/** `loss` is the gold that coming back costs. */
export function deathScreen(loss: number, inDungeon: boolean): Markup {
  const rise = inDungeon ? translate("Renascer na entrada") : translate("Renascer na vila");
  return html`
    <div class="rpg-page">
      <h2>${translate("Você caiu")}</h2>
      <p>${translate("Os gatos do Fazendeiro venceram desta vez…")}</p>
      <div class="rpg-go">
        <button type="button" class="main k-main" data-act="rise">${rise}${loss > 0 && html` <span class="rpg-sum">(−${loss} ${coin()})</span>`}</button>
        <button type="button" data-act="menu">${translate("Salvar e sair")}</button>
      </div>
    </div>`;
}

/** Who still has something to do is told what the next difficulty costs, and is asked to stay first. */
export function legendScreen(
  { level, name }: RpgHero,
  next: DifficultyDef | undefined,
  openQuests: number,
): Markup {
  const line = translate("Você derrotou o Fazendeiro Malaquias com {n}, nível {l}.", { n: name, l: level });
  const d = next && translate(next.name);
  const busy = openQuests > 0;
  const main = "main k-main";
  const warning = "Missões abertas: {n}. {d} recomeça todas; o convite volta quando não faltar nenhuma.";
  const onward =
    d &&
    html`
    <button type="button" class="${busy ? "" : main}" data-act="next">☠ ${translate("Começar {d}", { d })}</button>`;
  const stay = html`
    <button type="button" class="${busy || !d ? main : ""}" data-act="stay">${translate("Continuar explorando")}</button>`;
  return html`
    <div class="rpg-page">
      <h2>${translate("Lenda de Vellmire")}</h2>
      <p>${line}</p>
      ${d && busy && html`<p>${translate(warning, { n: openQuests, d })}</p>`}
      <div class="rpg-go">${busy ? [stay, onward] : [onward, stay]}</div>
    </div>`;
}
