// A few large words over the board, which vanish after a while. A new message replaces the old one.
import { html } from "../../core/markup";
import { makeDiv } from "../../ui/pieces";

const STAY = 1600;
const GONE = 2100;

export class BoardBanner {
  private el: HTMLElement | null = null;

  constructor(private readonly parent: HTMLElement) {}

  show(title: string, sub = "", colour = ""): void {
    this.drop();
    const el = makeDiv("bg-banner");
    el.innerHTML = html`<b>${title}</b>${sub && html`<small>${sub}</small>`}`.text;
    if (colour) (el.firstElementChild as HTMLElement).style.color = colour;
    this.parent.append(el);
    this.el = el;
    setTimeout(() => el.classList.add("out"), STAY);
    setTimeout(() => el.remove(), GONE);
  }

  drop(): void {
    this.el?.remove();
    this.el = null;
  }
}
