// The rescue game's controller. It steps the rules, and turns what happens there into sounds, words and pictures.
import { Vector3 } from "three";
import type { ModeController, ModeHost } from "../../contracts/mode";
import { makeMulberryRng } from "../../core/random";
import { FixedStep } from "../../kit/fixed-step";
import { type Hint, HintLine } from "../../kit/hint-line";
import type { ComponentOf } from "../../level/components";
import { translate } from "../../texts/translate";
import type { CompleteStats } from "../../ui/screen-data";
import { bestTime, noteTime } from "./best-times";
import { RescueControls, rescueHints } from "./rescue-controls";
import { LevelPoints, rescueRun } from "./rescue-run";
import { playEvent } from "./rescue-sounds";
import { placeBetweenSteps } from "./rules/between-steps";
import { addThing, noThings } from "./rules/level-things";
import { makeState, RESCUE_STEP, type RescueEvent, type RescueState } from "./rules/state";
import { chainPoints, finish, step } from "./rules/step";
import { TileGrid } from "./rules/tile-grid";
import { RescueHud } from "./ui/hud";
import { RescueThumbs } from "./ui/thumbs";
import { CAMERA_ANGLES, RescueView } from "./view/rescue-view";
import { NOTHING_COVERED } from "./view/side-camera";
import "./rescue.css";

export const RESCUE_HOST = [
  "uiEl",
  "keys",
  "input",
  "touch",
  "device",
  "sfx",
  "toast",
  "achieve",
  "shake",
  "pause",
  "keepWin",
  "complete",
  "gameover",
  "world",
  "worldRoot",
  "def",
  "entities",
  "cam",
] as const satisfies readonly (keyof ModeHost)[];

type Host = Pick<ModeHost, (typeof RESCUE_HOST)[number]>;

export class RescueGame implements ModeController {
  readonly settings = { actions: {} };
  readonly state: RescueState;
  private readonly view: RescueView;
  private readonly hud: RescueHud;
  private readonly hints: HintLine;
  private readonly thumbs: RescueThumbs;
  private readonly controls: RescueControls;
  private readonly steps = new FixedStep(RESCUE_STEP);
  private started = false;
  /** The hints, made anew for each stretch of play, so that they show again after a pause, in which the player may have
   * been looking for a key. */
  private told: readonly Hint[] | null = null;
  /** Null until play begins, since the title shows the level as its picture and leaves the run alone. */
  private points: LevelPoints | null = null;
  private readonly lives: number;
  /** The run's points when its last life was lost. */
  private lostPoints = 0;

  constructor(
    stored: ComponentOf<"rescue">,
    private readonly host: Host,
  ) {
    const component = playable(stored);
    this.lives = component.lives;
    this.state = startLevel(component, host);
    this.view = new RescueView(this.state, component, host);
    this.hud = new RescueHud(host.uiEl, this.state, bestTime(host.def.id));
    this.hints = new HintLine(host.uiEl, "rc-hints");
    this.thumbs = new RescueThumbs(host.uiEl, host.touch, host.pause);
    this.controls = new RescueControls(host);
  }

  get root() {
    return this.view.root;
  }

  get focus(): Vector3 {
    return this.view.focus;
  }

  get viewH(): number {
    return this.view.camera.viewH;
  }

  get cam3d() {
    return this.view.camera.cam3d;
  }

  begin(): void {
    this.started = true;
    this.points ??= new LevelPoints(this.host.def.id, this.lives);
    this.steps.clear();
  }

  idle(): void {
    this.started = false;
  }

  leave(): void {
    const { points, state } = this;
    if (!points || state.over) return;
    if (state.clear > 0) {
      // The level is won, and only its celebration is cut short.
      finish(state);
      points.keep();
    } else points.giveUp();
  }

  update(dt: number): void {
    if (!this.started) this.begin();
    this.controls.read();
    this.steps.run(dt, this.takeStep);
  }

  private readonly takeStep = (): boolean => {
    const { controls, state } = this;
    step(state, RESCUE_STEP, controls.input);
    controls.forgetPresses();
    // An event that fails to show mustn't come back in every step, but what follows from it still happens.
    for (let event = state.events.shift(); event; event = state.events.shift()) {
      try {
        playEvent(this.host.sfx, event);
      } finally {
        this.show(event);
      }
    }
    return !state.over;
  };

  private show(event: RescueEvent): void {
    const { host } = this;
    switch (event.name) {
      case "break":
        host.toast(translate("Fila arrebentou!"), "#ff8a6a");
        host.shake(0.08);
        break;
      case "die":
        host.shake(0.15);
        break;
      case "stun":
        host.achieve("rescue_stuns");
        break;
      case "save":
        this.praise(event.amount);
        break;
      case "clear":
        noteTime(host.def.id, this.state.time);
        host.achieve("rescue_levels");
        host.keepWin(this.state.time);
        break;
      case "finish":
        this.finish(event.amount);
        break;
      case "gameOver":
        this.lostPoints = this.points!.total(event.amount);
        host.gameover();
        break;
    }
  }

  private praise(babies: number): void {
    const { host } = this;
    host.toast(`+${chainPoints(babies)}${babies > 1 ? `  ×${babies}` : ""}`, "#ffd23a");
    host.achieve("rescue_saved", babies);
    host.achieve("rescue_chain", babies, "max");
  }

  private finish(bonus: number): void {
    const { host } = this;
    const { door, hero, time } = this.state;
    if (bonus > 0) host.toast(`${translate("Bônus de tempo")} +${bonus}`, "#9ae86a");
    this.points!.keep();
    const { x, y } = door ?? hero;
    host.complete(new Vector3(x, y + 1, 0), time);
  }

  updateVisual(dt: number, active: boolean, menuOpen: boolean): void {
    const playing = this.started && active;
    placeBetweenSteps(this.state, this.steps.share);
    const touch = this.host.device() === "touch";
    if (!playing || menuOpen) this.controls.forgetPresses();
    this.view.camera.covered = touch ? this.thumbs.covered : NOTHING_COVERED;
    // The picture stands still behind the pause menu.
    this.view.update(playing && menuOpen ? 0 : dt, this.started);
    this.hud.setVisible(playing);
    const { door } = this.state;
    this.hud.update(door ? this.view.camera.sideOf(door.x) : 0);
    if (!playing || menuOpen) this.told = null;
    else this.told ??= rescueHints();
    this.hints.update(dt, this.host.device(), this.told);
    this.thumbs.setVisible(playing && !menuOpen && touch);
  }

  completeStats(): Partial<CompleteStats> {
    const { babies, bestChain, run, saved, stuns } = this.state;
    return {
      crystals: `${saved}/${babies.length}`,
      hits: String(run.score),
      falls: String(stuns),
      percent: String(bestChain),
      labels: {
        crystals: "Filhotes",
        hits: "Pontos",
        falls: "Inimigos tontos",
        percent: "Maior fila",
      },
      ending: {
        title: "Todos em casa!",
        text:
          bestChain === babies.length
            ? "Era a última fase, e vieram todos numa só fila!"
            : "Era a última fase. Filas maiores dão ainda mais pontos!",
      },
    };
  }

  gameoverStats(): Readonly<Record<string, string>> {
    const { babies, saved } = this.state;
    return { Filhotes: `${saved}/${babies.length}`, Pontos: String(this.lostPoints) };
  }

  dispose(): void {
    this.hud.dispose();
    this.hints.dispose();
    this.thumbs.dispose();
    this.view.dispose();
  }
}

/** The level's settings, with impossible values replaced. */
function playable(component: ComponentOf<"rescue">): ComponentOf<"rescue"> {
  const { lives, viewH, visual } = component;
  return {
    ...component,
    lives: lives > 0 ? lives : 3,
    viewH: viewH > 0 ? viewH : 14,
    visual: Object.hasOwn(CAMERA_ANGLES, visual) ? visual : "pixel",
  };
}

/** Starts a level: its blocks become tiles, and the entities that belong to this game become its things. */
function startLevel(component: ComponentOf<"rescue">, { def, entities, world }: Host): RescueState {
  const random = makeMulberryRng(2 ** 32 * Math.random());
  const things = noThings();
  for (const { def: entity, obj } of entities) {
    if (addThing(things, entity, random)) obj.removeFromParent();
  }
  const [x, y] = def.start.pos;
  return makeState(
    new TileGrid(world.blocks, component),
    { x, y: y - 0.5 },
    things,
    component,
    rescueRun,
    random,
  );
}
