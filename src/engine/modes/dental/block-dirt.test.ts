import { Group } from "three";
import { expect, test, vi } from "vitest";
import { World } from "../../world/world";
import { levelOf } from "../../world/world-for-tests";
import { BlockDirt } from "./block-dirt";
import { BlockEnamel } from "./block-enamel";

vi.mock("../../assets/art", async (original) => ({
  ...(await original<typeof import("../../assets/art")>()),
  hasArt: () => false,
  artPixels: () => ({ data: [255, 255, 255, 255] }),
}));

test("dirt that a rule of the level shows or hides is drawn anew", () => {
  const world = new World(
    levelOf([
      { from: [0, 0, 0], to: [4, 4, 0], type: "stone", skin: "tooth_enamel" },
      { at: [2, 2, 1], type: "stone", skin: "tooth_plaque", group: "plaque" },
    ]),
  );
  const dirt = new BlockDirt(world, new Group(), new BlockEnamel(world));
  const drawn = () => {
    dirt.update();
    return dirt.geometry.getIndex()!.count > 0;
  };
  expect(drawn()).toBe(true);
  world.setGroupHidden("plaque", true);
  expect(drawn()).toBe(false);
  world.setGroupHidden("plaque", false);
  expect(drawn()).toBe(true);
});
