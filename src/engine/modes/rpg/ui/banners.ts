// The large words over the valley: a new level, the end of a dungeon, the name of a place. Several at once are shown
// one after the other, in their order.
import { Delays } from "../../../core/delays";
import { html, type Markup } from "../../../core/markup";
import { makeDiv } from "../../../ui/pieces";

/** The next banner waits until this one can have been read, but not until it has faded. */
const READ_MS = 2200;
const FADE_MS = 800;

export class Banners {
  private readonly delays = new Delays();
  private readonly waiting: Markup[] = [];
  private shown: HTMLElement | null = null;
  private reading = false;

  constructor(private readonly parent: HTMLElement) {}

  show(title: string, line: string, colour: string): void {
    const text = html`<b style="${colour && `color:${colour}`}">${title}</b>${line && html`<span>${line}</span>`}`;
    // A hero who walks along a border would get the names of both places again and again.
    if (!this.waiting.some((each) => each.text === text.text)) this.waiting.push(text);
  }

  /** Whether a banner is being read or waits to be shown. */
  get busy(): boolean {
    return this.reading || this.waiting.length > 0;
  }

  /** With `covered`, something lies over the banners, and new ones wait. */
  update(dt: number, covered: boolean): void {
    this.delays.update(dt);
    if (this.reading || covered) return;
    const text = this.waiting.shift();
    if (text) this.present(text);
  }

  clear(): void {
    this.waiting.length = 0;
    this.reading = false;
    this.remove();
  }

  private present(text: Markup): void {
    this.remove();
    this.shown = makeDiv("rpg-banner");
    this.shown.setAttribute("role", "status");
    this.shown.innerHTML = text.text;
    this.parent.append(this.shown);
    this.reading = true;
    this.delays.later(READ_MS, () => {
      this.reading = false;
      this.shown?.classList.add("out");
      this.delays.later(FADE_MS, () => this.remove());
    });
  }

  private remove(): void {
    this.delays.clear();
    this.shown?.remove();
    this.shown = null;
  }
}
