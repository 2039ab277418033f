// The card that asks to turn a phone held upright. It covers the whole game.
import { html } from "../core/markup";
import { GAME_CONFIG } from "../platform/config";
import { onLanguageChange } from "../texts/translate";
import { freshView } from "./fresh-view";
import { iconHtml, makeDiv } from "./pieces";
import { uiConfig, uiText } from "./screens-config";

const UPRIGHT_PHONE = "(orientation: portrait) and (max-width: 699px)";

export class TurnHint {
  private readonly el = makeDiv("rotate-hint hidden");
  private readonly phone = matchMedia(UPRIGHT_PHONE);
  private refused = GAME_CONFIG.portrait;
  private shown = false;

  constructor() {
    if (this.refused) return;
    const draw = () => {
      const { rotatePhone, rotateAnyway } = uiConfig.hud;
      this.el.innerHTML = html`
        <div class="panel">
          ${iconHtml("📱")}
          <p>${uiText(rotatePhone)}</p>
          <button type="button">${uiText(rotateAnyway)}</button>
        </div>`.text;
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

  /** Every frame. Answers whether it covers the game, which is `wide` when it wants a phone on its side. */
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
