// How a level is won: what its portals ask for, how much of it the player has, and what happens at the end.
import type { Vector3 } from "three";
import type { Attempt } from "../contracts/attempt";
import type { PlayHost } from "../contracts/play";
import { COLOR_STYLES, type ColorChannel } from "../level/constants";
import { platform } from "../platform/platform";
import { translate } from "../texts/translate";
import type { Achievement, LevelResult } from "../ui/achievements";
import { Portal } from "../world/entities/portal";
import type { Talk } from "./talk/talk";

const OPENED_TOAST_MS = 900;
/** Seconds until the player is told again that the portal is closed. */
const NAG_PAUSE = 2.5;

interface GoalPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rules: { count(item: string): number };
  readonly hub: { keep(): void };
  readonly visits: { finishLevel(): void; finishDoor(): Achievement[] };
  readonly run: { refreshStats(): void };
  readonly talk: Pick<Talk, "open" | "whenDone">;
}

interface PortalNeeds {
  readonly crystals: readonly ColorChannel[];
  readonly stars: number;
  /** The items that are still missing, with their numbers. */
  readonly items: readonly { readonly item: string; readonly n: number }[];
  readonly ok: boolean;
}

export class Goal {
  private nextNag = 0;
  /** How much of the level, in percent, is stored as won in this try. Null until it is won. */
  private kept: number | null = null;
  /** True from `keepWin` to `completeLevel`. */
  celebrates = false;

  constructor(private readonly play: GoalPlay) {}

  /** Opens the portals at once if the level asks for nothing. */
  load(): void {
    this.nextNag = 0;
    this.kept = null;
    this.celebrates = false;
    if (this.missing().ok) this.openPortals();
  }

  get starsNeeded(): number {
    const { attempt, host } = this.play;
    return Math.min(attempt.starsTotal, host.level.def.requiredStars ?? attempt.starsTotal);
  }

  missing(): PortalNeeds {
    const { attempt, host, rules } = this.play;
    const { requiredCrystals, requiredItems = [] } = host.level.def;
    const crystals = requiredCrystals.filter((colour) => !attempt.unlocked.has(colour));
    const stars = Math.max(0, this.starsNeeded - attempt.starsGot.size);
    const items = requiredItems
      .map(({ item, n }) => ({ item, n: n - rules.count(item) }))
      .filter(({ n }) => n > 0);
    return { crystals, stars, items, ok: crystals.length + stars + items.length === 0 };
  }

  checkPortal(): void {
    const { host } = this.play;
    if (!this.missing().ok || !this.openPortals()) return;
    host.later(OPENED_TOAST_MS, () => host.ui.toast(translate("O portal se abriu!")));
  }

  /** Tells a player who stands in a closed portal what is missing. */
  nag(): void {
    const { attempt, host } = this.play;
    if (attempt.stats.time < this.nextNag) return;
    this.nextNag = attempt.stats.time + NAG_PAUSE;
    host.ui.toast(translate("Portal fechado — falta: {o}", { o: this.missingText() }), "#ffb0a0");
    host.sfx.play("deny");
  }

  percent(): number {
    const { attempt, host } = this.play;
    const { requiredCrystals } = host.level.def;
    const total = requiredCrystals.length + attempt.starsTotal;
    if (total === 0) return 100;
    const crystals = requiredCrystals.filter((colour) => attempt.unlocked.has(colour)).length;
    return Math.round((100 * (crystals + attempt.starsGot.size)) / total);
  }

  completeLevel(pos: Vector3): void {
    const { host, talk } = this.play;
    const { clock } = host;
    if (clock.state !== "playing") return;
    this.keepWin();
    if (talk.open) {
      // A rule may let somebody speak at the end of the level, and the player reads that first.
      const place = pos.clone();
      talk.whenDone(() => this.completeLevel(place));
      return;
    }
    this.celebrates = false;
    clock.setState("complete");
    host.sfx.play("portal");
    host.burst(pos, "#ffffff", 60, 6);
    // The last change, such as the last point, came after the HUD was drawn, and the play stops drawing it now.
    this.play.run.refreshStats();
    platform.happytime();
    host.ui.setHint(null);
  }

  /** Stores the win, once a try. A later call only adds the stars and coins that the player has found since. */
  keepWin(): void {
    const { host, hub } = this.play;
    const { levelIndex } = host.level;
    const { kept } = this;
    this.kept = this.percent();
    if (kept === null) {
      this.celebrates = true;
      if (levelIndex >= 0) host.raiseCampaignProgress(levelIndex + 1);
      host.queueAchievements(this.record(this.result()));
      return;
    }
    hub.keep();
    if (kept < this.kept) host.queueAchievements(host.progress.improve(this.result()));
  }

  /** Counts the level as completed while the play in it goes on. */
  markDone(): void {
    const { host } = this.play;
    const next = host.level.levelIndex + 1;
    // The last level of a campaign opens no other, so the title screen still offers a fresh start after it.
    if (next > 0 && next < host.campaign.length) host.raiseCampaignProgress(next);
    host.showAchievements(this.record({ ...this.result(), unmeasured: true }));
  }

  /** Stores what the player has earned with the level, and gives the achievements that this unlocked. */
  private record(result: LevelResult): Achievement[] {
    const { host, visits } = this.play;
    visits.finishLevel();
    const unlocked = host.progress.finish(result);
    return [...unlocked, ...visits.finishDoor()];
  }

  private result(): LevelResult {
    const { attempt, host } = this.play;
    const { campaign, level } = host;
    return {
      levelId: level.def.id,
      percent: this.percent(),
      time: attempt.stats.time,
      hits: attempt.stats.hits,
      isLast: level.levelIndex === campaign.length - 1,
      allStarsInGame: campaign.flatMap(({ entities }) => entities).filter(({ type }) => type === "star")
        .length,
      campaign: campaign.map(({ id }) => id),
    };
  }

  /** Opens all portals. Gives true if one of them was closed. */
  private openPortals(): boolean {
    let opened = false;
    for (const entity of this.play.host.level.entities) {
      if (!(entity instanceof Portal) || entity.open) continue;
      entity.setOpen(true);
      opened = true;
    }
    return opened;
  }

  private missingText(): string {
    const { crystals, stars, items } = this.missing();
    const names = this.play.host.level.def.items ?? [];
    const parts = items.map(({ item, n }) => {
      const name = names.find(({ id }) => id === item)?.name ?? item;
      return `${n} ${translate(name, { n }).toLowerCase()}`;
    });
    if (stars > 0) parts.unshift(translate("{n} estrelas", { n: stars }));
    if (crystals.length > 0) parts.unshift(crystals.map(colourName).join(", "));
    return parts.join(" + ");
  }
}

/** Gives the colour's name as it is written within a sentence. */
export function colourName(colour: ColorChannel): string {
  return translate(COLOR_STYLES[colour].name).toLowerCase();
}
