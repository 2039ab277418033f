import { expect, test } from "vitest";
import { listenFor, rebind } from "../input/bindings";
import { stubStorage } from "../platform/storage-for-tests";
import { OwnKeys } from "./own-keys";

test("a key that the player has given away does nothing else, and no action is left without one", () => {
  stubStorage();
  listenFor({ actions: ["pause", "mute"] });
  const keys = new OwnKeys({ jump: ["Space", "KeyJ"], turn: ["KeyQ"] }, ["KeyZ", "KeyX"]);
  expect(keys.codes).toEqual({ jump: ["Space", "KeyJ"], turn: ["KeyQ"] });
  rebind("keys", "pause", "KeyQ");
  expect(keys.codes).toEqual({ jump: ["Space", "KeyJ"], turn: ["KeyZ"] });
  rebind("keys", "mute", "KeyZ");
  expect(keys.codes).toEqual({ jump: ["Space", "KeyJ"], turn: ["KeyX"] });
});
