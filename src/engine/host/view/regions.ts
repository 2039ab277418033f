// The named regions of a level. When the player walks into one, its name shows and its weather and atmosphere begin.
import { regionAt } from "../../level/regions";
import { translate } from "../../texts/translate";
import type { Weather } from "../../world/weather";
import type { Atmosphere } from "./atmosphere";
import type { Environment } from "./environment";
import type { ViewHost } from "./view-host";

const FADE = 0.7;

export class Regions {
  /** Index of the region that the player is in, -1 outside all. */
  regionIdx = -1;
  /** Each region's own weather, made when the player first comes there. */
  regionWx: (Weather | null)[] = [];

  constructor(
    private readonly host: Pick<ViewHost, "level" | "player" | "sfx" | "ui">,
    private readonly environment: Environment,
    private readonly atmosphere: Atmosphere,
  ) {}

  load(): void {
    this.regionIdx = -1;
    this.regionWx = (this.host.level.def.regions ?? []).map(() => null);
  }

  updateRegions(dt: number): void {
    const { regions } = this.host.level.def;
    if (!regions?.length) return;
    const { x, y, z } = this.host.player().player;
    const index = regionAt(regions, x, y, z);
    if (index !== this.regionIdx) this.enter(index);

    fade(this.environment.weather, regions[index]?.weather ? 0 : 1, dt);
    for (let i = 0; i < this.regionWx.length; i++) fade(this.regionWx[i], i === index ? 1 : 0, dt);
  }

  private enter(index: number): void {
    const { level, sfx, ui } = this.host;
    const region = level.def.regions?.[index];
    // The name of the level itself has shown a moment ago, so it isn't repeated.
    const isNews = this.regionIdx >= 0 || region?.name !== level.def.name;
    this.regionIdx = index;
    if (region?.name && isNews) ui.toast(translate(region.name), "#c9e6ff");
    if (region?.weather?.type && region.weather.type !== "none") {
      this.regionWx[index] ??= this.environment.addWeather(region.weather, 0);
    }
    const { type } = region?.weather ?? level.def.weather ?? {};
    sfx.ambience(type && type !== "none" ? type : "");
    this.atmosphere.enterRegion(region?.atmo ?? null);
  }
}

function fade(weather: Weather | null | undefined, goal: number, dt: number): void {
  if (weather) weather.strength += (goal - weather.strength) * Math.min(1, FADE * dt);
}
