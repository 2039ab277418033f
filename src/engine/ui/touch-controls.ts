// The controls over the 3D view on touch screens. Each press and release is sent as an input action.

import { html, type Markup } from "../core/markup";
import { LEFT, RIGHT } from "../core/signs";
import { COLOR_CHANNELS, COLOR_STYLES, type ColorChannel } from "../level/constants";
import { onLanguageChange, translate } from "../texts/translate";
import { makeDiv, picture, restartAnimation } from "./pieces";
import { capture, onPointerEnd, ThumbStick, wireThumbButtons } from "./thumbs";
import { type SendAction, STICK_RADIUS, StickReader, swipeTurn } from "./touch-gestures";
import { windowBox } from "./window-box";
import "./style/touch.css";

/** The sign that texts show for each action on a touch device. */
export const TOUCH_GLYPHS: Readonly<Record<string, string>> = {
  left: LEFT,
  right: RIGHT,
  jump: "⤒",
  rotateLeft: "⟲",
  rotateRight: "⟳",
  attack: "●",
  special: "✦",
  ascend: "⇑",
  descend: "⇓",
  dash: "»",
  green: "●",
  blue: "●",
  red: "●",
  yellow: "●",
  pause: "II",
  confirm: "●",
};

function button(classes: string, action: string, glyph: string | Markup, label: string): Markup {
  return html`<button type="button" tabindex="-1" class="t-btn ${classes}" data-touch="${action}" data-label="${label}">${glyph}</button>`;
}

function controls(): Markup {
  return html`
    <div class="t-zone t-zone-move" role="img" data-label="andar">
      <div class="t-stick" data-dir="0" data-ahead="0">
        <i class="t-left">${LEFT}</i><i class="t-up">▲</i><i class="t-knob"></i><i class="t-down">▼</i><i class="t-right">${RIGHT}</i>
      </div>
    </div>
    <div class="t-zone t-zone-turn" role="img" data-label="girar o mundo">
      <span class="t-hint">⟲ ⇠ ⇢ ⟳</span><b class="t-swipe-fx"></b>
    </div>
    <div class="t-colors">${COLOR_CHANNELS.map((colour) => button(`t-color t-${colour}`, colour, "", COLOR_STYLES[colour].name))}</div>
    <div class="t-actions">
      ${button("t-rot t-rot-left", "rotateLeft", picture("icon_turn"), "girar")}
      ${button("t-rot t-rot-right", "rotateRight", picture("icon_turn", "mirrored"), "girar")}
      ${button("t-tilt t-tilt-up", "forward", picture("icon_jump"), "inclinar para cima")}
      ${button("t-tilt t-tilt-down", "back", picture("icon_jump", "flipped"), "inclinar para baixo")}
      ${button("t-dive", "descend", picture("icon_jump", "flipped"), "Descer")}
      ${button("t-use hidden", "interact", picture("icon_hand"), "alavanca")}
      ${button("t-jump", "jump", picture("icon_jump"), "pular")}
    </div>
    ${button("t-pause", "pause", "II", "pausa")}`;
}

/** What the current level needs. */
interface TouchParts {
  /** The actions to which it listens. */
  actions: readonly string[];
  /** What a finger that drags the view turns: the world by quarters, or the camera freely. */
  turn: "quarters" | "freely" | null;
}

export class TouchControls {
  readonly el = makeDiv("touch hidden");
  readonly colorBtns: Partial<Record<ColorChannel, HTMLElement>> = {};
  readonly useBtn: HTMLElement;
  private ahead = false;
  private visible = false;
  /** Functions that release held controls, for when the controls vanish under the fingers. */
  private readonly letGo: (() => void)[] = [];

  constructor(
    parent: HTMLElement,
    private readonly send: SendAction,
  ) {
    this.el.innerHTML = controls().text;
    parent.append(this.el);
    this.letGo.push(wireThumbButtons(this.el, send));
    for (const colour of COLOR_CHANNELS) {
      const element = this.part(`.t-${colour}`);
      element.style.setProperty("--c", COLOR_STYLES[colour].main);
      this.colorBtns[colour] = element;
    }
    this.useBtn = this.part(".t-use");
    this.wireStick(this.part(".t-zone-move"));
    this.wireSwipe(this.part(".t-zone-turn"));
    this.label();
    onLanguageChange(() => this.label());
  }

  /** With four ways the stick also sends forward, back and dash. The host sets this. */
  set fourWay(on: boolean) {
    this.ahead = on;
    this.part(".t-stick").classList.toggle("four", on);
  }

  setVisible(on: boolean): void {
    if (on === this.visible) return;
    this.visible = on;
    this.el.classList.toggle("hidden", !on);
    if (!on) for (const release of this.letGo) release();
  }

  setParts({ actions, turn }: TouchParts): void {
    this.part(".t-colors").classList.toggle("hidden", !actions.includes(COLOR_CHANNELS[0]));
    this.part(".t-zone-turn").classList.toggle("hidden", turn !== "quarters");
    for (const element of this.el.querySelectorAll<HTMLElement>(".t-rot, .t-tilt, .t-dive, .t-jump")) {
      element.classList.toggle("hidden", !actions.includes(element.dataset.touch!));
    }
  }

  setColors(unlocked: ReadonlySet<ColorChannel>, active: ColorChannel | null): void {
    for (const colour of COLOR_CHANNELS) {
      this.colorBtns[colour]?.classList.toggle("locked", !unlocked.has(colour));
      this.colorBtns[colour]?.classList.toggle("active", colour === active);
    }
  }

  setInteract(on: boolean): void {
    this.useBtn.classList.toggle("hidden", !on);
  }

  private part(selector: string): HTMLElement {
    return this.el.querySelector<HTMLElement>(selector)!;
  }

  private label(): void {
    for (const element of this.el.querySelectorAll<HTMLElement>("[data-label]")) {
      element.setAttribute("aria-label", translate(element.dataset.label ?? ""));
    }
  }

  private wireStick(zone: HTMLElement): void {
    const stick = this.part(".t-stick");
    const reader = new StickReader(this.send);
    const thumb = new ThumbStick(zone, STICK_RADIUS, () => {
      if (thumb.held) reader.read(thumb.dx, thumb.dy, this.ahead);
      else reader.release();
      stick.dataset.dir = String(reader.horizontal);
      stick.dataset.ahead = String(reader.vertical);
    });
    this.letGo.push(() => thumb.letGo());
  }

  private wireSwipe(zone: HTMLElement): void {
    const mark = this.part(".t-swipe-fx");
    const starts = new Map<number, { x: number; y: number; time: number }>();
    zone.addEventListener("pointerdown", (event) => {
      capture(zone, event);
      starts.set(event.pointerId, { x: event.clientX, y: event.clientY, time: event.timeStamp });
    });
    zone.addEventListener("pointermove", (event) => {
      const start = starts.get(event.pointerId);
      if (!start) return;
      const ms = event.timeStamp - start.time;
      const turn = swipeTurn(event.clientX - start.x, event.clientY - start.y, ms);
      if (!turn) return;
      // One touch turns the world only once.
      starts.delete(event.pointerId);
      this.send(turn, true);
      this.send(turn, false);
      const bounds = windowBox(zone);
      mark.textContent = TOUCH_GLYPHS[turn] ?? "";
      mark.style.left = `${event.clientX - bounds.left}px`;
      mark.style.top = `${event.clientY - bounds.top}px`;
      restartAnimation(mark, "show");
    });
    onPointerEnd(zone, (event) => starts.delete(event.pointerId));
  }
}
