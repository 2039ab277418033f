// Leads the player through a little game, from its first card to its result.
import type { ModeHost } from "../../contracts/mode";
import { html, type Markup } from "../../core/markup";
import { makeRng } from "../../core/random";
import { translate } from "../../texts/translate";
import { introCard, resultCard } from "./cards/game-cards";
import { BOOK, SAVE } from "./content";
import { MINIGAMES } from "./mini-games";
import type { MiniGameDef } from "./rules/book";
import type { MiniGame } from "./rules/mini-game";
import { allStars, isRecord, withResult } from "./rules/save";
import { Beeps } from "./view/beeps";
import type { ComicLayer } from "./view/comic-layer";
import { MiniStage } from "./view/mini-stage";
import { preloadGamePictures, spriteVariants, spriteWidth } from "./view/pictures";
import "./mini-play.css";

const LONGEST_STEP = 1 / 20;
/** With one of these keys, a letter is a command to the browser. */
const COMMAND_KEYS = ["ControlLeft", "ControlRight", "MetaLeft", "MetaRight"];

const PLAY_SCREEN = (): Markup => html`
  <div class="wg-play"><div><canvas class="wg-wings"></canvas><canvas class="wg-canvas"></canvas></div></div>
  <button type="button" class="wg-quit" data-act="aftermini" title="${translate("Pular")}">✕</button>`;

export class MiniPlay {
  mini: MiniGame | null = null;
  /** True when the game was opened from the list, and not by the story. */
  miniLoose = false;
  private def: MiniGameDef | null = null;
  private stage: MiniStage | null = null;
  private readonly beeps: Beeps;

  constructor(
    private readonly layer: ComicLayer,
    private readonly host: Pick<ModeHost, "sfx" | "achieve" | "keys" | "muted" | "restMusic">,
  ) {
    this.beeps = new Beeps(() => host.muted());
  }

  /** Shows the first card of a game. Gives false if the book has no such game. */
  openMini(id: string, loose: boolean): boolean {
    this.closeMini();
    const { games } = BOOK.meta;
    if (!Object.hasOwn(games, id)) return false;
    const def = games[id];
    this.def = def;
    this.miniLoose = loose;
    preloadGamePictures();
    this.layer.set("intro", () => introCard(def, loose));
    return true;
  }

  retry(): void {
    if (this.def) this.openMini(this.def.id, this.miniLoose);
  }

  startMini(): void {
    if (!this.def) return;
    const { sfx } = this.host;
    this.beeps.open();
    const open = MINIGAMES[this.def.id].open(this.def, {
      sfx,
      beep: (tone) => this.beeps.play(tone),
      random: makeRng(Date.now()),
      spriteVariants,
      spriteWidth,
    });
    open.game.start();
    this.layer.set("play", PLAY_SCREEN, open.game.hasThumbButton ? "wg-thumbs" : "");
    this.stage = new MiniStage(this.layer.find(".wg-play"), open);
    this.mini = open.game;
    this.host.restMusic(open.game.hasTune);
  }

  update(dt: number): void {
    const { mini } = this;
    if (!mini) return;
    this.readKeys(mini);
    mini.update(Math.min(LONGEST_STEP, dt));
    if (mini.over) this.endMini(mini);
  }

  drawMini(): void {
    this.stage?.draw();
  }

  letGo(): void {
    this.mini?.letGo();
  }

  closeMini(): void {
    this.host.restMusic(false);
    this.mini = null;
    this.stage = null;
  }

  dispose(): void {
    this.closeMini();
    this.beeps.dispose();
  }

  private readKeys(mini: MiniGame): void {
    const { keys } = this.host;
    const isBrowsers = COMMAND_KEYS.some(keys.held);
    for (const code of mini.keys) {
      if (keys.hit(code) && !(isBrowsers && code.startsWith("Key"))) {
        // A key that was released and pressed again within one slow frame counts again.
        mini.keyUp(code);
        mini.keyDown(code);
      }
      if (!keys.held(code)) mini.keyUp(code);
    }
  }

  private endMini({ score, stars, failed, failText, def }: MiniGame): void {
    const result = { score, stars, failed };
    const record = isRecord(SAVE.get(), def.id, result);
    SAVE.change((save) => withResult(save, def.id, result));
    this.host.achieve(`comic_game_${def.id}`, stars, "max");
    this.host.achieve("comic_stars", allStars(SAVE.get()), "max");
    this.closeMini();
    this.layer.set("result", () => resultCard(def, { ...result, failText, record }, this.miniLoose));
  }
}
