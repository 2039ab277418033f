// A stick and buttons for thumbs, which show while the player uses the touch screen.
import type { ModeHost } from "../../../contracts/mode";
import { html } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import { makeDiv, picture } from "../../../ui/pieces";
import { ThumbStick, wireThumbButtons } from "../../../ui/thumbs";

/** Pixels from the stick's middle to its rim. */
const REACH = 50;

/** For each button its picture, sign or text, and the name that a screen reader speaks. */
const TURNS = [
  { action: "thumbLeft", sign: picture("land_girar"), label: "girar" },
  { action: "thumbRight", sign: picture("land_girar"), label: "girar" },
] as const;
const BUTTONS = [
  { action: "pause", sign: html`II`, label: "pausa" },
  { action: "thumbPound", label: "Pisão" },
  { action: "thumbJump", label: "Pular (salto)" },
] as const;

export class ThumbControls {
  private readonly el = makeDiv("p3-touch hidden");
  private readonly buttons: readonly (typeof TURNS | typeof BUTTONS)[number][];
  private readonly stick: ThumbStick;
  private readonly releaseButtons: () => void;
  private shown = false;

  /** `turns` is false in a level whose camera the player can't turn. */
  constructor(parent: HTMLElement, touch: ModeHost["touch"], turns: boolean) {
    this.buttons = turns ? [...TURNS, ...BUTTONS] : BUTTONS;
    this.el.innerHTML = html`
      <div class="p3-zone"><div class="p3-stick"><i></i></div></div>
      ${this.buttons.map(({ action }) => html`<button type="button" tabindex="-1" class="${action}" data-touch="${action}"></button>`)}
    `.text;
    parent.append(this.el);
    this.stick = new ThumbStick(this.el.querySelector<HTMLElement>(".p3-zone")!, REACH);
    this.releaseButtons = wireThumbButtons(this.el, touch);
  }

  /** The stick's direction, to the right and away from the camera, from -1 to 1. */
  get x(): number {
    return this.stick.x;
  }

  get y(): number {
    return -this.stick.y;
  }

  /** How far the stick is pushed, from 0 to 1; 0 while nobody holds it. */
  get push(): number {
    return this.stick.held ? Math.hypot(this.stick.x, this.stick.y) : 0;
  }

  show(on: boolean): void {
    if (on === this.shown) return;
    this.shown = on;
    this.el.classList.toggle("hidden", !on);
    if (on) this.label();
    else this.letGo();
  }

  dispose(): void {
    this.letGo();
    this.el.remove();
  }

  private letGo(): void {
    this.stick.letGo();
    this.releaseButtons();
  }

  /** Names the buttons again each time, since the player may have changed the language. */
  private label(): void {
    for (const button of this.buttons) {
      const element = this.el.querySelector(`.${button.action}`)!;
      element.innerHTML = ("sign" in button ? button.sign : html`${translate(button.label)}`).text;
      element.setAttribute("aria-label", translate(button.label));
    }
  }
}
