// Small worlds and held keys for the tests of play.
import type { ActionInput } from "../contracts/mode";
import type { BlockEntry, LevelDef, Vec3 } from "../level/level-def";
import { World } from "../world/world";

export class Keys implements ActionInput {
  readonly down = new Set<string>();
  readonly pressed = new Set<string>();

  held(action: string): boolean {
    return this.down.has(action);
  }

  hit(action: string): boolean {
    return this.pressed.has(action);
  }

  /** Exactly these actions are held from now on. */
  hold(...actions: string[]): void {
    this.down.clear();
    for (const action of actions) this.down.add(action);
  }
}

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
