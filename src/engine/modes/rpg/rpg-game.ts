// The game mode of the valley. It runs the rules in steps, hands them the player's commands, and lets view and
// interface show the result.
import type { Vector3 } from "three";
import type { ModeController, ModeHost, PauseWay } from "../../contracts/mode";
import { clamp } from "../../core/maths";
import type { ComponentOf } from "../../level/components";
import { translate } from "../../texts/translate";
import { HeroInput } from "./hero-input";
import { pressesOwn } from "./own-keys";
import { RpgPointer } from "./pointer";
import { useScroll } from "./rules/consumables";
import type { RpgData } from "./rules/data";
import type { RpgHero } from "./rules/hero-record";
import { saveNow } from "./rules/heroes";
import { LevelPlaces } from "./rules/places";
import { startTest } from "./rules/training";
import { clearWorld, makeValley, startHero, stepValley } from "./rules/valley";
import type { Valley } from "./rules/valley-record";
import { WalkGrid } from "./rules/walk-grid";
import { type HeroStatus, heroStatus, loadHeroes, saveHero } from "./saves";
import { rpgPrefs } from "./ui/prefs-record";
import { RpgUi } from "./ui/rpg-ui";
import { rpgSettings } from "./ui/settings-block";
import type { UiHost } from "./ui/ui-host";
import { ValleyStage } from "./valley-stage";
import { takeObjects, ValleyView } from "./view/valley-view";
import "./rpg.css";
import { GOLD } from "./rules/colours";

export const RPG_HOST = [
  "dom",
  "uiEl",
  "camera",
  "cam",
  "input",
  "menuKeys",
  "keys",
  "touch",
  "device",
  "sfx",
  "loop",
  "fx",
  "pause",
  "toMenu",
  "toast",
  "achieve",
  "markDone",
  "shake",
  "goto",
  "world",
  "def",
  "entities",
] as const satisfies readonly (keyof ModeHost)[];

type Host = Pick<ModeHost, (typeof RPG_HOST)[number]>;

const AMBIENCE = "rpg-amb";
/** The most seconds that the rules play in one step. A slower frame loses the rest. */
const LONGEST_STEP = 0.05;
const ZOOM = { least: 7, most: 18 };
/** The least world units that the view of the campfire shows, from top to bottom and from side to side. */
const FIRE = { height: 10, width: 6 };
/** The least world units that the hero sees from side to side. Without it an upright phone would show hardly more
 * than him. */
const LEAST_WIDTH = 8;
/** The camera comes nearer in windows that are lower than this, such as phones held sideways. Otherwise the figures
 * would be tiny. */
const LOW = 560;
const NEARER = 0.8;
/** Seconds between two looks at what seldom changes: whether the player wants sound, and whether this window still has
 * the hero. */
const LOOK_EVERY = 0.5;

/** The hero with whom the training begins. */
const TRAINING = { level: 10, rank: 5 };

const WINDOWS = ["inv", "char", "skills", "quests", "map"] as const;
/** While one of these keys is held, all items on the ground show their names. */
const LABEL_KEYS = ["AltLeft", "AltRight"] as const;

/** Gives how many world units a picture shows from top to bottom when it shows this many from side to side. */
function heightFor(width: number): number {
  return (width * window.innerHeight) / window.innerWidth;
}

/** The hero who goes through a dungeon's door. The next level starts with him at once. */
let resumeHeroId: string | null = null;
/** The dungeon that the player has chosen in the list of levels without a hero. He first chooses one at the valley's
 * campfire, and then gets there. */
let wantedDungeon: string | null = null;

export class RpgGame implements ModeController {
  readonly ownsBack = true;
  readonly takenKeys = ["Tab", ...LABEL_KEYS];
  readonly settings = rpgSettings((name) => this.host.sfx(name));
  readonly valley: Valley;
  readonly ui: RpgUi;
  private readonly view: ValleyView;
  private readonly pointer: RpgPointer;
  private readonly input: HeroInput;
  private readonly yaw: number;
  private readonly pitch: number;
  private zoom: number;
  private wait = 0;
  /** The sound of the place, or null while nobody is in it. */
  private ambience: string | null = null;
  private readonly stage: ValleyStage;
  /** The level to which the hero goes as soon as he is chosen, or null when he stays in this one. */
  private nextLevel: string | null = null;
  /** Whether this window still has the hero. It is looked up now and then. */
  private heroStatus: HeroStatus = "ours";
  private readonly listeners = new AbortController();

  constructor(
    private readonly data: RpgData,
    private readonly component: ComponentOf<"rpg">,
    private readonly host: Host,
  ) {
    this.zoom = component.zoom;
    this.yaw = (component.yaw * Math.PI) / 180;
    this.pitch = (component.elevation * Math.PI) / 180;
    const level = new LevelPlaces(
      host.def,
      host.entities.map(({ def }) => def),
      component.heroHeight,
    );
    this.stage = new ValleyStage(host, data, (id) => {
      resumeHeroId = id;
    });
    this.valley = makeValley({
      data,
      prefs: rpgPrefs(),
      grid: new WalkGrid(host.world, host.def),
      places: level.places,
      random: Math.random,
      stage: this.stage,
      test: component.mode === "treino",
    });
    this.view = new ValleyView(this.valley, takeObjects(level, host.entities), host.entities, host, this.yaw);
    this.pointer = new RpgPointer(host, this.valley, {
      viewH: () => host.cam.viewH,
      zoom: (factor) => {
        this.zoom = clamp(this.zoom * factor, ZOOM.least, ZOOM.most);
      },
      labels: () => this.ui.labelRects,
    });
    this.ui = new RpgUi(this.valley, this.uiHost());
    this.input = new HeroInput(host, this.valley, this.pointer, this.ui.stick);
    this.stage.fill(this.valley, this.view, this.ui);
    host.cam.yaw = this.yaw;
    host.cam.pitch = this.pitch;
    this.view.select.show(true);
    this.saveWhenGone();
  }

  get root() {
    return this.view.root;
  }

  get focus(): Vector3 {
    return this.view.focus;
  }

  get viewH(): number {
    if (this.atFire) return Math.max(FIRE.height, heightFor(FIRE.width));
    const narrow = Math.max(1, heightFor(LEAST_WIDTH) / this.component.zoom);
    const near = this.host.device() === "touch" && window.innerHeight < LOW ? NEARER : 1;
    return Math.min(ZOOM.most, this.zoom * narrow * near);
  }

  /** The pause menu leads to the list of heroes. It doesn't restart the level, since a restarted dungeon would be a
   * new one. */
  get pauseWay(): PauseWay | null | undefined {
    const { phase, test } = this.valley;
    if (test) return undefined;
    return phase === "select" ? null : { label: "Trocar de herói", run: () => this.toList() };
  }

  /** Whether the player is in a dungeon without a hero, which the list of levels allows. */
  private get lacksHero(): boolean {
    const { dungeon, phase } = this.valley;
    return dungeon !== null && phase === "select";
  }

  /** The valley stands still while a screen covers the hero or a fade hides him, so that nobody can hurt him. */
  private get resting(): boolean {
    return this.valley.phase === "play" && this.ui.hidesValley;
  }

  private get atFire(): boolean {
    const { phase } = this.valley;
    return phase === "idle" || phase === "select";
  }

  begin(): void {
    const { data, valley } = this;
    this.ambience = this.component.ambience || null;
    this.playAmbience();
    if (valley.test) {
      startTest(valley, [...data.classes.keys()][0], TRAINING.level, TRAINING.rank);
      this.arrive();
      return;
    }
    const hero = loadHeroes(data).find(({ id }) => id === resumeHeroId);
    resumeHeroId = null;
    this.nextLevel = wantedDungeon;
    wantedDungeon = null;
    if (hero) this.start(hero);
    else this.chooseHero();
  }

  idle(): void {
    const { valley } = this;
    saveNow(valley);
    valley.phase = "idle";
    this.nextLevel = null;
    this.ui.hideAll();
    this.silence();
    this.view.select.show(true);
  }

  update(dt: number): void {
    const { host, input, pointer, ui, valley } = this;
    if (this.heroStatus !== "ours" || this.lacksHero) {
      if (this.lacksHero) wantedDungeon = valley.places.level;
      this.heroStatus = "ours";
      this.toList();
      return;
    }
    // A key that the player has given to Pause may press the selected button instead.
    if (host.input.hit("pause") && !ui.presses) {
      if (!ui.closeTop()) host.pause();
      return;
    }
    const inWindows = ui.navigate();
    ui.showLabels = LABEL_KEYS.some(host.keys.held);
    if (valley.phase === "play") {
      // While a window is open, the gamepad's cross moves the selection there.
      const pressed = (code: string) => !(inWindows && code.startsWith("Pad")) && host.keys.hit(code);
      for (const name of WINDOWS) if (pressesOwn(name, pressed)) ui.toggle(name);
      if (pressesOwn("scroll", pressed)) useScroll(valley);
    }
    if (this.resting) return;
    const step = Math.min(dt, LONGEST_STEP);
    pointer.hold(step);
    input.read(inWindows);
    stepValley(valley, step);
  }

  updateVisual(dt: number, active: boolean, menuOpen: boolean): void {
    const { cam } = this.host;
    cam.yaw = this.yaw;
    cam.pitch += (this.pitch - cam.pitch) * (1 - Math.exp(-6 * dt));
    if (this.atFire) {
      const near = 1 - Math.exp(-3 * dt);
      cam.target.lerp(this.focus, near);
      cam.viewH += (this.viewH - cam.viewH) * near;
    }
    this.wait -= dt;
    if (this.wait <= 0) {
      this.wait = LOOK_EVERY;
      this.playAmbience();
      this.heroStatus = this.currentStatus();
    }
    this.pointer.covered = menuOpen || !active;
    this.pointer.look(dt);
    this.stage.hush(!active || menuOpen);
    // The picture stands still behind the pause menu, and while the valley does.
    this.view.update((active && menuOpen) || this.resting ? 0 : dt);
    this.ui.frame(dt, active && !menuOpen);
  }

  leave(): void {
    saveNow(this.valley);
    this.pointer.letGo();
    this.silence();
    const { hero } = this.valley;
    if (!hero || this.currentStatus() !== "elsewhere") return;
    this.host.toast(translate("{n} seguiu viagem em outra janela", { n: hero.name }), GOLD);
  }

  dispose(): void {
    const { valley } = this;
    saveNow(valley);
    this.listeners.abort();
    this.silence();
    clearWorld(valley);
    this.pointer.dispose();
    this.ui.dispose();
    this.view.dispose();
  }

  /** Asks for the sound of the place. This is repeated, since its clip may still be loading and the player may switch
   * the sound on. */
  private playAmbience(): void {
    this.host.loop(AMBIENCE, this.ambience, { vol: this.component.ambienceVolume });
  }

  private silence(): void {
    this.ambience = null;
    this.playAmbience();
  }

  private uiHost(): UiHost {
    return {
      ...this.host,
      hover: this.pointer.picking.hover,
      startHero: (hero) => this.startAsStored(hero),
      highlightClass: (id) => this.view.select.highlight(id),
      screenOf: (x, y, z, into) => this.pointer.picking.screenOf(x, y, z, into),
    };
  }

  /** Saves whenever the page loses the player's attention: phones close a hidden page without notice, and another
   * window reads the stored hero. */
  private saveWhenGone(): void {
    const { signal } = this.listeners;
    for (const type of ["pagehide", "blur"]) {
      window.addEventListener(type, () => saveNow(this.valley), { signal });
    }
    const hidden = () => document.hidden && saveNow(this.valley);
    document.addEventListener("visibilitychange", hidden, { signal });
  }

  private currentStatus(): HeroStatus {
    const { hero, test } = this.valley;
    return test || !hero || this.atFire ? "ours" : heroStatus(hero);
  }

  /** Leads to the level with the campfire, where heroes are chosen. */
  private toList(): void {
    const { dungeon, places } = this.valley;
    this.host.goto(dungeon?.from ?? places.level);
  }

  private chooseHero(): void {
    this.valley.phase = "select";
    this.view.select.show(true);
    if (!this.lacksHero) this.ui.openSelect();
  }

  /** Starts the hero as he is stored now, since another window may have played him while the list was open. */
  private startAsStored(hero: RpgHero): void {
    const stored = loadHeroes(this.data).find(({ id }) => id === hero.id);
    if (stored) this.start(stored);
    else if (heroStatus(hero) === "ours") this.start(hero);
    else this.chooseHero();
  }

  private start(hero: RpgHero): void {
    if (this.nextLevel !== null) {
      saveHero(hero);
      resumeHeroId = hero.id;
      this.host.goto(this.nextLevel);
      return;
    }
    const played = new Set([...loadHeroes(this.data), hero].map(({ cls }) => cls));
    this.host.achieve("rpg_classes", played.size, "max");
    startHero(this.valley, hero);
    this.arrive();
  }

  private arrive(): void {
    this.view.select.show(false);
    this.view.jump();
    this.ui.openHud();
  }
}
