// The cards before and after a little game.
import { html, type Markup } from "../../../core/markup";
import { keyLabel, padLabel } from "../../../input/key-names";
import { colon, translate } from "../../../texts/translate";
import { glyphMode } from "../../../ui/glyphs";
import type { MiniGameDef } from "../rules/book";
import type { GameResult } from "../rules/save";
import { behind, button, gameBackground, starsHtml } from "./book-cards";
import { gameScene } from "./game-scene";
import "./game-cards.css";

/** How to play a game, for the device in use. The text names letters as in "{W}", and the gamepad's main button as
 * "{ok}". */
function helpText({ help, helpPad, helpTouch }: MiniGameDef): string {
  if (glyphMode === "pad" && helpPad) return translate(helpPad, { ok: padLabel("Pad0") });
  if (matchMedia("(pointer: coarse)").matches) return translate(helpTouch);
  return translate(help).replace(/\{([A-Z])\}/g, (_, letter) => keyLabel(`Key${letter}`));
}

/** `loose` is true when the game was opened from the list, and not by the story. */
export function introCard(def: MiniGameDef, loose: boolean): Markup {
  const { id, name, intro } = def;
  return html`
    ${behind(gameBackground(id), "soft")}
    <div class="wg-card wg-middle">
      ${gameScene(id)}
      <small>${translate("Minijogo")}</small>
      <h1>${translate(name)}</h1>
      <p><q>${translate(intro)}</q></p>
      <p>${helpText(def)}</p>
      <p class="wg-turn">${translate("Gire o celular para jogar deitado")}</p>
      ${button("startmini", translate("Jogar"), "main")}
      ${button("aftermini", translate(loose ? "Voltar" : "Pular e continuar a história"), "faint")}
    </div>`;
}

interface ShownResult extends GameResult {
  /** What the card says about a lost game. */
  readonly failText: string;
  /** True for a new best score. */
  readonly record: boolean;
}

export function resultCard({ id }: MiniGameDef, result: ShownResult, loose: boolean): Markup {
  const { failed, failText, stars, score, record } = result;
  return html`
    ${behind(gameBackground(id), "soft")}
    <div class="wg-card wg-middle">
      <h1>${translate(failed ? "Ah, não!" : "Muito bem!")}</h1>
      ${failed ? html`<p><q>${translate(failText)}</q></p>` : html`<p class="wg-big">${starsHtml(stars)}</p>`}
      <p>${translate("Pontos")}${colon()}<b>${score}</b> ${record && html`<span class="wg-record">${translate("Recorde!")}</span>`}</p>
      ${button("aftermini", translate(loose ? "Voltar" : "Continuar a história"), "main")}
      ${button("retrymini", translate("Jogar de novo"))}
    </div>`;
}
