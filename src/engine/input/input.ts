// What the player holds, has pressed and has released in this frame. Keys, gamepad and touch controls are read alike,
// as named actions.
import { bindings, bindsCtrl, isBound, isGiven } from "./bindings";
import { isPadCode, readPad } from "./gamepad";
import { isSecondOk, noteOk, OK_CODES } from "./quick-presses";

export type Device = "keys" | "pad" | "touch";

/** Keys with a use in the browser, such as scrolling, which the game prevents. */
const TAKEN_KEYS = ["Space", "ArrowLeft", "ArrowRight", "ArrowUp", "ArrowDown", "F2"];

/** Whoever types one of these outside a field opens Firefox's search, which then gets all further keys. On French
 * keyboards the key with the 4 types the first one. */
const SEARCH_SIGNS = ["'", "/"];

/** The codes that work in menus, on cards and on maps, whatever the player has bound. */
const MENU_CODES: Readonly<Record<string, readonly string[]>> = {
  forward: ["ArrowUp", "KeyW", "Pad12", "PadUp"],
  back: ["ArrowDown", "KeyS", "Pad13", "PadDown"],
  left: ["ArrowLeft", "KeyA", "Pad14", "PadLeft"],
  right: ["ArrowRight", "KeyD", "Pad15", "PadRight"],
  confirm: OK_CODES,
  cancel: ["Escape", "Pad1"],
  previous: ["Pad4"],
  next: ["Pad5"],
  drop: ["Pad2"],
};
const ALL_MENU_CODES = new Set(Object.values(MENU_CODES).flat());

const SHIFT_KEYS = ["ShiftLeft", "ShiftRight"];
const ALT_KEYS = ["AltLeft", "AltRight"];
const CMD_KEYS = ["MetaLeft", "MetaRight"];
const NO_CODES: readonly string[] = [];

/** The key's code. Both Enter keys have the same one. */
export function codeOf({ code }: KeyboardEvent): string {
  return code === "NumpadEnter" ? "Enter" : code;
}

/** Whether the key chooses characters or ends a word, as when Chinese is written. Browsers give such keys this number.
 * `isComposing` doesn't tell it: on Android it is also true for the Enter after any word, and in Safari it is false for
 * the key that ends a word. */
export function isWriting({ keyCode }: KeyboardEvent): boolean {
  return keyCode === 229;
}

/** Whether the key belongs to a field of the page. A slider needs only the two keys that move it; all others go to
 * the menu. */
export function isTyping({ code, target }: KeyboardEvent): boolean {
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
  /** The codes held now, of keyboard and gamepad. */
  readonly down = new Set<string>();
  /** The codes pressed since the last `endFrame`; below, those released. */
  readonly pressed = new Set<string>();
  readonly released = new Set<string>();
  /** The actions of touch controls that are held, pressed and released. */
  readonly tHeld = new Set<string>();
  readonly tPressed = new Set<string>();
  readonly tReleased = new Set<string>();
  /** Keys whose use in the browser is prevented. Built-in play adds some while it needs them. */
  readonly takenKeys = new Set(TAKEN_KEYS);
  /** Further such keys, which the running mode needs. */
  modeKeys: readonly string[] = NO_CODES;
  /** Whether the buttons of every gamepad count, and not only the first one's. */
  allPads = false;
  /** The device that the player used last. */
  device: Device = startDevice();
  private readonly padHeld = new Set<string>();
  /** The browser's number of the gamepad, or -1. */
  private pad = -1;

  constructor() {
    // This listener comes first, so that it also counts presses that another page element handles.
    window.addEventListener("keydown", (event) => event.repeat || noteOk(codeOf(event), event.timeStamp), {
      capture: true,
    });
    window.addEventListener("keydown", (event) => this.onKeyDown(event));
    window.addEventListener("keyup", (event) => this.onKeyUp(event));
    window.addEventListener("blur", () => this.letGo());
    window.addEventListener(
      "pointerdown",
      (event) => {
        if (event.pointerType === "touch") this.device = "touch";
      },
      // This listener comes before all others, since they may ask for the device.
      { capture: true },
    );
  }

  private onKeyDown(event: KeyboardEvent): void {
    if (isTyping(event)) return;
    if (this.isTaken(event)) event.preventDefault();
    // Of two Shift keys held together, Windows tells only when the second one is released. So the first one may be
    // pressed again, or another key shows that it isn't held any more.
    if (!event.shiftKey) for (const shift of SHIFT_KEYS) if (this.down.has(shift)) this.release(shift);
    if (event.repeat) return;
    const code = codeOf(event);
    this.down.delete(code);
    this.press(code, "keys");
  }

  /** While Cmd is held, a Mac doesn't tell when other keys are released. So they all count as released with it. */
  private onKeyUp(event: KeyboardEvent): void {
    const code = codeOf(event);
    this.release(code);
    if (!CMD_KEYS.includes(code)) return;
    for (const other of this.down) if (!isPadCode(other)) this.release(other);
  }

  /** Whether the game uses a key that also does something in the browser. */
  private isTaken({ altKey, code, ctrlKey, key, metaKey }: KeyboardEvent): boolean {
    const isOwn = (own: string) => this.takenKeys.has(own) || this.modeKeys.includes(own) || isGiven(own);
    if (isOwn(code)) return true;
    if (SEARCH_SIGNS.includes(key) && !altKey && !ctrlKey && !metaKey) return true;
    // With Alt, letters and digits open the browser's menus and change its tabs.
    if (altKey && /^(Key|Digit)/.test(code) && ALT_KEYS.some(isOwn)) return true;
    // Who dives by Ctrl would otherwise save the page or search in it when he steers.
    return ctrlKey && isBound(code) && bindsCtrl();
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

  /** Releases all keys and touch controls when the window loses the focus, since their release can't be heard then.
   * The gamepad's codes stay: they are read again in each frame, and would count as pressed again. */
  private letGo(): void {
    for (const code of this.down) if (!isPadCode(code)) this.down.delete(code);
    for (const action of this.tHeld) this.tReleased.add(action);
    this.tHeld.clear();
  }

  /** Reads the gamepad. Call it first in every frame. */
  poll(): void {
    const before = this.pad;
    this.pad = readPad(this.padHeld, this.allPads);
    // When one of two gamepads leaves, what is held on the other one wasn't meant for the menu that opens.
    const replaced = before >= 0 && this.pad >= 0 && this.pad !== before;
    if (replaced) for (const code of this.padHeld) this.down.add(code);
    for (const code of this.padHeld) {
      if (!this.down.has(code)) noteOk(code, performance.now());
      this.press(code, "pad");
    }
    for (const code of this.down) if (isPadCode(code) && !this.padHeld.has(code)) this.release(code);
  }

  /** Call it last in every frame. */
  endFrame(): void {
    this.pressed.clear();
    this.released.clear();
    this.tPressed.clear();
    this.tReleased.clear();
  }

  /** Tells that a control on the screen is pressed or released, by finger or mouse. */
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

  /** Whether the action is held, or was pressed and released within this frame. */
  held(action: string): boolean {
    return this.tHeld.has(action) || this.anyCode(action, this.down) || this.hit(action);
  }

  hit(action: string): boolean {
    return this.tPressed.has(action) || this.anyCode(action, this.pressed);
  }

  up(action: string): boolean {
    return this.tReleased.has(action) || this.anyCode(action, this.released);
  }

  /** Whether this key was pressed, for what it does by itself. A key that the player has given to an action of the
   * level does nothing else. */
  key(code: string): boolean {
    return this.pressed.has(code) && !isGiven(code);
  }

  keyDown(code: string): boolean {
    return (this.down.has(code) || this.pressed.has(code)) && !isGiven(code);
  }

  touchHeld(action: string): boolean {
    return this.tHeld.has(action);
  }

  /** The first code pressed in this frame that begins with `prefix`. */
  firstPressed(prefix: string): string | null {
    for (const code of this.pressed) if (code.startsWith(prefix)) return code;
    return null;
  }

  /** Steers over cards and maps: by the four directions, `confirm` and `cancel`. Keys that always do one of these do
   * it here, too, whatever they do in play. */
  readonly menuKeys = {
    held: (action: string): boolean =>
      this.tHeld.has(action) || this.anyMenuCode(action, this.down) || this.menuKeys.hit(action),
    hit: (action: string) => this.tPressed.has(action) || this.anyMenuCode(action, this.pressed),
  };

  private anyMenuCode(action: string, codes: ReadonlySet<string>): boolean {
    for (const code of codes) {
      if (MENU_CODES[action]?.includes(code)) return true;
      if (!ALL_MENU_CODES.has(code) && this.isCodeOf(action, code)) return true;
    }
    return false;
  }

  private isCodeOf(action: string, code: string): boolean {
    return (bindings.keys[action]?.includes(code) || bindings.pad[action]?.includes(code)) ?? false;
  }

  /** What the host's own menus read. They know only the fixed codes. */
  menu(): Record<"up" | "down" | "left" | "right" | "ok" | "back", boolean> {
    const any = (action: string) => MENU_CODES[action].some((code) => this.pressed.has(code));
    return {
      up: any("forward"),
      down: any("back"),
      left: any("left"),
      right: any("right"),
      ok: any("confirm"),
      back: any("cancel"),
    };
  }

  /** Forgets all presses of this frame, when a menu has used them. */
  flush(): void {
    this.pressed.clear();
    this.tPressed.clear();
  }

  /** Forgets this frame's presses of one action. */
  consume(action: string): void {
    this.tPressed.delete(action);
    for (const code of this.codes(action)) this.pressed.delete(code);
  }

  /** For test drivers: holds exactly these codes. */
  simHold(codes: readonly string[]): void {
    for (const code of this.down) if (!codes.includes(code)) this.release(code);
    for (const code of codes) this.down.add(code);
  }

  /** For test drivers: presses the code. */
  simPress(code: string): void {
    this.down.add(code);
    this.pressed.add(code);
  }
}
