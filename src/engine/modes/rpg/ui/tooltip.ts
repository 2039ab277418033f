// The description of what lies under the pointer. Elements that have one name it in their `data-tip`, for example
// "bag:3" or "skill:golpe".
import { html, type Markup } from "../../../core/markup";
import { clamp } from "../../../core/maths";
import { colon, translate } from "../../../texts/translate";
import { makeDiv, setMarkup } from "../../../ui/pieces";
import { windowBox } from "../../../ui/window-box";
import type { Slot } from "../rules/data";
import type { RpgHero } from "../rules/hero-record";
import { xpToLevel } from "../rules/heroes";
import { itemPrice } from "../rules/items";
import { heroClass } from "../rules/state";
import type { Valley } from "../rules/valley-record";
import { itemTipHtml } from "./item-tip";
import { interfaceZoom } from "./movable-window";
import { coin, rpgIconHtml } from "./pieces";
import type { Shop } from "./shop";

const EDGE = 8;
const LEAST = 4;
const ASIDE = 16;
const BELOW = 12;

export class Tooltip {
  readonly el = makeDiv("rpg-tip hidden");
  private mark = "";
  private x = 0;
  private y = 0;

  constructor(
    private readonly v: Valley,
    /** Gives the shop while its window is open. */
    private readonly openShop: () => Shop | null,
  ) {}

  /** Shows the description of the element under the pointer. */
  point({ clientX, clientY, target }: PointerEvent | MouseEvent): void {
    this.show(markOf(target), clientX, clientY);
  }

  /** Shows an element's description beside it, for players without a pointer. */
  pointTo(element: Element): void {
    const box = windowBox(element);
    this.show(markOf(element), box.right - ASIDE, box.top + box.height / 2);
  }

  hide(): void {
    this.mark = "";
    this.el.classList.add("hidden");
  }

  /** Draws the description again, since the item may have changed or may be gone. */
  refresh(): void {
    if (this.mark && this.fill(this.mark)) this.place();
  }

  /** Keeps the hero's life up to date, which changes all the time. Call it in every frame. */
  update(): void {
    if (this.mark === "hud:hp") this.fill(this.mark);
  }

  private show(mark: string, x: number, y: number): void {
    if (!mark) {
      if (this.mark) this.hide();
      return;
    }
    if (mark !== this.mark && !this.fill(mark)) return;
    this.x = x;
    this.y = y;
    this.place();
  }

  private fill(mark: string): boolean {
    const content = this.content(mark);
    if (!content) {
      this.hide();
      return false;
    }
    this.mark = mark;
    setMarkup(this.el, content);
    this.el.classList.remove("hidden");
    return true;
  }

  private place(): void {
    const { el, x, y } = this;
    const zoom = interfaceZoom(el);
    const width = window.innerWidth;
    const height = window.innerHeight;
    const box = windowBox(el);
    const right = x + ASIDE + box.width > width - EDGE;
    const left = right ? x - ASIDE - box.width : x + ASIDE;
    const top = Math.min(y + BELOW, height - EDGE - box.height);
    el.style.left = `${clamp(left, LEAST, Math.max(LEAST, width - LEAST - box.width)) / zoom}px`;
    el.style.top = `${clamp(top, LEAST, Math.max(LEAST, height - LEAST - box.height)) / zoom}px`;
  }

  private content(mark: string): Markup | null {
    const [kind, id = ""] = mark.split(":");
    if (kind === "skill") return this.skillTip(id);
    if (kind === "shelf") return this.shelfTip(id);
    const { hero } = this.v;
    if (!hero) return null;
    return kind === "hud" ? this.hudTip(hero, id) : this.thingTip(hero, kind, id);
  }

  private skillTip(id: string): Markup | null {
    const { data, hero } = this.v;
    const skill = data.skills.get(id);
    if (!skill) return null;
    const line = hero
      ? translate("Ranque {n}", { n: hero.ranks[id] ?? 0 })
      : translate("Libera no nível {n}", { n: skill.unlock });
    return html`
      <div class="rpg-tip-body">
        ${rpgIconHtml(skill.icon, "big")}<b>${translate(skill.name)}</b><small>${line}</small>
        <p>${translate(skill.desc)}</p>
        ${skill.cost > 0 && html`<p class="mod">${translate("Custo")}${colon()}${skill.cost}</p>`}
      </div>`;
  }

  private shelfTip(id: string): Markup | null {
    const thing = this.v.data.consumables.get(id);
    if (!thing) return null;
    return html`
      <div class="rpg-tip-body">
        ${rpgIconHtml(thing.icon, "big")}<b>${translate(thing.name)}</b>
        <p>${translate(thing.desc)}</p><em>${coin()} ${thing.price}</em>
      </div>`;
  }

  private hudTip(hero: RpgHero, part: string): Markup | null {
    const { hp, st } = this.v;
    const { resource } = heroClass(this.v);
    const tips: Readonly<Record<string, readonly [title: string, line?: string]>> = {
      hp: ["Vida", `${Math.ceil(Math.max(0, hp))}/${st.maxHp}`],
      res: [
        resource.name,
        translate(resource.regen < 0 ? "Enche batendo e apanhando; esvazia parado" : "Recupera com o tempo"),
      ],
      xp: ["Experiência", `${hero.xp} / ${xpToLevel(hero.level)}`],
      "belt-hp": ["Poção de Vida"],
      "belt-mp": ["Poção de Energia"],
      "belt-tp": ["Pergaminho de Portal"],
    };
    const tip = tips[part];
    return tip
      ? html`<div class="rpg-tip-body"><b>${translate(tip[0])}</b>${tip[1] && html`<p>${tip[1]}</p>`}</div>`
      : null;
  }

  private thingTip(hero: RpgHero, kind: string, id: string): Markup | null {
    const { data } = this.v;
    const shop = this.openShop();
    const place = Number(id);
    const item = {
      bag: hero.inv[place],
      stash: hero.stash[place],
      stock: shop?.stock[place],
      doll: hero.equip[id as Slot],
    }[kind];
    if (!item) return null;
    const viewer = { level: hero.level, cls: hero.cls };
    const selling = kind === "bag" && shop !== null;
    const price =
      selling || kind === "stock"
        ? html`${translate(selling ? "Vende por" : "Preço")} ${coin()} ${itemPrice(data, item, selling)}`
        : undefined;
    const worn = kind !== "doll" && item.slot ? hero.equip[item.slot] : undefined;
    return html`
      ${itemTipHtml(data, item, { ...viewer, price })}
      ${worn && html`<h4>${translate("Equipado")}</h4>${itemTipHtml(data, worn, viewer)}`}`;
  }
}

function markOf(target: EventTarget | null): string {
  return (target as Element | null)?.closest?.<HTMLElement>("[data-tip]")?.dataset.tip ?? "";
}
