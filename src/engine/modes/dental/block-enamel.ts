// The enamel of the lower teeth in a level of blocks. Its tones and grooves are drawn finer than the blocks.
import { Box3, BufferGeometry, Color, type Material, Mesh, Vector3 } from "three";
import { artPixels } from "../../assets/art";
import { BoxFaces, FACE_NORMALS } from "../../world/box-faces";
import { mergedVoxelMaterial } from "../../world/voxels";
import type { Block, World } from "../../world/world";

/** The tones are numbered from light to dark, separately for near and far teeth. */
const TONE = /^(tooth_enamel|tooth_far)(?:_(\d))?$/;
const GROOVE = "tooth_groove";
const GUM = /^tooth_(gum|jaw)/;
/** The tone at the bottom of a drilled hole, which darkens nothing beside it. */
const HOLE = 7;
/** The gum throws a thin shadow of this tone on the teeth. */
const CONTACT = "tooth_jaw_2";
/** How far the finer picture lies before the blocks' own. */
const BEFORE = 0.02;
/** The faces that can be seen: nobody looks at the lower teeth from behind or from below. */
const FACES = [0, 1, 2, 4] as const;
const TOP = 2;
const FRONT = 4;
/** The middles of the eight grains of a block. */
const GRAINS = [-0.25, 0.25].flatMap((x) =>
  [-0.25, 0.25].flatMap((y) => [-0.25, 0.25].map((z) => [x, y, z] as const)),
);

const colors = new Map<string, Color>();

/** Gives the plain colour of a block's picture. */
function tileColor(skin: string): Color {
  let color = colors.get(skin);
  if (!color) {
    const [r, g, b] = artPixels(skin).data;
    color = new Color(`rgb(${r},${g},${b})`);
    colors.set(skin, color);
  }
  return color;
}

interface Tone {
  readonly name: string;
  readonly number: number;
}

const isEnamel = ({ skin }: Block) => skin !== undefined && (skin === GROOVE || TONE.test(skin));

/** How much the tone of a block counts for a grain, by how many quarters of a block they are apart along an axis. */
const WEIGHTS = [0, 1, 2, 3, 4, 5].map((quarters) => Math.exp(-1.1 * (quarters / 4) ** 2));

export class BlockEnamel extends Mesh<BufferGeometry, Material> {
  /** The lowest corner and the size of the box round all teeth, and the tone of each of its blocks at a tooth's surface,
   * as its place in `tones`. */
  private readonly corner: Vector3;
  private readonly size: Vector3;
  private readonly surface: Uint8Array;
  private readonly tones: (Tone | null)[] = [null];

  constructor(private readonly world: World) {
    super(new BufferGeometry(), mergedVoxelMaterial);
    const blocks = world.blocks.filter((block) => !block.group && isEnamel(block) && this.isSeen(block));
    const box = new Box3().setFromPoints(blocks.map(({ x, y, z }) => new Vector3(x, y, z)));
    this.corner = box.expandByScalar(2).min;
    this.size = box.getSize(new Vector3()).addScalar(1);
    this.surface = new Uint8Array(this.size.x * this.size.y * this.size.z);
    const places = new Map<string, number>();
    for (const { skin = "", x, y, z } of blocks) {
      const [, name, number = "1"] = TONE.exec(skin) ?? [];
      if (!name) continue;
      if (!places.has(skin)) places.set(skin, this.tones.push({ name, number: Number(number) }) - 1);
      this.surface[this.indexOf(x, y, z)] = places.get(skin)!;
    }
    const faces = new BoxFaces("color");
    for (const block of blocks) this.addBlock(faces, block);
    this.geometry = faces.geometry();
  }

  override dispose(): void {
    this.removeFromParent();
    this.geometry.dispose();
  }

  /** Tells whether a skin is a tone of this enamel. */
  has(skin: string): boolean {
    return TONE.test(skin);
  }

  /** Gives the enamel's colour for the grain with this middle, from the tones of the blocks round it, or null far from
   * any tooth. */
  colorAt(x: number, y: number, z: number): Color | null {
    const [bx, by, bz] = [Math.round(x), Math.round(y), Math.round(z)];
    const own = this.tones[this.surface[this.indexOf(bx, by, bz)] ?? 0];
    const inHole = own?.number === HOLE;
    // Two teeth that touch keep their own tones.
    let name = own?.name;
    let sum = 0;
    let weights = 0;
    for (let i = bx - 1; i <= bx + 1; i++) {
      for (let j = by - 1; j <= by + 1; j++) {
        for (let k = bz - 1; k <= bz + 1; k++) {
          const tone = this.tones[this.surface[this.indexOf(i, j, k)] ?? 0];
          if (!tone || (tone.number === HOLE && !inHole)) continue;
          name ??= tone.name;
          if (tone.name !== name) continue;
          const weight =
            WEIGHTS[4 * Math.abs(i - x)] * WEIGHTS[4 * Math.abs(j - y)] * WEIGHTS[4 * Math.abs(k - z)];
          sum += weight * tone.number;
          weights += weight;
        }
      }
    }
    if (!name) return null;
    const number = Math.round(sum / weights);
    return tileColor(number === 1 ? name : `${name}_${number}`);
  }

  /** Gives the enamel's colour on a face. A narrow step has that of the wall behind it, so that no line shows there. */
  private faceColor(block: Block, face: number, x: number, y: number, z: number): Color | null {
    const behind = face === TOP && this.world.get(block.x, block.y + 1, block.z - 1);
    if (behind && isEnamel(behind)) return this.colorAt(x, block.y + 0.75, block.z - 0.75);
    return this.colorAt(x, y, z);
  }

  private indexOf(x: number, y: number, z: number): number {
    const { corner, size } = this;
    return x - corner.x + size.x * (y - corner.y + size.y * (z - corner.z));
  }

  private isSeen(block: Block): boolean {
    return FACES.some((face) => this.isFree(block, face));
  }

  /** Tells whether nothing or only dirt covers a face. */
  private isFree({ x, y, z }: Block, face: number): boolean {
    const [nx, ny, nz] = FACE_NORMALS[face];
    const beside = this.world.get(x + nx, y + ny, z + nz);
    return !beside || beside.group !== undefined;
  }

  private addBlock(faces: BoxFaces, block: Block): void {
    for (const face of FACES) {
      if (!this.isFree(block, face)) continue;
      const [nx, ny, nz] = FACE_NORMALS[face];
      const open = !this.world.get(block.x + nx, block.y + ny, block.z + nz);
      for (const [right, up, out] of GRAINS) {
        if (right * nx + up * ny + out * nz < 0) continue;
        const [x, y, z] = [block.x + right, block.y + up, block.z + out];
        const grooved = block.skin === GROOVE && this.isGroove(block, face, right, up);
        const gum = face === TOP ? null : this.gumAt(block, face, right, up);
        const skin = gum ?? (grooved ? GROOVE : null);
        const color = skin ? tileColor(skin) : this.faceColor(block, face, x, y, z);
        if (!color) continue;
        // Where two faces of the block meet, both reach a little farther, so that the block doesn't show between them.
        const [dx, dy, dz] = [right, up, out].map((way, axis) => {
          const side = 2 * axis + (way > 0 ? 0 : 1);
          return side === face || (open && this.isFree(block, side)) ? Math.sign(way) * BEFORE : 0;
        });
        const [width, height, depth] = [dx, dy, dz].map((more) => 0.5 + Math.abs(more));
        faces.add(face, x + dx / 2, y + dy / 2, z + dz / 2, width, height, depth);
        faces.color(color.r, color.g, color.b);
      }
    }
  }

  /** Gives the skin of the gum's thin shadow for a grain of this face right above or beside the gum, or null elsewhere.
   * Where the gum's edge rises by a block, the gum itself covers the lower half of the block before, so that the edge rises
   * in smaller steps. */
  private gumAt({ x, y, z }: Block, face: number, right: number, up: number): string | null {
    const [nx, , nz] = FACE_NORMALS[face];
    const gum = (dx: number, dy: number) => {
      const skin = this.world.get(x + nx + dx, y + dy, z + nz)?.skin ?? "";
      return GUM.test(skin) ? skin : null;
    };
    const below = gum(0, -1);
    if (face !== FRONT) return below && up < 0 ? CONTACT : null;
    const aside = gum(-1, 0) ?? gum(1, 0);
    if (below && aside) return up < 0 ? aside : CONTACT;
    return (below && up < 0) || gum(Math.sign(right), 0) ? CONTACT : null;
  }

  /** A groove is a thin line on the tooth's front and top, from each of its blocks to the next. */
  private isGroove({ x, y, z }: Block, face: number, right: number, up: number): boolean {
    const isPart = (dx: number, dy: number, dz: number) => {
      const part = this.world.get(x + dx, y + dy, z + dz);
      return part?.skin === GROOVE && this.isSeen(part);
    };
    // Whoever stands before the teeth sees the outer half of a block that lies a little back.
    const outer = x > 0 ? 1 : -1;
    if (face === TOP)
      return right * outer > 0 && [-1, 0, 1].some((dy) => isPart(0, dy, 1) || isPart(0, dy, -1));
    if (face !== FRONT) return false;
    const leads = (dx: number, dy: number) => [-1, 0, 1].some((dz) => isPart(dx, dy, dz));
    const [across, rise] = [Math.sign(right), Math.sign(up)];
    const reachesTop = rise > 0 && !this.world.get(x, y + 1, z);
    if (across === outer && (leads(0, rise) || reachesTop)) return true;
    return leads(across, rise) || (rise < 0 && leads(across, 0));
  }
}
