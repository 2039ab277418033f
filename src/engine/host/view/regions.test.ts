import { expect, test } from "vitest";
import type { LevelDef, WeatherDef } from "../../level/level-def";
import type { Atmosphere } from "./atmosphere";
import type { Environment } from "./environment";
import { Regions } from "./regions";
import type { ViewHost } from "./view-host";

test("a region brings its weather and mood, and gives them back; coming again makes no new weather", () => {
  const snow: WeatherDef = { type: "snow" };
  const hill = { from: [5, 0, 0], to: [9, 3, 9], name: "Hill", weather: snow, atmo: { warmth: 1 } };
  const heard: string[] = [];
  const told: string[] = [];
  const moods: unknown[] = [];
  const player = { x: 0, y: 1, z: 1 };
  const host = {
    level: { def: { weather: { type: "rain" }, regions: [hill] } as Partial<LevelDef> },
    player: () => ({ player }),
    sfx: { ambience: (kind: string) => heard.push(kind) },
    ui: { toast: (text: string) => told.push(text) },
  };
  const weather = { strength: 1 };
  const environment = { weather, addWeather: (_: WeatherDef, strength: number) => ({ strength }) };
  const atmosphere = { enterRegion: (atmo: unknown) => moods.push(atmo) };
  const regions = new Regions(
    host as unknown as ViewHost,
    environment as unknown as Environment,
    atmosphere as unknown as Atmosphere,
  );
  regions.load();
  regions.updateRegions(0.1);
  expect(regions.regionWx).toEqual([null]);

  player.x = 7;
  regions.updateRegions(0.1);
  expect(weather.strength).toBeCloseTo(0.93);
  expect(regions.regionWx[0]!.strength).toBeCloseTo(0.07);
  const [made] = regions.regionWx;

  player.x = 0;
  regions.updateRegions(0.1);
  expect(made!.strength).toBeCloseTo(0.0651);
  player.x = 7;
  regions.updateRegions(0.1);
  expect(regions.regionWx[0]).toBe(made);

  expect(heard).toEqual(["snow", "rain", "snow"]);
  expect(told).toEqual(["Hill", "Hill"]);
  expect(moods).toEqual([hill.atmo, null, hill.atmo]);
});
