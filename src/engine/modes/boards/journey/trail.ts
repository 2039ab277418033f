// The trail that leads round the board from stop to stop: a paved road with discs and stepping stones on it.
import {
  type BufferGeometry,
  CircleGeometry,
  Color,
  CylinderGeometry,
  Group,
  type Material,
  Mesh,
  MeshLambertMaterial,
  PlaneGeometry,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { artTexture, toonMaterial } from "../../../assets/art";
import { above } from "../piece-board";
import { coloured } from "../variant/coloured";
import type { JourneyFile } from "./rules/journey-file";

/** Half the side of the square along which the trail runs. */
const REACH = 8.5;
const LENGTH = 8 * REACH;
const START_COLOUR = "#e8d7a8";
const STONE_COLOUR = "#d9c9a0";
const STONES = 5;
/** A disc's edge is this wide, and this much darker than its top. */
const RIM = { width: 0.08, shade: 0.45 };
/** The picture on discs and stones. Its own colour is taken out, so that each thing shows its own. */
const GRAIN = { tile: "tile_sand", colour: "#f1d58e" };
/** What the road is paved with in each region. */
const PAVING = ["tile_sand", "box_gray_1", "tile_board_wood_dark"];

function part(shape: BufferGeometry, colour: string, { x, y, z }: Vector3): BufferGeometry {
  return coloured(shape, colour).translate(x, y, z);
}

/** The disc of a stop: a top with a darker edge. */
function disc(colour: string, at: Vector3): BufferGeometry[] {
  const edge = `#${new Color(colour).multiplyScalar(RIM.shade).getHexString()}`;
  const top = new CircleGeometry(0.55 - RIM.width, 10).rotateX(-Math.PI / 2);
  return [part(new CylinderGeometry(0.55, 0.62, 0.14, 10), edge, at), part(top, colour, above(at, 0.075))];
}

/** Lays a tiling picture over a shape as seen from above, one tile a unit. */
function layFlat(shape: BufferGeometry): void {
  const { position, uv } = shape.attributes;
  for (let i = 0; i < position.count; i++) uv.setXY(i, position.getX(i), -position.getZ(i));
}

export class Trail {
  readonly root = new Group();
  /** Places of the start and of each stop. */
  readonly nodes: readonly Vector3[];
  private readonly parts: Mesh<BufferGeometry, Material>[] = [];

  constructor(data: Pick<JourneyFile, "regions" | "stops">, center: Vector3, ground: number) {
    const { regions, stops } = data;
    const count = stops.length + 1;
    this.nodes = Array.from({ length: count }, (_, k) => placeAt(k / count, center, ground));
    const shapes = this.nodes.flatMap((node, k) => {
      const stop = stops[k - 1];
      const colour = stop ? regions[stop.region]?.color || "#cccccc" : START_COLOUR;
      return disc(colour, above(node, 0.05));
    });
    for (let k = 0; k + 1 < count; k++) {
      for (let stone = 1; stone <= STONES; stone++) {
        const at = new Vector3().lerpVectors(this.nodes[k], this.nodes[k + 1], stone / (STONES + 1));
        shapes.push(part(new CylinderGeometry(0.12, 0.14, 0.06, 6), STONE_COLOUR, above(at, 0.03)));
      }
    }
    shapes.forEach(layFlat);
    const { r, g, b } = new Color(GRAIN.colour);
    const color = new Color(1 / r, 1 / g, 1 / b);
    this.add(
      shapes,
      new MeshLambertMaterial({ vertexColors: true, color, map: artTexture(GRAIN.tile, true) }),
    );
    PAVING.forEach((tile, paving) => {
      const slabs: BufferGeometry[] = [];
      for (let slab = 0.5; slab < LENGTH; slab++) {
        const share = slab / LENGTH;
        const region = stops[Math.floor(share * count)]?.region ?? regions.length - 1;
        if (region % PAVING.length !== paving) continue;
        const { x, y, z } = placeAt(share, center, ground);
        slabs.push(new PlaneGeometry().rotateX(-Math.PI / 2).translate(x, y + 0.01, z));
      }
      if (slabs.length > 0) this.add(slabs, toonMaterial({ map: artTexture(tile) }));
    });
  }

  dispose(): void {
    this.root.removeFromParent();
    for (const { geometry, material } of this.parts) {
      geometry.dispose();
      material.dispose();
    }
  }

  private add(shapes: BufferGeometry[], material: Material): void {
    const part = new Mesh(mergeGeometries(shapes), material);
    part.receiveShadow = true;
    this.parts.push(part);
    this.root.add(part);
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
