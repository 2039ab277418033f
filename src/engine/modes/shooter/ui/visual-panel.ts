// The page on which the player sets how the match looks. It lies over everything, also over a pause.
import { html, type Markup } from "../../../core/markup";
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
  return html`<button type="button" class="rf-choice ${on && "on"}" aria-pressed="${String(on)}"
    data-set="${field}" data-value="${value}"><b>${translate(name)}</b></button>`;
}

function swatches(field: SwatchField, chosen: string): Markup[] {
  return VISUAL_SWATCHES[field].map((colour) => {
    const title = colour || translate("Da arma");
    return html`<button type="button" class="rf-swatch ${colour === chosen && "on"}" style="--c:${colour}"
      aria-pressed="${String(colour === chosen)}" title="${title}" aria-label="${title}"
      data-set="${field}" data-value="${colour}">${colour ? "" : title}</button>`;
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
        <button type="button" data-set="reset">${translate("Restaurar padrão")}</button>
        <button type="button" class="k-main" data-set="close">${translate("Fechar")}</button>
      </footer>
    </div>`;
}

function changed(prefs: StrikeVisualPrefs, field: string, value: string): StrikeVisualPrefs {
  if (field === "tone") return { ...prefs, tone: Number(value) };
  if (field === "cb") return chooseColorblind(prefs, value as StrikeVisualPrefs["cb"]);
  if (field === "reset") return { ...prefs, ...STRIKE_VISUAL_DEFAULTS };
  return chooseSwatch(prefs, field as SwatchField, value);
}

export function closeStrikeVisualPanel(): void {
  document.querySelector(".rf-visual")?.remove();
}

export function openStrikeVisualPanel(
  start: Readonly<StrikeVisualPrefs>,
  onChange: (prefs: StrikeVisualPrefs) => void,
  onClose?: () => void,
): HTMLElement {
  closeStrikeVisualPanel();
  let prefs: StrikeVisualPrefs = { ...start };
  const panel = document.createElement("div");
  panel.className = "rf-visual k-card";
  panel.setAttribute("role", "dialog");
  panel.setAttribute("aria-label", translate("Visual"));
  panel.tabIndex = -1;
  const draw = () => {
    // The button that was pressed keeps the focus, or the keyboard would begin at the top again.
    const focused = (document.activeElement as HTMLElement | null)?.dataset;
    const scrolled = panel.querySelector(".k-list")?.scrollTop ?? 0;
    panel.innerHTML = content(prefs).text;
    panel.querySelector(".k-list")!.scrollTop = scrolled;
    const again = `[data-set="${focused?.set}"][data-value="${focused?.value}"]`;
    (panel.querySelector<HTMLElement>(again) ?? panel).focus({ preventScroll: true });
  };
  const close = () => {
    panel.remove();
    freshView();
    onClose?.();
  };
  panel.addEventListener("click", (event) => {
    const button = (event.target as Element).closest<HTMLElement>("[data-set]")?.dataset;
    if (!button?.set) return;
    if (button.set === "close") return close();
    prefs = changed(prefs, button.set, button.value ?? "");
    onChange(prefs);
    draw();
  });
  panel.addEventListener("input", (event) => {
    const { value } = event.target as HTMLInputElement;
    prefs = { ...prefs, tone: Number(value) };
    panel.querySelector("output")!.textContent = percent(prefs.tone);
    for (const button of panel.querySelectorAll<HTMLElement>('[data-set="tone"]'))
      button.classList.toggle("on", isTone(prefs.tone, Number(button.dataset.value)));
    onChange(prefs);
  });
  // Neither presses nor keys mean anything to the game behind.
  for (const type of ["mousedown", "pointerdown", "keydown", "keyup"])
    panel.addEventListener(type, (event) => event.stopPropagation());
  panel.addEventListener("keydown", (event) => {
    if (event.code === "Escape") close();
  });
  document.body.append(panel);
  draw();
  freshView();
  return panel;
}
