// A quick second press was meant for what stood there before. So whatever has only just come takes no press for a moment,
// be it by pointer, keys or gamepad.
import { betweenOks, noteView, QUICK_MS, viewChangedSince } from "../input/input";

/** Pixels between two presses that still mean the same place. */
const SAME_PLACE = 24;
const BUTTONS = "button, a[href], [data-act], [data-a]";

let changes = 0;

/** A screen or card has come, or one that lay over others has gone. */
export function freshView(): void {
  const page = document.documentElement;
  const change = ++changes;
  noteView();
  page.classList.add("fresh-view");
  afterPicture(QUICK_MS, () => {
    if (change === changes) page.classList.remove("fresh-view");
  });
}

/** What lay behind a card that has gone takes no second press either, be it a board, a map or a button over them. A press
 * elsewhere counts: thumbs are on their way to the sticks. */
export function holdSecondPresses(): void {
  let last = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };
  let second = false;
  const stop = (event: Event) => event.stopImmediatePropagation();
  const press = (event: PointerEvent) => {
    const { clientX: x, clientY: y, timeStamp: time } = event;
    const quick = time - last.time <= QUICK_MS && Math.hypot(x - last.x, y - last.y) <= SAME_PLACE;
    // A caught mouse lies on nothing that it could hit by chance.
    second = quick && !document.pointerLockElement && viewChangedSince(last.time);
    last = { x, y, time };
    if (second) stop(event);
  };
  // Keys and scripts click without any detail.
  const follow = (event: MouseEvent) => second && event.detail > 0 && stop(event);
  window.addEventListener("pointerdown", press, { capture: true });
  window.addEventListener("mousedown", follow, { capture: true });
  window.addEventListener("click", follow, { capture: true });
}

/** Draws an open view anew. Only a button in whose place something else stood is fresh, so that steppers and grids can be
 * pressed as fast as the player likes. One with `data-once` is fresh each time: what it does costs something. */
export function redrawView(view: HTMLElement, draw: () => void): void {
  const before = placesOf(view);
  const chosen = before.find(({ selected }) => selected);
  draw();
  const now = performance.now();
  for (const after of placesOf(view)) {
    const { box, button, meaning, selected } = after;
    const x = box.left + box.width / 2;
    const y = box.top + box.height / 2;
    const same = before.find((old) => old.meaning === meaning && contains(old.box, x, y));
    const once = button.dataset.once !== undefined;
    // For keys and gamepad the place is what is selected.
    const jumped = selected && chosen !== undefined && chosen.meaning !== meaning;
    const until = same && !once && !jumped ? same.until : now + QUICK_MS;
    if (until > now) holdBack(button, until);
  }
}

/** The way for keys and gamepad to press what they have selected. */
export function pressSelected(button: HTMLElement | null | undefined): void {
  if (button && answersKeys(button)) button.click();
}

/** Keys and gamepad lie on no place where they could hit something by chance, so a first press always counts. */
export function answersKeys(button: HTMLElement): boolean {
  return getComputedStyle(button).pointerEvents !== "none" || betweenOks() > QUICK_MS;
}

const freshUntil = new WeakMap<Element, number>();

function holdBack(button: HTMLElement, until: number): void {
  freshUntil.set(button, until);
  button.classList.add("fresh");
  afterPicture(until - performance.now(), () => button.classList.remove("fresh"));
}

interface Place {
  readonly button: HTMLElement;
  readonly box: DOMRect;
  /** What it says and what it stands for. */
  readonly meaning: string;
  readonly selected: boolean;
  readonly until: number;
}

function placesOf(view: HTMLElement): Place[] {
  return [...view.querySelectorAll<HTMLElement>(BUTTONS)].map((button) => ({
    button,
    box: button.getBoundingClientRect(),
    meaning: `${JSON.stringify(button.dataset)} ${button.innerHTML}`,
    selected: button.matches(".sel"),
    until: freshUntil.get(button) ?? 0,
  }));
}

function contains({ left, right, top, bottom }: DOMRect, x: number, y: number): boolean {
  return x >= left && x <= right && y >= top && y <= bottom;
}

/** Counted from the first picture, which may take a slow phone longer than that. */
function afterPicture(ms: number, then: () => void): void {
  requestAnimationFrame(() => setTimeout(then, ms));
}
