import { beforeEach, expect, test, vi } from "vitest";
import { stubStorage } from "../platform/storage-for-tests";
import { listenFor, rebind, resetBindings } from "./bindings";
import { Input } from "./input";
import { noteView } from "./quick-presses";

class FakeElement extends EventTarget {
  isContentEditable = false;
}
class FakeField extends FakeElement {}

let page: EventTarget;
let pads: (object | null)[];
let input: Input;

beforeEach(() => {
  stubStorage();
  page = Object.assign(new EventTarget(), {
    location: { search: "" },
    matchMedia: () => ({ matches: false }),
  });
  pads = [];
  vi.stubGlobal("window", page);
  vi.stubGlobal("navigator", { getGamepads: () => pads });
  vi.stubGlobal("HTMLElement", FakeElement);
  vi.stubGlobal("HTMLInputElement", FakeField);
  vi.stubGlobal("HTMLTextAreaElement", FakeField);
  input = new Input();
});

/** Sends an event to the page. True when the browser's own handling was prevented. */
function send(type: string, fields: object = {}): boolean {
  const event = new Event(type, { cancelable: true });
  for (const [name, value] of Object.entries(fields)) Object.defineProperty(event, name, { value });
  return !page.dispatchEvent(event);
}

const pad = (buttons: readonly number[], axes: readonly number[] = [0, 0]) => ({
  connected: true,
  buttons: buttons.map((value) => ({ pressed: value === 1, value })),
  axes,
});

test("a key is hit once, held while down, and up once; repeats count for nothing", () => {
  expect(send("keydown", { code: "Space" })).toBe(true);
  expect([input.hit("jump"), input.held("jump")]).toEqual([true, true]);
  input.endFrame();
  expect(send("keydown", { code: "Space", repeat: true })).toBe(true);
  expect([input.hit("jump"), input.held("jump")]).toEqual([false, true]);
  send("keyup", { code: "Space" });
  expect([input.held("jump"), input.up("jump")]).toEqual([false, true]);
  input.endFrame();
  expect(input.up("jump")).toBe(false);
});

test("a control on the screen is hit once, held while down, and up once, too", () => {
  const after = (down: boolean) => {
    input.touch("jump", down);
    const now = [input.hit("jump"), input.held("jump"), input.up("jump")];
    input.endFrame();
    return now;
  };
  expect([after(true), after(true), after(false), after(false)]).toEqual([
    [true, true, false],
    [false, true, false],
    [false, false, true],
    [false, false, false],
  ]);
});

test("a press that ends within its frame counts as held in that frame", () => {
  const held = () => [input.held("jump"), input.keyDown("Space"), input.menuKeys.held("confirm")];
  send("keydown", { code: "Space" });
  send("keyup", { code: "Space" });
  expect(held()).toEqual([true, true, true]);
  input.endFrame();
  expect(held()).toEqual([false, false, false]);
});

test("a key whose release was never told can be pressed again", () => {
  send("keydown", { code: "Space" });
  input.endFrame();
  send("keydown", { code: "Space" });
  expect(input.hit("jump")).toBe(true);
  for (const code of ["ShiftLeft", "ShiftRight"]) send("keydown", { code, shiftKey: true });
  send("keyup", { code: "ShiftRight" });
  input.endFrame();
  expect(input.keyDown("ShiftLeft")).toBe(true);
  send("keydown", { code: "KeyA" });
  expect(input.keyDown("ShiftLeft")).toBe(false);
});

test("with Cmd, all keys are let go, since a Mac doesn't tell their release, but no gamepad's button", () => {
  pads = [pad([0, 0, 1])];
  input.poll();
  send("keydown", { code: "KeyW" });
  send("keydown", { code: "MetaLeft", metaKey: true });
  send("keydown", { code: "KeyA", metaKey: true });
  input.endFrame();
  const held = () => ["forward", "left", "blue"].filter((action) => input.held(action));
  expect(held()).toEqual(["forward", "left", "blue"]);
  send("keyup", { code: "MetaLeft" });
  expect([held(), input.up("left")]).toEqual([["blue"], true]);
});

test("while a mode uses Alt, letters and digits with it are the game's, too", () => {
  const taken = () => ["KeyD", "Digit1", "F4"].map((code) => send("keydown", { code, altKey: true }));
  expect(taken()).toEqual([false, false, false]);
  input.modeKeys = ["AltLeft"];
  expect(taken()).toEqual([true, true, false]);
});

test("a key that types the sign for searching the page, as the 4 does on French keyboards, opens no search", () => {
  const taken = (fields: object) => send("keydown", { code: "Digit4", ...fields });
  expect([taken({ key: "'" }), taken({ key: "4" }), taken({ key: "'", ctrlKey: true })]).toEqual([
    true,
    false,
    false,
  ]);
});

test("a quick second press chooses nothing in a view that the first press has opened", () => {
  const choose = (timeStamp: number) => {
    send("keydown", { code: "Enter", timeStamp });
    const { ok } = input.menu();
    send("keyup", { code: "Enter" });
    input.endFrame();
    return ok;
  };
  const now = performance.now();
  expect([choose(now - 900), choose(now - 800)]).toEqual([true, true]);
  noteView();
  expect([choose(now - 700), choose(now - 100)]).toEqual([false, true]);
});

test("a player who starts with Enter can jump at once", () => {
  const now = performance.now();
  send("keydown", { code: "Enter", timeStamp: now - 200 });
  noteView();
  send("keydown", { code: "Space", timeStamp: now - 100 });
  expect(input.hit("jump")).toBe(true);
});

test("typing into a text field doesn't control the game", () => {
  expect(send("keydown", { code: "Space", target: new FakeField() })).toBe(false);
  expect(input.held("jump")).toBe(false);
});

test("a slider keeps the keys that move it, and the menu gets the rest", () => {
  const target = Object.assign(new FakeField(), { type: "range" });
  expect(send("keydown", { code: "ArrowLeft", target })).toBe(false);
  expect(send("keydown", { code: "ArrowDown", target })).toBe(true);
  expect(input.menu()).toMatchObject({ up: false, down: true });
});

test("when the window loses the focus, keys and touches are released, and held buttons aren't pressed again", () => {
  pads = [pad([0, 0, 0, 0, 1])];
  input.poll();
  input.endFrame();
  send("keydown", { code: "KeyA" });
  input.touch("jump", true);
  input.endFrame();
  send("blur");
  expect([input.held("left"), input.held("jump"), input.up("jump")]).toEqual([false, false, true]);
  input.poll();
  expect([input.held("rotateLeft"), input.hit("rotateLeft")]).toEqual([true, false]);
});

test("stick and buttons count past half way, and the device follows the last press", () => {
  pads = [null, pad([0.4], [-0.5, 0])];
  input.poll();
  expect([input.held("left"), input.held("jump"), input.device]).toEqual([false, false, "keys"]);
  pads = [null, pad([1], [-0.6, 0])];
  input.poll();
  expect([input.hit("left"), input.hit("jump"), input.device]).toEqual([true, true, "pad"]);
  expect(input.firstPressed("Pad")).toBe("Pad0");
  send("pointerdown", { pointerType: "touch" });
  input.poll();
  expect(input.device).toBe("touch");
  // A mouse on a control of the screen doesn't count as touch.
  send("keydown", { code: "KeyZ" });
  input.touch("dash", true);
  expect([input.held("dash"), input.device]).toEqual([true, "keys"]);
  input.endFrame();
  pads = [];
  input.poll();
  expect([input.held("left"), input.up("jump")]).toEqual([false, true]);
});

test("a press that a menu has used does nothing else", () => {
  send("keydown", { code: "Enter" });
  expect(input.menu()).toMatchObject({ up: false, down: false, ok: true, back: false });
  input.touch("confirm", true);
  input.flush();
  expect([input.hit("confirm"), input.held("confirm")]).toEqual([false, true]);
  input.touch("jump", true);
  send("keydown", { code: "Space" });
  input.consume("jump");
  expect(input.hit("jump")).toBe(false);
});

test("a key that the player has given to an action does nothing else, but cards keep their keys", () => {
  resetBindings();
  listenFor({ actions: ["forward", "jump", "confirm"] });
  rebind("keys", "jump", "KeyW");
  rebind("keys", "forward", "KeyI");
  const press = (code: string) => {
    send("keydown", { code });
    const { menuKeys } = input;
    const done = ["forward", "jump", "confirm"].filter((action) => input.hit(action));
    const onCards = ["forward", "confirm"].filter((action) => menuKeys.hit(action));
    const byItself = input.key(code);
    input.endFrame();
    return { done, onCards, byItself };
  };
  expect(press("KeyI")).toEqual({ done: ["forward"], onCards: ["forward"], byItself: false });
  expect(press("KeyW")).toEqual({ done: ["jump"], onCards: ["forward"], byItself: false });
  expect(press("Space")).toEqual({ done: ["forward"], onCards: ["confirm"], byItself: false });
  expect(press("KeyM")).toEqual({ done: [], onCards: [], byItself: true });
});

test("the browser doesn't use a key that the player has bound", () => {
  resetBindings();
  listenFor({ actions: ["forward", "descend"] });
  expect([send("keydown", { code: "Tab" }), send("keydown", { code: "KeyS", ctrlKey: true })]).toEqual([
    false,
    false,
  ]);
  rebind("keys", "forward", "Tab");
  expect(send("keydown", { code: "Tab" })).toBe(true);
  expect(send("keydown", { code: "KeyC", ctrlKey: true })).toBe(true);
});

test("when one of two gamepads leaves, a button that is held on the other one isn't pressed anew", () => {
  const [first, second] = [pad([0, 0, 0]), pad([0, 0, 1])].map((each, index) => ({ ...each, index }));
  const presses = (...connected: (object | null)[]) => {
    pads = connected;
    input.poll();
    const code = input.firstPressed("Pad");
    input.endFrame();
    return code;
  };
  expect([presses(first, second), presses(null, second)]).toEqual([null, null]);
  expect([presses(null, { ...first, index: 1 }), presses(null, second)]).toEqual([null, "Pad2"]);
});

test("a second gamepad presses buttons only where two people may play, and pedals that rest at full tilt never do", () => {
  const other = (mapping: string) => ({ ...pad([0, 1], [0, -1]), mapping, index: 3 });
  const menu = (mapping: string, allPads: boolean) => {
    pads = [pad([0]), other(mapping)];
    input.allPads = allPads;
    input.poll();
    const { back, up } = input.menu();
    input.endFrame();
    return [back, up];
  };
  expect([menu("standard", false), menu("", true), menu("standard", true)]).toEqual([
    [false, false],
    [false, false],
    [true, true],
  ]);
});

test("of two people, one may press buttons on a gamepad that the browser doesn't know", () => {
  pads = [
    { ...pad([0, 1]), mapping: "", index: 4 },
    { ...pad([0]), mapping: "standard", index: 9 },
  ];
  input.allPads = true;
  input.poll();
  expect(input.menu().back).toBe(true);
});

test("a steering wheel whose pedals rest at full tilt steers nothing, and the gamepad beside it counts", () => {
  const wheel = { ...pad([0, 0], [0, 1]), mapping: "", index: 5 };
  const steered = (...connected: object[]) => {
    pads = connected;
    input.poll();
    input.endFrame();
    return ["back", "left"].filter((action) => input.held(action));
  };
  expect(steered(wheel)).toEqual([]);
  expect(steered(wheel, { ...pad([0], [-1, 0]), mapping: "standard", index: 6 })).toEqual(["left"]);
  // Some keyboards are listed as gamepads, too.
  const keyboard = { ...pad([0]), mapping: "", index: 7 };
  expect(steered(keyboard, { ...pad([0], [-1, 0]), mapping: "standard", index: 8 })).toEqual(["left"]);
});

test("a page that may not read gamepads still works", () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  vi.stubGlobal("navigator", {
    getGamepads: () => {
      throw new DOMException("not allowed", "SecurityError");
    },
  });
  input.poll();
  expect(input.held("jump")).toBe(false);
});
