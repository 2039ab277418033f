// Everything that lies over the campaign map: the card of the selected level, the hint, and the numbers on the
// islands.
import { html, type Markup } from "../../core/markup";
import { glyphMode, uiTextKbd } from "../glyphs";
import { makeDiv, picture, setMarkup, starText } from "../pieces";
import type { MapInfo, MapLabel } from "../screen-data";
import { uiConfig, uiText } from "../screens-config";

export type MapAction = "play" | "back";

function cardContent(info: MapInfo): Markup {
  const { levels } = uiConfig;
  const button = (action: MapAction, label: string, classes = "") =>
    html`<button type="button" tabindex="-1" class="${classes}" data-map="${action}">${uiText(label)}</button>`;
  const head = html`
    ${info.region ? html`<small class="region">${info.region}</small>` : ""}
    <div class="map-title"><span class="n">${info.n}</span> <b>${info.locked ? "???" : uiText(info.name)}</b></div>`;
  if (info.locked) {
    return html`${head}<p>${picture("icon_lock")} ${uiText(levels.lockedInfo)}</p><div class="buttons">${button("back", levels.back)}</div>`;
  }
  const crystals = info.crystals.map((colour) => picture(`crystal_${colour}`));
  const stars = info.starsTotal > 0 ? starText(info.stars, info.starsTotal) : "";
  return html`
    ${head}
    ${crystals.length > 0 ? html`<div class="map-row"><span>${uiText(levels.need)}</span>${crystals}</div>` : ""}
    <div class="map-row"><span>${uiText(levels.best)}</span><b>${info.done ? `${info.percent}%` : "—"}</b>${stars ? html`<span class="stars">${stars}</span>` : ""}</div>
    ${info.bestTime ? html`<div class="map-row"><span>${uiText(levels.bestTime)}</span><b>${info.bestTime}</b></div>` : ""}
    <div class="buttons">${button("play", levels.play, "sel")}${button("back", levels.back)}</div>`;
}

function labelContent(label: MapLabel): Markup {
  return html`
    <b>${label.locked ? picture("icon_lock") : label.n}</b>
    ${!label.locked && label.starsTotal > 0 ? html`<span>${starText(label.stars, label.starsTotal)}</span>` : ""}
    ${label.isNew ? html`<em>${uiText(uiConfig.levels.newLevel)}</em>` : ""}`;
}

export class MapLayer {
  readonly el = makeDiv("map-ui hidden");
  private card: HTMLElement | null = null;
  private hint: HTMLElement | null = null;
  private labels: HTMLElement | null = null;

  /** The labels aren't inside `root`, whose zoom would move them. */
  constructor(
    private readonly root: HTMLElement,
    private readonly onMapAction: (action: MapAction) => void,
  ) {
    this.el.addEventListener("click", (event) => {
      const button = (event.target as Element).closest<HTMLElement>("[data-map]");
      if (button) this.onMapAction(button.dataset.map as MapAction);
    });
  }

  show(on: boolean): void {
    this.el.classList.toggle("hidden", !on);
    if (on) return;
    this.el.replaceChildren();
    this.card = null;
    this.hint = null;
    this.labels?.remove();
    this.labels = null;
  }

  /** Called in every frame while the map turns, so the elements are kept and only moved. */
  setLabels(labels: readonly MapLabel[]): void {
    if (!this.labels) {
      this.labels = makeDiv("map-labels");
      this.root.before(this.labels);
    }
    this.labels.classList.toggle("hidden", this.el.classList.contains("hidden"));
    while (this.labels.children.length > labels.length) this.labels.lastElementChild!.remove();
    while (this.labels.children.length < labels.length) this.labels.append(makeDiv("map-label"));
    labels.forEach((label, i) => {
      const element = this.labels!.children[i] as HTMLElement;
      element.style.left = `${label.x}px`;
      element.style.top = `${label.y}px`;
      element.classList.toggle("locked", label.locked);
      element.classList.toggle("sel", label.selected);
      setMarkup(element, labelContent(label));
    });
  }

  setInfo(info: MapInfo): void {
    if (!this.card) {
      this.card = makeDiv("map-card");
      this.card.setAttribute("role", "status");
      this.hint = makeDiv("map-hint");
      this.el.append(this.card, this.hint);
    }
    this.card.classList.toggle("locked", info.locked);
    setMarkup(this.card, cardContent(info));
    this.refreshHint();
  }

  refreshHint(): void {
    const { mapHint, mapHintTouch } = uiConfig.levels;
    if (this.hint) setMarkup(this.hint, uiTextKbd(glyphMode === "touch" ? mapHintTouch : mapHint));
  }
}
