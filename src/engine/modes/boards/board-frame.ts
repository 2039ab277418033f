// The frame round a board: planks on a plinth of pale stone, and a post with a brass cap at each corner.
import { BoxGeometry, type BufferGeometry, Group, Mesh, MeshLambertMaterial, type Vector3 } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { artTexture } from "../../assets/art";
import { coloured } from "./variant/coloured";

const WIDTH = 0.5;
/** `top` is the height above the squares. The ground lies one unit below them. */
const PLANK = { top: 0.06, height: 0.5, width: WIDTH };
const PLINTH = { top: PLANK.top - PLANK.height, height: 0.56, width: WIDTH - 0.08 };
const FOOT = { top: -0.46, height: 0.54, width: 0.56 };
const FOOT_COLOUR = "#e2cf9f";
const POST = { top: 0.12, height: 0.62, width: 0.62 };
const POST_COLOUR = "#6b3d26";
const CAP = { top: 0.24, height: 0.12, width: 0.42 };
const CAP_COLOUR = "#f5b93a";

type Size = typeof PLANK;

export class BoardFrame {
  readonly root = new Group();
  private readonly parts: readonly Mesh<BufferGeometry, MeshLambertMaterial>[];

  /** `middle` lies on the squares, of which there are `cells` on each side. */
  constructor(middle: Vector3, cells: number) {
    const wood = new MeshLambertMaterial({ map: artTexture("tile_board_rim", true) });
    const stone = new MeshLambertMaterial({ map: artTexture("tile_board_light", true) });
    this.parts = [
      new Mesh(fourSides(PLANK, cells), wood),
      new Mesh(fourSides(PLINTH, cells), stone),
      new Mesh(fourCorners((cells + WIDTH) / 2), new MeshLambertMaterial({ vertexColors: true })),
    ];
    for (const part of this.parts) part.castShadow = part.receiveShadow = true;
    this.root.add(...this.parts);
    this.root.position.copy(middle);
  }

  dispose(): void {
    this.root.removeFromParent();
    for (const { geometry, material } of this.parts) {
      geometry.dispose();
      material.dispose();
    }
  }
}

/** Beams along all sides of the board. Their picture repeats once a square. */
function fourSides({ height, top, width }: Size, cells: number): BufferGeometry {
  const beam = new BoxGeometry(cells, height, width);
  const { normal, position, uv } = beam.attributes;
  for (let i = 0; i < uv.count; i++) {
    const across = normal.getY(i) === 0 ? position.getY(i) - height / 2 : position.getZ(i) - width / 2;
    uv.setXY(i, position.getX(i), across);
  }
  beam.translate(0, top - height / 2, (cells + width) / 2);
  return mergeGeometries([0, 1, 2, 3].map((turn) => beam.clone().rotateY((turn * Math.PI) / 2)));
}

function fourCorners(out: number): BufferGeometry {
  const block = ({ height, top, width }: Size, colour: string) =>
    coloured(new BoxGeometry(width, height, width), colour).translate(0, top - height / 2, 0);
  const post = mergeGeometries([block(FOOT, FOOT_COLOUR), block(POST, POST_COLOUR), block(CAP, CAP_COLOUR)]);
  return mergeGeometries([-out, out].flatMap((x) => [-out, out].map((z) => post.clone().translate(x, 0, z))));
}
