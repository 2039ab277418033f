// The darkness of a dungeon, which shows at once where the floor ends: on its walls, and between its rooms.
import { BufferGeometry, Color, Float32BufferAttribute, Mesh, MeshBasicMaterial } from "three";
import type { World } from "../../../world/world";
import { CELL, type WalkGrid } from "../rules/walk-grid";
import { RPG_GROUND_Y } from "../rules/world";
import { plain } from "./flat-shapes";

export type Dark = Mesh<BufferGeometry, MeshBasicMaterial>;

/** How dark the walls are, from 0 to 1: on top, at the foot of a side, for each unit above the foot, and on sides
 * that no floor lies before. */
const DARK = { top: 0.98, foot: 0.4, perUnit: 0.14, outside: 0.9 };
/** The darkness is a little blue, so that the lit floor looks warmer. */
const NIGHT = new Color("#0d0a18");
/** The edge of a wall's top that stays light, in world units. */
const RIM = 0.12;
/** The distance from the wall, which keeps both from flickering. */
const OFF = 0.01;
/** Blocks reach this far from their middle. */
const HALF = 0.5;
/** The cover between the rooms lies this high above the floor, and so over all lights there. */
const COVER = 0.05;
/** How far the cover reaches beyond the outermost walls, in cells. */
const MARGIN = 8;

type Corner = readonly [x: number, y: number, z: number, dark: number];

/** Darkens the tops of walls almost to black, and their sides the more the higher they are. `yaw` is the camera's
 * direction, in radians. Only the sides that it sees are shaded. */
export function wallShade(world: World, yaw: number): Dark {
  const places: number[] = [];
  const colours: number[] = [];

  /** Gives the height of the highest block at this place, or -1 where there is none. */
  const heightAt = (x: number, z: number) => {
    let y = -1;
    while (world.get(x, y + 1, z)) y++;
    return y;
  };
  const add = (a: Corner, b: Corner, c: Corner, d: Corner) => {
    for (const [x, y, z, dark] of [a, b, c, a, c, d]) {
      places.push(x, y, z);
      colours.push(NIGHT.r, NIGHT.g, NIGHT.b, dark);
    }
  };
  const coverTop = (x: number, y: number, z: number) => {
    const reach = (dx: number, dz: number) => HALF - (heightAt(x + dx, z + dz) < y ? RIM : 0);
    const top = y + HALF + OFF;
    const [west, east] = [x - reach(-1, 0), x + reach(1, 0)];
    const [north, south] = [z - reach(0, -1), z + reach(0, 1)];
    add(
      [west, top, north, DARK.top],
      [west, top, south, DARK.top],
      [east, top, south, DARK.top],
      [east, top, north, DARK.top],
    );
  };
  const coverSide = (x: number, y: number, z: number, dx: number, dz: number) => {
    const beside = heightAt(x + dx, z + dz);
    if (beside >= y) return;
    const dark = (height: number) => (beside < 0 ? DARK.outside : DARK.foot + DARK.perUnit * height);
    const [middleX, middleZ] = [x + dx * (HALF + OFF), z + dz * (HALF + OFF)];
    const [alongX, alongZ] = [dz * HALF, dx * HALF];
    const [low, high] = [beside + HALF, y + HALF];
    add(
      [middleX - alongX, low, middleZ - alongZ, dark(beside)],
      [middleX + alongX, low, middleZ + alongZ, dark(beside)],
      [middleX + alongX, high, middleZ + alongZ, dark(y)],
      [middleX - alongX, high, middleZ - alongZ, dark(y)],
    );
  };

  const [east, south] = [Math.sign(Math.sin(yaw)), Math.sign(Math.cos(yaw))];
  for (const { x, y, z } of world.blocks) {
    if (y < 1 || world.get(x, y + 1, z)) continue;
    coverTop(x, y, z);
    if (east) coverSide(x, y, z, east, 0);
    if (south) coverSide(x, y, z, 0, south);
  }
  const shape = new BufferGeometry();
  shape.setAttribute("position", new Float32BufferAttribute(places, 3));
  shape.setAttribute("color", new Float32BufferAttribute(colours, 4));
  const material = plain();
  material.vertexColors = true;
  return new Mesh(shape, material);
}

/** Makes an invisible cover over the emptiness between the rooms. The lights that lie on the floor would otherwise
 * continue there. */
export function pitCover(grid: WalkGrid): Dark {
  const places: number[] = [];
  const y = RPG_GROUND_Y + COVER;
  const end = grid.x0 + grid.W + MARGIN;
  for (let z = grid.z0 - MARGIN; z < grid.z0 + grid.H + MARGIN; z++) {
    const [back, front] = [z - HALF, z + HALF];
    let start = grid.x0 - MARGIN;
    for (let x = start; x <= end; x++) {
      if (x < end && grid.cell(x, z) === CELL.void) continue;
      const [left, right] = [start - HALF, x - HALF];
      if (x > start) {
        places.push(left, y, back, left, y, front, right, y, front);
        places.push(left, y, back, right, y, front, right, y, back);
      }
      start = x + 1;
    }
  }
  const shape = new BufferGeometry();
  shape.setAttribute("position", new Float32BufferAttribute(places, 3));
  const cover = new Mesh(shape, new MeshBasicMaterial({ colorWrite: false }));
  // It has to be drawn before what it hides.
  cover.renderOrder = -1;
  return cover;
}
