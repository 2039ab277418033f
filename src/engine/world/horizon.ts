// Hills, clouds and small islands behind a level that is seen from the side. That view has no perspective, so far
// things must be small by themselves, and only a strip round the player's height is in sight.
import type { Vector3Like } from "three";
import type { Rng } from "../core/random";
import { VISUAL_CONFIG } from "../level/constants";
import type { Biome } from "../level/level-def";
import { addIsland } from "./far-islands";
import { viewToWorld, viewU } from "./views";
import { addCloudBank, type VoxelBatch } from "./voxels";

/** Half the width of the widest view, in blocks. */
const HALF_VIEW = 24;
/** Clouds and islands float so far above and below the middle of the level. */
const FLOATING_REACH = 12;
/** The hills go down so far that nobody sees their feet. */
const HILL_FOOT = -13;

interface Hills {
  /** The height of their middle, seen from the middle of the level, and how far they rise and fall. */
  readonly height: number;
  readonly rise: number;
  /** Mountains have sharp peaks with snow on them. On other hills grows what the level's ground lets grow. */
  readonly mountains: boolean;
}

interface Scenery {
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
    haze: 0.5,
    hills: { height: -0.6, rise: 2.6, mountains: true },
    cloudSize: 0.8,
    cloudRoom: [16, 8],
    islands: true,
  },
  {
    haze: 0.35,
    hills: { height: -2.6, rise: 1.1, mountains: false },
    cloudSize: 0.7,
    cloudRoom: [15, 7],
  },
  { haze: 0.1, cloudSize: 0.6, cloudRoom: [19, 8], cloudSea: -7.5 },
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

interface Place {
  /** The middle of the level, and half its width. */
  readonly center: Vector3Like;
  readonly radius: number;
  /** The depth at which the layer stands. */
  readonly depth: number;
  readonly view: number;
  readonly parallax: number;
  readonly biome: Biome;
}

/** The part of a layer that can come into the picture. */
interface Strip {
  readonly biome: Biome;
  readonly half: number;
  /** The height of its middle. */
  readonly height: number;
  /** Gives the place at `u`, counted from the strip's middle, and so far behind the layer. */
  at(u: number, behind: number): { x: number; z: number };
}

/** Adds what one layer shows in one of the four side views. */
export function addHorizon(batch: VoxelBatch, rng: Rng, layer: number, place: Place): void {
  const { biome, center, depth, parallax, radius, view } = place;
  const { cloudRoom, cloudSea, cloudSize, haze, hills, islands } = SCENERY[layer];
  // The layer follows the camera. This is where it has its middle while the camera is in the middle of the level.
  const middle = viewU(center.x, center.z, view) * (1 - parallax);
  const height = center.y * (1 - 0.6 * parallax);
  const half = HALF_VIEW + radius * (1 - parallax);
  const at = (u: number, behind: number) => viewToWorld(middle + u, depth - behind, view);

  if (hills) addHills(batch, rng, hills, { at, biome, half, height });
  const [width, rise] = cloudRoom;
  for (let u = -half; u < half; u += width) {
    for (let y = -FLOATING_REACH; y < FLOATING_REACH; y += rise) {
      const cloud = at(u + rng() * width, -4);
      addCloudBank(batch, cloud.x, height + y + rng() * rise, cloud.z, rng, cloudSize * (0.7 + 0.6 * rng()));
    }
    if (!islands) continue;
    const island = at(u + rng() * width, 0);
    addIsland(batch, rng, island.x, height + 3 + rng() * FLOATING_REACH, island.z, 0.25);
  }
  for (let u = -half; cloudSea !== undefined && u < half; u += 5) {
    const cloud = at(u + 3 * rng(), -6);
    addCloudBank(batch, cloud.x, height + cloudSea + rng(), cloud.z, rng, 0.9 + 0.4 * rng());
  }
  batch.fade(VISUAL_CONFIG.sky.fog, haze);
}

function addHills(
  batch: VoxelBatch,
  rng: Rng,
  { height: middle, mountains, rise }: Hills,
  { at, biome, half, height }: Strip,
): void {
  const [top, ...slopes] = mountains ? MOUNTAINS : HILLS[biome];
  const phases = [rng() * 6, rng() * 6, rng() * 6];
  const waves = (u: number) =>
    0.55 * Math.sin(0.19 * u + phases[0]) +
    0.3 * Math.sin(0.43 * u + phases[1]) +
    0.15 * Math.sin(1.1 * u + phases[2]);
  for (let u = -half; u < half; u += STEP) {
    const wave = mountains ? 1.4 - 3 * Math.hypot(waves(u), 0.14) : waves(u);
    const { x, z } = at(u, 3);
    const add = (from: number, to: number, color: string) =>
      batch.add(x, (from + to) / 2, z, [STEP, to - from, STEP], color);
    const peak = height + Math.round((middle + rise * wave) / STEP) * STEP;
    const cover = mountains ? Math.max(0, Math.round((rise * wave) / (3 * STEP))) * STEP : STEP;
    let y = peak - cover;
    if (cover) add(y, peak, top);
    for (const [i, color] of slopes.entries()) {
      const foot = i < slopes.length - 1 ? y - SLOPE : height + HILL_FOOT;
      add(foot, y, color);
      y = foot;
    }
    if (mountains || rng() > 0.1) continue;
    const rows = 4 + Math.floor(3 * rng());
    const beside: Beside = (right, nearer) => at(u + right, 3 - nearer);
    if (biome === "grass") addRoundTree(batch, beside, peak, rows);
    if (biome === "snow") addFir(batch, beside, peak, rows);
  }
}

/** Gives a place beside a tree's middle, as the viewer sees it. */
type Beside = (right: number, nearer: number) => { x: number; z: number };

// These trees are of few boxes, since hills have many of them. Light and snow lie on their left.

function addRoundTree(batch: VoxelBatch, beside: Beside, y: number, rows: number): void {
  const middle = beside(0, 0);
  batch.add(middle.x, y + 0.2, middle.z, [0.15, 0.4, 0.15], "#6e4a30");
  for (let row = 0; row < rows; row++) {
    const width = 0.26 * rows * Math.sqrt(1 - ((2 * row + 0.4) / rows - 0.9) ** 2);
    const height = y + 0.5 + 0.2 * row;
    batch.add(middle.x, height, middle.z, [width, 0.2, width], "#3f9a45");
    const lit = (width * (row + 1)) / rows;
    const left = beside((lit - width) / 2, (width - lit) / 2 + 0.1);
    batch.add(left.x, height, left.z, [lit, 0.2, lit], "#86d454");
  }
}

function addFir(batch: VoxelBatch, beside: Beside, y: number, rows: number): void {
  const middle = beside(0, 0);
  batch.add(middle.x, y + 0.1, middle.z, [0.15, 0.2, 0.15], "#5a3220");
  for (let row = 0; row < rows; row++) {
    const width = 0.22 * (rows - row);
    const height = y + 0.2 + 0.3 * row;
    batch.add(middle.x, height + 0.1, middle.z, [width, 0.2, width], "#2c7d66");
    batch.add(middle.x, height + 0.25, middle.z, [0.75 * width, 0.1, 0.75 * width], "#2c7d66");
    const left = beside(-0.2 * width, 0.3 * width + 0.1);
    batch.add(left.x, height + 0.2, left.z, [0.45 * width, 0.2, 0.45 * width], "#ffffff");
  }
}
