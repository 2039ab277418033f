// Unlocked achievements on their way to the player: pop-ups one after the other, and the list of them all.
import type { SoundEngine } from "../../audio/sound-engine";
import type { ModeController } from "../../contracts/mode";
import type { BuiltInPlay } from "../../contracts/play";
import { translate } from "../../texts/translate";
import type { Achievement } from "../../ui/achievements";
import type { ElementUi } from "../../ui/element-ui";
import type { GameUi } from "../../ui/game-ui";
import { achievementConfig, type Progress } from "../../ui/progress";
import type { GameClock } from "../game-clock";

const POPUP_GAP_MS = 900;
const ELEMENT_POPUP_GAP_MS = 2500;

interface AwardsHost {
  readonly clock: Pick<GameClock, "requestFrame">;
  readonly ui: GameUi;
  readonly eui: ElementUi | null;
  readonly progress: Progress;
  readonly sfx: SoundEngine;
  readonly play: Pick<BuiltInPlay, "celebrates">;
  readonly slot: { controller(): Pick<ModeController, "celebrates"> | null };
}

export class Awards {
  /** Those that the complete screen will show. */
  private pending: Achievement[] = [];
  /** Those that show as soon as the player can see them. */
  private due: Achievement[] = [];

  constructor(private readonly host: AwardsHost) {}

  show(list: readonly Achievement[]): void {
    if (list.length === 0) return;
    this.due.push(...list);
    // In some modes the loop rests.
    this.host.clock.requestFrame();
  }

  /** Shows what is due, unless the page is hidden or the game still shows how it was earned. */
  update(): void {
    const { due, host } = this;
    const { eui, ui, sfx, play, slot } = host;
    if (due.length === 0 || document.hidden || play.celebrates || slot.controller()?.celebrates) return;
    this.due = [];
    sfx.play("checkpoint", { pitch: 1.3 });
    for (const [i, achievement] of due.entries()) {
      const popUp = eui
        ? () => eui.achievement(achievement)
        : () => ui.achievementPopup({ name: translate(achievement.name), icon: achievement.icon });
      setTimeout(popUp, i * (eui ? ELEMENT_POPUP_GAP_MS : POPUP_GAP_MS));
    }
  }

  /** Keeps them for the complete screen. */
  queue(list: readonly Achievement[]): void {
    this.pending.push(...list);
  }

  showQueued(): void {
    this.show(this.pending);
    this.pending = [];
  }

  /** Raises a mode's counter and shows what that unlocked. */
  achieve(counter: string, amount = 1, how: "add" | "max" = "add"): void {
    this.show(this.host.progress.bump(counter, amount, how));
  }

  openList(): void {
    const { ui, progress } = this.host;
    ui.showAchievements(
      achievementConfig.achievements.map(({ id, name, description, icon, hidden }) => ({
        name: translate(name),
        description: translate(description),
        icon,
        hidden,
        unlocked: progress.isUnlocked(id),
      })),
    );
  }
}
