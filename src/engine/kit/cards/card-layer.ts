// The one card that a mode shows at a time, over its picture and under the host's screens.
import type { ActionInput } from "../../contracts/mode";
import type { Markup } from "../../core/markup";
import { freshView, redrawView } from "../../ui/fresh-view";
import { nameByHeading } from "../../ui/pieces";
import { CardSelection } from "./card-selection";

/** What each button does, by its `data-act`. */
export type CardActs = Readonly<Record<string, () => void>>;

/** The content of a card. As a function it can be written again, in another language or with other numbers. */
export type CardContent = Markup | (() => Markup);

export class CardLayer {
  readonly el = document.createElement("div");
  private readonly selection: CardSelection;
  private acts: CardActs | null = null;
  private content: CardContent | null = null;
  /** The button from which the keyboard has opened the card. One that was pressed by pointer doesn't count: Space would
   * press it again in play. */
  private opener: HTMLElement | null = null;

  constructor(
    parent: HTMLElement,
    /** Plays the select sound; `act` is that of the pressed button. */
    private readonly sound: (name: string, act?: string) => void,
  ) {
    this.el.className = "k-card hidden";
    this.el.setAttribute("role", "dialog");
    // Keeps presses on the card from the board behind it.
    for (const type of ["pointerdown", "pointerup"])
      this.el.addEventListener(type, (event) => event.stopPropagation());
    this.el.addEventListener("click", (event) => this.press(event));
    this.selection = new CardSelection(this.el, () => sound("ui_move"));
    parent.append(this.el);
  }

  get open(): boolean {
    return this.acts !== null;
  }

  show(content: CardContent, acts: CardActs, classes = ""): void {
    if (!this.open) this.opener = document.querySelector(":focus-visible");
    this.acts = acts;
    this.content = content;
    freshView();
    this.el.className = `k-card enter ${classes}`;
    this.fill(content);
    this.selection.open();
  }

  /** Writes the open card again with what is true now. The selected button and the scrolled lists (`.k-list`) stay as
   * they were. */
  redraw(content = this.content): void {
    if (!this.open || !content) return;
    this.content = content;
    const { act } = this.selection;
    const scrolled = this.el.querySelector(".k-list")?.scrollTop ?? 0;
    redrawView(this.el, () => {
      this.el.classList.remove("enter");
      this.fill(content);
      this.el.querySelector(".k-list")?.scrollTo(0, scrolled);
      this.selection.open(act);
    });
  }

  hide(): void {
    const { open } = this;
    if (open) freshView();
    this.acts = null;
    this.content = null;
    this.el.classList.add("hidden");
    this.el.replaceChildren();
    if (open && document.hasFocus() && document.activeElement === document.body)
      this.opener?.focus({ preventScroll: true });
  }

  /** Moves over the buttons by keys and gamepad. Call it in every frame in which the mode plays. */
  navigate(input: ActionInput): void {
    if (this.acts) this.selection.navigate(input);
  }

  dispose(): void {
    this.acts = null;
    this.el.remove();
  }

  private fill(content: CardContent): void {
    this.el.innerHTML = (typeof content === "function" ? content() : content).text;
    nameByHeading(this.el);
  }

  private press(event: MouseEvent): void {
    event.stopPropagation();
    const act = (event.target as Element).closest<HTMLElement>("[data-act]")?.dataset.act;
    const run = act === undefined ? undefined : this.acts?.[act];
    if (!run) return;
    this.sound("ui_select", act);
    run();
  }
}
