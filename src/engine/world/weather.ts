// Rain, snow and embers: small boxes that fall through the air around the camera's target. Comments call them flakes.
import {
  AdditiveBlending,
  BoxGeometry,
  Color,
  DynamicDrawUsage,
  Group,
  InstancedMesh,
  MeshBasicMaterial,
  NormalBlending,
  type Vector3Like,
} from "three";
import { clamp, TAU } from "../core/maths";
import type { WeatherDef } from "../level/level-def";

interface WeatherPreset {
  count: number;
  size: readonly [number, number, number];
  color: string;
  /** World units a second. Embers have a negative speed, since they rise. */
  fall: number;
  drift: number;
  opacity: number;
  /** The speed of a steady wind across the view. */
  wind: number;
  /** How far a flake leans to the side, in radians. */
  tilt: number;
  tint: string;
  tintAmount: number;
}

const WEATHER_PRESETS = {
  rain: {
    count: 900,
    size: [0.05, 0.55, 0.05],
    color: "#9fc6ff",
    fall: 22,
    drift: 1.2,
    opacity: 0.75,
    wind: 2.4,
    tilt: 0.12,
    tint: "#6f86a8",
    tintAmount: 0.32,
  },
  snow: {
    count: 650,
    size: [0.1, 0.1, 0.1],
    color: "#ffffff",
    fall: 1.6,
    drift: 0.9,
    opacity: 0.95,
    wind: 0,
    tilt: 0,
    tint: "#dfeaff",
    tintAmount: 0.22,
  },
  embers: {
    count: 260,
    size: [0.09, 0.09, 0.09],
    color: "#ff8a2a",
    fall: -1.8,
    drift: 0.7,
    opacity: 1,
    wind: 0,
    tilt: 0,
    tint: "#ff7a3a",
    tintAmount: 0.3,
  },
} as const satisfies Record<string, WeatherPreset>;

type WeatherType = keyof typeof WEATHER_PRESETS | "none";

const EMBER_COLORS = ["#ff8a2a", "#ffb347", "#ff5a14", "#ffd27a"];
const HALF_DEPTH = 14;
const FIRST_FLASH = 6;

interface WeatherTint {
  color: Color;
  amount: number;
}

export class Weather {
  readonly root = new Group();
  readonly mesh: InstancedMesh<BoxGeometry, MeshBasicMaterial> | null = null;
  /** The place of each flake, relative to the camera's target: to the right, up, and toward the camera. */
  readonly pos: Float32Array = new Float32Array(0);
  readonly phase: Float32Array = new Float32Array(0);
  readonly baseOpacity: number = 0;
  strength = 1;
  onLightning: () => void = () => {};

  private readonly preset: WeatherPreset | null = null;
  private readonly tinted: WeatherTint = { color: new Color("#ffffff"), amount: 0 };
  private t = 0;
  private flash = 0;
  private nextFlash = FIRST_FLASH;
  /** Half the size of the space that the flakes fill. It is 0 until they are scattered. */
  private halfWidth = 0;
  private halfHeight = 0;

  constructor(readonly def?: WeatherDef | null) {
    const type = def?.type ?? "none";
    if (type === "none") return;
    if (!Object.hasOwn(WEATHER_PRESETS, type)) {
      console.warn("[clima] tipo desconhecido:", type);
      return;
    }
    const preset: WeatherPreset = WEATHER_PRESETS[type];
    const count = Math.round(preset.count * clamp(def?.intensity ?? 1, 0.1, 2));
    this.preset = preset;
    this.baseOpacity = preset.opacity;
    this.tinted.color.set(preset.tint);
    this.pos = new Float32Array(count * 3);
    this.phase = Float32Array.from({ length: count }, () => Math.random() * TAU);
    this.mesh = buildFlakes(preset, count, type === "embers");
    this.root.add(this.mesh);
  }

  /** Gives "none" for an unknown type, too. */
  get type(): WeatherType {
    return this.preset && this.def ? (this.def.type as WeatherType) : "none";
  }

  get lightning(): number {
    return this.flash;
  }

  /** Gives the colour that is laid over the picture. Each call returns the same record. */
  tint(): WeatherTint {
    const amount = this.preset?.tintAmount ?? 0;
    // Lightning makes the picture brighter for a moment.
    this.tinted.amount = (this.type === "rain" ? amount - 0.3 * this.flash : amount) * this.strength;
    return this.tinted;
  }

  update(dt: number, target: Vector3Like, viewWidth: number, viewHeight: number, yaw: number): void {
    const { mesh, preset } = this;
    if (!mesh || !preset) return;
    this.t += dt;
    mesh.visible = this.strength > 0.01;
    mesh.material.opacity = this.baseOpacity * this.strength;
    // While the window has no size, there is no space for flakes.
    if (!mesh.visible || !(viewWidth > 0 && viewHeight > 0)) return;

    if (this.halfWidth === 0) this.scatterDepths();
    this.fill(0.65 * viewWidth, 0.65 * viewHeight);
    this.drift(preset, dt);
    this.place(mesh, preset, target, yaw);
    this.strike(dt);
  }

  dispose(): void {
    this.root.removeFromParent();
    this.mesh?.geometry.dispose();
    this.mesh?.material.dispose();
    this.mesh?.dispose();
  }

  private scatterDepths(): void {
    for (let i = 2; i < this.pos.length; i += 3) this.pos[i] = (Math.random() * 2 - 1) * HALF_DEPTH;
  }

  /** When the view gets wider, some flakes move to its new edges, so that it is evenly filled again. */
  private fill(halfWidth: number, halfHeight: number): void {
    if (halfWidth > this.halfWidth) this.spread(0, this.halfWidth, halfWidth);
    if (halfHeight > this.halfHeight) this.spread(1, this.halfHeight, halfHeight);
    this.halfWidth = halfWidth;
    this.halfHeight = halfHeight;
  }

  private spread(axis: number, from: number, to: number): void {
    for (let i = axis; i < this.pos.length; i += 3) {
      const place = Math.random() * to;
      if (place >= from) this.pos[i] = Math.random() < 0.5 ? -place : place;
    }
  }

  private drift(preset: WeatherPreset, dt: number): void {
    const { halfHeight, halfWidth, phase, pos } = this;
    const sway = 1.3 * this.t;
    for (let i = 0, p = 0; i < phase.length; i++, p += 3) {
      const across = preset.drift * Math.sin(sway + phase[i]) + preset.wind;
      pos[p] = wrapWithin(pos[p] + across * dt, halfWidth);
      pos[p + 1] = wrapWithin(pos[p + 1] - preset.fall * dt, halfHeight);
    }
  }

  /** Places the flakes. The numbers are written straight into the mesh, since all flakes have the same turn and only
   * embers differ in size. */
  private place(mesh: InstancedMesh, preset: WeatherPreset, target: Vector3Like, yaw: number): void {
    const { pos, phase } = this;
    const matrices = mesh.instanceMatrix.array;
    const cos = Math.cos(yaw);
    const sin = Math.sin(yaw);
    const leanCos = Math.cos(preset.tilt);
    const leanSin = Math.sin(preset.tilt);
    const twinkles = this.type === "embers";
    for (let i = 0, p = 0, m = 0; i < phase.length; i++, p += 3, m += 16) {
      const size = twinkles ? 0.6 + 0.5 * Math.abs(Math.sin(3 * this.t + phase[i])) : 1;
      matrices[m] = cos * leanCos * size;
      matrices[m + 1] = leanSin * size;
      matrices[m + 2] = -sin * leanCos * size;
      matrices[m + 4] = -cos * leanSin * size;
      matrices[m + 5] = leanCos * size;
      matrices[m + 6] = sin * leanSin * size;
      matrices[m + 8] = sin * size;
      matrices[m + 10] = cos * size;
      matrices[m + 12] = target.x + pos[p] * cos + pos[p + 2] * sin;
      matrices[m + 13] = target.y + pos[p + 1];
      matrices[m + 14] = target.z - pos[p] * sin + pos[p + 2] * cos;
    }
    mesh.instanceMatrix.needsUpdate = true;
  }

  private strike(dt: number): void {
    this.flash = Math.max(0, this.flash - 2.5 * dt);
    if (this.type !== "rain" || this.def?.lightning === false || this.strength <= 0.6) return;
    this.nextFlash -= dt;
    if (this.nextFlash > 0) return;
    this.flash = 1;
    this.nextFlash = 7 + 10 * Math.random();
    this.onLightning();
  }
}

function buildFlakes(preset: WeatherPreset, count: number, embers: boolean) {
  const material = new MeshBasicMaterial({
    color: embers ? "#ffffff" : preset.color,
    transparent: true,
    opacity: preset.opacity,
    depthWrite: false,
    fog: false,
    blending: embers ? AdditiveBlending : NormalBlending,
  });
  const mesh = new InstancedMesh(new BoxGeometry(...preset.size), material, count);
  mesh.instanceMatrix.setUsage(DynamicDrawUsage);
  mesh.frustumCulled = false;
  mesh.renderOrder = 30;
  if (embers) {
    const colors = EMBER_COLORS.map((color) => new Color(color));
    for (let i = 0; i < count; i++) mesh.setColorAt(i, colors[i % colors.length]);
  }
  return mesh;
}

/** Brings a value back between -half and half. After a sudden change of the view, it can be several widths outside. */
function wrapWithin(value: number, half: number): number {
  if (value >= -half && value <= half) return value;
  const width = half * 2;
  return value - Math.floor((value + half) / width) * width;
}
