// The pages of the story, and the screens for a hero who has died or has won.
import { html, type Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import { menuName } from "../../../ui/menu-name";
import type { DifficultyDef, StoryPage } from "../rules/data";
import { deathPrice } from "../rules/harm";
import type { RpgHero } from "../rules/hero-record";
import type { Valley } from "../rules/valley-record";
import { coin } from "./pieces";

/** The ids of cats in the monster table begin like this. */
const CATS = /^gat[oa]_/;

/** `close` is the text of the last page's button. */
export function storyScreen(pages: readonly StoryPage[], page: number, close: string): Markup {
  const { text = "", title = "" } = pages[page] ?? {};
  const last = page === pages.length - 1;
  return html`
    <div class="rpg-page" data-act="turn">
      <small>${page + 1}/${pages.length}</small>
      <h2>${translate(title)}</h2>
      <p>${translate(text)}</p>
      <div class="rpg-go">
        <button type="button" class="main k-main" data-act="next">${last ? translate(close) : `${translate("Continuar")} ▸`}</button>
        ${!last && html`<button type="button" data-act="skip">${translate("Pular")}</button>`}
      </div>
    </div>`;
}

export function deathScreen(v: Valley): Markup {
  const { dungeon, felledBy, test } = v;
  const loss = deathPrice(v);
  const winners = CATS.test(felledBy)
    ? "Os gatos do Fazendeiro venceram desta vez…"
    : "Desta vez eles foram mais fortes…";
  const rise = translate(dungeon || test ? "Renascer na entrada" : "Renascer na vila");
  return html`
    <div class="rpg-page">
      <h2>${translate("Você caiu")}</h2>
      <p>${translate(winners)}</p>
      <div class="rpg-go">
        <button type="button" class="main k-main" data-act="rise">${rise}${loss > 0 && html` <span class="rpg-sum">(−${loss} ${coin()})</span>`}</button>
        <button type="button" data-act="menu">${translate(test ? menuName() : "Salvar e sair")}</button>
      </div>
    </div>`;
}

/** Tells why the next difficulty isn't offered yet. Gives "" when it is. */
export function waitingText(next: DifficultyDef, openQuests: number): string {
  const text = "Missões abertas: {n}. {d} recomeça todas; o convite volta quando não faltar nenhuma.";
  return openQuests > 0 ? translate(text, { n: openQuests, d: translate(next.name) }) : "";
}

/** The screen may open while the player is still striking, so a press that wasn't meant for it must change nothing:
 * the main button goes on exploring. */
export function nightmareScreen(
  { level, name }: RpgHero,
  next: DifficultyDef | undefined,
  openQuests: number,
): Markup {
  const line = translate("Você derrotou o Fazendeiro Malaquias com {n}, nível {l}.", { n: name, l: level });
  const waiting = next && waitingText(next, openQuests);
  return html`
    <div class="rpg-page">
      <h2>${translate("Lenda de Vellmire")}</h2>
      <p>${line}</p>
      ${waiting && html`<p>${waiting}</p>`}
      <div class="rpg-go">
        <button type="button" class="main k-main" data-act="stay">${translate("Continuar explorando")}</button>
        ${next && html`<button type="button" data-act="next">${beginText(next)}</button>`}
      </div>
    </div>`;
}

/** Asks once more before the next difficulty, since there is no way back. The button to stay lies where both buttons
 * were before. */
export function confirmNightmareScreen(next: DifficultyDef): Markup {
  return html`
    <div class="rpg-page">
      <h2>${translate(next.name)}</h2>
      <button type="button" class="rpg-grave" data-act="begin" data-final>${beginText(next)}</button>
      <p>${translate("Quase todas as missões recomeçam, os monstros ficam mais fortes, e não há volta. Nível, itens e ouro continuam seus.")}</p>
      <div class="rpg-go rpg-keep">
        <button type="button" class="main k-main" data-act="stay">${translate("Continuar explorando")}</button>
      </div>
    </div>`;
}

export function beginText({ name }: DifficultyDef): string {
  return `☠ ${translate("Começar {d}", { d: translate(name) })}`;
}
