// The large words over the valley: a new level, the end of a dungeon, the name of a place. Several at once are shown
// one after the other, in their order.
import { Delays } from "../../../core/delays";
import { html, type Markup } from "../../../core/markup";
import { makeDiv } from "../../../ui/pieces";

/** The next banner waits until this one can have been read, but not until it has faded. */
const READ_MS = 2200;
const FADE_MS = 800;

interface Banner {
  readonly text: Markup;
  readonly isPlace: boolean;
}

export class Banners {
  private readonly delays = new Delays();
  private waiting: Banner[] = [];
  private shown: HTMLElement | null = null;
  /** The banner that is being read, or null. */
  private read: Banner | null = null;

  constructor(private readonly parent: HTMLElement) {}

  /** The names of places have no colour of their own. */
  show(title: string, line: string, colour: string): void {
    const text = html`<b style="${colour && `color:${colour}`}">${title}</b>${line && html`<span>${line}</span>`}`;
    const isPlace = colour === "";
    // Only the last place is where the hero is.
    if (isPlace) {
      this.waiting = this.waiting.filter((each) => !each.isPlace);
      if (this.read?.isPlace) this.read = null;
    }
    if (!this.waiting.some((each) => each.text.text === text.text)) this.waiting.push({ text, isPlace });
  }

  /** Whether a banner is being read or waits to be shown. */
  get busy(): boolean {
    return this.read !== null || this.waiting.length > 0;
  }

  /** With `covered`, something lies over the banners, and new ones wait. */
  update(dt: number, covered: boolean): void {
    this.delays.update(dt);
    if (this.read || covered) return;
    const banner = this.waiting.shift();
    if (banner) this.present(banner);
  }

  clear(): void {
    this.waiting = [];
    this.read = null;
    this.remove();
  }

  private present(banner: Banner): void {
    this.remove();
    this.shown = makeDiv("rpg-banner");
    this.shown.setAttribute("role", "status");
    this.shown.innerHTML = banner.text.text;
    this.parent.append(this.shown);
    this.read = banner;
    this.delays.later(READ_MS, () => {
      this.read = null;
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
