// Builds one element of a screen from its definition.

import { html } from "../../core/markup";
import { TICK } from "../../core/signs";
import { platform } from "../../platform/platform";
import { getLanguage, setLanguage, TEXT_TABLE, translate } from "../../texts/translate";
import { iconHtml, makeDiv, picture } from "../pieces";
import type { UiElementDef, UiElementType } from "../screens-types";
import type { BoxKind, ElementBoxes } from "./element-boxes";
import type { ElementUiHost } from "./element-host";

interface FactoryContext {
  readonly host: ElementUiHost;
  readonly boxes: ElementBoxes;
  /** In edit mode the buttons do nothing. */
  readonly editing: boolean;
  readonly minimapCanvas: HTMLCanvasElement;
  act(action: string, screen: string): void;
}

export function isPortrait(): boolean {
  return window.innerHeight > window.innerWidth;
}

/** Makes a text that is translated again whenever the language changes. */
function keyedText(key: string): HTMLElement {
  const span = document.createElement("span");
  span.dataset.text = key;
  span.textContent = translate(key);
  return span;
}

export function refreshKeyedTexts(root: HTMLElement): void {
  for (const span of root.querySelectorAll<HTMLElement>("[data-text]")) {
    span.textContent = translate(span.dataset.text!);
  }
}

type Fill = (element: HTMLElement, def: UiElementDef, screen: string) => void;

export class ElementFactory {
  constructor(private readonly context: FactoryContext) {}

  /** Gives null for an element that isn't meant for this player. */
  build(given: UiElementDef, screen: string): HTMLElement | null {
    const { editing } = this.context;
    const def = !editing && given.portrait && isPortrait() ? { ...given, ...given.portrait } : given;
    const fill = Object.hasOwn(this.fills, def.type) ? this.fills[def.type] : undefined;
    if (!fill || !(editing || this.isWanted(def))) return null;
    const element = makeDiv("el");
    if (!this.isWanted(def)) element.classList.add("hidden-el");
    if (def.only === "touch" || def.only === "desktop") element.classList.add(`only-${def.only}`);
    if (def.shadow) element.classList.add("shadow");
    element.classList.add(...(def.cls ?? "").split(/\s+/).filter(Boolean));
    place(element, def);
    fill(element, def, screen);
    return element;
  }

  private isWanted(def: UiElementDef): boolean {
    const { host } = this.context;
    if (def.visible === false) return false;
    if (def.only === "leaderboard") return host.leaderboard.enabled;
    if (def.only === "desktopApp") return host.desktopApp;
    return def.only !== "multiLevel" || host.multiLevel();
  }

  /** Makes a button that sounds and acts, except in edit mode. */
  private button(press: () => void): HTMLButtonElement {
    const { editing, host } = this.context;
    const button = document.createElement("button");
    button.type = "button";
    if (editing) return button;
    button.addEventListener("pointerenter", (event) => {
      if (event.pointerType === "mouse") host.sound("hover");
    });
    button.addEventListener("click", () => {
      host.sound("click");
      press();
    });
    return button;
  }

  /** Makes an inner part that is filled later. */
  private box(kind: BoxKind, classes: string, passive = false): Fill {
    return (element, def) => {
      const box = makeDiv(classes);
      if (kind === "achList" && def.height) box.style.maxHeight = `${def.height}vh`;
      if (passive) element.classList.add("passive");
      if (kind === "combo") box.innerHTML = '<b></b><span class="bar"><i></i></span>';
      element.append(box);
      this.context.boxes.add(kind, box);
    };
  }

  private readonly fills: Readonly<Record<UiElementType, Fill>> = {
    text: (element, def) => {
      element.classList.add("txt", "passive");
      if (def.width) element.classList.add("wrap");
      element.append(keyedText(def.key ?? ""));
    },
    image: (element, def) => {
      element.classList.add("passive");
      element.innerHTML = picture(def.icon, "el-image").text;
    },
    button: (element, def, screen) => {
      element.classList.add("btn");
      if (def.primary) element.classList.add("primary");
      const button = this.button(() => this.context.act(def.action ?? "back", screen));
      button.dataset.act = def.action ?? "back";
      button.innerHTML = picture(def.icon).text;
      button.append(keyedText(def.portalKey?.[platform.name] ?? def.key ?? ""));
      element.append(button);
    },
    options: (element) => element.append(this.options()),
    timer: this.box("timer", "hud-num", true),
    score: this.box("score", "hud-num", true),
    minimap: (element) => {
      element.classList.add("passive");
      const slot = makeDiv("minimap-slot");
      slot.append(this.context.minimapCanvas);
      element.append(slot);
    },
    pauseButton: (element, _, screen) => {
      element.classList.add("btn");
      const button = this.button(() => this.context.host.onAction("pause", screen));
      button.textContent = "II";
      button.setAttribute("aria-label", translate("Pausa"));
      element.append(button);
    },
    stats: this.box("stats", "stats"),
    achStats: this.box("achStats", "ach-stats"),
    achList: this.box("achList", "ach-list"),
    combo: this.box("combo", "combo", true),
    effects: this.box("effects", "effects", true),
    zone: this.box("zone", "zone", true),
    tutorialBox: this.box("tutorialBox", "tutorial-box", true),
    levelSelect: (element, _, screen) => {
      element.classList.add("btn");
      const button = this.button(() => this.context.host.onAction("nextLevel", screen));
      element.append(button);
      this.context.boxes.add("levelSelect", button);
    },
    teethMap: (element, def, screen) => {
      const grid = makeDiv("teeth-map");
      if (def.width) grid.style.width = `${def.width}vw`;
      if (def.height) grid.style.height = `${def.height}vh`;
      grid.dataset.screen = screen;
      element.append(grid);
      this.context.boxes.add("teethMap", grid);
    },
    board: this.box("board", "board"),
  };

  /** Makes the buttons for language and sound. */
  private options(): HTMLElement {
    const { host } = this.context;
    const block = makeDiv("opt");
    const language = this.button(() => {
      const codes = Object.keys(TEXT_TABLE.languages);
      setLanguage(codes[(codes.indexOf(getLanguage()) + 1) % codes.length]);
    });
    language.classList.add("opt-lang");
    const sound = this.button(() => {
      host.setMuted(!host.muted());
      drawOptions(block, host);
    });
    sound.classList.add("opt-sound");
    block.append(language, sound);
    drawOptions(block, host);
    return block;
  }

  /** Fills the grid with the campaign's levels. */
  fillLevelGrid(grid: HTMLElement): void {
    const { host } = this.context;
    const levels = host.levels?.() ?? [];
    const signs = { done: `${TICK} `, open: "", locked: "🔒 " };
    const buttons = levels.map(({ name, state }, i) => {
      const button = this.button(() => host.onAction(`level:${i}`, grid.dataset.screen!));
      button.className = `tooth-lv ${state}`;
      const tooth = picture(`map_tooth_${state}`);
      button.innerHTML = html`
        ${tooth.text ? tooth : html`<span class="emo">🦷</span>`}
        <span><b>${i + 1}</b><small>${signs[state]}${name}</small></span>`.text;
      return button;
    });
    grid.replaceChildren(...buttons);
  }
}

export function drawOptions(block: HTMLElement, host: ElementUiHost): void {
  const [language, sound] = block.querySelectorAll("button");
  const code = getLanguage();
  const muted = host.muted();
  language!.innerHTML = html`${iconHtml("🌐")} <span>${TEXT_TABLE.languages[code] ?? code}</span>`.text;
  sound.innerHTML = iconHtml(muted ? "🔇" : "🔊").text;
  sound.classList.toggle("muted", muted);
  sound.setAttribute("aria-label", translate("Som liga/desliga"));
  sound.setAttribute("aria-pressed", String(!muted));
}

/** Places an element. Its anchor is set by `transform`, so that a theme may still move the element by `translate`. */
function place(element: HTMLElement, def: UiElementDef): void {
  const { ax = 0.5, ay = 0.5, size } = def;
  const { style } = element;
  style.left = `${def.x}%`;
  style.top = `${def.y}%`;
  style.transform = `translate(${-ax * 100}%, ${-ay * 100}%)`;
  style.fontSize = `min(${size}vh, ${1.15 * size}vw)`;
  style.textAlign = ax <= 0.1 ? "left" : ax >= 0.9 ? "right" : "center";
  if (def.color) style.color = def.color;
  if (def.opacity !== undefined) style.opacity = String(def.opacity);
  if (def.weight) style.fontWeight = String(def.weight);
  if (def.width) style.width = `${def.width}vw`;
  if (def.height) style.maxHeight = `${def.height}vh`;
}
