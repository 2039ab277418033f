// A mode's own settings page, which replaces the built-in screen: the mode's choices, volumes, the key table, records
// and three buttons. Pointer, keys and gamepad can use it.
import { LEFT, RIGHT } from "../core/signs";
import "./settings-page.css";
import { html, type Markup, raw } from "../core/markup";
import { clamp } from "../core/maths";
import { roundTenth } from "../core/round";
import { type Action, type RebindDevice, resetBindings } from "../input/bindings";
import { codeOf, isWriting } from "../input/input";
import { colon, translate } from "../texts/translate";
import { answersKeys, redrawView } from "../ui/fresh-view";
import { KeyCapture } from "../ui/key-capture";
import { actionLabel, boundKeys, hasBindings, listedActions, padName, savedDate } from "../ui/key-table";
import { artUrl, makeDiv, picture } from "../ui/pieces";
import type { SettingsPage } from "../ui/settings-hook";
import { storageWords } from "../ui/storage-words";
import { WORDS } from "./board/board-texts";
import { icon } from "./cards/pieces";

type Options = Parameters<SettingsPage["open"]>[0];
type Directions = Parameters<SettingsPage["nav"]>[0];

/** A setting that the mode adds. Labels and hints are source texts. */
export type SettingsItem =
  | {
      readonly kind: "name";
      readonly label: string;
      readonly hint: string;
      get(): string;
      set(text: string): void;
    }
  | {
      readonly kind: "choice";
      readonly label: string;
      readonly choices: readonly (readonly [value: string | boolean, label: string])[];
      get(): string | boolean;
      set(value: string | boolean): void;
    };

export interface SettingsRecord {
  readonly value: string;
  readonly icon: string;
  /** The label as it is shown, already translated. */
  readonly label: string;
}

const YES_NO = [
  [true, WORDS.yes],
  [false, WORDS.no],
] as const;

/** A setting that is on or off. */
export function switchItem(label: string, get: () => boolean, set: (on: boolean) => void): SettingsItem {
  return { kind: "choice", label, choices: YES_NO, get, set: (value) => set(value === true) };
}

type Volume = "music" | "fx";
type Button = "back" | "restore" | "reset";
type Row =
  | SettingsItem
  | { readonly kind: "volume"; readonly channel: Volume; readonly label: string }
  | { readonly kind: "bind"; readonly action: Action }
  | { readonly kind: "button"; readonly id: Button };

const VOLUMES: readonly Row[] = [
  { kind: "volume", channel: "music", label: WORDS.music },
  { kind: "volume", channel: "fx", label: WORDS.effects },
];
const LONGEST_NAME = 16;
const DEVICES = ["keys", "pad"] as const;

const MOVES: Readonly<Record<string, "up" | "down" | "left" | "right">> = {
  ArrowUp: "up",
  KeyW: "up",
  ArrowDown: "down",
  KeyS: "down",
  ArrowLeft: "left",
  KeyA: "left",
  ArrowRight: "right",
  KeyD: "right",
};

/** `records` gets the element with the unlocked achievements and puts it where the mode wants it. `art` is the picture
 * beside the title. */
export function makeSettingsPage(
  classes: string,
  items: () => readonly SettingsItem[],
  records: (achievements: SettingsRecord) => readonly SettingsRecord[],
  art = "",
): SettingsPage {
  return new ModeSettingsPage(classes, items, records, art);
}

class ModeSettingsPage implements SettingsPage {
  private el: HTMLElement | null = null;
  private options!: Options;
  private rows: readonly Row[] = [];
  private cursor = 0;
  /** Whether the page shows the key table. It stays as long as the page is open, though the player may touch the screen
   * meanwhile. */
  private binds = false;
  /** The selected column of the key table. */
  private column: RebindDevice = "keys";
  private readonly capture = new KeyCapture({
    changed: () => this.render(),
    toast: (text) => this.options.toast(text),
    bound: () => this.options.sound("ui_select"),
  });
  /** Whether "Erase" was pressed once, so that the next press erases. */
  private armed = false;
  private readonly soundSwitch = switchItem(
    "Som",
    () => !this.options.muted(),
    (on) => this.options.setMuted(!on),
  );
  private readonly onKey = (event: KeyboardEvent) => this.keydown(event);

  constructor(
    private readonly classes: string,
    private readonly items: () => readonly SettingsItem[],
    private readonly records: (achievements: SettingsRecord) => readonly SettingsRecord[],
    private readonly art: string,
  ) {}

  get isOpen(): boolean {
    return this.el !== null;
  }

  open(options: Options): void {
    this.el?.remove();
    this.capture.end();
    this.options = options;
    this.cursor = 0;
    this.column = "keys";
    this.armed = false;
    this.binds = hasBindings();
    this.listRows();
    const el = makeDiv(`bg-settings k-card ${this.classes} ${options.from === "pause" ? "from-pause" : ""}`);
    const ground = artUrl("fundo_config") || artUrl("fundo_menu");
    if (ground) el.style.backgroundImage = `url(${ground})`;
    el.setAttribute("role", "dialog");
    el.addEventListener("click", (event) => this.click(event));
    el.addEventListener("pointermove", (event) => this.point(event));
    el.addEventListener("focusin", (event) => this.point(event));
    el.addEventListener("input", (event) => this.typed(event.target as HTMLInputElement));
    window.addEventListener("keydown", this.onKey, { capture: true });
    document.body.append(el);
    this.el = el;
    this.render();
    // From here, Tab goes on to what the page holds.
    el.tabIndex = -1;
    el.focus();
  }

  nav({ up, down, left, right, ok, back }: Directions, padCode: string): void {
    if (this.capture.current) this.capture.padPressed(padCode);
    else if (up) this.move(-1);
    else if (down) this.move(1);
    else if (left) this.change(-1);
    else if (right) this.change(1);
    else if (ok) this.activate("pad");
    else if (back) this.close();
  }

  close(): void {
    if (!this.el) return;
    window.removeEventListener("keydown", this.onKey, { capture: true });
    this.capture.end();
    this.el.remove();
    this.el = null;
    this.options.back();
    // On a card that comes back, the button that has led here is still selected. Menus select one by themselves.
    if (document.hasFocus() && document.activeElement === document.body)
      document.querySelector<HTMLElement>(".k-card:not(.hidden) .sel")?.focus({ preventScroll: true });
  }

  private listRows(): void {
    const { binds } = this;
    const actions = binds ? listedActions() : [];
    const restore: Button[] = binds ? ["restore"] : [];
    // After the first press, the button that erases changes places with the one that leaves, so that a quick second
    // press does no harm.
    const buttons: Button[] = this.armed ? ["reset", ...restore, "back"] : ["back", ...restore, "reset"];
    this.rows = [
      ...this.items(),
      this.soundSwitch,
      ...VOLUMES,
      ...actions.map((action): Row => ({ kind: "bind", action })),
      ...buttons.map((id): Row => ({ kind: "button", id })),
    ];
  }

  // What happens when a row is changed or pressed.

  private get row(): Row {
    return this.rows[this.cursor];
  }

  private move(step: number): void {
    // Buttons side by side form one row, along which left and right move.
    const from = this.buttonTop(this.cursor);
    do this.cursor = (this.cursor + step + this.rows.length) % this.rows.length;
    while (from !== undefined && from === this.buttonTop(this.cursor));
    this.options.sound("ui_move");
    this.render();
    this.rowEl(this.cursor)?.scrollIntoView({ block: "nearest" });
  }

  private buttonTop(index: number): number | undefined {
    return this.rows[index].kind === "button" ? this.rowEl(index)?.offsetTop : undefined;
  }

  private change(step: 1 | -1): void {
    const { row } = this;
    switch (row.kind) {
      case "name":
        return;
      case "choice": {
        const { choices } = row;
        const now = choices.findIndex(([value]) => value === row.get());
        row.set(choices[(now + step + choices.length) % choices.length][0]);
        break;
      }
      case "volume":
        this.changeVolume(row.channel, step);
        break;
      case "bind":
        this.column = step > 0 ? "pad" : "keys";
        break;
      case "button": {
        const first = this.rows.findIndex(({ kind }) => kind === "button");
        this.cursor = clamp(this.cursor + step, first, this.rows.length - 1);
      }
    }
    this.options.sound("ui_move");
    this.render();
  }

  private changeVolume(channel: Volume, step: number): void {
    const { volume, sound } = this.options;
    volume.set({ [channel]: clamp(roundTenth(volume.get()[channel] + step / 10), 0, 1) });
    if (channel === "fx") sound("ui_select");
  }

  private activate(device?: RebindDevice): void {
    const { row } = this;
    if (row.kind === "name") {
      this.rowEl(this.cursor)?.querySelector("input")?.focus();
    } else if (row.kind === "bind") {
      this.options.sound("ui_select");
      this.capture.start(device ?? this.column, row.action);
    } else if (row.kind === "button") {
      this.press(row.id);
    } else {
      this.change(1);
    }
  }

  private press(button: Button): void {
    const element = this.rowEl(this.cursor);
    if (element && !answersKeys(element)) return;
    this.options.sound("ui_select");
    const { toast, sound, resetProgress, texts } = this.options;
    if (button === "back") {
      this.close();
      return;
    }
    if (button === "restore") {
      resetBindings();
      toast(translate(texts.restored || WORDS.restored));
    } else if (this.armed) {
      resetProgress();
      this.armed = false;
      toast(translate(texts.resetDone || WORDS.resetDone), "#ffb0a0");
    } else {
      this.armed = true;
      sound("deny");
    }
    this.listRows();
    // After the first press on "Erase", the button that leaves is selected, so that another press keeps everything.
    if (this.armed) this.cursor = this.rows.findIndex((row) => row.kind === "button" && row.id === "back");
    this.render();
  }

  // What pointer and keys do.

  private rowEl(index: number): HTMLElement | null {
    return this.el?.querySelector(`[data-i="${index}"]`) ?? null;
  }

  /** Pointer and Tab select without a new drawing, which would replace the element that they have reached. */
  private point(event: Event): void {
    const place = (event.target as Element).closest<HTMLElement>("[data-i]")?.dataset.i;
    if (place === undefined || this.capture.current || Number(place) === this.cursor) return;
    this.rowEl(this.cursor)?.classList.remove("on", "sel");
    this.cursor = Number(place);
    this.rowEl(this.cursor)?.classList.add("on");
  }

  private click(event: MouseEvent): void {
    const target = event.target as Element;
    const row = target.closest<HTMLElement>("[data-i]");
    if (!row) return;
    // Without a keyboard, the player couldn't end the waiting in another way.
    if (this.capture.current) this.capture.cancel();
    this.cursor = Number(row.dataset.i);
    if (target.matches("input")) return;
    const step = target.closest<HTMLElement>("[data-d]")?.dataset.d;
    const device = target.closest<HTMLElement>("[data-bind]")?.dataset.bind;
    if (step) this.change(step === "1" ? 1 : -1);
    else this.activate(DEVICES.find((each) => each === device));
  }

  private typed(field: HTMLInputElement): void {
    const { row } = this;
    const own = this.rows[Number(field.closest<HTMLElement>("[data-i]")?.dataset.i)] ?? row;
    if (own.kind === "name") own.set(field.value.trim());
  }

  private keydown(event: KeyboardEvent): void {
    const { key, target } = event;
    const code = codeOf(event);
    // The key capture listens to the window's keys, too.
    if (this.capture.current) return;
    if (target instanceof HTMLInputElement && this.el?.contains(target)) {
      event.stopPropagation();
      // While Chinese is being written, these keys choose among its characters. The keys on a phone's screen have no code.
      if (isWriting(event) || !["Enter", "Escape", "ArrowDown", "ArrowUp"].includes(key)) return;
      target.blur();
      if (key === "ArrowDown") this.move(1);
      if (key === "ArrowUp") this.move(-1);
      return;
    }
    const way = MOVES[code];
    if (!way && !["Enter", "Space", "Escape"].includes(code)) return;
    event.preventDefault();
    event.stopPropagation();
    // A repeated key is still held from the press that opened this page or chose the row.
    if (event.repeat && !way) return;
    if (way === "up" || way === "down") this.move(way === "up" ? -1 : 1);
    else if (way) this.change(way === "left" ? -1 : 1);
    else if (code === "Escape") this.close();
    else {
      // The pointer may have selected another row than that of the button to which Tab has led.
      this.point(event);
      // With keys, the column counts that left and right have chosen.
      this.activate();
    }
  }

  // How the page is written.

  render(): void {
    const { el, options } = this;
    if (!el) return;
    const scrolled = el.querySelector(".bg-columns")?.scrollTop ?? 0;
    const { texts } = options;
    const warning = storageWords();
    const markup = html`<div class="k-panel">
      <h2>${picture(this.art)}${translate(texts.title || WORDS.settings)}</h2>
      <div class="bg-columns">
        <section><h3>${translate(WORDS.game)}</h3>${this.rowsOf("name", "choice", "volume")}
          ${warning && html`<p class="note">${warning}</p>`}</section>
        ${this.binds && html`<section><h3>${translate(WORDS.controls)}</h3>${this.tableHead()}${this.rowsOf("bind")}${this.padNote()}</section>`}
        ${this.strip()}
      </div>
      <footer>${this.rowsOf("button")}<small>${this.lastSave()}</small></footer>
    </div>`;
    const focused = el.querySelector(":focus-visible");
    redrawView(el, () => {
      el.innerHTML = markup.text;
      el.querySelector(".bg-columns")?.scrollTo(0, scrolled);
    });
    if (focused) (el.querySelector<HTMLElement>("button.on") ?? el).focus({ preventScroll: true });
    el.setAttribute("aria-label", translate(texts.title || WORDS.settings));
  }

  private rowsOf(...kinds: readonly Row["kind"][]): Markup[] {
    return this.rows.flatMap((row, i) => (kinds.includes(row.kind) ? [this.rowHtml(row, i)] : []));
  }

  private rowHtml(row: Row, i: number): Markup {
    const on = i === this.cursor ? "on" : "";
    switch (row.kind) {
      case "name":
        return html`<label class="bg-srow ${on}" data-i="${i}"><span>${translate(row.label)}</span>
          <input maxlength="${LONGEST_NAME}" value="${row.get()}" placeholder="${translate(row.hint)}"></label>`;
      case "choice": {
        const label = row.choices.find(([value]) => value === row.get())?.[1] ?? "";
        return this.valueRow(i, row.label, html`<b>${label && translate(label)}</b>`);
      }
      case "volume": {
        const lit = Math.round(this.options.volume.get()[row.channel] * 10);
        const bar = html`<b class="steps"><i>${"■".repeat(lit)}</i>${"■".repeat(10 - lit)}</b>`;
        return this.valueRow(i, row.label, bar);
      }
      case "bind":
        return html`<div class="bg-srow bind ${on}" data-i="${i}"><span>${actionLabel(row.action)}</span>
          ${DEVICES.map((device) => this.bindHtml(device, row.action, on !== ""))}</div>`;
      case "button":
        return this.buttonHtml(row.id, i, on);
    }
  }

  private valueRow(i: number, label: string, value: Markup): Markup {
    return html`<div class="bg-srow ${i === this.cursor ? "on" : ""}" data-i="${i}"><span>${translate(label)}</span>
      <span class="value"><button type="button" data-d="-1" tabindex="-1" aria-label="−">${LEFT}</button>${value}<button type="button" data-d="1" tabindex="-1" aria-label="+">${RIGHT}</button></span></div>`;
  }

  private bindHtml(device: RebindDevice, action: Action, current: boolean): Markup {
    const { markup, label, waits } = boundKeys(device, action, this.capture.current);
    const chosen = current && device === this.column ? "col" : "";
    return html`<button type="button" class="kb ${waits ? "cap" : chosen}" data-bind="${device}" tabindex="-1" aria-label="${label}">${markup}</button>`;
  }

  private buttonHtml(id: Button, i: number, on: string): Markup {
    const { texts } = this.options;
    const labels = {
      back: texts.back || WORDS.back,
      restore: texts.restore || WORDS.restore,
      reset: this.armed ? texts.resetConfirm : texts.reset,
    };
    const classes = { back: "big k-main", restore: "", reset: this.armed ? "danger armed" : "danger" };
    return html`<button type="button" class="${classes[id]} ${on && "on sel"}" data-i="${i}" data-btn="${id}">${translate(labels[id])}</button>`;
  }

  private tableHead(): Markup {
    const { keyboard, pad } = this.options.texts;
    return html`<div class="bg-srow bind head"><span></span>
      <small>${translate(keyboard || WORDS.keyboard)}</small><small>${translate(pad || WORDS.pad)}</small></div>`;
  }

  private padNote(): Markup {
    const { extraInfo, padOn, padNone } = this.options.texts;
    const name = padName();
    const pad = name ? html`${translate(padOn)} <b>${name}</b>` : translate(padNone);
    return html`<p class="note">${extraInfo ? html`${translate(extraInfo)}<br>` : raw("")}${icon("🎮")} ${pad}</p>`;
  }

  private strip(): Markup {
    const { summary, texts } = this.options;
    const { achievements, achievementsTotal } = summary();
    const own = {
      value: `${achievements}/${achievementsTotal}`,
      icon: "🏆",
      label: translate(texts.saveAchievements || WORDS.achievements),
    };
    const records = this.records(own).map(
      ({ value, icon: sign, label }) => html`<div><b>${value}</b><small>${icon(sign)} ${label}</small></div>`,
    );
    return html`<div class="bg-score">${records}</div>`;
  }

  private lastSave(): string {
    const date = savedDate(this.options.summary().savedAt);
    return `${translate(this.options.texts.saveLast || WORDS.saveLast)}${colon()}${date || "—"}`;
  }
}
