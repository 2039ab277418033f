import { expect, test } from "vitest";
import { SPORTS_CATALOGUE, type SportId } from "../rules/catalogue";
import { wordNow, wordOf } from "./button-words";

const BUTTONS = ["hit", "jump", "dive"] as const;

test.each<[SportId, boolean, withBall: string, without: string]>([
  ["soccer", false, "Chutar, Passe, Carrinho", "Carrinho, , Carrinho"],
  ["hockey", false, "Chutar, Passe, ", "Tranco, , Tranco"],
  ["dodgeball", false, "Arremessar, Passe, ", "Agarrar, , Esquivar"],
  ["volley", true, "Bater, Pular (salto), Mergulho", "Bater, Pular (salto), Mergulho"],
])("in %s, a button only names what it does now", (sport, alone, withBall, without) => {
  const words = (hasBall: boolean) =>
    BUTTONS.map((name) => wordNow(SPORTS_CATALOGUE[sport], name, hasBall, alone)).join(", ");
  expect([words(true), words(false)]).toEqual([withBall, without]);
});

test("a basketball player without a mate is offered no pass", () => {
  const { basket } = SPORTS_CATALOGUE;
  expect(wordNow(basket, "jump", true, false)).toBe("Passe");
  expect(wordNow(basket, "jump", true, true)).toBe(wordNow(basket, "hit", true, true));
  expect([wordOf(basket, "jump"), wordOf(basket, "jump", true)]).toEqual(["Passe / pulo", "Pular (salto)"]);
});
