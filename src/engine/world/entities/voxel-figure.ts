// Figures made of small boxes after a picture. Each picture is turned into boxes only once, and all its figures share
// them.
import { type BufferGeometry, InstancedBufferAttribute, InstancedMesh } from "three";
import { hasArt } from "../../assets/art";
import { warnOnce } from "../../core/warn-once";
import { BoxFaces, FACE_NORMALS } from "../box-faces";
import { shareShadowMaterial } from "../instanced-shadows";
import { gleamingVoxelMaterial, VoxelBatch, type VoxelizeOptions, voxelizeSprite } from "../voxels";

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

/** Gives a figure of something to collect, which also shows in the dark. */
export function pickupFigure(key: string, options?: FigureOptions): InstancedMesh {
  const figure = voxelFigure(key, options);
  figure.material = gleamingVoxelMaterial;
  return figure;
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

/** Boxes that are nearer than this touch each other. */
const NEAR = 1e-4;

const shapes = new WeakMap<InstancedBufferAttribute, BufferGeometry>();

/** Gives the boxes of a figure as one coloured shape, which all its copies share. Faces that other boxes cover are left
 * out, save for floors, and alike faces below each other are one. */
export function figureShape({ count, instanceColor, instanceMatrix }: InstancedMesh): BufferGeometry {
  let shape = shapes.get(instanceMatrix);
  if (!shape) {
    const boxes = Array.from({ length: count }, (_, i) => boxAt(instanceMatrix.array, i * 16));
    const rows = new Map<number, Box[]>();
    for (const box of boxes) rows.set(rowOf(box), [...(rows.get(rowOf(box)) ?? []), box]);
    const sides: Side[] = [];
    const floors: Side[] = [];
    const lowest = new Map<string, Side>();
    boxes.forEach((box, i) => {
      const color = [0, 1, 2].map((c) => instanceColor!.getComponent(i, c));
      for (const [face, [nx, ny]] of FACE_NORMALS.entries()) {
        const side = { face, color, ...box };
        if ((nx || ny) && isCovered(box, nx, ny, rows.get(rowOf(box) + ny) ?? [])) {
          if (ny < 0) addFloor(floors, side);
          continue;
        }
        const column = [face, box.x, box.sx, box.sz, ...color].join();
        const above = ny ? undefined : lowest.get(column);
        if (above && Math.abs(above.y - above.sy / 2 - box.y - box.sy / 2) < NEAR) {
          above.y -= box.sy / 2;
          above.sy += box.sy;
          continue;
        }
        sides.push(side);
        lowest.set(column, side);
      }
    });
    const faces = new BoxFaces("color");
    for (const { face, color, x, y, z, sx, sy, sz } of [...sides, ...floors]) {
      faces.add(face, x, y, z, sx, sy, sz);
      faces.color(color[0], color[1], color[2]);
    }
    shape = faces.geometry();
    shapes.set(instanceMatrix, shape);
  }
  return shape;
}

/** Adds the covered lower face of a thick box, or lengthens the one beside it. Nobody sees these floors. Shadows are cast
 * by faces that look away from the sun, and only floors lie close behind the lit side: without them, the far side of a
 * figure would be speckled with light. */
function addFloor(floors: Side[], side: Side): void {
  // Shadows begin a little behind what casts them, so a thin box never shades itself.
  if (side.sz < 2 * side.sy) return;
  const last = floors.at(-1);
  if (last?.y === side.y && Math.abs(side.x - last.x - (side.sx + last.sx) / 2) < NEAR) {
    last.x += side.sx / 2;
    last.sx += side.sx;
    last.sz = Math.min(last.sz, side.sz);
  } else floors.push(side);
}

/** A face of one or more boxes, with the middle and the size of them all. */
interface Side extends Box {
  readonly face: number;
  readonly color: readonly number[];
}

interface Box {
  x: number;
  y: number;
  readonly z: number;
  sx: number;
  sy: number;
  sz: number;
}

function boxAt(at: ArrayLike<number>, m: number): Box {
  return { x: at[m + 12], y: at[m + 13], z: at[m + 14], sx: at[m], sy: at[m + 5], sz: at[m + 10] };
}

/** Counts the rows of boxes from the figure's origin. If that lies between two of them, their numbers end in .5. */
const rowOf = ({ y, sy }: Box) => Math.round((2 * y) / sy) / 2;

/** Tells whether boxes of this row, which are at least as thick, cover the whole side of a box. */
function isCovered(box: Box, nx: number, ny: number, row: readonly Box[]): boolean {
  let open = ny ? box.sx : 1;
  for (const other of row) {
    if (other.sz < box.sz - NEAR) continue;
    const gap = Math.abs(other.x - box.x) - (other.sx + box.sx) / 2;
    if (ny) open -= Math.min(box.sx, other.sx, Math.max(0, -gap));
    else if (Math.abs(gap) < NEAR && (other.x - box.x) * nx > 0) open = 0;
  }
  return open < NEAR;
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
  // A picture without solid pixels has no boxes, and so no colours.
  if (!figure.instanceColor) return figure;
  const places = figure.instanceMatrix.array;
  const colors = figure.instanceColor.array;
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
