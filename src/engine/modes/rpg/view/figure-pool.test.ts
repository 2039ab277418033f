import { PerspectiveCamera } from "three";
import { expect, test, vi } from "vitest";
import { valleyWith } from "../rules/valley-for-tests";
import { RpgFigure } from "./figure-pool";

vi.mock("../../../assets/asset-files", async (original) => ({
  ...(await original<object>()),
  decodeImage: async () => ({ naturalWidth: 1160, naturalHeight: 160 }),
}));

test("somebody under a rain of arrows shows his hits, but never flashes more than three times a second", () => {
  const unit = valleyWith().heroUnit!;
  const figure = new RpgFigure(unit.sheet, unit.height);
  const { color } = figure.mesh.material;
  let flashes = 0;
  let before = 1;
  for (let frame = 0; frame < 240; frame++) {
    if (frame % 15 === 0) unit.pose.flash = 1;
    figure.follow(unit, 1 / 60, new PerspectiveCamera(), 0);
    if (color.g < before) flashes++;
    before = color.g;
  }
  expect(flashes).toBeGreaterThan(3);
  expect(flashes).toBeLessThanOrEqual(12);
});
