// Edit mode of the element screens. An editor page that embeds the game selects and drags their elements here.
import { roundTenth } from "../../core/round";
import { fromEmbeddingPage } from "../../platform/embedding-page";
import type { UiElementDef } from "../screens-types";

interface EditedScreen {
  readonly name: string;
  /** Gives the layer being edited. It is a new one after every change of the config. */
  layer(): HTMLElement | undefined;
  elements(): readonly UiElementDef[];
}

function tell(message: Record<string, unknown>): void {
  window.parent.postMessage(message, "*");
}

export class ElementEditor {
  /** The index of the selected element in the screen's list, or -1. */
  private selected = -1;

  constructor(
    private readonly root: HTMLElement,
    private readonly screen: EditedScreen,
  ) {
    root.classList.add("editing");
    root.addEventListener("pointerdown", (event) => this.grab(event));
    window.addEventListener("message", (event: MessageEvent<{ type?: unknown; index?: unknown } | null>) => {
      if (!fromEmbeddingPage(event) || event.data?.type !== "el:highlight") return;
      if (typeof event.data.index === "number") this.select(event.data.index);
    });
  }

  markSelected(): void {
    for (const element of this.screen.layer()?.querySelectorAll<HTMLElement>("[data-index]") ?? []) {
      element.classList.toggle("sel", Number(element.dataset.index) === this.selected);
    }
  }

  private select(index: number): void {
    this.selected = index;
    this.markSelected();
  }

  private grab(event: PointerEvent): void {
    const element = (event.target as Element).closest<HTMLElement>("[data-index]");
    if (!element) return;
    event.preventDefault();
    const index = Number(element.dataset.index);
    const def = this.screen.elements()[index];
    if (!def) return;
    this.select(index);
    tell({ type: "el:select", screen: this.screen.name, index });
    this.drag(element, def, index, event);
  }

  private drag(element: HTMLElement, def: UiElementDef, index: number, start: PointerEvent): void {
    let { x, y } = def;
    const move = (event: PointerEvent) => {
      x = roundTenth(def.x + ((event.clientX - start.clientX) / window.innerWidth) * 100);
      y = roundTenth(def.y + ((event.clientY - start.clientY) / window.innerHeight) * 100);
      element.style.left = `${x}%`;
      element.style.top = `${y}%`;
    };
    const drop = () => {
      this.root.removeEventListener("pointermove", move);
      this.root.removeEventListener("pointerup", drop);
      this.root.removeEventListener("pointercancel", drop);
      if (x !== def.x || y !== def.y) tell({ type: "el:move", screen: this.screen.name, index, x, y });
    };
    this.root.setPointerCapture(start.pointerId);
    this.root.addEventListener("pointermove", move);
    this.root.addEventListener("pointerup", drop);
    this.root.addEventListener("pointercancel", drop);
  }
}
