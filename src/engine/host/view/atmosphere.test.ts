import { expect, test } from "vitest";
import { findComponent } from "../../level/components";
import { atmosphereComponent } from "./atmosphere-panel";
import { ATMOSPHERE_DEFAULTS, overlayAtmosphere, resolveAtmosphere } from "./atmosphere-settings";

const resolve = (component: object) =>
  resolveAtmosphere(findComponent([{ type: "atmosphere", ...component }], "atmosphere")!);

test("with a preset the component's own values do not count; without one they do", () => {
  expect(resolve({ preset: "noite", mist: 0.1 }).mist).toBe(0.45);
  expect(resolve({ preset: "custom", mist: 0.1 })).toEqual({ ...ATMOSPHERE_DEFAULTS, mist: 0.1 });
  expect(resolve({ preset: "unknown", mist: 0.1 }).mist).toBe(0.1);
  expect(resolve({}).saturation).toBe(0.75);
});

test("a region lays its values over its preset, or over the level's settings", () => {
  const base = resolve({ preset: "sonho" });
  expect(overlayAtmosphere(base, null)).toBe(base);
  expect(overlayAtmosphere(base, { warmth: 0.5 })).toEqual({ ...base, warmth: 0.5 });
  const night = overlayAtmosphere(base, { preset: "noite", mist: 0.1 });
  expect(night).toEqual({ ...resolve({ preset: "noite" }), mist: 0.1 });
});

test("the copied component gives exactly the settings shown", () => {
  const settings = resolve({ preset: "lagoa" });
  expect(resolve(JSON.parse(atmosphereComponent(settings)))).toEqual(settings);
});
