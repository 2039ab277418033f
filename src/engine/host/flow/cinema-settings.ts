// The player's settings about stories: whether they show cinema bars, and whether the opening plays once more.
import type { SoundEngine } from "../../audio/sound-engine";
import type { BuiltInPlay } from "../../contracts/play";
import { like } from "../../core/checks";
import { html, raw } from "../../core/markup";
import { storageKey } from "../../platform/config";
import { platform } from "../../platform/platform";
import { plainTexts } from "../../platform/storage";
import { StoredRecord } from "../../platform/stored-record";
import { translate } from "../../texts/translate";
import type { LevelChange } from "./level-change";
import { openingLevel, type PlayEntry } from "./play-entry";
import "./stories.css";

/** "on", "off", or nothing while the player has not chosen. */
const CINEMA = new StoredRecord<string>(storageKey("cinema"), "own", like(""), plainTexts(platform.storage));

interface CinemaSettingsHost {
  readonly sfx: SoundEngine;
  readonly change: LevelChange;
  readonly play: BuiltInPlay;
  readonly playEntry: PlayEntry;
}

export class CinemaSettings {
  constructor(private readonly host: CinemaSettingsHost) {}

  cinemaPref(): string {
    return CINEMA.get();
  }

  /** Fills a block of the settings screen. */
  readonly cinemaRender = (block: HTMLElement): void => {
    const again = html`<button type="button">🎞 ${translate("Ver a abertura de novo")}</button>`;
    block.innerHTML = html`
      <div class="cinema-settings">
        <label><input type="checkbox"${CINEMA.get() === "on" && raw(" checked")}> 🎬 ${translate("Faixas de cinema")}</label>
        ${openingLevel() && again}
      </div>`.text;
    block.querySelector("input")?.addEventListener("change", (event) => {
      const { checked } = event.target as HTMLInputElement;
      CINEMA.change(() => (checked ? "on" : "off"));
      this.host.sfx.play("ui_select");
    });
    block.querySelector("button")?.addEventListener("click", () => this.replayOpening());
  };

  private replayOpening(): void {
    const { change, play, playEntry } = this.host;
    void change.run(() => {
      play.keep();
      playEntry.replayOpening();
    });
  }
}
