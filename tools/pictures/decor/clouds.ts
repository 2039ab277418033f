// Clouds and the sun.
import { outline } from "../kit/light";
import { Picture } from "../kit/picture";
import { type Disc, polygon, roundBody } from "../kit/shapes";

/** Round puffs over one flat base. Each has its own crescent of shade. Later ones are nearer. */
export function cloud(width: number, height: number, puffs: readonly Disc[]): Picture {
  const picture = new Picture(width, height);
  // Puffs are cut off at this row. The flat underside takes this row and the next, and the last
  // row of the picture stays empty.
  const base = height - 3;
  for (const [cx, cy, radius] of puffs) {
    for (let y = 0; y < base; y++) {
      for (let x = 0; x < width; x++) {
        const u = (x + 0.5 - cx) / radius;
        const v = (y + 0.5 - cy) / radius;
        if (u * u + v * v > 1) continue;
        // The lit area is a circle of nearly the same size, moved up and to the left, which leaves
        // a crescent at the lower right. At the centre the sum is 0.14, so the pixel is light; at
        // u = v = 0.6 it is 1.48, so it is shaded.
        picture.set(x, y, (u + 0.22) ** 2 + (v + 0.3) ** 2 > 1.02 ? "sea4" : "sea5");
      }
    }
  }
  // At least one puff has to reach the row above the base, because both ends of the underside are
  // taken from it.
  const columns = Array.from({ length: width }, (_, x) => x).filter((x) => picture.get(x, base - 1));
  const left = columns[0];
  const right = columns.at(-1)!;
  for (let x = left; x <= right; x++) {
    for (let y = base - 3; y < base; y++) if (!picture.get(x, y)) picture.set(x, y, "sea4");
    picture.set(x, base - 1, "sea4");
  }
  picture.fill(left + 1, base, right - left - 1, 1, "snow0");
  // A broken second row: dashes of 14 pixels with gaps of 5, counted from the left end.
  for (let x = left + 4; x < right - 3; x++) if ((x - left) % 19 > 4) picture.set(x, base + 1, "snow0");
  // Gaps between the puffs would be holes in the voxel figure, so they are filled.
  return picture.repaint((ink, x, y) => {
    const closed = picture.get(x, y - 1) && (picture.get(x, y + 1) || picture.get(x, y + 2));
    return ink || !closed || y >= base ? ink : "sea4";
  });
}

const RAYS = 8;

export function sun(): Picture {
  const picture = new Picture(44, 44);
  const middle = 22;
  for (let ray = 0; ray < RAYS; ray++) {
    const angle = (ray * 2 * Math.PI) / RAYS;
    const [across, up] = [Math.cos(angle), Math.sin(angle)];
    const short = ray % 2 === 1;
    const half = short ? 2.6 : 3.6;
    const tip = short ? 19 : 21;
    polygon(
      picture,
      [
        [middle + across * 13 - up * half, middle + up * 13 + across * half],
        [middle + across * tip, middle + up * tip],
        [middle + across * 13 + up * half, middle + up * 13 - across * half],
      ],
      short ? "gold1" : "gold2",
    );
  }
  // The disc gets its own picture so that the outline follows the disc alone and not the rays. It
  // is put last, over the rays where they meet.
  const disc = new Picture(44, 44);
  const ramp = ["gold1", "gold2", "gold3"] as const;
  roundBody(disc, { x: middle, y: middle, radius: 13, up: 13, down: 13, topPower: 2, footPower: 2, ramp });
  return picture.put(outline(disc, "gold1", "gold2"));
}
