// The background: a dotted gradient with the sun, and far islands that move a little with the camera.
import {
  type BufferGeometry,
  CircleGeometry,
  Group,
  type Material,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  ShaderMaterial,
  type Vector3Like,
} from "three";
import { artTexture, hasArt } from "../assets/art";
import { makeRng, type Rng } from "../core/random";
import { VISUAL_CONFIG } from "../level/constants";
import { BoxMesh } from "./box-mesh";
import { addIsland, addPillar } from "./far-islands";
import { viewDepth, viewToWorld, viewU } from "./views";
import { addCloudBank, hazyVoxelMaterial, VoxelBatch } from "./voxels";

export const SKY_DISTANCE = 480;
const SUN_DISTANCE = 470;

interface LayerSpec {
  /** How far behind the level the layer stands. */
  distance: number;
  /** How much the layer follows the camera. At 1 it seems to stand still. */
  parallax: number;
  scale: number;
  /** How much the layer has of the air's colour. */
  haze: number;
}

const LAYERS: readonly LayerSpec[] = [
  { distance: 190, parallax: 0.8, scale: 2.4, haze: 0.5 },
  { distance: 120, parallax: 0.6, scale: 1.5, haze: 0.35 },
  { distance: 70, parallax: 0.4, scale: 0.9, haze: 0.1 },
];

/** As large as the clouds of their layer, far islands would look like walls. */
const ISLAND_SCALE = 0.8;

/** The clouds below a level: where they are along the view, how far down, and their size. Few and unlike each other,
 * they don't look like rows of a pattern. */
const CLOUD_SEA = [
  { along: -36, down: 25, size: 2.2 },
  { along: 24, down: 21, size: 0.9 },
] as const;

const VERTEX = /* glsl */ `
  varying vec2 vUv;
  void main() {
    vUv = uv;
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  }
`;

// The sky has fifteen bands of colour. A 4 x 4 pattern of dots blends them.
const FRAGMENT = /* glsl */ `
  uniform sampler2D colors;
  varying vec2 vUv;
  float pattern(vec2 pixel) {
    vec2 low = mod(pixel, 2.0);
    vec2 high = floor(mod(pixel, 4.0) / 2.0);
    float fine = 2.0 * abs(low.x - low.y) + low.y;
    float coarse = 2.0 * abs(high.x - high.y) + high.y;
    return (4.0 * fine + coarse) / 16.0;
  }
  void main() {
    float value = 14.0 * (1.0 - vUv.y) + pattern(floor(gl_FragCoord.xy)) - 0.5;
    float band = clamp(floor(value) / 14.0, 0.0, 1.0);
    gl_FragColor = vec4(texture2D(colors, vec2(0.5, 1.0 - band)).rgb, 1.0);
    #include <colorspace_fragment>
  }
`;

interface Layer {
  group: Group;
  parallax: number;
}

export class Sky {
  /** The sky and the sun, which hang in front of the camera. */
  readonly sky = new Group();
  /** The far islands, which are a part of the level. */
  readonly world = new Group();
  readonly skyMesh: Mesh<PlaneGeometry, Material>;
  readonly sun: Mesh<CircleGeometry, MeshBasicMaterial>;
  readonly layers: readonly Layer[];

  constructor(center: Vector3Like, radius: number, withBackground = true) {
    this.skyMesh = new Mesh(new PlaneGeometry(1, 1), skyMaterial());
    this.skyMesh.position.z = -SKY_DISTANCE;
    this.skyMesh.renderOrder = -10;
    this.skyMesh.frustumCulled = false;

    const { sun, showSun } = VISUAL_CONFIG.sky;
    this.sun = new Mesh(
      new CircleGeometry(1, 32),
      new MeshBasicMaterial({ color: sun, fog: false, depthWrite: false }),
    );
    this.sun.position.z = -SUN_DISTANCE;
    this.sun.renderOrder = -9;
    this.sun.visible = showSun;
    this.sky.add(this.skyMesh, this.sun);

    this.layers = VISUAL_CONFIG.background.enabled && withBackground ? hangLayers(center, radius) : [];
    for (const { group } of this.layers) this.world.add(group);
  }

  /** Fits the sky to a camera without perspective, whose view has this size in world units. */
  update(target: Vector3Like, viewWidth: number, viewHeight: number): void {
    this.fit(1.2 * viewWidth, 1.2 * viewHeight);
    this.sun.scale.setScalar(0.06 * viewHeight);
    this.sun.position.set(0.3 * viewWidth, 0.3 * viewHeight, -SUN_DISTANCE);
    for (const { group, parallax } of this.layers) {
      group.position.set(target.x * parallax, target.y * parallax * 0.6, target.z * parallax);
    }
  }

  /** Fits the sky to a perspective camera. It must be called after `update`. */
  fitPerspective(fovDegrees: number, aspect: number): void {
    const height = 2 * SKY_DISTANCE * Math.tan((fovDegrees * Math.PI) / 360) * 1.1;
    this.fit(height * aspect, height);
    this.sun.scale.setScalar(0.06 * height);
    this.sun.position.set(0.3 * height * aspect, 0.3 * height, -SUN_DISTANCE);
  }

  dispose(): void {
    this.sky.removeFromParent();
    this.world.removeFromParent();
    for (const mesh of [this.skyMesh, this.sun]) {
      mesh.geometry.dispose();
      mesh.material.dispose();
    }
  }

  private fit(width: number, height: number): void {
    this.skyMesh.scale.set(width, height, 1);
  }
}

function skyMaterial(): Material {
  // If the game has no picture of the sky, the sky has one plain colour.
  if (!hasArt("sky")) {
    return new MeshBasicMaterial({ color: VISUAL_CONFIG.sky.fog, fog: false, depthWrite: false });
  }
  return new ShaderMaterial({
    uniforms: { colors: { value: artTexture("sky") } },
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    depthWrite: false,
  });
}

/** The far islands of the last level that had any. A new try of the same level uses them again. */
let backdrop: { name: string; layers: BufferGeometry[][] } | null = null;

function hangLayers(center: Vector3Like, radius: number): Layer[] {
  const { x, y, z } = center;
  const { background, sky, trees } = VISUAL_CONFIG;
  const name = JSON.stringify([x, y, z, radius, background, sky.fog, trees]);
  if (backdrop?.name !== name) {
    for (const geometry of backdrop?.layers.flat() ?? []) geometry.dispose();
    backdrop = { name, layers: buildBackdrop(center, radius) };
  }
  return backdrop.layers.map((sides, i) => {
    const group = new Group();
    for (const geometry of sides) group.add(new BoxMesh(geometry, hazyVoxelMaterial));
    return { group, parallax: LAYERS[i].parallax };
  });
}

/** Builds one shape for each layer and side view, since only one of the four sides can be seen at a time. */
function buildBackdrop(center: Vector3Like, radius: number): BufferGeometry[][] {
  // The seed is fixed, so all levels have the same far islands.
  const rng = makeRng(1234);
  return LAYERS.map((layer) =>
    [0, 1, 2, 3].map((view) => {
      const batch = new VoxelBatch();
      addBackdrop(batch, rng, layer, center, radius, view);
      batch.fade(VISUAL_CONFIG.sky.fog, layer.haze);
      return batch.faces().geometry();
    }),
  );
}

/** Adds what stands behind the level in one of its four side views. */
function addBackdrop(
  batch: VoxelBatch,
  rng: Rng,
  { distance, scale }: LayerSpec,
  center: Vector3Like,
  radius: number,
  view: number,
): void {
  const { islandsPerSide, cloudSea } = VISUAL_CONFIG.background;
  const depth = viewDepth(center.x, center.z, view) - radius - distance;
  const middle = viewU(center.x, center.z, view);
  const span = 2 * radius + 60 * scale;
  for (let i = 0; i < islandsPerSide; i++) {
    // A single island stands in the middle.
    const share = islandsPerSide > 1 ? i / (islandsPerSide - 1) - 0.5 : 0;
    const u = middle + share * span + (rng() - 0.5) * 8;
    const y = center.y + (rng() - 0.5) * 30 * Math.min(scale, 1.5) - 4;
    const at = viewToWorld(u, depth + (rng() - 0.5) * 10, view);
    if (rng() < 0.75) addIsland(batch, rng, at.x, y, at.z, ISLAND_SCALE);
    else addPillar(batch, rng, at.x, y, at.z, ISLAND_SCALE);
    if (rng() < 0.6) {
      const cloud = viewToWorld(u + (rng() - 0.5) * 20, depth + 8, view);
      addCloudBank(batch, cloud.x, y + 6 + 8 * rng(), cloud.z, rng, 0.8 * scale);
    }
  }
  if (!cloudSea) return;
  // Clouds have random numbers of their own, so that the islands stay where they are when clouds change. The numbers of
  // a small seed begin near zero.
  const puffs = makeRng(1e6 * distance);
  for (const { along, down, size } of CLOUD_SEA) {
    const bank = viewToWorld(middle + along * scale, depth, view);
    addCloudBank(batch, bank.x, center.y - down, bank.z, puffs, size * scale);
  }
}
