// The level of the map that the engine brings, and how islands without a level are left out of a map.
import type { BlockEntry, EntityDef, LevelDef } from "../../level/level-def";
import { World } from "../../world/world";

/** A map with one piece of ground. The islands of all levels are added to it. */
export const MAP_LEVEL: LevelDef = {
  id: "_mapa",
  name: "Mapa",
  killY: -30,
  start: { pos: [0, 1, 0], view: 0 },
  requiredCrystals: [],
  decor: { seed: 5, density: 0.3, trees: false },
  blocks: [{ from: [-3, -1, -3], to: [3, 0, 3], type: "grass" }],
  entities: [],
};

/** An island reaches so far around its middle. The number is squared. */
const OWN_GROUND = 64;

export function mapDistance(dx: number, dy: number, dz: number): number {
  return dx * dx + dz * dz + (dy / 2) ** 2;
}

/** Gives the place of the map to whose island a point belongs, or null if no place is near. */
function nearestMapNode(nodes: readonly EntityDef[], x: number, y: number, z: number): EntityDef | null {
  let nearest: EntityDef | null = null;
  let least = OWN_GROUND;
  for (const node of nodes) {
    const [nx, ny, nz] = node.pos;
    const distance = mapDistance(nx - x, ny - y, nz - z);
    if (distance >= least) continue;
    nearest = node;
    least = distance;
  }
  return nearest;
}

/** Gives the map without the ground and the props of unused islands. Their places stay, so that the numbers of the
 * others don't change. */
export function dropUnusedIslands(
  map: LevelDef,
  nodes: readonly EntityDef[],
  unused: readonly EntityDef[],
): LevelDef {
  const isUsed = (x: number, y: number, z: number) => {
    const node = nearestMapNode(nodes, x, y, z);
    return node === null || !unused.includes(node);
  };
  const blocks = new World(map).blocks
    .filter(({ x, y, z }) => isUsed(x, y, z))
    .map(({ x, y, z, ...look }): BlockEntry => ({ ...look, at: [x, y, z] }));
  const entities = map.entities.filter((entity) => entity.type === "node" || isUsed(...entity.pos));
  return { ...map, blocks, entities };
}
