import { expect, test, vi } from "vitest";
import { keyLabel, learnKeyNames, learnKeyNamesBy, padLabel } from "./key-names";

test("keys and buttons have readable names", () => {
  expect(["Semicolon", "KeyQ", "Digit1", "Numpad7", "F5", "Space"].map(keyLabel)).toEqual([
    ";",
    "Q",
    "1",
    "Num 7",
    "F5",
    "Space",
  ]);
  expect(["PadLeft", "Pad16", "Pad20"].map(padLabel)).toEqual(["L ←", "Xbox", "#20"]);
});

test("a key has the name that is printed on it, if the browser knows it", async () => {
  const french = new Map([
    ["KeyW", "z"],
    ["Semicolon", "m"],
    ["Digit1", "&"],
  ]);
  const named = async (keyboard?: object) => {
    vi.stubGlobal("navigator", { keyboard });
    await learnKeyNames();
    return ["KeyW", "Semicolon", "Digit1", "KeyR"].map(keyLabel);
  };
  expect(await named({ getLayoutMap: async () => french })).toEqual(["Z", "M", "1", "R"]);
  const refuse = () => Promise.reject(new DOMException("not allowed", "SecurityError"));
  expect(await named({ getLayoutMap: refuse })).toEqual(["W", ";", "1", "R"]);
  expect(await named()).toEqual(["W", ";", "1", "R"]);
  const typed = [
    { code: "KeyR", key: "r" },
    // With Shift, this is a Spanish keyboard's sign.
    { code: "Period", key: ":" },
    { code: "KeyA", key: "q" },
  ];
  expect(typed.map(learnKeyNamesBy)).toEqual([false, false, true]);
  expect(["KeyW", "Semicolon", "Digit1", "KeyR", "Period"].map(keyLabel)).toEqual(["Z", "M", "1", "R", ":"]);
});
