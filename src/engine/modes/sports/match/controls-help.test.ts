import { beforeEach, expect, test, vi } from "vitest";
import { listenFor, rebind } from "../../../input/bindings";
import { learnKeyNames } from "../../../input/key-names";
import { stubStorage } from "../../../platform/storage-for-tests";
import { setLanguage } from "../../../texts/translate";
import { SPORTS_CATALOGUE, type SportId } from "../rules/catalogue";
import { controlsHelp } from "./controls-help";
import { listenedIn } from "./player-inputs";

function listenTo(sport: SportId, two = false) {
  const { actions, keys } = listenedIn(SPORTS_CATALOGUE[sport], two);
  listenFor({ actions: ["pause", "mute", ...(Object.keys(actions!) as "left"[])], keys });
  return SPORTS_CATALOGUE[sport];
}

beforeEach(() => {
  stubStorage();
  setLanguage("pt");
});

test("the usual keys", () => {
  expect(controlsHelp(listenTo("volley"), false, false)).toBe(
    "↑←↓→/WASD andam · Espaço pula · J ou clique: bater (no ar = cortada) · Shift: mergulho",
  );
  expect(controlsHelp(listenTo("tennis"), false, true)).toMatch(
    /^↑←↓→\/WASD andam · Espaço\/J ou clique: bater/,
  );
  expect(controlsHelp(listenTo("tennis", true), true, true)).toMatch(/Shift D\/Enter bate · “\.” balão$/);
  expect(controlsHelp(listenTo("volley", true), true, false)).toBe(
    "J1: WASD · Espaço pula · F bate · Shift mergulha   |   J2: ↑←↓→ · Enter pula · Shift D bate · Ctrl D/“,” mergulha",
  );
});

test("keys that the player has chosen, and those of a French keyboard", async () => {
  const volley = listenTo("volley");
  for (const [action, code] of [
    ["forward", "KeyI"],
    ["left", "KeyJ"],
    ["back", "KeyK"],
    ["right", "KeyL"],
    ["ascend", "KeyB"],
    ["attack", "KeyF"],
  ] as const) {
    rebind("keys", action, code);
  }
  expect(controlsHelp(volley, false, false)).toMatch(/^IJKL\/WASD andam · B pula · F ou clique/);

  const signs = new Map([
    ["KeyW", "z"],
    ["KeyA", "q"],
  ]);
  vi.stubGlobal("navigator", { keyboard: { getLayoutMap: async () => signs } });
  await learnKeyNames();
  expect(controlsHelp(listenTo("volley", true), true, false)).toMatch(/^J1: ZQSD · /);
});

test("two people keep their keys, whatever one player has bound", () => {
  listenTo("volley");
  rebind("keys", "ascend", "KeyF");
  expect(controlsHelp(listenTo("volley", true), true, false)).toMatch(/F bate/);
  rebind("keys", "pause", "KeyF");
  expect(controlsHelp(listenTo("volley", true), true, false)).toMatch(/R bate/);
});

test("basketball players without mates jump instead of passing", () => {
  const basket = listenTo("basket");
  const lines = (alone: boolean) => controlsHelp(basket, false, alone) + controlsHelp(basket, true, alone);
  expect(lines(false)).toMatch(/passe.*passa/);
  expect(lines(true)).not.toMatch(/pass[ae]/);
});
