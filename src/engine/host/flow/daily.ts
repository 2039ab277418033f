// The daily challenge: the first campaign level over a seabed that grows from the date.
import type { LevelDef } from "../../level/level-def";
import { DAILY_LEVEL_ID } from "../../ui/achievements";

/** `day` is "yyyymmdd". A level without 3D scenery keeps it, and all that is in it. */
export function makeDailyLevel(level: LevelDef, day: string): LevelDef {
  const daily = { ...structuredClone(level), id: DAILY_LEVEL_ID };
  // In a tutorial nobody dies, and the clock stands still.
  daily.components = daily.components?.filter(({ type }) => type !== "tutorial");
  if (!daily.scene3d) return daily;
  const { props: _props, ...scene } = daily.scene3d;
  const schools = (scene.flocks ?? []).slice(0, 2);
  return {
    ...daily,
    scene3d: {
      ...scene,
      terrain: {
        type: "procedural",
        seed: Number(day),
        size: 60,
        height: 7,
        scale: 0.035,
        rocks: 50,
        pillars: 10,
        corals: 30,
        walls: true,
      },
      bounds: { min: [-30, -9, -30], max: [30, 20, 30] },
      spawnPoints: [],
      bubbles: [],
      flocks: schools.map((school, i) => ({ ...school, center: i === 0 ? [-12, 6, 8] : [12, 6, -8] })),
    },
    start: { pos: [0, 6, 0], view: 0 },
    entities: daily.entities.filter(({ type }) => type !== "light" && type !== "lanternfish"),
  };
}
