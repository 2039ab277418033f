// What the screen shows while the hero is in the valley: the place, the map, quests, a boss's life, the orbs of life
// and resource, skills and menu.
import { html, type Markup, raw } from "../../../core/markup";
import { clamp } from "../../../core/maths";
import type { Device } from "../../../input/input";
import { translate } from "../../../texts/translate";
import { hostHandlesEnter, makeDiv, setMarkup } from "../../../ui/pieces";
import { wireThumbButtons } from "../../../ui/thumbs";
import { signOf } from "../own-keys";
import type { RpgHero } from "../rules/hero-record";
import { xpToLevel } from "../rules/heroes";
import { qs } from "../rules/quests";
import { difficulty, heroClass } from "../rules/state";
import { dist } from "../rules/units";
import type { Valley } from "../rules/valley-record";
import type { RpgUnit } from "../rules/world";
import { bindJoystick, type StickState } from "./joystick";
import { paintOrb } from "./orb";
import { changeText, rpgIconHtml } from "./pieces";
import { pixelSign } from "./pixel-signs";
import { goalText, returnText } from "./quest-words";
import { SkillBar, skillBarMarkup } from "./skill-bar";
import type { UiHost } from "./ui-host";
import "./hud.css";
import "./thumbs.css";

/** The buttons of the menu: window, icon and name. */
const MENU = [
  ["char", "ui_heroi", "Herói"],
  ["inv", "ui_bolsa", "Inventário"],
  ["skills", "ui_brilho", "Habilidades"],
  ["quests", "ui_missao", "Missões"],
  ["map", "ui_mapa", "Mapa"],
  ["pause", "ui_pausa", "Pausa"],
] as const;

const COVERS = ".rpg-zone, .rpg-chart, .rpg-bottom, .rpg-slot:not(.idle), .rpg-use, .rpg-joy";
const MOST_QUESTS = 4;
/** The life of a boss shows within this distance. */
const BOSS_SIGHT = 18;
/** The orb of life blinks below this share. */
const LOW_LIFE = 0.3;
const FLASH = 0.6;
const LIFE = "#c8202a";

function frame(device: Device): Markup {
  const thumbs = device === "touch";
  const bar = html`<div class="rpg-bar">${skillBarMarkup(device)}</div>`;
  return html`
    <div class="rpg-zone"></div>
    <div class="rpg-paper rpg-chart"><canvas class="rpg-mini" width="150" height="150" data-act="open:map"></canvas></div>
    <div class="rpg-boss"><b></b><i><s></s></i></div>
    <div class="rpg-track"></div>
    <div class="rpg-bottom">
      <div class="rpg-orb hp" data-tip="hud:hp"><canvas></canvas><b></b></div>
      <div class="rpg-mid">
        <div class="rpg-xp" data-tip="hud:xp"><s></s></div>
        ${!thumbs && bar}
        <div class="rpg-menu">${MENU.map(
          ([name, icon, label]) =>
            html`<button type="button" tabindex="-1" data-act="open:${name}" title="${signOf(name, "keys")}" aria-label="${translate(label)}">${rpgIconHtml(icon)}${device === "pad" && html`<u>${signOf(name, device)}</u>`}<em class="hidden"></em></button>`,
        )}</div>
      </div>
      <div class="rpg-orb res" data-tip="hud:res"><canvas></canvas><b></b></div>
    </div>
    ${
      thumbs &&
      html`
        ${bar}
        <div class="rpg-joy"><i></i></div>
        <button type="button" tabindex="-1" class="rpg-use" data-touch="special" aria-label="${translate("Usar")}">${rpgIconHtml("ui_mao")}</button>`
    }`;
}

/** A label and a bar of the page, which is written only when their text or width has changed. */
class Gauge {
  private text = "";
  private width = -1;

  constructor(
    private readonly label: HTMLElement | null,
    private readonly bar: HTMLElement | null = null,
  ) {}

  say(text: string): void {
    if (text === this.text) return;
    this.text = text;
    if (this.label) this.label.textContent = text;
  }

  fill(part: number): void {
    const width = Math.round(1000 * clamp(part, 0, 1)) / 10;
    if (width === this.width) return;
    this.width = width;
    if (this.bar) this.bar.style.width = `${width}%`;
  }
}

class Orb {
  private readonly canvas: HTMLCanvasElement;
  private readonly label: HTMLElement;
  private now = Number.NaN;
  private most = Number.NaN;
  private alerting = false;

  constructor(
    private readonly el: HTMLElement,
    /** The style class that draws the player's attention to the orb. */
    private readonly mark: string,
  ) {
    this.canvas = el.querySelector("canvas")!;
    this.label = el.querySelector("b")!;
  }

  show(now: number, most: number, part: number, colour: string, time: number): void {
    paintOrb(this.canvas, clamp(part, 0, 1), colour, time);
    if (most !== this.most) setMarkup(this.label, html`${now}<small><i>/</i>${most}</small>`);
    else if (now !== this.now) changeText(this.label, now);
    this.now = now;
    this.most = most;
  }

  setAlert(on: boolean): void {
    if (on === this.alerting) return;
    this.alerting = on;
    this.el.classList.toggle(this.mark, on);
  }
}

interface Parts {
  readonly life: Orb;
  readonly resource: Orb;
  readonly xp: Gauge;
  readonly boss: Gauge;
  readonly bossEl: HTMLElement;
  readonly bar: SkillBar;
  readonly zone: HTMLElement;
  readonly track: HTMLElement;
}

export class RpgHud {
  readonly el = makeDiv("rpg-hud hidden");
  private parts: Parts | null = null;
  private letGo: () => void = () => {};
  private flash = 0;
  private bossUnit: RpgUnit | null = null;
  private bossLevel = 0;
  private bossShown = false;

  constructor(
    private readonly v: Valley,
    private readonly host: Pick<UiHost, "touch">,
    private readonly stick: StickState,
  ) {
    hostHandlesEnter(this.el);
  }

  get open(): boolean {
    return this.parts !== null;
  }

  get mini(): HTMLCanvasElement | null {
    return this.el.querySelector<HTMLCanvasElement>(".rpg-mini");
  }

  /** What hides the valley: the name of the place, the map, orbs, menu and the buttons that are in use. */
  get covers(): readonly Element[] {
    return [...this.el.querySelectorAll(COVERS)];
  }

  build(device: Device): void {
    this.letGo();
    this.el.innerHTML = frame(device).text;
    this.el.className = `rpg-hud${device === "touch" ? " thumbs" : ""}`;
    const find = (selector: string) => this.el.querySelector<HTMLElement>(selector)!;
    this.parts = {
      life: new Orb(find(".rpg-orb.hp"), "low"),
      resource: new Orb(find(".rpg-orb.res"), "flash"),
      xp: new Gauge(null, find(".rpg-xp s")),
      boss: new Gauge(find(".rpg-boss b"), find(".rpg-boss s")),
      bossEl: find(".rpg-boss"),
      bar: new SkillBar(this.el),
      zone: find(".rpg-zone"),
      track: find(".rpg-track"),
    };
    this.bossUnit = null;
    this.bossShown = false;
    const buttons = wireThumbButtons(this.el, this.host.touch);
    const ring = this.el.querySelector<HTMLElement>(".rpg-joy");
    const joystick = ring ? bindJoystick(ring, this.stick) : () => {};
    this.letGo = () => {
      buttons();
      joystick();
    };
  }

  /** Lets go of all thumbs, since a window or a menu has come over the HUD. */
  release(): void {
    this.letGo();
  }

  hide(): void {
    this.letGo();
    this.letGo = () => {};
    this.parts = null;
    this.el.classList.add("hidden");
  }

  /** Lets the resource's orb blink, since there was too little of it. */
  flashResource(): void {
    this.flash = FLASH;
  }

  /** Draws again what changes only now and then: skills, place, quests and unspent points. */
  refresh(hero: RpgHero): void {
    const { parts, v } = this;
    if (!parts) return;
    parts.bar.refresh(v, hero);
    this.mini?.classList.toggle("hidden", !v.prefs.minimap);
    setMarkup(parts.zone, this.place());
    parts.zone.classList.toggle("hidden", parts.zone.innerHTML === "");
    setMarkup(parts.track, this.quests(hero));
    this.badge("char", hero.statPts);
    this.badge("skills", hero.skillPts);
  }

  update(dt: number, hero: RpgHero): void {
    const { parts, v } = this;
    if (!parts) return;
    const { hp, res, st, time } = v;
    parts.life.show(Math.ceil(Math.max(0, hp)), st.maxHp, hp / st.maxHp, LIFE, time);
    parts.life.setAlert(hp / st.maxHp < LOW_LIFE);
    const { color } = heroClass(v).resource;
    parts.resource.show(Math.floor(res), st.maxRes, res / Math.max(1, st.maxRes), color, time + 2);
    this.flash = Math.max(0, this.flash - dt);
    parts.resource.setAlert(this.flash > 0);
    parts.xp.fill(hero.xp / xpToLevel(hero.level));
    parts.bar.update(v);
    this.updateBoss(parts);
  }

  private badge(name: string, count: number): void {
    const mark = this.el.querySelector(`[data-act="open:${name}"] em`)!;
    mark.textContent = count > 0 ? String(count) : "";
    mark.classList.toggle("hidden", count <= 0);
  }

  private place(): Markup {
    const { dungeon, hero, zoneNow } = this.v;
    const place = zoneNow ?? dungeon;
    if (!place) return raw("");
    const { lvl, name } = difficulty(this.v);
    const level = "mlevel" in place ? place.mlevel : place.level;
    const safe = "safe" in place && place.safe;
    const harder = (hero?.diff ?? 0) > 0 && html` · <em>${translate(name)}</em>`;
    return html`<b>${translate(place.name)}</b><span>${safe ? translate("Lugar seguro") : translate("Nível {n}", { n: level + lvl })}${harder}</span>`;
  }

  private quests(hero: RpgHero): Markup {
    const { v } = this;
    const open = v.data.quests.filter(({ id }) => ["active", "ready"].includes(qs(v, id)));
    if (open.length === 0) {
      const tip = v.prefs.tips && !v.test && Object.keys(hero.quests).length === 0;
      return html`${tip && html`<p class="first"><span>${translate("Fale com quem tem ! em cima da cabeça")}</span></p>`}`;
    }
    return html`${open.slice(0, MOST_QUESTS).map((quest) => {
      const progress = hero.quests[quest.id]!;
      const ready = progress.s === "ready";
      const next = ready ? returnText(v, quest) : goalText(v, quest, progress.n);
      return html`<p class="${ready ? "ready" : ""}"><b>${ready && html`${pixelSign("done")} `}${translate(quest.name)}</b><span>${next}</span></p>`;
    })}`;
  }

  /** Shows the life of the boss whom the hero fights, or else of the monster that the player has selected. */
  private updateBoss({ boss, bossEl }: Parts): void {
    const { bossNear, heroUnit, selected } = this.v;
    const near = bossNear && !bossNear.dead && heroUnit && dist(bossNear, heroUnit) <= BOSS_SIGHT;
    const unit = near ? bossNear : selected && !selected.dead ? selected : null;
    if (this.bossShown !== (unit !== null)) {
      this.bossShown = unit !== null;
      // Many styles depend on what is `hidden`, so that class would make the browser style the whole page again.
      bossEl.classList.toggle("shown", this.bossShown);
    }
    if (!unit) return;
    if (unit !== this.bossUnit || unit.lvl !== this.bossLevel) {
      this.bossUnit = unit;
      this.bossLevel = unit.lvl;
      const rank = unit.champion ? `${translate("Campeão")} ` : "";
      boss.say(`${rank}${translate(unit.name)} · ${translate("Nível {n}", { n: unit.lvl })}`);
      bossEl.classList.toggle("small", !unit.boss);
    }
    boss.fill(unit.hp / unit.maxHp);
  }
}
