// Small levels and worlds for tests.
import type { BlockEntry, LevelDef, Vec3 } from "../level/level-def";
import { World } from "./world";

export function levelOf(blocks: BlockEntry[], more: Partial<LevelDef> = {}): LevelDef {
  return {
    id: "test",
    blocks,
    entities: [],
    start: { pos: [0, 1, 0], view: 0 },
    requiredCrystals: [],
    ...more,
  };
}

export const worldOf = (...blocks: BlockEntry[]) => new World(levelOf(blocks));

export const box = (from: Vec3, to: Vec3, type = "stone", color?: string): BlockEntry => ({
  from,
  to,
  type,
  ...(color && { color }),
});
