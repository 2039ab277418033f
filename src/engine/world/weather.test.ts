import { describe, expect, test, vi } from "vitest";
import type { WeatherDef } from "../level/level-def";
import { Weather } from "./weather";

const TARGET = { x: 0, y: 0, z: 0 };

function strikesIn(seconds: number, def: WeatherDef, strength = 1): number {
  const weather = new Weather(def);
  weather.strength = strength;
  let strikes = 0;
  weather.onLightning = () => strikes++;
  for (let t = 0; t < seconds; t += 0.1) weather.update(0.1, TARGET, 20, 10, 0);
  return strikes;
}

describe("weather", () => {
  test.each([
    [{ type: "snow" }, 650],
    [{ type: "snow", intensity: 5 }, 1300],
    [{ type: "snow", intensity: 0 }, 65],
  ] satisfies [WeatherDef, number][])("%o has %i flakes", (def, count) => {
    expect(new Weather(def).mesh?.count).toBe(count);
  });

  test("lightning strikes after six seconds of strong rain, and nowhere else", () => {
    expect(strikesIn(5.5, { type: "rain" })).toBe(0);
    expect(strikesIn(6.5, { type: "rain" })).toBe(1);
    expect(strikesIn(30, { type: "rain", lightning: false })).toBe(0);
    expect(strikesIn(30, { type: "rain" }, 0.5)).toBe(0);
    expect(strikesIn(30, { type: "embers" })).toBe(0);
  });

  test("flakes stay around the target when the view suddenly gets smaller", () => {
    const weather = new Weather({ type: "snow" });
    weather.update(0.01, TARGET, 60, 34, 0);
    weather.update(0.01, TARGET, 10, 6, 0);
    for (let i = 0; i < weather.pos.length; i += 3) {
      expect(Math.abs(weather.pos[i])).toBeLessThanOrEqual(6.5);
      expect(Math.abs(weather.pos[i + 1])).toBeLessThanOrEqual(3.9);
    }
  });

  test("a view that suddenly gets larger, as on a turned phone, is evenly filled", () => {
    const weather = new Weather({ type: "snow" });
    weather.update(0.01, TARGET, 10, 20, 0);
    weather.update(0.01, TARGET, 40, 20, 0);
    const inMargins = weather.pos.filter((place, i) => i % 3 === 0 && Math.abs(place) > 6.5).length;
    const share = inMargins / weather.phase.length;
    expect(share).toBeGreaterThan(0.6);
    expect(share).toBeLessThan(0.9);
  });

  test("an unknown kind is no weather", () => {
    const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
    const weather = new Weather({ type: "frogs" } as unknown as WeatherDef);
    weather.update(0.1, TARGET, 20, 10, 0);
    expect([weather.type, weather.mesh, weather.tint().amount]).toEqual(["none", null, 0]);
    expect(warn).toHaveBeenCalledOnce();
    warn.mockRestore();
  });
});
