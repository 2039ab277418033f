// The two windows beside the hero. The left one shows his attributes, his skills, the quests, a talk or a shop; the
// right one shows his bag.
import type { ActionInput } from "../../../contracts/mode";
import { html } from "../../../core/markup";
import { noteView } from "../../../input/quick-presses";
import { CardSelection } from "../../../kit/cards/card-selection";
import { freshView, redrawView } from "../../../ui/fresh-view";
import { makeDiv } from "../../../ui/pieces";
import { padSign } from "../own-keys";
import { dropItem } from "../rules/bag";
import { useConsumable } from "../rules/consumables";
import type { Attribute, Slot } from "../rules/data";
import { travel } from "../rules/hero-control";
import type { RpgHero } from "../rules/hero-record";
import { learnSkill, putOnKey, putOnRight, spendPoint } from "../rules/points";
import { buyConsumable, putAway, takeBack } from "../rules/trade";
import { dist } from "../rules/units";
import type { Valley } from "../rules/valley-record";
import { takeOff, wear } from "../rules/wear";
import type { RpgUnit, Waypoint } from "../rules/world";
import { bagWindow } from "./bag-window";
import { charWindow } from "./char-window";
import { Dialog } from "./dialog-window";
import type { Area } from "./item-drag";
import { closeButton, MovableWindow } from "./movable-window";
import type { WindowView } from "./pieces";
import { questsWindow } from "./quests-window";
import { Shop } from "./shop";
import { shopWindow, stashWindow } from "./shop-window";
import { skillsWindow } from "./skills-window";
import { Tooltip } from "./tooltip";
import type { UiHost } from "./ui-host";
import { waypointsWindow } from "./waypoints-window";
import { windowKeys } from "./window-keys";
import "./windows.css";

export type LeftWindow = "char" | "skills" | "quests" | "shop" | "stash" | "dialog" | "wp";

interface PanelEvents {
  sound(key: string, fallback?: string): void;
  refresh(): void;
}

/** A press of one of these selects something, if nothing is selected yet. */
const STARTING = ["forward", "back", "left", "right", "confirm"] as const;

/** The windows through which the gamepad's shoulder buttons lead. */
const PAGES: readonly LeftWindow[] = ["char", "skills", "quests"];

/** The buttons that can be selected first, the best one first. In the bag it is an item that the hero carries, since
 * a press on his weapon would take it off. */
const FIRST = [
  ".left:not(.hidden) section button",
  ".right:not(.hidden) .rpg-grid button",
  ".left:not(.hidden) header button",
  ".rpg-test:not(.hidden) section button",
] as const;
/** A talk or a trade ends when the hero is farther away than this. */
const TALK_RANGE = 5;
const NO_KEYS = { shiftKey: false };

export class Panels {
  readonly el = makeDiv("rpg-windows");
  readonly tip: Tooltip;
  left: LeftWindow | null = null;
  bag = false;
  private readonly leftWindow: MovableWindow;
  private readonly rightWindow: MovableWindow;
  private readonly selection: CardSelection;
  private readonly keys: ActionInput;
  private readonly dialog: Dialog;
  private readonly shop: Shop;
  private here: Waypoint | null = null;
  /** Whether a window has opened since the windows were last drawn. */
  private opened = false;
  /** Whether keys and gamepad move over the panel of the training ground. */
  private atTraining = false;
  /** The character to whom the hero talks or with whom he trades. */
  private partner: RpgUnit | null = null;

  constructor(
    private readonly v: Valley,
    private readonly host: Pick<UiHost, "device" | "input" | "keys" | "menuKeys">,
    private readonly events: PanelEvents,
    /** Gives the left edge of the left window while another panel takes its usual place, else null. */
    leftEdge: () => number | null,
  ) {
    const left = makeDiv("rpg-panel left hidden");
    const right = makeDiv("rpg-panel right hidden");
    this.el.append(left, right);
    this.leftWindow = new MovableWindow(left, "left", closeButton("left"), leftEdge);
    this.rightWindow = new MovableWindow(right, "right", closeButton("right"));
    this.rightWindow.onMoved = events.refresh;
    // The size of the page has changed.
    new ResizeObserver(() => {
      for (const each of [this.leftWindow, this.rightWindow]) if (each.open) each.place();
    }).observe(this.el);
    this.shop = new Shop(v);
    this.tip = new Tooltip(v, () => (this.left === "shop" ? this.shop : null));
    this.keys = windowKeys(host);
    this.selection = new CardSelection(this.el, () => this.selected());
    this.dialog = new Dialog(v, {
      sound: events.sound,
      openShop: (npcId, kind) => {
        this.shop.enter(npcId, kind);
        this.bag = true;
        this.show("shop");
      },
      openStash: () => this.openStash(),
      close: () => this.show(null),
    });
  }

  get open(): boolean {
    return this.left !== null || this.bag || this.atTraining;
  }

  get presses(): boolean {
    return this.open && this.keys.hit("confirm");
  }

  /** Whether the bag is in its usual place, where it covers the map. */
  get coversMap(): boolean {
    return this.bag && !this.rightWindow.moved;
  }

  show(left: LeftWindow | null): void {
    this.opened ||= left !== null && left !== this.left;
    this.left = left;
    this.shop.forget();
    if (left !== "dialog") this.dialog.npc = null;
    this.events.refresh();
  }

  toggleBag(): void {
    this.bag = !this.bag;
    this.opened ||= this.bag;
    this.events.refresh();
  }

  /** Leads keys and gamepad into the panel of the training ground, or out of it. */
  toggleTraining(): void {
    if (this.atTraining) this.close();
    else this.enterTraining();
  }

  /** Runs `start`, which begins the training with another hero. If the player has chosen him by keys or gamepad, they
   * stay in the panel. */
  restartTraining(start: () => void): void {
    const { atTraining, selection } = this;
    const { act } = selection;
    start();
    if (atTraining) this.enterTraining(act);
  }

  private enterTraining(act?: string): void {
    this.atTraining = true;
    this.selectAgain(act);
  }

  close(): void {
    this.left = null;
    this.bag = false;
    this.atTraining = false;
    this.dialog.npc = null;
    this.leftWindow.hide();
    this.rightWindow.hide();
    this.tip.hide();
    this.deselect();
  }

  openDialog(npc: RpgUnit): void {
    this.dialog.open(npc);
    this.partner = npc;
    this.opened = true;
    this.arrive("dialog");
  }

  openStash(): void {
    this.bag = true;
    this.arrive("stash");
  }

  openWaypoints(here: Waypoint | null): void {
    this.here = here;
    this.arrive("wp");
  }

  /** Runs in every frame. A talk or a trade ends when the hero walks away. */
  update(): void {
    this.tip.update();
    const { heroUnit } = this.v;
    const talking = this.left === "dialog" || this.left === "shop";
    if (talking && heroUnit && this.partner && dist(heroUnit, this.partner) > TALK_RANGE) this.show(null);
  }

  draw(hero: RpgHero): void {
    if (this.open) redrawView(this.el, () => this.fill(hero));
    else this.fill(hero);
    this.tip.refresh();
  }

  private fill(hero: RpgHero): void {
    const { opened } = this;
    const chosen = this.selection.act;
    this.opened = false;
    const view = this.leftView(hero);
    const device = this.host.device();
    const turns = device === "pad" && this.canTurn;
    if (view) this.leftWindow.fill(turns ? withTurnKeys(view) : view, this.left!);
    else this.leftWindow.hide();
    if (this.bag) {
      const bag = bagWindow(this.v, hero, this.left, device);
      this.rightWindow.fill(turns && !view ? withTurnKeys(bag) : bag);
    } else this.rightWindow.hide();
    if (!this.open) this.deselect();
    else if (opened && device !== "touch") this.selectAgain();
    else if (chosen && !this.shown(".sel")) this.selectAgain(chosen);
  }

  private deselect(): void {
    this.el.querySelector(".sel")?.classList.remove("sel");
  }

  /** Moves the selection by keys and gamepad while a window is open. */
  navigate(): void {
    const { hit } = this.keys;
    const turn = Number(hit("next")) - Number(hit("previous"));
    if (turn !== 0 && this.canTurn) this.turn(turn);
    else if (hit("drop")) this.dropSelected();
    else if (this.el.querySelector(".sel")) this.selection.navigate(this.keys);
    else if (STARTING.some(hit)) {
      this.selectAgain();
      this.selected();
    }
  }

  private dropSelected(): void {
    const [what, cell] = this.selection.act?.split(":") ?? [];
    if (what === "bag") this.drop(Number(cell));
  }

  /** Whether the shoulder buttons may change the window. They must not end a talk or a trade. */
  private get canTurn(): boolean {
    return this.left === null || PAGES.includes(this.left);
  }

  private turn(by: number): void {
    const page = this.left ? PAGES.indexOf(this.left) : by > 0 ? -1 : 0;
    this.events.sound("rpg_page", "ui_move");
    this.show(PAGES[(page + by + PAGES.length) % PAGES.length]);
  }

  /** Selects a button again after the windows were drawn again. If it is gone, a talk goes on with its first answer. In
   * other windows the button that closes them is selected, since the same press again must not spend or use anything. */
  private selectAgain(act?: string): void {
    const first = () => FIRST.map((each) => this.el.querySelector<HTMLElement>(each)).find(Boolean);
    const harmless = act && this.left !== "dialog" && this.shown('[data-act^="close:"]');
    const next = (act && this.shown(`[data-act="${act}"]`)) || harmless || first();
    this.selection.open(next?.dataset.act);
  }

  /** Finds a button in the open windows. */
  private shown(button: string): HTMLElement | null {
    return this.el.querySelector(`.rpg-panel:not(.hidden) ${button}`);
  }

  press(act: string, event: MouseEvent): void {
    const colon = act.indexOf(":");
    this.acts[act.slice(0, colon)]?.(act.slice(colon + 1), event);
  }

  /** Answers whether this tap only shows what it would buy or sell. The next tap on the same item does it. */
  looksFirst(act: string): boolean {
    return this.left === "shop" && this.shop.looksFirst(act);
  }

  /** Moves an item that was dragged from its place to another area. */
  moveItem(mark: string, onto: Area): void {
    // The player may have closed the bag while he dragged the item.
    if (!this.bag) return;
    const [from, place = ""] = mark.split(":");
    const cell = Number(place);
    const trading = this.left === "shop" || this.left === "stash";
    if (from !== "bag") {
      if (onto === "bag") this.acts[from]?.(place, NO_KEYS);
    } else if (onto === "ground") this.drop(cell);
    else if (onto === "doll") wear(this.v, cell);
    else if (trading) this.clickBag(cell);
  }

  /** Lays an item of the bag on the ground. Next to a shop this does nothing, since the player probably meant to sell
   * it. A fallen hero drops nothing, since he would wake far from it. */
  drop(cell: number): void {
    const { hero, heroUnit } = this.v;
    const item = hero?.inv[cell];
    if (!hero || !item || heroUnit?.dead || this.left === "shop") return;
    hero.inv[cell] = null;
    dropItem(this.v, item);
    this.events.sound("rpg_drop", "land");
    this.events.refresh();
  }

  private readonly acts: Readonly<
    Record<string, (about: string, keys: Pick<MouseEvent, "shiftKey">) => void>
  > = {
    close: (side) => {
      this.events.sound("ui_select");
      // The map lies behind the bag and must not react to this press. The window beside it still may.
      noteView();
      if (side === "left") this.show(null);
      else this.toggleBag();
    },
    add: (attribute, { shiftKey }) => spendPoint(this.v, attribute as Attribute, shiftKey),
    learn: (id) => learnSkill(this.v, id),
    right: (id) => {
      this.events.sound("ui_select");
      putOnRight(this.v, id);
    },
    key: (about) => {
      const [key, id = ""] = about.split(":");
      this.events.sound("ui_move");
      putOnKey(this.v, id, Number(key) - 1);
    },
    offer: () => this.v.stage.open("nightmare"),
    bag: (cell) => this.clickBag(Number(cell)),
    doll: (slot) => takeOff(this.v, slot as Slot),
    stash: (cell) => takeBack(this.v, Number(cell)),
    stock: (place) => this.shop.buy(Number(place)),
    shelf: (id) => buyConsumable(this.v, id),
    talk: (answer) => {
      this.dialog.choose(answer);
      this.events.refresh();
    },
    travel: (place) => {
      const wp = this.v.places.waypoints[Number(place)];
      this.show(null);
      if (wp && wp !== this.here) travel(this.v, wp);
    },
  };

  /** Opens a window because the hero has arrived somewhere. The player may have meant the next click for the valley,
   * so the window doesn't react to it. */
  private arrive(left: LeftWindow): void {
    freshView();
    this.show(left);
  }

  private clickBag(cell: number): void {
    const { v } = this;
    const item = v.hero?.inv[cell];
    if (!item) return;
    if (this.left === "shop") this.shop.sell(cell, item);
    else if (this.left === "stash") putAway(v, cell);
    else if (item.kind !== "equip") useConsumable(v, item);
    else if (wear(v, cell)) this.tip.hide();
  }

  private leftView(hero: RpgHero): WindowView | null {
    const { v } = this;
    switch (this.left) {
      case null:
        return null;
      case "char":
        return charWindow(v, hero);
      case "skills":
        return skillsWindow(v, hero, this.host.device());
      case "quests":
        return questsWindow(v, hero);
      case "shop":
        return shopWindow(v, hero, this.shop, this.host.device() === "touch");
      case "stash":
        return stashWindow(v, hero, this.host.device() === "touch");
      case "wp":
        return waypointsWindow(v, hero, this.here);
      case "dialog":
        return this.dialog.npc && this.dialog.view(this.dialog.npc);
    }
  }

  private selected(): void {
    this.events.sound("ui_move");
    const button = this.el.querySelector(".sel");
    if (button) this.tip.pointTo(button);
  }
}

function withTurnKeys({ body, title }: WindowView): WindowView {
  const keys = `${padSign("Pad4")} ${padSign("Pad5")}`;
  return { title: html`${title}<small class="rpg-turn">${keys}</small>`, body };
}
