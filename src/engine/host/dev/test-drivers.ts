// What scripts in the page may do with the game: step it, play its routes, and change its look live.
import type { CameraState } from "../../contracts/camera-state";
import { overrideVisualConfig, type VisualConfig } from "../../level/constants";
import type { AtmosphereDef, LevelDef } from "../../level/level-def";
import { translate } from "../../texts/translate";
import type { GameUi } from "../../ui/game-ui";
import { CAMPAIGN_LEVELS } from "../flow/campaign";
import { hubLevel } from "../flow/play-entry";
import { overlayAtmosphere } from "../view/atmosphere-settings";
import { type RouteGame, type RouteResult, RouteTester } from "./route-tester";
import { Simulator, type SimulatorHost } from "./simulator";

/** Fields of the `cameraIso` component, and the mood. */
export interface LookOptions {
  elevation?: number;
  yaw?: number;
  height?: number;
  fov?: number;
  pixelSize?: number;
  preset?: AtmosphereDef["preset"];
  atmo?: AtmosphereDef;
}

export interface TestDriversHost extends SimulatorHost {
  readonly cam: CameraState;
  readonly ui: GameUi;
}

export class TestDrivers extends Simulator implements RouteGame {
  constructor(protected override readonly host: TestDriversHost) {
    super(host);
  }

  get currentLevel(): LevelDef {
    return this.host.level.def;
  }

  get currentLevelId(): string {
    return this.currentLevel.id;
  }

  get campaignLength(): number {
    return CAMPAIGN_LEVELS.length;
  }

  get body() {
    return this.host.play.rig.player;
  }

  runInfo(): { stars: string; percent: number } {
    return this.host.play.runInfo();
  }

  loadCampaignLevel(index: number): void {
    this.host.loader.loadCampaignLevel(index);
  }

  levelsOrder(): string[] {
    return CAMPAIGN_LEVELS.map((level) => level.id);
  }

  hubDef(): LevelDef | null {
    return hubLevel();
  }

  /** Plays the level's route and tells the page that opened the game how it went. */
  autotest(): RouteResult {
    const result = new RouteTester(this).run();
    const { id, ok, log } = result;
    console.log(`[autotest] ${id}: ${ok ? "OK" : "FALHOU"}\n${log.join("\n")}`);
    if (ok) this.host.ui.toast(translate("Teste automático: OK ✔"), "#7fff7f");
    else this.host.ui.toast(translate("Teste automático: FALHOU ✘"), "#ff6b6b");
    const opener: Window | null = window.parent === window ? window.opener : window.parent;
    opener?.postMessage({ type: "autotest", result }, "*");
    return result;
  }

  /** Changes the isometric camera and the mood until the next level load. */
  lookTest({ preset, atmo, ...camera }: LookOptions): void {
    const { level, view } = this.host;
    const component = level.comps.find(({ type }) => type === "cameraIso");
    if (component) Object.assign(component, camera);
    const turned = view.rig.view;
    view.loadCamera();
    view.rig.view = turned;
    view.rig.enterPlay(true);
    const { atmosphere } = view;
    if (!atmosphere.atmo || (!preset && !atmo)) return;
    atmosphere.atmoBase = overlayAtmosphere(atmosphere.atmoBase, { ...atmo, preset });
    atmosphere.atmo.set(atmosphere.atmoBase, true);
  }

  /** Lays groups of another visual style over the game's and shows the level in it. */
  applyTheme(theme: Partial<VisualConfig>): void {
    const { level, loader } = this.host;
    overrideVisualConfig(theme);
    loader.loadDef(level.def, level.levelIndex);
  }
}
