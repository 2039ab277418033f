// Menu screens and an arcade HUD built from lists of freely placed elements in the screens config.

import { clamp } from "../core/maths";
import { LEFT, RIGHT } from "../core/signs";
import { isWriting } from "../input/input";
import { GAME_CONFIG } from "../platform/config";
import { onLanguageChange, translate } from "../texts/translate";
import { ArcadeHud, type RunningEffect } from "./elements/arcade-hud";
import { ButtonSelection } from "./elements/button-selection";
import { ElementBoxes } from "./elements/element-boxes";
import { ElementEditor } from "./elements/element-editor";
import { drawOptions, ElementFactory, isPortrait, refreshKeyedTexts } from "./elements/element-factory";
import type { ElementUiHost } from "./elements/element-host";
import { achievementNews, ScoreCards } from "./elements/score-cards";
import { freshView } from "./fresh-view";
import { LEGAL_CSS, legalLinksHtml } from "./legal-links";
import { artUrl, hostHandlesEnter, makeDiv } from "./pieces";
import { elementsConfig } from "./screens-config";
import type { ElementScreenDef, ElementUiDef, ElementUiStyle } from "./screens-types";
import elementCss from "./style/elements.css?inline";

const NEWS_MS = 3800;
const POP_MS = 950;
/** These screens lie over the running game. All others replace it. */
const PASSIVE_SCREENS = new Set(["hud", "intro"]);

/** Adds an opacity to a colour: "#4a2a14" and 0.8 give "#4a2a14cc". */
function withOpacity(colour: string, opacity: number): string {
  const alpha = Math.round(clamp(opacity, 0, 1) * 255);
  return colour + alpha.toString(16).padStart(2, "0");
}

export class ElementUi {
  readonly root = makeDiv("");
  /** The host draws the minimap on this canvas. */
  readonly minimapCanvas = document.createElement("canvas");
  /** The name of the screen that shows, or "none". */
  current = "none";

  private readonly selection: ButtonSelection;
  private readonly screenEls = new Map<string, HTMLElement>();
  private readonly boxes = new ElementBoxes();
  private readonly hud = new ArcadeHud(this.boxes);
  private readonly cards: ScoreCards;
  private readonly factory: ElementFactory;
  private readonly editScreen = new URLSearchParams(window.location.search).get("elEdit");
  private readonly editor: ElementEditor | null;
  private readonly newsEl = makeDiv("toast");
  private readonly dangerEl = makeDiv("danger");
  private newsTimer = 0;
  private portrait = isPortrait();

  constructor(private readonly host: ElementUiHost) {
    const editing = this.editScreen !== null;
    addStyles();
    this.root.id = "el-ui";
    document.body.append(this.root);
    this.minimapCanvas.width = 256;
    this.minimapCanvas.height = 256;
    this.newsEl.setAttribute("role", "status");
    this.selection = new ButtonSelection(this.root, () => this.screenEls.get(this.current), host);
    this.cards = new ScoreCards(this.boxes, host, editing);
    this.factory = new ElementFactory({
      host,
      boxes: this.boxes,
      editing,
      minimapCanvas: this.minimapCanvas,
      act: (action, screen) => this.act(action, screen),
    });
    this.editor = this.editScreen === null ? null : this.makeEditor(this.editScreen);
    this.build();
    if (this.editor) this.showSamples();
    hostHandlesEnter(this.root);
    this.root.addEventListener("keydown", (event) => this.leaveField(event));
    onLanguageChange(() => this.refreshTexts());
    window.addEventListener("resize", () => this.onResize());
  }

  get def(): ElementUiDef | undefined {
    return elementsConfig();
  }

  /** True while a screen shows that isn't one of the layers over the game. */
  get isMenu(): boolean {
    return this.screenEls.has(this.current) && !PASSIVE_SCREENS.has(this.current);
  }

  has(name: string): boolean {
    return this.def !== undefined && Object.hasOwn(this.def.screens, name);
  }

  /** Builds every screen again from the config. */
  build(): void {
    this.root.replaceChildren();
    this.screenEls.clear();
    this.boxes.clear();
    const { def } = this;
    if (!def) return;
    this.applyStyle(def.style);
    for (const [name, screen] of Object.entries(def.screens)) {
      const layer = this.buildScreen(name, screen);
      this.screenEls.set(name, layer);
      this.root.append(layer);
    }
    this.drawLegalLinks();
    this.nameMenus();
    this.root.append(this.dangerEl, this.newsEl);
    this.refreshLevel();
    this.hud.restore();
    this.refillCards();
    if (this.current !== "none") this.show(this.current);
    this.editor?.markSelected();
  }

  private buildScreen(name: string, screen: ElementScreenDef): HTMLElement {
    const layer = makeDiv("screen");
    layer.dataset.screen = name;
    layer.classList.toggle("panel", Boolean(screen.panel));
    layer.classList.toggle("passive", PASSIVE_SCREENS.has(name));
    const background = artUrl(screen.bgImage);
    if (background) layer.style.background = `url("${background}") center / cover`;
    screen.elements.forEach((def, index) => {
      const element = this.factory.build(def, name);
      if (!element) return;
      element.dataset.index = String(index);
      layer.append(element);
    });
    return layer;
  }

  /** Gives screen readers a name for each menu: the game's name for the title, the first words for all others. */
  private nameMenus(): void {
    for (const [name, layer] of this.screenEls) {
      if (PASSIVE_SCREENS.has(name)) continue;
      const texts = [...layer.querySelectorAll(".txt")].map(({ textContent }) => textContent ?? "");
      layer.setAttribute("role", "dialog");
      layer.setAttribute(
        "aria-label",
        name === "menu" ? GAME_CONFIG.name : (texts.find((text) => /\p{L}/u.test(text)) ?? name),
      );
    }
  }

  private drawLegalLinks(): void {
    const menu = this.screenEls.get("menu");
    menu?.querySelector(".legal")?.remove();
    menu?.insertAdjacentHTML("beforeend", legalLinksHtml().text);
  }

  private applyStyle(style: ElementUiStyle): void {
    const variables = {
      "--font": `'${style.font}'`,
      "--text": style.text,
      "--hover": style.hover,
      "--accent": style.accent,
      "--hover-scale": String(style.hoverScale),
      "--panel": withOpacity(style.panel, style.panelOpacity),
      "--hud-top": style.hudTop ?? "#5ff4ff",
      "--hud-bottom": style.hudBottom ?? "#1468ff",
    };
    for (const [name, value] of Object.entries(variables)) this.root.style.setProperty(name, value);
    this.root.classList.toggle("chips", style.buttons === "chip");
  }

  private onResize(): void {
    if (this.portrait === isPortrait()) return;
    this.portrait = isPortrait();
    const turns = Object.values(this.def?.screens ?? {}).some(({ elements }) =>
      elements.some((element) => element.portrait),
    );
    if (turns && !this.editor) this.build();
  }

  private refreshTexts(): void {
    refreshKeyedTexts(this.root);
    this.nameMenus();
    this.drawLegalLinks();
    this.refreshOptions();
    this.refillCards();
    this.refreshLevel();
    this.fillLevelGrids();
  }

  private refillCards(): void {
    if (this.current === "gameover") this.cards.fillGameOver();
    if (this.current === "achievements") this.cards.fillAchievements();
    if (this.current === "leaderboard") void this.cards.openBoard();
  }

  private fillLevelGrids(): void {
    for (const grid of this.boxes.of("teethMap")) {
      if (grid.dataset.screen === this.current) this.factory.fillLevelGrid(grid);
    }
  }

  // Showing screens, and their buttons.

  show(name: string): void {
    const shown = this.editScreen ?? name;
    const entering = shown !== this.current;
    if (entering) freshView();
    this.current = shown;
    this.refreshLevel();
    this.fillLevelGrids();
    for (const [screen, layer] of this.screenEls) {
      layer.classList.toggle("on", screen === shown || (screen === "hud" && shown === "intro"));
    }
    this.refreshOptions();
    if (!entering) return;
    // A screen opens with its main button selected, not with the one from an earlier visit.
    if (this.isMenu && !this.editor) this.selection.selectMain();
    else this.selection.select(null);
  }

  /** Shows the current language and sound setting. Must be called when the sound was switched elsewhere. */
  refreshOptions(): void {
    for (const block of this.root.querySelectorAll<HTMLElement>(".opt")) drawOptions(block, this.host);
  }

  /** Runs the actions that need only this layer. All others go to the host. */
  private act(action: string, screen: string): void {
    if (action === "credits" && this.has("credits")) this.show("credits");
    else if (action === "achievements" && this.has("achievements")) this.openAchievements();
    else if (action === "leaderboard" && this.has("leaderboard")) this.openBoard();
    else this.host.onAction(action, screen);
  }

  moveFocus(delta: number, sideways = false): void {
    this.selection.move(delta, sideways);
  }

  clickFocused(): void {
    this.selection.press();
  }

  /** The host gets no keys while a text field has the focus, so the field itself lets the arrow keys lead out
   * of it. */
  private leaveField(event: KeyboardEvent): void {
    if (!(event.target as Element).matches("input") || isWriting(event)) return;
    const steps: Readonly<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1 };
    const delta = steps[event.key];
    if (delta === undefined) return;
    event.preventDefault();
    this.moveFocus(delta);
  }

  openAchievements(): void {
    this.cards.fillAchievements();
    this.show("achievements");
  }

  openBoard(day?: string): void {
    this.show("leaderboard");
    void this.cards.openBoard(day);
  }

  gameOver(lights: number, seconds: number, record: boolean, extra = ""): void {
    this.cards.setGameOver({ lights, seconds, record, extra });
    this.show("gameover");
  }

  refreshLevel(): void {
    for (const button of this.boxes.of("levelSelect"))
      button.textContent = `${LEFT} ${this.host.levelName()} ${RIGHT}`;
  }

  // The HUD of arcade levels.

  setHud(time: number, score: number, warn: boolean): void {
    this.hud.setHud(time, score, warn);
  }

  setCombo(n: number, fraction: number): void {
    this.hud.setCombo(n, fraction);
  }

  setEffects(list: readonly RunningEffect[]): void {
    this.hud.setEffects(list);
  }

  setZone(name: string, mult: number): void {
    this.hud.setZone(name, mult);
  }

  hasTutorialBox(): boolean {
    return this.boxes.of("tutorialBox").length > 0;
  }

  setTutorial(text: string | null): void {
    this.hud.setTutorial(text);
  }

  /** Shows a text that floats up from a place, given in percent of the window. */
  pop(text: string, x: number, y: number): void {
    const pop = makeDiv("pop");
    pop.textContent = text;
    pop.style.left = `${x}%`;
    pop.style.top = `${y}%`;
    this.root.append(pop);
    setTimeout(() => pop.remove(), POP_MS);
    this.hud.gain();
  }

  /** Sets how red the screen's edge glows, from 0 to 1. */
  setDanger(level: number): void {
    const opacity = String(Math.min(1, level) * 0.95);
    if (this.dangerEl.style.opacity !== opacity) this.dangerEl.style.opacity = opacity;
  }

  achievement(item: { name: string; icon: string; description?: string }): void {
    this.newsEl.innerHTML = achievementNews(item).text;
    this.newsEl.classList.add("on");
    window.clearTimeout(this.newsTimer);
    this.newsTimer = window.setTimeout(() => this.newsEl.classList.remove("on"), NEWS_MS);
  }

  // Edit mode.

  private makeEditor(name: string): ElementEditor {
    return new ElementEditor(this.root, {
      name,
      layer: () => this.screenEls.get(name),
      elements: () => this.def?.screens[name]?.elements ?? [],
    });
  }

  /** Fills every box with an example, so that the author sees it. */
  private showSamples(): void {
    this.show(this.editScreen!);
    this.cards.setGameOver({ lights: 23, seconds: 141, record: true, extra: "" });
    this.cards.fillAchievements();
    this.setHud(73, 12, false);
    this.setCombo(3, 0.6);
    this.setEffects([
      { icon: "🧲", name: "Magnet", left: 6 },
      { icon: "🛡️", name: "Shield", left: 0 },
    ]);
    this.setZone("Twilight", 1.5);
    this.setTutorial(translate("Collect the light — every light gives you more time!"));
  }
}

function addStyles(): void {
  if (document.getElementById("el-ui-css")) return;
  const style = document.createElement("style");
  style.id = "el-ui-css";
  style.textContent = elementCss + LEGAL_CSS;
  document.head.append(style);
}
