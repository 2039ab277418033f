// The walls of the houses below the roof gardens.
import { Picture, TILE } from "../pictures/kit/picture";
import { brick } from "../pictures/terrain/masonry";

const SHUTTERS = [3, 23] as const;
const FLOWERS = [
  [8, "gold3"],
  [12, "sail2"],
  [15, "gold3"],
  [19, "sail2"],
  [22, "gold3"],
] as const;

/** A window with shutters and a box of flowers, in a wall that goes on round it. */
export function houseWindow(): Picture {
  const wall = new Picture(TILE, TILE).put(brick());
  wall.fill(8, 3, 16, 22, "wood0");
  wall.fill(9, 4, 14, 20, "sail2");
  for (const x of [11, 17]) {
    for (const y of [6, 15]) {
      wall.fill(x, y, 4, 7, "coat1");
      wall.fill(x, y, 4, 1, "night1");
      wall.fill(x + 1, y + 2, 1, 3, "sea4");
    }
  }
  for (const x of SHUTTERS) {
    wall.fill(x, 4, 6, 20, "grass0");
    wall.fill(x + 1, 5, 4, 18, "grass2");
    for (let y = 7; y < 22; y += 3) wall.fill(x + 1, y, 4, 1, "grass1");
  }
  wall.fill(6, 21, 20, 3, "grass2");
  for (const [x, ink] of FLOWERS) wall.fill(x, 20, 2, 2, ink);
  wall.fill(5, 24, 22, 4, "wood0");
  wall.fill(6, 24, 20, 3, "wood3");
  wall.fill(6, 24, 20, 1, "wood4");
  return wall;
}
