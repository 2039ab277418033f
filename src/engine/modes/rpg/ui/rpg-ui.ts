// The valley's interface: HUD, names over heads, windows, maps and screens. The game talks only to this class.
import { Delays } from "../../../core/delays";
import { anyOf } from "../../../core/random";
import { isGiven } from "../../../input/bindings";
import type { Device } from "../../../input/input";
import { noteView } from "../../../input/quick-presses";
import { type Hint, HintLine } from "../../../kit/hint-line";
import { colon, getLanguage, translate } from "../../../texts/translate";
import { glyphChanges } from "../../../ui/glyphs";
import { makeDiv } from "../../../ui/pieces";
import { UPRIGHT_PHONE } from "../../../ui/turn-hint";
import { pressesOwn } from "../own-keys";
import { nearestEnemy } from "../rules/aim";
import { drinkPotion, useScroll } from "../rules/consumables";
import type { RpgQuest, StoryPage } from "../rules/data";
import { IN_REACH, interactNear } from "../rules/hero-control";
import { putOnRight } from "../rules/points";
import { castSkill } from "../rules/skills";
import type { RpgWindow } from "../rules/stage";
import { headOf } from "../rules/state";
import { dist } from "../rules/units";
import { closeStory } from "../rules/valley";
import type { Valley } from "../rules/valley-record";
import type { RpgUnit, Waypoint } from "../rules/world";
import { Banners } from "./banners";
import { RpgHud } from "./hud";
import { ItemDrag } from "./item-drag";
import type { StickState } from "./joystick";
import { Maps } from "./maps";
import { Panels } from "./panels";
import { Plates } from "./plates";
import { Screens } from "./screens";
import { TitleDeco } from "./title-deco";
import { TrainingPanel } from "./training-panel";
import type { UiHost } from "./ui-host";

type Toggled = "inv" | "char" | "skills" | "quests" | "map";

const FADE_MS = 350;
/** A click on a skill aims at the nearest monster within this distance. */
const CAST_RANGE = 10;
const SHOUTS = ["Levantem-se, meus gatinhos!", "Miau-ha-ha-ha!", "A fazenda nunca cai!"] as const;

export class RpgUi {
  /** The stick under the thumb. */
  readonly stick: StickState = { x: 0, y: 0 };
  private readonly root = makeDiv("rpg-ui");
  private readonly cover = makeDiv("rpg-fade");
  private readonly plates: Plates;
  private readonly hud: RpgHud;
  private readonly panels: Panels;
  private readonly screens: Screens;
  private readonly maps: Maps;
  private readonly training: TrainingPanel;
  private readonly deco = new TitleDeco();
  private readonly delays = new Delays();
  private readonly banners = new Banners(this.root);
  private readonly hints = new HintLine(this.root, "rpg-hints", Number.POSITIVE_INFINITY);
  private readonly listeners = new AbortController();
  private readonly drag: ItemDrag;
  /** Whether something that the windows show has changed since they were drawn. */
  private stale = false;
  /** Whether a press on a window isn't over yet. Until then the button under it must stay the same element. */
  private pressing = false;
  private away = false;
  private dark = false;
  private device: Device = "keys";
  private language = getLanguage();
  private signs = 0;
  private talk: readonly Hint[] = [];

  constructor(
    private readonly v: Valley,
    private readonly host: UiHost,
  ) {
    const { root } = this;
    const sound = (key: string, fallback?: string) => this.snd(key, fallback);
    this.plates = new Plates(v, host);
    this.hud = new RpgHud(v, host, this.stick);
    this.training = new TrainingPanel(v, {
      device: host.device,
      sound,
      arrived: () => this.panels.restartTraining(() => this.openHud()),
    });
    this.panels = new Panels(v, host, { sound, refresh: () => this.refresh() }, () => this.besideTraining());
    this.drag = new ItemDrag(
      this.panels.el,
      (mark, onto) => this.panels.moveItem(mark, onto),
      this.listeners.signal,
    );
    this.maps = new Maps(v);
    root.append(this.plates.pen.canvas, this.hud.el, this.panels.el);
    const trainer = this.training.window;
    this.panels.el.append(trainer.el);
    // The size of the page has changed.
    new ResizeObserver(() => trainer.open && trainer.place()).observe(this.panels.el);
    this.screens = new Screens(root, v, host, {
      sound,
      fade: (action) => this.fade(action),
      arrived: () => this.openHud(),
    });
    root.append(this.panels.tip.el, this.cover);
    this.listen();
    host.uiEl.append(root);
  }

  /** The names of items on the ground, with their boxes in window pixels. */
  get labelRects() {
    return this.plates.loot.shown;
  }

  /** Whether a screen or a fade hides the valley. */
  get hidesValley(): boolean {
    return this.screens.open || this.dark;
  }

  /** Whether the player still has something to read, in a window or on a banner. */
  get isReading(): boolean {
    return this.covered || this.banners.busy;
  }

  set showLabels(on: boolean) {
    this.plates.loot.all = on;
  }

  // What the game calls.

  openHud(): void {
    this.closePanels();
    this.buildHud(this.host.device());
    if (this.v.test) this.training.open();
    this.refresh();
  }

  /** Hides everything behind the title. */
  hideAll(): void {
    this.delays.clear();
    this.banners.clear();
    this.darken(false);
    this.training.hide();
    this.hud.hide();
    this.closePanels();
    this.screens.hide();
  }

  refresh(): void {
    this.stale = true;
  }

  frame(dt: number, visible: boolean): void {
    const { hero, phase } = this.v;
    const shown = visible || phase === "select" || phase === "story" || phase === "idle";
    if (shown === this.away) this.setAway(!shown);
    this.deco.show(phase === "idle");
    if (!shown) return;
    this.delays.update(dt);
    this.banners.update(dt, this.covered);
    this.followPlayer();
    this.plates.draw(dt);
    if (!hero || !this.hud.open) return;
    if (this.stale && !this.pressing) {
      this.stale = false;
      this.hud.refresh(hero);
      this.plates.pen.hideUnder(this.hud.covers);
      this.panels.draw(hero);
      this.hud.el.classList.toggle("inv-open", this.panels.coversMap);
    }
    this.panels.update();
    this.hints.update(dt, this.device, this.hint());
    this.training.update();
    this.hud.update(dt, hero);
    this.maps.update(dt, this.hud.mini!);
  }

  /** Whether keys or gamepad press the selected button in this frame. */
  get presses(): boolean {
    if (this.screens.open) return this.host.menuKeys.hit("confirm");
    return !this.maps.open && this.panels.presses;
  }

  /** Lets keys and gamepad move over screens and windows. Answers whether one is open. */
  navigate(): boolean {
    if (this.screens.open) {
      this.screens.navigate();
      return true;
    }
    if (pressesOwn("training", this.host.keys.hit)) this.toggleTraining();
    if (!this.panels.open && !this.maps.open) return false;
    if (this.host.menuKeys.hit("cancel")) this.closeTop();
    else if (!this.maps.open) this.panels.navigate();
    return true;
  }

  /** Closes what lies on top. Answers whether there was anything to close. */
  closeTop(): boolean {
    if (this.maps.open) {
      this.toggle("map");
      return true;
    }
    if (!this.panels.open) return false;
    this.closePanels();
    this.snd("ui_move");
    return true;
  }

  /** Leads keys and gamepad into the training panel, or out of it. */
  private toggleTraining(): void {
    if (!this.training.window.open) return;
    this.snd("rpg_page", "ui_move");
    this.training.unfold();
    this.panels.toggleTraining();
  }

  toggle(name: Toggled): void {
    if (!this.v.hero || this.v.phase !== "play") return;
    this.snd("rpg_page", "ui_move");
    if (name === "map") {
      if (this.maps.open) this.maps.closeBig();
      else this.maps.openBig(this.root, this.device);
    } else if (name === "inv") this.panels.toggleBag();
    else this.panels.show(this.panels.left === name ? null : name);
  }

  /** Opens a window that the rules ask for. `about` names a character or a waypoint. */
  open(name: RpgWindow, about = ""): void {
    const { data, npcs } = this.v;
    const talker = npcs.find(({ npc }) => npc === about);
    if (name === "dialog" && talker) this.panels.openDialog(talker);
    else if (name === "stash") this.panels.openStash();
    else if (name === "waypoints") this.panels.openWaypoints(this.waypoint(about));
    else if (name === "death") this.openDeath();
    else if (name === "nightmare") this.openNightmare();
    else if (name === "intro" || name === "ending") {
      const close = name === "intro" ? "Começar" : "Continuar";
      this.openStory(data.story[name], close, () => closeStory(this.v, name));
    }
  }

  openSelect(): void {
    this.screens.select();
  }

  openStory(pages: readonly StoryPage[], close: string, done: () => void): void {
    this.closePanels();
    this.screens.story(pages, close, done);
  }

  openDeath(): void {
    this.closePanels();
    this.screens.death();
  }

  openNightmare(): void {
    this.closePanels();
    this.screens.nightmare();
  }

  banner(title: string, line: string, colour: string): void {
    this.banners.show(title, line, colour);
  }

  /** Runs an action while the screen is dark. */
  fade(action: () => void): void {
    this.darken(true);
    this.delays.later(FADE_MS, () => {
      action();
      this.darken(false);
    });
  }

  private darken(on: boolean): void {
    this.dark = on;
    this.cover.classList.toggle("on", on);
  }

  popup(x: number, y: number, z: number, text: string, colour: string, big?: boolean): void {
    this.plates.numbers.add(x, y, z, text, colour, big);
  }

  flashRes(): void {
    this.hud.flashResource();
  }

  questTick({ goal, name }: RpgQuest, n: number): void {
    if (n % 2 === 0 || n === goal.n - 1)
      this.v.stage.toast(`${translate(name)}${colon()}${n}/${goal.n}`, "#e8e2d4");
    this.refresh();
  }

  bossShout(boss: RpgUnit): void {
    const shout = anyOf(SHOUTS, this.v.random);
    this.popup(boss.x, headOf(boss) + 0.6, boss.z, translate(shout), "#ff8a6a", true);
  }

  dispose(): void {
    this.listeners.abort();
    this.hud.hide();
    this.screens.dispose();
    this.deco.dispose();
    this.root.remove();
  }

  // What only this class uses.

  /** Whether a window, a map or a screen lies over the middle of the picture. */
  private get covered(): boolean {
    return this.screens.open || this.panels.open || this.maps.open;
  }

  /** Gives the hint that names the button for talking, while somebody to talk to is near. */
  private hint(): readonly Hint[] | null {
    const { heroUnit, npcs, phase, prefs } = this.v;
    if (!prefs.tips || phase !== "play" || !heroUnit || this.covered) return null;
    for (const npc of npcs) if (!npc.hidden && dist(heroUnit, npc) < IN_REACH) return this.talk;
    return null;
  }

  private closePanels(): void {
    this.drag.end();
    this.panels.close();
    this.maps.closeBig();
    this.refresh();
  }

  /** Gives where the left window starts while the training panel takes its place, else null. In an upright window, or
   * when the player has moved the panel to the right, it has no room beside the panel. */
  private besideTraining(): number | null {
    const { el, open } = this.training.window;
    const upright = window.matchMedia(UPRIGHT_PHONE).matches;
    const edge = el.offsetLeft + el.offsetWidth + 10;
    return open && !upright && edge <= this.root.offsetWidth / 2 ? edge : null;
  }

  private setAway(away: boolean): void {
    this.away = away;
    this.root.classList.toggle("away", away);
    if (!away) {
      // The player may have changed the valley's settings meanwhile.
      this.refresh();
      return;
    }
    this.hud.release();
    this.drag.end();
  }

  /** Draws everything again when the player has changed the language, the device or a key. */
  private followPlayer(): void {
    const language = getLanguage();
    const device = this.host.device();
    const speaksAnew = language !== this.language;
    this.language = language;
    if (speaksAnew) {
      this.plates.forgetWords();
      this.screens.redraw();
    }
    if (!this.hud.open || (!speaksAnew && device === this.device && glyphChanges() === this.signs)) return;
    this.buildHud(device);
    if (this.v.test) this.training.draw();
    this.refresh();
  }

  private buildHud(device: Device): void {
    this.device = device;
    this.signs = glyphChanges();
    const press = device === "keys" && !isGiven("KeyF") ? "KeyF" : "special";
    this.talk = [{ press: [press], thumb: "Toque", text: "para falar" }];
    this.hud.build(device);
  }

  /** Gives the waypoint of this name, or else the one where the hero stands. */
  private waypoint(name: string): Waypoint | null {
    const { heroUnit, places } = this.v;
    const near = ({ x, z }: Waypoint) => heroUnit && Math.hypot(x - heroUnit.x, z - heroUnit.z) < 3;
    return places.waypoints.find((wp) => wp.name === name) ?? places.waypoints.find(near) ?? null;
  }

  private snd(key: string, fallback = "ui_select"): void {
    this.host.sfx(key, { vol: 0.6 }, fallback);
  }

  private listen(): void {
    const { signal } = this.listeners;
    const { root } = this;
    // The hint looks like a button, so it works as one.
    root.querySelector<HTMLElement>(".rpg-hints")!.dataset.act = "near";
    root.addEventListener("click", (event) => this.click(event));
    root.addEventListener("contextmenu", (event) => this.rightClick(event));
    root.addEventListener("pointermove", (event) => {
      if (this.drag.dragging) this.panels.tip.hide();
      else if (event.pointerType !== "touch") this.panels.tip.point(event);
    });
    // A thumb on the skills plays. A finger on an item asks for its description.
    const touched = (event: PointerEvent) => {
      const playing = this.hud.el.contains(event.target as Element);
      if (event.pointerType !== "touch") return;
      if (playing) this.panels.tip.hide();
      else this.panels.tip.point(event);
    };
    root.addEventListener("pointerdown", touched, { capture: true });
    // The description of a tapped item stays until the next touch, so that the player can read it.
    root.addEventListener("pointerleave", ({ pointerType }) => {
      if (pointerType !== "touch") this.panels.tip.hide();
    });
    root.addEventListener("pointercancel", () => this.panels.tip.hide());
    this.panels.el.addEventListener("pointerdown", () => {
      this.pressing = true;
    });
    const release = () => (this.pressing = false);
    for (const end of ["pointerup", "pointercancel"]) {
      window.addEventListener(end, release, { signal, capture: true });
    }
    // With `capture`, this would also hear each button that loses the focus.
    window.addEventListener("blur", release, { signal });
  }

  private click(event: MouseEvent): void {
    if (this.drag.ignoresClick) return;
    const target = event.target as Element;
    const act = target.closest<HTMLElement>("[data-act]")?.dataset.act;
    if (!act) return;
    const touch = "pointerType" in event && event.pointerType === "touch";
    if (touch && this.panels.looksFirst(act)) return;
    const [what, about = ""] = act.split(":");
    if (what === "open" && about === "pause") this.host.pause();
    else if (what === "open") {
      // The press that opens a window must not also press something in it. Windows that were open before still react.
      noteView();
      this.toggle(about as Toggled);
    } else if (what === "near") interactNear(this.v);
    else if (what === "cast") this.cast(about);
    else if (what === "drink") drinkPotion(this.v, about as "hp" | "mp");
    else if (what === "scroll") useScroll(this.v);
    else if (what === "test") this.training.press(act.slice("test:".length));
    else this.panels.press(act, event);
    if (touch) this.panels.tip.hide();
  }

  private rightClick(event: MouseEvent): void {
    event.preventDefault();
    // A finger that rests on an item is reading its description.
    if ((event as PointerEvent).pointerType === "touch") return;
    const act = (event.target as Element).closest<HTMLElement>("[data-act]")?.dataset.act;
    const [what, about = ""] = act?.split(":") ?? [];
    if (what === "bag") this.panels.drop(Number(about));
    else if (what === "cast" && putOnRight(this.v, about)) this.snd("ui_move");
  }

  private cast(skill: string): void {
    const { heroUnit } = this.v;
    if (!heroUnit) return;
    const unit = nearestEnemy(this.v, heroUnit.x, heroUnit.z, CAST_RANGE, true);
    castSkill(this.v, skill, unit ? { x: unit.x, z: unit.z, unit } : undefined);
  }
}
