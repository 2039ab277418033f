// The cards of a board scene: one at a time, over the board and under the host's screens.
import type { ActionInput, ModeHost } from "../../contracts/mode";
import { html, type Markup } from "../../core/markup";
import { translate } from "../../texts/translate";
import { freshView, redrawView } from "../../ui/fresh-view";
import { makeDiv } from "../../ui/pieces";
import { settingsHook } from "../../ui/settings-hook";
import { CardSelection } from "../cards/card-selection";
import { WORDS } from "./board-texts";

/** What each button does, by its `data-a`. A button whose value is null is removed from the card. */
export type CardHandlers = Readonly<Record<string, (() => void) | null>>;
/** What a button does that leads to another level. Null in a game without that level, so that the button is
 * removed. */
export function wayTo(host: Pick<ModeHost, "goto" | "hasLevel">, level: string): (() => void) | null {
  return host.hasLevel(level) ? () => host.goto(level) : null;
}

/** One choice of a picker: its value and its label. */
export type SegOption = readonly [value: string | number | boolean, label: string | Markup];

interface OpenCard {
  readonly el: HTMLElement;
  /** The card that is hidden below this question until it is answered. */
  readonly below: OpenCard | null;
  readonly selection: CardSelection;
  /** Ends the listeners that the card has outside its element. */
  readonly life: AbortController;
}

/** A card's markup: paper with a ribbon for its title. */
export function cardHtml(title: string | Markup, content: Markup, classes = ""): Markup {
  return html`<div class="chess-card k-panel ${classes}"><h2>${title}</h2>${content}</div>`;
}

/** A row of buttons, one for each value. `bindSegs` makes them work. */
export function segHtml(name: string, current: unknown, options: readonly SegOption[]): Markup {
  const buttons = options.map(([value, label]) => {
    const on = String(value) === String(current);
    return html`<button type="button" data-v="${String(value)}" class="k-paper ${on && "on"}" aria-pressed="${String(on)}">${label}</button>`;
  });
  return html`<div class="chess-seg" data-name="${name}" role="group">${buttons}</div>`;
}

function chosenValue(text: string): string | number | boolean {
  if (text === "true" || text === "false") return text === "true";
  return text.trim() !== "" && Number.isFinite(Number(text)) ? Number(text) : text;
}

export class BoardCards {
  private current: OpenCard | null = null;

  constructor(
    private readonly parent: HTMLElement,
    private readonly sound: (name: string) => void,
  ) {}

  get overlay(): HTMLElement | null {
    return this.current?.el ?? null;
  }

  open(classes: string, content: Markup): HTMLElement {
    this.close();
    const card = this.make(`bg-overlay ${classes}`, content);
    this.current = card;
    return card.el;
  }

  close(): void {
    if (this.current) freshView();
    for (let card = this.current; card; card = card.below) remove(card);
    this.current = null;
  }

  /** Writes the open card again. The selected button stays selected even if it can't be pressed any more, and the `list`
   * stays scrolled as it was, since the same press again must do nothing else. */
  redraw(content: Markup, list = ""): void {
    if (!this.current) return;
    const { el, selection } = this.current;
    const chosen = selection.selected && nameOf(selection.selected);
    const scroller = () => (list ? el.querySelector(list) : null);
    const scrolled = scroller()?.scrollTop ?? 0;
    redrawView(el, () => {
      el.classList.remove("enter");
      el.innerHTML = content.text;
      scroller()?.scrollTo(0, scrolled);
      const again = [...el.querySelectorAll("button")].find((button) => nameOf(button) === chosen);
      if (again) selection.select(again);
      else selection.open();
    });
  }

  /** Asks a question over the open card, which comes back afterwards. "No" is selected, so that a double press can't
   * give a game up. */
  confirm(text: string, onYes: () => void): void {
    const before = this.current;
    before?.el.classList.add("hidden");
    const buttons = html`<div class="chess-row">
      <button type="button" data-a="y">${translate(WORDS.yes)}</button>
      <button type="button" data-a="back" class="primary k-main">${translate(WORDS.no)}</button>
    </div>`;
    const asked = this.make("chess-confirm", cardHtml(text, buttons), before);
    this.current = asked;
    const answer = (then: () => void) => () => {
      remove(asked);
      before?.el.classList.remove("hidden");
      this.current = before;
      // The button that has asked gets the focus back.
      before?.selection.select(before.selection.selected);
      freshView();
      then();
    };
    listen(asked.el, { y: answer(onYes), back: answer(() => this.sound("ui_move")) });
  }

  /** Moves over the open card by keys and gamepad. Call it in every frame in which the mode plays. */
  navigate(input: ActionInput): void {
    const { current } = this;
    const back = current && input.hit("cancel") && wayBack(current.el);
    if (back) back.click();
    else current?.selection.navigate(input);
  }

  bind(el: HTMLElement, handlers: CardHandlers): void {
    const loud = Object.entries(handlers).map(([name, run]) => [
      name,
      run &&
        (() => {
          this.sound("ui_select");
          run();
        }),
    ]);
    listen(el, Object.fromEntries(loud) as CardHandlers);
    // The selected button may have led to a level that this game lacks, and be gone.
    const { selection } = this.current ?? {};
    if (selection && !selection.selected) selection.open();
  }

  /** Pickers and fields write the player's choice into `values` at once. */
  bindSegs(el: HTMLElement, values: object, onChange: () => void): void {
    const into = values as Record<string, unknown>;
    for (const seg of el.querySelectorAll<HTMLElement>(".chess-seg[data-name]")) {
      const buttons = [...seg.querySelectorAll<HTMLElement>("button")];
      for (const button of buttons) {
        button.addEventListener("click", () => {
          into[seg.dataset.name!] = chosenValue(button.dataset.v!);
          for (const each of buttons) {
            each.classList.toggle("on", each === button);
            each.setAttribute("aria-pressed", String(each === button));
          }
          this.sound("ui_move");
          // Some rows show only with certain choices, so the view is drawn again.
          redrawView(el, onChange);
        });
      }
    }
    for (const field of el.querySelectorAll<HTMLInputElement>("input[data-in]")) {
      const write = () => {
        into[field.dataset.in!] = field.type === "checkbox" ? field.checked : field.value.trim();
      };
      field.addEventListener("input", write);
      field.addEventListener("change", write);
    }
  }

  private make(classes: string, content: Markup, below: OpenCard | null = null): OpenCard {
    const el = makeDiv(`k-card enter chess-overlay ${classes}`);
    el.setAttribute("role", "dialog");
    el.innerHTML = content.text;
    el.setAttribute("aria-label", el.querySelector("h2")?.textContent?.trim() ?? "");
    // Presses on the card don't reach the board behind it, and letters typed into it don't reach the game.
    for (const type of ["pointerdown", "pointerup"]) {
      el.addEventListener(type, (event) => event.stopPropagation());
    }
    for (const field of el.querySelectorAll("input")) {
      field.addEventListener("keydown", (event) => event.stopPropagation());
    }
    const selection = new CardSelection(el, () => this.sound("ui_move"));
    freshView();
    this.parent.append(el);
    selection.open();
    const life = new AbortController();
    window.addEventListener("keydown", (event) => goBack(el, event), { capture: true, signal: life.signal });
    return { el, below, selection, life };
  }
}

/** What tells a card's buttons apart: their own data, and those of the row in which they stand. */
function nameOf({ dataset, parentElement }: HTMLElement): string {
  return JSON.stringify([dataset, parentElement?.dataset]);
}

function listen(el: HTMLElement, handlers: CardHandlers): void {
  for (const button of el.querySelectorAll<HTMLElement>("[data-a]")) {
    const run = handlers[button.dataset.a!];
    if (run) button.addEventListener("click", run);
    else if (run === null) button.remove();
  }
}

function remove({ el, life }: OpenCard): void {
  el.remove();
  life.abort();
}

/** The button that Escape and a gamepad's B press. On a question it is "No". */
function wayBack(el: HTMLElement): HTMLElement | null {
  return el.querySelector('[data-a="back"]');
}

/** Escape presses the card's button that leads back, if it has one. Otherwise the game would pause. */
function goBack(el: HTMLElement, event: KeyboardEvent): void {
  if (settingsHook.mode?.page?.isOpen) return;
  const back = event.code === "Escape" && wayBack(el);
  if (!back || getComputedStyle(back).visibility === "hidden" || !back.offsetParent) return;
  event.preventDefault();
  event.stopPropagation();
  back.click();
}
