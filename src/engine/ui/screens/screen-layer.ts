// Shows the menu screens, one at a time, and moves the selection over their buttons.
import { html, type Markup, raw } from "../../core/markup";
import { setLanguage, translate } from "../../texts/translate";
import { ButtonWay, showRest, wayOf } from "../button-way";
import { freshView, pressSelected, redrawView } from "../fresh-view";
import { legalLinksHtml } from "../legal-links";
import { showInList } from "../page-around";
import { artUrl, hostHandlesEnter, iconHtml, makeDiv, nameByHeading, picture } from "../pieces";
import type { MenuAction } from "../screen-data";
import { buttonAction, screenConfig, uiConfig, uiText } from "../screens-config";
import type { ScreenButtonDef, ScreenSection } from "../screens-types";
import { settingsHook } from "../settings-hook";
import { type BuiltScreen, buildScreen } from "./build-screen";
import type { MenuContent } from "./menu-content";
import { ScreenEditor } from "./screen-editor";

interface ScreenEvents {
  onAction(screen: string, action: MenuAction): void;
  onMenuMove(): void;
  /** Answers whether the element UI shows the screen instead. */
  redirect(screen: string | null): boolean;
}

/** What can be selected besides the action buttons: languages, links, cards, and a mode's own settings. */
const CONTROLS = "button, a[href], input, select, [tabindex='0']";
/** Keys also select what only wants to be read, so that it scrolls into sight. Under a pointer, its frame would make it
 * look like a button. */
const FOLLOWED = "button, a[href], input, select, [tabindex='0']:focus-visible";

export class ScreenLayer {
  readonly screenEl = makeDiv("screen hidden");
  readonly editor = new ScreenEditor(this.screenEl);
  current: string | null = null;
  /** The index of the selected control. The action buttons come first. */
  menuIndex = 0;
  private readonly way = new ButtonWay(true);

  constructor(
    private readonly content: MenuContent,
    private readonly events: ScreenEvents,
  ) {
    this.screenEl.setAttribute("role", "dialog");
    this.screenEl.addEventListener("click", (event) => this.onClick(event));
    // Only a real movement of the pointer counts. Under a resting pointer the buttons may change by themselves.
    this.screenEl.addEventListener("pointermove", (event) => {
      if (event.movementX !== 0 || event.movementY !== 0) this.follow(event);
    });
    this.screenEl.addEventListener("focusin", (event) => this.follow(event));
    hostHandlesEnter(this.screenEl);
  }

  show(screen: string | null): void {
    if (screen !== null && screen === this.current) {
      this.rerender();
      return;
    }
    if (screen !== this.current) freshView();
    const before = this.current;
    this.current = screen;
    try {
      this.draw(screen, true);
    } catch (error) {
      // Without buttons the player couldn't leave the screen. So he stays where he was.
      this.current = before;
      this.draw(before, true);
      throw error;
    }
  }

  private draw(screen: string | null, entering: boolean): void {
    const { screenEl } = this;
    const taken = this.events.redirect(screen);
    screenEl.classList.toggle("hidden", taken || screen === null);
    if (taken || screen === null) {
      screenEl.replaceChildren();
      return;
    }
    const built = buildScreen(screen, this.content);
    const config = screenConfig(screen);
    screenEl.className = `screen screen-${screen.split(":")[0]} align-${config?.align ?? "center"}`;
    // The animation plays when a screen opens, not when it is drawn again.
    screenEl.classList.toggle("enter", entering);
    screenEl.classList.toggle("editing", this.editor.editMode);
    const { overlay } = built;
    const background = artUrl(config?.bgImage);
    screenEl.style.background = background
      ? `linear-gradient(${overlay}, ${overlay}), url("${background}") center / cover`
      : overlay;
    screenEl.innerHTML = this.markup(screen, built, config).text;
    nameByHeading(screenEl);
    if (screen === "controls") this.addGameSettings();
    this.select(0);
    this.editor.applyLayout(screen);
    if (this.editor.editMode) this.editor.bindEdit(screen);
  }

  /** Draws the screen again and keeps the selection. */
  rerender(): void {
    if (this.current === null) return;
    const index = this.menuIndex;
    const { current, screenEl } = this;
    const scrolled = [...screenEl.querySelectorAll("*")].map((element) => element.scrollTop);
    redrawView(screenEl, () => {
      this.draw(current, false);
      screenEl.querySelectorAll("*").forEach((element, i) => {
        if (scrolled[i]) element.scrollTop = scrolled[i];
      });
      this.mark(index);
    });
  }

  /** Selects the button with this action, if there is one. */
  selectAction(action: string): void {
    const index = this.controls().findIndex((control) => control.dataset.act === action);
    if (index >= 0) this.select(index);
  }

  /** Gives the action buttons that aren't disabled. */
  buttons(): HTMLElement[] {
    return [...this.screenEl.querySelectorAll<HTMLElement>("[data-act]:not(:disabled)")];
  }

  select(index: number): void {
    const chosen = this.mark(index);
    if (chosen && document.hasFocus()) showInList(chosen);
  }

  private mark(index: number): HTMLElement | undefined {
    const controls = this.controls();
    if (controls.length === 0) return undefined;
    this.menuIndex = ((index % controls.length) + controls.length) % controls.length;
    controls.forEach((control, i) => {
      control.classList.toggle("sel", i === this.menuIndex);
    });
    const chosen = controls[this.menuIndex];
    if (document.hasFocus() && document.activeElement !== chosen) chosen.focus({ preventScroll: true });
    return chosen;
  }

  /** Moves the selection by 1 (down, or right when sideways) or -1 (up or left). */
  menuMove(delta: number, sideways = false): void {
    const controls = this.controls();
    const chosen = controls[this.menuIndex];
    if (!chosen) return;
    const way = wayOf(delta, sideways);
    if (showRest(this.screenEl, chosen, this.way.ahead(chosen, controls, way), way)) return;
    const next = this.way.go(chosen, controls, way);
    if (!next) return;
    this.select(controls.indexOf(next));
    this.events.onMenuMove();
  }

  menuConfirm(): void {
    const chosen = this.controls()[this.menuIndex];
    if (this.current !== null) pressSelected(chosen);
  }

  menuBack(): void {
    const hasBack = this.buttons().some((button) => button.dataset.act === "back");
    if (hasBack && this.current !== null) this.events.onAction(this.current, "back");
  }

  /** Gives all controls in their order on the page, beginning with the first action button. The settings are read
   * from the top, so they begin with their first control. */
  private controls(): HTMLElement[] {
    const all = [...this.screenEl.querySelectorAll<HTMLElement>(CONTROLS)].filter(
      (control) => !control.matches(":disabled") && control.getClientRects().length > 0,
    );
    if (this.current === "controls") return all;
    const first = Math.max(
      0,
      all.findIndex((control) => control.dataset.act !== undefined),
    );
    return [...all.slice(first), ...all.slice(0, first)];
  }

  /** Selects the control that the pointer or the focus has reached. While an author types a text, the focus stays
   * there. */
  private follow(event: Event): void {
    if (this.editor.editMode) return;
    const control = (event.target as Element).closest<HTMLElement>(FOLLOWED);
    if (!control || control.classList.contains("sel")) return;
    const index = this.controls().indexOf(control);
    if (index >= 0) this.mark(index);
  }

  private onClick(event: MouseEvent): void {
    if (this.editor.editMode || this.current === null) return;
    // Some phones neither move the pointer before a tap nor focus the button.
    this.follow(event);
    const button = (event.target as Element).closest<HTMLButtonElement>("button");
    if (!button || button.disabled) return;
    const { act, lang } = button.dataset;
    if (act !== undefined) this.events.onAction(this.current, act);
    else if (lang !== undefined) setLanguage(lang);
  }

  private markup(screen: string, built: BuiltScreen, config: ScreenSection | undefined): Markup {
    const own =
      config?.buttons ??
      (screen.startsWith("custom:") && config ? [{ label: uiConfig.controls.back, action: "back" }] : null);
    const buttons = own
      ? own.map(configButton)
      : built.buttons.map((button) => builtInButton(button, config));
    const corner = html`
      <button type="button" class="corner-btn" data-act="controls" title="${uiText(uiConfig.title.buttonSettings)}">
        ${iconHtml("⚙️")} <span data-field="buttonSettings">${uiText(uiConfig.title.buttonSettings)}</span>
      </button>`;
    return html`
      <div class="panel">
        ${built.content}
        <div class="buttons" data-el="buttons">${buttons}</div>
      </div>
      ${screen === "title" && !own ? corner : ""}${screen === "title" ? legalLinksHtml() : ""}`;
  }

  /** Adds the current mode's own block to the settings. */
  private addGameSettings(): void {
    const settings = this.screenEl.querySelector(".settings");
    const render = settingsHook.mode?.render ?? settingsHook.render;
    if (!render || !settings) return;
    const block = makeDiv("game-settings");
    // The block stands below the switch for the sound, which players look for first.
    const sound = settings.querySelector(".game-settings");
    if (sound) sound.after(block);
    else settings.prepend(block);
    render(block);
  }
}

function configButton(button: ScreenButtonDef, index: number): Markup {
  return actionButton(
    buttonAction(button),
    `buttons.${index}.label`,
    uiText(button.label),
    button.icon ? "has-icon" : "",
    picture(button.icon),
  );
}

function builtInButton([action, key]: [string, string], config: ScreenSection | undefined): Markup {
  const texts = (config ?? uiConfig.controls) as Readonly<Record<string, unknown>>;
  const label = texts[key];
  const classes = key === "resetConfirm" ? "danger" : "";
  return actionButton(action, key, uiText(typeof label === "string" ? label : key), classes);
}

const SOON_INFO = { "community-soon": "communitySoonInfo", "editor-soon": "editorSoonInfo" } as const;

function actionButton(action: string, field: string, label: Markup, classes = "", icon = raw("")): Markup {
  const soon = action.endsWith("-soon");
  const info = soon ? uiConfig.title[SOON_INFO[action as keyof typeof SOON_INFO] ?? "editorSoonInfo"] : "";
  const names = [classes, soon ? "soon" : ""].filter(Boolean).join(" ");
  const tag = soon
    ? html`<span class="soon-tag" data-field="comingSoon">${uiText(uiConfig.title.comingSoon)}</span>`
    : "";
  return html`<button type="button" class="${names}" data-act="${action}"${info ? html` title="${translate(info)}"` : ""}>${icon}<span data-field="${field}">${label}</span>${tag}</button>`;
}
