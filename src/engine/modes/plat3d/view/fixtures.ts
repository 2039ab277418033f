// Draws what has its place in the level: crates, platforms, springs, flags and masts.
import {
  BoxGeometry,
  CanvasTexture,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshLambertMaterial,
  type MeshToonMaterial,
  NearestFilter,
  type Object3D,
  PlaneGeometry,
  SRGBColorSpace,
} from "three";
import type { Vec3 } from "../../../level/level-def";
import {
  bumpHeight,
  type Plat3dCheck,
  type Plat3dCrate,
  type Plat3dMover,
  type Plat3dObjects,
  type Plat3dSpring,
} from "../rules/level-objects";
import type { Parts } from "./parts";

const PLATE_HEIGHT = 0.1;
const CHECK_OFF = "#9aa0b0";
const CHECK_ON = "#ffd23a";

/** A record of the rules, with the part of its model that moves or changes its look. */
interface Shown<T> {
  readonly record: T;
  readonly mesh: Mesh;
}

export class FixturesView {
  readonly root = new Group();
  private readonly crates: readonly Shown<Plat3dCrate>[];
  private readonly movers: readonly Shown<Plat3dMover>[];
  private readonly springs: readonly Shown<Plat3dSpring>[];
  private readonly checks: readonly Shown<Plat3dCheck>[];
  private readonly flags: readonly Mesh[];
  private readonly empty: MeshToonMaterial;
  private readonly reached: MeshToonMaterial;

  constructor(
    objects: Plat3dObjects,
    private readonly parts: Parts,
  ) {
    this.empty = parts.pictured("land_caixa_vazia");
    this.reached = parts.toon({ color: CHECK_ON });
    this.crates = this.buildCrates(objects.crates);
    this.movers = this.buildMovers(objects.movers);
    this.springs = objects.springs.map((record) => ({ record, mesh: this.buildSpring(record.pos) }));
    this.checks = objects.checks.map((record) => ({ record, mesh: this.buildCheck(record.pos) }));
    this.flags = this.buildFlags(objects.flags);
  }

  /** Call it in every frame. `share` is how much of a step has passed since the last one. */
  update(clock: number, share: number): void {
    for (const { mesh, record } of this.crates) {
      mesh.position.y = record.cell[1] + bumpHeight(record);
      if (record.left <= 0) mesh.material = this.empty;
    }
    for (const { mesh, record } of this.movers) {
      const { pos, prev } = record;
      mesh.position.set(
        pos[0] + (pos[0] - prev[0]) * share,
        pos[1] + (pos[1] - prev[1]) * share,
        pos[2] + (pos[2] - prev[2]) * share,
      );
    }
    for (const { mesh, record } of this.springs) {
      mesh.position.y = PLATE_HEIGHT - 0.25 * Math.sin(record.squash * Math.PI);
    }
    for (const { mesh, record } of this.checks) if (record.on) mesh.material = this.reached;
    for (const cloth of this.flags) cloth.rotation.y = 0.25 * Math.sin(3 * clock);
  }

  private stand(at: Readonly<Vec3>, ...parts: Object3D[]): void {
    const group = new Group().add(...parts);
    group.position.set(...at);
    this.root.add(group);
  }

  private buildCrates(crates: readonly Plat3dCrate[]): Shown<Plat3dCrate>[] {
    const full = this.parts.pictured("land_caixa");
    return crates.map((record) => {
      const mesh = this.parts.box([1, 1, 1], full, record.cell);
      this.root.add(mesh);
      return { record, mesh };
    });
  }

  private buildMovers(movers: readonly Plat3dMover[]): Shown<Plat3dMover>[] {
    const looks = [this.parts.pictured("land_tabua"), this.parts.pictured("land_plataforma")];
    const slab = this.parts.own(new BoxGeometry(3, 0.5, 3));
    // Joins the faces, so that a slab takes two drawing calls instead of six. The top is the third face.
    slab.clearGroups();
    slab.addGroup(0, 12, 0);
    slab.addGroup(12, 6, 1);
    slab.addGroup(18, 18, 0);
    return movers.map((record) => {
      const mesh = new Mesh(slab, looks);
      mesh.castShadow = mesh.receiveShadow = true;
      this.root.add(mesh);
      return { record, mesh };
    });
  }

  /** Builds a spring, and returns the plate that is pressed down. */
  private buildSpring(at: Readonly<Vec3>): Mesh {
    const { parts } = this;
    const coil = new Mesh(
      parts.own(new CylinderGeometry(0.22, 0.22, 0.35, 8)),
      parts.toon({ color: "#c8ccd8" }),
    );
    coil.position.y = -0.15;
    coil.castShadow = true;
    const plate = parts.box([0.9, 0.2, 0.9], parts.pictured("land_mola"), [0, PLATE_HEIGHT, 0]);
    this.stand(at, parts.box([0.9, 0.2, 0.9], "#5a6070", [0, -0.4, 0]), coil, plate);
    return plate;
  }

  /** Builds a flag, and returns its cloth, whose colour changes. */
  private buildCheck(at: Readonly<Vec3>): Mesh {
    const { parts } = this;
    const cloth = parts.box([0.6, 0.4, 0.05], CHECK_OFF, [0.32, 0.85, 0]);
    this.stand(at, parts.box([0.1, 1.6, 0.1], "#8a6a4a", [0, 0.3, 0]), cloth);
    return cloth;
  }

  private buildFlags(flags: readonly Readonly<Vec3>[]): Mesh[] {
    const { parts } = this;
    const texture = parts.own(flagPicture());
    const fabric = parts.own(new MeshLambertMaterial({ map: texture, side: DoubleSide }));
    return flags.map((pos) => {
      const cloth = new Mesh(parts.own(new PlaneGeometry(1.4, 1.05)), fabric);
      cloth.position.set(0.72, 5.8, 0);
      cloth.castShadow = true;
      this.stand(
        pos,
        parts.box([0.16, 7, 0.16], "#e8e4d8", [0, 3, 0]),
        parts.box([0.4, 0.4, 0.4], "#ffd23a", [0, 6.7, 0]),
        parts.box([1, 0.5, 1], parts.pictured("land_pedra"), [0, -0.25, 0]),
        cloth,
      );
      return cloth;
    });
  }
}

/** A picture of a wedge of cheese on red. */
function flagPicture(): CanvasTexture {
  const canvas = document.createElement("canvas");
  canvas.width = 16;
  canvas.height = 12;
  const pen = canvas.getContext("2d")!;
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
  const texture = new CanvasTexture(canvas);
  texture.magFilter = texture.minFilter = NearestFilter;
  texture.generateMipmaps = false;
  texture.colorSpace = SRGBColorSpace;
  return texture;
}
