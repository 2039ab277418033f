import { expect, it } from "vitest";
import { addThing, noThings } from "./level-things";

it.each([
  ["filhote", { babies: [{ colour: "bege" }] }],
  ["filhote:cinza", { babies: [{ colour: "cinza" }] }],
  ["gato", { foes: [{ kind: "cat", sheet: "gato_vira_lata" }] }],
  ["gato:gato_preto", { foes: [{ kind: "cat", sheet: "gato_preto" }] }],
  ["croco:5", { foes: [{ kind: "croc", range: 5 }] }],
  ["croco:far", { foes: [{ kind: "croc", range: 3 }] }],
  ["croco:0", { foes: [{ kind: "croc", range: 3 }] }],
  ["item:vaso", { items: [{ kind: "vaso" }] }],
  ["item", { items: [{ kind: "xicara" }] }],
  ["toca", { door: { x: 4, y: 1.5 } }],
])("the tag %s gives its thing", (tag, found) => {
  const things = noThings();
  expect(addThing(things, { type: "thing", pos: [4, 2, 0], tag }, () => 0.5)).toBe(true);
  expect(things).toMatchObject(found);
});

it("leaves all other entities to the level", () => {
  const things = noThings();
  for (const tag of ["fundo:rc_janela", "lobo", "", undefined]) {
    expect(addThing(things, { type: "thing", pos: [4, 2, 0], tag }, () => 0.5)).toBe(false);
  }
  expect(addThing(things, { type: "star", pos: [4, 2, 0], tag: "gato" }, () => 0.5)).toBe(false);
});
