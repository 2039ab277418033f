// The market as somebody sees it who stands in its streets. A level for the view from above has low houses, since high
// ones would hide the fight. For players who only look on, the houses are raised.
import { Group, type Object3D } from "three";
import type { BlockEntry, Vec3 } from "../../../level/level-def";
import { SIDES } from "../../../world/views";
import { World } from "../../../world/world";
import { WorldRenderer } from "../../../world/world-renderer";
import { StrikeArena } from "../rules/arena";
import { isRoof, MarketDressing } from "./market-dressing";

/** The height at which the roofs of low houses begin, and by how much they are raised. */
const EAVES = 2;
const RAISED = 3;

/** Gives the level with higher houses. */
export function raiseHouses(world: World): World {
  const added: BlockEntry[] = [];
  const add = (at: Vec3, type: string, skin?: string) => added.push({ at, type, skin });
  for (const { x, y, z, type, skin } of world.blocks) {
    if (y !== EAVES) continue;
    // A shop has its awning here instead of the roof. It stays where it is, and the house's wall goes on above it.
    const awning = !isRoof(skin);
    const roof = awning ? SIDES.map(([dx, dz]) => world.get(x + dx, y, z + dz)?.skin).find(isRoof) : skin;
    if (!roof) continue;
    const wall = world.get(x, y - 1, z)?.type ?? type;
    for (let up = awning ? 1 : 0; up < RAISED; up++) add([x, y + up, z], wall);
    add([x, y + RAISED, z], type, roof);
    for (let above = y + 1; ; above++) {
      const block = world.get(x, above, z);
      if (!block) break;
      add([x, above + RAISED, z], block.type, block.skin);
    }
  }
  return new World({ ...world.def, blocks: [...world.def.blocks, ...added] });
}

export class StreetMarket {
  readonly root = new Group();
  private readonly renderer: WorldRenderer;
  private readonly dressing: MarketDressing;

  /** `low` is what shows the level itself. It is hidden until `dispose`. */
  constructor(
    world: World,
    private readonly low: readonly Object3D[],
  ) {
    const high = raiseHouses(world);
    this.renderer = new WorldRenderer(high);
    this.dressing = new MarketDressing(new StrikeArena(high, []));
    this.root.add(this.renderer.root, this.dressing.root);
    for (const object of low) object.visible = false;
  }

  dispose(): void {
    for (const object of this.low) object.visible = true;
    this.renderer.dispose();
    this.dressing.dispose();
    this.root.removeFromParent();
  }
}
