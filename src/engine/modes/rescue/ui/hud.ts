// Lives, babies, the chain, the held thing, score and time over the picture. The page changes only where a value has
// changed.
import { html, type Markup } from "../../../core/markup";
import { formatMinSec } from "../../../core/time-text";
import { getLanguage, translate } from "../../../texts/translate";
import { artUrl, makeDiv, picture, restartAnimation } from "../../../ui/pieces";
import type { RescueItem, RescueState } from "../rules/state";

function icon(key: string, emoji: string): Markup {
  return artUrl(key) ? picture(key) : html`<i>${emoji}</i>`;
}

function boxes(best: number): Markup {
  return html`
    <div class="rc-box rc-left">
      <span class="rc-lives">${icon("icone_rato", "🐭")}<b></b></span>
      <span class="rc-babies">${icon("icone_filhote", "🐁")}<b></b></span>
      <span class="rc-chain"><b></b></span>
      <span class="rc-held">${picture("rc_xicara", "rc-xicara")}${picture("rc_vaso", "rc-vaso")}</span>
    </div>
    <div class="rc-box rc-right">
      <span class="rc-score"><b></b></span>
      <span class="rc-time">${icon("icon_clock", "⏱")}<b></b></span>
      ${best > 0 && html`<small>${translate("Melhor")} ${formatMinSec(best)}</small>`}
    </div>
    <div class="rc-way" data-side="0">${picture("rc_seta")}${picture("icone_toca")}</div>`;
}

/** A number on the page. */
class Readout {
  private value = Number.NaN;
  private readonly text: HTMLElement;

  constructor(
    private readonly element: HTMLElement,
    private readonly write: (value: number) => string,
  ) {
    this.text = element.querySelector("b")!;
  }

  /** Shows a value. Returns whether it has changed. */
  show(value: number): boolean {
    if (value === this.value) return false;
    this.value = value;
    this.text.textContent = this.write(value);
    return true;
  }

  pop(): void {
    restartAnimation(this.element, "pop");
  }

  hide(hidden: boolean): void {
    this.element.classList.toggle("hidden", hidden);
  }
}

interface Readouts {
  readonly lives: Readout;
  readonly babies: Readout;
  readonly chain: Readout;
  readonly score: Readout;
  readonly time: Readout;
}

export class RescueHud {
  readonly el = makeDiv("rc-hud hidden");
  private readouts!: Readouts;
  private language = "";
  private held: RescueItem["kind"] | null = null;
  private side = 0;
  private shown = false;

  constructor(
    parent: HTMLElement,
    private readonly state: RescueState,
    private readonly best: number,
  ) {
    parent.append(this.el);
    this.build();
  }

  setVisible(on: boolean): void {
    if (on === this.shown) return;
    this.shown = on;
    this.el.classList.toggle("hidden", !on);
  }

  /** Call it in every frame. `burrowSide` is -1 or 1 when the burrow is left or right of the picture, 0 when it is in
   * it. */
  update(burrowSide: -1 | 0 | 1): void {
    if (!this.shown) return;
    if (this.language !== getLanguage()) this.build();
    const { babies, chain, lives, score, time } = this.readouts;
    const { run, saved, chain: line, holding } = this.state;
    lives.show(Math.max(0, run.lives));
    babies.show(saved);
    if (chain.show(line.length)) {
      chain.hide(line.length === 0);
      chain.pop();
    }
    if (score.show(run.score)) score.pop();
    time.show(Math.floor(this.state.time));
    this.showHeld(holding?.kind ?? null);
    if (burrowSide === this.side) return;
    this.side = burrowSide;
    this.el.querySelector<HTMLElement>(".rc-way")!.dataset.side = String(burrowSide);
  }

  dispose(): void {
    this.el.remove();
  }

  private build(): void {
    this.language = getLanguage();
    this.held = null;
    this.side = 0;
    this.el.innerHTML = boxes(this.best).text;
    const { length: babies } = this.state.babies;
    const line = translate("fila");
    const readout = (name: string, write: (value: number) => string) =>
      new Readout(this.el.querySelector<HTMLElement>(`.rc-${name}`)!, write);
    this.readouts = {
      lives: readout("lives", (lives) => `× ${lives}`),
      babies: readout("babies", (saved) => `${saved}/${babies}`),
      chain: readout("chain", (length) => `${line} ×${length}`),
      score: readout("score", (score) => String(score).padStart(6, "0")),
      time: readout("time", formatMinSec),
    };
  }

  private showHeld(kind: RescueItem["kind"] | null): void {
    if (kind === this.held) return;
    this.held = kind;
    this.el.querySelector<HTMLElement>(".rc-held")!.dataset.kind = kind ?? "";
  }
}
