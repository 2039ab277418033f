// Hearts, lives, coins, cheeses and the clock over the level, and what the signs say. Written only where it changes.
import { html, raw } from "../../../core/markup";
import { formatMinSec } from "../../../core/time-text";
import { translate } from "../../../texts/translate";
import { artUrl, makeDiv } from "../../../ui/pieces";
import type { Plat3dRun } from "../rules/run";

/** Each is a style variable of the HUD: --p3-heart. */
const PLAT3D_HUD_PICTURES = {
  heart: "icon_heart",
  rat: "land_rato",
  coin: "icon_coin",
  cheese: "land_queijo",
  clock: "icon_clock",
} as const;

const LAST_SECONDS = 30;

/** A number on the page. */
class Count {
  private value = Number.NaN;

  constructor(
    private readonly element: Element,
    private readonly textOf: (value: number) => string = String,
  ) {}

  show(value: number): void {
    if (value === this.value) return;
    this.value = value;
    this.element.textContent = this.textOf(value);
  }
}

export class Plat3dHud {
  private readonly hud = makeDiv("p3-hud hidden");
  private readonly bubble = makeDiv("p3-bubble");
  private readonly hearts: readonly Element[];
  private readonly cheeses: readonly Element[];
  private readonly lives: Count;
  private readonly coins: Count;
  private readonly time: Count;
  private readonly clock: Element;
  private shown = false;
  private text = "";

  constructor(
    parent: HTMLElement,
    private readonly run: Plat3dRun,
    old: readonly number[],
  ) {
    const { objects, settings } = run;
    for (const [name, art] of Object.entries(PLAT3D_HUD_PICTURES)) {
      this.hud.style.setProperty(`--p3-${name}`, `url("${artUrl(art)}")`);
    }
    const icons = (count: number, name: string) => raw(`<i class="${name}"></i>`.repeat(count));
    this.hud.innerHTML = html`
      <div class="p3-left">
        <div class="p3-row">${icons(settings.hearts, "p3-heart")}</div>
        <div class="p3-row p3-plate"><i class="p3-rat"></i><b class="p3-lives"></b></div>
        <div class="p3-row p3-plate"><i class="p3-coin"></i><b class="p3-coins"></b></div>
      </div>
      <div class="p3-right">
        <div class="p3-row p3-plate p3-cheeses">${icons(objects.cheeses.length, "p3-ch")}</div>
        <div class="p3-row p3-plate p3-time"><i class="p3-clock"></i><b></b></div>
      </div>`.text;
    parent.append(this.hud, this.bubble);
    this.hearts = [...this.hud.querySelectorAll(".p3-heart")];
    this.cheeses = [...this.hud.querySelectorAll(".p3-ch")];
    for (const idx of old) this.cheeses[idx]?.classList.add("old");
    const times = (value: number) => `× ${value}`;
    this.lives = new Count(this.part(".p3-lives"), times);
    this.coins = new Count(this.part(".p3-coins"), times);
    this.clock = this.part(".p3-time");
    this.time = new Count(this.part(".p3-time b"), formatMinSec);
  }

  show(on: boolean): void {
    if (on === this.shown) return;
    this.shown = on;
    this.hud.classList.toggle("hidden", !on);
    this.bubble.classList.toggle("hidden", !on);
  }

  update(): void {
    const { hero, objects, session, settings, time } = this.run;
    this.lives.show(Math.max(0, session.lives));
    this.coins.show(session.coins);
    for (const [i, heart] of this.hearts.entries()) mark(heart, "off", i >= hero.hearts);
    for (const [i, cheese] of this.cheeses.entries()) mark(cheese, "on", objects.cheeses[i].taken);
    const { timeLimit } = settings;
    const seconds = timeLimit > 0 ? Math.max(0, Math.ceil(timeLimit - time)) : Math.floor(time);
    this.time.show(seconds);
    mark(this.clock, "warn", timeLimit > 0 && seconds < LAST_SECONDS);
    this.updateBubble();
  }

  dispose(): void {
    this.hud.remove();
    this.bubble.remove();
  }

  private part(selector: string): Element {
    return this.hud.querySelector(selector)!;
  }

  private updateBubble(): void {
    const text = this.signText();
    if (text === this.text) return;
    this.text = text;
    // While it fades the bubble keeps its words.
    if (text) this.bubble.textContent = translate(text);
    this.bubble.classList.toggle("on", text !== "");
  }

  /** Of the sign at which he stands. */
  private signText(): string {
    const { hero, objects } = this.run;
    const [x, y, z] = hero.pos;
    for (const { pos, text } of objects.signs) {
      if (Math.abs(pos[0] - x) < 1.3 && Math.abs(pos[2] - z) < 1.3 && Math.abs(pos[1] - y) < 1.5) return text;
    }
    return "";
  }
}

/** Asking costs nothing, writing the page anew does. */
function mark({ classList }: Element, name: string, on: boolean): void {
  if (classList.contains(name) !== on) classList.toggle(name, on);
}
