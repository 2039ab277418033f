import { beforeEach, expect, test, vi } from "vitest";
import { stubStorage } from "../platform/storage-for-tests";
import { lookAgain } from "../platform/stored-record";
import { bindings, listenFor, rebind, resetBindings } from "./bindings";

let entries: Record<string, string>;

beforeEach(() => {
  entries = stubStorage();
  resetBindings();
});

test("two actions swap their codes, and only what changed is stored", () => {
  expect(rebind("keys", "jump", "KeyW")).toBe("forward");
  expect(bindings.keys.jump).toEqual(["KeyW"]);
  expect(bindings.keys.forward).toEqual(["ArrowUp", "Space"]);
  expect(JSON.parse(entries["brinewake.controls"])).toEqual({
    keys: { jump: ["KeyW"], forward: ["ArrowUp", "Space"] },
    pad: {},
  });
  resetBindings();
  expect(bindings.keys.jump).toEqual(["Space"]);
  expect(entries).toEqual({});
});

test.each([
  { device: "keys", action: "left", code: "ArrowLeft", codes: ["ArrowLeft", "KeyA"] },
  { device: "keys", action: "left", code: "KeyA", codes: ["KeyA"] },
  { device: "pad", action: "mute", code: "Pad8", codes: ["Pad8"] },
] as const)("$action takes $code and nobody loses it", ({ device, action, code, codes }) => {
  expect(rebind(device, action, code)).toBeNull();
  expect(bindings[device][action]).toEqual(codes);
});

test("the player is told of the action that he uses in this level", () => {
  listenFor({ actions: ["pause", "mute", "left", "right", "jump"] });
  expect(rebind("keys", "left", "Space")).toBe("jump");
  listenFor({ actions: ["pause", "mute", "dash"] });
  expect(rebind("pad", "mute", "Pad2")).toBe("dash");
  listenFor({ actions: [] });
});

test("a key that pauses or silences is lost without exchange, but one key always pauses", () => {
  expect(rebind("keys", "interact", "KeyP")).toBe("pause");
  expect(rebind("keys", "left", "KeyN")).toBe("mute");
  expect([bindings.keys.pause, bindings.keys.mute]).toEqual([["Escape"], []]);
  expect(rebind("pad", "jump", "Pad9")).toBe("pause");
  expect([bindings.pad.jump, bindings.pad.pause]).toEqual([["Pad0"], ["Pad9"]]);
});

test("Escape steers nobody, whatever pauses instead", () => {
  expect(rebind("keys", "pause", "KeyA")).toBe("left");
  expect([bindings.keys.pause, bindings.keys.left]).toEqual([
    ["KeyA", "Escape"],
    ["ArrowLeft", "KeyP"],
  ]);
});

test("an action that gets its own key again takes it from no other", () => {
  rebind("keys", "ascend", "Space");
  expect([bindings.keys.jump, bindings.keys.ascend]).toEqual([["Space"], ["Space", "KeyR"]]);
});

test.each([
  "{broken",
  "[]",
  '{"keys":{"left":"KeyL","right":[1]},"pad":7}',
  '{"keys":{"left":["constructor"]}}',
])("unusable controls %s give the defaults", (stored) => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  entries["brinewake.controls"] = stored;
  lookAgain();
  expect(bindings.keys.left).toEqual(["ArrowLeft", "KeyA"]);
  expect(bindings.keys.right).toEqual(["ArrowRight", "KeyD"]);
});

test("what older controls took from Pause comes back to it, and what they gave it in exchange doesn't pause", () => {
  entries["brinewake.controls"] =
    '{"keys":{"interact":["KeyP"],"pause":["Escape","KeyF"]},"pad":{"mute":["Pad9"],"pause":[]}}';
  lookAgain();
  listenFor({ actions: ["pause", "mute"] });
  const { keys, pad } = bindings;
  expect([keys.pause, pad.pause, pad.mute]).toEqual([["Escape"], ["Pad9"], []]);
  listenFor({ actions: [] });
});

test("changes from another window are kept", () => {
  expect(bindings.keys.jump).toEqual(["Space"]);
  entries["brinewake.controls"] = '{"keys":{"jump":["KeyB"]},"pad":{}}';
  rebind("keys", "mute", "KeyV");
  rebind("keys", "dash", "KeyB");
  expect([bindings.keys.jump, bindings.keys.mute]).toEqual([["ShiftLeft"], ["KeyV"]]);
});
