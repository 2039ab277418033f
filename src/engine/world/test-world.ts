// Small worlds for tests.
import type { BlockEntry, LevelDef } from "../level/level-def";
import { World } from "./world";

export function testWorld(blocks: BlockEntry[], level: Partial<LevelDef> = {}): World {
  return new World({
    id: "t",
    blocks,
    entities: [],
    start: { pos: [0, 0, 0], view: 0 },
    requiredCrystals: [],
    ...level,
  });
}
