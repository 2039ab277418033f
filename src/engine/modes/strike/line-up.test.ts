import { expect, test } from "vitest";
import { lineUp } from "./line-up";

test("friends and enemies get their looks in turn, and no two bots have the same name", () => {
  const coats = lineUp(5, "lumo").map(({ sheet, team }) => `${team}:${sheet}`);
  expect(coats).toEqual([
    ...["lumo", "esquilo", "macaco", "rato_preto", "esquilo"].map((sheet) => `0:${sheet}`),
    ...["rato_princesa", "macaco", "rato_rei", "lumo", "esquilo"].map((sheet) => `1:${sheet}`),
  ]);
  const crowd = lineUp(10, "rato");
  expect(crowd.filter(({ human }) => human)).toEqual([crowd[0]]);
  expect(new Set(crowd.map(({ name }) => name)).size).toBe(20);
});
