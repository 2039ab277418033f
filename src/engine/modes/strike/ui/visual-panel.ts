// The page on which players set how the match looks. It covers everything, also a pause.
import type { ActionInput } from "../../../contracts/mode";
import { html, type Markup } from "../../../core/markup";
import { CardSelection } from "../../../kit/cards/card-selection";
import { translate } from "../../../texts/translate";
import { freshView } from "../../../ui/fresh-view";
import {
  chooseColorblind,
  chooseSwatch,
  STRIKE_VISUAL_DEFAULTS,
  type StrikeVisualPrefs,
  type SwatchField,
  TONE_PRESETS,
  VISUAL_SWATCHES,
} from "../visual-prefs";
import "./cards.css";
import "./visual-panel.css";

const COLORBLIND: readonly (readonly [value: StrikeVisualPrefs["cb"], name: string])[] = [
  ["off", "Desligado"],
  ["protan", "Protanopia"],
  ["deutan", "Deuteranopia"],
  ["tritan", "Tritanopia"],
];
const SWATCH_ROWS: readonly (readonly [field: SwatchField, title: string])[] = [
  ["enemy", "Contorno inimigo"],
  ["ally", "Contorno aliado"],
  ["cross", "Mira"],
  ["tracer", "Traçantes"],
];

const percent = (tone: number) => `${Math.round(100 * tone)}%`;
const isTone = (tone: number, preset: number) => Math.abs(tone - preset) < 0.01;

function row(title: string, content: Markup | readonly Markup[], kind = ""): Markup {
  return html`<section class="${kind}"><h3>${translate(title)}</h3><div>${content}</div></section>`;
}

function choice(field: string, value: string | number, on: boolean, name: string): Markup {
  return html`<button type="button" class="rf-choice ${on ? "on" : "k-paper"}" aria-pressed="${String(on)}"
    data-act="${field}:${value}"><b>${translate(name)}</b></button>`;
}

function swatches(field: SwatchField, chosen: string): Markup[] {
  return VISUAL_SWATCHES[field].map((colour) => {
    const title = colour || translate("Da arma");
    return html`<button type="button" class="rf-swatch ${colour === chosen && "on"}" style="--c:${colour}"
      aria-pressed="${String(colour === chosen)}" title="${title}" aria-label="${title}"
      data-act="${field}:${colour}">${colour ? "" : title}</button>`;
  });
}

function content(prefs: StrikeVisualPrefs): Markup {
  const { cb, tone } = prefs;
  return html`
    <div class="k-panel">
      <h2>${translate("Visual")}</h2>
      <div class="k-list">
        ${row(
          "Tom do cenário",
          TONE_PRESETS.map((preset) => choice("tone", preset.tone, isTone(tone, preset.tone), preset.name)),
        )}
        <section class="rf-slide"><h3></h3><div>
          <input type="range" min="0" max="1" step="0.05" value="${tone}" aria-label="${translate("Tom do cenário")}">
          <output>${percent(tone)}</output>
        </div></section>
        ${row(
          "Daltonismo",
          COLORBLIND.map(([value, name]) => choice("cb", value, value === cb, name)),
          "rf-pairs",
        )}
        ${SWATCH_ROWS.map(([field, title]) => row(title, swatches(field, prefs[field]), "rf-swatches"))}
      </div>
      <footer>
        <button type="button" data-act="reset">${translate("Restaurar padrão")}</button>
        <button type="button" class="k-main" data-act="close">${translate("Fechar")}</button>
      </footer>
    </div>`;
}

function changed(prefs: StrikeVisualPrefs, field: string, value: string): StrikeVisualPrefs {
  if (field === "tone") return { ...prefs, tone: Number(value) };
  if (field === "cb") return chooseColorblind(prefs, value as StrikeVisualPrefs["cb"]);
  if (field === "reset") return { ...prefs, ...STRIKE_VISUAL_DEFAULTS };
  return chooseSwatch(prefs, field as SwatchField, value);
}

class VisualPanel {
  readonly el = document.createElement("div");
  /** The selection for gamepads. Keys use the browser's own one. */
  private readonly selection = new CardSelection(this.el, () => {}, null);

  constructor(
    private prefs: StrikeVisualPrefs,
    private readonly onChange: (prefs: StrikeVisualPrefs) => void,
    private readonly onClose?: () => void,
  ) {
    const { el } = this;
    el.className = "rf-visual k-card";
    el.setAttribute("role", "dialog");
    el.setAttribute("aria-label", translate("Visual"));
    el.tabIndex = -1;
    el.addEventListener("click", (event) => this.press(event));
    el.addEventListener("input", (event) => this.slide(event));
    el.addEventListener("keydown", (event) => {
      if (event.code === "Escape") this.close();
    });
    // Keeps presses and keys from the game behind the page.
    for (const type of ["mousedown", "pointerdown", "keydown"])
      el.addEventListener(type, (event) => event.stopPropagation());
    document.body.append(el);
    this.draw();
    freshView();
  }

  navigate(input: ActionInput): void {
    this.selection.navigate(input);
  }

  private draw(): void {
    const { el, prefs } = this;
    // The pressed button stays selected, or the selection would begin at the top again.
    const { act } = this.selection;
    const scrolled = el.querySelector(".k-list")?.scrollTop ?? 0;
    el.innerHTML = content(prefs).text;
    el.querySelector(".k-list")!.scrollTop = scrolled;
    this.selection.open(act);
  }

  private press({ target }: Event): void {
    const { act } = (target as Element).closest<HTMLElement>("[data-act]")?.dataset ?? {};
    if (act === "close") this.close();
    else if (act) {
      const [field, value = ""] = act.split(":");
      this.change(changed(this.prefs, field, value));
      this.draw();
    }
  }

  /** Changes a value without drawing the page again, so that the slider stays under the finger. */
  private slide({ target }: Event): void {
    const tone = Number((target as HTMLInputElement).value);
    this.el.querySelector("output")!.textContent = percent(tone);
    for (const button of this.el.querySelectorAll<HTMLElement>('[data-act^="tone:"]')) {
      const on = isTone(tone, Number(button.dataset.act!.slice("tone:".length)));
      button.classList.toggle("on", on);
      button.classList.toggle("k-paper", !on);
      button.setAttribute("aria-pressed", String(on));
    }
    this.change({ ...this.prefs, tone });
  }

  private change(prefs: StrikeVisualPrefs): void {
    this.prefs = prefs;
    this.onChange(prefs);
  }

  private close(): void {
    closeStrikeVisualPanel();
    freshView();
    this.onClose?.();
  }
}

let open: VisualPanel | null = null;

export function closeStrikeVisualPanel(): void {
  open?.el.remove();
  open = null;
}

/** Passes the gamepad's input to the panel. Returns whether the panel is open. */
export function steerStrikeVisualPanel(input: ActionInput): boolean {
  open?.navigate(input);
  return open !== null;
}

export function openStrikeVisualPanel(
  prefs: Readonly<StrikeVisualPrefs>,
  onChange: (prefs: StrikeVisualPrefs) => void,
  onClose?: () => void,
): HTMLElement {
  closeStrikeVisualPanel();
  open = new VisualPanel(prefs, onChange, onClose);
  return open.el;
}
