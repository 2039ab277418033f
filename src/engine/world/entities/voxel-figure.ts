// Figures made of small boxes after a picture. Each picture is turned into boxes only once, and all its figures share
// them.
import { type BufferGeometry, InstancedBufferAttribute, InstancedMesh } from "three";
import { hasArt } from "../../assets/art";
import { warnOnce } from "../../core/warn-once";
import { BoxFaces } from "../box-faces";
import { shareShadowMaterial } from "../instanced-shadows";
import { VoxelBatch, type VoxelizeOptions, voxelizeSprite } from "../voxels";

interface FigureOptions extends VoxelizeOptions {
  /** A name for the recolouring, by which its figures can be found again. */
  look?: string;
}

const templates = new Map<string, InstancedMesh>();

/** Gives a figure of the picture `key`. If the game lacks it, the figure shows `otherKey` or is a plain block. */
export function voxelFigure(key: string, options: FigureOptions = {}, otherKey?: string): InstancedMesh {
  if (!hasArt(key)) {
    warnOnce(`[entidades] figura sem arte: ${key}`);
    return otherKey && otherKey !== key ? voxelFigure(otherKey, options) : shared("", plainBlock);
  }
  const { voxel, maxDepth, anchor, look } = options;
  const name = [key, voxel, maxDepth, anchor, look].join("|");
  return shared(name, () => joinRuns(voxelizeSprite(key, options)));
}

function plainBlock(): InstancedMesh {
  const batch = new VoxelBatch();
  batch.add(0, 0.25, 0, 0.5, "#b9b4c4");
  return batch.build();
}

function shared(name: string, build: () => InstancedMesh): InstancedMesh {
  let template = templates.get(name);
  if (!template) {
    template = build();
    template.computeBoundingSphere();
    templates.set(name, template);
  }
  const copy = new FigureCopy(template.geometry, template.material, 0);
  copy.instanceMatrix = template.instanceMatrix;
  copy.instanceColor = template.instanceColor;
  copy.count = template.count;
  copy.boundingSphere = template.boundingSphere;
  shareShadowMaterial(copy);
  copy.castShadow = copy.receiveShadow = true;
  return copy;
}

const shapes = new WeakMap<InstancedBufferAttribute, BufferGeometry>();

/** Gives the boxes of a figure as one coloured shape, which all its copies share. */
export function figureShape({ count, instanceColor, instanceMatrix }: InstancedMesh): BufferGeometry {
  let shape = shapes.get(instanceMatrix);
  if (!shape) {
    const { array: at } = instanceMatrix;
    const faces = new BoxFaces("color");
    for (let i = 0, m = 0; i < count; i++, m += 16) {
      for (let face = 0; face < 6; face++) {
        faces.add(face, at[m + 12], at[m + 13], at[m + 14], at[m], at[m + 5], at[m + 10]);
        faces.color(instanceColor!.getX(i), instanceColor!.getY(i), instanceColor!.getZ(i));
      }
    }
    shape = faces.geometry();
    shapes.set(instanceMatrix, shape);
  }
  return shape;
}

/** A figure that shares its boxes. It can be disposed of without freeing them. */
class FigureCopy extends InstancedMesh {
  override dispose(): void {
    this.count = 0;
    this.instanceMatrix = new InstancedBufferAttribute(new Float32Array(0), 16);
    this.instanceColor = null;
    super.dispose();
  }
}

/** Joins boxes of a row that have the same colour and thickness. Less than half of the boxes remain. */
function joinRuns(figure: InstancedMesh): InstancedMesh {
  const places = figure.instanceMatrix.array;
  const colors = figure.instanceColor!.array;
  let last = -1;
  for (let i = 0; i < figure.count; i++) {
    const [run, next] = [last * 16, i * 16];
    const joins =
      last >= 0 &&
      places[next + 13] === places[run + 13] &&
      places[next + 10] === places[run + 10] &&
      Math.abs(places[next + 12] - places[run + 12] - (places[run] + places[next]) / 2) < 1e-4 &&
      [0, 1, 2].every((c) => colors[i * 3 + c] === colors[last * 3 + c]);
    if (joins) {
      places[run + 12] += places[next] / 2;
      places[run] += places[next];
    } else {
      last++;
      places.copyWithin(last * 16, next, next + 16);
      colors.copyWithin(last * 3, i * 3, i * 3 + 3);
    }
  }
  figure.count = last + 1;
  figure.instanceMatrix = new InstancedBufferAttribute(places.slice(0, figure.count * 16), 16);
  figure.instanceColor = new InstancedBufferAttribute(colors.slice(0, figure.count * 3), 3);
  return figure;
}
