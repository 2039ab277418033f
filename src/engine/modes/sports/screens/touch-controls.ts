// The stick and the buttons for thumbs over a match.
import "./touch-controls.css";
import { html } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import { makeDiv } from "../../../ui/pieces";
import { ThumbStick, wireThumbButtons } from "../../../ui/thumbs";
import { wordNow } from "../match/button-words";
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
  private hasBall: boolean | null = null;
  private awaited = true;

  constructor(
    parent: HTMLElement,
    private readonly info: SportDef,
    private readonly alone: boolean,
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

  /** Must be called in every frame. Some buttons do something else, or nothing, while the player `hasBall`. `awaited` is
   * false while the large button does nothing. */
  tell(hasBall: boolean, awaited: boolean): void {
    if (awaited !== this.awaited) {
      this.awaited = awaited;
      this.button("hit").classList.toggle("off", !awaited);
    }
    if (hasBall === this.hasBall) return;
    this.hasBall = hasBall;
    const wordFor = (name: TouchButton) => wordNow(this.info, name, hasBall, this.alone);
    const strikes = wordFor("hit");
    this.button("hit").textContent = translate(strikes);
    for (const name of SMALL) {
      if (!this.info.touch[name]) continue;
      const word = wordFor(name);
      const useful = word !== "" && word !== strikes;
      this.button(name).classList.toggle("useless", !useful);
      if (useful) this.button(name).textContent = translate(word);
    }
  }

  /** Whether a button is held, or was pressed and released since the last step. */
  held(name: TouchButton): boolean {
    return this.down.has(name) || this.hits.has(name);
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
