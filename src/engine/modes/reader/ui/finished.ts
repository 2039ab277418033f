// The sheet that appears when a book, a reading plan or the whole text is finished. It says what was finished and what
// is left to read.
import { html, type Markup } from "../../../core/markup";
import { colon, translate } from "../../../texts/translate";
import { type Chapter, chaptersIn, isBefore } from "../rules/chapters";
import { planChapters, READING_PLANS, type ReadingPlan } from "../rules/plans";
import { areRead, isBookRead, isRead } from "../rules/reading";
import { chapterKey } from "../rules/verses";
import type { Desk } from "./desk";

interface Finished {
  readonly book: boolean;
  readonly plan: ReadingPlan | undefined;
  /** True when every chapter of the text is read. Its last one may finish no book, since a text may lack others. */
  readonly text: boolean;
}

/** Whether the book, the plan and the text that this chapter belongs to are completely read. */
function finishedBy({ library, store: { state }, text }: Desk, chapter: Chapter): Finished {
  const [b, c] = chapter;
  const plan = READING_PLANS.find(({ id }) => id === state.plan?.id);
  const planned = plan ? planChapters(plan, text) : [];
  const isPlanned = planned.some((each) => each[0] === b && each[1] === c);
  return {
    book: isBookRead(state, b, library.chapters(b)),
    plan: isPlanned && areRead(state, planned) ? plan : undefined,
    text: areRead(state, chaptersIn(text)),
  };
}

/** Answers whether a whole book is read. Plans and texts can't be looked at here, since no text is loaded yet. */
export function hasFinishedBook({ library, store: { state } }: Pick<Desk, "library" | "store">): boolean {
  return library.books.some(({ verses }, b) => isBookRead(state, b, verses.length));
}

/** Called when the chapter has just been marked as read. The sheet only appears if this has finished something. */
export function celebrateFinished(desk: Desk, chapter: Chapter): void {
  const { book, plan, text } = finishedBy(desk, chapter);
  if (!book && !plan && !text) return;
  desk.host.markDone();
  const [b, c] = chapter;
  desk.trail.openSheet({ kind: "finished", b, c });
}

export function finishedSheet(desk: Desk, chapter: Chapter): Markup {
  const { lang, library, store, text } = desk;
  const { book, plan } = finishedBy(desk, chapter);
  const unread = chaptersIn(text).filter((each) => !isRead(store.state, each));
  const next = unread.find((each) => isBefore(chapter, each)) ?? unread[0];
  const left = next
    ? html`<p class="bf-soft"
        >${translate("Ainda há {n} {n|capítulo|capítulos} para ler neste texto.", { n: unread.length })}</p>`
    : html`<h2>${translate("Você leu todos os capítulos deste texto. 👑")}</h2>`;
  const nextName = next && `${library.bookName(next[0], lang)} ${next[1]}`;
  return html`<div class="bf-notice bf-finished"><span class="big">${book ? "📜" : "🎉"}</span>
      ${book && html`<h2>${translate("Você leu todo o livro: {b}!", { b: library.bookName(chapter[0], lang) })}</h2>`}
      ${plan && html`<h2>${translate("Plano cumprido: {p}!", { p: translate(plan.name) })}</h2>`}
      ${left}
    </div>
    ${
      next &&
      html`<button class="bf-main-button" data-goto="${chapterKey(...next)}"
        >${translate("Continuar lendo")}${colon()}${nextName} →</button>`
    }
    ${plan && html`<button class="bf-plain" data-plans>${translate("Escolher plano")}</button>`}
    <button class="bf-plain" data-close>${translate("Pronto")}</button>`;
}
