// Things that the player collects by touching them.
import { type InstancedMesh, type Material, Mesh, OctahedronGeometry } from "three";
import { toonMaterial } from "../../assets/art";
import { COLOR_CHANNELS, type ColorChannel } from "../../level/constants";
import type { EntityDef } from "../../level/level-def";
import { VoxelBatch } from "../voxels";
import { Entity } from "./entity";
import { halo } from "./glow-ball";
import { pickupFigure } from "./voxel-figure";

/** Figures move up and down by whole pixels of their pictures. */
const bob = (pixels: number, angle: number) => Math.round(pixels * Math.sin(angle)) / 32;

export class Crystal extends Entity {
  readonly color: ColorChannel;
  private readonly figure: InstancedMesh;

  constructor(def: EntityDef) {
    super(def);
    this.color = COLOR_CHANNELS.find((channel) => channel === def.color) ?? "green";
    this.figure = this.own(pickupFigure(`crystal_${this.color}`, { maxDepth: 4 }));
    this.obj.add(this.figure);
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.figure.rotation.y += 1.6 * dt;
    this.figure.position.y = 0.12 + bob(3, 2.5 * this.t);
  }
}

export class HeartPickup extends Entity {
  private readonly figure = this.own(pickupFigure("heart", { voxel: 1 / 20, maxDepth: 3, anchor: "center" }));

  constructor(def: EntityDef) {
    super(def);
    this.obj.add(this.figure);
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.figure.rotation.y += 2.2 * dt;
    this.figure.scale.setScalar(Math.sin(6 * this.t) > 0.6 ? 1.12 : 1);
    this.figure.position.y = 0.45 + bob(2, 2 * this.t);
  }
}

export class Star extends Entity {
  /** The star's number in the level, counted from 0. */
  index = 0;
  private readonly figure = this.own(pickupFigure("star", { voxel: 1 / 22, maxDepth: 3, anchor: "center" }));
  private ghost: Material | null = null;

  constructor(def: EntityDef) {
    super(def);
    this.obj.add(this.figure);
  }

  /** Makes a star see-through if it was won in an earlier try. */
  setGhost(taken: boolean): void {
    if (!taken && !this.ghost) return;
    this.ghost ??= this.own((this.figure.material as Material).clone());
    this.ghost.transparent = taken;
    this.ghost.opacity = taken ? 0.35 : 1;
    this.ghost.needsUpdate = true;
    this.figure.material = this.ghost;
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.figure.rotation.y += 2.6 * dt;
    this.figure.position.y = 0.5 + bob(3, 3 * this.t);
  }
}

export class ManaGem extends Entity {
  readonly amount: number;
  private readonly gem = new Mesh(
    this.own(new OctahedronGeometry(0.22)),
    this.own(toonMaterial({ color: "#b46bff", emissive: "#5a2a9a" })),
  );

  constructor(def: EntityDef) {
    super(def);
    this.amount = def.amount ?? 40;
    this.gem.scale.y = 1.5;
    this.gem.castShadow = true;
    this.obj.add(this.gem);
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.gem.rotation.y += 2 * dt;
    this.gem.position.y = 0.45 + 0.08 * Math.sin(2.5 * this.t);
  }
}

/** The book that ends the level when the player reads it. */
export class GoalBook extends Entity {
  private readonly book = this.own(buildBook());

  constructor(def: EntityDef) {
    super(def);
    const glow = halo(0.55, "#ffe08a", 0.18);
    this.own(glow.material);
    glow.position.y = 0.35;
    // The cover leans toward the viewer. From the side the book would be a thin line.
    this.billboard = true;
    this.book.rotation.x = 0.7;
    this.obj.add(this.book, glow);
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.book.rotation.y += 0.8 * dt;
    this.book.position.y = 0.2 + 0.08 * Math.sin(2 * this.t);
  }
}

/** Fog leaves the book as it is, as it does its glow: the goal shows from afar, and in murky water. */
const bookMaterial = toonMaterial({ fog: false });

function buildBook(): InstancedMesh {
  const unit = 1 / 16;
  const batch = new VoxelBatch();
  for (let x = -4; x <= 4; x++) {
    for (let z = -3; z <= 3; z++) {
      const layer = (y: number, color: string) => batch.add(x * unit, y, z * unit, unit, color);
      layer(0.1, "#973c5d");
      layer(0.2875, "#c2557e");
      if (Math.abs(x) === 4 || Math.abs(z) === 3) continue;
      layer(0.1625, "#f4ead2");
      layer(0.225, "#e8dcc0");
    }
  }
  batch.add(0, 0.35, 0, [2 * unit, unit, 2 * unit], "#ffd21f");
  return batch.build(bookMaterial);
}
