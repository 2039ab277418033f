// Edit mode of the menu screens. An editor page that embeds the game moves the parts of a screen and changes their
// texts here.
import { roundTenth } from "../../core/round";
import { getLanguage } from "../../texts/translate";
import { screenConfig } from "../screens-config";
import type { LayoutOffset } from "../screens-types";

const FOREIGN_TEXT =
  "Para editar o texto, use a prévia em Português (os outros idiomas são editados na aba Tradução).";
/** A pointer that moves by fewer pixels than this has pressed, not dragged. */
const MOVE_PIXELS = 3;

export class ScreenEditor {
  readonly editMode = new URLSearchParams(window.location.search).has("edit");
  /** The selected part, or null. */
  editSel: string | null = null;

  constructor(private readonly screenEl: HTMLElement) {}

  /** Moves each part of a screen to the place stored for it. */
  applyLayout(screen: string): void {
    const layout = screenConfig(screen)?.layout ?? {};
    for (const part of this.parts()) {
      const name = part.dataset.el!;
      const { x = 0, y = 0, s = 1 } = (Object.hasOwn(layout, name) && layout[name]) || {};
      part.style.translate = x || y ? `calc(${x}vw / var(--z, 1)) calc(${y}vh / var(--z, 1))` : "";
      part.style.scale = s === 1 ? "" : String(s);
      part.classList.toggle("edit-sel", this.editMode && name === this.editSel);
    }
  }

  bindEdit(screen: string): void {
    for (const part of this.parts()) {
      part.addEventListener("pointerdown", (event) => this.grab(screen, part, event));
    }
    for (const field of this.screenEl.querySelectorAll<HTMLElement>("[data-field]")) {
      field.addEventListener("dblclick", () => this.retype(screen, field));
    }
  }

  select(part: string | null, screen: string | null): void {
    this.editSel = part;
    if (screen) this.applyLayout(screen);
  }

  private parts(): NodeListOf<HTMLElement> {
    return this.screenEl.querySelectorAll<HTMLElement>("[data-el]");
  }

  private send(screen: string, message: Record<string, unknown>): void {
    window.parent.postMessage({ ...message, screen }, "*");
  }

  private grab(screen: string, part: HTMLElement, event: PointerEvent): void {
    if ((event.target as HTMLElement).isContentEditable) return;
    event.preventDefault();
    event.stopPropagation();
    const name = part.dataset.el!;
    this.select(name, screen);
    const inside = [...part.querySelectorAll<HTMLElement>("[data-field]")];
    const fields = [...inside, ...(part.dataset.field ? [part] : [])].map((field) => field.dataset.field);
    this.send(screen, { type: "scr-select", el: name, fields });
    this.drag(screen, name, event);
  }

  private drag(screen: string, name: string, start: PointerEvent): void {
    const config = screenConfig(screen);
    const before: LayoutOffset = config?.layout?.[name] ?? {};
    let offset = before;
    let moved = false;
    const move = (event: PointerEvent) => {
      const dx = event.clientX - start.clientX;
      const dy = event.clientY - start.clientY;
      moved ||= Math.abs(dx) + Math.abs(dy) > MOVE_PIXELS;
      offset = {
        ...before,
        x: roundTenth((before.x ?? 0) + (dx / window.innerWidth) * 100),
        y: roundTenth((before.y ?? 0) + (dy / window.innerHeight) * 100),
      };
      if (!config) return;
      config.layout = { ...config.layout, [name]: offset };
      this.applyLayout(screen);
    };
    const drop = () => {
      window.removeEventListener("pointermove", move);
      window.removeEventListener("pointerup", drop);
      window.removeEventListener("pointercancel", drop);
      if (moved) this.send(screen, { type: "scr-layout", el: name, value: offset });
    };
    window.addEventListener("pointermove", move);
    window.addEventListener("pointerup", drop);
    window.addEventListener("pointercancel", drop);
  }

  private retype(screen: string, field: HTMLElement): void {
    if (getLanguage() !== "pt") {
      this.send(screen, { type: "scr-msg", text: FOREIGN_TEXT });
      return;
    }
    const endOnEnter = (event: KeyboardEvent) => {
      event.stopPropagation();
      if (event.key === "Enter") field.blur();
    };
    field.contentEditable = "true";
    field.focus();
    window.getSelection()?.selectAllChildren(field);
    field.addEventListener("keydown", endOnEnter);
    const done = () => {
      field.contentEditable = "false";
      field.removeEventListener("keydown", endOnEnter);
      const value = (field.textContent ?? "").replace(/[\r\n]+/g, " ").trim();
      this.send(screen, { type: "scr-text", field: field.dataset.field, value });
    };
    field.addEventListener("blur", done, { once: true });
  }
}
