// Finds where figures can stand on a ship's deck: on open, flat planks above the water.
import type { BufferGeometry } from "three";

export interface DeckSpot {
  readonly x: number;
  readonly y: number;
  readonly z: number;
}

const ROWS = 45;
const COLUMNS = 5;
/** A face counts as floor when the upward part of its normal is larger than this. */
const FLAT = 0.75;

/** A flat face seen from above: its corners and, in `rise`, its height as a plane over x and z. */
interface Floor {
  readonly x: readonly [number, number, number];
  readonly z: readonly [number, number, number];
  readonly rise: readonly [number, number, number];
}

/** Looks straight down at a grid of places from bow to stern. */
export function findDeckSpots(shape: BufferGeometry): DeckSpot[] {
  shape.computeBoundingBox();
  const box = shape.boundingBox;
  if (!box || box.isEmpty()) return [];
  const { min, max } = box;
  const width = max.x - min.x;
  const height = max.y - min.y;
  const length = max.z - min.z;
  const floors = findFloors(shape);
  const spots: DeckSpot[] = [];
  for (let row = 0; row < ROWS; row++) {
    const z = min.z + (0.05 + (0.9 * row) / (ROWS - 1)) * length;
    for (let column = 0; column < COLUMNS; column++) {
      const x = min.x + (0.28 + 0.11 * column) * width;
      let low = Infinity;
      let high = -Infinity;
      for (const floor of floors) {
        if (!covers(floor, x, z)) continue;
        const y = floor.rise[0] * x + floor.rise[1] * z + floor.rise[2];
        low = Math.min(low, y);
        high = Math.max(high, y);
      }
      // The lowest floor must be above keel and water. Another one far above it is a cabin's roof, a sail or another
      // deck.
      if (low === Infinity || low < min.y + 0.06 * height || high - low > 0.1 * height) continue;
      const crowded = spots.some((spot) => Math.hypot(spot.x - x, spot.y - low, spot.z - z) < 0.08 * width);
      if (!crowded) spots.push({ x, y: low, z });
    }
  }
  return spots;
}

function findFloors(shape: BufferGeometry): Floor[] {
  const place = shape.getAttribute("position");
  const { index } = shape;
  const floors: Floor[] = [];
  const corners = index?.count ?? place.count;
  for (let i = 0; i < corners; i += 3) {
    const [a, b, c] = [0, 1, 2].map((k) => (index ? index.getX(i + k) : i + k)) as [number, number, number];
    const [ax, ay, az] = [place.getX(a), place.getY(a), place.getZ(a)];
    const [ux, uy, uz] = [place.getX(b) - ax, place.getY(b) - ay, place.getZ(b) - az];
    const [vx, vy, vz] = [place.getX(c) - ax, place.getY(c) - ay, place.getZ(c) - az];
    const [nx, ny, nz] = [uy * vz - uz * vy, uz * vx - ux * vz, ux * vy - uy * vx];
    if (ny <= FLAT * Math.hypot(nx, ny, nz)) continue;
    floors.push({
      x: [ax, ax + ux, ax + vx],
      z: [az, az + uz, az + vz],
      rise: [-nx / ny, -nz / ny, ay + (nx * ax + nz * az) / ny],
    });
  }
  return floors;
}

/** Whether the place is inside the face as seen from above. The face's corners must be in one direction of turning. */
function covers({ x, z }: Floor, px: number, pz: number): boolean {
  const side = (i: 0 | 1 | 2, j: 0 | 1 | 2) => (x[j] - x[i]) * (pz - z[i]) - (z[j] - z[i]) * (px - x[i]);
  return side(0, 1) <= 0 && side(1, 2) <= 0 && side(2, 0) <= 0;
}
