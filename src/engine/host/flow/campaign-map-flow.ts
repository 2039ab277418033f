// The campaign as a map to walk on: opening and leaving it, choosing a level on it, and its cards and labels.
import { Vector2, Vector3 } from "three";
import type { SoundEngine } from "../../audio/sound-engine";
import type { CameraState } from "../../contracts/camera-state";
import type { RunningLevel } from "../../contracts/running-level";
import { clamp, damp } from "../../core/maths";
import { formatMinSec } from "../../core/time-text";
import { firstPad } from "../../input/gamepad";
import type { Input } from "../../input/input";
import type { CampaignMap } from "../../play/map/campaign-map";
import { translate } from "../../texts/translate";
import type { GameUi } from "../../ui/game-ui";
import type { Progress } from "../../ui/progress";
import type { MapLabel } from "../../ui/screen-data";
import type { GameClock } from "../game-clock";
import type { View } from "../view/view";
import type { AdBreaks } from "./ad-breaks";
import type { LevelChange } from "./level-change";
import { type LevelState, levelStates, nextLevelIndex } from "./level-list";
import type { LevelLoader } from "./level-loader";
import type { Session } from "./session";

const PEEK_SECONDS = 2.5;
const FIRST_REPEAT = 0.45;
const NEXT_REPEAT = 0.22;
const LABEL_HEIGHT = 5.2;
const VIEW = { pitch: 0.62, viewH: 21, yaw: 0.35 } as const;
const VIEW_RANGE = [10, 40] as const;
const PAD_PAN = 900;

type MakeMap = (levels: LevelState[], selected: number) => CampaignMap<LevelState>;

export interface CampaignMapHost {
  readonly clock: GameClock;
  readonly level: RunningLevel;
  readonly cam: CameraState;
  readonly input: Input;
  readonly sfx: SoundEngine;
  readonly ui: GameUi;
  readonly progress: Progress;
  readonly view: View;
  readonly ads: AdBreaks;
  readonly change: LevelChange;
  readonly loader: LevelLoader;
  readonly session: Session;
}

export class CampaignMapFlow {
  map: CampaignMap<LevelState> | null = null;
  /** The pointer's place on the canvas, from -1 to 1 on both axes. (9, 9) means that it is off the canvas. */
  readonly mouse = new Vector2(9, 9);
  /** The locked stop that the player has pressed, and for how long its card still shows. */
  private readonly mapPeek = { i: -1, t: 0 };
  private mapShown = -1;
  private mapWasWalking = false;
  /** True once the player has moved the view away from the hero. */
  private mapPanned = false;
  private mapRepeat = 0;
  private readonly spot = new Vector3();

  constructor(
    private readonly host: CampaignMapHost,
    private readonly makeMap: MakeMap,
  ) {
    host.ui.onMapAction = (action) => {
      if (action === "play") this.playFromMap();
      else this.leaveMap();
    };
  }

  /** An open map is drawn anew and keeps its selection. */
  openMap(): void {
    const { cam, clock, level, view, progress, ui } = this.host;
    const selected = this.map?.selected ?? nextLevelIndex();
    this.closeMap();
    const map = this.makeMap(levelStates(progress), selected);
    this.map = map;
    view.pipeline.scene.add(map.root);
    level.levelRoot.visible = false;
    // The level behind the map may be dark.
    view.environment.applyEnvironment(null);
    clock.setState("map");
    ui.show(null);
    ui.showHud(false);
    ui.showMap(true);
    cam.target.copy(map.focus());
    Object.assign(cam, VIEW);
    this.mapPanned = false;
    this.mapPeek.t = 0;
    // The pointer may lie where it was when the map was last open, which would light up a stop at once.
    this.mouse.set(9, 9);
    this.showCard(map.selected, map);
  }

  closeMap(): void {
    if (!this.map) return;
    const { level, ui, view } = this.host;
    this.map.root.removeFromParent();
    this.map.dispose();
    this.map = null;
    ui.showMap(false);
    level.levelRoot.visible = true;
    view.environment.applyEnvironment(level.comp("environment"));
  }

  leaveMap(): void {
    const { change, session, sfx, ui } = this.host;
    if (ui.editMode || change.busy) return;
    sfx.play("ui_select");
    this.closeMap();
    session.toTitle();
  }

  playFromMap(): void {
    const { ads, change, loader, session, sfx, ui } = this.host;
    const { map } = this;
    if (!map || map.levels[map.selected]?.locked || ui.editMode || change.busy) return;
    sfx.play("ui_select");
    const { selected } = map;
    const start = () => {
      this.closeMap();
      loader.loadCampaignLevel(selected);
      session.startGame(true);
    };
    void change.run(start, { during: () => ads.adBreak() });
  }

  /** Runs in every frame in which the map is open. */
  updateMap(dt: number): void {
    const { cam, input, view } = this.host;
    const { map } = this;
    if (!map) {
      // The level chosen here failed to load.
      this.host.session.toTitle();
      return;
    }
    if (input.hit("pause") || input.menuKeys.hit("cancel")) {
      this.leaveMap();
      return;
    }
    if (!map.walking) this.readKeys(map, dt);
    this.updateMapPad(dt);
    map.update(dt, cam.yaw);
    if (map.walking) this.mapPanned = false;
    if (!this.mapPanned) {
      const goal = map.focus();
      const { target } = cam;
      target.set(damp(target.x, goal.x, 4, dt), damp(target.y, goal.y, 4, dt), damp(target.z, goal.z, 4, dt));
    }
    map.hover = map.pick(this.mouse, view.rig.camera);
    this.mapPeek.t = Math.max(0, this.mapPeek.t - dt);
    const peeked = this.mapPeek.t > 0 ? this.mapPeek.i : map.selected;
    const shown = map.hover >= 0 ? map.hover : peeked;
    if (shown !== this.mapShown || map.walking !== this.mapWasWalking) this.showCard(shown, map);
  }

  /** Keeps the numbers over the stops in place while the view moves. */
  updateMapLabels(): void {
    const { map } = this;
    if (!map) return;
    const { view, ui } = this.host;
    const { clientWidth, clientHeight } = view.pipeline.renderer.domElement;
    const next = nextLevelIndex();
    const labels: MapLabel[] = map.levels.map(({ index, locked, done }) => {
      this.spot.copy(map.centers[index]);
      this.spot.y += LABEL_HEIGHT;
      this.spot.project(view.rig.camera);
      return {
        x: ((this.spot.x + 1) / 2) * clientWidth,
        y: ((1 - this.spot.y) / 2) * clientHeight,
        n: index + 1,
        locked,
        stars: 0,
        starsTotal: 0,
        selected: index === map.selected,
        isNew: !locked && !done && index === next,
      };
    });
    ui.setMapLabels(labels);
  }

  /** The player clicks or taps on the map. */
  choose(): void {
    const { map } = this;
    if (!map || this.host.change.busy) return;
    const stop = map.pick(this.mouse, this.host.view.rig.camera);
    if (stop < 0) return;
    if (stop === map.selected && !map.walking) this.playFromMap();
    else this.walkTo(map, stop);
  }

  /** Moves the view by so many pixels of the page. */
  panMap(dx: number, dy: number): void {
    const { cam, view } = this.host;
    const scale = cam.viewH / Math.max(1, view.pipeline.renderer.domElement.clientHeight);
    const [sin, cos] = [Math.sin(cam.yaw), Math.cos(cam.yaw)];
    const across = -dx * scale;
    const away = (dy * scale) / Math.max(0.3, Math.sin(cam.pitch));
    cam.target.x += across * cos - away * sin;
    cam.target.z += -across * sin - away * cos;
    this.mapPanned = true;
  }

  zoomMap(factor: number): void {
    const { cam } = this.host;
    cam.viewH = clamp(cam.viewH * factor, ...VIEW_RANGE);
  }

  private readKeys(map: CampaignMap<LevelState>, dt: number): void {
    const { menuKeys } = this.host.input;
    for (const [action, step] of [
      ["right", 1],
      ["left", -1],
    ] as const) {
      if (menuKeys.hit(action)) {
        this.mapRepeat = FIRST_REPEAT;
        this.step(map, step);
      } else if (menuKeys.held(action)) {
        this.mapRepeat -= dt;
        if (this.mapRepeat > 0) continue;
        this.mapRepeat = NEXT_REPEAT;
        this.step(map, step);
      }
    }
    if (menuKeys.hit("confirm")) this.playFromMap();
  }

  private step(map: CampaignMap<LevelState>, step: number): void {
    const goal = map.selected + step;
    if (goal >= 0 && goal < map.levels.length) this.walkTo(map, goal);
  }

  private walkTo(map: CampaignMap<LevelState>, stop: number): void {
    const accepted = map.go(stop);
    this.host.sfx.play(accepted ? "ui_move" : "deny");
    if (!accepted) Object.assign(this.mapPeek, { i: stop, t: PEEK_SECONDS });
  }

  /** The right stick moves the view, the triggers zoom. */
  private updateMapPad(dt: number): void {
    const pad = firstPad();
    if (!pad) return;
    const [x = 0, y = 0] = pad.axes.slice(2, 4).map((value) => (Math.abs(value) > 0.2 ? value : 0));
    if (x || y) this.panMap(-x * PAD_PAN * dt, -y * PAD_PAN * dt);
    const out = pad.buttons[6]?.value ?? 0;
    const into = pad.buttons[7]?.value ?? 0;
    if (out > 0.1) this.zoomMap(1 + out * dt * 1.5);
    if (into > 0.1) this.zoomMap(1 - into * dt * 1.2);
  }

  private showCard(index: number, map: CampaignMap<LevelState>): void {
    this.mapShown = index;
    this.mapWasWalking = map.walking;
    const entry = map.levels[index];
    if (!entry) return;
    const { def, name, region, locked, done, percent, stars, starsTotal, bestTime } = entry;
    this.host.ui.setMapInfo({
      n: index + 1,
      name: translate(name),
      region,
      locked,
      done,
      percent,
      stars,
      starsTotal,
      bestTime: Number.isFinite(bestTime) ? formatMinSec(bestTime!) : null,
      crystals: def.requiredCrystals,
    });
  }
}
