// The sky over the market: it stays where it is while the player looks round, with a sun and clouds.
import {
  BackSide,
  Color,
  type ColorRepresentation,
  Group,
  Mesh,
  ShaderMaterial,
  SphereGeometry,
  Vector3,
} from "three";
import { makeRng } from "../../../core/random";
import { addCloudBank, mergedVoxelMaterial, VoxelBatch } from "../../../world/voxels";

const RADIUS = 300;
const SUN = { way: new Vector3(0.62, 0.5, -0.6).normalize(), color: "#fffbe0" };
/** Rings of clouds round the market. */
const RINGS = [
  { count: 9, distance: 125, height: 30, scale: 8 },
  { count: 7, distance: 85, height: 38, scale: 4.5 },
] as const;

// Only the camera's turn counts, so the sky is equally far on all sides wherever the player is.
const VERTEX = /* glsl */ `
  varying vec3 vWay;
  void main() {
    vWay = position;
    gl_Position = projectionMatrix * vec4(mat3(viewMatrix) * position, 1.0);
  }
`;

// The sky has bands of colour, and a pattern of dots blends them. The sun has two rings of light.
const FRAGMENT = /* glsl */ `
  uniform vec3 low, high, sunColor, sunWay;
  varying vec3 vWay;
  float dots(vec2 pixel) {
    vec2 cell = mod(pixel, 2.0);
    return (2.0 * abs(cell.x - cell.y) + cell.y) / 4.0 - 0.375;
  }
  void main() {
    vec3 way = normalize(vWay);
    float dot4 = dots(floor(gl_FragCoord.xy));
    float band = floor(12.0 * sqrt(clamp(way.y * 1.25, 0.0, 1.0)) + dot4 + 0.5) / 12.0;
    vec3 color = mix(low, high, band);
    float near = 1.0 - acos(min(1.0, dot(way, sunWay))) / 0.34;
    float glow = floor(4.0 * clamp(near, 0.0, 1.0) + dot4 + 0.5) / 4.0;
    color = mix(color, sunColor, near > 0.8 ? 1.0 : 0.4 * glow);
    gl_FragColor = vec4(color, 1.0);
    #include <colorspace_fragment>
  }
`;

export class MarketSky {
  readonly root = new Group();
  private readonly dome: Mesh<SphereGeometry, ShaderMaterial>;
  private readonly clouds: Mesh;

  constructor(high: ColorRepresentation, low: ColorRepresentation) {
    this.dome = new Mesh(
      new SphereGeometry(RADIUS, 24, 12),
      new ShaderMaterial({
        uniforms: {
          low: { value: new Color(low) },
          high: { value: new Color(high) },
          sunColor: { value: new Color(SUN.color) },
          sunWay: { value: SUN.way },
        },
        vertexShader: VERTEX,
        fragmentShader: FRAGMENT,
        side: BackSide,
        depthWrite: false,
      }),
    );
    this.dome.renderOrder = -10;
    this.dome.frustumCulled = false;
    this.clouds = makeClouds();
    this.root.add(this.dome, this.clouds);
  }

  dispose(): void {
    this.dome.geometry.dispose();
    this.dome.material.dispose();
    this.clouds.geometry.dispose();
  }
}

function makeClouds(): Mesh {
  const rng = makeRng(57);
  const batch = new VoxelBatch();
  for (const { count, distance, height, scale } of RINGS) {
    for (let i = 0; i < count; i++) {
      const angle = (2 * Math.PI * (i + 0.7 * rng())) / count;
      const far = distance * (0.9 + 0.3 * rng());
      const y = height * (0.8 + 0.5 * rng());
      addCloudBank(batch, far * Math.sin(angle), y, far * Math.cos(angle), rng, scale * (0.7 + 0.5 * rng()));
    }
  }
  return batch.buildCulled(mergedVoxelMaterial, false);
}
