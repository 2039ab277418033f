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
  private readonly due: Achievement[] = [];
  /** Whether some of those that are due came after the last sound. */
  private unheard = false;
  /** Whether the last pop-up needs some more time for itself. */
  private reading = false;

  constructor(private readonly host: AwardsHost) {}

  show(list: readonly Achievement[]): void {
    if (list.length === 0) return;
    this.due.push(...list);
    this.unheard = true;
    // In some modes the loop rests.
    this.host.clock.requestFrame();
  }

  /** Shows the next one that is due, unless the page is hidden or the game still shows how it was earned. */
  update(): void {
    const { due, host } = this;
    const { clock, eui, ui, sfx, play, slot } = host;
    if (due.length === 0 || this.reading || document.hidden) return;
    if (play.celebrates || slot.controller()?.celebrates) return;
    const achievement = due.shift()!;
    // The player may have erased his progress meanwhile.
    if (!host.progress.isUnlocked(achievement.id)) return;
    if (eui) eui.achievement(achievement);
    else ui.achievementPopup({ name: translate(achievement.name), icon: achievement.icon });
    if (this.unheard) sfx.play("checkpoint", { pitch: 1.3 });
    this.unheard = false;
    this.reading = true;
    const next = () => {
      this.reading = false;
      clock.requestFrame();
    };
    setTimeout(next, eui ? ELEMENT_POPUP_GAP_MS : POPUP_GAP_MS);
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
