import { expect, test, vi } from "vitest";
import {
  buttonAction,
  onUiConfigChange,
  patchUiConfig,
  screenConfig,
  uiConfig,
  uiText,
} from "./screens-config";

test("a patch replaces the sections that it names and tells the listeners", () => {
  const told = vi.fn();
  onUiConfigChange(told);
  onUiConfigChange(told);
  const section = { title: "Alto!", layout: { heading: { x: 5 } } };
  const { gameover } = uiConfig;
  patchUiConfig({ pause: section });
  section.layout.heading.x = 9;
  expect(uiConfig.pause).toEqual({ title: "Alto!", layout: { heading: { x: 5 } } });
  expect(uiConfig.gameover).toBe(gameover);
  expect(told).toHaveBeenCalledTimes(1);
});

test("a patch of the wrong kind changes nothing", () => {
  const before = structuredClone(uiConfig);
  for (const rubbish of [null, 7, "title", ["title"], { title: "x" }, { unknown: {} }])
    patchUiConfig(rubbish);
  expect(uiConfig).toEqual(before);
  patchUiConfig({ achievements: { title: 7, back: "Sair", layout: [] } });
  expect(uiConfig.achievements).toEqual({ back: "Sair" });
  expect(uiText(uiConfig.achievements.title).text).toBe("");
  patchUiConfig({ title: { cameraSpin: "fast" }, elements: { screens: 7 } });
  expect(uiConfig.title.cameraSpin).toBe(before.title.cameraSpin);
  expect(uiConfig.elements).toEqual(before.elements);
});

test("buttons from an editor are shown only if they have a text and an action", () => {
  const buttons = [null, {}, { label: 7, action: "play" }, { label: "Ir", action: "play" }];
  patchUiConfig({
    pause: { buttons },
    gameover: { buttons: 7 },
    custom: { a: { buttons, title: 7 }, b: null },
  });
  const [, , , working] = buttons;
  expect([uiConfig.pause.buttons, uiConfig.gameover.buttons]).toEqual([[working], undefined]);
  expect(uiConfig.custom).toEqual({ a: { buttons: [working] } });
});

test("custom screens are found only by their id", () => {
  expect(screenConfig("custom:map")).toBeUndefined();
  patchUiConfig({ custom: { map: { title: "Mapa" } } });
  expect(screenConfig("custom:map")).toEqual({ title: "Mapa" });
  expect(screenConfig("custom:toString")).toBeUndefined();
  expect(buttonAction({ label: "", action: "screen", target: "map" })).toBe("screen:map");
  expect(buttonAction({ label: "", action: "play" })).toBe("play");
});

test("config texts are escaped", () => {
  expect(uiText('<img src="x">').text).toBe("&lt;img src=&quot;x&quot;&gt;");
  expect(uiText("V {version}").text).toBe("V 0.1.0");
});
