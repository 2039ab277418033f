// How an enemy of the side view looks: it has a voxel figure for each of its pictures, and shows one at a time.
import { Group, type InstancedMesh, type Material } from "three";
import { artPixels, hasArt } from "../../assets/art";
import { ENEMY_SPECS, type EnemyKind, type EnemySpec, weatherRecolor } from "./enemy-kinds";
import { voxelFigure } from "./voxel-figure";

const FADED = 0.22;

interface EnemyLook {
  frame: number;
  dir: 1 | -1;
  invuln: number;
  faded: boolean;
}

export class EnemyFigure {
  readonly root = new Group();
  private readonly frames: readonly InstancedMesh[];
  /** The material of a figure that can fade. All others share one. */
  private readonly ownMat: Material | null = null;

  constructor(
    private readonly kind: EnemyKind,
    skin: string,
    fades: boolean,
  ) {
    this.frames = buildFrames(kind, skin);
    if (fades) {
      this.ownMat = (this.frames[0].material as Material).clone();
      this.ownMat.transparent = true;
      for (const frame of this.frames) frame.material = this.ownMat;
    }
    this.root.add(...this.frames);
  }

  update({ dir, faded, frame, invuln }: EnemyLook, dt: number): void {
    for (let i = 0; i < this.frames.length; i++) this.frames[i].visible = i === frame;
    const { kind, ownMat, root } = this;
    // The ghost has pictures for both sides, so it isn't mirrored.
    root.scale.x = kind === "ghost" ? 1 : dir * ENEMY_SPECS[kind].base;
    root.scale.y = invuln > 0.8 ? 0.8 : 1;
    root.visible = invuln <= 0 || Math.floor(14 * invuln) % 2 !== 0;
    if (ownMat) ownMat.opacity += ((faded ? FADED : 1) - ownMat.opacity) * Math.min(1, 10 * dt);
  }

  dispose(): void {
    for (const frame of this.frames) frame.dispose();
    this.ownMat?.dispose();
  }
}

function buildFrames(kind: EnemyKind, skin: string): InstancedMesh[] {
  const { frames, voxel, anchor } = ENEMY_SPECS[kind];
  const recolor = weatherRecolor(skin);
  const [dx, dy] = figureOffset(`enemy_${kind}_0`, ENEMY_SPECS[kind]);
  return Array.from({ length: frames }, (_, i) => {
    const options = { voxel, maxDepth: 3, anchor, recolor, look: recolor && skin };
    const figure = voxelFigure(`enemy_${kind}_${i}`, options);
    figure.position.set(dx, dy, 0);
    figure.visible = i === 0;
    return figure;
  });
}

/** Gives how far the picture must be moved so that the drawn body stands in the middle, with its lowest pixel on the
 * ground. */
function figureOffset(key: string, { voxel, anchor }: EnemySpec): [number, number] {
  if (!hasArt(key)) return [0, 0];
  const { width, height, data } = artPixels(key);
  let minX = width;
  let maxX = -1;
  let maxY = -1;
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      if (data[(y * width + x) * 4 + 3] <= 100) continue;
      minX = Math.min(minX, x);
      maxX = Math.max(maxX, x);
      maxY = y;
    }
  }
  if (maxX < 0) return [0, 0];
  const across = -((minX + maxX + 1) / 2 - width / 2) * voxel;
  return [across, anchor === "bottom" ? -(height - 1 - maxY) * voxel : 0];
}
