// A fixed number of square particles: sparks, dust, bursts, and drops that stick where they land.
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  Color,
  DynamicDrawUsage,
  NormalBlending,
  Points,
  ShaderMaterial,
  Vector3,
  type Vector3Like,
} from "three";
import { artTexture, hasArt } from "../assets/art";
import { UploadRange } from "./upload-range";

export interface ParticleSpec {
  pos: Vector3Like;
  /** World units a second. */
  vel?: Vector3Like;
  /** The largest random speed that is added to x and y. For z it is a third. */
  spread?: number;
  color?: string | Color;
  life?: number;
  /** The size in world units. */
  size?: number;
  sizeEnd?: number;
  /** How strongly the particle is pulled down. With a negative number it rises. */
  gravity?: number;
  drag?: number;
  alpha?: number;
  /** The particle stops where the collider reports a contact. */
  sticky?: boolean;
  stickLife?: number;
  stickSize?: number;
}

/** Gives the point where the particle touches something, or nothing. `point` is used again for the next call, so a
 * collider must not return it. */
type ParticleCollider = (point: Vector3) => Vector3Like | null | undefined;

// The places of a particle's numbers in its record.
const LIFE = 0;
const LIFE_TOTAL = 1;
const SIZE_START = 2;
const SIZE_END = 3;
const GRAVITY = 4;
const DRAG = 5;
const ALPHA = 6;
const STICKY = 7;
const STICK_LIFE = 8;
const STICK_SIZE = 9;
const RECORD = 10;

const FLYING_STICKY = 1;
const STUCK = 2;

const VERTEX = /* glsl */ `
  uniform float scale;
  attribute vec4 tone;
  attribute float size;
  varying vec4 vTone;
  void main() {
    vTone = tone;
    gl_PointSize = size * scale;
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  }
`;

const FRAGMENT = /* glsl */ `
  uniform sampler2D shape;
  uniform bool shaped;
  varying vec4 vTone;
  void main() {
    float alpha = vTone.a * (shaped ? texture2D(shape, gl_PointCoord).a : 1.0);
    if (alpha < 0.01) discard;
    gl_FragColor = vec4(vTone.rgb, alpha);
    #include <colorspace_fragment>
  }
`;

/** Effects use the same few colours again and again, so each is parsed only once. */
const parsedColors = new Map<string, Color>();

function parsedColor(color: string | Color): Color {
  if (typeof color !== "string") return color;
  let parsed = parsedColors.get(color);
  if (!parsed) {
    if (parsedColors.size > 500) parsedColors.clear();
    parsed = new Color(color);
    parsedColors.set(color, parsed);
  }
  return parsed;
}

const WHITE = "#ffffff";
const around = () => Math.random() * 2 - 1;
const vary = () => 0.7 + Math.random() * 0.6;

export class Particles {
  n = 0;
  collider: ParticleCollider | null = null;
  readonly points: Points<BufferGeometry, ShaderMaterial>;

  private readonly position: BufferAttribute;
  private readonly tone: BufferAttribute;
  private readonly size: BufferAttribute;
  private readonly ranges: readonly UploadRange[];
  private readonly velocity: Float32Array;
  private readonly record: Float32Array;
  private readonly contact = new Vector3();

  constructor(
    readonly cap: number,
    additive: boolean,
  ) {
    this.velocity = new Float32Array(cap * 3);
    this.record = new Float32Array(cap * RECORD);
    this.position = new BufferAttribute(new Float32Array(cap * 3), 3).setUsage(DynamicDrawUsage);
    this.tone = new BufferAttribute(new Float32Array(cap * 4), 4).setUsage(DynamicDrawUsage);
    this.size = new BufferAttribute(new Float32Array(cap), 1).setUsage(DynamicDrawUsage);
    this.ranges = [this.position, this.tone, this.size].map((attribute) => new UploadRange(attribute));
    const geometry = new BufferGeometry()
      .setAttribute("position", this.position)
      .setAttribute("tone", this.tone)
      .setAttribute("size", this.size);
    const shaped = hasArt("fx_square");
    const material = new ShaderMaterial({
      uniforms: {
        scale: { value: 50 },
        shaped: { value: shaped },
        shape: { value: shaped ? artTexture("fx_square") : null },
      },
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      transparent: true,
      depthWrite: false,
      blending: additive ? AdditiveBlending : NormalBlending,
    });
    this.points = new Points(geometry, material);
    this.points.frustumCulled = false;
    this.points.renderOrder = additive ? 20 : 10;
    this.clear();
  }

  spawn(spec: ParticleSpec, count = 1): void {
    const { pos, vel, spread = 0, life = 1, size = 0.2, alpha = 1 } = spec;
    const color = parsedColor(spec.color ?? WHITE);
    for (let i = 0; i < count; i++) {
      if (this.n === this.cap) this.drop(0);
      const slot = this.n++;
      this.position.setXYZ(slot, pos.x, pos.y, pos.z);
      this.velocity[slot * 3] = (vel?.x ?? 0) + around() * spread;
      this.velocity[slot * 3 + 1] = (vel?.y ?? 0) + around() * spread;
      this.velocity[slot * 3 + 2] = (vel?.z ?? 0) + around() * spread * 0.3;
      this.tone.setXYZW(slot, color.r, color.g, color.b, alpha);

      const lifeTotal = life * vary();
      const sizeFactor = vary();
      const record = this.record;
      const at = slot * RECORD;
      record[at + LIFE] = lifeTotal;
      record[at + LIFE_TOTAL] = lifeTotal;
      record[at + SIZE_START] = size * sizeFactor;
      record[at + SIZE_END] = (spec.sizeEnd ?? size) * sizeFactor;
      record[at + GRAVITY] = spec.gravity ?? 0;
      record[at + DRAG] = spec.drag ?? 0;
      record[at + ALPHA] = alpha;
      record[at + STICKY] = spec.sticky ? FLYING_STICKY : 0;
      record[at + STICK_LIFE] = spec.stickLife ?? 6;
      record[at + STICK_SIZE] = spec.stickSize ?? 1.8 * size * sizeFactor;
      this.size.setX(slot, size * sizeFactor);
    }
  }

  update(dt: number): void {
    // The loop runs backwards, since a particle from the end takes the place of a removed one and must not move
    // twice.
    for (let slot = this.n - 1; slot >= 0; slot--) {
      const at = slot * RECORD;
      const life = this.record[at + LIFE] - dt;
      if (life <= 0) {
        this.drop(slot);
        continue;
      }
      this.record[at + LIFE] = life;
      if (this.record[at + STICKY] !== STUCK) this.fly(slot, dt);
      this.fade(slot);
    }
    this.upload();
  }

  clear(): void {
    this.n = 0;
    this.upload();
  }

  /** Tells how many pixels one world unit takes, so that the particles have the right size. */
  setScale(pixelsPerUnit: number): void {
    this.points.material.uniforms.scale!.value = pixelsPerUnit;
  }

  private fly(slot: number, dt: number): void {
    const { velocity, record, contact } = this;
    const at = slot * RECORD;
    const v = slot * 3;
    const keep = Math.exp(-record[at + DRAG] * dt);
    velocity[v] *= keep;
    velocity[v + 1] = velocity[v + 1] * keep - record[at + GRAVITY] * dt;
    velocity[v + 2] *= keep;
    contact.fromBufferAttribute(this.position, slot);
    contact.x += velocity[v] * dt;
    contact.y += velocity[v + 1] * dt;
    contact.z += velocity[v + 2] * dt;
    this.position.setXYZ(slot, contact.x, contact.y, contact.z);
    if (record[at + STICKY] !== FLYING_STICKY) return;
    const hit = this.collider?.(contact);
    if (hit) this.stick(slot, hit);
  }

  private stick(slot: number, hit: Vector3Like): void {
    const { record, tone } = this;
    const at = slot * RECORD;
    this.position.setXYZ(slot, hit.x, hit.y, hit.z);
    record[at + STICKY] = STUCK;
    record[at + LIFE] = record[at + STICK_LIFE];
    record[at + LIFE_TOTAL] = record[at + STICK_LIFE];
    record[at + SIZE_START] = record[at + STICK_SIZE];
    record[at + SIZE_END] = record[at + STICK_SIZE];
    tone.setXYZ(slot, tone.getX(slot) * 0.75, tone.getY(slot) * 0.6, tone.getZ(slot) * 0.6);
  }

  private fade(slot: number): void {
    const { record } = this;
    const at = slot * RECORD;
    const left = record[at + LIFE] / record[at + LIFE_TOTAL];
    const start = record[at + SIZE_START];
    this.size.setX(slot, start + (record[at + SIZE_END] - start) * (1 - left));
    this.tone.setW(slot, record[at + ALPHA] * Math.min(1, 3 * left));
  }

  /** Removes a particle. The last one takes its place, so that there are no gaps. */
  private drop(slot: number): void {
    const last = --this.n;
    if (slot === last) return;
    this.position.copyAt(slot, this.position, last);
    this.tone.copyAt(slot, this.tone, last);
    this.size.copyAt(slot, this.size, last);
    this.velocity.copyWithin(slot * 3, last * 3, last * 3 + 3);
    this.record.copyWithin(slot * RECORD, last * RECORD, last * RECORD + RECORD);
  }

  private upload(): void {
    const { points, n } = this;
    points.geometry.setDrawRange(0, n);
    points.visible = n > 0;
    if (n === 0) return;
    for (const range of this.ranges) range.upload(0, n);
  }
}
