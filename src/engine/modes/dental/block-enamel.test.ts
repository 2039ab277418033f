import { expect, test, vi } from "vitest";
import { artPixels } from "../../assets/art";
import { World } from "../../world/world";
import { levelOf } from "../../world/world-for-tests";
import { BlockEnamel } from "./block-enamel";

vi.mock("../../assets/art", async (original) => ({
  ...(await original<typeof import("../../assets/art")>()),
  artPixels: vi.fn(() => ({ data: [255, 255, 255, 255] })),
}));

test("two teeth that touch don't mix their tones, which would ask for tiles that don't exist", () => {
  const skins = ["tooth_enamel_6", "tooth_far"];
  const teeth = skins.map((skin, x) => ({ at: [x, 0, 0] as [number, number, number], type: "stone", skin }));
  new BlockEnamel(new World(levelOf(teeth)));
  const asked = new Set(vi.mocked(artPixels).mock.calls.map(([key]) => key));
  expect([...asked].sort()).toEqual(skins);
});
