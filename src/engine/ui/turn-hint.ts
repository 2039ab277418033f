// The card that asks to turn a phone held upright. It covers the whole game.
import { html, type Markup } from "../core/markup";
import { GAME_CONFIG } from "../platform/config";
import { onLanguageChange } from "../texts/translate";
import { freshView } from "./fresh-view";
import { iconHtml, makeDiv } from "./pieces";
import { uiConfig, uiText } from "./screens-config";

export const UPRIGHT_PHONE = "(orientation: portrait) and (max-width: 699px)";

/** Builds the card. A mode that needs a phone upright shows the same card in a `.rotate-hint` of its own. */
export function turnCard(text: string | Markup, button: string | Markup): Markup {
  return html`
    <div class="panel">
      ${iconHtml("📱")}
      <p>${text}</p>
      <button type="button">${button}</button>
    </div>`;
}

export class TurnHint {
  private readonly el = makeDiv("rotate-hint hidden");
  private readonly phone = matchMedia(UPRIGHT_PHONE);
  private refused = GAME_CONFIG.portrait;
  private shown = false;

  constructor() {
    if (this.refused) return;
    const draw = () => {
      const { rotatePhone, rotateAnyway } = uiConfig.hud;
      this.el.innerHTML = turnCard(uiText(rotatePhone), uiText(rotateAnyway)).text;
    };
    draw();
    onLanguageChange(draw);
    this.el.addEventListener("click", (event) => {
      if (!(event.target as Element).closest("button")) return;
      this.refused = true;
      this.el.remove();
      freshView();
    });
    document.body.append(this.el);
  }

  /** Runs in every frame. Answers whether the card covers the game. `wide` says that the game wants the phone
   * sideways. */
  covers(wide: boolean): boolean {
    if (this.refused) return false;
    const shown = wide && this.phone.matches && document.documentElement.classList.contains("touch-device");
    if (shown !== this.shown) {
      this.shown = shown;
      this.el.classList.toggle("hidden", !shown);
      freshView();
    }
    return shown;
  }
}
