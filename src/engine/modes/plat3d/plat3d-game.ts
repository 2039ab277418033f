// The 3D platformer's controller. It steps the rules and shows what happens in them.
import { Group, Vector3 } from "three";
import type { ModeController, ModeHost } from "../../contracts/mode";
import { FixedStep } from "../../kit/fixed-step";
import { guardCtrl } from "../../kit/guard-ctrl";
import { type Hint, HintLine } from "../../kit/hint-line";
import type { ComponentOf } from "../../level/components";
import { onErase } from "../../platform/stored-record";
import type { CompleteStats } from "../../ui/screen-data";
import { addBestCheeses, bestCheeses } from "./best-cheeses";
import { Plat3dControls } from "./controls";
import { showEvent } from "./event-effects";
import { hintsOf } from "./own-keys";
import { timeAtEnd } from "./rules/fate";
import { objectKind } from "./rules/level-objects";
import { PLAT3D_STEP } from "./rules/physics";
import { makeRun, type Plat3dEvent, type Plat3dRun, plat3dSession, takenCheeses } from "./rules/run";
import { step } from "./rules/step";
import { Plat3dHud } from "./ui/hud";
import { ThumbControls } from "./ui/thumb-controls";
import { ChaseCamera } from "./view/chase-camera";
import { FixturesView } from "./view/fixtures";
import { FoesView } from "./view/foes-view";
import { HeroView, placeBetweenSteps } from "./view/hero-view";
import { Parts } from "./view/parts";
import { PickupsView } from "./view/pickups";
import { SightLine } from "./view/sight-line";
import { WallFeet } from "./view/wall-feet";
import "./plat3d.css";

onErase(() => Object.assign(plat3dSession, { lives: -1, coins: 0 }));

export const PLAT3D_HOST = [
  "uiEl",
  "cam",
  "keys",
  "touch",
  "input",
  "device",
  "sfx",
  "burst",
  "toast",
  "achieve",
  "shake",
  "keepWin",
  "complete",
  "gameover",
  "world",
  "def",
  "entities",
] as const satisfies readonly (keyof ModeHost)[];

type Plat3dHost = Pick<ModeHost, (typeof PLAT3D_HOST)[number]>;

const PAGE_CLASS = "p3-game";

export class Plat3dGame implements ModeController {
  readonly root = new Group();
  readonly focus = new Vector3();
  readonly viewH = 10;
  readonly settings = { actions: {} };
  readonly run: Plat3dRun;
  private readonly steps = new FixedStep(PLAT3D_STEP);
  private readonly parts = new Parts();
  private readonly hero: HeroView;
  private readonly foes: FoesView;
  private readonly fixtures: FixturesView;
  private readonly pickups: PickupsView;
  private readonly camera: ChaseCamera;
  private readonly sight: SightLine;
  private readonly wallFeet: WallFeet;
  private readonly hud: Plat3dHud;
  private readonly hints: HintLine;
  private readonly thumbs: ThumbControls;
  private readonly controls: Plat3dControls;
  private readonly endGuard: () => void;
  /** The cheeses that the player had before this play. */
  private readonly old: readonly number[];
  private started = false;
  /** The hints, made anew for each stretch of play, so that they show again after a pause, in which the player may have
   * been looking for a key. */
  private told: readonly Hint[] | null = null;
  private clock = 0;

  constructor(
    private readonly cfg: ComponentOf<"plat3d">,
    private readonly host: Plat3dHost,
  ) {
    const { def, entities, uiEl, world } = host;
    this.run = makeRun(world, def, cfg, plat3dSession);
    this.old = bestCheeses(def.id);
    for (const entity of entities) {
      const kind = objectKind(entity.def);
      if (kind && kind !== "signs") entity.obj.removeFromParent();
    }
    const { parts, run } = this;
    this.camera = new ChaseCamera(run, cfg);
    this.sight = new SightLine(run);
    this.wallFeet = new WallFeet(world, parts);
    this.hero = new HeroView(run, parts, cfg.hero || "rato", cfg.heroHeight || 1);
    this.foes = new FoesView(run.objects.foes);
    this.fixtures = new FixturesView(run.objects, parts);
    this.pickups = new PickupsView(run, parts, this.old);
    this.root.add(this.camera.cam3d, this.hero.root, this.foes.root, this.fixtures.root, this.pickups.root);
    this.root.add(this.wallFeet.mesh);
    this.hud = new Plat3dHud(uiEl, run, this.old);
    this.hints = new HintLine(uiEl);
    this.thumbs = new ThumbControls(uiEl, host.touch, cfg.camRotate !== false);
    this.controls = new Plat3dControls(host, this.thumbs);
    this.endGuard = guardCtrl(() => this.started && !run.over);
    document.documentElement.classList.add(PAGE_CLASS);
    this.updateVisual(0, false, false);
  }

  get cam3d() {
    return this.camera.cam3d;
  }

  begin(): void {
    this.started = true;
    this.steps.clear();
  }

  idle(): void {
    this.started = false;
  }

  update(dt: number): void {
    const { controls, run } = this;
    if (run.over) return;
    if (!this.started) this.begin();
    controls.readInput();
    this.turnCamera(controls.turns);
    this.steps.run(dt, () => {
      step(run, controls.input);
      controls.used();
      return !run.over;
    });
    this.tellEvents();
  }

  updateVisual(dt: number, active: boolean, menuOpen: boolean): void {
    const { controls, host } = this;
    const playing = active && this.started;
    // A press while a menu is open must do nothing later.
    if (!playing || menuOpen) controls.used();
    this.show(playing && menuOpen ? 0 : dt, playing);
    this.hud.show(playing);
    this.thumbs.show(playing && !menuOpen && host.device() === "touch");
    if (playing) this.hud.update();
    if (!playing || menuOpen) this.told = null;
    else this.told ??= hintsOf(this.cfg.camRotate !== false);
    this.hints.update(dt, host.device(), this.hud.speaks ? null : this.told);
  }

  completeStats(): Partial<CompleteStats> {
    const { levelCoins, objects, stomps } = this.run;
    const { length } = objects.cheeses;
    const taken = takenCheeses(this.run);
    // The stored cheeses may belong to an older version of the level that had more.
    const ever = objects.cheeses.filter((cheese, idx) => cheese.taken || this.old.includes(idx)).length;
    return {
      crystals: `${taken.length}/${length}`,
      hits: String(levelCoins),
      falls: String(stomps),
      percent: `${length > 0 ? Math.round((100 * ever) / length) : 100}%`,
      labels: { crystals: "Queijos", hits: "Moedas", falls: "Gatos" },
      ending: {
        title: "Você conseguiu!",
        text:
          ever === length
            ? "Era a última fase, e todos os queijos dela são seus!"
            : "Era a última fase. Ainda há queijos escondidos!",
      },
    };
  }

  dispose(): void {
    this.endGuard();
    this.sight.dispose();
    this.hud.dispose();
    this.hints.dispose();
    this.thumbs.dispose();
    this.hero.dispose();
    this.foes.dispose();
    this.parts.dispose();
    this.root.removeFromParent();
    document.documentElement.classList.remove(PAGE_CLASS);
  }

  /** Draws a frame. Behind the pause menu the picture stands still. */
  private show(dt: number, playing: boolean): void {
    const { focus, run } = this;
    const { share } = this.steps;
    this.clock += dt;
    this.pickups.update(this.clock);
    this.fixtures.update(this.clock, share);
    this.foes.update(dt, run.hero.pos);
    placeBetweenSteps(focus, run.hero, share);
    this.hero.syncHero(focus, dt, playing, this.controls.ducks);
    run.camYaw = this.host.cam.yaw = this.camera.placeCamera(focus, dt, playing || run.hero.goal > 0);
    this.sight.update(this.cam3d.position, focus, dt);
    this.wallFeet.update(this.sight.cut, this.sight.open);
  }

  private turnCamera(turns: number): void {
    if (turns === 0 || this.cfg.camRotate === false) return;
    this.camera.turn(turns);
    this.host.sfx("p3_cam", { vol: 0.4 }, "rotate");
  }

  private tellEvents(): void {
    const { host, run } = this;
    // An event that fails to show mustn't come back in every frame, but what follows from it still happens.
    for (let event = run.events.shift(); event; event = run.events.shift()) {
      try {
        showEvent(host, run, event);
      } finally {
        this.answer(event);
      }
    }
  }

  /** What follows from an event besides what the player hears and sees of it. */
  private answer({ what }: Plat3dEvent): void {
    const { host, run } = this;
    switch (what) {
      case "respawn":
        this.camera.jumpToHero();
        break;
      case "flag":
      case "flagTop":
        addBestCheeses(host.def.id, takenCheeses(run));
        host.keepWin(timeAtEnd(run));
        break;
      case "complete":
        host.complete(this.focus.fromArray(run.hero.pos).clone(), timeAtEnd(run));
        break;
      case "gameover":
        this.started = false;
        host.gameover();
        break;
    }
  }
}
