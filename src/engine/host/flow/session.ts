// The beginnings and endings of play: the title, the start of a level, game over, and the results.
import type { SoundEngine } from "../../audio/sound-engine";
import type { BuiltInPlay } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import type { Delays } from "../../core/delays";
import { readingTime } from "../../core/reading-time";
import { formatMinSec } from "../../core/time-text";
import { COLOR_STYLES } from "../../level/constants";
import { translate } from "../../texts/translate";
import type { GameUi } from "../../ui/game-ui";
import type { Progress } from "../../ui/progress";
import type { CompleteStats } from "../../ui/screen-data";
import { uiConfig } from "../../ui/screens-config";
import type { GameClock } from "../game-clock";
import type { View } from "../view/view";
import type { Awards } from "./awards";
import { CAMPAIGN_LEVELS, loadCampaignProgress } from "./campaign";
import type { ExtensionSlot } from "./extension-slot";
import { levelStates } from "./level-list";
import type { ModeSlot } from "./mode-slot";

/** Milliseconds for which the first hint stays at least. */
const HINT_MS = 3500;

interface SessionHost {
  readonly clock: GameClock;
  readonly level: RunningLevel;
  readonly view: View;
  readonly slot: ModeSlot;
  readonly extension: ExtensionSlot;
  readonly play: BuiltInPlay;
  readonly ui: GameUi;
  readonly sfx: SoundEngine;
  readonly progress: Progress;
  readonly awards: Awards;
  readonly timers: Delays;
  readonly cutscenes: { startCutscene(): void; stop(): void };
}

/** A menu opens before its state begins, and closes after play has begun. So the player can go on by one of them even if
 * something fails in between. */
export class Session {
  constructor(private readonly host: SessionHost) {}

  toTitle(): void {
    const { clock, cutscenes, slot, ui, view, sfx } = this.host;
    cutscenes.stop();
    slot.controller()?.idle();
    ui.setHasProgress(loadCampaignProgress() > 0);
    ui.show("title");
    clock.setState("title");
    ui.showHud(false);
    ui.setHint(null);
    ui.setPrompt(null);
    view.rig.showTitle();
    sfx.playMusic(uiConfig.title.music);
    sfx.ambience("");
  }

  /** `direct` starts play at once, without the camera's flight to the player. */
  startGame(direct = false): void {
    const { clock, level, view, slot, play, ui, sfx, progress, awards, timers, cutscenes } = this.host;
    const { def } = level;
    const weather = def.weather?.type ?? "none";
    const story = Boolean(def.cutscene?.length);
    const mode = slot.controller();
    // Stories and modes lead the camera themselves, so a flight into the level would only keep the player waiting.
    const atOnce = direct || story || mode !== null;
    ui.showHud(true);
    sfx.playMusic(def.music ?? "music_game");
    sfx.ambience(weather === "none" ? "" : weather);
    view.rig.enterPlay(atOnce);
    clock.setState(atOnce ? "playing" : "intro");
    ui.show(null);
    const hint = story ? null : this.introText();
    ui.setHint(hint);
    ui.setPrompt(null);
    timers.later(Math.max(HINT_MS, readingTime(hint ?? "")), () => ui.setHint(null));
    // Achievements of the last win still wait if the player left before its results card.
    awards.queue(progress.startRun());
    awards.showQueued();
    if (mode) mode.begin();
    else play.begin();
    cutscenes.startCutscene();
  }

  gameOver(): void {
    const { clock, slot, ui } = this.host;
    ui.showHud(false);
    ui.showGameOver(slot.controller()?.gameoverStats?.());
    clock.setState("gameover");
  }

  showResults(): void {
    const { awards, level, play, ui } = this.host;
    const last = CAMPAIGN_LEVELS.length - 1;
    const hasNext = play.leadsOn || play.goesHome || (level.levelIndex >= 0 && level.levelIndex < last);
    const finished = level.levelIndex === last;
    const stats = this.completeStats();
    // At the end of the game, the card tells how many stars are left to win.
    if (finished && stats.stars === "") stats.stars = this.starsInGame();
    ui.showHud(false);
    ui.showComplete(hasNext, finished, stats);
    awards.showQueued();
  }

  /** The stars won in all levels, as "88/90". Empty in a game without stars. */
  private starsInGame(): string {
    const levels = levelStates(this.host.progress);
    const total = levels.reduce((sum, { starsTotal }) => sum + starsTotal, 0);
    return total > 0 ? `${levels.reduce((sum, { stars }) => sum + stars, 0)}/${total}` : "";
  }

  /** Gives the numbers on the results card. A mode may replace each of them. */
  private completeStats(): CompleteStats {
    const { level, play, extension, slot } = this.host;
    const { stats, unlocked, starsGot, starsTotal } = play.attempt;
    const crystals = level.def.requiredCrystals;
    return {
      time: formatMinSec(stats.time),
      crystals:
        crystals.length > 0
          ? `${crystals.filter((colour) => unlocked.has(colour)).length}/${crystals.length}`
          : "",
      hits: String(stats.hits),
      falls: String(stats.falls),
      stars: starsTotal > 0 ? `${starsGot.size}/${starsTotal}` : "",
      percent: `${play.percent()}%`,
      ...extension.current()?.completeStats(),
      ...slot.controller()?.completeStats?.(),
    };
  }

  /** Gives the hint that shows when a level starts. */
  introText(): string {
    const { def } = this.host.level;
    const fase = translate(def.name ?? "");
    if (def.intro) return translate(def.intro, { fase });
    const crystals = def.requiredCrystals.map((colour) => translate(COLOR_STYLES[colour].name).toLowerCase());
    return translate(uiConfig.hud.intro, {
      fase,
      cristais: crystals.join(", ") || "—",
      estrelas: this.host.play.starsNeeded,
    });
  }
}
