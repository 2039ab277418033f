// A small meadow with the playground's design data, for tests.
import file from "../../../../../games/playground/design/rpg.json";
import { makeRng } from "../../../core/random";
import type { EntityDef } from "../../../level/level-def";
import { World } from "../../../world/world";
import { box, levelOf } from "../../../world/world-for-tests";
import type { RpgData } from "./data";
import type { RpgHero } from "./hero-record";
import { newHero } from "./heroes";
import { DEFAULT_PREFS } from "./prefs";
import { readRpgData } from "./read-data";
import { silentStage } from "./silent-stage";
import type { Stage } from "./stage";
import { makeValley, startHero } from "./valley";
import type { Valley } from "./valley-record";
import { WalkGrid } from "./walk-grid";
import type { Places } from "./world";

export const DATA: RpgData = readRpgData(file, (place) => {
  throw new Error(`The data doesn't hold: ${place}`);
})!;

/** Gives the grid of a square floor that reaches from -size to size, with walls and props on it. */
export function gridOf(
  size: number,
  walls: readonly (readonly [number, number])[] = [],
  props: EntityDef[] = [],
) {
  const floor = box([-size, 0, -size], [size, 0, size]);
  const level = levelOf([floor, ...walls.map(([x, z]) => box([x, 1, z], [x, 1, z]))], { entities: props });
  return new WalkGrid(new World(level), level);
}

interface Options {
  cls?: string;
  data?: RpgData;
  places?: Partial<Places>;
  stage?: Partial<Stage>;
  hero?: Partial<RpgHero>;
  grid?: WalkGrid;
  test?: boolean;
  seed?: number;
}

/** Gives a valley with a hero in its middle who has already seen the intro. Monsters can hurt him at once. */
export function valleyWith(options: Options = {}): Valley & { hero: RpgHero } {
  const { cls = "cavaleiro", data = DATA, grid = gridOf(20), seed = 7, test = false } = options;
  const v = makeValley({
    data,
    prefs: DEFAULT_PREFS,
    grid,
    places: {
      level: "meadow",
      startX: 0,
      startZ: 0,
      waypoints: [],
      props: [],
      nodes: [],
      fixedMobs: [],
      npcs: [],
      stash: null,
      fire: null,
      bossSpot: null,
      heroHeight: 1.5,
      ...options.places,
    },
    random: makeRng(seed),
    stage: { ...silentStage(), ...options.stage },
    test,
  });
  startHero(v, { ...newHero(v, "Tico", cls, 1e12), introSeen: true, ...options.hero });
  v.dodgeT = 0;
  return v as Valley & { hero: RpgHero };
}
