import { expect, test } from "vitest";
import { PIRATE_DEFAULTS } from "./rules/config";
import { crewScale, readSwitches, urlParam } from "./switches";

test.each([
  ["?boss=3", "boss", "3"],
  ["?level=jogo&boss", "boss", ""],
  ["?level=jogo/fleet=all/boss=2", "fleet", "all"],
  ["?bosses=3", "boss", null],
  ["?level=boss", "boss", null],
])("%s: %s is %s", (search, name, value) => {
  expect(urlParam(name, search)).toBe(value);
});

test("switches that are absent force nothing", () => {
  expect(readSwitches("?level=jogo")).toEqual({ survivor: false, boss: null, fleet: null });
  expect(readSwitches("?survivor&boss=x").survivor).toBe(true);
});

test.each([
  ["", true, 1.5],
  ["", false, 0],
  ["?group=0", true, 0],
  ["?group", false, 1.5],
  ["?group=2", false, 3],
])("crews with %s and the setting %s have the size %s", (search, crew, size) => {
  expect(crewScale({ ...PIRATE_DEFAULTS, crew, crewSize: 1.5 }, search)).toBe(size);
});
