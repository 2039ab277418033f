// The changing numbers of the element HUD: clock, score, combo, effects, zone and the tutorial's line.
import { html } from "../../core/markup";
import { clamp } from "../../core/maths";
import { translate } from "../../texts/translate";
import { escapeKbd } from "../glyphs";
import { restartAnimation, setMarkup } from "../pieces";
import { type ElementBoxes, setText } from "./element-boxes";

export interface RunningEffect {
  icon: string;
  /** The effect's name as a source text. */
  name: string;
  /** The seconds that are left, or 0 for an effect without an end. */
  left: number;
}

export class ArcadeHud {
  /** The last numbers, kept here because the screens may be built again. */
  private readonly shown = { time: 99, score: 0, warn: false };
  private lastZone = "";

  constructor(private readonly boxes: ElementBoxes) {}

  /** Writes the last numbers into boxes that were just built. */
  restore(): void {
    this.lastZone = "";
    this.setHud(this.shown.time, this.shown.score, this.shown.warn);
  }

  setHud(time: number, score: number, warn: boolean): void {
    Object.assign(this.shown, { time, score, warn });
    for (const timer of this.boxes.of("timer")) {
      setText(timer, String(Math.ceil(time)));
      timer.classList.toggle("warn", warn);
    }
    for (const box of this.boxes.of("score")) setText(box, String(score));
  }

  setCombo(n: number, fraction: number): void {
    const width = `${Math.round(clamp(fraction, 0, 1) * 100)}%`;
    for (const box of this.boxes.of("combo")) {
      box.classList.toggle("on", n > 1);
      setText(box.querySelector("b")!, translate("COMBO ×{n}", { n }));
      box.querySelector("i")!.style.width = width;
    }
  }

  setEffects(list: readonly RunningEffect[]): void {
    const lines = list.map(({ icon, name, left }) => {
      const seconds = left > 0 ? html` <small>${Math.ceil(left)}s</small>` : "";
      return html`<div>${icon} ${translate(name)}${seconds}</div>`;
    });
    for (const box of this.boxes.of("effects")) setMarkup(box, html`${lines}`);
  }

  setZone(name: string, mult: number): void {
    const zone = `${name}|${mult}`;
    if (zone === this.lastZone) return;
    this.lastZone = zone;
    const text = name
      ? html`<b>${translate(name)}</b><small>${translate("Lights ×{n}", { n: mult })}</small>`
      : html``;
    for (const box of this.boxes.of("zone")) {
      setMarkup(box, text);
      restartAnimation(box, "el-flash");
    }
  }

  setTutorial(text: string | null): void {
    for (const box of this.boxes.of("tutorialBox")) setMarkup(box, escapeKbd(text ?? ""));
  }

  /** Shows that the clock has gained time. */
  gain(): void {
    for (const timer of this.boxes.of("timer")) restartAnimation(timer, "gain");
  }
}
