// The sheet on which a note is written. Its text is a draft until the person saves or cancels it.
import { html, type Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import type { Draft } from "../note-drafts";
import { parseRefKey, verseText } from "../rules/verses";
import type { Actions, Desk } from "./desk";
import { verseMarkup } from "./pieces";

export class NoteSheet {
  /** The note as it was typed last. */
  private inHand: Draft = { text: "", before: "" };
  /** Whether the person has been told that the device has no room for the draft. */
  private warned = false;

  constructor(
    private readonly desk: Desk,
    /** Updates the page beneath the sheet after the note was saved or cancelled. */
    private readonly refreshView: () => void,
  ) {}

  readonly actions: Actions = {
    note: (key) => this.desk.trail.openSheet({ kind: "note", keys: [key] }),
    savenote: () => {
      if (this.key) this.desk.store.finishNote(this.key, this.inHand);
      this.leave();
    },
    dropnote: () => {
      if (this.key) this.desk.store.drafts.drop(this.key, this.inHand.text);
      this.leave();
    },
  };

  /** Called when the person types into any field. */
  typed(field: HTMLElement): void {
    const { key } = this;
    const { drafts } = this.desk.store;
    if (!key || !(field instanceof HTMLTextAreaElement)) return;
    const { text: last, before } = this.inHand;
    this.inHand = { text: field.value, before };
    if (field.value === before) drafts.drop(key, last);
    else drafts.keep(key, this.inHand, last);
    if (drafts.kept) this.warned = false;
    else if (!this.warned) {
      this.warned = true;
      this.desk.frame.toast(translate("Sem espaço no aparelho: o rascunho some se a página fechar."));
    }
  }

  noteSheet(key: string): Markup {
    const { lang, library, store, text } = this.desk;
    const ref = parseRefKey(key);
    this.inHand = store.openNote(key);
    return html`<h2>✍️ ${library.refLabel(ref, lang)}</h2>
      <p class="bf-quote">${verseMarkup(verseText(text, ref))}</p>
      <textarea rows="4" data-notetext placeholder="${translate("Escreva uma nota…")}"
        >${this.inHand.text}</textarea>
      <div class="bf-pair">
        <button class="bf-plain" data-dropnote>${translate("Cancelar")}</button>
        <button class="bf-main-button" data-savenote>${translate("Pronto")}</button>
      </div>`;
  }

  /** The verse whose note is open. */
  private get key(): string | null {
    const { sheet } = this.desk.trail.place;
    return sheet?.kind === "note" ? sheet.keys[0] : null;
  }

  private leave(): void {
    this.desk.trail.closeSheet();
    this.refreshView();
  }
}
