// What the player holds, has pressed and has released in this frame: keys, gamepad and touch controls alike,
// read as named actions.
import { bindings } from "./bindings";
import { isPadCode, readPad } from "./gamepad";

export type Device = "keys" | "pad" | "touch";

/** Their own use would scroll the page or rename a file. */
const TAKEN_KEYS = ["Space", "ArrowLeft", "ArrowRight", "ArrowUp", "ArrowDown", "F2"];

/** Menus obey these whatever the bindings. */
const MENU_CODES = {
  up: ["ArrowUp", "KeyW", "Pad12", "PadUp"],
  down: ["ArrowDown", "KeyS", "Pad13", "PadDown"],
  left: ["ArrowLeft", "KeyA", "Pad14", "PadLeft"],
  right: ["ArrowRight", "KeyD", "Pad15", "PadRight"],
  ok: ["Enter", "Space", "Pad0"],
  back: ["Escape", "Pad1"],
} as const;

const NO_CODES: readonly string[] = [];

/** Milliseconds. Who presses twice within them meant one press. */
export const QUICK_MS = 350;

let lastOk = Number.NEGATIVE_INFINITY;
let okBefore = Number.NEGATIVE_INFINITY;
let lastOkCode = "";
let isSameOk = false;
let lastView = Number.NEGATIVE_INFINITY;

const isOk = (code: string) => (MENU_CODES.ok as readonly string[]).includes(code);

function noteOk(code: string, time: number): void {
  if (!isOk(code)) return;
  okBefore = lastOk;
  lastOk = time;
  isSameOk = code === lastOkCode;
  lastOkCode = code;
}

/** Milliseconds between the last two times that the player chose something by keys or gamepad. */
export function betweenOks(): number {
  return lastOk - okBefore;
}

/** The player chooses by this code, and did so by the same or another just before. */
export function isQuickOk(code: string): boolean {
  return isOk(code) && betweenOks() <= QUICK_MS;
}

/** A card or a screen has come or gone. */
export function noteView(): void {
  lastView = performance.now();
}

export function viewChangedSince(time: number): boolean {
  return lastView > time;
}

/** The first press changed the view, and this one follows too quickly to be meant for what is there now. Another key is:
 * who starts by Enter may jump at once. */
function isSecondOk(code: string): boolean {
  return isQuickOk(code) && isSameOk && viewChangedSince(okBefore);
}

/** The key as the game knows it: the number pad's Enter is no other than the large one. */
export function codeOf({ code }: KeyboardEvent): string {
  return code === "NumpadEnter" ? "Enter" : code;
}

/** A slider takes the two keys that move it and leaves the rest to the menu. */
function isTyping({ code, target }: KeyboardEvent): boolean {
  if (target instanceof HTMLInputElement && target.type === "range") {
    return code === "ArrowLeft" || code === "ArrowRight";
  }
  return (
    target instanceof HTMLElement &&
    ((target instanceof HTMLInputElement && target.type !== "checkbox") ||
      target instanceof HTMLTextAreaElement ||
      target.isContentEditable)
  );
}

function startDevice(): Device {
  const asked = new URLSearchParams(window.location.search).has("touch");
  return asked || window.matchMedia("(pointer: coarse)").matches ? "touch" : "keys";
}

export class Input {
  /** Codes held now, of keyboard and gamepad. */
  readonly down = new Set<string>();
  /** Codes pressed and released since the last `endFrame`. */
  readonly pressed = new Set<string>();
  readonly released = new Set<string>();
  /** The same for the actions of the touch controls. */
  readonly tHeld = new Set<string>();
  readonly tPressed = new Set<string>();
  readonly tReleased = new Set<string>();
  /** Keys that do in the page only what the game wants of them. Play adds its own while it needs them. */
  readonly takenKeys = new Set(TAKEN_KEYS);
  /** And those that the mode in the slot wants. */
  modeKeys: readonly string[] = NO_CODES;
  /** The device used last. */
  device: Device = startDevice();
  private readonly padHeld = new Set<string>();

  constructor() {
    // Also of keys that a page of its own takes before the game hears of them.
    window.addEventListener("keydown", (event) => event.repeat || noteOk(codeOf(event), event.timeStamp), {
      capture: true,
    });
    window.addEventListener("keydown", (event) => this.onKeyDown(event));
    window.addEventListener("keyup", (event) => this.release(codeOf(event)));
    window.addEventListener("blur", () => this.letGo());
    window.addEventListener(
      "pointerdown",
      (event) => {
        if (event.pointerType === "touch") this.device = "touch";
      },
      // Before any other handler, which may ask for the device.
      { capture: true },
    );
  }

  private onKeyDown(event: KeyboardEvent): void {
    if (isTyping(event)) return;
    if (this.takenKeys.has(event.code) || this.modeKeys.includes(event.code)) event.preventDefault();
    if (!event.repeat) this.press(codeOf(event), "keys");
  }

  private press(code: string, device: Device): void {
    if (this.down.has(code)) return;
    this.down.add(code);
    if (!isSecondOk(code)) this.pressed.add(code);
    this.device = device;
  }

  private release(code: string): void {
    this.down.delete(code);
    this.released.add(code);
  }

  /** Keys held while the window was left must not stay stuck. The gamepad's codes are read afresh anyway; dropped
   * here, what it still holds would count as pressed again. */
  private letGo(): void {
    for (const code of this.down) if (!isPadCode(code)) this.down.delete(code);
    for (const action of this.tHeld) this.tReleased.add(action);
    this.tHeld.clear();
  }

  /** Reads the gamepad; the first thing in every frame. */
  poll(): void {
    readPad(this.padHeld);
    for (const code of this.padHeld) {
      if (!this.down.has(code)) noteOk(code, performance.now());
      this.press(code, "pad");
    }
    for (const code of this.down) if (isPadCode(code) && !this.padHeld.has(code)) this.release(code);
  }

  /** The last thing in every frame. */
  endFrame(): void {
    this.pressed.clear();
    this.released.clear();
    this.tPressed.clear();
    this.tReleased.clear();
  }

  /** A control on the screen goes down or up, under a finger or a mouse. */
  touch(action: string, down: boolean): void {
    if (down === this.tHeld.has(action)) return;
    if (down) {
      this.tHeld.add(action);
      this.tPressed.add(action);
    } else {
      this.tHeld.delete(action);
      this.tReleased.add(action);
    }
  }

  codes(action: string): string[] {
    return [...(bindings.keys[action] ?? NO_CODES), ...(bindings.pad[action] ?? NO_CODES)];
  }

  private anyCode(action: string, codes: ReadonlySet<string>): boolean {
    for (const code of bindings.keys[action] ?? NO_CODES) if (codes.has(code)) return true;
    for (const code of bindings.pad[action] ?? NO_CODES) if (codes.has(code)) return true;
    return false;
  }

  held(action: string): boolean {
    return this.tHeld.has(action) || this.anyCode(action, this.down);
  }

  hit(action: string): boolean {
    return this.tPressed.has(action) || this.anyCode(action, this.pressed);
  }

  up(action: string): boolean {
    return this.tReleased.has(action) || this.anyCode(action, this.released);
  }

  key(code: string): boolean {
    return this.pressed.has(code);
  }

  keyDown(code: string): boolean {
    return this.down.has(code);
  }

  touchHeld(action: string): boolean {
    return this.tHeld.has(action);
  }

  /** The first code pressed this frame that begins so. */
  firstPressed(prefix: string): string | null {
    for (const code of this.pressed) if (code.startsWith(prefix)) return code;
    return null;
  }

  menu(): Record<keyof typeof MENU_CODES, boolean> {
    const any = (codes: readonly string[]) => codes.some((code) => this.pressed.has(code));
    return {
      up: any(MENU_CODES.up),
      down: any(MENU_CODES.down),
      left: any(MENU_CODES.left),
      right: any(MENU_CODES.right),
      ok: any(MENU_CODES.ok),
      back: any(MENU_CODES.back),
    };
  }

  /** Forgets this frame's presses: one that a menu used does nothing more. */
  flush(): void {
    this.pressed.clear();
    this.tPressed.clear();
  }

  /** Forgets this frame's presses of one action. */
  consume(action: string): void {
    this.tPressed.delete(action);
    for (const code of this.codes(action)) this.pressed.delete(code);
  }

  /** For test drivers: exactly these codes are held. */
  simHold(codes: readonly string[]): void {
    for (const code of this.down) if (!codes.includes(code)) this.release(code);
    for (const code of codes) this.down.add(code);
  }

  /** For test drivers: a press of the code. */
  simPress(code: string): void {
    this.down.add(code);
    this.pressed.add(code);
  }
}
