// The trail that leads round the board from stop to stop. Its discs and stepping stones are one mesh.
import { type BufferGeometry, CylinderGeometry, Mesh, MeshLambertMaterial, Vector3 } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { above } from "../piece-board";
import { coloured } from "../variant/coloured";
import type { JourneyFile } from "./rules/journey-file";

/** Half the side of the square along which the trail runs. */
const REACH = 8.5;
const START_COLOUR = "#e8d7a8";
const STONE_COLOUR = "#d9c9a0";
const STONES = 5;

function disc(shape: CylinderGeometry, colour: string, { x, y, z }: Vector3): BufferGeometry {
  return coloured(shape, colour).translate(x, y, z);
}

export class Trail {
  readonly mesh: Mesh<BufferGeometry, MeshLambertMaterial>;
  /** Places of the start and of each stop. */
  readonly nodes: readonly Vector3[];

  constructor(data: Pick<JourneyFile, "regions" | "stops">, center: Vector3, ground: number) {
    const { regions, stops } = data;
    const count = stops.length + 1;
    this.nodes = Array.from({ length: count }, (_, k) => placeAt(k / count, center, ground));
    const shapes = this.nodes.map((node, k) => {
      const stop = stops[k - 1];
      const colour = stop ? regions[stop.region]?.color || "#cccccc" : START_COLOUR;
      return disc(new CylinderGeometry(0.55, 0.62, 0.14, 10), colour, above(node, 0.05));
    });
    for (let k = 0; k + 1 < count; k++) {
      for (let stone = 1; stone <= STONES; stone++) {
        const at = new Vector3().lerpVectors(this.nodes[k], this.nodes[k + 1], stone / (STONES + 1));
        shapes.push(disc(new CylinderGeometry(0.12, 0.14, 0.06, 6), STONE_COLOUR, above(at, 0.03)));
      }
    }
    this.mesh = new Mesh(mergeGeometries(shapes), new MeshLambertMaterial({ vertexColors: true }));
    this.mesh.receiveShadow = true;
  }

  dispose(): void {
    this.mesh.removeFromParent();
    this.mesh.geometry.dispose();
    this.mesh.material.dispose();
  }
}

/** A point of the trail, by its share of the whole length. The trail begins in the middle of the near side and runs
 * clockwise. */
function placeAt(share: number, { x, z }: Vector3, ground: number): Vector3 {
  const side = 8 * share;
  if (side < 1) return new Vector3(x - REACH * side, ground, z + REACH);
  if (side < 3) return new Vector3(x - REACH, ground, z + REACH * (2 - side));
  if (side < 5) return new Vector3(x + REACH * (side - 4), ground, z - REACH);
  if (side < 7) return new Vector3(x + REACH, ground, z + REACH * (side - 6));
  return new Vector3(x + REACH * (8 - side), ground, z + REACH);
}
