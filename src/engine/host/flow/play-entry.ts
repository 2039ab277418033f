// Where the title's play button leads: to the tutorial, the story before the hub, the hub, or the next level.
import { amount } from "../../core/checks";
import { findComponent } from "../../level/components";
import type { LevelDef } from "../../level/level-def";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { levelAfterTutorial } from "../../play/run/tutorial";
import { TUTORIAL_DONE } from "../../play/run/tutorial-done";
import type { GameUi } from "../../ui/game-ui";
import type { Progress } from "../../ui/progress";
import { CAMPAIGN_LEVELS, campaignIndex, HUB_LEVEL_ID, LEVELS_BY_ID } from "./campaign";
import { CutscenePlayer } from "./cutscene-player";
import type { LevelChange } from "./level-change";
import { nextLevelIndex } from "./level-list";
import type { LevelLoader } from "./level-loader";
import type { Session } from "./session";

/** Holds 1 once the opening story was told. */
const OPENING_SEEN = new StoredRecord(storageKey(`cine-${HUB_LEVEL_ID ?? "world"}`), "earned", amount(0));
/** Tutorial and opening are loaded as levels outside the campaign, even if it lists them: they lead on by
 * themselves. */
const OUTSIDE = -1;
const STORY_FADE_MS = 450;

interface PlayEntryHost {
  readonly ui: GameUi;
  readonly progress: Pick<Progress, "level">;
  readonly loader: LevelLoader;
  readonly session: Session;
  readonly change: LevelChange;
}

/** The level that tells the story before the hub. One without a cutscene would never end. */
export function openingLevel(): LevelDef | null {
  const hub = hubLevel();
  const opening = hub?.opening === undefined ? undefined : LEVELS_BY_ID.get(hub.opening);
  return opening?.cutscene?.length ? opening : null;
}

export function hubLevel(): LevelDef | null {
  return (HUB_LEVEL_ID !== null && LEVELS_BY_ID.get(HUB_LEVEL_ID)) || null;
}

export function tutorialLevel(): LevelDef | null {
  for (const level of LEVELS_BY_ID.values()) {
    if (level.components?.some(({ type }) => type === "tutorial")) return level;
  }
  return null;
}

export class PlayEntry {
  /** Plays the hub's `cinematic`, and is null at all other times. */
  cine: CutscenePlayer | null = null;

  constructor(private readonly host: PlayEntryHost) {}

  play(): void {
    const tutorial = tutorialLevel();
    // A player may reach the portal before the last step of the lesson.
    if (tutorial && TUTORIAL_DONE.get() === 0 && !this.host.progress.level(tutorial.id).done) {
      this.startTutorial(tutorial);
      return;
    }
    const hub = hubLevel();
    if (hub) this.enterHub(hub);
    else this.start(CAMPAIGN_LEVELS[nextLevelIndex()], false);
  }

  startTutorial(tutorial: LevelDef): void {
    const settings = findComponent(tutorial.components ?? [], "tutorial");
    // A tutorial that doesn't lead on is the beginning of a level, which then counts in the campaign as any other.
    const stays = settings && levelAfterTutorial(settings, LEVELS_BY_ID, CAMPAIGN_LEVELS) === tutorial;
    this.start(tutorial, true, stays ? campaignIndex(tutorial.id) : OUTSIDE);
  }

  start(level: LevelDef, direct: boolean, index = campaignIndex(level.id)): void {
    this.host.loader.loadDef(level, index);
    this.host.session.startGame(direct);
  }

  /** Lets the opening story play again before the hub. */
  forgetOpening(): void {
    OPENING_SEEN.erase();
  }

  /** Tells the opening story once more. It leads to the hub, as the first time. */
  replayOpening(): void {
    const opening = openingLevel();
    if (opening) this.start(opening, true, OUTSIDE);
  }

  /** A cutscene is over. Goes on to the level with that id, or to the title. */
  leaveStory(next: string | null): void {
    this.markOpeningSeen();
    const { change, loader, session } = this.host;
    const leave = () => {
      const level = next === null ? undefined : LEVELS_BY_ID.get(next);
      if (level && level.id === HUB_LEVEL_ID) {
        this.play();
      } else if (level) {
        this.start(level, true);
      } else {
        loader.loadCampaignLevel(0);
        session.toTitle();
      }
    };
    void change.run(leave, { fadeMs: STORY_FADE_MS });
  }

  private enterHub(hub: LevelDef): void {
    const opening = openingLevel();
    if (OPENING_SEEN.get() > 0) this.start(hub, false);
    else if (opening) this.start(opening, true, OUTSIDE);
    else if (hub.cinematic?.length) this.tell(hub.cinematic);
    else this.start(hub, false);
  }

  private markOpeningSeen(): void {
    OPENING_SEEN.change(() => 1);
  }

  private tell(scenes: NonNullable<LevelDef["cinematic"]>): void {
    if (this.cine) return;
    const { ui } = this.host;
    ui.show(null);
    ui.showHud(false);
    this.cine = new CutscenePlayer(ui.el, scenes, () => {
      this.cine = null;
      this.markOpeningSeen();
      this.play();
    });
    this.cine.play();
  }
}
