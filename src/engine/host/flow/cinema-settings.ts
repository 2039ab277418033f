// The player's wishes about stories: cinema bars, and seeing the opening once more.
import type { SoundEngine } from "../../audio/sound-engine";
import { storageKey } from "../../platform/config";
import { platform } from "../../platform/platform";
import { translate } from "../../texts/translate";
import type { GameUi } from "../../ui/game-ui";
import { forgetOpening, openingLevel } from "./play-entry";

const CINEMA_KEY = storageKey("cinema");

export interface CinemaSettingsHost {
  readonly ui: GameUi;
  readonly sfx: SoundEngine;
  readonly playEntry: { play(): void };
}

export class CinemaSettings {
  private choice = platform.storage.getItem(CINEMA_KEY) ?? "";

  constructor(private readonly host: CinemaSettingsHost) {}

  /** "on", "off", or nothing while the player has not chosen. */
  cinemaPref(): string {
    return this.choice;
  }

  /** Fills a block of the settings screen. */
  readonly cinemaRender = (block: HTMLElement): void => {
    const label = document.createElement("label");
    const box = document.createElement("input");
    box.type = "checkbox";
    box.checked = this.choice === "on";
    box.addEventListener("change", () => {
      this.choice = box.checked ? "on" : "off";
      platform.storage.setItem(CINEMA_KEY, this.choice);
      this.host.sfx.play("ui_select");
    });
    label.append(box, ` 🎬 ${translate("Faixas de cinema")}`);
    block.append(label);
    if (!openingLevel()) return;
    const again = document.createElement("button");
    again.type = "button";
    again.textContent = `🎞 ${translate("Ver a abertura de novo")}`;
    again.addEventListener("click", () => this.replayOpening());
    block.append(again);
  };

  private replayOpening(): void {
    forgetOpening();
    this.host.ui.show(null);
    this.host.playEntry.play();
  }
}
