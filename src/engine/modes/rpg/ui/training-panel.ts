// The panel of the training ground: it changes class, level and rank, calls monsters, has cheats and measures damage.

import { html, type Markup } from "../../../core/markup";
import { CROSS } from "../../../core/signs";
import type { Device } from "../../../input/input";
import { translate } from "../../../texts/translate";
import { makeDiv } from "../../../ui/pieces";
import { signOf } from "../own-keys";
import { addLoot } from "../rules/bag";
import { healAll } from "../rules/consumables";
import { type Rarity, randomItem } from "../rules/items";
import { clearEnemies, dps, respawnFixed, spawnNear, startTest } from "../rules/training";
import type { Valley } from "../rules/valley-record";
import { MovableWindow } from "./movable-window";
import { changeText, faceHtml, rpgIconHtml } from "./pieces";
import { pixelSign } from "./pixel-signs";
import "./training-panel.css";

const LEVELS = [1, 5, 10, 15, 20, 30] as const;
const RANKS = [1, 5, 10] as const;
const CALL_COUNTS = [1, 3, 6] as const;
const CHEATS = [
  ["god", "it_cota", "Imortal"],
  ["infRes", "it_pocao_mana", "Recurso"],
  ["noCd", "sk_relampago", "Sem recarga"],
] as const;
/** The rarities of the items that the panel lays on the ground. */
const GIFTS: readonly Rarity[] = [3, 2, 2, 1, 1, 1];
/** The share of his life that the hero loses at the player's wish. */
const SELF_DAMAGE = 0.6;
const NOTE =
  "Nada aqui é salvo. Bonecos não morrem; o Gato de Treino bate em você para testar cura e poções.";
/** These actions make no sound of their own. */
const SILENT = new Set(["class", "level", "rank", "call"]);

interface TrainingEvents {
  device(): Device;
  sound(key: string): void;
  /** Runs when another hero has begun to train. */
  arrived(): void;
}

export class TrainingPanel {
  readonly window: MovableWindow;
  private unfolded = true;
  private level = 1;
  private rank = 1;
  private monster = "";
  private shownRate = -1;
  private shownTotal = -1;

  constructor(
    private readonly v: Valley,
    private readonly events: TrainingEvents,
  ) {
    const el = makeDiv("rpg-panel rpg-test hidden");
    const fold = html`<button type="button" data-act="test:fold">–</button>`;
    this.window = new MovableWindow(el, "test", fold);
    el.addEventListener("change", ({ target }) => {
      const list = target as HTMLSelectElement;
      this.monster = list.value;
      // The list must not keep the keys, since the hero walks with them.
      list.blur();
    });
    el.addEventListener("keydown", (event) => {
      if ((event.target as Element).matches("select")) event.stopPropagation();
    });
  }

  /** Shows the panel for the hero who has just begun to train. */
  open(): void {
    const { hero } = this.v;
    if (!hero) return;
    this.level = hero.level;
    this.rank = Math.max(1, ...Object.values(hero.ranks));
    this.monster ||= this.monsters()[0]?.[0] ?? "";
    this.draw();
  }

  unfold(): void {
    if (this.unfolded) return;
    this.unfolded = true;
    this.draw();
  }

  hide(): void {
    this.window.hide();
  }

  /** Updates the numbers of the damage meter. */
  update(): void {
    if (!this.window.open) return;
    const rate = Math.round(dps(this.v));
    const total = Math.round(this.v.dmgTotal);
    if (rate === this.shownRate && total === this.shownTotal) return;
    this.shownRate = rate;
    this.shownTotal = total;
    const [rateEl, totalEl] = this.window.el.querySelectorAll("output");
    changeText(rateEl, rate);
    changeText(totalEl, total);
  }

  /** Carries out a button's action. `act` is what its `data-act` has after "test:". */
  press(act: string): void {
    const [what = "", about = ""] = act.split(":");
    if (!SILENT.has(what)) this.events.sound("ui_select");
    this.acts[what]?.(about);
  }

  private readonly acts: Readonly<Record<string, (about: string) => void>> = {
    fold: () => {
      this.unfolded = !this.unfolded;
      this.draw();
    },
    class: (id) => this.restart(id),
    level: (level) => {
      this.level = Number(level);
      this.restart();
    },
    rank: (rank) => {
      this.rank = Number(rank);
      this.restart();
    },
    fill: () => healAll(this.v),
    hurt: () => {
      const { heroUnit, st } = this.v;
      this.v.hp = Math.max(1, this.v.hp - SELF_DAMAGE * st.maxHp);
      if (heroUnit) heroUnit.pose.flash = 1;
    },
    drain: () => {
      this.v.res = 0;
    },
    cheat: (name) => {
      const { cheat } = this.v;
      const key = name as keyof typeof cheat;
      cheat[key] = !cheat[key];
      this.draw();
    },
    monster: () => {
      const ids = this.monsters().map(([id]) => id);
      this.monster = ids[(ids.indexOf(this.monster) + 1) % ids.length] ?? "";
      this.draw();
    },
    call: (count) => spawnNear(this.v, this.monster, Number(count)),
    champion: () => spawnNear(this.v, this.monster, 2, true),
    clear: () => clearEnemies(this.v),
    dummies: () => respawnFixed(this.v),
    gifts: () => this.dropGifts(),
    reset: () => {
      this.v.dmgLog = [];
      this.v.dmgTotal = 0;
    },
  };

  private restart(cls = this.v.hero?.cls): void {
    if (!cls) return;
    startTest(this.v, cls, this.level, this.rank);
    this.events.arrived();
  }

  private dropGifts(): void {
    const { hero, heroUnit } = this.v;
    if (!hero || !heroUnit) return;
    GIFTS.forEach((minRarity, k) => {
      const item = randomItem(this.v, hero.level, { minRarity, cls: hero.cls });
      addLoot(this.v, heroUnit.x + 1.5 * Math.cos(k), heroUnit.z + 1.5 * Math.sin(k), item);
    });
  }

  private monsters() {
    return [...this.v.data.monsters].filter(([, { ai, dummy }]) => ai !== "ally" && !dummy);
  }

  /** Draws the panel again. What keys and gamepad have selected stays selected. */
  draw(): void {
    const { el } = this.window;
    const chosen = el.querySelector<HTMLElement>(".sel")?.dataset.act;
    el.classList.toggle("closed", !this.unfolded);
    el.querySelector("header button")!.textContent = this.unfolded ? "–" : "+";
    this.shownRate = -1;
    const device = this.events.device();
    const key = device !== "touch" && signOf("training", device);
    this.window.fill({
      title: html`${rpgIconHtml("it_pocao_mana")} ${translate("Treino")}${key && html`<small class="rpg-turn">${key}</small>`}`,
      body: this.body(),
    });
    if (chosen) el.querySelector(`[data-act="${chosen}"]`)?.classList.add("sel");
  }

  private body(): Markup {
    const { cheat, data, hero } = this.v;
    const button = (act: string, content: Markup | string, on = false, title = "") =>
      html`<button type="button" class="${on ? "on" : ""}" data-act="test:${act}" title="${title}">${content}</button>`;
    const marked = (icon: string, text: string) => html`${rpgIconHtml(icon)} ${translate(text)}`;
    return html`
      <h3>${translate("Classe")}</h3>
      <nav>${[...data.classes].map(([id, { name, sheet }]) => button(`class:${id}`, faceHtml(sheet, 28), id === hero?.cls, translate(name)))}</nav>
      <h3>${translate("Nível")}</h3>
      <nav>${LEVELS.map((level) => button(`level:${level}`, `${level}`, level === hero?.level))}</nav>
      <h3>${translate("Ranque das habilidades")}</h3>
      <nav>${RANKS.map((rank) => button(`rank:${rank}`, `${rank}`))}</nav>
      <nav>
        ${button("fill", marked("it_pocao_vida", "Encher"))}${button("hurt", marked("sk_golpe", "Levar dano"))}
        ${button("drain", marked("it_pocao_mana", "Zerar recurso"))}
      </nav>
      <nav>${CHEATS.map(([key, icon, text]) => button(`cheat:${key}`, marked(icon, text), cheat[key]))}</nav>
      <h3>${translate("Chamar inimigos")}</h3>
      <div class="rpg-pick"><select aria-label="${translate("Chamar inimigos")}">${this.monsters().map(
        ([id, { boss, name }]) =>
          html`<option value="${id}"${id === this.monster && html` selected`}>${translate(name)}${boss && " ☠"}</option>`,
      )}</select>${button("monster", pixelSign("next"))}</div>
      <nav>${CALL_COUNTS.map((count) => button(`call:${count}`, `×${count}`))}${button("champion", `★ ${translate("Campeão")}`)}</nav>
      <nav>
        ${button("clear", `${CROSS} ${translate("Limpar")}`)}${button("dummies", marked("sk_marca", "Bonecos"))}
        ${button("gifts", marked("ui_bolsa", "Itens"))}
      </nav>
      <p class="rpg-meter">DPS <output>0</output> ${translate("Total")} <output>0</output> ${button("reset", pixelSign("again"))}</p>
      <p class="rpg-note">${translate(NOTE)}</p>`;
  }
}
