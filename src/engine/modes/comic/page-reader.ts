// The reading screen. It shows the book page by page, and each page step by step: a balloon, or a panel without one.

import type { ModeHost } from "../../contracts/mode";
import { Delays } from "../../core/delays";
import { html, type Markup } from "../../core/markup";
import { clamp } from "../../core/maths";
import { LEFT, RIGHT } from "../../core/signs";
import { translate } from "../../texts/translate";
import { button, sign } from "./cards/book-cards";
import { BOOK, balloonText, SAVE } from "./content";
import { WHOLE_PAGE } from "./rules/page-layout";
import { type ReadStep, readSteps } from "./rules/reading";
import { chapterOf, lastPage } from "./rules/story";
import type { ComicLayer } from "./view/comic-layer";
import { PageView } from "./view/page-view";
import { PAGE_IMAGES } from "./view/pictures";
import "./page-reader.css";

const PAGE_LEAVES_MS = 420;

const READING_SCREEN = (): Markup => html`
  <div class="wg-stage" data-tap="next"><div class="wg-cam"></div></div>
  <div class="wg-top">
    <button type="button" data-act="home" title="${translate("Menu do livro")}">☰</button>
    <b class="wg-chap"></b>${button("mode", "")}${button("size", "Aa")}
  </div>
  <div class="wg-nav">
    <button type="button" data-act="prev" title="${translate("Voltar")}">${LEFT}</button>
    <b class="wg-pg"></b>
    <button type="button" data-act="next" title="${translate("Avançar")}" class="main">${RIGHT}</button>
  </div>`;

export class PageReader {
  /** The index of the chapter. */
  ci = 0;
  page = 0;
  steps: readonly ReadStep[] = [];
  step = 0;
  private view: PageView | null = null;
  /** The camera's current place on the page. */
  private shot = WHOLE_PAGE;
  private readonly leaving = new Delays();

  constructor(
    private readonly layer: ComicLayer,
    private readonly host: Pick<ModeHost, "sfx" | "achieve">,
    private readonly afterChapter: () => void,
  ) {}

  /** Opens a page at one of its steps. It does nothing in a book without pages. */
  openRead(page: number, at = 0): void {
    const { pages } = BOOK;
    if (pages.length === 0) return;
    this.close();
    this.layer.set("read", READING_SCREEN);
    this.goPage(clamp(page, 0, pages.length - 1), at);
  }

  /** The page on the screen, or null while another screen is open. */
  private get shown(): PageView | null {
    return this.layer.mode === "read" ? this.view : null;
  }

  close(): void {
    this.view = null;
    this.leaving.clear();
  }

  update(dt: number): void {
    this.leaving.update(dt);
  }

  /** Goes to the next step, and after the last one to the next page or to what follows the chapter. */
  next(): void {
    if (!this.shown) return;
    const chapter = BOOK.meta.chapters[this.ci];
    if (this.step < this.steps.length - 1) {
      this.step++;
      this.host.sfx("ui_move", { vol: 0.5 });
      this.showStep(false);
    } else if (this.page < (chapter ? lastPage(chapter) : BOOK.pages.length - 1)) {
      this.host.sfx("ui_move", { pitch: 0.8 });
      this.goPage(this.page + 1, 0);
    } else {
      this.afterChapter();
    }
  }

  /** Goes back to the step before, and from the first one to the end of the page before. */
  prev(): void {
    if (!this.shown) return;
    if (this.step > 0) {
      this.step--;
      this.showStep(false);
    } else if (this.page > 0) {
      this.goPage(this.page - 1, "last");
    }
  }

  /** Must be called when the window, the reading mode or the size of the letters has changed. If `instant` is true,
   * the camera doesn't move slowly. */
  layoutPage(instant: boolean): void {
    const view = this.shown;
    if (!view) return;
    const { mode, textScale } = SAVE.get();
    const byPanel = mode === "panel";
    this.layer.el.classList.toggle("wg-read-panel", byPanel);
    this.layer.el.classList.toggle("wg-read-page", !byPanel);
    const label = byPanel
      ? html`${sign("panel")} ${translate("Quadro")}`
      : html`${sign("page")} ${translate("Página")}`;
    this.layer.find('[data-act="mode"]').innerHTML = label.text;
    view.fit(textScale);
    this.showStep(instant);
  }

  private goPage(page: number, at: number | "last"): void {
    this.page = page;
    this.ci = chapterOf(BOOK.meta.chapters, page);
    this.remember(page);
    this.steps = readSteps(BOOK.pages[page]);
    this.step = at === "last" ? this.steps.length - 1 : at;
    const { view: old, shot } = this;
    this.view = new PageView(BOOK.pages[page], this.steps, balloonText);
    this.layer.find(".wg-cam").append(this.view.el);
    const chapter = BOOK.meta.chapters[this.ci];
    this.layer.find(".wg-chap").textContent = chapter ? `${this.ci + 1}. ${translate(chapter.name)}` : "";
    this.layer.find(".wg-pg").textContent = `${page + 1} / ${BOOK.pages.length}`;
    this.layoutPage(true);
    old?.leave(shot, this.shot);
    if (old) this.leaving.later(PAGE_LEAVES_MS, () => old.el.remove());
    this.prepare(page + 1);
  }

  /** Stores how far the reader has come. */
  private remember(page: number): void {
    const isNew = page > SAVE.get().seen;
    SAVE.change((save) => ({ ...save, page, seen: Math.max(save.seen, page) }));
    if (isNew) this.host.achieve("comic_pages", page + 1, "max");
  }

  /** Loads the next page's picture while this page is read. */
  private prepare(page: number): void {
    const img = BOOK.pages[page]?.img;
    if (img && PAGE_IMAGES.has(img)) void PAGE_IMAGES.load(img).then((picture) => picture?.decode());
  }

  private showStep(instant: boolean): void {
    const view = this.shown;
    if (!view) return;
    const stage = this.layer.find(".wg-stage");
    const camera = this.layer.find(".wg-cam");
    stage.classList.toggle("still", instant);
    this.shot = view.show(this.step, SAVE.get().mode);
    camera.style.transform = `scale(${this.shot.zoom}) translate(${this.shot.x}px, ${this.shot.y}px)`;
    if (!instant) return;
    // The browser must lay the page out once without a transition. Otherwise a new page would slide to its place.
    void camera.offsetWidth;
    stage.classList.remove("still");
  }
}
