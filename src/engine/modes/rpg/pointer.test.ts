import { OrthographicCamera } from "three";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { RpgPointer } from "./pointer";
import { stepValley } from "./rules/valley";
import { gridOf, valleyWith } from "./rules/valley-for-tests";
import type { Point } from "./rules/world";

const STEP = 1 / 30;
/** The window's size in pixels. It shows 20 units. */
const SIZE = 200;

beforeEach(() => void vi.stubGlobal("window", new EventTarget()));
afterEach(() => vi.unstubAllGlobals());

/** Puts the hero in the middle of a meadow, with the camera above him. */
function meadow(walls: readonly Point[]) {
  const box = { left: 0, top: 0, width: SIZE, height: SIZE };
  const dom = Object.assign(new EventTarget(), { ...box, style: {}, getBoundingClientRect: () => box });
  const camera = new OrthographicCamera(-10, 10, 10, -10);
  camera.rotation.x = -Math.PI / 2;
  const valley = valleyWith({ grid: gridOf(9, walls) });
  const hero = valley.heroUnit!;
  const host = { dom: dom as unknown as HTMLCanvasElement, camera: () => camera };
  const pointer = new RpgPointer(host, valley, { viewH: () => 20, zoom: () => {}, labels: () => new Map() });
  const look = () => {
    camera.position.set(hero.x, 20, hero.z);
    camera.updateMatrixWorld();
    pointer.look(STEP);
  };
  look();
  /** Presses mouse buttons so many units from the middle. */
  const press = (across: number, down: number, buttons: number) => {
    const at = { clientX: SIZE / 2 + 10 * across, clientY: SIZE / 2 + 10 * down, buttons };
    dom.dispatchEvent(Object.assign(new Event("pointerdown"), at));
    return at;
  };
  return { hero, look, pointer, press, valley };
}

/** Holds the mouse, in a hand that trembles, so many units from the hero, with the camera always above him. Gives where
 * he is after eight seconds, and how far he ran in the last of them. */
function hold(walls: readonly Point[], across: number, down: number) {
  const { hero, look, pointer, press, valley } = meadow(walls);
  const at = press(across, down, 1);
  let ran = 0;
  for (let t = 0; t < 8; t += STEP) {
    const { x, z } = hero;
    at.clientX += at.clientX % 2 ? 1 : -1;
    window.dispatchEvent(Object.assign(new Event("pointermove"), at));
    pointer.hold(STEP);
    stepValley(valley, STEP);
    look();
    if (t > 7) ran += Math.hypot(hero.x - x, hero.z - z);
  }
  pointer.dispose();
  return { x: hero.x, z: hero.z, ran };
}

test("a hero whose held pointer rests behind a wall goes round it or stops, but never runs to and fro", () => {
  const corner: Point[] = [0, 1, 2].map((x) => [x, -1]);
  for (let z = 0; z < 4; z++) corner.push([2, z]);
  const stopped = hold(corner, 2, 0);
  expect([stopped.x < 1.5, stopped.ran]).toEqual([true, 0]);
  const round = hold(
    [5, 6, 7, 8, 9].map((x) => [x, 2]),
    3,
    1,
  );
  expect([round.z > 3, round.ran]).toEqual([true, 0]);
});

test("the right button asks for its skill, and only the left one sends the hero somewhere", () => {
  const { pointer, press, valley } = meadow([]);
  press(3, 0, 2);
  expect([pointer.takeRight(), pointer.pressed, valley.order]).toEqual([true, false, null]);
  press(3, 0, 1);
  expect([pointer.takeRight(), pointer.pressed, valley.order?.type]).toEqual([false, true, "move"]);
  pointer.dispose();
});
