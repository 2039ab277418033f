// Builds the content of each menu screen. In the markup, `data-el` names a part that the edit mode can move, and
// `data-field` the text of the config that an element shows.
import { html, type Markup, raw } from "../../core/markup";
import { COLOR_CHANNELS, COLOR_STYLES } from "../../level/constants";
import { getLanguage, TEXT_TABLE } from "../../texts/translate";
import { uiTextKbd } from "../glyphs";
import { hasBindings } from "../key-table";
import { iconHtml, picture, starText } from "../pieces";
import type { AchievementView, LevelListEntry } from "../screen-data";
import { customScreens, uiConfig, uiText } from "../screens-config";
import type { MenuContent } from "./menu-content";
import { settingsContent } from "./settings-screen";

export interface BuiltScreen {
  /** The colour that lies over the 3D view. */
  overlay: string;
  content: Markup;
  /** The buttons, each with its action and the key of its label in the screen's section. */
  buttons: [action: string, label: string][];
}

const BACK: [string, string] = ["back", "back"];
const PLAIN_OVERLAY = "rgba(0,0,0,.7)";

function heading(field: string, text: string | undefined, color = ""): Markup {
  const style = color ? html` class="big" style="color:${color}"` : "";
  return html`<h1 data-el="heading" data-field="${field}"${style}>${uiText(text)}</h1>`;
}

function field(name: string, text: string): Markup {
  return html`<span data-field="${name}">${uiText(text)}</span>`;
}

function title({ hasProgress }: MenuContent): BuiltScreen {
  const { title } = uiConfig;
  const soon = (action: string, enabled: boolean, label: string): [string, string][] =>
    enabled ? [[action, label]] : title.hideComingSoon ? [] : [[`${action}-soon`, label]];
  const squares = COLOR_CHANNELS.map(
    (colour) => html`<i style="background:${COLOR_STYLES[colour].main}"></i>`,
  );
  const languages = Object.entries(TEXT_TABLE.languages).map(([code, name]) => {
    const on = code === getLanguage();
    return html`<button type="button" class="lang-btn${on ? " on" : ""}" lang="${code}" data-lang="${code}" aria-pressed="${String(on)}" title="${uiText("Idioma")}">${name}</button>`;
  });
  return {
    overlay: title.overlay ?? "transparent",
    content: html`
      <div class="logo" data-el="logo">
        ${title.image ? html`<span data-el="image">${picture(title.image)}</span>` : ""}
        <h1>${field("logoLine1", title.logoLine1)}<small data-field="logoSmall">${uiText(title.logoSmall)}</small><br>${field("logoLine2", title.logoLine2)}</h1>
      </div>
      ${title.showColorSquares ? html`<div class="squares" data-el="squares">${squares}</div>` : ""}
      ${title.tag ? html`<div class="tag" data-el="tag" data-field="tag">${uiText(title.tag)}</div>` : ""}
      <div class="langs" data-el="langs">${languages.length > 1 && languages}</div>`,
    buttons: [
      ["play", hasProgress ? "buttonContinue" : "buttonPlay"],
      ["levels", "buttonLevels"],
      ["achievements", "buttonAchievements"],
      ...soon("community", title.communityEnabled, "buttonCommunity"),
      ...soon("editor", title.editorEnabled, "buttonEditor"),
    ],
  };
}

function levelButton(level: LevelListEntry): Markup {
  const { locked, done } = level;
  const classes = `lvl${locked ? " locked" : ""}${done ? " done" : ""}`;
  const meta = html`
    <span class="meta">
      ${done ? html`<b class="ok">${level.percent ?? 0}%</b>` : ""}
      ${level.starsTotal > 0 ? html`<span class="stars">${starText(level.stars, level.starsTotal)}</span>` : ""}
    </span>`;
  return html`
    <button type="button" class="${classes}" data-act="${level.index}"${locked ? raw(" disabled") : ""}>
      <b class="n">${level.index + 1}</b>
      <span class="name">
        ${level.region ? html`<small>${level.region}</small>` : ""}
        ${locked ? html`${iconHtml("🔒")} ${uiText(uiConfig.levels.locked)}` : uiText(level.name)}
      </span>
      ${locked ? "" : meta}
    </button>`;
}

function levels({ levelList }: MenuContent): BuiltScreen {
  const { levels } = uiConfig;
  return {
    overlay: levels.overlay ?? PLAIN_OVERLAY,
    content: html`${heading("title", levels.title)}<div class="list" data-el="list">${levelList.map(levelButton)}</div>`,
    buttons: [BACK],
  };
}

/** After the first press on "erase", that button and "back" change places, so that a quick second press does no
 * harm. */
function controlsButtons(canReset: boolean, armed: boolean): BuiltScreen["buttons"] {
  const restore: BuiltScreen["buttons"] = hasBindings() ? [["restore", "restore"]] : [];
  if (!canReset) return [...restore, BACK];
  return armed ? [...restore, BACK, ["reset", "resetConfirm"]] : [...restore, ["reset", "reset"], BACK];
}

function controls(content: MenuContent): BuiltScreen {
  const { controls } = uiConfig;
  const canReset = content.saveInfo !== null && !content.saveInfo.empty;
  return {
    overlay: controls.overlay ?? PLAIN_OVERLAY,
    content: html`${heading("title", controls.title)}${settingsContent(content)}`,
    buttons: controlsButtons(canReset, content.resetArmed),
  };
}

function achievementCard(item: AchievementView): Markup {
  const secret = item.hidden && !item.unlocked;
  return html`
    <div class="ach-card${item.unlocked ? " on" : ""}" tabindex="0">
      ${iconHtml(item.icon)}<b>${secret ? "???" : uiText(item.name)}</b>
      <small>${secret ? "" : uiText(item.description)}</small>
      ${item.unlocked ? "" : html`<em>${uiText(uiConfig.achievements.locked)}</em>`}
    </div>`;
}

function achievements({ achievementList }: MenuContent): BuiltScreen {
  const { achievements } = uiConfig;
  const unlocked = achievementList.filter((item) => item.unlocked).length;
  return {
    overlay: achievements.overlay ?? PLAIN_OVERLAY,
    content: html`
      ${heading("title", achievements.title)}
      <p class="count" data-el="count">${unlocked} / ${achievementList.length}</p>
      <div class="grid ach" data-el="grid">${achievementList.map(achievementCard)}</div>`,
    buttons: [BACK],
  };
}

function pause({ ways }: MenuContent): BuiltScreen {
  const { pause } = uiConfig;
  const { retry = "retry", home = "menu" } = ways();
  return {
    overlay: pause.overlay ?? PLAIN_OVERLAY,
    content: heading("title", pause.title),
    buttons: [
      ["resume", "resume"],
      ...(retry === null ? [] : [["retry", retry] as [string, string]]),
      ["controls", "settings"],
      ["menu", home],
    ],
  };
}

function gameover({ gameoverStats, ways }: MenuContent): BuiltScreen {
  const { gameover } = uiConfig;
  const image = gameover.image
    ? html`<div data-el="image" style="--rot:${gameover.imageRotate}deg">${picture(gameover.image, `go-lumo rot${gameover.imageGray ? " gray" : ""}`)}</div>`
    : "";
  const stats = Object.entries(gameoverStats).map(
    ([label, value]) => html`<div><small>${uiText(label)}</small><b>${value}</b></div>`,
  );
  return {
    overlay: gameover.overlay ?? PLAIN_OVERLAY,
    content: html`
      ${image}${heading("title", gameover.title, gameover.titleColor)}
      <p class="subtitle" data-el="subtitle" data-field="subtitle">${uiText(gameover.subtitle)}</p>
      ${stats.length > 0 && html`<div class="stats">${stats}</div>`}`,
    buttons: [
      ["retry", "retry"],
      ["menu", ways().home ?? "menu"],
    ],
  };
}

function complete({ completeInfo, ways }: MenuContent): BuiltScreen {
  const { complete } = uiConfig;
  const { hasNext, finished, stats } = completeInfo;
  const { labels = {} } = stats;
  const { home = "menu", next } = ways();
  const leadsOn = hasNext && next === undefined;
  const ending = finished || leadsOn ? undefined : stats.ending;
  const box = (name: string, label: string, value: string, classes = "") =>
    html`<div class="${classes}"><small data-field="${name}">${uiText(label)}</small><b>${value}</b></div>`;
  const boxes = [
    complete.statTime && box("statTime", labels.time ?? complete.statTime, stats.time),
    complete.statCrystals &&
      stats.crystals &&
      box("statCrystals", labels.crystals ?? complete.statCrystals, stats.crystals),
    complete.statHits && stats.hits && box("statHits", labels.hits ?? complete.statHits, stats.hits),
    complete.statFalls && stats.falls && box("statFalls", labels.falls ?? complete.statFalls, stats.falls),
    stats.stars && box("statStars", complete.statStars, stats.stars, "stars"),
    // A result of 0 % isn't shown, since the player did complete the level.
    stats.percent !== "0%" &&
      box("statPercent", labels.percent ?? complete.statPercent, stats.percent, "pct"),
  ];
  return {
    overlay: complete.overlay ?? PLAIN_OVERLAY,
    content: html`
      ${complete.image ? html`<div data-el="image">${picture(complete.image, "go-lumo")}</div>` : ""}
      ${finished ? heading("titleFinal", complete.titleFinal, complete.titleColor) : heading("title", ending?.title ?? complete.title, complete.titleColor)}
      ${finished ? html`<p class="subtitle" data-el="subtitle" data-field="subtitleFinal">${uiText(complete.subtitleFinal)}</p>` : ""}
      ${ending && html`<p class="subtitle">${uiText(ending.text)}</p>`}
      <div class="stats" data-el="stats">${boxes}</div>`,
    buttons: [
      ...(hasNext ? [["next", next ?? "next"] as [string, string]] : []),
      ["retry", "retry"],
      ["menu", next ? "menu" : home],
    ],
  };
}

function custom(id: string): BuiltScreen {
  const screen = Object.hasOwn(customScreens(), id) ? customScreens()[id] : undefined;
  if (!screen) return { overlay: PLAIN_OVERLAY, content: html`<h1>${id}?</h1>`, buttons: [BACK] };
  return {
    overlay: screen.overlay ?? "rgba(36,26,46,0.7)",
    content: html`
      ${screen.image ? html`<div data-el="image">${picture(screen.image, "go-lumo")}</div>` : ""}
      ${screen.title ? heading("title", screen.title) : ""}
      <p class="custom-text" data-el="text" data-field="text">${uiTextKbd(screen.text)}</p>`,
    buttons: [],
  };
}

const SCREENS: Readonly<Record<string, (content: MenuContent) => BuiltScreen>> = {
  title,
  levels,
  controls,
  achievements,
  pause,
  gameover,
  complete,
};

export function buildScreen(name: string, content: MenuContent): BuiltScreen {
  if (name.startsWith("custom:")) return custom(name.slice("custom:".length));
  const build = Object.hasOwn(SCREENS, name) ? SCREENS[name] : undefined;
  return build?.(content) ?? { overlay: PLAIN_OVERLAY, content: raw(""), buttons: [BACK] };
}
