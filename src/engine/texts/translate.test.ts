import { beforeEach, expect, test, vi } from "vitest";
import { stubForbiddenStorage, stubStorage } from "../platform/storage-for-tests";
import { overlayTexts } from "./text-table";

const root = { lang: "", setAttribute: (_name: string, value: string) => (root.lang = value) };

/** Starts the texts again, as a page at this address would. */
async function start({ query = "", browser = "en-US" } = {}) {
  vi.stubGlobal("location", { search: query });
  vi.stubGlobal("navigator", { language: browser });
  vi.stubGlobal("document", { documentElement: root });
  vi.resetModules();
  return import("./translate");
}

beforeEach(() => {
  stubStorage();
});

test.each([
  { query: "?lang=fr", stored: "es", browser: "pt-BR", starts: "fr" },
  { query: "?lang=FR", stored: "es", browser: "pt-BR", starts: "es" },
  { query: "", stored: "zh", browser: "fr-CA", starts: "zh" },
  { query: "", stored: "toString", browser: "fr-CA", starts: "fr" },
  { query: "", stored: "", browser: "de-DE", starts: "en" },
])("address $query, stored $stored, browser $browser: starts in $starts", async (given) => {
  const entries = stubStorage(given.stored ? { "brinewake.lang": given.stored } : {});
  const before = { ...entries };
  const { getLanguage } = await start(given);
  expect(getLanguage()).toBe(given.starts);
  expect(root.lang).toBe(given.starts);
  expect(entries).toEqual(before);
});

test("fills placeholders, also in texts that the table doesn't know", async () => {
  const { translate, setLanguage } = await start();
  expect(translate("nível {n}", { n: 3 })).toBe("level 3");
  expect(translate("BEST {n}", { n: 12 })).toBe("BEST 12");
  expect(translate("{a} and {a}, {b}", { a: "$&" })).toBe("$& and $&, {b}");
  expect(translate("constructor")).toBe("constructor");
  setLanguage("pt");
  expect(translate("nível {n}", { n: 3 })).toBe("nível 3");
  expect(translate("BEST {n}", { n: 12 })).toBe("RECORDE 12");
});

test("a word after a number has the right form", async () => {
  const { translate, setLanguage } = await start();
  expect([1, 2, "1", "1.000"].map((n) => translate("{n} estrelas", { n }))).toEqual([
    "1 star",
    "2 stars",
    "1 star",
    "1.000 stars",
  ]);
  setLanguage("pt");
  expect(translate("Faltam {n} estrelas para abrir o portal", { n: 1 })).toBe(
    "Falta 1 estrela para abrir o portal",
  );
  setLanguage("fr");
  expect([0, 1, 2].map((n) => translate("{n} estrelas", { n }))).toEqual([
    "0 étoile",
    "1 étoile",
    "2 étoiles",
  ]);
});

test("each language has its own colon and quotation marks", async () => {
  const { colon, quoted, setLanguage } = await start();
  const marks = ["en", "es", "fr", "zh"].map((code) => {
    setLanguage(code);
    return `A${colon()}${quoted("B")}`;
  });
  expect(marks).toEqual(["A: “B”", "A: «B»", "A\u00a0: «\u00a0B\u00a0»", "A：“B”"]);
});

test("a choice is stored and reported to every listener once, and an unknown one does nothing", async () => {
  const entries = stubStorage();
  const { setLanguage, onLanguageChange, getLanguage } = await start();
  const tell = vi.fn();
  onLanguageChange(tell);
  onLanguageChange(tell);
  setLanguage("es");
  setLanguage("es");
  setLanguage("de");
  expect(tell).toHaveBeenCalledTimes(2);
  expect(getLanguage()).toBe("es");
  expect(entries).toEqual({ "brinewake.lang": "es" });
});

test("without storage the language still changes", async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  stubForbiddenStorage();
  const { setLanguage, getLanguage } = await start();
  setLanguage("fr");
  expect(getLanguage()).toBe("fr");
});

test("a replaced table hides the engine's texts and keeps its other members", async () => {
  const { replaceTextTable, translate, TEXT_TABLE } = await start();
  replaceTextTable({ strings: { JOGAR: { en: "GO" } } });
  expect(translate("JOGAR")).toBe("GO");
  expect(translate("Idioma")).toBe("Idioma");
  expect(Object.keys(TEXT_TABLE.languages)).toEqual(["pt", "en", "es", "fr", "zh"]);
});

test("if the engine doesn't know a language, its own texts are English", () => {
  const game = {
    languages: { en: "English", de: "Deutsch" },
    default: "en",
    strings: { "To the hill": { de: "Zum Hügel" }, Voltar: { de: "Zurück" } },
  };
  const engine = { Jogar: { en: "Play" }, Voltar: { en: "Back" }, "BEST {n}": { pt: "RECORDE {n}" } };
  expect(overlayTexts(game, engine).strings).toEqual({
    Jogar: { en: "Play", de: "Play" },
    Voltar: { en: "Back", de: "Zurück" },
    "BEST {n}": { pt: "RECORDE {n}" },
    "To the hill": { de: "Zum Hügel" },
  });
});
