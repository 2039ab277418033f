// What scripts in the page may do with the game: play frames without drawing them, run the levels' routes, and change
// the look at once.
import type { RunningLevel } from "../../contracts/running-level";
import type { Input } from "../../input/input";
import { overrideVisualConfig, type VisualConfig } from "../../level/constants";
import type { AtmosphereDef, LevelDef } from "../../level/level-def";
import type { Play } from "../../play/play";
import { translate } from "../../texts/translate";
import type { GameUi } from "../../ui/game-ui";
import { viewU } from "../../world/views";
import { CAMPAIGN_LEVELS } from "../flow/campaign";
import type { LevelLoader } from "../flow/level-loader";
import { hubLevel } from "../flow/play-entry";
import type { Session } from "../flow/session";
import type { GameClock } from "../game-clock";
import type { FrameLoop } from "../loop";
import { overlayAtmosphere } from "../view/atmosphere-settings";
import type { View } from "../view/view";
import { CombatCheck } from "./combat-check";
import { type RouteGame, type RouteResult, RouteTester, type SimResult } from "./route-tester";

const FRAMES_A_SECOND = 60;

/** Fields of the `cameraIso` component and of the atmosphere. */
interface LookOptions {
  elevation?: number;
  yaw?: number;
  height?: number;
  fov?: number;
  pixelSize?: number;
  preset?: AtmosphereDef["preset"];
  atmo?: AtmosphereDef;
}

interface TestDriversHost {
  readonly clock: GameClock;
  readonly level: RunningLevel;
  readonly input: Input;
  readonly ui: GameUi;
  readonly view: View;
  readonly play: Play;
  readonly loop: FrameLoop;
  readonly loader: LevelLoader;
  readonly session: Session;
}

const hundredths = (value: number) => Math.round(value * 100) / 100;

export class TestDrivers implements RouteGame {
  constructor(private readonly host: TestDriversHost) {}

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

  /** Plays that much time. The keys in `hold` are held throughout, and those in `press` are pressed once. */
  sim(seconds: number, hold: readonly string[] = [], press: readonly string[] = []): SimResult {
    const { input, loop } = this.host;
    input.simHold(hold);
    for (const code of press) input.simPress(code);
    for (let left = Math.round(FRAMES_A_SECOND * seconds); left > 0; left--) {
      loop.frame(1 / FRAMES_A_SECOND, false);
      input.simHold(hold);
    }
    input.simHold([]);
    return this.snapshot();
  }

  restartForTest(): void {
    const { level, loader, session } = this.host;
    loader.loadDef(level.def, level.levelIndex);
    session.startGame(true);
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

  /** Plays the level's route and reports the result to the page that opened the game. */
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

  /** Tries the weapons of the adventure play on the level's foes. */
  combatTest() {
    const { clock, play } = this.host;
    return new CombatCheck({
      clock,
      play,
      step: (frames, press) => void this.sim(frames / FRAMES_A_SECOND, [], press ? [press] : []),
      restart: () => this.restartForTest(),
    }).run();
  }

  /** Changes the isometric camera and the atmosphere until the next level loads. */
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

  /** Lays other visual settings over the game's own and shows the level with them. */
  applyTheme(theme: Partial<VisualConfig>): void {
    const { level, loader } = this.host;
    overrideVisualConfig(theme);
    loader.loadDef(level.def, level.levelIndex);
  }

  private snapshot(): SimResult {
    const { clock, level, view, play } = this.host;
    const { x, y, z, grounded } = play.rig.player;
    return {
      state: clock.state,
      view: view.rig.view,
      x: hundredths(x),
      y: hundredths(y),
      z: hundredths(z),
      u: hundredths(viewU(x, z, view.rig.view)),
      grounded,
      hp: play.attempt.hp,
      color: level.world.state.activeColor,
      unlocked: [...play.attempt.unlocked],
    };
  }
}
