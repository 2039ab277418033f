import { Box3, Vector3 } from "three";
import { expect, test, vi } from "vitest";
import { Sky } from "./sky";
import { viewU } from "./views";

vi.mock("../assets/art", async (original) => ({
  ...(await original<typeof import("../assets/art")>()),
  hasArt: () => false,
}));

test.each([0, 1, 2, 3])("from side %i, the hills fill the picture at both ends of a wide level", (view) => {
  const center = new Vector3(200, 30, -50);
  const radius = 150;
  const sky = new Sky(center, radius, true, "grass");
  const right = new Vector3(viewU(1, 0, view), 0, viewU(0, 1, view));
  for (const end of [-radius, radius]) {
    const player = center.clone().addScaledVector(right, end);
    sky.update(player, 30, 12.5);
    sky.world.updateMatrixWorld();
    for (const { group } of sky.layers.slice(0, 2)) {
      const { min, max } = new Box3().setFromObject(group.children[view]);
      const edges = [min, max].map((corner) => corner.sub(player).dot(right));
      expect(Math.min(...edges)).toBeLessThan(-15);
      expect(Math.max(...edges)).toBeGreaterThan(15);
    }
  }
});
