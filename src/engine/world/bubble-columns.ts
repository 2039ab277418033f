// Bubbles that rise from the sea floor in thin cones.
import {
  BufferAttribute,
  BufferGeometry,
  CanvasTexture,
  DynamicDrawUsage,
  Points,
  ShaderMaterial,
  SRGBColorSpace,
  Vector4,
  type WebGLRenderer,
} from "three";
import { lastingPen } from "../assets/lasting-canvas";
import { TAU } from "../core/maths";

type Emitter = readonly [number, number, number];

const BUBBLES_PER_EMITTER = 14;
const BUBBLE_LIFE = 5;
const BURST_EVERY = 5;
const SIZE = 0.55;
const LEAN = Math.tan((25 * Math.PI) / 180);

// The shader turns the bubbles' size from world units into pixels. This works for both kinds of camera and any size
// of picture.
const VERTEX = /* glsl */ `
  uniform float size;
  uniform float halfHeight;
  void main() {
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
    gl_PointSize = size * halfHeight * projectionMatrix[1][1] / gl_Position.w;
  }
`;

const FRAGMENT = /* glsl */ `
  uniform sampler2D map;
  void main() {
    vec4 texel = texture2D(map, gl_PointCoord);
    texel.a *= 0.55;
    if (texel.a < 0.02) discard;
    gl_FragColor = texel;
    #include <colorspace_fragment>
  }
`;

export class BubbleColumns {
  readonly points: Points<BufferGeometry, ShaderMaterial>;
  onBurst: (origin: Emitter) => void = () => {};

  private readonly ages: Float32Array;
  private readonly vel: Float32Array;
  private readonly emitTimer: Float32Array;
  private readonly position: BufferAttribute;
  private readonly viewport = new Vector4();

  constructor(readonly emitters: readonly Emitter[]) {
    const count = emitters.length * BUBBLES_PER_EMITTER;
    this.ages = new Float32Array(count);
    this.vel = new Float32Array(count * 3);
    this.emitTimer = Float32Array.from(emitters, () => Math.random() * BURST_EVERY);
    this.position = new BufferAttribute(new Float32Array(count * 3), 3).setUsage(DynamicDrawUsage);
    for (let i = 0; i < count; i++) {
      this.respawn(i);
      // Each bubble begins at a random age, so that the columns are full from the start.
      for (let age = Math.random() * BUBBLE_LIFE; this.ages[i] < age; ) this.rise(i, 0.1);
    }
    const material = new ShaderMaterial({
      uniforms: { size: { value: SIZE }, halfHeight: { value: 1 }, map: { value: makeBubbleTexture() } },
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      transparent: true,
      depthWrite: false,
    });
    this.points = new Points(new BufferGeometry().setAttribute("position", this.position), material);
    this.points.frustumCulled = false;
    this.points.onBeforeRender = (renderer) => this.fitTarget(renderer as WebGLRenderer);
  }

  update(dt: number): void {
    for (let i = 0; i < this.ages.length; i++) {
      if (this.ages[i] + dt > BUBBLE_LIFE) this.respawn(i);
      else this.rise(i, dt);
    }
    this.position.needsUpdate = true;
    for (let i = 0; i < this.emitTimer.length; i++) {
      this.emitTimer[i] -= dt;
      if (this.emitTimer[i] > 0) continue;
      this.emitTimer[i] = BURST_EVERY;
      this.onBurst(this.emitters[i]);
    }
  }

  dispose(): void {
    this.points.removeFromParent();
    this.points.geometry.dispose();
    this.points.material.uniforms.map!.value.dispose();
    this.points.material.dispose();
  }

  private rise(bubble: number, dt: number): void {
    const { ages, vel, position } = this;
    ages[bubble] += dt;
    const wobble = Math.sin(4 * ages[bubble] + bubble) * 0.3;
    position.setXYZ(
      bubble,
      position.getX(bubble) + (vel[bubble * 3] + wobble) * dt,
      position.getY(bubble) + vel[bubble * 3 + 1] * dt,
      position.getZ(bubble) + vel[bubble * 3 + 2] * dt,
    );
  }

  private respawn(bubble: number): void {
    const origin = this.emitters[Math.floor(bubble / BUBBLES_PER_EMITTER)];
    const angle = Math.random() * TAU;
    const distance = Math.random();
    const lean = LEAN * Math.random();
    const speed = 1.6 + Math.random() * 1.2;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    this.position.setXYZ(bubble, origin[0] + cos * distance, origin[1], origin[2] + sin * distance);
    this.vel[bubble * 3] = cos * lean * speed;
    this.vel[bubble * 3 + 1] = speed;
    this.vel[bubble * 3 + 2] = sin * lean * speed;
    this.ages[bubble] = 0;
  }

  private fitTarget(renderer: WebGLRenderer): void {
    renderer.getCurrentViewport(this.viewport);
    const { material } = this.points;
    material.uniforms.halfHeight!.value = this.viewport.w / 2;
    material.uniformsNeedUpdate = true;
  }
}

/** Draws a clear bubble with a bright rim and one highlight. */
function makeBubbleTexture(): CanvasTexture {
  const pen = lastingPen(64);
  fillDisc(pen, 32, 32, 32, [
    [0, 0.05],
    [0.72, 0.12],
    [0.86, 0.85],
    [0.95, 0.35],
    [1, 0],
  ]);
  fillDisc(pen, 19.84, 18.56, 10.24, [
    [0, 0.95],
    [1, 0],
  ]);
  const texture = new CanvasTexture(pen.canvas);
  texture.colorSpace = SRGBColorSpace;
  return texture;
}

function fillDisc(
  pen: CanvasRenderingContext2D,
  x: number,
  y: number,
  radius: number,
  stops: readonly (readonly [at: number, alpha: number])[],
): void {
  const gradient = pen.createRadialGradient(x, y, 0, x, y, radius);
  for (const [at, alpha] of stops) gradient.addColorStop(at, `rgba(255,255,255,${alpha})`);
  pen.fillStyle = gradient;
  pen.beginPath();
  pen.arc(x, y, radius, 0, TAU);
  pen.fill();
}
