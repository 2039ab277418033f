// The definition of the level map, and how it loses the islands of levels that a campaign does not have.
import type { BlockEntry, EntityDef, LevelDef } from "../../level/level-def";
import { World } from "../../world/world";

/** Without stops of its own: all islands but the first one's ground are laid out by the map. */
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

/** Squared; height counts half. */
const OWN_GROUND = 64;

export function mapDistance(dx: number, dy: number, dz: number): number {
  return dx * dx + dz * dz + (dy / 2) ** 2;
}

/** Whose ground a place is: the nearest stop, if one is near. */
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

/** The map level without what stands on the ground of unused stops. The stops themselves stay. */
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
    .map(({ x, y, z, type, color, group, hidden }): BlockEntry => {
      const entry: BlockEntry = { type, at: [x, y, z] };
      if (color) entry.color = color;
      if (group) entry.group = group;
      if (hidden) entry.hidden = true;
      return entry;
    });
  const entities = map.entities.filter((entity) => entity.type === "node" || isUsed(...entity.pos));
  return { ...map, blocks, entities };
}
