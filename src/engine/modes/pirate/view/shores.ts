// Draws what stands firm in the water: islands with palms and towers, rocks and wrecks, each in a ring of surf.
import { BufferGeometry, Color, Float32BufferAttribute, Matrix4, MeshBasicMaterial, Vector3 } from "three";
import { TAU } from "../../../core/maths";
import { makeRng } from "../../../core/random";
import { ROCK_MODELS, WRECK_MODEL } from "../rules/catalogue";
import type { SeaThing } from "../rules/state";
import { at, pose, type Stamp, type Stamps } from "./stamps";

/** An island's slope from the water's edge to the top: share of its radius, height, colour. */
const SLOPES = [
  { reach: 1.13, height: -0.1, colour: "#d8b570" },
  { reach: 1, height: 0.24, colour: "#efd08a" },
  { reach: 0.82, height: 0.48, colour: "#f6dfa0" },
  { reach: 0.65, height: 0.54, colour: "#3f9440" },
  { reach: 0.59, height: 0.8, colour: "#52ad47" },
  { reach: 0.4, height: 0.98, colour: "#62bb4d" },
  { reach: 0, height: 1.04, colour: "#62bb4d" },
] as const;
const ISLAND_SIDES = 11;
const GROUND = 0.86;

/** The bands of surf from the shore outwards, as shares of the ring's radius. */
const SURF = [
  { from: 0.66, to: 0.8, alpha: 0.8 },
  { from: 0.8, to: 0.93, alpha: 0.34 },
  { from: 0.93, to: 1.06, alpha: 0.13 },
] as const;
const SURF_SIDES = 22;
/** Height of the surf. The waves' crests reach up to 0.3. */
const SURF_HEIGHT = 0.34;

const PALMS = ["palm_detailed_short", "palm_detailed_long"] as const;

const matrix = new Matrix4();
const islandScale = new Vector3();

export class Shores {
  private readonly island: Stamp;
  private readonly surf: Stamp;

  constructor(private readonly stamps: Stamps) {
    this.island = stamps.addPainted(islandShape());
    const foam = new MeshBasicMaterial({ vertexColors: true, transparent: true, depthWrite: false });
    this.surf = stamps.add(surfShape(), foam, { castShadow: false, receiveShadow: false });
    for (const model of [...ROCK_MODELS, WRECK_MODEL]) stamps.model(model);
  }

  drawIsland({ x, z, size, look }: SeaThing, time: number): void {
    pose(matrix, at(x, 0, z, 1, TAU * look));
    matrix.scale(islandScale.set(size, 1, size));
    this.island.put(matrix);
    this.drawSurf(x, z, 1.42 * size, time, look);
    const palms = 1 + Math.floor(3 * look);
    for (let k = 0; k < palms; k++) {
      const angle = 2.1 * k + TAU * chance(look, k);
      const reach = 0.46 * size;
      pose(matrix, at(x + reach * Math.cos(angle), GROUND, z + reach * Math.sin(angle), 3.4, -angle));
      this.stamps.model(PALMS[k % 2]).put(matrix);
    }
    if (chance(look, 9) < 0.25) this.stamps.model("tower").put(pose(matrix, at(x, GROUND, z, 4.6, 0.6)));
  }

  drawRock({ x, y, z, yaw, roll, size, model, look }: SeaThing, time: number): void {
    this.stamps.model(model).put(pose(matrix, at(x, y, z, size, yaw, roll)));
    this.drawSurf(x, z, 0.47 * size + 0.75, time, look);
  }

  private drawSurf(x: number, z: number, radius: number, time: number, look: number): void {
    const swell = 1 + 0.035 * Math.sin(1.6 * time + 40 * look);
    this.surf.put(pose(matrix, at(x, SURF_HEIGHT, z, radius * swell, 40 * look)));
  }
}

/** A further number from 0 to 1 that depends on a thing's `look`. */
function chance(look: number, index: number): number {
  return (look * (37.7 + 11.3 * index)) % 1;
}

function islandShape(): BufferGeometry {
  const random = makeRng(5);
  const rings = SLOPES.map(({ reach, height }) =>
    Array.from({ length: ISLAND_SIDES }, (_, side) => {
      const angle = (TAU * (side + 0.5 * (random() - 0.5))) / ISLAND_SIDES;
      const radius = reach * (1 + 0.16 * (random() - 0.5));
      // At the top all points meet, so they must not move apart.
      const bump = reach > 0 ? 0.06 * (random() - 0.5) : 0;
      return [radius * Math.cos(angle), height + bump, radius * Math.sin(angle)];
    }),
  );
  const points: number[] = [];
  const colours: number[] = [];
  const colour = new Color();
  for (let ring = 1; ring < rings.length; ring++) {
    const [outer, inner] = [rings[ring - 1], rings[ring]];
    for (let side = 0; side < ISLAND_SIDES; side++) {
      const next = (side + 1) % ISLAND_SIDES;
      for (const face of [
        [outer[next], outer[side], inner[side]],
        [outer[next], inner[side], inner[next]],
      ]) {
        colour.set(SLOPES[ring].colour).multiplyScalar(0.92 + 0.16 * random());
        points.push(...face.flat());
        for (let corner = 0; corner < 3; corner++) colours.push(colour.r, colour.g, colour.b);
      }
    }
  }
  const shape = new BufferGeometry();
  shape.setAttribute("position", new Float32BufferAttribute(points, 3));
  shape.setAttribute("color", new Float32BufferAttribute(colours, 3));
  shape.computeVertexNormals();
  return shape;
}

function surfShape(): BufferGeometry {
  const random = makeRng(11);
  const rims = [SURF[0].from, ...SURF.map((band) => band.to)].map((reach, rim) =>
    Array.from({ length: SURF_SIDES }, (_, side) => {
      const radius = reach * (1 + (rim === 0 ? 0 : 0.09) * (random() - 0.5));
      const angle = (TAU * side) / SURF_SIDES;
      return [radius * Math.cos(angle), 0, radius * Math.sin(angle)];
    }),
  );
  const points: number[] = [];
  const colours: number[] = [];
  for (const [band, { alpha }] of SURF.entries()) {
    const [inner, outer] = [rims[band], rims[band + 1]];
    for (let side = 0; side < SURF_SIDES; side++) {
      const next = (side + 1) % SURF_SIDES;
      points.push(...[outer[next], outer[side], inner[side]].flat());
      points.push(...[outer[next], inner[side], inner[next]].flat());
      for (let corner = 0; corner < 6; corner++) colours.push(1, 1, 1, alpha);
    }
  }
  const shape = new BufferGeometry();
  shape.setAttribute("position", new Float32BufferAttribute(points, 3));
  shape.setAttribute("color", new Float32BufferAttribute(colours, 4));
  return shape;
}
