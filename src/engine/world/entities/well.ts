// A place to save the game: a well with a roof, or a fountain. Its flag rises once the game was saved there.
import {
  BoxGeometry,
  CircleGeometry,
  ExtrudeGeometry,
  Group,
  type InstancedMesh,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  Shape,
} from "three";
import type { EntityDef } from "../../level/level-def";
import { VoxelBatch } from "../voxels";
import { Entity } from "./entity";

const UNIT = 1 / 8;
const STONES = ["#8a8f9c", "#767b88", "#9aa0ad"] as const;
const WATER = "#4aa8ff";
const RAISED = 1.95;
const LOWERED = 0.6;
/** Height of the pole that carries the flag. */
const POLE = 2.2;

export class Well extends Entity {
  /** Whether the player wakes here. */
  saved = false;
  /** Whether the player has used it in this try, so that the map leads here. */
  used = false;
  readonly flag: Mesh<ExtrudeGeometry, MeshLambertMaterial>;
  readonly water: Mesh;

  constructor(def: EntityDef) {
    super(def);
    const fountain = def.kind === "fonte";
    const radius = fountain ? 6 : 4;
    this.obj.add(this.own(buildWell(radius, fountain)));

    this.water = new Mesh(
      this.own(new CircleGeometry((radius - 1.2) * UNIT, 24)),
      this.own(new MeshBasicMaterial({ color: WATER, transparent: true, opacity: 0.85 })),
    );
    this.water.rotation.x = -Math.PI / 2;
    this.water.position.y = (fountain ? 2.6 : 4.2) * UNIT;

    const corner = poleCorner(radius);
    const pole = new Mesh(
      this.own(new BoxGeometry(0.6 * UNIT, POLE, 0.6 * UNIT)),
      this.own(new MeshLambertMaterial({ color: "#dcd6c8" })),
    );
    pole.position.set(corner, POLE / 2, corner);
    this.flag = new Mesh(
      this.own(swallowtail(0.5, 0.32, 0.04)),
      this.own(new MeshLambertMaterial({ color: "#8a8a94" })),
    );
    this.flag.position.set(0.27, LOWERED, 0);
    pole.castShadow = this.flag.castShadow = true;
    const atPole = new Group().add(this.flag);
    atPole.position.set(corner, 0, corner);
    atPole.rotation.y = -Math.PI / 4;
    this.obj.add(this.water, pole, atPole);
    // In the view in which most levels begin, the pole stands to the right of the well and shows its whole flag.
    this.obj.rotation.y = Math.PI / 2;
  }

  setSaved(on: boolean): void {
    this.saved = on;
    this.used ||= on;
    this.flag.material.color.set(on ? "#ff5a8a" : "#8a8a94");
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    const { position, rotation } = this.flag;
    position.y += ((this.saved ? RAISED : LOWERED) - position.y) * Math.min(1, 4 * dt);
    rotation.y = this.saved ? 0.25 * Math.sin(4 * this.t) : 0;
    this.water.position.y += 0.024 * Math.sin(2 * this.t) * dt;
  }
}

/** The cloth of a flag with two tails, about its middle. */
function swallowtail(width: number, height: number, depth: number): ExtrudeGeometry {
  const cloth = new Shape();
  cloth.moveTo(-width / 2, -height / 2);
  cloth.lineTo(width / 2, -height / 2);
  cloth.lineTo(width / 4, 0);
  cloth.lineTo(width / 2, height / 2);
  cloth.lineTo(-width / 2, height / 2);
  return new ExtrudeGeometry(cloth, { depth, bevelEnabled: false }).translate(0, 0, -depth / 2);
}

/** How far the pole stands from the middle, along x as well as z. */
function poleCorner(radius: number): number {
  return (radius + 1.5) * UNIT * Math.SQRT1_2;
}

function buildWell(radius: number, fountain: boolean): InstancedMesh {
  const batch = new VoxelBatch();
  addRing(batch, radius, fountain ? 3 : 5);
  addPoleTrim(batch, poleCorner(radius));
  if (fountain) addColumn(batch);
  else addRoof(batch, radius);
  return batch.build();
}

function addRing(batch: VoxelBatch, radius: number, layers: number): void {
  for (let i = -radius; i <= radius; i++) {
    for (let k = -radius; k <= radius; k++) {
      const distance = Math.hypot(i, k);
      if (distance < radius - 1.2 || distance > radius + 0.4) continue;
      for (let j = 0; j < layers; j++) {
        const stone = (3 * i + 5 * k + j) % 2 !== 0 ? 0 : (i + j) % 3 === 0 ? 2 : 1;
        batch.add(i * UNIT, (j + 0.5) * UNIT, k * UNIT, UNIT, STONES[stone]);
      }
    }
  }
}

/** Adds the foot, the blue bands and the gilt knob of the pole that carries the flag. */
function addPoleTrim(batch: VoxelBatch, corner: number): void {
  batch.add(corner, UNIT, corner, [2 * UNIT, 2 * UNIT, 2 * UNIT], STONES[1]);
  for (let y = 4 * UNIT; y + UNIT < POLE; y += 4 * UNIT) {
    batch.add(corner, y, corner, [0.7 * UNIT, 2 * UNIT, 0.7 * UNIT], "#2f6fb8");
  }
  batch.add(corner, POLE + UNIT / 2, corner, [1.4 * UNIT, 1.4 * UNIT, 1.4 * UNIT], "#ffd23f");
}

function addColumn(batch: VoxelBatch): void {
  for (let j = 0; j < 9; j++) {
    batch.add(0, (j + 0.5) * UNIT, 0, [2 * UNIT, UNIT, 2 * UNIT], STONES[j % 2 === 0 ? 0 : 1]);
  }
  for (let i = -2; i <= 2; i++) {
    for (let k = -2; k <= 2; k++) {
      if (Math.abs(i) === 2 || Math.abs(k) === 2) batch.add(i * UNIT, 9.5 * UNIT, k * UNIT, UNIT, STONES[2]);
    }
  }
  // The column carries an upper bowl full of water.
  batch.add(0, 9.3 * UNIT, 0, [3 * UNIT, 0.6 * UNIT, 3 * UNIT], WATER);
}

function addRoof(batch: VoxelBatch, radius: number): void {
  for (const side of [-1, 1]) {
    for (let j = 5; j <= 12; j++) {
      batch.add(side * (radius - 0.5) * UNIT, (j + 0.5) * UNIT, 0, UNIT, "#7a4a26");
    }
  }
  for (let i = -radius - 1; i <= radius + 1; i++) {
    for (let k = -3; k <= 3; k++) {
      const tile = k % 2 !== 0 ? "#a8463a" : "#c45a44";
      batch.add(i * UNIT, (16.5 - Math.abs(k)) * UNIT, k * UNIT, UNIT, tile);
    }
  }
  const bar = 0.6 * UNIT;
  batch.add(0, 11.5 * UNIT, 0, [2 * radius * UNIT, bar, bar], "#5a3418");
  batch.add(0, 9 * UNIT, 0, [0.4 * UNIT, 4 * UNIT, 0.4 * UNIT], "#d8c8a0");
  batch.add(0, 6.5 * UNIT, 0, [1.6 * UNIT, 1.4 * UNIT, 1.6 * UNIT], "#6b4422");
}
