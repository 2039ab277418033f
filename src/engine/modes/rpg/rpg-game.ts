// The valley at work: the host's time becomes steps of its rules, input becomes commands, and what the state holds is
// drawn and laid out.
import type { Vector3 } from "three";
import type { ModeController, ModeHost, PauseWay } from "../../contracts/mode";
import { clamp } from "../../core/maths";
import type { ComponentOf } from "../../level/components";
import { translate } from "../../texts/translate";
import { HeroInput } from "./hero-input";
import { PAD } from "./pad-layout";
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
import { loadHeroes, type Standing, saveHero, standing } from "./saves";
import { rpgPrefs } from "./ui/prefs-record";
import { RpgUi } from "./ui/rpg-ui";
import { rpgSettings } from "./ui/settings-block";
import type { UiDoor } from "./ui/ui-door";
import { ValleyStage } from "./valley-stage";
import { takeObjects, treesOf, ValleyView } from "./view/valley-view";
import "./rpg.css";

export const RPG_HOST = [
  "dom",
  "uiEl",
  "camera",
  "cam",
  "input",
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
const LONGEST_STEP = 0.05;
const ZOOM = { least: 7, most: 18 };
/** World units round the campfire, in height and at least in width. */
const FIRE = { height: 10, width: 6 };
/** World units that the hero sees in width at least: on an upright phone nobody would stand beside him. */
const LEAST_WIDTH = 8;
/** On a phone held sideways, whose window is lower than this, the camera comes nearer: else its figures are tiny. */
const LOW = 560;
const NEARER = 0.8;
/** Seconds between two looks at what seldom changes: where the canvas lies, whether the player wants sound. */
const LOOK_EVERY = 0.5;

const TRAINING = { level: 10, rank: 5 };

const WINDOW_KEYS = [
  ["inv", "KeyI", "KeyB", PAD.bag],
  ["char", "KeyC"],
  ["skills", "KeyH", PAD.skillsWindow],
  ["quests", "KeyL"],
  ["map", "Tab", PAD.map],
] as const;
const LABEL_KEYS = ["AltLeft", "AltRight"] as const;

/** Of a picture in which so many world units can be seen side by side. */
function heightFor(width: number): number {
  return (width * window.innerHeight) / window.innerWidth;
}

/** Who goes on in the next level: a hero who went through a dungeon's door. */
let resumeHeroId: string | null = null;
/** The dungeon that somebody without a hero asked for. Heroes are chosen at the valley's fire, and it goes on there. */
let askedFor: string | null = null;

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
  /** The sound of the place, while somebody is in it. */
  private ambience: string | null = null;
  private readonly stage: ValleyStage;
  /** Where it goes on with the hero who is chosen, when that isn't here. */
  private onward: string | null = null;
  /** Looked up now and then. */
  private standing: Standing = "ours";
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
    this.view = new ValleyView(
      this.valley,
      takeObjects(level, host.entities),
      treesOf(host.entities),
      host,
      this.yaw,
    );
    this.pointer = new RpgPointer(host, this.valley, {
      viewH: () => host.cam.viewH,
      zoom: (factor) => {
        this.zoom = clamp(this.zoom * factor, ZOOM.least, ZOOM.most);
      },
      labels: () => this.ui.labelRects,
    });
    this.ui = new RpgUi(this.valley, this.door());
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

  /** A dungeon begun anew would be another one, and nobody can choose a hero in there. */
  get pauseWay(): PauseWay | null | undefined {
    const { phase, test } = this.valley;
    if (test) return undefined;
    return phase === "select" ? null : { label: "Trocar de herói", run: () => this.toList() };
  }

  /** Into a dungeon without a hero, as the list of levels allows. */
  private get strayed(): boolean {
    const { dungeon, phase } = this.valley;
    return dungeon !== null && phase === "select";
  }

  /** Nobody is hurt behind a question that covers him, nor in the dark on his way. */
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
    this.onward = askedFor;
    askedFor = null;
    if (hero) this.start(hero);
    else this.chooseHero();
  }

  idle(): void {
    const { valley } = this;
    saveNow(valley);
    valley.phase = "idle";
    this.onward = null;
    this.ui.hideAll();
    this.silence();
    this.view.select.show(true);
  }

  update(dt: number): void {
    const { host, input, pointer, ui, valley } = this;
    if (this.standing !== "ours" || this.strayed) {
      if (this.strayed) askedFor = valley.places.level;
      this.standing = "ours";
      this.toList();
      return;
    }
    const inWindows = ui.navigate();
    if (host.input.hit("pause")) {
      if (!ui.closeTop()) host.pause();
      return;
    }
    ui.showLabels = LABEL_KEYS.some(host.keys.held);
    if (valley.phase === "play") {
      // In a window the gamepad's cross goes from thing to thing.
      const pressed = (code: string) => !(inWindows && code.startsWith("Pad")) && host.keys.hit(code);
      for (const [name, ...codes] of WINDOW_KEYS) if (codes.some(pressed)) ui.toggle(name);
      if (host.keys.hit("KeyT") || (!inWindows && host.keys.hit(PAD.scroll))) useScroll(valley);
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
      this.pointer.measure();
      this.playAmbience();
      this.standing = this.standingNow();
    }
    this.pointer.covered = menuOpen || !active;
    this.pointer.look();
    this.stage.hush(!active || menuOpen);
    // The picture stands still behind the pause menu and where the valley rests.
    this.view.update((active && menuOpen) || this.resting ? 0 : dt);
    this.ui.frame(dt, active && !menuOpen);
  }

  leave(): void {
    saveNow(this.valley);
    this.pointer.letGo();
    this.silence();
    const { hero } = this.valley;
    if (!hero || this.standingNow() !== "elsewhere") return;
    this.host.toast(translate("{n} seguiu viagem em outra janela", { n: hero.name }), "#ffd84a");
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

  /** Its clip may still be on its way, or the player has only now switched the sound on. */
  private playAmbience(): void {
    this.host.loop(AMBIENCE, this.ambience, { vol: this.component.ambienceVolume });
  }

  private silence(): void {
    this.ambience = null;
    this.playAmbience();
  }

  private door(): UiDoor {
    return {
      ...this.host,
      hover: this.pointer.hover,
      startHero: (hero) => this.startAsStored(hero),
      highlightClass: (id) => this.view.select.highlight(id),
      screenOf: (x, y, z, into) => this.pointer.screenOf(x, y, z, into),
    };
  }

  /** Phones end a page without a word, and another window starts from what is stored. */
  private saveWhenGone(): void {
    const { signal } = this.listeners;
    for (const type of ["pagehide", "blur"]) {
      window.addEventListener(type, () => saveNow(this.valley), { signal });
    }
    const hidden = () => document.hidden && saveNow(this.valley);
    document.addEventListener("visibilitychange", hidden, { signal });
  }

  private standingNow(): Standing {
    const { hero, test } = this.valley;
    return test || !hero || this.atFire ? "ours" : standing(hero);
  }

  /** Heroes are chosen at the valley's fire. */
  private toList(): void {
    const { dungeon, places } = this.valley;
    this.host.goto(dungeon?.from ?? places.level);
  }

  private chooseHero(): void {
    this.valley.phase = "select";
    this.view.select.show(true);
    if (!this.strayed) this.ui.openSelect();
  }

  /** The list may have been open for long. */
  private startAsStored(hero: RpgHero): void {
    const stored = loadHeroes(this.data).find(({ id }) => id === hero.id);
    if (stored) this.start(stored);
    else if (standing(hero) === "ours") this.start(hero);
    else this.chooseHero();
  }

  private start(hero: RpgHero): void {
    if (this.onward !== null) {
      saveHero(hero);
      resumeHeroId = hero.id;
      this.host.goto(this.onward);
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
