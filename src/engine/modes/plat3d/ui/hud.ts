// Hearts, lives, coins, cheeses and the clock over the level, and the texts of signs. The page changes only where a
// value has changed.
import { html, raw } from "../../../core/markup";
import { formatMinSec } from "../../../core/time-text";
import { translate } from "../../../texts/translate";
import { artUrl, makeDiv } from "../../../ui/pieces";
import type { Plat3dRun } from "../rules/run";

/** The HUD's pictures. Each becomes a style variable, such as --p3-heart. */
const PLAT3D_HUD_PICTURES = {
  heart: "icon_heart",
  rat: "land_rato",
  coin: "icon_coin",
  cheese: "land_queijo",
  clock: "icon_clock",
} as const;

const LAST_SECONDS = 30;

/** A number on the page. */
class Shown {
  private value = Number.NaN;

  constructor(private readonly write: (value: number) => void) {}

  show(value: number): void {
    if (value === this.value) return;
    this.value = value;
    this.write(value);
  }
}

export class Plat3dHud {
  private readonly hud = makeDiv("p3-hud hidden");
  private readonly bubble = makeDiv("k-hints p3-bubble");
  private readonly hearts: Shown;
  private readonly lives: Shown;
  private readonly coins: Shown;
  private readonly cheeses: Shown;
  private readonly time: Shown;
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
    const hearts = [...this.hud.querySelectorAll(".p3-heart")];
    const cheeses = [...this.hud.querySelectorAll(".p3-ch")];
    for (const idx of old) cheeses[idx]?.classList.add("old");
    this.hearts = new Shown((full) => {
      for (const [i, icon] of hearts.entries()) icon.classList.toggle("off", i >= full);
    });
    this.cheeses = new Shown(() => {
      for (const [i, icon] of cheeses.entries()) icon.classList.toggle("on", objects.cheeses[i].taken);
    });
    this.lives = this.count(".p3-lives");
    this.coins = this.count(".p3-coins");
    const clock = this.hud.querySelector(".p3-time")!;
    this.time = new Shown((seconds) => {
      clock.lastElementChild!.textContent = formatMinSec(seconds);
      clock.classList.toggle("warn", settings.timeLimit > 0 && seconds < LAST_SECONDS);
    });
  }

  /** Whether the hero stands at a sign, so that its text shows. */
  get speaks(): boolean {
    return this.text !== "";
  }

  show(on: boolean): void {
    if (on === this.shown) return;
    this.shown = on;
    this.hud.classList.toggle("hidden", !on);
    this.bubble.classList.toggle("hidden", !on);
  }

  update(): void {
    const { hero, objects, session, settings, time } = this.run;
    this.hearts.show(hero.hearts);
    this.lives.show(Math.max(0, session.lives));
    this.coins.show(session.coins);
    let taken = 0;
    for (const cheese of objects.cheeses) if (cheese.taken) taken++;
    this.cheeses.show(taken);
    const { timeLimit } = settings;
    this.time.show(timeLimit > 0 ? Math.max(0, Math.ceil(timeLimit - time)) : Math.floor(time));
    this.updateBubble();
  }

  dispose(): void {
    this.hud.remove();
    this.bubble.remove();
  }

  private count(selector: string): Shown {
    const element = this.hud.querySelector(selector)!;
    return new Shown((value) => {
      element.textContent = `× ${value}`;
    });
  }

  private updateBubble(): void {
    const sign = this.signText();
    if (sign === this.text) return;
    this.text = sign;
    // While the bubble fades out, it keeps its words.
    if (sign) this.bubble.textContent = translate(sign);
    this.bubble.classList.toggle("on", sign !== "");
  }

  /** The text of the sign at which the hero stands; empty elsewhere. */
  private signText(): string {
    const { hero, objects } = this.run;
    const [x, y, z] = hero.pos;
    for (const { pos, text } of objects.signs) {
      if (Math.abs(pos[0] - x) < 1.3 && Math.abs(pos[2] - z) < 1.3 && Math.abs(pos[1] - y) < 1.5) return text;
    }
    return "";
  }
}
