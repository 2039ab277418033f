import { Object3D, Vector3 } from "three";
import { expect, onTestFinished, test, vi } from "vitest";
import { CameraState } from "../../contracts/camera-state";
import type { GameState } from "../../contracts/game-state";
import { RunningLevel } from "../../contracts/running-level";
import type { ComponentDef } from "../../level/components";
import type { LevelDef } from "../../level/level-def";
import { World } from "../../world/world";
import { CameraRig, heightFor } from "./camera-rig";
import type { ViewHost } from "./view-host";

const WALL: LevelDef["blocks"] = [{ from: [-2, 0, -5], to: [2, 9, -5], type: "stone" }];

function makeRig(
  camera: ComponentDef,
  size = { width: 640, height: 360 },
  window = { width: 1280, height: 800 },
) {
  const def = {
    id: "test",
    blocks: WALL,
    entities: [],
    start: { pos: [0, 0, 0], view: 0 },
    requiredCrystals: [],
    components: [camera],
  } satisfies LevelDef;
  const level = new RunningLevel();
  level.def = def;
  level.comps = def.components;
  level.world = new World(def);
  const clock: { state: GameState } = { state: "playing" };
  const lumo = { root: new Object3D(), halfH: 0.45 };
  const player = { ctrl: "platformer", player: lumo.root.position, lumo };
  const host = {
    clock,
    level,
    cam: new CameraState(15),
    slot: { controller: () => null },
    extension: { current: () => null },
    player: () => player,
  };
  const picture = { rt: size, sceneRows: size.height, gameViewH: size.height / 32, ...window };
  const rig = new CameraRig(host as unknown as ViewHost, picture);
  rig.load();
  return { rig, clock, cam: host.cam, size, figure: lumo.root.position };
}

test("phones show a level from above as large as a figure needs, other windows as the level asks", () => {
  const sizes = [
    [1280, 800],
    [844, 390],
    [390, 844],
  ] as const;
  const units = sizes.map(([width, height]) => height / heightFor(17, { width, height }));
  expect(units.map(Math.round)).toEqual([47, 32, 35]);
});

/** Gives the place of the world's origin in the picture, in game pixels. */
function originOnScreen({ rig, size }: ReturnType<typeof makeRig>): [number, number] {
  const place = new Vector3().project(rig.activeCam);
  return [((place.x + 1) / 2) * size.width, ((place.y + 1) / 2) * size.height];
}

test("on a phone held sideways the ground lies above the buttons for the thumbs", () => {
  const phone = { width: 667, height: 375 };
  const view = makeRig({ type: "cameraSide" }, phone, phone);
  view.cam.viewH = view.rig.camViewH();
  view.rig.playerFocus(view.cam.target);
  view.rig.place(0);
  expect(originOnScreen(view)[1]).toBeGreaterThan(162);
});

const distanceToWhole = (value: number) => Math.abs(value - Math.round(value));

test.each([
  { type: "cameraSide", size: { width: 640, height: 360 } },
  { type: "cameraSide", size: { width: 195, height: 423 } },
  { type: "cameraSide", height: 12, size: { width: 640, height: 360 } },
  { type: "cameraIso", size: { width: 640, height: 360 } },
])("while the camera glides the world moves in whole game pixels: %o", ({ size, ...camera }) => {
  const view = makeRig(camera, size);
  const { rig, cam } = view;
  cam.viewH = rig.camViewH();
  cam.pitch = rig.camPitch();
  cam.yaw = rig.camBaseYaw();
  rig.place(0);
  rig.place(0);
  const [x0, y0] = originOnScreen(view);
  for (let step = 1; step < 40; step++) {
    cam.target.set(0.0137 * step, 0.0071 * step, 0.0093 * step);
    rig.place(0);
    const [x, y] = originOnScreen(view);
    expect(distanceToWhole(x - x0)).toBeLessThan(1e-4);
    expect(distanceToWhole(y - y0)).toBeLessThan(1e-4);
  }
});

test.each(["cameraSide", "cameraIso"])("a runner whom the camera follows doesn't shiver: %s", (type) => {
  const { rig, cam, figure } = makeRig({ type });
  cam.viewH = rig.camViewH();
  cam.pitch = rig.camPitch();
  cam.yaw = rig.camBaseYaw();
  const places = new Set<string>();
  for (let step = 0; step < 200; step++) {
    figure.set(0.0389 * step, 0.45, 0);
    cam.target.set(figure.x - 0.93, 1.2, 0);
    rig.place(0);
    const { x, y } = figure.clone().project(rig.activeCam);
    if (step > 100) places.add(`${x.toFixed(5)} ${y.toFixed(5)}`);
  }
  expect(places.size).toBe(1);
});

test("a page that folds the game away and unfolds it again sees it again", () => {
  const { rig, cam } = makeRig({ type: "cameraIso" });
  cam.target.set(3, 1, 3);
  for (const height of [16, 0, 16]) {
    cam.viewH = height;
    for (let picture = 0; picture < 2; picture++) rig.place(0);
  }
  expect(rig.focus.distanceTo(cam.target)).toBeLessThan(1);
});

test("in the side view block borders fall between game pixels, also with odd numbers of them", () => {
  const view = makeRig({ type: "cameraSide" }, { width: 195, height: 423 });
  view.cam.viewH = view.rig.camViewH();
  view.cam.target.set(0.31, 1.27, 0);
  view.rig.place(0);
  view.rig.place(0);
  for (const value of originOnScreen(view)) expect(distanceToWhole(value)).toBeLessThan(1e-4);
});

test("a blow shakes the picture, but not for players who want little motion", () => {
  onTestFinished(() => void vi.unstubAllGlobals());
  const placeAfter = (blow: number, matches: boolean) => {
    vi.stubGlobal("matchMedia", () => ({ matches }));
    const { rig } = makeRig({ type: "cameraSide" });
    rig.addShake(blow);
    rig.place(0);
    return rig.camera.position.toArray();
  };
  expect(placeAfter(2, false)).not.toEqual(placeAfter(0, false));
  expect(placeAfter(2, true)).toEqual(placeAfter(0, true));
});

test("the side camera's usual height gives one block its full number of pixels; any other is taken as it is", () => {
  expect(makeRig({ type: "cameraSide" }).rig.camViewH()).toBe(11.25);
  expect(makeRig({ type: "cameraSide", height: 12 }).rig.camViewH()).toBe(12);
});

test("a quarter turn to the right from the last view ends exactly in the first", () => {
  const { rig, cam } = makeRig({ type: "cameraSide" });
  rig.view = 3;
  cam.yaw = 1.5 * Math.PI;
  rig.startTurn(1);
  rig.updateTurn(0.5);
  expect(cam.pitch).toBeCloseTo(0.25);
  rig.updateTurn(1);
  expect([rig.view, cam.yaw, cam.pitch]).toEqual([0, 0, 0]);
});

test("play is entered without a full spin", () => {
  const { rig, cam } = makeRig({ type: "cameraIso" });
  cam.yaw = 7;
  rig.enterPlay(true);
  expect(cam.yaw).toBeCloseTo(Math.PI / 4 + 2 * Math.PI);
});

test("the follow camera stops before a wall and keeps to the level's limits", () => {
  const { rig, cam } = makeRig({ type: "cameraFollow", yawLimit: 40 });
  cam.target.set(0, 1, -4);
  cam.yaw = Math.PI;
  rig.place(0);
  expect(rig.persp.position.distanceTo(cam.target)).toBeCloseTo(0.8);

  cam.yaw = 0;
  rig.orbit((50 * Math.PI) / 180, 0.4);
  expect(cam.yaw).toBeCloseTo((40 * Math.PI) / 180);
  expect(rig.orbitPitch).toBe(0);
});

test("a soft perspective shows as much at the target as the flat one", () => {
  const { rig, cam } = makeRig({ type: "cameraIso", fov: 30 });
  cam.viewH = 15;
  rig.place(0);
  expect(rig.activeCam).toBe(rig.persp);
  expect(2 * rig.camDist * Math.tan((15 * Math.PI) / 180)).toBeCloseTo(15);
});

test("a shake moves the picture by whole art pixels and dies down", () => {
  const { rig, cam } = makeRig({ type: "cameraSide" });
  cam.viewH = rig.camViewH();
  rig.addShake(0.5);
  rig.addShake(0.2);
  for (let i = 0; i < 20; i++) {
    rig.place(0);
    const { x, y } = rig.camera.position;
    expect(Math.hypot(distanceToWhole(x * 32), distanceToWhole(y * 32))).toBeLessThan(1e-6);
    expect(Math.max(Math.abs(x), Math.abs(y))).toBeLessThanOrEqual(0.25);
  }
  rig.place(1);
  expect(rig.shake).toBe(0);
});
