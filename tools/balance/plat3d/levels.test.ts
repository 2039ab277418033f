// Each level can be finished without being hurt, and every cheese in it can be reached.
import { expect, test } from "vitest";
import { loadLevel, playLevel } from "./play-level";
import { ROUTES } from "./routes";

const WAYS = Object.entries(ROUTES).flatMap(([id, { all, main }]) => [
  { id, way: "the short way", legs: main, cheese: false },
  { id, way: "with every cheese", legs: all, cheese: true },
]);

test.each(WAYS)("$id can be finished, $way", ({ cheese, id, legs }) => {
  const { leg, run } = playLevel(loadLevel(id), legs);
  expect(leg).toBe(legs.length);
  if (cheese) expect(run.objects.cheeses.filter(({ taken }) => !taken)).toEqual([]);
});
