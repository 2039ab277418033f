// Builds what the map adds by itself: islands, bridges, and the crystals and stars above them.
import { Group, type InstancedMesh, type Vector3 } from "three";
import { clamp } from "../../core/maths";
import type { BlockEntry, LevelDef } from "../../level/level-def";
import { voxelFigure } from "../../world/entities/voxel-figure";
import { VoxelBatch } from "../../world/voxels";

const RADIUS = 3.4;
const LOCKED_CRYSTAL = "#5a5a66";
const MISSING_STAR = "#6a6680";

const PLANK_COLORS = ["#c98a4b", "#b47a3f", "#d89a5a"] as const;
const POST_COLOR = "#6e4a30";
const PLANK_LENGTH = 0.5;
const SAG = 0.5;
/** The first plank lies so far from the middle of an island. */
const FIRST_PLANK = 1.2;

/** Gives the blocks of a round island, for a level without an island in the map's level. */
export function islandBlocks({ x, y, z }: Vector3): BlockEntry[] {
  const blocks: BlockEntry[] = [];
  for (let dx = -3; dx <= 3; dx++) {
    for (let dz = -3; dz <= 3; dz++) {
      const layers = Math.ceil(RADIUS - Math.hypot(dx, dz));
      if (layers < 1) continue;
      const top = y - 0.5;
      blocks.push({ type: "grass", from: [x + dx, top, z + dz], to: [x + dx, top - layers + 1, z + dz] });
    }
  }
  return blocks;
}

/** Gives the places of a bridge's planks. They lie on the ground of both islands and hang down between them. */
export function bridgePoints(a: Vector3, b: Vector3): Vector3[] {
  const way = b.clone().sub(a).setY(0).normalize();
  const from = a.clone().addScaledVector(way, FIRST_PLANK);
  const to = b.clone().addScaledVector(way, -FIRST_PLANK);
  const length = from.distanceTo(to);
  const inland = RADIUS - FIRST_PLANK;
  const count = Math.ceil(length / PLANK_LENGTH);
  return Array.from({ length: count + 1 }, (_, k) => {
    const point = from.clone().lerp(to, k / count);
    const hanging = clamp(((k / count) * length - inland) / (length - 2 * inland), 0, 1);
    point.y -= SAG * Math.sin(Math.PI * hanging);
    return point;
  });
}

/** Builds a bridge. Its middle is missing if the way to the level is locked. */
export function buildBridge(a: Vector3, b: Vector3, open: boolean): InstancedMesh {
  const points = bridgePoints(a, b);
  const side = b.clone().sub(a).setY(0).normalize();
  side.set(-side.z, 0, side.x);
  const batch = new VoxelBatch();
  points.forEach((point, k) => {
    const share = k / (points.length - 1);
    if (!open && share > 0.25 && share < 0.75) return;
    const put = (offset: number, rise: number, size: [number, number, number], color: string) =>
      batch.add(point.x + side.x * offset, point.y + rise, point.z + side.z * offset, size, color);
    for (const offset of [-0.45, 0, 0.45]) {
      put(offset, 0, [0.44, 0.12, 0.44], PLANK_COLORS[(offset > 0 ? k + 1 : k) % 3]);
    }
    if (k % 4 === 0) for (const offset of [-0.7, 0.7]) put(offset, 0.3, [0.1, 0.6, 0.1], POST_COLOR);
  });
  return batch.build();
}

/** Builds a row of the crystals that the level asks for. */
export function buildCrystals({ requiredCrystals }: LevelDef, locked: boolean): Group {
  const colours = requiredCrystals.length > 0 ? requiredCrystals : (["green"] as const);
  const many = colours.length > 2;
  const figures = colours.map((colour) => {
    const tint = locked ? { tint: LOCKED_CRYSTAL, look: "locked" } : {};
    const figure = voxelFigure(`crystal_${colour}`, { maxDepth: 4, anchor: "center", ...tint });
    figure.scale.setScalar(many ? 1.3 : 1.7);
    return figure;
  });
  return row(figures, many ? 1.1 : 1.5);
}

export function buildStars(taken: number, total: number): Group {
  const figures = Array.from({ length: total }, (_, i) => {
    const tint = i < taken ? {} : { tint: MISSING_STAR, look: "missing" };
    return voxelFigure("star", { voxel: 1 / 15, maxDepth: 2, anchor: "center", ...tint });
  });
  return row(figures, 1.15);
}

function row(figures: readonly InstancedMesh[], gap: number): Group {
  figures.forEach((figure, i) => {
    figure.position.x = (i - (figures.length - 1) / 2) * gap;
    figure.castShadow = figure.receiveShadow = false;
  });
  const group = new Group();
  for (const figure of figures) group.add(figure);
  return group;
}
