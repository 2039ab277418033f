// Hills, clouds and small islands behind a level that is seen from the side. That view has no perspective, so far
// things must be small by themselves, and only a strip round the player's height is in sight.
import { type BufferGeometry, Euler, Group, Mesh, type Vector3 } from "three";
import { makeRng, type Rng } from "../core/random";
import { VISUAL_CONFIG } from "../level/constants";
import type { Biome } from "../level/level-def";
import { addIsland } from "./far-islands";
import { addCloudBank, hazyVoxelMaterial, VoxelBatch } from "./voxels";

/** Half the width of the widest view, which is that of the title, in blocks. */
const HALF_VIEW = 40;
/** Half the width of the widest level that has hills everywhere. In a wider one they end sooner, since a single block far
 * away would otherwise ask for more hills than fit into memory. */
const WIDEST_LEVEL = 250;
/** Clouds and islands float so far above and below the middle of the level. */
const FLOATING_REACH = 12;
/** The hills go down so far that nobody sees their feet. */
const HILL_FOOT = -20;
/** The camera sees no farther than this behind the level. */
const FARTHEST = 500;
const LAYER_GAP = 20;

interface Hills {
  /** The height of their middle, seen from the middle of the level, and how far they rise and fall. */
  readonly height: number;
  readonly rise: number;
  /** Mountains have sharp peaks with snow on them. On other hills grows what the level's ground lets grow. */
  readonly mountains: boolean;
}

interface Scenery {
  /** How much the layer follows the camera. At 1 it would stand still. */
  readonly parallax: number;
  /** How much the layer has of the air's colour. */
  readonly haze: number;
  readonly hills?: Hills;
  readonly cloudSize: number;
  /** The room that each cloud has, in blocks. */
  readonly cloudRoom: readonly [width: number, height: number];
  readonly islands?: boolean;
  /** The height of a row of clouds below the level. */
  readonly cloudSea?: number;
}

/** What the layers show, the farthest first. */
const SCENERY: readonly Scenery[] = [
  {
    parallax: 0.8,
    haze: 0.5,
    hills: { height: -0.6, rise: 2.6, mountains: true },
    cloudSize: 0.8,
    cloudRoom: [16, 8],
    islands: true,
  },
  {
    parallax: 0.6,
    haze: 0.35,
    hills: { height: -2.6, rise: 1.1, mountains: false },
    cloudSize: 0.7,
    cloudRoom: [15, 7],
  },
  { parallax: 0.4, haze: 0.1, cloudSize: 0.6, cloudRoom: [19, 8], cloudSea: -7.5 },
];

/** The colour of the hills' tops, then those of their slopes. Lower slopes lie in mist. */
const MOUNTAINS = ["#ffffff", "#5b93c6", "#6fa5cf", "#86b8d8", "#a4cde2", "#bfdfea"];
const HILLS: Readonly<Record<Biome, readonly string[]>> = {
  grass: ["#8fdc62", "#4fae74", "#5cb48a", "#76c0a2", "#97cfba", "#b6dfd2"],
  snow: ["#ffffff", "#b7d3ea", "#a5c6e2", "#b0cfe5", "#bfdaea", "#cfe4ef"],
  ash: ["#8d8288", "#6f666e", "#7f7a86", "#959aa6", "#aab6c0", "#bccdd4"],
};
/** The width of a step in the hills' outline, and the height of each colour of their slopes. */
const STEP = 0.25;
const SLOPE = 1.25;

export class Horizon {
  readonly root = new Group();
  private readonly turn = new Euler();

  /** `center` is the middle of the level, and `radius` half its width. */
  constructor(
    private readonly center: Vector3,
    private readonly radius: number,
    biome: Biome,
  ) {
    for (const shape of shapesFor(radius, biome)) this.root.add(new Mesh(shape, hazyVoxelMaterial));
  }

  /** Puts the layers behind the level and turns them to the camera, also while the world turns. */
  update(target: Vector3, yaw: number, pitch: number): void {
    const { center, radius, root, turn } = this;
    turn.set(-pitch, yaw, 0, "YXZ");
    const right = (target.x - center.x) * Math.cos(yaw) - (target.z - center.z) * Math.sin(yaw);
    const up = target.y - center.y;
    const distance = Math.min(FARTHEST, 3 * radius + 60);
    for (let i = 0; i < SCENERY.length; i++) {
      const { parallax } = SCENERY[i];
      const { position, rotation } = root.children[i];
      rotation.copy(turn);
      position.set(-right * (1 - parallax), -up * (1 - 0.6 * parallax), i * LAYER_GAP - distance);
      position.applyEuler(turn).add(target);
    }
  }
}

/** The shapes of the last level that had any. A new try of the same level uses them again. */
let built: { name: string; shapes: BufferGeometry[] } | null = null;

function shapesFor(radius: number, biome: Biome): BufferGeometry[] {
  const { background, sky, trees } = VISUAL_CONFIG;
  const name = JSON.stringify([radius, biome, background, sky.fog, trees]);
  if (built?.name !== name) {
    for (const shape of built?.shapes ?? []) shape.dispose();
    // The seed is fixed, so all levels have the same hills.
    const rng = makeRng(7);
    built = { name, shapes: SCENERY.map((scenery) => buildLayer(rng, scenery, radius, biome)) };
  }
  return built.shapes;
}

function buildLayer(rng: Rng, scenery: Scenery, radius: number, biome: Biome): BufferGeometry {
  const { cloudRoom, cloudSea, cloudSize, haze, hills, islands, parallax } = scenery;
  const batch = new VoxelBatch();
  const half = HALF_VIEW + 1.5 * Math.min(radius, WIDEST_LEVEL) * (1 - parallax);
  if (hills) addHills(batch, rng, hills, biome, half);
  const [width, height] = cloudRoom;
  for (let x = -half; x < half; x += width) {
    for (let y = -FLOATING_REACH; y < FLOATING_REACH; y += height) {
      const size = cloudSize * (0.7 + 0.6 * rng());
      addCloudBank(batch, x + rng() * width, y + rng() * height, 7, rng, size);
    }
    if (islands) addIsland(batch, rng, x + rng() * width, 3 + rng() * FLOATING_REACH, 3, 0.25);
  }
  for (let x = -half; cloudSea !== undefined && x < half; x += 5) {
    addCloudBank(batch, x + 3 * rng(), cloudSea + rng(), 9, rng, 0.9 + 0.4 * rng());
  }
  batch.fade(VISUAL_CONFIG.sky.fog, haze);
  return batch.faces().geometry();
}

function addHills(
  batch: VoxelBatch,
  rng: Rng,
  { height: middle, mountains, rise }: Hills,
  biome: Biome,
  half: number,
): void {
  const [top, ...slopes] = mountains ? MOUNTAINS : HILLS[biome];
  const phases = [rng() * 6, rng() * 6, rng() * 6];
  const waves = (x: number) =>
    0.55 * Math.sin(0.19 * x + phases[0]) +
    0.3 * Math.sin(0.43 * x + phases[1]) +
    0.15 * Math.sin(1.1 * x + phases[2]);
  for (let x = -half; x < half; x += STEP) {
    const wave = mountains ? 1.4 - 3 * Math.hypot(waves(x), 0.14) : waves(x);
    const add = (from: number, to: number, color: string) =>
      batch.add(x, (from + to) / 2, 0, [STEP, to - from, STEP], color);
    const peak = Math.round((middle + rise * wave) / STEP) * STEP;
    const cover = mountains ? Math.max(0, Math.round((rise * wave) / (3 * STEP))) * STEP : STEP;
    let y = peak - cover;
    if (cover) add(y, peak, top);
    for (const [i, color] of slopes.entries()) {
      const foot = i < slopes.length - 1 ? y - SLOPE : HILL_FOOT;
      add(foot, y, color);
      y = foot;
    }
    if (mountains || rng() > 0.1) continue;
    const rows = 4 + Math.floor(3 * rng());
    if (biome === "grass") addRoundTree(batch, x, peak, rows);
    if (biome === "snow") addFir(batch, x, peak, rows);
  }
}

// These trees are of few boxes, since hills have many of them. Light and snow lie on their left.

function addRoundTree(batch: VoxelBatch, x: number, y: number, rows: number): void {
  batch.add(x, y + 0.2, 0, [0.15, 0.4, 0.15], "#6e4a30");
  for (let row = 0; row < rows; row++) {
    const width = 0.26 * rows * Math.sqrt(1 - ((2 * row + 0.4) / rows - 0.9) ** 2);
    const height = y + 0.5 + 0.2 * row;
    batch.add(x, height, 0, [width, 0.2, width], "#3f9a45");
    const lit = (width * (row + 1)) / rows;
    batch.add(x - (width - lit) / 2, height, 0.1, [lit, 0.2, width], "#86d454");
  }
}

function addFir(batch: VoxelBatch, x: number, y: number, rows: number): void {
  batch.add(x, y + 0.1, 0, [0.15, 0.2, 0.15], "#5a3220");
  for (let row = 0; row < rows; row++) {
    const width = 0.22 * (rows - row);
    const height = y + 0.2 + 0.3 * row;
    batch.add(x, height + 0.1, 0, [width, 0.2, width], "#2c7d66");
    batch.add(x, height + 0.25, 0, [0.75 * width, 0.1, 0.75 * width], "#2c7d66");
    batch.add(x - 0.2 * width, height + 0.2, 0.1, [0.45 * width, 0.2, width], "#ffffff");
  }
}
