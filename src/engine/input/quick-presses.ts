// Tells when a player has pressed twice in quick succession. If the first press changed the view, the second one was
// meant for what stood there before.

/** The codes that confirm in menus, on cards and on maps, whatever the player has bound. */
export const OK_CODES: readonly string[] = ["Enter", "Space", "Pad0"];

/** Milliseconds. Two presses within this time count as one that the player meant. */
export const QUICK_MS = 350;

let lastOk = Number.NEGATIVE_INFINITY;
let okBefore = Number.NEGATIVE_INFINITY;
let lastOkCode = "";
let isSameOk = false;
let lastView = Number.NEGATIVE_INFINITY;

const isOk = (code: string) => OK_CODES.includes(code);

/** Call it for every press of keys or gamepad. */
export function noteOk(code: string, time: number): void {
  if (!isOk(code)) return;
  okBefore = lastOk;
  lastOk = time;
  isSameOk = code === lastOkCode;
  lastOkCode = code;
}

/** Milliseconds between the last two confirming presses by keys or gamepad. */
export function betweenOks(): number {
  return lastOk - okBefore;
}

/** Whether this code confirms and follows within `QUICK_MS` after another confirming press. */
export function isQuickOk(code: string): boolean {
  return isOk(code) && betweenOks() <= QUICK_MS;
}

/** Call it when a card or a screen opens or closes. */
export function noteView(): void {
  lastView = performance.now();
}

export function viewChangedSince(time: number): boolean {
  return lastView > time;
}

/** Whether the press is the second half of a double press whose first half changed the view, so that it isn't meant
 * for what shows now. A press of a different key counts: whoever starts by Enter may jump at once. */
export function isSecondOk(code: string): boolean {
  return isQuickOk(code) && isSameOk && viewChangedSince(okBefore);
}
