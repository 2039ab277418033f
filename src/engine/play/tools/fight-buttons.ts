// Touch buttons for the attack and the special attack, in levels where the player fights or casts spells.
import type { PlayHost } from "../../contracts/play";
import { html } from "../../core/markup";
import { translate } from "../../texts/translate";
import { setThumbPicture } from "../../ui/glyphs";
import { artUrl, makeDiv, picture, setMarkup } from "../../ui/pieces";
import { wireThumbButtons } from "../../ui/thumbs";
import { lookOf } from "./power-bar";
import type { ToolBelt } from "./tool-belt";
import "./powers.css";

interface ButtonsPlay {
  readonly host: PlayHost;
  readonly belt: ToolBelt;
}

export class FightButtons {
  private el: HTMLElement | null = null;
  private letGo = () => {};
  private icon = "";

  constructor(private readonly play: ButtonsPlay) {}

  /** Must be called before texts show the button's picture. */
  load(): void {
    this.showTool();
  }

  update(): void {
    const { belt, host } = this.play;
    const fights = host.level.has("combat") && belt.owned.length > 0;
    const shown = host.input.device === "touch" && (fights || host.level.has("spells"));
    if (!shown && !this.el) return;
    this.el ??= this.make();
    if (shown === this.el.classList.contains("hidden")) {
      this.el.classList.toggle("hidden", !shown);
      this.letGo();
    }
    if (!shown) return;
    const special = host.level.comp("combat")?.spin ?? host.level.comp("spells")?.nova;
    this.el.querySelector(".t-special")?.classList.toggle("hidden", !special);
    this.showTool();
  }

  /** Shows the current tool on the attack button. */
  private showTool(): void {
    const { belt, host } = this.play;
    const icon = host.level.has("combat") ? lookOf(belt.kit, belt.count).icon : "poder_tiro";
    if (icon === this.icon) return;
    this.icon = icon;
    setThumbPicture("attack", icon);
    this.el?.querySelector(".t-attack img")?.setAttribute("src", artUrl(icon) || artUrl("icon_gear"));
  }

  private make(): HTMLElement {
    const { input, ui } = this.play.host;
    const buttons = makeDiv("t-fight hidden");
    setMarkup(
      buttons,
      html`<button type="button" tabindex="-1" class="t-btn t-special" data-touch="special" data-label="Especial" aria-label="${translate("Especial")}">${picture("icon_burst")}</button><button type="button" tabindex="-1" class="t-btn t-attack" data-touch="attack" data-label="Atacar" aria-label="${translate("Atacar")}"><img src="${artUrl(this.icon)}" alt="" draggable="false"></button>`,
    );
    this.letGo = wireThumbButtons(buttons, (action, down) => input.touch(action, down));
    ui.touch.el.append(buttons);
    return buttons;
  }
}
