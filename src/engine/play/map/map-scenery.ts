// The pieces that the level map lays out by itself: islands, bridges, and what floats over a stop.
import { Group, type InstancedMesh, type Vector3 } from "three";
import { makeRng } from "../../core/random";
import { VISUAL_CONFIG } from "../../level/constants";
import type { LevelDef } from "../../level/level-def";
import { voxelFigure } from "../../world/entities/voxel-figure";
import { cellOf } from "../../world/views";
import { VoxelBatch } from "../../world/voxels";
import type { World } from "../../world/world";

const RADIUS = 3.4;
const LOCKED_LIP = ["#8f8a99", "#a19caa", "#7d7888"];
const LOCKED_STRATA = ["#9a948f", "#86807b", "#736d69", "#5f5a57"];
const LOCKED_CRYSTAL = "#5a5a66";
const MISSING_STAR = "#6a6680";

const PLANK_COLORS = ["#c98a4b", "#b47a3f", "#d89a5a"] as const;
const POST_COLOR = "#6e4a30";
const PLANK_LENGTH = 0.5;
/** From an island's middle to its end of the bridge. */
const SHORE = 1.2;

/** Leaves out the columns where the map's own ground lies. */
export function buildIsland(centre: Vector3, locked: boolean, world: World): InstancedMesh {
  const { grassLip, strata } = VISUAL_CONFIG.island;
  const lips = locked ? LOCKED_LIP : grassLip;
  const layers = locked ? LOCKED_STRATA : strata;
  const rng = makeRng(Math.floor(31 * centre.x + 7 * centre.z));
  const batch = new VoxelBatch();
  const top = centre.y - 0.5;
  for (let dx = -3; dx <= 3; dx++) {
    for (let dz = -3; dz <= 3; dz++) {
      const distance = Math.hypot(dx, dz);
      if (distance > RADIUS) continue;
      const depth = Math.max(1, Math.round((3.8 - distance) * 1.2 + rng()));
      const [x, z] = [centre.x + dx, centre.z + dz];
      if (world.solid3(cellOf(x), cellOf(top), cellOf(z))) continue;
      batch.add(x, top, z, 1, lips[(dx + dz + 9) % lips.length]!);
      for (let k = 1; k <= depth; k++) {
        const width = 1 - 0.1 * k;
        const color = layers[Math.min(k - 1, layers.length - 1)]!;
        batch.add(x, top - 0.75 * k, z, [width, 0.75, width], color);
      }
    }
  }
  return batch.build();
}

/** The line on which a bridge hangs between two islands. */
export function bridgePoints(a: Vector3, b: Vector3): Vector3[] {
  const way = b.clone().sub(a).setY(0).normalize();
  const from = a.clone().addScaledVector(way, SHORE);
  const to = b.clone().addScaledVector(way, -SHORE);
  const count = Math.ceil(from.distanceTo(to) / PLANK_LENGTH);
  return Array.from({ length: count + 1 }, (_, k) => {
    const point = from.clone().lerp(to, k / count);
    point.y -= 0.05 + 0.5 * Math.sin((Math.PI * k) / count);
    return point;
  });
}

/** The way to a locked level is broken in its middle. */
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
      put(offset, 0, [0.44, 0.12, 0.44], PLANK_COLORS[(offset > 0 ? k + 1 : k) % 3]!);
    }
    if (k % 4 === 0) for (const offset of [-0.7, 0.7]) put(offset, 0.3, [0.1, 0.6, 0.1], POST_COLOR);
  });
  return batch.build();
}

/** The crystals that the level asks for, in a row. */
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
  return new Group().add(...figures);
}
