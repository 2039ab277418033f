// The large words over the valley: a new level, a dungeon's end, a place's name. What comes at once is shown one after
// the other, in the order in which the rules tell it.
import { Delays } from "../../../core/delays";
import { html, type Markup } from "../../../core/markup";
import { makeDiv } from "../../../ui/pieces";

/** The next one waits until it can have been read, and doesn't wait for it to fade. */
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
    // At a border a place's name would come again and again.
    if (!this.waiting.some((each) => each.text === text.text)) this.waiting.push(text);
  }

  /** One is being read, or waits to be. */
  get busy(): boolean {
    return this.reading || this.waiting.length > 0;
  }

  /** `covered`: something lies over them. What is told meanwhile waits as well. */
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
