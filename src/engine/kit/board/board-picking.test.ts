import { PerspectiveCamera, Vector2, Vector3 } from "three";
import { beforeEach, expect, test, vi } from "vitest";
import { BoardPicking } from "./board-picking";
import { BoardSprite } from "./board-sprite";

vi.mock("../../assets/asset-files", async (original) => ({
  ...(await original<object>()),
  decodeImage: async () => null,
}));

const camera = new PerspectiveCamera(20, 1, 0.1, 100);
camera.position.set(0, 12, 12);
camera.lookAt(0, 0, 0);
camera.updateMatrixWorld();

const picking = new BoardPicking(0, 0.5);
let boss: BoardSprite;
let neighbour: BoardSprite;

beforeEach(() => {
  [boss, neighbour] = [2.1, 1.25].map((h) => new BoardSprite("peao_claro", { h }));
  neighbour.root.position.x = 1;
  for (const sprite of [boss, neighbour]) {
    sprite.update(0, camera, 0);
    sprite.root.updateMatrixWorld();
  }
});

/** The figure that is found by a press at this place of a figure's frame. `u` and `v` go from 0 to 1, from the left
 * and from below. */
function pressed(on: BoardSprite, u: number, v: number): BoardSprite | null {
  const point = on.mesh.localToWorld(new Vector3(u - 0.5, v, 0)).project(camera);
  return picking.pick(new Vector2(point.x, point.y), camera, [boss, neighbour]).sprite;
}

test("a press on a figure hits it, even where the frame of a larger neighbour covers it", () => {
  boss.root.position.z = 0.2;
  boss.root.updateMatrixWorld();
  expect(pressed(neighbour, 0.4, 0.4)).toBe(neighbour);
  expect(pressed(boss, 0.5, 0.4)).toBe(boss);
});

test("where two figures overlap, a press hits the one that is visible there", () => {
  neighbour.root.position.set(0, 0, -1);
  neighbour.root.updateMatrixWorld();
  expect(pressed(neighbour, 0.5, 0.4)).toBe(boss);
  vi.spyOn(neighbour, "covers").mockReturnValue(true);
  expect(pressed(neighbour, 0.5, 0.4)).toBe(neighbour);
});
