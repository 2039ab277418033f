// Shows what the player has just gained, over map and cards. The note goes away by itself.
import "./gain-note.css";
import { html } from "../../../core/markup";
import { makeDiv } from "../../../ui/pieces";
import { offerHtml } from "./cards";
import type { JourneyOffer } from "./rules/run";

const STAY = 3600;
const FADE = 400;

export class GainNote {
  private el: HTMLElement | null = null;

  constructor(private readonly parent: HTMLElement) {}

  show(gain: JourneyOffer): void {
    this.drop();
    const el = makeDiv("bg-banner jr-gain k-panel");
    el.setAttribute("role", "status");
    el.innerHTML = html`${offerHtml(gain)}${gain.kind !== "heal" && html`<em>+1</em>`}`.text;
    this.parent.append(el);
    this.el = el;
    setTimeout(() => el.classList.add("out"), STAY);
    setTimeout(() => el.remove(), STAY + FADE);
  }

  drop(): void {
    this.el?.remove();
    this.el = null;
  }
}
