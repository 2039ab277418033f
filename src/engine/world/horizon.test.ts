import { Box3, Vector3 } from "three";
import { expect, test } from "vitest";
import { Horizon } from "./horizon";

test("a block far away asks for no more hills than a wide level", () => {
  const widths = [500, 10_000].map((radius) => {
    const { max, min } = new Box3().setFromObject(new Horizon(new Vector3(), radius, "grass").root);
    return max.x - min.x;
  });
  expect(widths[1]).toBe(widths[0]);
});

test("hills fill the picture at both ends of a wide level, from every side and while it turns", () => {
  const center = new Vector3(200, 30, -50);
  const radius = 100;
  const horizon = new Horizon(center, radius, "grass");
  for (let yaw = 0; yaw < 6; yaw += Math.PI / 4) {
    const right = new Vector3(Math.cos(yaw), 0, -Math.sin(yaw));
    for (const end of [-radius, radius]) {
      const player = center.clone().addScaledVector(right, end);
      horizon.update(player, yaw, 0);
      for (const layer of horizon.root.children.slice(0, 2)) {
        const middle = layer.position.clone().sub(player).dot(right);
        const { max, min } = new Box3().setFromObject(layer.clone().rotateY(-yaw));
        const half = (max.x - min.x) / 2;
        expect(half - Math.abs(middle)).toBeGreaterThan(20);
      }
    }
  }
});
