// Draws what has its place in the level: crates, platforms, springs, flags and masts. Things of one look are drawn
// together.
import {
  BoxGeometry,
  CanvasTexture,
  Color,
  CylinderGeometry,
  DoubleSide,
  Group,
  type InstancedMesh,
  Mesh,
  MeshLambertMaterial,
  NearestFilter,
  PlaneGeometry,
  SRGBColorSpace,
} from "three";
import { lastingPen } from "../../../assets/lasting-canvas";
import type { Vec3 } from "../../../level/level-def";
import { applyCutaway } from "../../../world/cutaway";
import { VoxelBatch } from "../../../world/voxels";
import { bumpHeight, type Plat3dObjects, type Plat3dSpring } from "../rules/level-objects";
import type { Copies } from "./copies";
import type { LandArt, Parts } from "./parts";

const PLATE_HEIGHT = 0.1;
const CHECK_OFF = "#9aa0b0";
const CHECK_ON = new Color("#ffd23a");

export class FixturesView {
  readonly root = new Group();
  private readonly crates: Copies;
  private readonly emptyCrates: Copies;
  private readonly slabs: Copies;
  private readonly plates: Copies;
  private readonly flags: readonly Mesh[];
  /** All boxes that have a colour and no picture. */
  private readonly boxes: InstancedMesh;
  /** The places of the checkpoints' cloths among the boxes. */
  private readonly cloths: readonly number[];
  private reached = 0;

  constructor(
    private readonly objects: Plat3dObjects,
    private readonly parts: Parts,
  ) {
    const { checks, crates, flags, movers, springs } = objects;
    const boxes = new VoxelBatch();
    this.crates = this.pictured([1, 1, 1], "land_caixa", crates.length);
    this.emptyCrates = this.pictured([1, 1, 1], "land_caixa_vazia", crates.length);
    this.slabs = this.buildSlabs(movers.length);
    this.plates = this.pictured([0.9, 0.2, 0.9], "land_mola", springs.length);
    this.buildCoils(springs, boxes);
    this.flags = this.buildFlags(flags, boxes);
    this.cloths = checks.map(({ pos: [x, y, z] }) => {
      boxes.add(x, y + 0.3, z, [0.1, 1.6, 0.1], "#8a6a4a");
      boxes.add(x + 0.32, y + 0.85, z, [0.6, 0.4, 0.05], CHECK_OFF);
      return boxes.count - 1;
    });
    this.boxes = parts.own(boxes.build(applyCutaway(parts.toon({ color: "#ffffff" }))));
    this.root.add(this.boxes);
  }

  /** Call it in every frame. `share` is how much of a step has passed since the last one. */
  update(clock: number, share: number): void {
    const { crates, emptyCrates, objects, plates, slabs } = this;
    crates.takeAway();
    emptyCrates.takeAway();
    for (const crate of objects.crates) {
      const [x, y, z] = crate.cell;
      (crate.left > 0 ? crates : emptyCrates).put(x, y + bumpHeight(crate), z);
    }
    slabs.takeAway();
    for (const { pos, prev } of objects.movers) {
      slabs.put(
        pos[0] + (pos[0] - prev[0]) * share,
        pos[1] + (pos[1] - prev[1]) * share,
        pos[2] + (pos[2] - prev[2]) * share,
      );
    }
    plates.takeAway();
    for (const { pos, squash } of objects.springs) {
      plates.put(pos[0], pos[1] + PLATE_HEIGHT - 0.25 * Math.sin(squash * Math.PI), pos[2]);
    }
    this.colourCloths();
    for (const cloth of this.flags) cloth.rotation.y = 0.25 * Math.sin(3 * clock);
  }

  /** Shows which checkpoints the hero has reached. */
  private colourCloths(): void {
    const { boxes, cloths, objects } = this;
    let reached = 0;
    for (const { on } of objects.checks) if (on) reached++;
    if (reached === this.reached) return;
    this.reached = reached;
    for (const [i, { on }] of objects.checks.entries()) if (on) boxes.setColorAt(cloths[i], CHECK_ON);
    boxes.instanceColor!.needsUpdate = true;
  }

  private pictured(size: Readonly<Vec3>, art: LandArt, most: number): Copies {
    const copies = this.parts.copies(new BoxGeometry(...size), this.parts.pictured(art), most);
    this.root.add(copies);
    return copies;
  }

  /** The platforms. Their top has a picture of its own. */
  private buildSlabs(most: number): Copies {
    const { parts } = this;
    const shape = new BoxGeometry(3, 0.5, 3);
    // The top is the third of six faces. As the last one it leaves the others in one group, which is one drawing call.
    const corners = [...shape.index!.array];
    shape.setIndex([...corners.slice(0, 12), ...corners.slice(18), ...corners.slice(12, 18)]);
    shape.clearGroups();
    shape.addGroup(0, 30, 0);
    shape.addGroup(30, 6, 1);
    const slabs = parts.copies(
      shape,
      [parts.pictured("land_tabua"), parts.pictured("land_plataforma")],
      most,
    );
    this.root.add(slabs);
    return slabs;
  }

  private buildCoils(springs: readonly Plat3dSpring[], boxes: VoxelBatch): void {
    const { parts } = this;
    const coils = parts.copies(
      new CylinderGeometry(0.22, 0.22, 0.35, 8),
      parts.toon({ color: "#c8ccd8" }),
      springs.length,
    );
    // The plate above them would put them into the dark.
    coils.receiveShadow = false;
    for (const { pos } of springs) {
      const [x, y, z] = pos;
      boxes.add(x, y - 0.4, z, [0.9, 0.2, 0.9], "#5a6070");
      coils.put(x, y - 0.15, z);
    }
    this.root.add(coils);
  }

  /** Builds the masts, and returns their flags. */
  private buildFlags(places: readonly Readonly<Vec3>[], boxes: VoxelBatch): Mesh[] {
    const { parts } = this;
    const texture = parts.own(flagPicture());
    const fabric = parts.own(new MeshLambertMaterial({ map: texture, side: DoubleSide }));
    const cloth = parts.own(new PlaneGeometry(1.4, 1.05));
    const feet = this.pictured([1, 0.5, 1], "land_pedra", places.length);
    return places.map(([x, y, z]) => {
      boxes.add(x, y + 3, z, [0.16, 7, 0.16], "#e8e4d8");
      boxes.add(x, y + 6.7, z, 0.4, "#ffd23a");
      feet.put(x, y - 0.25, z);
      const flag = new Mesh(cloth, fabric);
      flag.position.set(x + 0.72, y + 5.8, z);
      flag.castShadow = true;
      this.root.add(flag);
      return flag;
    });
  }
}

/** A picture of a wedge of cheese on red. */
function flagPicture(): CanvasTexture {
  const pen = lastingPen(16, 12);
  pen.fillStyle = "#d83a3a";
  pen.fillRect(0, 0, 16, 12);
  pen.fillStyle = "#ffd23a";
  // The slope is drawn column by column, since a path would make it blurred.
  for (let x = 4; x < 12; x++) {
    const height = 1 + Math.floor(0.75 * (x - 4));
    pen.fillRect(x, 10 - height, 1, height);
  }
  pen.fillStyle = "#d8961a";
  pen.fillRect(9, 6, 1, 1);
  pen.fillRect(11, 7, 1, 1);
  const texture = new CanvasTexture(pen.canvas);
  texture.magFilter = texture.minFilter = NearestFilter;
  texture.generateMipmaps = false;
  texture.colorSpace = SRGBColorSpace;
  return texture;
}
