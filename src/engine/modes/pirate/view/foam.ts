// The foam that ships leave on the water. It stays where it was made and spreads, so a wake bends when the ship
// turns. All foam is one mesh; the graphics card makes it grow and fade.
import {
  BufferAttribute,
  DynamicDrawUsage,
  InstancedBufferAttribute,
  InstancedBufferGeometry,
  Mesh,
  MeshBasicMaterial,
  Vector2,
} from "three";
import { TAU } from "../../../core/maths";
import { UploadRange } from "../../../world/upload-range";
import type { Stance } from "./stamps";

const ROOM = 1024;
const SIDES = 7;
/** Height of the foam. The waves' crests reach up to 0.3. */
const HEIGHT = 0.34;

const FOAM_VERTEX = /* glsl */ `
attribute vec4 born;
attribute vec4 grows;
uniform vec2 foamSea;
uniform float foamTime;
varying float vFoam;
`;

/** `born` holds the place on the sea, the time, and the seconds to live. `grows` holds the drift during that life, and
 * the first and last radius. */
const FOAM_PLACE = /* glsl */ `
float age = clamp((foamTime - born.z) / born.w, 0.0, 1.0);
vFoam = 0.8 * (1.0 - age);
float radius = age < 1.0 ? mix(grows.z, grows.w, age) : 0.0;
vec2 centre = born.xy + foamSea + grows.xy * age;
vec3 transformed = vec3(centre.x + radius * position.x, ${HEIGHT}, centre.y + radius * position.z);
`;

export class Foam {
  readonly mesh: Mesh<InstancedBufferGeometry, MeshBasicMaterial>;
  private readonly born = dynamicAttribute();
  private readonly grows = dynamicAttribute();
  private readonly uniforms = { foamSea: { value: new Vector2() }, foamTime: { value: 0 } };
  private readonly bornRange = new UploadRange(this.born);
  private readonly growsRange = new UploadRange(this.grows);
  private next = 0;
  private firstNew = 0;

  constructor() {
    const disc = new InstancedBufferGeometry();
    disc.setAttribute("position", new BufferAttribute(discPoints(), 3));
    disc.setAttribute("born", this.born);
    disc.setAttribute("grows", this.grows);
    disc.instanceCount = ROOM;
    const material = new MeshBasicMaterial({ transparent: true, depthWrite: false });
    material.onBeforeCompile = (shader) => {
      Object.assign(shader.uniforms, this.uniforms);
      shader.vertexShader = shader.vertexShader
        .replace("#include <common>", `#include <common>\n${FOAM_VERTEX}`)
        .replace("#include <begin_vertex>", FOAM_PLACE);
      shader.fragmentShader = shader.fragmentShader
        .replace("#include <common>", "#include <common>\nvarying float vFoam;")
        .replace("#include <color_fragment>", "diffuseColor.a = vFoam;");
    };
    // Some frames aren't drawn, so new patches stay marked as new until the graphics card has them.
    this.grows.onUpload(() => {
      this.firstNew = this.next;
    });
    this.mesh = new Mesh(disc, material);
    this.mesh.frustumCulled = false;
  }

  /** Adds a patch at a place on the sea. During its life it drifts by (driftX, driftZ). */
  add(x: number, z: number, life: number, driftX: number, driftZ: number, from: number, to: number): void {
    const at = 4 * this.next;
    const { foamTime } = this.uniforms;
    const born = this.born.array;
    const grows = this.grows.array;
    born[at] = x;
    born[at + 1] = z;
    born[at + 2] = foamTime.value;
    born[at + 3] = life;
    grows[at] = driftX;
    grows[at + 1] = driftZ;
    grows[at + 2] = from;
    grows[at + 3] = to;
    this.next = (this.next + 1) % ROOM;
  }

  /** Call it in every frame. (seaX, seaZ) is how far the water has moved in all. */
  update(dt: number, seaX: number, seaZ: number): void {
    this.uniforms.foamTime.value += dt;
    this.uniforms.foamSea.value.set(seaX, seaZ);
    const { next, firstNew } = this;
    if (next === firstNew) return;
    const start = next > firstNew ? firstNew : 0;
    const count = next > firstNew ? next - firstNew : ROOM;
    this.bornRange.upload(start, count);
    this.growsRange.upload(start, count);
  }

  dispose(): void {
    this.mesh.geometry.dispose();
    this.mesh.material.dispose();
  }
}

function dynamicAttribute(): InstancedBufferAttribute {
  const values = new Float32Array(4 * ROOM);
  // At first no patch is alive, and none has a life of 0 seconds.
  for (let i = 0; i < ROOM; i++) values.set([0, 0, -99, 1], 4 * i);
  return new InstancedBufferAttribute(values, 4).setUsage(DynamicDrawUsage) as InstancedBufferAttribute;
}

function discPoints(): Float32Array {
  const points: number[] = [];
  for (let side = 0; side < SIDES; side++) {
    for (const corner of [side + 1, side]) {
      points.push(Math.cos((TAU * corner) / SIDES), 0, Math.sin((TAU * corner) / SIDES));
    }
    points.push(0, 0, 0);
  }
  return new Float32Array(points);
}

/** The wake behind a hull of this length and width. */
export class Wake {
  private lastX = Number.NaN;
  private lastZ = 0;
  private way = 0;

  constructor(
    private readonly length: number,
    private readonly width: number,
    /** Distance from the hull's middle to its stern. */
    private readonly stern: number,
  ) {}

  /** Tells where on the sea the ship is now. Yaw 0 points toward +z. */
  trail(foam: Foam, { x, z, yaw }: Readonly<Stance>, dt: number): void {
    const bowX = Math.sin(yaw);
    const bowZ = Math.cos(yaw);
    const sternX = x - this.stern * bowX;
    const sternZ = z - this.stern * bowZ;
    const dx = sternX - this.lastX;
    const dz = sternZ - this.lastZ;
    this.lastX = sternX;
    this.lastZ = sternZ;
    const moved = Math.sqrt(dx * dx + dz * dz);
    const gap = this.length / 14;
    // This is the first call, or the ship was moved to another place.
    if (!(moved < 2)) return;
    this.way += moved;
    if (this.way < gap || dt === 0) return;
    this.way %= gap;
    const speed = moved / dt;
    const life = Math.min(2.4, Math.max(0.7, this.length / speed));
    const { width } = this;
    for (const side of [-1, 1]) {
      const across = side * width;
      foam.add(
        sternX - 0.4 * across * bowZ,
        sternZ + 0.4 * across * bowX,
        life,
        -1.7 * across * bowZ,
        1.7 * across * bowX,
        0.36 * width,
        width,
      );
    }
  }
}
