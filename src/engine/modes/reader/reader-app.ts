// The reader's app, which covers the window. It builds the store, the cloud and the pages, hands them to each other,
// and draws the place where the person is.

// The sheets of the pages must come after this one.
import "./reader.css";
import { html } from "../../core/markup";
import { bindings } from "../../input/bindings";
import { codeOf, isWriting } from "../../input/input";
import { Current } from "../../kit/current";
import type { ComponentOf } from "../../level/components";
import { GAME_CONFIG } from "../../platform/config";
import { getLanguage, onLanguageChange, translate } from "../../texts/translate";
import { freshView } from "../../ui/fresh-view";
import { windowBox } from "../../ui/window-box";
import { CloudSync } from "./cloud/cloud-sync";
import { HttpBackend } from "./cloud/http-backend";
import { localDay } from "./rules/days";
import type { ScriptureText } from "./rules/verses";
import { LIBRARY, loadBibleText, textLanguage } from "./scripture";
import { ReaderStore } from "./store";
import { Account } from "./ui/account";
import { AgendaPage } from "./ui/agenda-page";
import { BooksPage } from "./ui/books-page";
import { ChapterPage } from "./ui/chapter-page";
import type { Actions, Desk, ReaderHost } from "./ui/desk";
import { FeedPage } from "./ui/feed-page";
import { finishedSheet } from "./ui/finished";
import { Frame, wayTo } from "./ui/frame";
import { MePage } from "./ui/me-page";
import { NoteSheet } from "./ui/note-sheet";
import type { Place, Sheet } from "./ui/places";
import { SavedPage } from "./ui/saved-page";
import { Trail } from "./ui/trail";

/** The open reader. The language service never forgets a listener, so it gets a single one that asks here. */
let openReader: ReaderApp | null = null;
onLanguageChange(() => openReader?.setTextLang());

/** This part of the page's address names the account, so that two people can be tried on one machine. */
const ACCOUNT_SWITCH = "conta";

/** A finger that moves less than these pixels may still tap. The tap would meet the page beneath a sheet that has closed. */
const TAP_SLIP = 16;

/** The scroll position is stored when nothing has scrolled for this time. */
const SCROLL_REST_MS = 250;

function connect(): HttpBackend | null {
  const address = GAME_CONFIG.firebase?.address;
  const who = new URLSearchParams(location.search).get(ACCOUNT_SWITCH);
  return address ? new HttpBackend(address, who) : null;
}

export class ReaderApp implements Desk {
  readonly library = LIBRARY;
  readonly store: ReaderStore;
  readonly cloud: CloudSync;
  readonly frame: Frame;
  readonly trail: Trail;
  text: ScriptureText = [];
  lang = "pt";

  private readonly account: Account;
  private readonly feed: FeedPage;
  private readonly books: BooksPage;
  private readonly chapter: ChapterPage;
  private readonly saved: SavedPage;
  private readonly note: NoteSheet;
  private readonly agenda: AgendaPage;
  private readonly me: MePage;
  private readonly actions: [name: string, act: Actions[string]][];

  private readonly gone = new AbortController();
  private readonly loading = new Current();
  private textState: "loading" | "ready" | "missing" = "loading";
  /** Tab and views that are drawn, as text. */
  private shown = "";
  private shownState: unknown;
  private shownDay = 0;
  /** What a guest wanted to do when the app asked her to sign in. */
  private afterLogin: (() => void) | null = null;
  private scrollTimer: ReturnType<typeof setTimeout> | undefined;
  inGame = false;
  /** The keyboard steers the reader: play has begun, and no menu of the host is open. */
  hasKeys = false;

  constructor(
    readonly settings: ComponentOf<"bible">,
    readonly host: ReaderHost,
  ) {
    const { signal } = this.gone;
    this.store = new ReaderStore(settings.dailyGoal);
    this.cloud = new CloudSync(connect(), this.store);
    this.frame = new Frame(host.uiEl);
    this.trail = new Trail(
      (place, top) => this.show(place, top),
      () => this.frame.scroller.scrollTop,
      signal,
    );
    this.account = new Account(this);
    this.feed = new FeedPage(this);
    this.books = new BooksPage(this);
    this.chapter = new ChapterPage(this, this.account.pushScore);
    this.saved = new SavedPage(
      this,
      () => this.account.loginBox(),
      () => this.refresh(),
    );
    this.note = new NoteSheet(this, () => {
      this.refresh();
      this.chapter.clearSelection();
    });
    this.agenda = new AgendaPage(this);
    this.me = new MePage(this, this.account);
    const { account, agenda, books, chapter, feed, me, note, saved } = this;
    const pages = [feed, books, chapter, saved, note, agenda, me, account];
    this.actions = Object.entries(Object.assign({}, this.ownActions, ...pages.map(({ actions }) => actions)));

    this.listen(signal);
    this.frame.applyTheme(this.store.state);
    this.cloud.start();
    openReader = this;
    this.setTextLang();
    host.banner(true);
  }

  dispose(): void {
    if (openReader === this) openReader = null;
    this.gone.abort();
    this.loading.renew();
    this.cloud.dispose();
    this.frame.dispose();
    this.host.banner(false);
  }

  get member(): boolean {
    return this.cloud.user !== null;
  }

  readonly needLogin = (then: () => void): boolean => {
    if (this.member) return false;
    this.trail.openSheet({ kind: "login" });
    this.afterLogin = then;
    return true;
  };

  readonly later = (ms: number, act: () => void): void => {
    setTimeout(() => {
      if (!this.gone.signal.aborted) act();
    }, ms);
  };

  /** Loads the text of the language that is wanted. When the language changes again meanwhile, only the last one
   * counts. */
  setTextLang(): void {
    const lang = textLanguage(this.settings.lang || getLanguage());
    this.loading.renew();
    if (this.textState !== "ready") {
      this.textState = "loading";
      this.render();
    }
    const text = loadBibleText(lang).catch((error: unknown) => {
      console.warn("[bible] texto", error);
      return undefined;
    });
    this.loading.wait(text, (loaded) => {
      this.textState = loaded ? "ready" : "missing";
      this.text = loaded ?? [];
      this.lang = lang;
      this.feed.clear();
      this.render();
      this.drawSheet(this.trail.place.sheet);
    });
  }

  /** The button that was pressed last stays chosen, so that keys and gamepad can press it again. */
  readonly render = (): void => {
    const { main, scroller } = this.frame;
    const pressed = wayTo(main.querySelector("button:focus"));
    this.draw(this.shown ? scroller.scrollTop : this.trail.top, false);
    this.frame.focusAgain(pressed);
  };

  private listen(signal: AbortSignal): void {
    const { cloud, frame, store } = this;
    frame.el.addEventListener("click", (event) => this.click(event.target as Element));
    // A finger that pulls the sheet's handle down holds it until it leaves the screen. A tap closes the sheet by its
    // click, which would otherwise meet the page beneath.
    frame.panel.addEventListener("pointerup", ({ clientY, target }) => {
      const handle = target as Element;
      if (handle.matches(".bf-grab") && clientY > windowBox(handle).bottom + TAP_SLIP)
        this.trail.closeSheet();
    });
    frame.el.addEventListener("input", (event) => {
      this.me.typed(event.target as HTMLElement);
      this.note.typed(event.target as HTMLElement);
    });
    frame.el.addEventListener("change", (event) => this.me.chosen(event.target as HTMLElement));
    window.addEventListener("keydown", (event) => this.key(event), { capture: true, signal });
    store.onChange(({ unsent }) => {
      this.shownState = store.state;
      cloud.saveState();
      if (unsent && this.member) void this.tellIfLost();
    });
    cloud.onUser(() => this.account.forgetRank());
    cloud.onUser((user) => {
      if (user) this.account.pushScore();
      this.meetChanges();
      // Sheets in which the person writes belong to her account. After she has signed out they ask to sign in, and
      // after the next sign-in they show her text again.
      if (this.textState === "ready" && this.trail.place.sheet) this.drawSheet(this.trail.place.sheet);
    });
    cloud.onCopy(() => {
      this.account.pushScore();
      this.meetChanges();
      this.showNewTopics();
    });
    window.addEventListener("storage", () => this.meetWindows(), { signal });
    window.addEventListener("focus", () => this.comeBack(), { signal });
    const turn = () => (document.hidden ? this.lookAway() : this.comeBack());
    document.addEventListener("visibilitychange", turn, { signal });
    window.addEventListener("pagehide", () => this.chapter.keepVerse(), { signal });
    frame.el.addEventListener("scroll", () => this.scrolled(), { capture: true, passive: true });
  }

  /** Shows a message when neither this device nor the cloud could store what the person has just changed. */
  private async tellIfLost(): Promise<void> {
    if (this.store.kept) return;
    await this.cloud.trySending();
    if (!this.gone.signal.aborted && this.store.unsent) {
      this.frame.toast(translate("Sem espaço no aparelho e sem internet: isto não foi guardado."));
    }
  }

  /** Another window may have changed the stored record, or signed somebody in or out. */
  private meetWindows(): void {
    this.cloud.checkUser();
    if (this.shownState !== this.store.state) this.meetChanges();
  }

  /** A phone may close a hidden page at any time, so everything is stored and sent before. */
  private lookAway(): void {
    this.chapter.keepVerse();
    void this.cloud.flush();
  }

  /** Stores the scroll position for a reload. This can't wait until the page closes, since browsers then accept no
   * change of the history. */
  private scrolled(): void {
    clearTimeout(this.scrollTimer);
    this.scrollTimer = setTimeout(() => {
      if (!this.gone.signal.aborted && this.shown) this.trail.keepTop();
    }, SCROLL_REST_MS);
  }

  /** While the person was away, other devices may have written, and a new day may have begun. */
  private comeBack(): void {
    this.meetDay();
    this.account.forgetRank();
    this.meetWindows();
    this.cloud.meet();
  }

  /** A new day has its own verse, goal and plan. */
  private meetDay(): void {
    if (!this.shown || this.shownDay === localDay(new Date())) return;
    if (this.trail.place.tab === "feed" && !this.trail.view) this.draw(0, true);
    else this.refresh();
  }

  /** Draws what another window or device has changed. */
  private meetChanges(): void {
    this.shownState = this.store.state;
    this.frame.applyTheme(this.store.state);
    this.refresh();
  }

  /** When somebody signs in to save a verse, her topics arrive a moment after the sheet. A name that she is typing
   * there stays. */
  private showNewTopics(): void {
    const { sheet } = this.trail.place;
    const isTyping = this.frame.panel.querySelector("input")?.value;
    if (sheet?.kind === "save" && !isTyping) this.drawSheet(sheet);
  }

  /** Brings the drawn page up to date. The feed keeps its cards and a chapter its scroll position: only their icons
   * change. */
  private refresh(): void {
    const { place, view } = this.trail;
    if (this.textState !== "ready") return;
    if (view?.kind === "chapter") this.chapter.refresh();
    else if (!view && place.tab === "feed") this.feed.refresh();
    else if (!this.frame.main.contains(document.activeElement?.closest("input, select") ?? null))
      this.render();
  }

  private readonly ownActions: Actions = {
    tab: (tab) => this.trail.goTab(tab as Place["tab"]),
    back: () => this.trail.back(),
    retry: () => this.setTextLang(),
    close: () => this.trail.closeSheet(),
  };

  private click(target: Element): void {
    const element = target.closest<HTMLElement>("button, [data-v], a, select, input, textarea");
    if (!element) {
      if (target.matches(".bf-shade, .bf-grab")) this.trail.closeSheet();
      return;
    }
    const found = this.actions.find(([name]) => element.dataset[name] !== undefined);
    if (!found) return;
    const [name, act] = found;
    act(element.dataset[name] ?? "", element);
  }

  /** True when the back button has a step to undo inside the reader. */
  get canGoBack(): boolean {
    return this.trail.canGoBack;
  }

  /** Undoes the last step. On the first page the host's pause screen opens, which leads out of the reader. */
  leave(): void {
    if (this.canGoBack) this.trail.back();
    else if (this.inGame) this.host.pause();
  }

  private key(event: KeyboardEvent): void {
    if (!this.hasKeys) return;
    // Otherwise the host would use the keys that scroll the page.
    event.stopPropagation();
    const target = event.target as Element;
    // With Ctrl or Cmd a letter is the browser's, and a list is searched by typing.
    const isBrowsers = event.key.length === 1 && (event.ctrlKey || event.metaKey);
    const isOurs = !isBrowsers && !target.matches("select");
    const leads = event.key === "Escape" || (isOurs && bindings.keys.pause.includes(codeOf(event)));
    if (leads && !event.repeat && !target.matches("input, textarea")) this.leave();
    if (event.key === "Enter" && !isWriting(event) && target.matches("[data-newtname]"))
      (target.nextElementSibling as HTMLElement).click();
    const isPress = event.key === "Enter" || event.key === " ";
    if (isPress && target instanceof HTMLElement && target.matches("[data-v]")) {
      event.preventDefault();
      target.click();
    }
  }

  /** Draws a place. The page beneath a sheet isn't drawn again when the sheet opens or closes. */
  private show(place: Place, top: number): void {
    if (this.textState === "missing") this.setTextLang();
    const isSheet = place.sheet !== null || !this.frame.sheetHidden;
    if (!isSheet || this.shown !== viewKey(place)) this.draw(top, true);
    // Somebody may have left an unfinished note on the sheet, and the page shows a label for it.
    else if (!place.sheet) this.refresh();
    this.drawSheet(place.sheet);
  }

  private draw(top: number, hasCome: boolean): void {
    const { frame, trail } = this;
    const { place, view } = trail;
    if (hasCome) freshView();
    frame.drawTabs(place.tab);
    if (this.textState !== "ready") {
      this.drawWaiting();
      return;
    }
    if (view?.kind !== "chapter") this.chapter.keepVerse();
    this.shown = viewKey(place);
    this.shownDay = localDay(new Date());
    this.shownState = this.store.state;
    if (view?.kind === "chapter") this.chapter.draw(view, top, hasCome);
    else if (view?.kind === "chapters") this.books.drawChapters(view.b, top);
    else if (view?.kind === "topic") this.saved.drawTopic(view.id, top);
    else if (place.tab === "feed") this.feed.draw(top);
    else if (place.tab === "read") this.books.drawBooks(top);
    else if (place.tab === "saved") this.saved.drawTopics(top);
    else if (place.tab === "agenda") this.agenda.draw(top);
    else this.me.draw(top);
  }

  private drawWaiting(): void {
    const content =
      this.textState === "loading"
        ? html`<div class="bf-spin"></div><p>${translate("Carregando a Bíblia…")}</p>`
        : html`<span class="big">⚠️</span><p>${translate("O texto não pôde ser carregado.")}</p>
          <button class="bf-main-button" data-retry>${translate("Tentar de novo")}</button>
          <div class="bf-box">${this.me.languageRow()}</div>`;
    this.frame.draw("waiting", html`<div class="bf-waiting">${content}</div>`, 0);
  }

  private drawSheet(sheet: Sheet | null): void {
    const { account, agenda, frame, trail } = this;
    if (!sheet) {
      frame.showSheet(null);
      const { afterLogin } = this;
      this.afterLogin = null;
      if (this.member) afterLogin?.();
      return;
    }
    switch (sheet.kind) {
      case "plans":
        frame.showSheet(agenda.plansSheet());
        break;
      case "login":
        // The browser's forward button can lead back to this sheet after the person has signed in.
        if (this.member) trail.closeSheet();
        else frame.showSheet(account.loginSheet());
        break;
      default:
        if (this.member) frame.showSheet(this.memberSheet(sheet));
        else frame.showSheet(account.loginSheet());
    }
  }

  private memberSheet(sheet: Exclude<Sheet, { kind: "login" | "plans" }>) {
    if (sheet.kind === "finished") return finishedSheet(this, [sheet.b, sheet.c]);
    if (sheet.kind === "save") return this.saved.saveSheet(sheet.keys);
    if (sheet.kind === "note") return this.note.noteSheet(sheet.keys[0]);
    if (sheet.kind === "deleteTopic") return this.saved.deleteTopicSheet(sheet.id);
    return sheet.kind === "newTopic" ? this.saved.newTopicSheet() : this.account.deleteSheet();
  }
}

function viewKey({ tab, sub }: Place): string {
  return JSON.stringify([tab, sub]);
}
