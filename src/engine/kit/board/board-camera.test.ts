import { expect, test } from "vitest";
import type { ModeHost } from "../../contracts/mode";
import { BoardCamera } from "./board-camera";

test("however narrow the window, all that has to be seen is seen, and one can come back to that view", () => {
  const dom = { clientWidth: 390, clientHeight: 844 };
  const camera = new BoardCamera({ dom, cam: { yaw: 0, pitch: 1 } } as ModeHost, {
    height: 18,
    elevation: 54,
  });
  const seen = () => (camera.viewH * dom.clientWidth) / dom.clientHeight;
  camera.reshaped();
  camera.show({ height: 18, width: 15 });
  expect(seen()).toBeGreaterThan(15);
  camera.zoom(0.5);
  camera.zoom(10);
  expect(seen()).toBeGreaterThan(15);

  Object.assign(dom, { clientWidth: 1280, clientHeight: 800 });
  camera.reshaped();
  camera.show({ height: 18, width: 15 });
  camera.zoom(10);
  expect(camera.viewH).toBe(26);
});

test("a square board is seen whole at every turn, and as near as before once it is straight again", () => {
  const cam = { yaw: 0, pitch: 1 };
  for (const [clientWidth, clientHeight] of [
    [390, 844],
    [844, 390],
    [1000, 1000],
  ]) {
    const dom = { clientWidth, clientHeight };
    const camera = new BoardCamera({ dom, cam } as ModeHost, { height: 10.5, elevation: 54 });
    camera.reshaped();
    camera.show({ height: 10.5, width: 8, elevation: 54, square: true });
    const start = camera.viewH;
    for (let step = 1; step <= 8; step++) {
      camera.step(-1);
      for (let frame = 0; frame < 100; frame++) camera.turn(0.05);
      const corner = step % 2 === 1 ? 8 * Math.SQRT2 : 8;
      expect((camera.viewH * clientWidth) / clientHeight).toBeGreaterThan(corner);
      expect(camera.viewH).toBeGreaterThan(corner * Math.sin(cam.pitch) + 1);
    }
    expect(camera.viewH).toBeCloseTo(start);
  }
});
