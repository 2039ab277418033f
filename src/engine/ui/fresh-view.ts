// Protects players from pressing what they haven't seen. A quick second press was meant for what stood there before,
// so whatever has just appeared takes no press for a moment, whether by pointer, keys or gamepad.
import { betweenOks, noteView, QUICK_MS, viewChangedSince } from "../input/quick-presses";

/** Two presses that lie closer together than this many pixels are meant for the same place. */
const SAME_PLACE = 24;
/** In a fight, a player presses again within this many milliseconds. */
const STRIKE_MS = 1000;
/** What a click presses. */
export const BUTTONS = "button, a[href], [data-act], [data-a]";

let changes = 0;

/** Must be called when a screen or card has opened, or has closed over another. */
export function freshView(): void {
  const page = document.documentElement;
  const change = ++changes;
  noteView();
  page.classList.add("fresh-view");
  afterPicture(QUICK_MS, () => {
    if (change === changes) page.classList.remove("fresh-view");
  });
}

/** Must be called when a card has closed over a board, a map or buttons: they take no second press at the same place
 * either. A press elsewhere counts, since thumbs are on their way to the sticks. */
export function holdSecondPresses(): void {
  /** The presses of the last moment. Between two at the same place, another thumb may have pressed elsewhere. */
  let recent: { x: number; y: number; time: number }[] = [];
  let second = false;
  const stop = (event: Event) => event.stopImmediatePropagation();
  const press = (event: PointerEvent) => {
    const { clientX: x, clientY: y, timeStamp: time } = event;
    recent = recent.filter((last) => time - last.time <= QUICK_MS);
    const before = recent.findLast((last) => Math.hypot(x - last.x, y - last.y) <= SAME_PLACE);
    // While the game holds the mouse, no pointer lies on a button by chance.
    second = before !== undefined && !document.pointerLockElement && viewChangedSince(before.time);
    recent.push({ x, y, time });
    if (second) stop(event);
  };
  // Clicks by keys and scripts have no `detail`, and always count.
  const follow = (event: MouseEvent) => second && event.detail > 0 && stop(event);
  window.addEventListener("pointerdown", press, { capture: true });
  // `sendLostClicks` listens after this, and sends no click for a touch whose beginning it hasn't heard.
  window.addEventListener("touchstart", (event) => second && stop(event), { capture: true });
  window.addEventListener("mousedown", follow, { capture: true });
  window.addEventListener("click", follow, { capture: true });
}

/** Draws an open view again. Only a button whose place held another button before is protected, so that a player may
 * press steppers and grids quickly. A button with `data-once` is always protected, since pressing it costs
 * something. */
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
    // For keys and gamepad, the selected button is the place.
    const jumped = selected && chosen !== undefined && chosen.meaning !== meaning;
    const until = same && !once && !jumped ? same.until : now + QUICK_MS;
    if (until > now) holdBack(button, until);
  }
}

/** Presses the selected button for keys and gamepad. */
export function pressSelected(button: HTMLElement | null | undefined): void {
  if (button && answersKeys(button)) button.click();
}

/** Answers whether a press by keys or gamepad counts. The first one always does, since the selection lies on no
 * button by chance. A button with `data-final` does what nothing can undo, so it ignores presses that follow each
 * other as in a fight. */
export function answersKeys(button: HTMLElement): boolean {
  if (button.dataset.final !== undefined && betweenOks() <= STRIKE_MS) return false;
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
  /** What the button says and stands for, to tell whether another button has taken its place. */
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

/** Waits this many milliseconds after the next picture, which may take a slow phone longer than that. */
function afterPicture(ms: number, then: () => void): void {
  requestAnimationFrame(() => setTimeout(then, ms));
}
