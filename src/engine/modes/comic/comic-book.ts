// The playable comic's controller. It leads the reader from screen to screen and from chapter to chapter.

// The sheets of the cards and screens must come after this one.
import "./comic.css";
import { Group, Vector3 } from "three";
import type { ModeController, ModeHost, PauseWay } from "../../contracts/mode";
import { isGiven } from "../../input/bindings";
import { codeOf } from "../../input/input";
import { hitByPad, PagePad, withPad } from "../../kit/page-pad";
import type { ComponentOf } from "../../level/components";
import { getLanguage } from "../../texts/translate";
import { answersKeys } from "../../ui/fresh-view";
import { glyphChanges } from "../../ui/glyphs";
import { AltEnding } from "./alt-ending";
import {
  album,
  chapterList,
  choiceCard,
  cover,
  endCard,
  eraseCard,
  gameList,
  homeCard,
} from "./cards/book-cards";
import { BOOK, SAVE } from "./content";
import { MiniPlay } from "./mini-play";
import { PageReader } from "./page-reader";
import { COMIC_SAVE_DEFAULTS, type Ending, nextTextScale } from "./rules/save";
import { afterChapter, bookEnding, firstPage, type Sequel } from "./rules/story";
import { ComicLayer, type ScreenMode } from "./view/comic-layer";

export const COMIC_HOST = [
  "uiEl",
  "keys",
  "device",
  "sfx",
  "muted",
  "restMusic",
  "achieve",
  "markDone",
  "pause",
  "toMenu",
] as const satisfies readonly (keyof ModeHost)[];

type ComicHost = Pick<ModeHost, (typeof COMIC_HOST)[number]>;

/** Seconds after which a window is laid out whose size no longer changes. */
const RESTS_AFTER = 0.06;

/** The action of each key, by screen. The little games read their keys themselves. */
const KEYS: Partial<Record<ScreenMode, Readonly<Record<string, string>>>> = {
  read: {
    ArrowRight: "next",
    Space: "next",
    Enter: "next",
    KeyD: "next",
    ArrowLeft: "prev",
    KeyA: "prev",
    KeyZ: "mode",
  },
  scene: { Space: "scenenext", Enter: "scenenext", ArrowRight: "scenenext" },
  intro: { Space: "startmini", Enter: "startmini" },
};

export class ComicBook implements ModeController {
  readonly root = new Group();
  readonly focus = new Vector3();
  readonly viewH = 10;
  readonly hidesWorld = true;
  readonly settings = { actions: { confirm: null } };

  private readonly layer: ComicLayer;
  private readonly reader: PageReader;
  private readonly minis: MiniPlay;
  private readonly altEnding: AltEnding;
  private readonly pad: PagePad;
  private readonly listeners = new AbortController();
  /** True while keys count: the game is running, and no menu of the host is open. */
  private active = false;
  private language = getLanguage();
  private glyphs = glyphChanges();
  /** Seconds until a resized window is laid out. */
  private resizedT = 0;

  constructor(
    private readonly cfg: ComponentOf<"comic">,
    private readonly host: ComicHost,
  ) {
    this.layer = new ComicLayer(host.uiEl, (action, argument, tapped) => {
      if (!tapped) host.sfx("ui_select");
      this.act(action, argument);
    });
    this.reader = new PageReader(this.layer, host, () => this.afterChapter(false));
    this.minis = new MiniPlay(this.layer, { ...host, keys: withPad(host.keys) });
    this.altEnding = new AltEnding(this.layer, host.sfx, () => this.renderEnd("alt"));
    this.pad = new PagePad(this.layer.el, host.keys, () => host.pause());
    this.listen();
    this.renderCover();
  }

  /** The pause menu offers to begin a little game again, and elsewhere the book's menu, which a gamepad reaches from a
   * page only so. */
  get pauseWay(): PauseWay | null {
    if (this.minis.mini) return { label: "Recomeçar fase", run: () => this.minis.retry() };
    return this.layer.mode === "home" ? null : { label: "Menu do livro", run: () => this.renderHome() };
  }

  idle(): void {
    this.renderCover();
  }

  begin(): void {
    this.renderHome();
    if (this.cfg.skipHome) this.act("read", "");
  }

  update(dt: number): void {
    this.minis.update(dt);
  }

  updateVisual(dt: number, active: boolean, menuOpen = false): void {
    const { el, mode } = this.layer;
    // The card before a game names the keys or buttons in use. It is drawn before the gamepad selects a button on it.
    const changes = glyphChanges();
    if (changes !== this.glyphs && mode === "intro") this.layer.redraw();
    this.glyphs = changes;
    this.active = active && !menuOpen && mode !== "cover";
    if (this.active) this.steerByPad();
    else this.minis.letGo();
    el.classList.toggle("wg-dim", menuOpen && mode !== "cover");
    if (this.language !== getLanguage()) this.relabel();
    this.reader.update(dt);
    this.minis.drawMini();
    if (this.resizedT <= 0) return;
    this.resizedT -= dt;
    if (this.resizedT <= 0) this.reader.layoutPage(false);
  }

  dispose(): void {
    this.listeners.abort();
    this.reader.close();
    this.minis.dispose();
    this.layer.dispose();
  }

  private listen(): void {
    const { signal } = this.listeners;
    window.addEventListener("keydown", (event) => this.key(event), { signal });
    window.addEventListener("blur", () => this.minis.letGo(), { signal });
    window.addEventListener("resize", () => (this.resizedT = RESTS_AFTER), { signal });
    // A phone call or an empty gamepad pauses a little game.
    const waitIf = (isAway: boolean) => {
      if (isAway && this.minis.mini) this.host.pause();
    };
    document.addEventListener("visibilitychange", () => waitIf(document.hidden), { signal });
    window.addEventListener("gamepaddisconnected", () => waitIf(this.host.device() === "pad"), { signal });
  }

  private key(event: KeyboardEvent): void {
    const code = codeOf(event);
    const action = this.active && !isGiven(code) && KEYS[this.layer.mode]?.[code];
    // The browser itself presses a button that was reached with Tab, and has its own use for letters with Ctrl.
    const isBrowsers = event.key.length === 1 && (event.ctrlKey || event.metaKey);
    if (!action || isBrowsers || (code === "Enter" && event.target instanceof HTMLButtonElement)) return;
    event.preventDefault();
    if (!event.repeat) this.actByKey(action);
  }

  /** Does what a key asks for. A quick second press is ignored, since it was meant for the screen before. */
  private actByKey(action: string): void {
    const screen = this.layer.el.firstElementChild as HTMLElement;
    if (answersKeys(screen)) this.act(action, "");
  }

  /** Reads the gamepad. While the reader turns pages, its buttons work like the keys. On other screens the cross moves
   * from button to button. */
  private steerByPad(): void {
    const { device, keys } = this.host;
    const { mode } = this.layer;
    if (mode === "read" || mode === "scene" || mode === "play") {
      this.pad.forget();
      const own = KEYS[mode];
      for (const key in own) {
        if (!hitByPad(keys, key)) continue;
        this.actByKey(own[key]);
        return;
      }
      if (keys.hit("Pad1")) this.host.pause();
      return;
    }
    this.pad.update();
    if (device() === "pad" && this.layer.mode === mode) this.pad.select();
  }

  private act(action: string, argument: string): void {
    this.acts[action]?.(argument);
  }

  private readonly acts: Readonly<Record<string, (argument: string) => void>> = {
    read: () => this.reader.openRead(SAVE.get().page),
    restart: () => this.reader.openRead(0),
    next: () => this.reader.next(),
    prev: () => this.reader.prev(),
    home: () => this.renderHome(),
    menu: () => {
      this.minis.closeMini();
      this.host.toMenu();
    },
    mode: () => {
      SAVE.change((save) => ({ ...save, mode: save.mode === "panel" ? "page" : "panel" }));
      this.showSettings();
    },
    size: () => {
      SAVE.change((save) => ({ ...save, textScale: nextTextScale(save.textScale) }));
      this.showSettings();
    },
    reset: () => this.layer.set("list", eraseCard),
    erase: () => {
      SAVE.change(({ mode, textScale }) => ({ ...structuredClone(COMIC_SAVE_DEFAULTS), mode, textScale }));
      this.renderHome();
    },
    chapters: () => this.layer.set("list", chapterList),
    chapter: (index) => this.reader.openRead(firstPage(BOOK.meta.chapters[Number(index)])),
    games: () => this.layer.set("list", gameList),
    album: () => this.layer.set("list", album),
    playmini: (id) => this.openMini(id, true),
    startmini: () => this.minis.startMini(),
    retrymini: () => this.minis.retry(),
    aftermini: () => this.afterMini(),
    ending: (kind) => this.chooseEnding(kind === "alt" ? "alt" : "book"),
    scenenext: () => this.altEnding.sceneNext(),
  };

  /** Shows a changed reading mode or size of letters. Both can be changed in the menu and while reading. */
  private showSettings(): void {
    if (this.layer.mode === "read") this.reader.layoutPage(false);
    else this.layer.redraw();
  }

  /** Writes the open screen again in the new language. */
  private relabel(): void {
    this.language = getLanguage();
    const { mode } = this.layer;
    if (mode === "play") return;
    if (mode === "read") {
      this.reader.openRead(this.reader.page, this.reader.step);
      return;
    }
    this.layer.redraw();
    if (mode === "scene") this.altEnding.showScene();
  }

  private renderCover(): void {
    this.minis.closeMini();
    this.layer.set("cover", cover);
  }

  private renderHome(): void {
    this.minis.closeMini();
    this.layer.set("home", homeCard);
  }

  private openMini(id: string, loose: boolean): void {
    if (!this.minis.openMini(id, loose)) this.afterChapter(true);
  }

  /** Goes on when the player leaves a little game: to the list from which it was opened, or with the story. */
  private afterMini(): void {
    const { miniLoose } = this.minis;
    this.minis.closeMini();
    if (miniLoose) this.layer.set("list", gameList);
    else this.afterChapter(true);
  }

  private afterChapter(skipGame: boolean): void {
    this.follow(afterChapter(BOOK.meta, this.reader.ci, skipGame));
  }

  private follow(sequel: Sequel): void {
    if (sequel.to === "read") this.reader.openRead(sequel.page);
    else if (sequel.to === "game") this.openMini(sequel.id, false);
    else if (sequel.to === "choice") this.layer.set("choice", choiceCard);
    else if (sequel.to === "end") this.renderEnd("book");
    else this.renderHome();
  }

  private chooseEnding(kind: Ending): void {
    if (kind === "book") this.follow(bookEnding(BOOK.meta));
    else this.altEnding.renderScene();
  }

  private renderEnd(kind: Ending): void {
    SAVE.change((save) =>
      save.endings.includes(kind) ? save : { ...save, endings: [...save.endings, kind] },
    );
    this.host.achieve(`comic_end_${kind}`, 1, "max");
    this.host.achieve("comic_endings", SAVE.get().endings.length, "max");
    this.host.markDone();
    this.layer.set("end", () => endCard(kind));
  }
}
