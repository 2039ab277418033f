import { expect, test } from "vitest";
import type { ModeHost } from "../../contracts/mode";
import { BoardCamera } from "./board-camera";

test("however narrow the window, all that has to be seen is seen, and one can come back to that view", () => {
  const dom = { clientWidth: 390, clientHeight: 844 };
  const camera = new BoardCamera({ dom } as ModeHost, { height: 18, elevation: 54 });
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
