// The feed: one verse fills the screen, and the next one comes with a swipe.
import { html, type Markup } from "../../../core/markup";
import { getLocale, translate } from "../../../texts/translate";
import { freshView } from "../../../ui/fresh-view";
import { localDay } from "../rules/days";
import { topicRefs } from "../rules/library";
import { isInTopic } from "../rules/notes";
import { FAVOURITES } from "../rules/state";
import { cardGradient, cleanVerse, parseRefKey, refKey, type VerseRef, verseText } from "../rules/verses";
import { dayName } from "./dates";
import type { Actions, Desk } from "./desk";
import { pixelIcon } from "./pixel-icons";
import { whatsapp } from "./share";
import "./feed-page.css";
import "./verse-scroll.css";

type FeedMode = "you" | "day" | "topics";

interface FeedCard {
  readonly ref: VerseRef;
  /** The day whose verse this is. Other verses have none. */
  readonly day?: number;
}

const DAYS = 7;
const FIRST_PICKS = 9;
const MORE_PICKS = 8;
/** New cards are added when this number of cards is left. */
const AHEAD = 3;
/** A mouse wheel turns by at least this number of pixels a notch, a touchpad by fewer. */
const WHEEL_NOTCH = 80;

/** The longer the passage, the smaller its letters. */
function sizeClass(length: number): string {
  if (length < 70) return "xl";
  if (length < 130) return "l";
  return length < 200 ? "m" : "s";
}

function shuffled<T>(list: readonly T[]): T[] {
  const mixed = [...list];
  for (let i = mixed.length - 1; i > 0; i--) {
    const j = Math.floor(Math.random() * (i + 1));
    [mixed[i], mixed[j]] = [mixed[j], mixed[i]];
  }
  return mixed;
}

export class FeedPage {
  private mode: FeedMode = "you";
  private topic: string;
  private cards: FeedCard[] = [];
  /** The day on which the cards were picked. The next day begins with a new verse. */
  private day = 0;
  /** The number of the last card that was seen, and of the card at which the last ad was shown. */
  private seen = 0;
  private adAt = 0;

  constructor(private readonly desk: Desk) {
    this.topic = desk.library.topics[0]?.id ?? "";
  }

  readonly actions: Actions = {
    feed: (mode) => this.restart(mode as FeedMode, this.topic),
    ftopic: (topic) => this.restart(this.mode, topic),
    act: (act, button) => {
      const card = button.closest<HTMLElement>("[data-ref]");
      if (card?.dataset.ref) this.act(act, card.dataset.ref, card);
    },
  };

  /** Removes all cards. The next drawing picks new ones. */
  clear(): void {
    this.cards = [];
  }

  draw(top = 0): void {
    const { frame, library } = this.desk;
    const isOld = this.cards.length > 0 && this.day !== localDay(new Date());
    if (isOld) this.clear();
    if (this.cards.length === 0) this.cards = this.readable(this.firstCards());
    const modes: [FeedMode, string][] = [
      ["you", translate("Pra você")],
      ["day", translate("Do dia")],
      ["topics", translate("Tópicos")],
    ];
    const pressed = (on: boolean) => (on ? "on" : "");
    const chips = library.topics.map(
      ({ id, name, emoji }) =>
        html`<button data-ftopic="${id}" class="${pressed(id === this.topic)}">${emoji} ${translate(name)}</button>`,
    );
    frame.draw(
      "feed",
      html`<div class="bf-modes">${modes.map(
        ([mode, label]) =>
          html`<button data-feed="${mode}" class="${pressed(mode === this.mode)}">${label}</button>`,
      )}</div>
      ${this.mode === "topics" && html`<div class="bf-ftopics">${chips}</div>`}
      <div class="bf-cards" tabindex="-1">${this.cards.map((card, i) => this.card(card, i))}</div>
      <div class="bf-pill">${this.pill()}</div>`,
      isOld ? 0 : top,
    );
    const { scroller } = frame;
    scroller.addEventListener("scroll", () => this.scrolled(scroller), { passive: true });
    scroller.addEventListener("wheel", (event) => turnByWheel(event, scroller), { passive: false });
    frame.main.querySelector(".bf-ftopics .on")?.scrollIntoView({ inline: "center", block: "nearest" });
  }

  private pill(): Markup {
    const { store } = this.desk;
    return html`${pixelIcon("🔥")} ${store.streak} · ${translate("Hoje")} ${store.today}/${store.goal}`;
  }

  private restart(mode: FeedMode, topic: string): void {
    this.mode = mode;
    this.topic = topic;
    this.clear();
    // The row of topics scrolls, so another topic lies under the finger. It must not take the same press.
    freshView();
    this.draw();
  }

  private firstCards(): FeedCard[] {
    const { library } = this.desk;
    const today = localDay(new Date());
    this.day = today;
    const ofDay = (day: number) => ({ ref: library.verseOfDay(day), day });
    if (this.mode === "day") return Array.from({ length: DAYS }, (_, ago) => ofDay(today - ago));
    if (this.mode === "topics") return this.topicCards();
    return [ofDay(today), ...this.picks(FIRST_PICKS)];
  }

  private moreCards(): FeedCard[] {
    if (this.mode === "day") return [];
    return this.mode === "topics" ? this.topicCards() : this.picks(MORE_PICKS);
  }

  private topicCards(): FeedCard[] {
    const { topics } = this.desk.library;
    const topic = topics.find(({ id }) => id === this.topic) ?? topics[0];
    return topic ? shuffled(topicRefs(topic)).map((ref) => ({ ref })) : [];
  }

  private picks(count: number): FeedCard[] {
    const { library, text } = this.desk;
    return Array.from({ length: count }, () => ({ ref: library.randomFeedVerse(text, Math.random) }));
  }

  /** Leaves out verses that the text lacks. */
  private readable(cards: readonly FeedCard[]): FeedCard[] {
    return cards.filter(({ ref }) => verseText(this.desk.text, ref) !== "");
  }

  /** The verses on a card: the one that was picked, and those before it that begin its sentence. */
  private passage(ref: VerseRef): VerseRef[] {
    const first = this.desk.library.sentenceStart(ref);
    return Array.from({ length: ref.v - first + 1 }, (_, i) => ({ ...ref, v: first + i }));
  }

  private card({ ref, day }: FeedCard, index: number): Markup {
    const { lang, library, text } = this.desk;
    const refs = this.passage(ref);
    const passage = refs.map((each) => cleanVerse(verseText(text, each))).join(" ");
    const topic = library.topicOfVerse(ref);
    return html`<section class="bf-card" data-ref="${refKey(ref)}" style="background:${cardGradient(ref)}">
      <div class="bf-verse">
        ${day !== undefined && html`<small>${dayLabel(day)}</small>`}
        <p class="${sizeClass(passage.length)}">${passage}</p>
        <b>${library.refLabel(refs[0], lang, ref.v)}</b>
        ${topic && html`<em>#${translate(topic.name).toLowerCase()}</em>`}
      </div>
      <div class="bf-acts">${this.cardActions(ref)}</div>
      ${index === 0 && html`<div class="bf-hint">⌃ ${translate("deslize para o próximo")}</div>`}
    </section>`;
  }

  private cardActions(ref: VerseRef): Markup {
    const { state } = this.desk.store;
    const key = refKey(ref);
    const isFavourite = isInTopic(state, key, FAVOURITES);
    const button = (act: string, sign: Markup, label: string, on = false) =>
      html`<button data-act="${act}" class="${on ? "on" : ""}"><span>${sign}</span>${label}</button>`;
    return html`${[
      button(
        "fav",
        pixelIcon(isFavourite ? "💛" : "♡"),
        translate(isFavourite ? "Salvo" : "Salvar"),
        isFavourite,
      ),
      button("save", pixelIcon("🔖"), translate("Tópicos"), state.saved[key] !== undefined),
      button("ctx", pixelIcon("📖"), translate("Contexto")),
      button("wa", pixelIcon("💬"), translate("Enviar")),
    ]}`;
  }

  private act(act: string, key: string, card: HTMLElement): void {
    const { desk } = this;
    const ref = parseRefKey(key);
    if (act === "wa") whatsapp(desk, this.passage(ref));
    else if (act === "ctx") {
      desk.trail.open({ kind: "chapter", b: ref.b, c: ref.c, v: desk.library.sentenceStart(ref) });
    } else if (act === "save") {
      // A guest sees the sign-in first, and this sheet after it.
      desk.trail.openSheet({ kind: "save", keys: [key] });
    } else this.toggleFavourite(key, card);
  }

  private toggleFavourite(key: string, card: HTMLElement): void {
    const { desk } = this;
    const toggle = () => {
      desk.store.toggleSave([key], FAVOURITES);
      this.refreshCard(card);
    };
    // After the sign-in, the person's own record may already have this verse.
    const save = () => {
      if (!isInTopic(desk.store.state, key, FAVOURITES)) toggle();
    };
    if (!desk.needLogin(save)) toggle();
  }

  /** Updates the buttons and figures, and keeps the cards. */
  refresh(): void {
    for (const card of this.desk.frame.main.querySelectorAll<HTMLElement>(".bf-card")) this.refreshCard(card);
    const pill = this.desk.frame.main.querySelector(".bf-pill");
    if (pill) pill.innerHTML = this.pill().text;
  }

  private refreshCard(card: HTMLElement): void {
    const buttons = card.querySelector(".bf-acts");
    if (!buttons) return;
    const pressed = buttons.querySelector<HTMLElement>(":focus-visible")?.dataset.act;
    buttons.innerHTML = this.cardActions(parseRefKey(card.dataset.ref ?? "")).text;
    // Whoever steers by keys goes on from the same button.
    if (pressed)
      buttons.querySelector<HTMLElement>(`[data-act="${pressed}"]`)?.focus({ preventScroll: true });
  }

  private scrolled(scroller: HTMLElement): void {
    const index = Math.round(scroller.scrollTop / Math.max(1, scroller.clientHeight));
    if (index > this.seen) {
      this.seen = index;
      this.countForAd();
    }
    if (index < this.cards.length - AHEAD) return;
    const more = this.readable(this.moreCards());
    const markup = more.map((card, i) => this.card(card, this.cards.length + i).text);
    this.cards.push(...more);
    scroller.insertAdjacentHTML("beforeend", markup.join(""));
  }

  private countForAd(): void {
    const { host, settings } = this.desk;
    if (settings.feedAdEvery === 0 || this.seen - this.adAt < settings.feedAdEvery) return;
    this.adAt = this.seen;
    host.adBreak();
  }
}

/** Turns the feed by one card for a notch of the mouse wheel. The browser would scroll less than half a card and then
 * go back. */
function turnByWheel(event: WheelEvent, scroller: HTMLElement): void {
  const { cancelable, ctrlKey, deltaMode, deltaY } = event;
  const isNotch = deltaMode !== WheelEvent.DOM_DELTA_PIXEL || Math.abs(deltaY) >= WHEEL_NOTCH;
  if (!isNotch || !cancelable || ctrlKey || canScroll(event.target, deltaY)) return;
  event.preventDefault();
  const { clientHeight, scrollTop } = scroller;
  const card = Math.round(scrollTop / Math.max(1, clientHeight)) + Math.sign(deltaY);
  const calm = window.matchMedia("(prefers-reduced-motion: reduce)").matches;
  scroller.scrollTo({ top: card * clientHeight, behavior: calm ? "instant" : "smooth" });
}

/** Whether a passage that is too long for its scroll goes on in this direction. */
function canScroll(target: EventTarget | null, deltaY: number): boolean {
  const passage = target instanceof Element && target.closest(".bf-verse p");
  if (!passage) return false;
  const { clientHeight, scrollHeight, scrollTop } = passage;
  return (deltaY < 0 ? scrollTop : scrollHeight - clientHeight - scrollTop) > 1;
}

function dayLabel(day: number): string {
  return day === localDay(new Date()) ? translate("Palavra do dia") : dayName(day, getLocale());
}
