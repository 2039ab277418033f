// Dragging items with mouse or finger, from one window to another or out of the bag onto the ground. A finger that
// only rests on an item reads its description.
import { makeDiv } from "../../../ui/pieces";
import { interfaceZoom } from "./movable-window";

/** A press that moves by more window pixels than this is a drag. */
const SLACK = 10;
/** A finger that has rested for more milliseconds than this was reading. */
const LOOK = 450;
/** Half the size of the icon at the pointer, in interface pixels. */
const HALF_ICON = 24;
/** The milliseconds within which the browser may still send a click for this press. */
const CLICK_FOLLOWS = 100;

export type Area = "bag" | "doll" | "left" | "ground";

interface Held {
  readonly pointer: number;
  readonly mark: string;
  readonly area: Area;
  readonly from: HTMLElement;
  readonly x: number;
  readonly y: number;
}

export class ItemDrag {
  private readonly ghost = makeDiv("rpg-ghost hidden");
  private held: Held | null = null;
  /** Whether an item hangs at the pointer. */
  dragging = false;
  /** Whether the press was a drag or a look, so that its click doesn't count. */
  ignoresClick = false;
  private since = 0;

  constructor(
    private readonly windows: HTMLElement,
    /** Runs when an item is dropped on another area. `mark` is its `data-tip`. */
    private readonly dropped: (mark: string, onto: Area) => void,
    signal: AbortSignal,
  ) {
    windows.append(this.ghost);
    windows.addEventListener("pointerdown", (event) => this.press(event));
    window.addEventListener("pointermove", (event) => this.move(event), { signal });
    window.addEventListener("pointerup", (event) => this.release(event), { signal });
    window.addEventListener("pointercancel", () => this.end(), { signal });
  }

  private press(event: PointerEvent): void {
    this.end();
    this.ignoresClick = false;
    this.since = event.timeStamp;
    const from = (event.target as Element).closest<HTMLElement>(".rpg-cell[data-tip]");
    if (!from || event.button !== 0) return;
    const area = this.areaOf(from);
    const { clientX: x, clientY: y, pointerId: pointer } = event;
    this.held = { pointer, mark: from.dataset.tip!, area, from, x, y };
  }

  private move({ clientX, clientY, pointerId }: PointerEvent): void {
    const { ghost, held } = this;
    if (held?.pointer !== pointerId) return;
    if (!this.dragging) {
      if (Math.hypot(clientX - held.x, clientY - held.y) < SLACK) return;
      this.dragging = true;
      ghost.replaceChildren(held.from.querySelector(".rpg-ic")!.cloneNode());
      ghost.classList.remove("hidden");
      held.from.classList.add("lifted");
    }
    const zoom = interfaceZoom(ghost);
    ghost.style.left = `${clientX / zoom - HALF_ICON}px`;
    ghost.style.top = `${clientY / zoom - HALF_ICON}px`;
  }

  private release({ clientX, clientY, pointerId, pointerType, timeStamp }: PointerEvent): void {
    const { dragging, held } = this;
    if (held?.pointer !== pointerId) return;
    const looked = pointerType === "touch" && timeStamp - this.since > LOOK;
    this.end();
    if (dragging) {
      const onto = this.areaOf(document.elementFromPoint(clientX, clientY));
      if (onto !== held.area) this.dropped(held.mark, onto);
    }
    if (!dragging && !looked) return;
    this.ignoresClick = true;
    setTimeout(() => (this.ignoresClick = false), CLICK_FOLLOWS);
  }

  /** Lets go of the item, which stays where it is. */
  end(): void {
    this.held?.from.classList.remove("lifted");
    this.held = null;
    this.dragging = false;
    this.ghost.classList.add("hidden");
  }

  private areaOf(element: Element | null): Area {
    const panel = element?.closest(".rpg-panel");
    if (!panel || !this.windows.contains(panel)) return "ground";
    if (panel.classList.contains("left")) return "left";
    return element?.closest(".rpg-doll") ? "doll" : "bag";
  }
}
