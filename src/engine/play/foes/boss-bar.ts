// Shows the name of a boss and its strength while it is near.
import type { PlayHost } from "../../contracts/play";
import { html } from "../../core/markup";
import { translate } from "../../texts/translate";
import { makeDiv, setMarkup } from "../../ui/pieces";
import type { Foe } from "../../world/entities/foe";
import "./boss-bar.css";

export class BossBar {
  private el: HTMLElement | null = null;
  private left = "";

  constructor(private readonly host: PlayHost) {}

  /** Must be called once a frame. It is given null while no boss is near. */
  show(boss: Foe | null): void {
    if (!boss && !this.el) return;
    this.el ??= this.make();
    this.el.classList.toggle("hidden", !boss || boss.dying > 0);
    if (!boss) return;
    setMarkup(this.el, html`<b>${translate(boss.def.name ?? "Chefe")}</b><span><i></i></span>`);
    const left = `${Math.max(0, (100 * boss.hp) / boss.maxHp)}%`;
    if (left === this.left) return;
    this.left = left;
    this.el.style.setProperty("--left", left);
  }

  private make(): HTMLElement {
    const bar = makeDiv("boss-bar");
    this.host.ui.el.append(bar);
    return bar;
  }
}
