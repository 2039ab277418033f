import { expect, test } from "vitest";
import { modernise } from "./editions";
import { plain } from "./scripture-modules";

test.each([
  ["La casa<a>es</a>grande,<a>y</a>blanca", "La casa {es} grande, {y} blanca"],
  ["Abre la puerta, y ciérra<a>la</a>; dí<a>lo</a>a todos", "Abre la puerta, y ciérra{la}; dí{lo} a todos"],
  ["Quien no<a>lo</a>vio, y<a>la</a> oyó", "Quien no {lo} vio, y {la} oyó"],
])("added words stand apart, unless they are pronouns after their verb: %s", (markup, text) => {
  expect(plain(markup.replace(/<a>(.*?)<\/a>/g, '<transChange type="added">$1</transChange>'))).toBe(text);
});

test.each([
  ["Canción de David. A LA mar bajé", "A la mar bajé"],
  ["Aleluya. CANTAD en la mar", "Aleluya. Cantad en la mar"],
])("a chapter's first verse loses its title and nothing else: %s", (printed, text) => {
  expect(modernise(printed, true, (word) => word.toLowerCase())).toBe(text);
});
