// The lobby's card: mode, bots, side, character, and how fast the mouse turns.
import { html, type Markup } from "../../../core/markup";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { STRIKE_ROSTER } from "../roster";
import { STRIKE_MODES } from "../rules/match-record";
import { SENSITIVITY, type StrikePrefs } from "../strike-prefs";
import { needsKeys } from "./hints";
import { keyText } from "./key-text";

interface Choice<T> {
  readonly value: T;
  readonly name: string;
  readonly info?: string;
}

const BOTS: readonly Choice<StrikePrefs["difficulty"]>[] = [
  { value: "facil", name: "Fácil" },
  { value: "normal", name: "Normal" },
  { value: "dificil", name: "Difícil" },
];
const SIDES: readonly Choice<StrikePrefs["side"]>[] = [
  { value: "atk", name: "Ataque" },
  { value: "def", name: "Defesa" },
  { value: "rnd", name: "Aleatório" },
];
const MODES: readonly Choice<StrikePrefs["mode"]>[] = [
  { value: "bomb3", ...STRIKE_MODES.bomb3 },
  { value: "bomb5", ...STRIKE_MODES.bomb5 },
  { value: "mayhem", ...STRIKE_MODES.mayhem },
];

const TITLES = {
  third: "Mapa Riradodor · câmera em 3ª pessoa (V = 1ª pessoa)",
  iso: "Mapa Riradodor · câmera 2.5D (de cima, gira com Q/E)",
} as const;
const KEYS = {
  third:
    "WASD andar · mouse mira · clique atira · botão direito mira · R recarrega · F planta/desarma · B loja · 1/2/3 armas · V 1ª pessoa · Tab placar",
  iso: "WASD andar · mouse mira · clique atira · botão direito mira fina · R recarrega · F planta/desarma · B loja · 1/2/3 armas · Q/E câmera · Tab placar",
} as const;
const MOVES = "Espaço pula · C agacha · Shift anda devagar";
export type ViewKind = keyof typeof KEYS;

/** The act of a button, such as "side:atk". */
const act = (field: keyof StrikePrefs, value: string) => `${field}:${value}`;

function row(title: string, content: Markup | readonly Markup[], kind = ""): Markup {
  return html`<section class="${kind}"><h3>${translate(title)}</h3><div>${content}</div></section>`;
}

function choices<T extends string>(
  field: keyof StrikePrefs,
  options: readonly Choice<T>[],
  chosen: T,
  /** The number that an info names. */
  n = 0,
): Markup[] {
  return options.map(
    ({ info, name, value }) => html`
      <button type="button" class="rf-choice ${value === chosen ? "on" : "k-paper"}" aria-pressed="${String(value === chosen)}"
        data-act="${act(field, value)}"><b>${translate(name)}</b>${info && html`<small>${translate(info, { n })}</small>`}</button>`,
  );
}

function cast(chosen: string): Markup[] {
  return STRIKE_ROSTER.map(
    ({ color, from, name, sheet }) => html`
      <button type="button" class="rf-choice ${sheet === chosen ? "on" : "k-paper"}" aria-pressed="${String(sheet === chosen)}"
        data-act="${act("sheet", sheet)}"><i style="--c:${color}"></i><b>${translate(name)}</b><small>${from}</small></button>`,
  );
}

/** The slider for the mouse's speed, which is in the settings, too. */
export function sensitivitySlide(sens: number): Markup {
  const { max, min, step } = SENSITIVITY;
  return html`
    <section class="rf-slide">
      <h3>${translate("Sensibilidade")}</h3>
      <div>
        <input type="range" name="sens" min="${min}" max="${max}" step="${step}" value="${sens}"
          aria-label="${translate("Sensibilidade")}">
        <output>${sens.toFixed(2)}</output>
      </div>
    </section>`;
}

/** The keys and what they do. A line may break between two of them, but not within one. */
function keys(view: ViewKind): Markup[] {
  const each = `${keyText(KEYS[view])} · ${keyText(MOVES)}`.split(" · ");
  return each.map((key, i) => html`<span>${key}${i < each.length - 1 && " ·"}</span> `);
}

export function lobbyCard(prefs: StrikePrefs, view: ViewKind, roundsToWin: number): Markup {
  const { difficulty, mode, sens, sheet, side } = prefs;
  const sides = STRIKE_MODES[mode].bomb
    ? choices("side", SIDES, side)
    : html`<p class="rf-muted">${translate("Sem lados no Mayhem")}</p>`;
  return html`
    <div class="k-panel rf-lobby">
      <h1>RINDFALL</h1>
      <p>${keyText(TITLES[view])}</p>
      <p class="rf-needs">${needsKeys()}</p>
      <div class="k-list">
        ${row("Modo", choices("mode", MODES, mode, roundsToWin))}
        ${row("Bots", choices("difficulty", BOTS, difficulty))}
        ${row("Lado", sides)}
        ${row("Personagem", cast(sheet), "rf-cast")}
        ${view === "third" && sensitivitySlide(sens)}
        <p class="rf-keys">${keys(view)}</p>
      </div>
      <footer>
        <button type="button" class="k-main" data-act="start">${translate("COMEÇAR")}</button>
        <button type="button" data-act="visual">${icon("🎨")} ${translate("Visual")}</button>
      </footer>
    </div>`;
}

/** What each choice does, by its button's act. */
export function lobbyChoices(choose: (change: Partial<StrikePrefs>) => void): Record<string, () => void> {
  const of = <K extends keyof StrikePrefs>(field: K, options: readonly StrikePrefs[K][]) =>
    options.map((value) => [act(field, String(value)), () => choose({ [field]: value })] as const);
  const values = <T>(options: readonly Choice<T>[]) => options.map(({ value }) => value);
  return Object.fromEntries([
    ...of("mode", values(MODES)),
    ...of("difficulty", values(BOTS)),
    ...of("side", values(SIDES)),
    ...of(
      "sheet",
      STRIKE_ROSTER.map(({ sheet }) => sheet),
    ),
  ]);
}
