import { expect, test, vi } from "vitest";
import { storageKey } from "./config";
import { loadJson, removeJson, saveJson } from "./records";
import { stubForbiddenStorage, stubStorage } from "./storage-for-tests";

test.each([
  { stored: undefined, fallback: { a: 1 }, gives: { a: 1 } },
  { stored: "", fallback: { a: 1 }, gives: { a: 1 } },
  { stored: '{"a":5,"c":1}', fallback: { a: 0, b: 2 }, gives: { a: 5, b: 2, c: 1 } },
  { stored: '{"opts":{"x":1}}', fallback: { opts: { x: 0, y: 0 } }, gives: { opts: { x: 1 } } },
  { stored: "[1,2]", fallback: [], gives: [1, 2] },
  { stored: '{"a":1}', fallback: [], gives: { a: 1 } },
  { stored: undefined, fallback: null, gives: null },
  { stored: '{"a":1}', fallback: null, gives: { a: 1 } },
  { stored: "null", fallback: { a: 1 }, gives: { a: 1 } },
  { stored: "7", fallback: { a: 1 }, gives: { a: 1 } },
  { stored: "{broken", fallback: { a: 1 }, gives: { a: 1 } },
])("stored $stored over $fallback gives $gives", ({ stored, fallback, gives }) => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  stubStorage(stored === undefined ? {} : { [storageKey("x")]: stored });
  expect(loadJson("x", fallback as object)).toEqual(gives);
});

test("a loaded record is the caller's own", () => {
  stubStorage();
  const fallback = { list: [1] };
  loadJson("x", fallback).list.push(2);
  expect(fallback).toEqual({ list: [1] });
});

test("saves and removes under the game's key", () => {
  const entries = stubStorage();
  saveJson("pirate.save", { coins: 3 });
  expect(entries).toEqual({ "brinewake.pirate.save": '{"coins":3}' });
  removeJson("pirate.save");
  expect(entries).toEqual({});
});

test("what can't be written as JSON leaves the stored record", () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const entries = stubStorage({ [storageKey("x")]: "{}" });
  saveJson("x", 1n);
  expect(entries).toEqual({ [storageKey("x")]: "{}" });
});

test("forbidden storage counts as empty, and the console tells it once", () => {
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  warn.mockClear();
  stubForbiddenStorage();
  saveJson("x", { a: 2 });
  expect(loadJson("x", { a: 1 })).toEqual({ a: 1 });
  removeJson("x");
  expect(warn).toHaveBeenCalledTimes(1);
});
