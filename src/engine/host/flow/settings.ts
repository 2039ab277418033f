// The settings as the host opens them: the built-in screen or a mode's own page, key bindings, erasing progress.
import type { SoundEngine } from "../../audio/sound-engine";
import type { StateClock } from "../../contracts/game-state";
import type { BuiltInPlay } from "../../contracts/play";
import { resetBindings } from "../../input/bindings";
import { eraseEarned, hasEarned } from "../../platform/stored-record";
import { translate } from "../../texts/translate";
import type { GameUi } from "../../ui/game-ui";
import { achievementConfig, type Progress } from "../../ui/progress";
import type { SaveInfo } from "../../ui/screen-data";
import { uiConfig } from "../../ui/screens-config";
import { type SettingsPage, settingsHook } from "../../ui/settings-hook";
import { CAMPAIGN_LEVELS } from "./campaign";

interface SettingsHost {
  readonly ui: GameUi;
  readonly sfx: SoundEngine;
  readonly progress: Progress;
  readonly clock: StateClock;
  readonly play: Pick<BuiltInPlay, "forgetVisit">;
  /** Ends the running play and shows the title. `erase` runs when the play stores nothing more. */
  endPlay(erase: () => void): void;
  /** Goes back to the screen from which the settings were opened. */
  back(): void;
}

export class Settings {
  /** True after the first press on "erase progress". The second press erases. */
  private resetArmed = false;

  constructor(private readonly host: SettingsHost) {}

  open(back = this.host.back): void {
    const { ui } = this.host;
    const page = settingsHook.mode?.page;
    if (page) {
      this.openPage(page, back);
      // The menu closes last, since without either the player couldn't go on.
      ui.show(null);
    } else {
      ui.showControls(this.saveInfo(), this.resetArmed);
    }
  }

  disarm(): void {
    this.resetArmed = false;
  }

  restoreBindings(): void {
    resetBindings();
    this.host.ui.toast(translate(uiConfig.controls.restored));
    this.open();
  }

  eraseProgress(): void {
    const { ui, sfx } = this.host;
    if (this.resetArmed) {
      this.erase();
      ui.toast(translate(uiConfig.controls.resetDone), "#ffb0a0");
    } else {
      sfx.play("deny");
    }
    this.resetArmed = !this.resetArmed;
    this.open();
  }

  private erase(): void {
    const { clock, endPlay, play, ui } = this.host;
    // A running play knows what it has earned, and may store it until it has ended. So all is erased once more then.
    if (clock.state !== "title") endPlay(eraseEarned);
    eraseEarned();
    play.forgetVisit();
    ui.setHasProgress(false);
  }

  private openPage(page: SettingsPage, back: () => void): void {
    const { ui, sfx, clock } = this.host;
    page.open({
      from: clock.state === "title" ? "title" : "pause",
      back,
      resetProgress: () => this.erase(),
      summary: () => this.summary(),
      sound: (name) => sfx.play(name),
      toast: (text, colour) => ui.toast(text, colour),
      texts: uiConfig.controls,
      volume: { get: () => sfx.vol, set: (part) => sfx.setVolume(part) },
      muted: () => sfx.muted,
      setMuted: (on) => {
        if (sfx.muted !== on) sfx.toggleMute();
      },
    });
  }

  private summary() {
    const summary = this.host.progress.summary();
    return {
      ...summary,
      savedAt: hasEarned() ? summary.savedAt : undefined,
      achievementsTotal: achievementConfig.achievements.length,
    };
  }

  private saveInfo(): SaveInfo {
    const summary = this.summary();
    return {
      ...summary,
      levelsDone: CAMPAIGN_LEVELS.filter(({ id }) => this.host.progress.level(id).done).length,
      empty: !hasEarned(),
      hasStars: CAMPAIGN_LEVELS.some((level) => level.entities.some((entity) => entity.type === "star")),
      levelsTotal: CAMPAIGN_LEVELS.length,
    };
  }
}
