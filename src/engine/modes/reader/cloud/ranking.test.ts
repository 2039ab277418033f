import { expect, test } from "vitest";
import { readWith } from "../../../core/checks";
import { rankRows } from "./ranking";

test("names and numbers of other people can neither change the direction of the text around them nor fill the page", () => {
  const name = `\u202e\u2067Bia ${"🦉".repeat(99)}`;
  const [row] = readWith(rankRows, [{ uid: "b", name, avatar: "<b>", ch: -5 }], () => {});
  expect(row).toEqual({ uid: "b", name: `Bia ${"🦉".repeat(20)}`, avatar: "🐑", ch: 0, streak: 0 });
});
