// Voxel figures made from pictures. Each picture is turned into boxes once; its copies share them.
import { InstancedMesh } from "three";
import { hasArt } from "../../assets/art";
import { warnOnce } from "../../core/warn-once";
import { VoxelBatch, type VoxelizeOptions, voxelizeSprite } from "../voxels";

export interface FigureOptions extends VoxelizeOptions {
  /** Names the recolouring, since a function has no name to remember it by. */
  look?: string;
}

const templates = new Map<string, InstancedMesh>();

/** A figure of the picture, else of the other one, else a plain block. */
export function voxelFigure(key: string, options: FigureOptions = {}, otherKey?: string): InstancedMesh {
  if (!hasArt(key)) {
    warnOnce(`[entidades] figura sem arte: ${key}`);
    return otherKey && otherKey !== key ? voxelFigure(otherKey, options) : copyOf(plainBlock());
  }
  const { voxel, maxDepth, anchor, look } = options;
  const name = [key, voxel, maxDepth, anchor, look].join("|");
  let template = templates.get(name);
  if (!template) {
    template = voxelizeSprite(key, options);
    template.computeBoundingSphere();
    templates.set(name, template);
  }
  return copyOf(template);
}

function plainBlock(): InstancedMesh {
  let template = templates.get("");
  if (!template) {
    const batch = new VoxelBatch();
    batch.add(0, 0.25, 0, 0.5, "#b9b4c4");
    template = batch.build();
    template.computeBoundingSphere();
    templates.set("", template);
  }
  return template;
}

function copyOf(template: InstancedMesh): InstancedMesh {
  const copy = new InstancedMesh(template.geometry, template.material, 0);
  copy.instanceMatrix = template.instanceMatrix;
  copy.instanceColor = template.instanceColor;
  copy.count = template.count;
  copy.boundingSphere = template.boundingSphere;
  copy.castShadow = true;
  copy.receiveShadow = true;
  return copy;
}
