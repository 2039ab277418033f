import { expect, test } from "vitest";
import { amount, readWith, tableOf } from "./checks";

test("a table accepts any name, even one that every object already has", () => {
  const stored: unknown = JSON.parse('{"coins":3,"__proto__":7,"stars":"many"}');
  const left: string[] = [];
  const table = readWith(tableOf(amount(0)), stored, (place) => left.push(place));
  expect(Object.entries(table)).toEqual([
    ["coins", 3],
    ["__proto__", 7],
  ]);
  expect(left).toEqual(["stars"]);
});
