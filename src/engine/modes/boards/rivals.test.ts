import { Group, type Mesh, OrthographicCamera, Vector3 } from "three";
import { expect, test, vi } from "vitest";
import type { BoardScene } from "../../kit/board/board-scene";
import { Rivals } from "./rivals";

vi.mock("../../assets/asset-files", async (original) => ({
  ...(await original<object>()),
  decodeImage: async () => null,
}));

const PITCH = (55 * Math.PI) / 180;
const MIDDLE = new Vector3(3.5, 0, 3.5);
/** The corners of all squares. */
const CORNERS = Array.from({ length: 81 }, (_, i) => new Vector3((i % 9) - 0.5, 0, Math.floor(i / 9) - 0.5));

/** Whether the figure hides this place. `local` has its origin at the figure's feet, and sides of 1. */
function hides({ x, y, z }: Vector3): boolean {
  return z < 0 && Math.abs(x) < 0.35 && y > 0 && y < 0.9;
}

test.each([
  [1280, 800],
  [390, 844],
])(
  "in a window of %i by %i the two who play stand left and right and hide no square, from any side",
  (clientWidth, clientHeight) => {
    vi.spyOn(console, "warn").mockImplementation(() => {});
    const root = new Group();
    const view = new OrthographicCamera();
    const cam = { yaw: 0, pitch: PITCH };
    const camera = { yawWant: 0 };
    const host = { cam, dom: { clientHeight, clientWidth }, camera: () => view };
    const colours = { ringLight: "#4f9dff", ringDark: "#c2263a" };
    const rivals = new Rivals(
      { root, host, camera, phase: "play", glide: 10 } as unknown as BoardScene,
      MIDDLE,
      colours,
    );
    rivals.show("rei_claro", "rei_escuro");
    for (let eighth = 0; eighth < 8; eighth++) {
      cam.yaw = camera.yawWant = (eighth * Math.PI) / 4;
      view.rotation.set(-PITCH, cam.yaw, 0, "YXZ");
      rivals.update(10);
      root.updateMatrixWorld(true);
      const meshes = root.children
        .filter(({ type, visible }) => type === "Group" && visible)
        .map((figure) => figure.children[1] as Mesh);
      const across = meshes.map((mesh) => {
        const hidden = CORNERS.filter((corner) => hides(mesh.worldToLocal(corner.clone())));
        expect(hidden).toEqual([]);
        return mesh
          .getWorldPosition(new Vector3())
          .sub(MIDDLE)
          .applyQuaternion(view.quaternion.clone().invert()).x;
      });
      expect(across[0]).toBeLessThan(-2);
      expect(across[1]).toBeGreaterThan(2);
    }
  },
);
