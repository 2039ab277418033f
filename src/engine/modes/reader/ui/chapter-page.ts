// The page of a chapter: its verses, the bar for the selected ones, and the button that marks the chapter as read.
import { html, type Markup } from "../../../core/markup";
import { colon, translate } from "../../../texts/translate";
import { windowBox } from "../../../ui/window-box";
import { type Chapter, nextChapter } from "../rules/chapters";
import { isRead, XP_A_CHAPTER } from "../rules/reading";
import { HIGHLIGHT_COLORS } from "../rules/state";
import { chapterKey, parseRefKey, refKey, type VerseRef, versesOf } from "../rules/verses";
import type { Actions, Desk } from "./desk";
import { celebrateFinished } from "./finished";
import { lineIcon } from "./icons";
import { backButton, draftSign, verseMarkup } from "./pieces";
import type { View } from "./places";
import { keepPlace } from "./reading-place";
import { copy, whatsapp } from "./share";
import "./chapter-page.css";

type ChapterView = Extract<View, { kind: "chapter" }>;

const SECONDS_A_VERSE = 1.5;
/** The ad waits, so that the person first sees that the chapter is marked. */
const AD_DELAY_MS = 900;
/** Pixels between a selected verse and the bar below it. */
const VERSE_GAP = 8;

export class ChapterPage {
  private readonly selected = new Set<number>();
  private open: Pick<ChapterView, "b" | "c"> | null = null;
  private openedAt = 0;
  private endSeen = false;
  private marksSinceAd = 0;

  constructor(
    private readonly desk: Desk,
    private readonly pushScore: () => void,
  ) {}

  readonly actions: Actions = {
    v: (verse, span) => this.select(Number(verse), span),
    hl: (colour) => this.highlight(colour),
    sel: (act) => this.actOnSelection(act),
    mark: (key) => {
      const { b, c } = parseRefKey(key);
      const mark = () => {
        if (!this.isRead(b, c)) this.tryMark(b, c);
      };
      if (this.desk.needLogin(mark)) return;
      if (this.isRead(b, c)) this.unmark(b, c);
      else this.tryMark(b, c);
    },
    next: (key) => {
      const { b, c } = parseRefKey(key);
      const next = nextChapter(this.desk.text, [b, c]);
      if (next) this.turnTo(...next);
    },
    goto: (key) => {
      const { b, c } = parseRefKey(key);
      this.turnTo(b, c);
    },
  };

  /** `hasCome` is true when the person has just come here, and false when the page that she sees is drawn again. */
  draw({ b, c, v = 0 }: ChapterView, top: number, hasCome: boolean): void {
    const { frame, lang, library, store, text } = this.desk;
    this.selected.clear();
    const verses = versesOf(text, b, c);
    if (hasCome && top === 0 && verses.length > 0) store.setLast({ b, c, v: v || 1 });
    this.open = { b, c };
    this.openedAt = performance.now();
    this.endSeen = false;
    frame.draw(
      "chapter",
      html`<header class="bf-head">${backButton()}
        <button class="t" data-book="${b}">${library.bookName(b, lang)} ${c}</button>
        <button data-font="-1" aria-label="${translate("Letra menor")}">A−</button>
        <button data-font="1" aria-label="${translate("Letra maior")}">A+</button>
      </header>
      <div class="bf-text">${verses.map((verse, i) => this.verse(verse, { b, c, v: i + 1 }, v))}</div>
      <div class="bf-selbar hidden"></div>
      ${this.end(b, c)}`,
      top,
    );
    const readPlace = keepPlace(frame.main, frame.main.querySelector<HTMLElement>(".bf-text")!);
    const scrolled = () => {
      this.lookForEnd();
      readPlace();
    };
    frame.main.onscroll = scrolled;
    requestAnimationFrame(() => {
      if (hasCome && top === 0 && v > 1)
        frame.main.querySelector(".target")?.scrollIntoView({ block: "center" });
      scrolled();
    });
  }

  /** Remembers the verse at which the person is reading. Called before another page is drawn. */
  keepVerse(): void {
    const { el, main } = this.desk.frame;
    if (!this.open || el.dataset.view !== "chapter") return;
    const { top, height } = main.getBoundingClientRect();
    const middle = top + height / 2;
    const verses = [...main.querySelectorAll<HTMLElement>(".bf-v")];
    const behind = verses.filter((verse) => verse.getBoundingClientRect().top <= middle);
    const v = main.scrollTop > 0 ? Math.max(1, behind.length) : 1;
    if (verses.length > 0) this.desk.store.setLast({ ...this.open, v });
  }

  /** Shows changed notes and highlights without drawing the chapter again, so that the text doesn't jump. */
  refresh(): void {
    const { frame, store, trail } = this.desk;
    const { view } = trail;
    if (view?.kind !== "chapter") return;
    const { hl } = store.state;
    for (const span of frame.main.querySelectorAll<HTMLElement>(".bf-v")) {
      const key = refKey({ b: view.b, c: view.c, v: Number(span.dataset.v) });
      span.style.setProperty("--hl", hl[key] ?? "");
      span.querySelector("small")?.remove();
      span.insertAdjacentHTML("beforeend", this.savedIcon(key).text);
    }
    this.refreshMark(view.b, view.c);
  }

  clearSelection(): void {
    const { frame } = this.desk;
    const spans = frame.main.querySelectorAll<HTMLElement>(".bf-v.on");
    const isInBar = frame.main.querySelector(".bf-selbar")?.contains(document.activeElement);
    // The bar disappears, and whoever steers by keys goes on from the verse.
    if (spans[0] && (isInBar || !frame.sheetHidden)) frame.choose(spans[0]);
    this.selected.clear();
    for (const span of spans) span.classList.remove("on");
    this.drawSelectionBar();
  }

  private verse(verse: string, ref: VerseRef, target: number): Markup {
    const { hl } = this.desk.store.state;
    const key = refKey(ref);
    const classes = ref.v === target ? "bf-v target" : "bf-v";
    const style = hl[key] ? `--hl:${hl[key]}` : "";
    return html`<span class="${classes}" data-v="${ref.v}" tabindex="0" role="button" style="${style}"
      ><sup>${ref.v}</sup>${verseMarkup(verse)}${this.savedIcon(key)}</span> `;
  }

  private savedIcon(key: string): Markup {
    const { store } = this.desk;
    const entry = store.state.saved[key];
    const hasDraft = store.drafts.of(key).length > 0;
    if (!entry && !hasDraft) return html``;
    return html`<small> ${entry && (entry.note ? "✍️" : "🔖")}${hasDraft && draftSign()}</small>`;
  }

  private end(b: number, c: number): Markup {
    const { lang, text } = this.desk;
    const isMissing = versesOf(text, b, c).length === 0;
    const next = nextChapter(text, [b, c]);
    return html`<footer class="bf-end">
      ${
        isMissing
          ? html`<p class="bf-empty">${translate("Este capítulo ainda não está neste texto.")}</p>`
          : html`<button class="bf-main-button bf-mark ${this.isRead(b, c) ? "done" : ""}" data-mark="${chapterKey(b, c)}"
            >${this.markLabel(b, c)}</button>`
      }
      ${
        next &&
        html`<button class="bf-plain" data-next="${chapterKey(b, c)}"
          >${this.nextLabel([b, c], next)}</button>`
      }
      ${
        lang !== "pt" &&
        !isMissing &&
        html`<p class="bf-soft">${translate("Tradução automática do português (pode ter erros).")}</p>`
      }
    </footer>`;
  }

  /** The button's label. It names the next chapter when the text lacks some in between. */
  private nextLabel([b, c]: Chapter, next: Chapter): string {
    const { lang, library } = this.desk;
    const [book, first] = c < library.chapters(b) ? [b, c + 1] : [b + 1, 1];
    const isClose = next[0] === book && next[1] === first;
    const name = isClose ? "" : `${colon()}${library.bookName(next[0], lang)} ${next[1]}`;
    return `${translate("Próximo capítulo")}${name} →`;
  }

  private isRead(b: number, c: number): boolean {
    return isRead(this.desk.store.state, [b, c]);
  }

  private markLabel(b: number, c: number): Markup {
    return html`${lineIcon("check")}${translate(this.isRead(b, c) ? "Lido" : "Marcar como lido")}`;
  }

  private lookForEnd(): void {
    const end = this.desk.frame.main.querySelector(".bf-end");
    if (end && windowBox(end).top < window.innerHeight) this.endSeen = true;
  }

  private tryMark(b: number, c: number): void {
    const { frame, settings, store, text } = this.desk;
    const verses = versesOf(text, b, c).length;
    const shortest = Math.min(settings.minRead, verses * SECONDS_A_VERSE);
    const seconds = (performance.now() - this.openedAt) / 1000;
    this.lookForEnd();
    if (verses === 0 || !this.endSeen || seconds < shortest) {
      frame.toast(translate("Leia o capítulo até o fim para marcar."));
      return;
    }
    store.markRead(b, c);
    this.pushScore();
    this.refreshMark(b, c);
    const isGoal = store.today === store.goal;
    const news = isGoal ? "Meta do dia cumprida! 🔥" : "Capítulo lido! +{n} XP";
    frame.toast(translate(news, { n: XP_A_CHAPTER }), true);
    this.countForAd();
    celebrateFinished(this.desk, [b, c]);
  }

  private unmark(b: number, c: number): void {
    this.desk.store.unmarkRead(b, c);
    this.pushScore();
    this.refreshMark(b, c);
  }

  private turnTo(b: number, c: number): void {
    this.desk.trail.replaceView({ kind: "chapter", b, c });
  }

  private countForAd(): void {
    const { host, later, settings } = this.desk;
    this.marksSinceAd++;
    if (settings.adEvery === 0 || this.marksSinceAd < settings.adEvery) return;
    this.marksSinceAd = 0;
    later(AD_DELAY_MS, () => host.adBreak());
  }

  private refreshMark(b: number, c: number): void {
    const button = this.desk.frame.main.querySelector(".bf-mark");
    if (!button) return;
    button.classList.toggle("done", this.isRead(b, c));
    button.innerHTML = this.markLabel(b, c).text;
  }

  private select(verse: number, span: HTMLElement): void {
    const isSelected = span.classList.toggle("on");
    if (isSelected) this.selected.add(verse);
    else this.selected.delete(verse);
    this.drawSelectionBar();
    if (isSelected) this.keepInSight(span);
  }

  /** Scrolls a verse out from under the selection bar. Of a long one, the beginning stays in sight. */
  private keepInSight(span: HTMLElement): void {
    const { main } = this.desk.frame;
    const bar = main.querySelector(".bf-selbar")!.getBoundingClientRect();
    const head = main.querySelector(".bf-head")!.getBoundingClientRect();
    const { top, bottom } = span.getBoundingClientRect();
    const hidden = Math.min(bottom - bar.top, top - head.bottom) + VERSE_GAP;
    if (bottom > bar.top && hidden > 0) main.scrollBy({ top: hidden, behavior: "smooth" });
  }

  private selectedRefs(): VerseRef[] {
    const { view } = this.desk.trail;
    if (view?.kind !== "chapter") return [];
    return [...this.selected].sort((a, b) => a - b).map((v) => ({ b: view.b, c: view.c, v }));
  }

  private drawSelectionBar(): void {
    const selectionBar = this.desk.frame.main.querySelector(".bf-selbar");
    if (!selectionBar) return;
    selectionBar.classList.toggle("hidden", this.selected.size === 0);
    if (this.selected.size === 0 || selectionBar.childElementCount > 0) return;
    const act = (name: string, sign: Markup, label: string) =>
      html`<button data-sel="${name}"><span>${sign}</span>${label}</button>`;
    const colours = HIGHLIGHT_COLORS.map(
      (colour, i) =>
        html`<button data-hl="${colour}" style="--c:${colour}" aria-label="${translate("Marcar")} ${i + 1}"></button>`,
    );
    selectionBar.innerHTML = html`<div class="bf-colours">${colours}
        <button data-hl="" aria-label="${translate("Tirar a marca")}">✕</button></div>
      <div class="bf-selacts">${[
        act("save", lineIcon("saved"), translate("Salvar")),
        act("note", lineIcon("note"), translate("Nota")),
        act("copy", lineIcon("copy"), translate("Copiar")),
        act("wa", lineIcon("wa"), translate("Enviar")),
      ]}</div>`.text;
  }

  private highlight(colour: string): void {
    const { desk } = this;
    const keys = this.selectedRefs().map(refKey);
    const paint = () => {
      desk.store.setHighlight(keys, colour);
      this.refresh();
      this.clearSelection();
    };
    if (!desk.needLogin(paint)) paint();
  }

  private actOnSelection(act: string): void {
    const { desk } = this;
    const refs = this.selectedRefs();
    if (refs.length === 0) return;
    if (act === "copy" || act === "wa") {
      if (act === "copy") copy(desk, refs);
      else whatsapp(desk, refs);
      this.clearSelection();
    } else {
      // A guest sees the sign-in first, and this sheet after it.
      const keys = refs.map(refKey);
      desk.trail.openSheet(
        act === "note" ? { kind: "note", keys: keys.slice(0, 1) } : { kind: "save", keys },
      );
    }
  }
}
