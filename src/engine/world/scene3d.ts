// Low-poly scenery without blocks: a sea floor with rocks, pillars and corals. Swimmers, cameras and fish ask it
// where they touch something.
import {
  Box3,
  type BufferGeometry,
  DoubleSide,
  FrontSide,
  Group,
  type Material,
  Mesh,
  MeshLambertMaterial,
  MeshStandardMaterial,
  Ray,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { type ExtendedTriangle, MeshBVH } from "three-mesh-bvh";
import { cloneModel, hasModel } from "../assets/models";
import type { Scene3dDef, TerrainDef } from "../level/level-def";
import { meshesOf } from "./model-meshes";
import { cachedPropGeometry, paletteTexture, propMatrix } from "./scene3d-props";
import { bandReach, buildFloor, type HeightAt, scatterProps } from "./scene3d-terrain";
import { applySeaLight } from "./sea-light";

const TERRAIN_DEFAULTS: TerrainDef = { type: "procedural", size: 60, height: 7, scale: 0.035, seed: 1 };

const PUSH_PASSES = 3;
const DOWN = new Vector3(0, -1, 0);

interface Scene3dOptions {
  /** `true` uses a simple material, `false` a rough and shaded one. */
  lambert?: boolean;
}

export class Scene3d {
  readonly group = new Group();
  /** Finds what a sphere or a ray touches. It is null if the scenery is empty. */
  readonly collider: MeshBVH | null;
  readonly bounds: { min: Vector3; max: Vector3 };
  /** Gives the floor's height at a place, if the floor was made from a formula. */
  readonly groundAt: HeightAt | null = null;

  private readonly materials: Material[] = [];
  private readonly ray = new Ray();
  private readonly near = new Box3();
  private readonly nearest = new Vector3();
  private readonly push = new Vector3();
  private readonly centre = new Vector3();
  private radius = 0;
  private pushed = false;
  private readonly pushOut = {
    intersectsBounds: (box: Box3) => box.intersectsBox(this.near),
    intersectsTriangle: (triangle: ExtendedTriangle) => this.leaveTriangle(triangle),
  };

  constructor(
    readonly def: Scene3dDef,
    options: Scene3dOptions = {},
  ) {
    const terrain = { ...TERRAIN_DEFAULTS, ...def.terrain };
    const map = paletteTexture(def.palette ?? "palette02");
    const underWater = (part: "floor" | "props") => {
      const material =
        options.lambert === false
          ? new MeshStandardMaterial({ map, flatShading: true, roughness: 0.88, metalness: 0 })
          : new MeshLambertMaterial({ map, flatShading: true });
      // Only the front faces cast shadows. The back faces lie in the ground, so their shadows would begin beside the
      // rocks.
      material.shadowSide = FrontSide;
      applySeaLight(material, part, bandReach(terrain));
      this.materials.push(material);
      return material;
    };

    if (terrain.type === "meshfield") {
      this.addModelFloor();
    } else if (terrain.type !== "none") {
      const floor = buildFloor(terrain, underWater("floor"));
      floor.mesh.receiveShadow = true;
      this.group.add(floor.mesh);
      this.groundAt = floor.groundAt;
      // The scattered props are stored in the definition, so that a reload shows the same ones.
      def.props ??= scatterProps(terrain, floor.groundAt);
    }
    this.addProps(underWater("props"));
    this.collider = buildCollider(this.group);
    this.bounds = boundsOf(def, terrain);
  }

  /** Moves `point` out of the scenery and into the bounds. The result tells whether it had to move. */
  collideSphere(point: Vector3, r: number): boolean {
    this.centre.copy(point);
    this.radius = r;
    let moved = false;
    for (let pass = 0; pass < PUSH_PASSES; pass++) {
      this.pushed = false;
      this.near.min.copy(this.centre).subScalar(r);
      this.near.max.copy(this.centre).addScalar(r);
      this.collider?.shapecast(this.pushOut);
      if (!this.pushed) break;
      moved = true;
    }
    this.push.copy(this.centre);
    this.centre.clamp(this.bounds.min, this.bounds.max);
    if (!this.centre.equals(this.push)) moved = true;
    point.copy(this.centre);
    return moved;
  }

  raycastDistance(origin: Vector3, dir: Vector3, max: number): number {
    this.ray.origin.copy(origin);
    this.ray.direction.copy(dir);
    const hit = this.collider?.raycastFirst(this.ray, DoubleSide);
    return hit ? Math.min(hit.distance, max) : max;
  }

  /** Gives the ground's height straight below, or minus infinity if there is none. */
  groundBelow(x: number, y: number, z: number): number {
    this.ray.origin.set(x, y, z);
    this.ray.direction.copy(DOWN);
    const hit = this.collider?.raycastFirst(this.ray, DoubleSide);
    return hit ? y - hit.distance : Number.NEGATIVE_INFINITY;
  }

  dispose(): void {
    this.group.removeFromParent();
    this.group.traverse((part) => (part as Mesh).geometry?.dispose());
    for (const material of this.materials) material.dispose();
  }

  private leaveTriangle(triangle: ExtendedTriangle): void {
    triangle.closestPointToPoint(this.centre, this.nearest);
    this.push.subVectors(this.centre, this.nearest);
    const distance = this.push.length();
    if (distance >= this.radius) return;
    if (distance > 1e-5) this.push.divideScalar(distance);
    else triangle.getNormal(this.push);
    this.centre.addScaledVector(this.push, this.radius - distance);
    this.pushed = true;
  }

  /** Adds the floor meshes of the game's model "level". */
  private addModelFloor(): void {
    if (!hasModel("level")) return;
    for (const source of meshesOf(cloneModel("level").root, "Plane")) {
      const own = source.material as MeshStandardMaterial;
      const material = new MeshLambertMaterial({
        color: own.color,
        map: own.map ? paletteTexture(this.def.palette ?? "palette02") : null,
        flatShading: true,
      });
      this.materials.push(material);
      const mesh = new Mesh(source.geometry.clone().applyMatrix4(source.matrixWorld), material);
      mesh.receiveShadow = true;
      this.group.add(mesh);
    }
  }

  private addProps(material: Material): void {
    const copies: BufferGeometry[] = [];
    for (const prop of this.def.props ?? []) {
      const geometry = cachedPropGeometry(prop);
      if (geometry) copies.push(geometry.clone().applyMatrix4(propMatrix(prop)));
    }
    if (copies.length === 0) return;
    const mesh = new Mesh(mergeGeometries(copies), material);
    for (const copy of copies) copy.dispose();
    mesh.name = "props";
    mesh.castShadow = true;
    mesh.receiveShadow = true;
    this.group.add(mesh);
  }
}

function buildCollider(group: Group): MeshBVH | null {
  const soups = meshesOf(group).map((mesh) => {
    const source = mesh.geometry.index ? mesh.geometry.toNonIndexed() : mesh.geometry.clone();
    for (const name of Object.keys(source.attributes)) {
      if (name !== "position") source.deleteAttribute(name);
    }
    return source.applyMatrix4(mesh.matrixWorld);
  });
  return soups.length > 0 ? new MeshBVH(mergeGeometries(soups)) : null;
}

function boundsOf(def: Scene3dDef, terrain: TerrainDef): { min: Vector3; max: Vector3 } {
  if (def.bounds) return { min: new Vector3(...def.bounds.min), max: new Vector3(...def.bounds.max) };
  const half = terrain.type === "meshfield" ? 80 : terrain.type === "none" ? 500 : terrain.size / 2;
  return { min: new Vector3(-half, -10, -half), max: new Vector3(half, 25, half) };
}
