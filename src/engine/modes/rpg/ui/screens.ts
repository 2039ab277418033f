// The screens that cover the valley, one at a time: choosing a hero, the story, a death, the next difficulty.
import { anyOf } from "../../../core/random";
import { isWriting } from "../../../input/input";
import { CardLayer } from "../../../kit/cards/card-layer";
import { menuName } from "../../../ui/menu-name";
import type { StoryPage } from "../rules/data";
import { respawnHero } from "../rules/harm";
import type { RpgHero } from "../rules/hero-record";
import { HERO_NAMES, newHero } from "../rules/heroes";
import { openQuests } from "../rules/quests";
import { nextDifficulty } from "../rules/valley";
import type { Valley } from "../rules/valley-record";
import { deleteHero, loadHeroes } from "../saves";
import { createScreen, eraseScreen, LONGEST_NAME, selectScreen } from "./hero-screens";
import { confirmNightmareScreen, deathScreen, nightmareScreen, storyScreen } from "./story-screens";
import type { UiHost } from "./ui-host";
import "./screens.css";

interface ScreenEvents {
  sound(key: string, fallback?: string): void;
  /** Runs an action while the screen is dark. */
  fade(action: () => void): void;
  /** Runs when the hero has been put into a new valley. */
  arrived(): void;
}

type Host = Pick<UiHost, "startHero" | "highlightClass" | "toMenu" | "menuKeys">;

/** Actions that only choose something sound different from those that do something. */
const CHOICES = ["hero:", "class:"];

export class Screens {
  private readonly cards: CardLayer;
  private highlighted = "";

  constructor(
    parent: HTMLElement,
    private readonly v: Valley,
    private readonly host: Host,
    private readonly events: ScreenEvents,
  ) {
    this.cards = new CardLayer(parent, (name, act = "") => {
      events.sound(CHOICES.some((choice) => act.startsWith(choice)) ? "ui_move" : name);
    });
    const { el } = this.cards;
    el.classList.add("rpg-screen");
    for (const type of ["pointerover", "focusin"]) el.addEventListener(type, (event) => this.look(event));
    el.addEventListener("dblclick", ({ target }) => {
      if ((target as Element).closest('[data-act^="hero:"]')) {
        el.querySelector<HTMLElement>('[data-act="play"]')?.click();
      }
    });
  }

  get open(): boolean {
    return this.cards.open;
  }

  navigate(): void {
    this.cards.navigate(this.host.menuKeys);
  }

  hide(): void {
    this.cards.hide();
    this.highlighted = "";
  }

  /** Has to run when the language has changed. */
  redraw(): void {
    this.cards.redraw();
  }

  dispose(): void {
    this.cards.dispose();
  }

  /** Shows the list of heroes, with this one selected or else the one last played. */
  select(heroId?: string): void {
    const heroes = loadHeroes(this.v.data);
    let chosen = heroes.find(({ id }) => id === heroId) ?? heroes[0];
    if (!chosen) {
      this.create();
      return;
    }
    const choose = (hero: RpgHero) => () => {
      if (hero === chosen) return;
      chosen = hero;
      this.cards.redraw();
      this.highlight(hero.cls);
    };
    this.show(() => selectScreen(this.v.data, heroes, chosen), "select", {
      ...Object.fromEntries(heroes.map((hero) => [`hero:${hero.id}`, choose(hero)])),
      play: () => this.start(chosen),
      new: () => this.create(),
      del: () => this.askToErase(chosen.id),
      menu: this.host.toMenu,
    });
    this.highlight(chosen.cls);
  }

  /** Asks before a hero is erased, and shows him as he is stored now. */
  private askToErase(heroId: string): void {
    const { data } = this.v;
    const hero = loadHeroes(data).find(({ id }) => id === heroId);
    const back = () => this.select(heroId);
    if (!hero) {
      back();
      return;
    }
    this.show(() => eraseScreen(data, hero), "select", {
      erase: () => {
        deleteHero(heroId);
        this.select();
      },
      keep: back,
      [`hero:${heroId}`]: back,
    });
  }

  create(): void {
    const { data } = this.v;
    let chosen = [...data.classes.keys()][0];
    const heroes = loadHeroes(data);
    const free = HERO_NAMES.filter((each) => heroes.every((hero) => hero.name !== each));
    let name: string = anyOf(free.length > 0 ? free : HERO_NAMES, Math.random);
    const way = heroes.length > 0 ? (["back", "Voltar"] as const) : (["menu", menuName()] as const);
    const choose = (id: string) => () => {
      chosen = id;
      this.cards.redraw();
      this.highlight(id);
    };
    const make = () => this.start(newHero(this.v, name.trim() || HERO_NAMES[0], chosen, Date.now()));
    this.show(() => createScreen(data, chosen, name, way), "select", {
      ...Object.fromEntries([...data.classes.keys()].map((id) => [`class:${id}`, choose(id)])),
      create: make,
      back: () => this.select(),
      menu: this.host.toMenu,
    });
    this.highlight(chosen);
    const { el } = this.cards;
    el.oninput = ({ target }) => {
      name = (target as HTMLInputElement).value.slice(0, LONGEST_NAME);
    };
    el.onkeydown = (event) => {
      if (!(event.target as Element).matches("input")) return;
      event.stopPropagation();
      // While Chinese is typed, Enter also ends a word.
      if (event.key === "Enter" && !isWriting(event))
        el.querySelector<HTMLElement>('[data-act="create"]')?.click();
    };
  }

  /** `close` is the text of the last page's button. */
  story(pages: readonly StoryPage[], close: string, done: () => void): void {
    let page = 0;
    const finish = () => {
      this.hide();
      done();
    };
    const next = () => {
      if (++page >= pages.length) finish();
      else this.show(() => storyScreen(pages, page, close), "story", acts);
    };
    const acts = { next, turn: next, skip: finish };
    if (pages.length === 0) finish();
    else this.show(() => storyScreen(pages, page, close), "story", acts);
  }

  death(): void {
    this.show(() => deathScreen(this.v), "death", {
      rise: () => {
        this.hide();
        this.events.fade(() => respawnHero(this.v));
      },
      menu: () => {
        respawnHero(this.v);
        this.host.toMenu();
      },
    });
  }

  nightmare(): void {
    const { data, hero } = this.v;
    if (!hero) return;
    const next = data.difficulties[hero.diff + 1];
    const stay = () => this.hide();
    const begin = () => {
      this.hide();
      this.events.fade(() => {
        nextDifficulty(this.v);
        this.events.arrived();
      });
    };
    this.show(() => nightmareScreen(hero, next, openQuests(this.v)), "story", {
      stay,
      next: () => this.show(() => confirmNightmareScreen(next), "story", { stay, begin }),
    });
  }

  private show(
    content: Parameters<CardLayer["show"]>[0],
    kind: string,
    acts: Record<string, () => void>,
  ): void {
    this.cards.el.oninput = null;
    this.cards.el.onkeydown = null;
    this.cards.show(content, acts, `k-own rpg-screen ${kind}`);
  }

  private start(hero: RpgHero): void {
    this.events.sound("rpg_start", "portal");
    this.hide();
    this.events.fade(() => this.host.startHero(hero));
  }

  private look({ target }: Event): void {
    const cls = (target as Element).closest<HTMLElement>("[data-class]")?.dataset.class;
    if (cls) this.highlight(cls);
  }

  private highlight(cls: string): void {
    if (cls === this.highlighted) return;
    this.highlighted = cls;
    this.host.highlightClass(cls);
  }
}
