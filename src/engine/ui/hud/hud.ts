// Everything that shows on the screen while a level runs: hearts, gems, numbers, stars, compass, hint, prompt,
// minimap, the dash's ring and the level's own buttons.
import { html, type Markup, raw } from "../../core/markup";
import { clamp } from "../../core/maths";
import { COLOR_CHANNELS, COLOR_STYLES, type ColorChannel } from "../../level/constants";
import type { HudButtonDef } from "../../level/rule-def";
import { translate } from "../../texts/translate";
import { actionGlyph, escapeKbd, glyphChanges, glyphMarkup, glyphMode } from "../glyphs";
import { makeDiv, picture, restartAnimation, setMarkup } from "../pieces";
import type { HudParts, HudStat } from "../screen-data";
import { uiConfig } from "../screens-config";
import type { TouchControls } from "../touch-controls";
import { LevelButtons } from "./level-buttons";

/** A line of text with key signs. It is set in every frame, and does nothing while the text stays the same. */
class KeyedLine {
  readonly el: HTMLElement;
  private text: string | null = null;
  private drawnAt = 0;

  constructor(classes: string) {
    this.el = makeDiv(`${classes} hidden`);
    this.el.setAttribute("role", "status");
  }

  /** Shows a text, or hides the line when the text is null or empty. */
  set(text: string | null): void {
    if (text === this.text && this.drawnAt === glyphChanges()) return;
    this.text = text;
    this.draw();
  }

  /** Draws the text again, since its key signs may have changed. */
  draw(): void {
    this.drawnAt = glyphChanges();
    this.el.classList.toggle("hidden", !this.text);
    if (this.text) setMarkup(this.el, escapeKbd(this.text));
  }
}

/** Signs that some systems lack in their fonts are drawn as our own pictures. */
const DRAWN: Readonly<Record<string, string>> = {
  "⏱": "icon_clock",
  "✨": "icon_mana",
  "🌊": "icon_wave",
  "💧": "icon_drop",
  "🛡": "icon_shield",
  "🦷": "icon_tooth",
  "🧲": "icon_magnet",
};

function statIcon(icon: string): Markup {
  const key = icon.startsWith("img:") ? icon.slice("img:".length) : DRAWN[icon];
  return key ? picture(key) : html`<span class="emo">${icon}</span>`;
}

function statBox(stat: HudStat): Markup {
  const percent = Math.round(clamp(stat.bar ?? 0, 0, 1) * 100);
  const mark = stat.mark === undefined ? "" : html`<s style="left:${Math.round(100 * stat.mark)}%"></s>`;
  const bar =
    stat.bar === undefined ? "" : html`<span class="bar"><i style="width:${percent}%"></i>${mark}</span>`;
  return html`<div class="stat${stat.warn ? " warn" : ""}" style="--c:${stat.color ?? "#fff"}">${statIcon(stat.icon)}${bar}<b>${stat.value}</b></div>`;
}

export class Hud {
  readonly el = makeDiv("hud hidden");
  private readonly top = makeDiv("hud-top");
  private readonly hearts = makeDiv("hud-box hearts");
  private readonly gems = makeDiv("hud-box gems");
  private readonly stats = makeDiv("hud-box stats-hud");
  private readonly stars = makeDiv("hud-box stars-hud hidden");
  private readonly compass = makeDiv("hud-box compass hidden");
  private readonly hint = new KeyedLine("hint");
  private readonly prompt = new KeyedLine("prompt");
  private lastGems: { got: ReadonlySet<ColorChannel>; active: ColorChannel | null } | null = null;
  private compassAllowed = true;
  private miniEl: HTMLCanvasElement | null = null;
  private dashEl: HTMLElement | null = null;
  private readonly buttons = new LevelButtons();

  /** `onPrompt` is called when the player presses the prompt, which looks like a button. */
  constructor(
    private readonly touch: TouchControls,
    onPrompt: () => void,
  ) {
    this.prompt.el.addEventListener("pointerdown", (event) => {
      event.preventDefault();
      event.stopPropagation();
      onPrompt();
    });
    setMarkup(this.compass, html`<span></span><i class="needle"></i><span></span>`);
    this.top.append(this.hearts, this.gems, this.stats, this.stars, this.compass);
    this.el.append(this.top, this.hint.el, this.prompt.el, this.buttons.el);
  }

  show(on: boolean): void {
    this.el.classList.toggle("hidden", !on);
  }

  /** Draws everything again that shows key signs. */
  redrawGlyphs(): void {
    this.refreshCompass();
    this.hint.draw();
    this.prompt.draw();
    this.drawDashKey();
    this.buttons.draw();
    if (this.lastGems) this.setGems(this.lastGems.got, this.lastGems.active);
  }

  setStats(stats: readonly HudStat[]): void {
    setMarkup(this.stats, html`${stats.map(statBox)}`);
  }

  setHearts(hp: number, max: number): void {
    const heart = (_: unknown, i: number) => picture("heart", i >= hp ? "heart empty" : "heart");
    setMarkup(this.hearts, html`${Array.from({ length: Math.max(0, max) }, heart)}`);
  }

  bumpHeart(): void {
    restartAnimation(this.hearts, "bump");
  }

  setGems(got: ReadonlySet<ColorChannel>, active: ColorChannel | null): void {
    // The set is copied, since the host goes on changing its own.
    this.lastGems = { got: new Set(got), active };
    const gem = (colour: ColorChannel) => {
      const { main, light } = COLOR_STYLES[colour];
      const classes = `gem${got.has(colour) ? " got" : ""}${colour === active ? " on" : ""}`;
      const key = glyphMode === "touch" ? raw("") : html`<b>${actionGlyph(colour)}</b>`;
      return html`<div class="${classes}" style="--c:${main};--l:${light}">${picture(`crystal_${colour}`)}${key}</div>`;
    };
    setMarkup(this.gems, html`${COLOR_CHANNELS.map(gem)}`);
    this.touch.setColors(got, active);
  }

  setStars(got: number, total: number, needed = total): void {
    this.stars.classList.toggle("hidden", total === 0);
    this.stars.classList.toggle("done", needed > 0 && got >= needed);
    setMarkup(this.stars, html`${picture("star")}<b>${got}/${total}</b>`);
  }

  setHudParts(parts: HudParts): void {
    this.gems.classList.toggle("hidden", !parts.gems);
    this.hearts.classList.toggle("hidden", !parts.hearts);
    this.compassAllowed = parts.compass;
    this.applyCompass();
  }

  /** The compass shows only if both the level and the config want it. */
  applyCompass(): void {
    this.compass.classList.toggle("hidden", !(this.compassAllowed && uiConfig.hud.showCompass));
  }

  refreshCompass(): void {
    const [left, right] = this.compass.querySelectorAll("span");
    // An arrow shows that the key turns the view. Thumbs have buttons for it, and signs here would look like two more.
    const byThumb = glyphMode === "touch";
    const arrow = (turned = "") => picture("icon_turn", turned);
    setMarkup(left!, byThumb ? raw("") : html`${glyphMarkup("rotateLeft")}${arrow()}`);
    setMarkup(right!, byThumb ? raw("") : html`${arrow("mirrored")}${glyphMarkup("rotateRight")}`);
  }

  setCompass(yaw: number): void {
    const needle = this.compass.children[1] as HTMLElement;
    needle.style.rotate = `${(-yaw * 180) / Math.PI}deg`;
  }

  setHint(text: string | null): void {
    this.hint.set(text);
  }

  setPrompt(text: string | null): void {
    this.prompt.set(text);
    this.touch.setInteract(Boolean(text));
  }

  /** Gives the canvas on which the host draws the minimap, or hides it when `size` is null. */
  minimap(size: number | null): HTMLCanvasElement | null {
    this.miniEl?.classList.toggle("hidden", size === null);
    if (size === null) return null;
    if (!this.miniEl) {
      this.miniEl = document.createElement("canvas");
      this.miniEl.className = "minimap";
      this.el.append(this.miniEl);
    }
    // A new canvas is 300 wide and 150 high, so both sides count.
    if (this.miniEl.width !== size || this.miniEl.height !== size) {
      this.miniEl.width = size;
      this.miniEl.height = size;
      this.el.style.setProperty("--map", `${size}px`);
    }
    return this.miniEl;
  }

  /** `left` is the share of the rest between two dashes that is still to come. Null hides the ring. */
  setDash(left: number | null, onPress: (down: boolean) => void): void {
    this.dashEl?.classList.toggle("hidden", left === null);
    if (left === null) return;
    if (!this.dashEl) {
      this.dashEl = this.makeDash(onPress);
      this.drawDashKey();
    }
    this.dashEl.style.setProperty("--p", String(1 - left));
    this.dashEl.classList.toggle("ready", left <= 0);
  }

  /** Names the dash and its key beside the ring. A thumb presses the ring itself. */
  private drawDashKey(): void {
    if (!this.dashEl) return;
    const name = translate("Arrancada");
    this.dashEl.title = name;
    setMarkup(
      this.dashEl,
      glyphMode === "touch" ? raw("") : html`<span class="dash-key">${escapeKbd(`[@dash] ${name}`)}</span>`,
    );
  }

  private makeDash(onPress: (down: boolean) => void): HTMLElement {
    const ring = makeDiv("dash-ind");
    let pressed = false;
    const press = (down: boolean) => {
      if (pressed !== down) onPress(down);
      pressed = down;
    };
    ring.addEventListener("pointerdown", (event) => {
      event.preventDefault();
      event.stopPropagation();
      press(true);
    });
    for (const end of ["pointerup", "pointercancel", "pointerleave"]) {
      ring.addEventListener(end, () => press(false));
    }
    this.el.append(ring);
    return ring;
  }

  setButtons(defs: readonly HudButtonDef[], onPress: (id: string) => void): void {
    this.buttons.set(defs, onPress);
  }
}
