// The parts of the reader's screen: the page, the tab bar, the sheet that slides in from below, and short messages.
import { html, type Markup } from "../../../core/markup";
import { readingTime } from "../../../core/reading-time";
import { translate } from "../../../texts/translate";
import { freshView, redrawView } from "../../../ui/fresh-view";
import { makeDiv, nameByHeading, setMarkup } from "../../../ui/pieces";
import type { ReaderState } from "../rules/state";
import { lineIcon } from "./icons";
import { TABS, type Tab } from "./places";
import "./frame.css";
import "./village.css";

const PAGE_CLASS = "bf-body";

function tabLabel(tab: Tab): string {
  switch (tab) {
    case "feed":
      return translate("Feed");
    case "read":
      return translate("Ler");
    case "saved":
      return translate("Salvos");
    case "agenda":
      return translate("Agenda");
    case "me":
      return translate("Eu");
  }
}

/** Gives a selector that finds a button again after the page was drawn anew. */
export function wayTo(button: Element | null): string | null {
  if (!(button instanceof HTMLElement)) return null;
  const [data] = Object.entries(button.dataset);
  const card = button.closest<HTMLElement>("[data-ref]")?.dataset.ref;
  const select = (name: string, value = "") => `[data-${name}="${CSS.escape(value)}"]`;
  return data ? `${card ? select("ref", card) : ""} ${select(...data)}` : null;
}

export class Frame {
  readonly el = makeDiv("bf-app zoomed");
  readonly main = document.createElement("main");
  readonly panel = makeDiv("bf-sheet-in");
  private readonly tabs = document.createElement("nav");
  private readonly sheet = makeDiv("bf-sheet hidden");
  private readonly toastEl = makeDiv("bf-toast");
  private toastTimer: ReturnType<typeof setTimeout> | undefined;
  /** Finds the button from which the sheet was opened by keys. It gets the focus when the sheet closes. */
  private opener: string | null = null;

  constructor(uiEl: HTMLElement) {
    this.main.className = "bf-main";
    // The arrow keys scroll whatever has the focus.
    this.main.tabIndex = -1;
    this.tabs.className = "bf-tabs";
    this.panel.tabIndex = -1;
    this.panel.setAttribute("role", "dialog");
    this.panel.setAttribute("aria-modal", "true");
    this.toastEl.setAttribute("role", "status");
    this.sheet.append(makeDiv("bf-shade"), this.panel);
    this.el.append(this.main, this.tabs, this.sheet, this.toastEl);
    if (uiEl.parentElement) uiEl.before(this.el);
    else document.body.append(this.el);
    this.show(true);
  }

  get shown(): boolean {
    return !this.el.classList.contains("hidden");
  }

  show(on: boolean): void {
    this.el.classList.toggle("hidden", !on);
    document.body.classList.toggle(PAGE_CLASS, on);
  }

  /** The element that scrolls: in the feed the list of cards, elsewhere the whole page. */
  get scroller(): HTMLElement {
    return this.main.querySelector<HTMLElement>(".bf-cards") ?? this.main;
  }

  get sheetHidden(): boolean {
    return this.sheet.classList.contains("hidden");
  }

  draw(view: string, content: Markup, top: number): void {
    this.el.dataset.view = view;
    this.main.onscroll = null;
    this.main.innerHTML = content.text;
    this.scroller.scrollTop = top;
    if (this.sheetHidden) this.takeKeys();
  }

  drawTabs(current: Tab): void {
    const tabs = TABS.map(
      (tab) => html`<button data-tab="${tab}" class="${tab === current ? "on" : ""}"
        >${lineIcon(tab)}${tabLabel(tab)}</button>`,
    );
    setMarkup(this.tabs, html`${tabs}`);
  }

  /** Shows a sheet with this content, or hides it for null. */
  showSheet(content: Markup | null): void {
    if ((content === null) !== this.sheetHidden) freshView();
    if (content && this.sheetHidden) this.opener = wayTo(this.main.querySelector(":focus-visible"));
    this.sheet.classList.toggle("hidden", content === null);
    redrawView(this.panel, () => {
      this.panel.innerHTML = content ? html`<div class="bf-grab"></div>${content}`.text : "";
    });
    nameByHeading(this.panel);
    this.main.inert = content !== null;
    this.tabs.inert = content !== null;
    this.takeKeys();
    if (content) return;
    this.focusAgain(this.opener);
    this.opener = null;
  }

  /** Gives the focus to a button of the page. If a sheet was opened by keys, the button gets it when the sheet closes. */
  choose(button: HTMLElement): void {
    if (this.sheetHidden) button.focus({ preventScroll: true });
    else if (this.opener) this.opener = wayTo(button);
  }

  /** Gives the focus back to a button of the page, which may have been drawn again. `way` is what `wayTo` gave for it. */
  focusAgain(way: string | null): void {
    if (way) this.main.querySelector<HTMLElement>(way)?.focus({ preventScroll: true });
  }

  /** Gives the focus to what the arrow keys should scroll. */
  takeKeys(): void {
    (this.sheetHidden ? this.scroller : this.panel).focus({ preventScroll: true });
  }

  toast(text: string, big = false): void {
    clearTimeout(this.toastTimer);
    this.toastEl.textContent = text;
    this.toastEl.className = `bf-toast show${big ? " big" : ""}`;
    this.toastTimer = setTimeout(() => this.toastEl.classList.remove("show"), readingTime(text));
  }

  applyTheme({ theme, font }: Readonly<ReaderState>): void {
    this.el.classList.toggle("light", theme === "light");
    this.el.style.setProperty("--bf-font", `${font}px`);
  }

  dispose(): void {
    clearTimeout(this.toastTimer);
    document.body.classList.remove(PAGE_CLASS);
    this.el.remove();
  }
}
