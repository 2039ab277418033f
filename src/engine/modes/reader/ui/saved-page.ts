// The person's topics with their verses, the highlighted verses, and the sheets for saving verses and for making and
// deleting topics.
import { html, type Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import { inTopic, isInTopic, removeTopic } from "../rules/notes";
import { FAVOURITES, LONGEST_NAME, type SavedVerse, type Topic } from "../rules/state";
import { cleanVerse, parseRefKey, verseText } from "../rules/verses";
import type { Actions, Desk } from "./desk";
import { lineIcon } from "./icons";
import { backButton, draftSign, plural, verseMarkup } from "./pieces";
import { whatsapp } from "./share";
import "./saved-page.css";

/** Stands in place of a topic's id for the list of highlighted verses. */
const HIGHLIGHTS = "_hl";
const PREVIEW_LENGTH = 70;

export class SavedPage {
  constructor(
    private readonly desk: Desk,
    private readonly loginBox: () => Markup,
    /** Updates the page beneath the sheet after saved verses have changed. */
    private readonly refreshView: () => void,
  ) {}

  readonly actions: Actions = {
    savetopic: (id, chip) => this.toggleTopic(id, chip),
    addtopic: () => {
      const name = this.typedName();
      if (!name) return;
      this.desk.store.addTopic(name, this.sheetKeys);
      this.refreshView();
      this.desk.frame.showSheet(this.saveSheet(this.sheetKeys));
    },
    newtopic: () => this.desk.trail.openSheet({ kind: "newTopic" }),
    addtopic2: () => {
      const name = this.typedName();
      if (!name) return;
      this.desk.store.addTopic(name);
      this.desk.trail.closeSheet();
      this.desk.render();
    },
    topic: (id) => this.desk.trail.open({ kind: "topic", id }),
    deltopic: (id) => this.desk.trail.openSheet({ kind: "deleteTopic", id }),
    deltopicok: (id) => {
      this.desk.store.change((state) => removeTopic(state, id));
      // Two steps back: from the question to the topic, and from the deleted topic to the list.
      this.desk.trail.back(2);
    },
    unsave: (key, button) => {
      this.desk.store.toggleSave([key], button.dataset.from ?? "");
      this.desk.render();
    },
    share: (key) => whatsapp(this.desk, [parseRefKey(key)]),
  };

  drawTopics(top: number): void {
    const { frame, member, store } = this.desk;
    const { hl, saved, topics } = store.state;
    const heading = html`<h1>${translate("Meus tópicos")}</h1>`;
    if (!member) {
      frame.draw("saved", html`${heading}<div class="bf-box">${this.loginBox()}</div>`, top);
      return;
    }
    const marked = Object.keys(hl).length;
    // Right after the sign-in, the cloud's copy is still on its way.
    const isKnown = store.revision >= 0;
    frame.draw(
      "saved",
      html`${heading}
      <div class="bf-tiles bf-folders">
        ${topics.map((topic) => this.folder(topic))}
        <button class="add" data-newtopic><b>＋</b>${translate("Novo tópico")}</button>
      </div>
      ${
        marked > 0 &&
        html`<button class="bf-row bf-box" data-topic="${HIGHLIGHTS}"
          ><span>🖍️ ${translate("Marcados")}</span><b>${marked}</b></button>`
      }
      ${Object.keys(saved).length === 0 && isKnown && nothingSaved()}`,
      top,
    );
  }

  drawTopic(id: string, top: number): void {
    const { frame, store } = this.desk;
    const { hl, saved, topics } = store.state;
    const isHighlights = id === HIGHLIGHTS;
    const topic = topics.find((each) => each.id === id);
    const verses: [string, SavedVerse | undefined][] = isHighlights
      ? Object.keys(hl).map((key) => [key, saved[key]])
      : inTopic(store.state, id);
    const title = isHighlights
      ? `🖍️ ${translate("Marcados")}`
      : topic && `${topic.emoji} ${translate(topic.name)}`;
    frame.draw(
      "topic",
      html`<header class="bf-head">${backButton()}<h1 class="t">${title}</h1>
        ${
          topic &&
          id !== FAVOURITES &&
          html`<button data-deltopic="${id}" aria-label="${translate("Excluir tópico")}">🗑</button>`
        }
      </header>
      ${verses.map(([key, entry]) => this.savedVerse(key, entry, isHighlights ? null : id))}
      ${verses.length === 0 && nothingSaved()}`,
      top,
    );
  }

  saveSheet(keys: readonly string[]): Markup {
    const { lang, library, store } = this.desk;
    const [first, last] = [parseRefKey(keys[0]), parseRefKey(keys.at(-1)!)];
    const held = store.state.saved[keys[0]]?.topics ?? [];
    const chips = store.state.topics.map(
      ({ id, name, emoji }) =>
        html`<button data-savetopic="${id}" aria-pressed="${String(held.includes(id))}"
          class="${held.includes(id) ? "on" : ""}">${emoji} ${translate(name)}</button>`,
    );
    return html`<h2>${translate("Salvar em")} · ${library.refLabel(first, lang, last.v)}</h2>
      <div class="bf-chips">${chips}</div>
      ${topicField("addtopic")}
      <button class="bf-main-button" data-close>${translate("Pronto")}</button>`;
  }

  newTopicSheet(): Markup {
    return html`<h2>${translate("Novo tópico")}</h2>${topicField("addtopic2")}`;
  }

  deleteTopicSheet(id: string): Markup {
    const topic = this.desk.store.state.topics.find((each) => each.id === id);
    return html`<h2>${topic && `${topic.emoji} ${translate(topic.name)}`}</h2>
      <p>${translate("Excluir este tópico? Os versículos que só estão nele saem dos salvos, menos os que têm nota.")}</p>
      <div class="bf-pair">
        <button class="bf-plain" data-close>${translate("Cancelar")}</button>
        <button class="bf-danger" data-deltopicok="${id}">${translate("Excluir")}</button>
      </div>`;
  }

  private get sheetKeys(): readonly string[] {
    const { sheet } = this.desk.trail.place;
    return sheet && "keys" in sheet ? sheet.keys : [];
  }

  /** The name that was typed for a topic. If there is none, the field gets the focus. */
  private typedName(): string {
    const field = this.desk.frame.panel.querySelector<HTMLInputElement>("[data-newtname]");
    const name = field?.value.trim() ?? "";
    if (!name) field?.focus();
    return name;
  }

  /** Puts all verses of the sheet into the topic, or takes all out of it, even if only some were in it. */
  private toggleTopic(id: string, chip: HTMLElement): void {
    const { store } = this.desk;
    const isIn = (key: string) => isInTopic(store.state, key, id);
    const keys = this.sheetKeys;
    const wanted = !isIn(keys[0] ?? "");
    store.toggleSave(
      keys.filter((key) => isIn(key) !== wanted),
      id,
    );
    chip.classList.toggle("on", wanted);
    chip.setAttribute("aria-pressed", String(wanted));
    this.refreshView();
  }

  private folder({ id, name, emoji }: Topic): Markup {
    const { store, text } = this.desk;
    const verses = inTopic(store.state, id);
    const newest = verses[0] && cleanVerse(verseText(text, parseRefKey(verses[0][0])));
    return html`<button data-topic="${id}">
      <b>${emoji} ${translate(name)}</b>
      <span>${verses.length} ${plural(verses.length, "versículo", "versículos")}</span>
      ${newest && html`<p>${newest.slice(0, PREVIEW_LENGTH)}${newest.length > PREVIEW_LENGTH && "…"}</p>`}
    </button>`;
  }

  /** `topic` is the topic whose list this is; null in the list of highlighted verses. */
  private savedVerse(key: string, entry: SavedVerse | undefined, topic: string | null): Markup {
    const { lang, library, store, text } = this.desk;
    const ref = parseRefKey(key);
    const colour = topic === null ? store.state.hl[key] : undefined;
    return html`<article class="bf-box bf-saved" style="${colour ? `border-left:5px solid ${colour}` : ""}">
      <button data-open="${key}">
        <b>${library.refLabel(ref, lang)}</b>
        <span>${verseMarkup(verseText(text, ref))}</span>
        ${entry?.note && html`<q>✍️ ${entry.note}</q>`}
        ${store.drafts.of(key).map((draft) => html`<q>${draftSign()}\n${draft.text}</q>`)}
      </button>
      <div class="bf-saved-acts">
        <button data-note="${key}" aria-label="${translate("Nota")}">✍️</button>
        <button data-share="${key}" aria-label="${translate("Enviar")}">${lineIcon("wa")}</button>
        ${
          topic !== null &&
          html`<button data-unsave="${key}" data-from="${topic}" aria-label="${translate("Tirar do tópico")}">✕</button>`
        }
      </div>
    </article>`;
  }
}

function nothingSaved(): Markup {
  return html`<p class="bf-empty">${translate("Nada salvo ainda. Toque em 🔖 num versículo.")}</p>`;
}

function topicField(action: "addtopic" | "addtopic2"): Markup {
  const add = action === "addtopic" ? html`data-addtopic` : html`data-addtopic2`;
  return html`<div class="bf-field">
    <input data-newtname maxlength="${LONGEST_NAME}" placeholder="${translate("Nome do tópico")}">
    <button ${add} aria-label="${translate("Novo tópico")}">＋</button>
  </div>`;
}
