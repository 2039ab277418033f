// Two torches beside the title while the valley shows behind it.
import { html } from "../../../core/markup";
import { artUrl, makeDiv, picture } from "../../../ui/pieces";

export class TitleDeco {
  private el: HTMLElement | null = null;
  private shown = false;

  show(on: boolean): void {
    if (on === this.shown) return;
    this.shown = on;
    if (on && !this.el) this.build();
    this.el?.classList.toggle("hidden", !on);
  }

  dispose(): void {
    this.el?.remove();
  }

  private build(): void {
    const torch = (side: string) => html`
      <div class="rpg-torch ${side}"><i></i><img src="${artUrl("rpg_tocha")}" alt="" draggable="false"></div>`;
    this.el = makeDiv("rpg-ui rpg-deco-root");
    this.el.innerHTML =
      html`${picture("sign", "rpg-sign")}<div class="rpg-slab" style="background-image:url(${artUrl("rpg_muro")})"></div>${torch("left")}${torch("right")}`.text;
    document.body.append(this.el);
  }
}
