// The row of skills and potions. Thumbs hold its buttons, so they stay the same elements as long as the HUD does.
import { html, type Markup } from "../../../core/markup";
import type { Device } from "../../../input/input";
import { setMarkup } from "../../../ui/pieces";
import { signOf } from "../own-keys";
import type { RpgHero } from "../rules/hero-record";
import { rank, skillBar } from "../rules/heroes";
import { heroClass } from "../rules/state";
import type { Valley } from "../rules/valley-record";
import { rpgIconHtml, withMouse } from "./pieces";

interface ButtonDef {
  /** The mouse button that does the same. */
  readonly mouse?: string;
  /** The button's name in the skills window when the player has a touch screen. */
  readonly thumb?: string;
  readonly classes: string;
  /** The button's place under the right thumb, where two arcs run round the attack: which arc, and how far up it, from 0
   * to 1. */
  readonly arc: readonly [number, number];
  /** The action that keys and thumbs hold down here. The scroll has none, since a tap reads it. */
  readonly touch?: string;
  /** What a click does, as its `data-act`. */
  readonly act: string;
  readonly skill?: (v: Valley, hero: RpgHero) => string | undefined;
  readonly thing?: { readonly icon: string; readonly tip: string; count(hero: RpgHero): number };
}

const onKey = (key: number) => (v: Valley, hero: RpgHero) => skillBar(v.data, hero)[key];
const basic = (v: Valley) => heroClass(v).skills[0];

const BUTTONS: readonly ButtonDef[] = [
  {
    classes: "belt",
    arc: [1, 0],
    touch: "rotateLeft",
    act: "drink:hp",
    thing: { icon: "it_pocao_vida", tip: "belt-hp", count: ({ belt }) => belt.hp },
  },
  {
    mouse: "🖱L",
    classes: "basic",
    arc: [0, 0],
    touch: "attack",
    act: "cast",
    skill: basic,
  },
  {
    thumb: "1",
    classes: "",
    arc: [2, 0],
    touch: "green",
    act: "cast",
    skill: onKey(0),
  },
  {
    thumb: "2",
    classes: "",
    arc: [2, 0.25],
    touch: "blue",
    act: "cast",
    skill: onKey(1),
  },
  {
    thumb: "3",
    classes: "",
    arc: [2, 0.5],
    touch: "red",
    act: "cast",
    skill: onKey(2),
  },
  {
    thumb: "4",
    classes: "",
    arc: [2, 0.75],
    touch: "yellow",
    act: "cast",
    skill: onKey(3),
  },
  {
    mouse: "🖱R",
    thumb: "R",
    classes: "rmb",
    arc: [2, 1],
    touch: "rpgRight",
    act: "cast",
    skill: (v, { rmb }) => rmb || basic(v),
  },
  {
    classes: "belt",
    arc: [1, 0.5],
    touch: "rotateRight",
    act: "drink:mp",
    thing: { icon: "it_pocao_mana", tip: "belt-mp", count: ({ belt }) => belt.mp },
  },
  {
    classes: "belt",
    arc: [1, 1],
    act: "scroll",
    thing: { icon: "it_pergaminho", tip: "belt-tp", count: ({ scrolls }) => scrolls },
  },
];

/** Names with more letters than this are written smaller. */
const SHORT = 3;

class BarButton {
  private readonly icon: HTMLElement;
  private readonly cover: HTMLElement;
  private readonly count: HTMLElement;
  private skill = "";
  /** The percentage of the cooldown that is left. */
  private covered = 0;
  private poor = false;

  constructor(
    private readonly el: HTMLElement,
    private readonly def: ButtonDef,
  ) {
    this.icon = el.querySelector("i")!;
    this.cover = el.querySelector("s")!;
    this.count = el.querySelector("b")!;
  }

  /** `shown` holds the skills of the buttons before this one. */
  refresh(v: Valley, hero: RpgHero, shown: Set<string>): void {
    const { dataset, classList } = this.el;
    const { skill, thing } = this.def;
    if (thing) {
      setMarkup(this.icon, rpgIconHtml(thing.icon));
      setMarkup(this.count, html`${thing.count(hero)}`);
      classList.toggle("locked", thing.count(hero) === 0);
      classList.toggle("idle", thing.count(hero) === 0);
      return;
    }
    this.skill = skill?.(v, hero) ?? "";
    setMarkup(this.icon, rpgIconHtml(v.data.skills.get(this.skill)?.icon ?? ""));
    dataset.tip = `skill:${this.skill}`;
    if (dataset.act) dataset.act = `cast:${this.skill}`;
    classList.toggle("locked", rank(v, this.skill) === 0);
    classList.toggle("idle", rank(v, this.skill) === 0 || shown.has(this.skill));
    shown.add(this.skill);
  }

  update({ cds, cheat, data, res }: Valley): void {
    const skill = data.skills.get(this.skill);
    if (!skill) return;
    const left = cds.get(this.skill) ?? 0;
    const covered = left > 0 && skill.cd > 0 ? Math.min(100, Math.ceil((100 * left) / skill.cd)) : 0;
    if (covered !== this.covered) {
      this.covered = covered;
      this.cover.style.height = `${covered}%`;
    }
    const poor = res < skill.cost && !cheat.infRes;
    if (poor === this.poor) return;
    this.poor = poor;
    this.el.classList.toggle("nores", poor);
  }
}

function nameOn(device: Device, { mouse, thumb = "", touch = "scroll" }: ButtonDef): Markup {
  if (device === "touch") return html`${thumb}`;
  if (device === "keys" && mouse) return withMouse(mouse);
  const sign = signOf(touch, device);
  return html`<span class="${sign.length > SHORT ? "rpg-long" : ""}">${sign}</span>`;
}

/** Gives the names of the buttons on which skills can be put: the four of the bar, then the right one. */
export function skillPlaces(device: Device): Markup[] {
  return BUTTONS.filter(({ thumb }) => thumb).map((button) => nameOn(device, button));
}

/** Names the keys of the four skills. */
export function skillKeys(): string {
  const names = BUTTONS.filter(({ mouse, thumb }) => thumb && !mouse).map(({ touch = "" }) =>
    signOf(touch, "keys"),
  );
  return names.join(" ").replace("1 2 3 4", "1–4");
}

/** Thumbs hold the buttons down, and other pointers click them. */
export function skillBarMarkup(device: Device): Markup {
  const thumbs = device === "touch";
  return html`${BUTTONS.map((button) => {
    const { act, arc, classes, thing, touch } = button;
    const use = thumbs && touch ? html`data-touch="${touch}"` : html`data-act="${act}"`;
    const tip = thing && html`data-tip="hud:${thing.tip}"`;
    return html`
      <button type="button" tabindex="-1" class="rpg-slot ${classes}" style="--arc:${arc[0]};--up:${arc[1]}" ${use} ${tip}>
        <i></i><s></s><b></b><u>${nameOn(device, button)}</u>
      </button>`;
  })}`;
}

export class SkillBar {
  private readonly buttons: readonly BarButton[];

  constructor(parent: HTMLElement) {
    const elements = [...parent.querySelectorAll<HTMLElement>(".rpg-slot")];
    this.buttons = BUTTONS.map((def, i) => new BarButton(elements[i], def));
  }

  refresh(v: Valley, hero: RpgHero): void {
    const shown = new Set<string>();
    for (const button of this.buttons) button.refresh(v, hero, shown);
  }

  update(v: Valley): void {
    for (const button of this.buttons) button.update(v);
  }
}
