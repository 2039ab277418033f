// The stick and the buttons for thumbs over a match.
import "./touch-controls.css";
import { html } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import { makeDiv } from "../../../ui/pieces";
import { ThumbStick, wireThumbButtons } from "../../../ui/thumbs";
import type { ThumbRoom } from "../match/court-fit";
import type { SportDef, TouchButton } from "../rules/catalogue";

const STICK_REACH = 50;
/** How many pixels the controls reach into a low window. Each small button stands above the others there. The
 * style sheet sets their sizes and places, and must agree with this. */
const ROOM = { stick: { aside: 140, up: 140 }, hit: { aside: 116, up: 120 }, small: 76 };
const SMALL = ["jump", "dive", "special"] as const satisfies readonly TouchButton[];

export class TouchControls {
  readonly stick: ThumbStick;
  /** The part of a low window that the thumbs cover. */
  readonly room: ThumbRoom;
  private readonly el = makeDiv("sp-touch");
  private readonly letGoButtons: () => void;
  private readonly down = new Set<string>();
  private readonly hits = new Set<string>();
  private without = false;
  private awaited = true;

  constructor(
    parent: HTMLElement,
    private readonly info: SportDef,
  ) {
    const { touch } = info;
    const small = SMALL.filter((name) => touch[name]);
    const { hit, stick } = ROOM;
    this.room = { stick, buttons: { aside: hit.aside, up: hit.up + ROOM.small * small.length } };
    const button = (name: TouchButton, classes: string) =>
      html`<button type="button" class="${classes}" data-touch="${name}">${translate(touch[name]!)}</button>`;
    this.el.innerHTML = html`<div class="sp-stick"><i></i></div>
      <div class="sp-btns">${button("hit", "hit")}${small.map((name, i) => button(name, `b${i}`))}</div>`.text;
    parent.append(this.el);
    this.stick = new ThumbStick(this.el.querySelector<HTMLElement>(".sp-stick")!, STICK_REACH);
    this.letGoButtons = wireThumbButtons(this.el, (name, down) => {
      if (down) this.hits.add(name);
      if (down) this.down.add(name);
      else this.down.delete(name);
    });
  }

  /** Must be called in every frame. `without` is true while the player doesn't have the ball, since some buttons do
   * something else then. `awaited` is false while the large button does nothing. */
  tell(without: boolean, awaited: boolean): void {
    if (awaited !== this.awaited) {
      this.awaited = awaited;
      this.button("hit").classList.toggle("off", !awaited);
    }
    if (without === this.without) return;
    this.without = without;
    const { touch } = this.info;
    for (const [name, label] of Object.entries(touch.without ?? {})) {
      const text = without ? label.does : touch[name as TouchButton]!;
      this.button(name).textContent = translate(text);
    }
    const strikes = this.button("hit").textContent;
    for (const name of SMALL) {
      if (touch[name]) this.button(name).classList.toggle("same", this.button(name).textContent === strikes);
    }
  }

  held(name: TouchButton): boolean {
    return this.down.has(name);
  }

  pressed(name: TouchButton): boolean {
    return this.hits.has(name);
  }

  spend(): void {
    this.hits.clear();
  }

  /** Releases everything. It must be called when the controls vanish under the player's fingers. */
  letGo(): void {
    this.stick.letGo();
    this.letGoButtons();
    this.hits.clear();
  }

  dispose(): void {
    this.letGo();
    this.el.remove();
  }

  private button(name: string): HTMLElement {
    return this.el.querySelector<HTMLElement>(`[data-touch="${name}"]`)!;
  }
}
