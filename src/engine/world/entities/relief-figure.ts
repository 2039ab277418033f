// A picture as a relief of which only the outside is drawn: for large figures that stand about in numbers.
import { type BufferGeometry, type InstancedMesh, Mesh } from "three";
import { BoxFaces } from "../box-faces";
import { mergedVoxelMaterial } from "../voxels";
import { voxelFigure } from "./voxel-figure";

const VOXEL = 1 / 32;
const RIGHT = 0;
const LEFT = 1;
const TOP = 2;
const BOTTOM = 3;
const FRONT = 4;
const BACK = 5;

const geometries = new Map<string, BufferGeometry>();

/** Its geometry is shared and outlives it. */
export function reliefFigure(key: string, maxDepth: number): Mesh {
  const name = `${key}|${maxDepth}`;
  const geometry = geometries.get(name) ?? outsideOf(voxelFigure(key, { maxDepth }));
  geometries.set(name, geometry);
  const mesh = new Mesh(geometry, mergedVoxelMaterial);
  mesh.castShadow = mesh.receiveShadow = true;
  return mesh;
}

/** The figure's boxes are runs of voxels, each as thick as its picture is wide there. */
function outsideOf(figure: InstancedMesh): BufferGeometry {
  const faces = new BoxFaces("color");
  const places = figure.instanceMatrix.array;
  const colors = figure.instanceColor!.array;
  const thickness = new Map<number, number>();
  const cell = (x: number, y: number) => Math.round(x / VOXEL - 0.5) + 4096 * Math.round(y / VOXEL - 0.5);
  const forRuns = (action: (x: number, y: number, length: number, thick: number, run: number) => void) => {
    for (let run = 0; run < figure.count; run++) {
      const at = run * 16;
      action(places[at + 12]!, places[at + 13]!, places[at]!, places[at + 10]!, run);
    }
  };
  forRuns((x, y, length, thick) => {
    for (let left = x - length / 2 + VOXEL / 2; left < x + length / 2; left += VOXEL) {
      thickness.set(cell(left, y), thick);
    }
  });
  forRuns((x, y, length, thick, run) => {
    const add = (face: number, px: number, width: number, z: number, depth: number) => {
      faces.add(face, px, y, z, width, VOXEL, depth);
      faces.color(colors[run * 3]!, colors[run * 3 + 1]!, colors[run * 3 + 2]!);
    };
    /** What a thinner neighbour leaves uncovered: all of the side, or a strip before it and one behind. */
    const addSide = (face: number, px: number, width: number, covered: number) => {
      if (covered >= thick) return;
      if (covered === 0) {
        add(face, px, width, 0, thick);
        return;
      }
      const depth = (thick - covered) / 2;
      for (const side of [-1, 1]) add(face, px, width, (side * (covered + depth)) / 2, depth);
    };
    const coverAt = (px: number, py: number) => thickness.get(cell(px, py)) ?? 0;
    add(FRONT, x, length, 0, thick);
    add(BACK, x, length, 0, thick);
    addSide(RIGHT, x, length, coverAt(x + length / 2 + VOXEL / 2, y));
    addSide(LEFT, x, length, coverAt(x - length / 2 - VOXEL / 2, y));
    for (const [face, py] of [
      [TOP, y + VOXEL],
      [BOTTOM, y - VOXEL],
    ] as const) {
      const first = x - length / 2 + VOXEL / 2;
      const count = Math.round(length / VOXEL);
      for (let start = 0, i = 1; i <= count; i++) {
        const covered = coverAt(first + start * VOXEL, py);
        if (i < count && coverAt(first + i * VOXEL, py) === covered) continue;
        addSide(face, first + ((start + i - 1) / 2) * VOXEL, (i - start) * VOXEL, covered);
        start = i;
      }
    }
  });
  return faces.geometry();
}
