import { expect, test } from "vitest";
import { rebind } from "../input/bindings";
import { stubStorage } from "../platform/storage-for-tests";
import { pressNames } from "./hint-line";

test("actions have the names of the player's own keys, and each key or button shows only for its device", () => {
  stubStorage();
  rebind("keys", "attack", "KeyL");
  const press = ["attack", "left", "KeyQ", "Pad4"];
  expect(pressNames(press, "keys")).toEqual(["L", "←", "Q"]);
  expect(pressNames(press, "pad")).toEqual(["X", "L ←", "LB"]);
});
