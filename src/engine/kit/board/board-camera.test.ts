import { expect, test } from "vitest";
import type { ModeHost } from "../../contracts/mode";
import { BoardCamera, type WindowPart } from "./board-camera";

test("a window of any width shows everything that must be visible, and the player can return to that view", () => {
  const dom = { clientWidth: 390, clientHeight: 844 };
  const camera = new BoardCamera({ dom, cam: { yaw: 0, pitch: 1 } } as ModeHost, {
    height: 18,
    elevation: 54,
  });
  const seen = () => (camera.viewH * dom.clientWidth) / dom.clientHeight;
  camera.show({ height: 18, width: 15, elevation: 54 });
  expect(seen()).toBeGreaterThan(15);
  camera.zoom(0.5);
  camera.zoom(10);
  expect(seen()).toBeGreaterThan(15);

  Object.assign(dom, { clientWidth: 1280, clientHeight: 800 });
  camera.show({ height: 18, width: 15, elevation: 54 });
  camera.zoom(10);
  expect(camera.viewH).toBe(26);
});

test("a square board is completely visible beside the HUD at every angle, and as large as before once it is straight again", () => {
  const windows: [number, number, WindowPart | null][] = [
    [390, 844, null],
    [844, 390, null],
    [1000, 1000, null],
    [568, 320, { left: -0.4, right: 0.6, bottom: -0.5, top: 0.35 }],
  ];
  for (const [clientWidth, clientHeight, free] of windows) {
    const cam = { yaw: 0, pitch: (54 * Math.PI) / 180 };
    const camera = new BoardCamera({ dom: { clientWidth, clientHeight }, cam } as ModeHost, {
      height: 10.5,
      elevation: 54,
    });
    camera.show({ height: 10.5, width: 8, elevation: 54, figures: 1.25 });
    if (free) camera.keepWithin(free);
    const turn = () => {
      for (let frame = 0; frame < 100; frame++) camera.turn(0.05);
    };
    turn();
    const start = camera.viewH;
    const side = clientWidth / clientHeight / 2;
    const { left, right, bottom, top } = free ?? { left: -side, right: side, bottom: -0.5, top: 0.5 };
    for (let step = 1; step <= 8; step++) {
      camera.step(-1);
      turn();
      for (const [x, z] of [-4, 4].flatMap((x) =>
        [-4, 4].map((z) => [x - camera.focus.x, z - camera.focus.z]),
      )) {
        const across = (x * Math.cos(cam.yaw) - z * Math.sin(cam.yaw)) / camera.viewH;
        const up = ((-x * Math.sin(cam.yaw) - z * Math.cos(cam.yaw)) * Math.sin(cam.pitch)) / camera.viewH;
        expect(Math.min(across - left, right - across, up - bottom, top - up)).toBeGreaterThan(0);
      }
    }
    expect(camera.viewH).toBeCloseTo(start);
  }
});
