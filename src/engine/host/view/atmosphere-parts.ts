// What an atmosphere puts into the scene: drifting mist, firefly motes and the water far below.
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  CanvasTexture,
  Color,
  DynamicDrawUsage,
  InstancedBufferAttribute,
  InstancedMesh,
  Mesh,
  NearestFilter,
  PlaneGeometry,
  Points,
  ShaderMaterial,
  type Texture,
  type Vector3Like,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { lastingPen } from "../../assets/lasting-canvas";
import { clamp, lengthOf } from "../../core/maths";
import { DOT_ORDER } from "./final-pass-shader";

const MIST_PUFF_COUNT = 30;
const MIST_REACH = 26;
/** What stands in the mist comes out of it little by little over this height, since a puff is drawn in thin layers. One
 * alone would cut a tree in two. */
const MIST_HEIGHT = 1.6;
const MIST_LAYERS = 4;
const MOTE_COUNT = 80;
const MOTE_SIZE = 0.26;
const WATER_SIZE = 320;

const around = (reach: number) => (Math.random() * 2 - 1) * reach;
const within = (low: number, high: number) => low + Math.random() * (high - low);

/** Keeps an offset within the area by bringing it back in on the other side. */
function wrap(value: number, reach: number): number {
  if (value > reach) return value - 2 * reach;
  return value < -reach ? value + 2 * reach : value;
}

function drawTexture(size: number, draw: (context: CanvasRenderingContext2D) => void): Texture {
  const pen = lastingPen(size);
  draw(pen);
  return new CanvasTexture(pen.canvas);
}

function makeMistTexture(): Texture {
  return drawTexture(64, (context) => {
    for (let k = 0; k < 7; k++) {
      const x = 32 + 10.24 * Math.cos(2.3 * k);
      const y = 32 + 6.4 * Math.sin(1.7 * k);
      const gradient = context.createRadialGradient(x, y, 0, x, y, 64 * (0.22 + 0.06 * (k % 3)));
      gradient.addColorStop(0, "rgba(255, 255, 255, 0.8)");
      gradient.addColorStop(1, "rgba(255, 255, 255, 0)");
      context.fillStyle = gradient;
      context.fillRect(0, 0, 64, 64);
    }
  });
}

function makeMoteTexture(): Texture {
  const texture = drawTexture(8, (context) => {
    context.fillStyle = "rgba(255, 255, 255, 0.5)";
    context.fillRect(2, 2, 4, 4);
    context.fillStyle = "#ffffff";
    context.fillRect(3, 1, 2, 6);
    context.fillRect(1, 3, 6, 2);
  });
  texture.minFilter = texture.magFilter = NearestFilter;
  texture.generateMipmaps = false;
  return texture;
}

interface Puff {
  readonly offset: { x: number; y: number; z: number };
  readonly drift: { x: number; z: number };
  readonly phase: number;
  readonly size: number;
}

export class Mist {
  readonly mesh: InstancedMesh<BufferGeometry, ShaderMaterial>;
  private readonly alpha = new InstancedBufferAttribute(new Float32Array(MIST_PUFF_COUNT), 1);
  private readonly color = { value: new Color() };
  private readonly puffs: readonly Puff[] = Array.from({ length: MIST_PUFF_COUNT }, () => ({
    offset: { x: around(25), y: within(0.4, 2), z: around(25) },
    drift: { x: around(0.3), z: around(0.3) },
    phase: within(0, 6),
    size: within(6, 13),
  }));

  constructor() {
    const material = new ShaderMaterial({
      uniforms: { map: { value: makeMistTexture() }, color: this.color },
      vertexShader: /* glsl */ `
        attribute float alpha;
        varying vec2 vUv;
        varying float vAlpha;
        varying float vLayer;
        varying vec2 vTop;
        void main() {
          vUv = uv;
          vAlpha = alpha;
          vLayer = position.y;
          vec4 place = modelViewMatrix * instanceMatrix * vec4(position.x, 0.0, position.z, 1.0);
          gl_Position = projectionMatrix * place;
          // The line of sight through this point, as long as it takes to rise by one unit.
          vec3 up = viewMatrix[1].xyz;
          vec3 sight = isOrthographic ? vec3(0.0, 0.0, 1.0 / max(up.z, 0.01)) : place.xyz / dot(up, place.xyz);
          vTop = (projectionMatrix * vec4(place.xyz + ${MIST_HEIGHT.toFixed(2)} * sight, 1.0)).zw;
        }
      `,
      fragmentShader: /* glsl */ `
        uniform sampler2D map;
        uniform vec3 color;
        varying vec2 vUv;
        varying float vAlpha;
        varying float vLayer;
        varying vec2 vTop;
        ${DOT_ORDER}
        void main() {
          // The layers lie in one place, but each is hidden by higher things than the one before. Dots fill the steps.
          ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
          float height = (vLayer + float(DOT_ORDER[cell.x + 4 * cell.y]) / 16.0) / ${MIST_LAYERS}.0;
          // A line of sight that doesn't rise so far before the camera ends there.
          float top = vTop.y > 0.0 ? 0.5 + 0.5 * vTop.x / vTop.y : 0.0;
          gl_FragDepth = mix(gl_FragCoord.z, top, height);
          float clear = 1.0 - texture2D(map, vUv).a * vAlpha;
          gl_FragColor = vec4(color, 1.0 - pow(clear, 1.0 / ${MIST_LAYERS}.0));
          #include <colorspace_fragment>
        }
      `,
      transparent: true,
      depthWrite: false,
    });
    const geometry = mergeGeometries(
      Array.from({ length: MIST_LAYERS }, (_, layer) =>
        new PlaneGeometry(1, 1).rotateX(-Math.PI / 2).translate(0, layer, 0),
      ),
    );
    geometry.setAttribute("alpha", this.alpha.setUsage(DynamicDrawUsage));
    this.mesh = new InstancedMesh(geometry, material, MIST_PUFF_COUNT);
    this.mesh.frustumCulled = false;
    this.mesh.renderOrder = 5;
  }

  /** Moves the mist along. It thins out round the player. */
  update(
    dt: number,
    t: number,
    density: number,
    color: Color,
    centre: Vector3Like,
    player: Vector3Like,
    ground: number,
  ): void {
    this.mesh.visible = density > 0.01;
    this.color.value.copySRGBToLinear(color);
    const matrices = this.mesh.instanceMatrix.array;
    for (let i = 0; i < this.puffs.length; i++) {
      const { offset, drift, phase, size } = this.puffs[i];
      offset.x = wrap(offset.x + drift.x * dt, MIST_REACH);
      offset.z = wrap(offset.z + drift.z * dt, MIST_REACH);
      const x = centre.x + offset.x;
      const z = centre.z + offset.z;
      const width = size * (1 + 0.12 * Math.sin(0.3 * t + phase));
      const at = i * 16;
      matrices[at] = width;
      matrices[at + 5] = 1;
      matrices[at + 10] = 0.7 * width;
      matrices[at + 12] = x;
      matrices[at + 13] = ground + offset.y;
      matrices[at + 14] = z;
      matrices[at + 15] = 1;
      const open = clamp((lengthOf(x - player.x, z - player.z) - 1.8) / 3.5, 0.15, 1);
      const swell = 0.75 + 0.25 * Math.sin(0.5 * t + phase);
      this.alpha.setX(i, Math.min(0.85, density * 1.1 * open * swell));
    }
    this.mesh.instanceMatrix.needsUpdate = true;
    this.alpha.needsUpdate = true;
  }
}

interface Mote {
  readonly x: number;
  readonly y: number;
  readonly z: number;
  readonly phase: number;
  readonly speed: number;
}

export class Motes {
  readonly points: Points<BufferGeometry, ShaderMaterial>;
  private readonly position = new BufferAttribute(new Float32Array(MOTE_COUNT * 3), 3);
  private readonly color = { value: new Color() };
  private readonly alpha = { value: 0 };
  /** The size of one mote in pixels. */
  private readonly size = { value: 8 };
  private readonly motes: readonly Mote[] = Array.from({ length: MOTE_COUNT }, () => ({
    x: around(18),
    y: within(0.5, 4),
    z: around(18),
    phase: within(0, 6),
    speed: within(0.4, 1.2),
  }));

  constructor() {
    const material = new ShaderMaterial({
      uniforms: { map: { value: makeMoteTexture() }, color: this.color, alpha: this.alpha, size: this.size },
      vertexShader: /* glsl */ `
        uniform float size;
        void main() {
          gl_PointSize = size;
          gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
        }
      `,
      fragmentShader: /* glsl */ `
        uniform sampler2D map;
        uniform vec3 color;
        uniform float alpha;
        void main() {
          gl_FragColor = vec4(color, texture2D(map, gl_PointCoord).a * alpha);
          #include <colorspace_fragment>
        }
      `,
      transparent: true,
      depthWrite: false,
      blending: AdditiveBlending,
    });
    const geometry = new BufferGeometry().setAttribute("position", this.position.setUsage(DynamicDrawUsage));
    this.points = new Points(geometry, material);
    this.points.frustumCulled = false;
  }

  update(
    t: number,
    shown: number,
    color: Color,
    centre: Vector3Like,
    ground: number,
    pixelsPerUnit: number,
  ): void {
    const count = Math.round(clamp(shown, 0, MOTE_COUNT));
    this.points.visible = count > 0;
    this.color.value.copySRGBToLinear(color);
    this.alpha.value = 0.55 + 0.45 * Math.sin(2.3 * t);
    this.size.value = MOTE_SIZE * pixelsPerUnit;
    for (let i = 0; i < count; i++) {
      const { x, y, z, phase, speed } = this.motes[i];
      const turn = speed * t + phase;
      this.position.setXYZ(
        i,
        centre.x + x + 1.2 * Math.sin(turn),
        ground + y + 0.5 * Math.sin(1.3 * speed * t + phase),
        centre.z + z + 1.2 * Math.cos(turn),
      );
    }
    this.points.geometry.setDrawRange(0, count);
    this.position.needsUpdate = true;
  }
}

export class Water {
  readonly mesh: Mesh<PlaneGeometry, ShaderMaterial>;
  private readonly uniforms = {
    time: { value: 0 },
    color: { value: new Color() },
    opacity: { value: 0 },
  };

  constructor() {
    const material = new ShaderMaterial({
      uniforms: this.uniforms,
      vertexShader: /* glsl */ `
        varying vec2 vPlace;
        void main() {
          vec4 place = modelMatrix * vec4(position, 1.0);
          vPlace = place.xz;
          gl_Position = projectionMatrix * viewMatrix * place;
        }
      `,
      // The shader mixes display colours, so that the water has exactly the colour that the setting names.
      fragmentShader: /* glsl */ `
        uniform float time, opacity;
        uniform vec3 color;
        varying vec2 vPlace;
        void main() {
          vec2 q = 0.30 * vPlace;
          float c = 0.0;
          for (int i = 0; i < 4; i++) {
            q += 0.55 * vec2(sin(1.6 * q.y + 0.7 * time), cos(1.4 * q.x - 0.6 * time));
            c += abs(sin(2.3 * q.x) + sin(2.1 * q.y));
          }
          c /= 8.0;
          float web = pow(clamp(1.0 - 3.0 * abs(c - 0.5), 0.0, 1.0), 3.0);
          float depth = 0.5 + 0.5 * sin(0.045 * vPlace.x + 0.037 * vPlace.y + 0.15 * time);
          vec3 shown = mix(0.62 * color, color, 0.55 + 0.45 * depth);
          shown += web * vec3(0.35, 0.70, 0.72) * 0.22 + (c - 0.4) * 0.06;
          gl_FragColor = sRGBTransferEOTF(vec4(clamp(shown, 0.0, 1.0), opacity));
          #include <colorspace_fragment>
        }
      `,
      transparent: true,
      depthWrite: false,
    });
    const geometry = new PlaneGeometry(WATER_SIZE, WATER_SIZE).rotateX(-Math.PI / 2);
    this.mesh = new Mesh(geometry, material);
    this.mesh.frustumCulled = false;
    this.mesh.renderOrder = -5;
  }

  update(t: number, opacity: number, color: Color, centre: Vector3Like, y: number): void {
    this.mesh.visible = opacity > 0.01;
    this.mesh.position.set(centre.x, y, centre.z);
    this.uniforms.time.value = t;
    this.uniforms.opacity.value = Math.min(1, opacity);
    this.uniforms.color.value.copy(color);
  }
}
