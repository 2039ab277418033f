import { expect, test } from "vitest";
import { readWith } from "../../../core/checks";
import { rankRows } from "./ranking";

test("other people's rows can neither turn the writing around them nor fill the page", () => {
  const name = `\u202e\u2067Bia ${"🦉".repeat(99)}`;
  const [row] = readWith(rankRows, [{ uid: "b", name, avatar: "<b>", ch: -5 }], () => {});
  expect(row).toEqual({ uid: "b", name: `Bia ${"🦉".repeat(20)}`, avatar: "🐑", ch: 0, streak: 0 });
});
