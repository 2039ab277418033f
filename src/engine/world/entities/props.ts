// Things that only stand there: simple shapes, models, plants, rocks, and the discs of the level map.
import { BoxGeometry, type InstancedMesh, Mesh, MeshBasicMaterial, SphereGeometry } from "three";
import { hasArt, toonMaterial } from "../../assets/art";
import { AnimatedModel } from "../../assets/models";
import { makeRng, type Rng } from "../../core/random";
import { findComponent } from "../../level/components";
import type { EntityDef } from "../../level/level-def";
import { freeBones } from "../model-meshes";
import { addFlower, addGrassTuft, addTree, makeRock, VoxelBatch } from "../voxels";
import { Copies, type Copy, copyOf } from "./copies";
import { Entity } from "./entity";
import { joinGrove } from "./grove";
import { figureShape, pickupFigure, voxelFigure } from "./voxel-figure";

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The material of what shines by itself. */
const SHINING = new MeshBasicMaterial({ vertexColors: true });

function shiningFigure(key: string): Copy {
  return copyOf(`${key}|shining`, () => {
    return new Copies(figureShape(voxelFigure(key, { maxDepth: 3 })), SHINING);
  });
}

export class Thing extends Entity {
  /** The colour in which a picture glows, if it has one. */
  readonly glow: string | undefined;

  constructor(def: EntityDef) {
    super(def);
    const { shape, key } = def;
    const picture = shape === "sprite" && key && hasArt(key) ? key : null;
    this.glow = picture ? def.color : undefined;
    if (picture && this.glow) {
      // The light that it casts would bleach the picture itself, and from the side one couldn't tell what it is.
      const figure = this.own(shiningFigure(picture));
      figure.scale.setScalar(def.scale ?? 1);
      this.obj.add(figure);
      this.billboard = true;
      return;
    }
    const isPickup = findComponent(def.components ?? [], "collect") !== null;
    const buildFigure = isPickup ? pickupFigure : voxelFigure;
    const figure = picture ? this.own(buildFigure(picture, { maxDepth: 3 })) : this.solid();
    figure.scale.setScalar(def.scale ?? 1);
    figure.castShadow = true;
    this.obj.add(figure);
    // The grove would draw a pickup without its own light.
    if ("isInstancedMesh" in figure && !isPickup) joinGrove(this.obj, figure, figureShape(figure));
  }

  private solid(): Mesh {
    const { shape, color = "#ffd21f", scale = 1 } = this.def;
    const geometry = shape === "sphere" ? new SphereGeometry(0.4, 16, 12) : new BoxGeometry(0.8, 0.8, 0.8);
    const solid = new Mesh(this.own(geometry), this.own(toonMaterial({ color })));
    solid.position.y = 0.4 * scale;
    return solid;
  }
}

export class ModelProp extends Entity {
  private readonly model: AnimatedModel;

  constructor(def: EntityDef) {
    super(def);
    this.model = new AnimatedModel(def.key ?? "");
    this.model.root.scale.setScalar(def.scale ?? 1);
    this.model.root.rotation.y = radians(def.rot ?? 0);
    if (def.anim !== false) this.model.play("*");
    this.obj.add(this.model.root);
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.model.update(dt);
  }

  override dispose(): void {
    freeBones(this.model.root);
    super.dispose();
  }
}

/** A plant, a rock or a picture. At the same place it always looks the same. */
export class Decoration extends Entity {
  constructor(def: EntityDef) {
    super(def);
    const [x, y, z] = def.pos;
    const rng = makeRng(def.seed ?? x * 73856093 + y * 19349663 + z * 83492791);
    const part = this.grow(rng, def.scale ?? 1);
    this.obj.add(part);
    const [dx, dz] = def.off ?? [0, 0];
    this.obj.position.x += dx;
    this.obj.position.z += dz;
    this.obj.rotation.y = radians(def.rot ?? 0);
    joinGrove(this.obj, part, "isInstancedMesh" in part ? figureShape(part) : part.geometry);
  }

  private grow(rng: Rng, scale: number): Mesh | InstancedMesh {
    const { kind, key } = this.def;
    if (kind === "rock") {
      const rock = makeRock(rng, 0.25 * scale);
      this.own(rock.geometry);
      rock.position.y = 0.05;
      return rock;
    }
    if (kind === "sprite") {
      const figure = this.own(voxelFigure(key && hasArt(key) ? key : "deco_stump", { maxDepth: 3 }));
      figure.scale.setScalar(scale);
      return figure;
    }
    const batch = new VoxelBatch();
    if (kind === "tree") addTree(batch, 0, 0, 0, rng, 1.3 * scale);
    else if (kind === "flower") addFlower(batch, 0, 0, 0, rng);
    else addGrassTuft(batch, 0, 0, 0, rng);
    const plant = batch.buildCulled();
    this.own(plant.geometry);
    return plant;
  }
}

const NODE_STONES = ["#c9c3b8", "#b3ada2", "#a39d93"];

/** The stone disc under a level's place on the map. */
export class MapNode extends Entity {
  /** The level's number on the map, from 1. */
  readonly level: number;

  constructor(def: EntityDef) {
    super(def);
    this.level = Number(def.level ?? 1);
    const batch = new VoxelBatch();
    for (let i = -3; i <= 3; i++) {
      for (let k = -3; k <= 3; k++) {
        if (i * i + k * k > 10) continue;
        const stone = NODE_STONES[(i + k + 9) % 3];
        batch.add(i * 0.125, 0.04, k * 0.125, [0.125, 0.08, 0.125], stone);
      }
    }
    this.obj.add(this.own(batch.build()));
  }
}
