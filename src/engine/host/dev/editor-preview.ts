// The game as the preview of a level editor. The editor's page holds it in a frame and tells it by messages what to
// show.
import { isRecord } from "../../core/plain-record";
import { fromEmbeddingPage } from "../../platform/embedding-page";
import { readTextTable } from "../../texts/text-table";
import { replaceTextTable, setLanguage, translate } from "../../texts/translate";
import type { GameUi } from "../../ui/game-ui";
import { achievementConfig } from "../../ui/progress";
import { patchUiConfig, uiConfig } from "../../ui/screens-config";
import type { CampaignMapFlow } from "../flow/campaign-map-flow";
import type { Menus } from "../flow/menus";
import type { Session } from "../flow/session";
import type { GameClock } from "../game-clock";

const SAMPLE_STATS = {
  time: "1:23",
  crystals: "1/1",
  hits: "2",
  falls: "0",
  stars: "2/3",
  percent: "75%",
} as const;

interface PreviewHost {
  readonly clock: GameClock;
  readonly ui: GameUi;
  readonly menus: Menus;
  readonly session: Session;
  readonly mapFlow: CampaignMapFlow;
}

export class EditorPreview {
  /** The name of the screen that was previewed last. */
  private shown = "";

  constructor(
    private readonly host: PreviewHost,
    /** True while the preview moves. Otherwise a frame is drawn only after a message. */
    private previewAnim: boolean,
  ) {
    host.clock.setFrozen(!previewAnim);
    window.addEventListener("message", (event) => {
      if (fromEmbeddingPage(event)) this.onMessage(event.data);
    });
  }

  previewScreen(name: string): void {
    const { clock, mapFlow, menus, session, ui } = this.host;
    this.shown = name;
    ui.setHint(null);
    if (clock.state === "map") {
      mapFlow.closeMap();
      session.toTitle();
    }
    if (ui.editMode) clock.setFrozen(!this.previewAnim);
    switch (name) {
      case "levels":
        menus.openLevels();
        break;
      case "levels-list":
        menus.openLevels("list");
        break;
      case "levels-map":
        clock.setFrozen(false);
        menus.openLevels("map");
        break;
      case "achievements":
        menus.openAchievements();
        break;
      case "controls":
        menus.openSettings();
        break;
      case "complete":
        ui.showComplete(true, false, SAMPLE_STATS);
        break;
      case "achievement-popup":
        this.popUpAchievement();
        break;
      case "hud":
        ui.show(null);
        ui.showHud(true);
        ui.setHint(session.introText());
        ui.setPrompt(translate(uiConfig.hud.leverPrompt));
        break;
      default:
        ui.showHud(false);
        ui.setPrompt(null);
        ui.show(name);
    }
  }

  private popUpAchievement(): void {
    const { ui } = this.host;
    const [first] = achievementConfig.achievements;
    ui.show(null);
    ui.achievementPopup({ name: translate(first?.name ?? ""), icon: first?.icon ?? "star" });
  }

  /** A member of the wrong type is treated as missing. */
  private onMessage(message: unknown): void {
    const { clock, ui } = this.host;
    clock.requestFrame();
    if (!isRecord(message)) return;
    const { type, data, screen, lang, el } = message;
    if (type === "anim") {
      this.previewAnim = Boolean(message.on);
      if (clock.state !== "map") clock.setFrozen(!this.previewAnim);
    } else if (type === "screens") patchUiConfig(data);
    else if (type === "show" && typeof screen === "string") this.previewScreen(screen);
    else if (type === "lang" && typeof lang === "string") setLanguage(lang);
    else if (type === "scr-highlight" && typeof el === "string") ui.selectEditEl(el);
    else if (type === "i18n") replaceTextTable(readTextTable(data));
    // Unlike a screen, the HUD keeps its texts until it gets others.
    if (this.shown === "hud" && type !== "show") this.previewScreen("hud");
  }
}
