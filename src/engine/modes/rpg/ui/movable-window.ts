// A window that the player can move by its head. It opens again where the player has left it.
import { fields, tableOf } from "../../../core/checks";
import { html, type Markup } from "../../../core/markup";
import { clamp } from "../../../core/maths";
import { storageKey } from "../../../platform/config";
import { StoredRecord } from "../../../platform/stored-record";
import { translate } from "../../../texts/translate";
import { makeDiv, setMarkup } from "../../../ui/pieces";
import { capture, onPointerEnd } from "../../../ui/thumbs";
import type { WindowView } from "./pieces";
import { pixelSign } from "./pixel-signs";

const PLACES = new StoredRecord(storageKey("rpg.ui.pos"), "own", tableOf(fields({ x: 0, y: 0 })));

/** This much of a window always stays in sight. */
const GRIP = { width: 80, height: 40 };
/** Windows don't move in pages that are smaller than this. */
const LEAST_PAGE = { width: 200, height: 150 };

/** The highest place in the stack of windows. The window that the player touched last gets it. */
let highest = 30;

/** Gives how many window pixels one pixel of the interface takes. */
export function interfaceZoom(element: Element): number {
  const overlay = element.closest<HTMLElement>(".ui");
  return Number.parseFloat(overlay?.style.getPropertyValue("--z") ?? "") || 1;
}

export class MovableWindow {
  /** Runs when the player has moved the window or has put it back. */
  onMoved: () => void = () => {};
  private readonly head = document.createElement("header");
  private readonly title = document.createElement("span");
  private readonly body = document.createElement("section");
  /** The name of what the window shows. */
  private content = "";
  private drag: { x: number; y: number; left: number; top: number; zoom: number } | null = null;

  /** `side` gives the left edge of the window's usual place, or null when the style sheet sets it. */
  constructor(
    readonly el: HTMLElement,
    private readonly name: string,
    closeButton: Markup,
    private readonly side: () => number | null = () => null,
  ) {
    this.head.append(this.title, ...makeButtons(closeButton));
    el.setAttribute("role", "dialog");
    el.append(this.head, this.body);
    el.addEventListener("pointerdown", () => this.front());
    this.head.addEventListener("pointerdown", (event) => this.grab(event));
    this.head.addEventListener("pointermove", (event) => this.follow(event));
    this.head.addEventListener("dblclick", (event) => {
      if (!onControl(event)) this.reset();
    });
    onPointerEnd(this.head, () => this.drop());
  }

  get open(): boolean {
    return !this.el.classList.contains("hidden");
  }

  /** Whether the player has moved the window away from its usual place. */
  get moved(): boolean {
    return Object.hasOwn(PLACES.get(), this.name);
  }

  fill({ title, body }: WindowView, content = ""): void {
    this.head.title = translate("Arraste para mover · duplo clique volta ao lugar");
    setMarkup(this.title, title);
    setMarkup(this.body, body);
    if (!this.open || content !== this.content) this.body.scrollTop = 0;
    this.content = content;
    if (this.open) return;
    this.el.classList.remove("hidden");
    this.front();
    this.place();
  }

  hide(): void {
    this.el.classList.add("hidden");
  }

  place(): void {
    const { style } = this.el;
    const kept = this.moved ? PLACES.get()[this.name] : undefined;
    const side = this.side();
    style.left = kept ? `${kept.x}px` : side === null ? "" : `${side}px`;
    style.top = kept ? `${kept.y}px` : "";
    style.right = kept ? "auto" : "";
    if (kept) this.clamp();
  }

  private front(): void {
    this.el.style.zIndex = String(++highest);
  }

  private grab(event: PointerEvent): void {
    if (event.button !== 0 || onControl(event)) return;
    capture(this.head, event);
    this.front();
    const { offsetLeft: left, offsetTop: top } = this.el;
    this.drag = { x: event.clientX, y: event.clientY, left, top, zoom: interfaceZoom(this.el) };
    this.el.classList.add("dragging");
  }

  private follow({ clientX, clientY }: PointerEvent): void {
    const { drag } = this;
    if (!drag || (clientX === drag.x && clientY === drag.y)) return;
    this.move(drag.left + (clientX - drag.x) / drag.zoom, drag.top + (clientY - drag.y) / drag.zoom);
    this.clamp();
  }

  private move(left: number, top: number): void {
    const { style } = this.el;
    style.left = `${left}px`;
    style.top = `${top}px`;
    style.right = "auto";
  }

  private clamp(): void {
    const zoom = interfaceZoom(this.el);
    const width = window.innerWidth / zoom;
    const height = window.innerHeight / zoom;
    if (!this.open || width < LEAST_PAGE.width || height < LEAST_PAGE.height) return;
    const { offsetLeft, offsetTop } = this.el;
    const left = clamp(offsetLeft, 0, width - GRIP.width);
    const top = clamp(offsetTop, 0, height - GRIP.height);
    if (left !== offsetLeft || top !== offsetTop) this.move(left, top);
  }

  private drop(): void {
    const { drag, el, name } = this;
    if (!drag) return;
    this.drag = null;
    el.classList.remove("dragging");
    const { offsetLeft: x, offsetTop: y } = el;
    if (x === drag.left && y === drag.top) return;
    PLACES.change((places) => ({ ...places, [name]: { x, y } }));
    this.onMoved();
  }

  private reset(): void {
    PLACES.change(({ [this.name]: _, ...others }) => others);
    this.place();
    this.onMoved();
  }
}

function makeButtons(markup: Markup): Element[] {
  const holder = makeDiv("");
  holder.innerHTML = markup.text;
  return [...holder.children];
}

function onControl(event: Event): boolean {
  return (event.target as Element).closest("button, select, input") !== null;
}

export function closeButton(name: string): Markup {
  return html`<button type="button" data-act="close:${name}" aria-label="${translate("Fechar")}">${pixelSign("close")}</button>`;
}
