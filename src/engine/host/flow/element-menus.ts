// The host's side of the screens built from element lists: what their buttons do, what they read, and the
// daily challenge that they offer.
import type { SoundEngine } from "../../audio/sound-engine";
import type { RunningLevel } from "../../contracts/running-level";
import { amount, fields, like } from "../../core/checks";
import {
  fetchTopScores,
  leaderboardEnabled,
  platformKind,
  submitScore,
  todayStamp,
} from "../../online/leaderboard";
import { storageKey } from "../../platform/config";
import { platform } from "../../platform/platform";
import { plainTexts } from "../../platform/storage";
import { StoredRecord } from "../../platform/stored-record";
import { translate } from "../../texts/translate";
import { DAILY_LEVEL_ID, type RunRecord } from "../../ui/achievements";
import { ElementUi } from "../../ui/element-ui";
import type { ElementUiHost } from "../../ui/elements/element-host";
import type { GameUi } from "../../ui/game-ui";
import { achievementConfig, type Progress } from "../../ui/progress";
import { elementsConfig, onUiConfigChange } from "../../ui/screens-config";
import { CAMPAIGN_LEVELS, LEVELS_BY_ID } from "./campaign";
import { makeDailyLevel } from "./daily";
import type { LevelChange } from "./level-change";
import { isLocked, nextLevelIndex } from "./level-list";
import type { Menus } from "./menus";
import type { ModeSlot } from "./mode-slot";
import type { PlayEntry } from "./play-entry";

const PLAYER_NAME = new StoredRecord<string>(
  storageKey("playerName"),
  "own",
  like(""),
  plainTexts(platform.storage),
);

/** The best score of the last day on which somebody played its challenge. */
const DAILY_BEST = new StoredRecord(
  storageKey("daily"),
  "earned",
  fields({ day: "", score: 0 }, { score: amount(0) }),
);

/** The element screen that a game with element menus shows in place of each classic screen. */
const ELEMENT_SCREENS: Readonly<Record<string, string>> = {
  title: "menu",
  pause: "pause",
  gameover: "gameover",
  achievements: "achievements",
  levels: "levels",
  complete: "complete",
};

declare global {
  /** The desktop wrapper sets this. */
  var desktopApp: boolean | undefined;
}

interface ElementMenusHost {
  readonly level: RunningLevel;
  readonly ui: GameUi;
  readonly sfx: SoundEngine;
  readonly progress: Progress;
  readonly slot: ModeSlot;
  readonly change: LevelChange;
  readonly menus: Menus;
  readonly playEntry: PlayEntry;
}

export class ElementMenus {
  readonly eui: ElementUi | null;
  /** True while the overlay wants the HUD to show. */
  private hudOn = false;
  /** The level that the player has picked in the menu, or null while it is the next one to play. */
  private picked: number | null = null;
  /** The last run that beat the stored best. A later run may end without a verdict, by a deadly fall. */
  private recordRun: RunRecord | null = null;
  /** The run that is on its way to the leaderboard, or there already. */
  private sentRun: RunRecord | null = null;
  private day = "";

  constructor(private readonly host: ElementMenusHost) {
    const config = elementsConfig();
    this.eui = config ? new ElementUi(this.makeElementHost()) : null;
    if (!this.eui) return;
    const { ui } = host;
    if (!config?.style.keepHud) ui.el.classList.add("elements-mode");
    ui.redirect = (screen) => this.takeScreen(this.eui!, screen);
    ui.onHud = (on) => {
      this.hudOn = on;
      if (ui.current === null) this.eui?.show(on ? "hud" : "none");
    };
    onUiConfigChange(() => this.eui?.build());
  }

  /** The day of the challenge being played, as "yyyymmdd". It is empty in every other level. */
  get daily(): string {
    return this.host.level.def?.id === DAILY_LEVEL_ID ? this.day : "";
  }

  get menuLevel(): number {
    // The player may have erased his progress since he picked a level.
    return this.picked === null || isLocked(this.picked) ? nextLevelIndex() : this.picked;
  }

  startDaily(): void {
    const first = CAMPAIGN_LEVELS[0];
    if (!first) return;
    this.day = todayStamp();
    this.host.playEntry.start(makeDailyLevel(first, this.day), true);
    this.host.ui.toast(translate("Desafio do dia"), "#ffd34d");
  }

  /** Remembers whether the run that just ended has beaten the stored best. */
  setLastRecord(record: boolean): void {
    const { run } = this.host.progress;
    const { score } = run;
    if (record) this.recordRun = run;
    const { daily: day } = this;
    if (day && score > this.dailyBest()) DAILY_BEST.change(() => ({ day, score }));
  }

  /** Gives the best score of the running challenge's day. */
  dailyBest(): number {
    const { day, score } = DAILY_BEST.get();
    return this.daily && this.daily === day ? score : 0;
  }

  /** Runs what a button of the element screens asks for. Actions that the host's menus know too are left to them.
   * `heard` is true if the press has already clicked. */
  elementAction(action: string, screen: string, heard = false): void {
    const { change, menus, slot, playEntry } = this.host;
    if (change.busy) return;
    const [kind = "", argument = ""] = action.split(/:(.*)/s);
    if (kind === "pause") menus.pause();
    else if (kind === "game") slot.controller()?.onAction?.(argument);
    else if (kind === "edu" && LEVELS_BY_ID.has("educacional")) {
      playEntry.start(LEVELS_BY_ID.get("educacional")!, true);
    } else if (kind === "level" && /^\d+$/.test(argument)) this.startPicked(Number(argument));
    else if (kind === "nextLevel") this.pickNext();
    else if (kind === "back" && screen === "pause") menus.onMenu("pause", "resume", heard);
    else if (kind === "play" && screen === "menu" && this.picked !== null) this.startPicked(this.menuLevel);
    else menus.onMenu(screen === "menu" ? "title" : screen, action, heard);
  }

  private startPicked(index: number): void {
    if (index >= CAMPAIGN_LEVELS.length || isLocked(index)) this.host.sfx.play("deny");
    else this.host.playEntry.start(CAMPAIGN_LEVELS[index], true);
  }

  /** Picks the next of the levels that are open. */
  private pickNext(): void {
    const next = (this.menuLevel + 1) % Math.max(1, CAMPAIGN_LEVELS.length);
    this.picked = isLocked(next) ? 0 : next;
    this.eui?.refreshLevel();
  }

  /** Answers whether the element menus show this screen. If so, the classic overlay draws nothing. */
  private takeScreen(eui: ElementUi, screen: string | null): boolean {
    const name = screen === null ? undefined : ELEMENT_SCREENS[screen];
    if (name === undefined || !eui.has(name)) {
      eui.show(screen === null && this.hudOn ? "hud" : "none");
      return false;
    }
    if (name === "achievements") eui.openAchievements();
    else if (name === "gameover") this.showGameOver(eui);
    else eui.show(name);
    return true;
  }

  private showGameOver(eui: ElementUi): void {
    const { run } = this.host.progress;
    const best = this.daily && translate("Desafio do dia · recorde do dia {n}", { n: this.dailyBest() });
    eui.gameOver(run.lights, Math.floor(run.time), run === this.recordRun, best);
  }

  private makeElementHost(): ElementUiHost {
    const { progress, sfx } = this.host;
    return {
      onAction: (action, screen) => this.elementAction(action, screen, true),
      sound: (kind) => sfx.play(kind === "hover" ? "ui_move" : "ui_select"),
      muted: () => sfx.muted,
      setMuted: (on) => {
        if (sfx.muted !== on) sfx.toggleMute();
      },
      achievements: () =>
        achievementConfig.achievements.map(({ id, name, description, icon, hidden, condition }) => ({
          name,
          description,
          icon,
          hidden,
          unlocked: progress.isUnlocked(id),
          have: progress.progressOf(condition),
          need: condition.count ?? condition.seconds ?? 1,
        })),
      records: () => progress.records,
      levelName: () => translate(CAMPAIGN_LEVELS[this.menuLevel]?.name ?? ""),
      multiLevel: () => CAMPAIGN_LEVELS.length > 1,
      leaderboard: {
        enabled: leaderboardEnabled,
        top: (day) => fetchTopScores(10, day),
        submit: (name) => this.submit(name),
        sent: () => progress.run === this.sentRun,
        todayKey: todayStamp,
        playerName: () => PLAYER_NAME.get(),
      },
      desktopApp: Boolean(globalThis.desktopApp),
      levels: () =>
        CAMPAIGN_LEVELS.map(({ id, name }, index) => ({
          name: translate(name ?? id),
          state: progress.level(id).done ? "done" : isLocked(index) ? "locked" : "open",
        })),
    };
  }

  private async submit(name: string): Promise<boolean> {
    PLAYER_NAME.change(() => name);
    const { run } = this.host.progress;
    this.sentRun = run;
    const arrived = await submitScore({
      name,
      lights: run.lights,
      time: Math.floor(run.time),
      platform: platformKind(),
      day: this.daily || undefined,
    });
    if (!arrived && this.sentRun === run) this.sentRun = null;
    return arrived;
  }
}
