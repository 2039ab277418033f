// Schools of fish that keep together, circle their area, and flee the player.
import {
  type BufferGeometry,
  Group,
  InstancedMesh,
  type Material,
  Matrix4,
  type Mesh,
  Quaternion,
  Vector3,
  type Vector3Like,
} from "three";
import { cloneModel, hasModel } from "../assets/models";
import { TAU } from "../core/maths";
import type { SchoolDef } from "../level/level-def";
import { meshesOf } from "./model-meshes";

const FLOCK_CELL = 2;
const FLOCK_NEIGHBOR_RADIUS = 1.8;
const FLOCK_SEPARATION_RADIUS = 0.55;
const FISH_LENGTH = 0.35;
const FLEE_RADIUS = 3;
const AHEAD = new Vector3(0, 0, 1);

interface FlockSettings {
  model?: string;
  speedScale?: number;
  separation?: number;
  alignment?: number;
  cohesion?: number;
  follow?: number;
}

/** Moves the point out of obstacles. */
type Collide = (point: Vector3, r: number) => unknown;

interface Fish {
  pos: Vector3;
  vel: Vector3;
  turn: Quaternion;
  speed: number;
}

interface School {
  center: Vector3;
  radius: number;
  height: number;
  fish: Fish[];
  mesh: InstancedMesh;
  phase: number;
  dir: 1 | -1;
}

export class FishFlocks {
  readonly group = new Group();
  readonly schools: School[] = [];

  private readonly time = { value: 0 };
  private readonly grid = new NeighbourGrid();
  private readonly target = new Vector3();
  private readonly steer = new Vector3();
  private readonly apart = new Vector3();
  private readonly course = new Vector3();
  private readonly middle = new Vector3();
  private readonly away = new Vector3();
  private readonly turn = new Quaternion();
  private readonly matrix = new Matrix4();
  private frame = 0;
  private neighbours = 0;

  constructor(
    readonly defs: readonly SchoolDef[],
    readonly settings: FlockSettings,
    readonly collide: Collide | null = null,
  ) {
    this.build();
  }

  update(dt: number, playerPos?: Vector3Like | null): void {
    // A long frame must not throw the fish apart.
    const step = Math.min(dt, 1 / 20);
    this.time.value += step;
    for (const school of this.schools) this.swim(school, step, playerPos ?? null);
    if (this.collide) this.leaveObstacles(this.collide);
  }

  dispose(): void {
    this.group.removeFromParent();
    const first = this.schools[0]?.mesh;
    first?.geometry.dispose();
    (first?.material as Material | undefined)?.dispose();
    for (const { mesh } of this.schools) mesh.dispose();
  }

  private build(): void {
    const shape = this.fishShape();
    if (!shape) return;
    this.defs.forEach((def, index) => {
      const mesh = new InstancedMesh(shape.geometry, shape.material, Math.max(0, Math.round(def.size)));
      mesh.frustumCulled = false;
      const center = new Vector3(...def.center);
      const heading = Math.random() * TAU;
      const fish = Array.from({ length: mesh.count }, () => ({
        pos: new Vector3(...def.spawnBounds).multiply(randomOffset()).add(center),
        vel: new Vector3(Math.sin(heading), 0, Math.cos(heading)),
        turn: new Quaternion(),
        speed: def.minSpeed + Math.random() * (def.maxSpeed - def.minSpeed),
      }));
      this.schools.push({
        center,
        radius: def.radius,
        height: Math.max(1, def.spawnBounds[1]),
        fish,
        mesh,
        phase: Math.random() * 100,
        dir: index % 2 === 0 ? 1 : -1,
      });
      this.group.add(mesh);
    });
  }

  /** Gives the shape of one fish with its head toward +z, or null if the game doesn't have the model. */
  private fishShape(): { geometry: BufferGeometry; material: Material } | null {
    const model = this.settings.model ?? "FlocksFish";
    const source = hasModel(model) ? meshesOf(cloneModel(model).root)[0] : undefined;
    if (!source) return null;
    const geometry = modelFish(source);
    const material = (Array.isArray(source.material) ? source.material[0] : source.material).clone();
    geometry.computeBoundingBox();
    const size = geometry.boundingBox!.getSize(new Vector3());
    const scale = FISH_LENGTH / Math.max(size.x, size.y, size.z, 1e-6);
    geometry.scale(scale, scale, scale);
    geometry.computeBoundingBox();
    const { min, max } = geometry.boundingBox!;
    wiggle(material, this.time, min.z, Math.max(max.z - min.z, 1e-6));
    return { geometry, material };
  }

  private swim(school: School, dt: number, player: Vector3Like | null): void {
    const { speedScale = 1 } = this.settings;
    school.phase += dt * 0.12 * speedScale;
    const angle = school.phase * school.dir;
    const loop = 0.55 * school.radius;
    this.target.set(
      school.center.x + Math.cos(angle) * loop,
      school.center.y + Math.sin(2.3 * angle) * school.height * 0.6,
      school.center.z + Math.sin(angle) * loop * 0.8,
    );
    this.grid.fill(school.fish);
    for (let i = 0; i < school.fish.length; i++) {
      const fish = school.fish[i];
      this.steerFish(school, fish, i, player);
      fish.vel.addScaledVector(this.steer, dt);
      fish.vel.y *= 0.985;
      const top = (0.9 + fish.speed) * 1.6 * speedScale;
      fish.vel.clampLength(0.45 * top, top);
      fish.pos.addScaledVector(fish.vel, dt);
      this.turn.setFromUnitVectors(AHEAD, this.course.copy(fish.vel).normalize());
      fish.turn.slerp(this.turn, Math.min(1, 6 * dt));
      this.matrix.makeRotationFromQuaternion(fish.turn).setPosition(fish.pos);
      school.mesh.setMatrixAt(i, this.matrix);
    }
    school.mesh.instanceMatrix.needsUpdate = true;
  }

  private steerFish(school: School, fish: Fish, index: number, player: Vector3Like | null): void {
    const { separation = 1.6, alignment = 1, cohesion = 0.7, follow = 0.8 } = this.settings;
    const { steer } = this;
    this.lookAround(school.fish, fish);
    steer.copy(this.apart).multiplyScalar(separation * 3);
    if (this.neighbours > 0) {
      const share = 1 / this.neighbours;
      steer.addScaledVector(this.course.multiplyScalar(share).sub(fish.vel), alignment);
      steer.addScaledVector(this.middle.multiplyScalar(share).sub(fish.pos), cohesion);
    }
    this.away.subVectors(this.target, fish.pos);
    const distance = this.away.length();
    const pull = follow * (0.6 + Math.min(2, distance / school.radius));
    if (distance > 0) steer.addScaledVector(this.away, pull / distance);
    if (player) {
      this.away.subVectors(fish.pos, player);
      const near = this.away.length();
      if (near > 0.001 && near < FLEE_RADIUS) {
        steer.addScaledVector(this.away, ((FLEE_RADIUS - near) * 4) / near);
      }
    }
    steer.x += 0.15 * Math.sin(0.9 * this.time.value + index);
    steer.y += 0.08 * Math.cos(0.7 * this.time.value + 1.7 * index);
  }

  /** Sums up the places and directions of the fish around this one. */
  private lookAround(all: readonly Fish[], fish: Fish): void {
    const { apart, course, middle, away } = this;
    apart.set(0, 0, 0);
    course.set(0, 0, 0);
    middle.set(0, 0, 0);
    this.neighbours = 0;
    for (let dx = -1; dx <= 1; dx++) {
      for (let dy = -1; dy <= 1; dy++) {
        for (let dz = -1; dz <= 1; dz++) {
          let other = this.grid.first(fish.pos, dx, dy, dz);
          for (; other >= 0; other = this.grid.next(other)) {
            const { pos, vel } = all[other];
            const distance = away.subVectors(fish.pos, pos).length();
            if (distance < 1e-4 || distance > FLOCK_NEIGHBOR_RADIUS) continue;
            if (distance < FLOCK_SEPARATION_RADIUS) {
              apart.addScaledVector(away, (1 - distance / FLOCK_SEPARATION_RADIUS) / distance);
            }
            course.add(vel);
            middle.add(pos);
            this.neighbours++;
          }
        }
      }
    }
  }

  /** Obstacles are costly to check, so each fish is checked in every fourth frame only. */
  private leaveObstacles(collide: Collide): void {
    const turn = this.frame++ % 4;
    for (const { fish } of this.schools) {
      for (let i = turn; i < fish.length; i += 4) {
        const { pos, vel } = fish[i];
        this.away.copy(pos);
        collide(pos, 0.3);
        this.away.subVectors(pos, this.away);
        vel.addScaledVector(this.away, 4);
      }
    }
  }
}

/** Finds the fish in a cell. The fish of a cell form a chain through one array, so filling it every frame makes no
 * garbage. */
class NeighbourGrid {
  private readonly heads = new Map<number, number>();
  private chain = new Int32Array(0);

  fill(fish: readonly Fish[]): void {
    if (this.chain.length < fish.length) this.chain = new Int32Array(fish.length);
    this.heads.clear();
    for (let i = 0; i < fish.length; i++) {
      const key = cellKey(fish[i].pos, 0, 0, 0);
      this.chain[i] = this.heads.get(key) ?? -1;
      this.heads.set(key, i);
    }
  }

  first(pos: Vector3, dx: number, dy: number, dz: number): number {
    return this.heads.get(cellKey(pos, dx, dy, dz)) ?? -1;
  }

  next(index: number): number {
    return this.chain[index];
  }
}

function cellKey(pos: Vector3, dx: number, dy: number, dz: number): number {
  const x = (Math.floor(pos.x / FLOCK_CELL) + dx) & 1023;
  const y = (Math.floor(pos.y / FLOCK_CELL) + dy) & 1023;
  const z = (Math.floor(pos.z / FLOCK_CELL) + dz) & 1023;
  return (x << 20) | (y << 10) | z;
}

const randomOffset = () => new Vector3(Math.random() - 0.5, Math.random() - 0.5, Math.random() - 0.5);

/** Gives the shape of a model's first mesh without its bones. Model files look toward -z, so it is turned around. */
function modelFish(source: Mesh): BufferGeometry {
  const geometry = source.geometry.clone().applyMatrix4(source.matrixWorld);
  geometry.deleteAttribute("skinIndex");
  geometry.deleteAttribute("skinWeight");
  return geometry.rotateY(Math.PI);
}

/** Makes each fish swing sideways, most at its tail, and each at its own time. */
function wiggle(material: Material, time: { value: number }, tail: number, length: number): void {
  material.onBeforeCompile = (shader) => {
    shader.uniforms.swimTime = time;
    shader.uniforms.tailZ = { value: tail };
    shader.uniforms.bodyLength = { value: length };
    shader.vertexShader = shader.vertexShader
      .replace(
        "#include <common>",
        "#include <common>\nuniform float swimTime;\nuniform float tailZ;\nuniform float bodyLength;",
      )
      .replace(
        "#include <begin_vertex>",
        `#include <begin_vertex>
        float along = (position.z - tailZ) / bodyLength;
        transformed.x += sin(11.0 * swimTime + 1.37 * float(gl_InstanceID) + 5.0 * along) * 0.028 * (1.0 - along);`,
      );
  };
  material.customProgramCacheKey = () => "fish";
}
