import { expect, test } from "vitest";
import { rebind } from "../input/bindings";
import { stubStorage } from "../platform/storage-for-tests";
import { pressNames } from "./hint-line";

test("actions are named as the player bound them, and codes on their own device alone", () => {
  stubStorage();
  rebind("keys", "attack", "KeyL");
  const press = ["attack", "left", "KeyQ", "Pad4"];
  expect(pressNames(press, "keys")).toEqual(["L", "←", "Q"]);
  expect(pressNames(press, "pad")).toEqual(["X", "L ←", "LB"]);
});
