// The page with all books and how much of them is read, and the page with one book's chapters.
import { html, type Markup } from "../../../core/markup";
import { getLocale, translate } from "../../../texts/translate";
import { chaptersIn } from "../rules/chapters";
import { FIRST_NEW_TESTAMENT } from "../rules/library";
import { isBookRead, isRead, readInBook } from "../rules/reading";
import { cardGradient, parseRefKey, refKey, versesOf } from "../rules/verses";
import type { Actions, Desk } from "./desk";
import { backButton, bar, plural } from "./pieces";
import "./books-page.css";

export class BooksPage {
  constructor(private readonly desk: Desk) {}

  readonly actions: Actions = {
    book: (b) => this.desk.trail.open({ kind: "chapters", b: Number(b) }),
    open: (key) => {
      const { b, c, v } = parseRefKey(key);
      this.desk.trail.open({ kind: "chapter", b, c, ...(v > 1 && { v }) });
    },
  };

  drawBooks(top: number): void {
    const { frame, library, store } = this.desk;
    const books = library.books.map((_, b) => this.book(b));
    const share = library.totalChapters && store.totalRead / library.totalChapters;
    const percent = share.toLocaleString(getLocale(), { style: "percent", minimumFractionDigits: 1 });
    frame.draw(
      "read",
      html`<h1>${translate("Livros")}</h1>
      ${this.continueButton()}
      <div class="bf-box bf-progress">
        <p><b>${store.totalRead}</b> ${plural(store.totalRead, "capítulo lido", "capítulos lidos")}</p>
        ${bar(share)}
        <small>${percent} ${translate("da Bíblia")}</small>
      </div>
      <h2>${translate("Antigo Testamento")}</h2>
      <div class="bf-tiles bf-books">${books.slice(0, FIRST_NEW_TESTAMENT)}</div>
      <h2>${translate("Novo Testamento")}</h2>
      <div class="bf-tiles bf-books">${books.slice(FIRST_NEW_TESTAMENT)}</div>`,
      top,
    );
  }

  drawChapters(b: number, top: number): void {
    const { frame, lang, library, store, text } = this.desk;
    const count = library.chapters(b);
    const chapters = Array.from({ length: count }, (_, i) => {
      const c = i + 1;
      const isMissing = versesOf(text, b, c).length === 0;
      const classes = [isRead(store.state, [b, c]) && "read", isMissing && "missing"];
      return html`<button data-open="${refKey({ b, c, v: 1 })}" class="${classes.filter(Boolean).join(" ")}"
        >${c}</button>`;
    });
    const isWhole = chaptersIn(text, b, b).length === count;
    const lacking = !isWhole && ` · ${translate("Os capítulos apagados ainda não estão neste texto.")}`;
    frame.draw(
      "chapters",
      html`<header class="bf-head">${backButton()}<h1 class="t">${library.bookName(b, lang)}</h1></header>
      <p class="bf-soft">${readInBook(store.state, b)}/${count} ${translate("capítulos")}${lacking}</p>
      <div class="bf-chapters">${chapters}</div>`,
      top,
    );
  }

  private continueButton(): Markup | null {
    const { lang, library, store } = this.desk;
    const { last } = store.state;
    if (!last) return null;
    return html`<button class="bf-go" data-open="${refKey(last)}" style="background:${cardGradient(last)}">
      <span><small>${translate("Continuar lendo")}</small><b>${library.bookName(last.b, lang)} ${last.c}</b></span>
      <b>→</b>
    </button>`;
  }

  private book(b: number): Markup {
    const { lang, library, store, text } = this.desk;
    const count = library.chapters(b);
    const read = readInBook(store.state, b);
    const isMissing = !text[b]?.some((chapter) => chapter.length > 0);
    const classes = [isBookRead(store.state, b, count) && "done", isMissing && "missing"];
    return html`<button data-book="${b}" class="${classes.filter(Boolean).join(" ")}">
      <b>${library.bookName(b, lang)}</b>
      <span>${read > 0 && `${read}/`}${count}</span>
      ${bar(count && read / count)}
    </button>`;
  }
}
