import { expect, test, vi } from "vitest";
import type { EntityDef } from "../../level/level-def";
import { VoxelBatch } from "../voxels";
import { createEntities } from "./factory";
import { figureShape } from "./voxel-figure";

// The only picture is one clear pixel.
vi.mock("../../assets/art", async (original) => ({
  ...(await original<typeof import("../../assets/art")>()),
  hasArt: () => true,
  artPixels: () => ({ width: 1, height: 1, data: [0, 0, 0, 0] }),
}));

type Box = [x: number, y: number, width: number, thickness: number, color: string];

test.each<[string, Box[], number]>([
  ["one box has six", [[0, 0, 1, 1, "red"]], 6],
  [
    "boxes side by side hide two",
    [
      [0, 0, 1, 1, "red"],
      [1, 0, 1, 1, "blue"],
    ],
    10,
  ],
  [
    "a thick box hides the side of a thin one, not the other way round",
    [
      [0, 0, 1, 3, "red"],
      [1, 0, 1, 1, "blue"],
    ],
    11,
  ],
  [
    "alike boxes on top of each other are one",
    [
      [0, 1, 1, 1, "red"],
      [0, 0, 1, 1, "red"],
    ],
    6,
  ],
  [
    "colours stay apart",
    [
      [0, 1, 1, 1, "red"],
      [0, 0, 1, 1, "blue"],
    ],
    10,
  ],
  [
    "two narrow boxes hide the top of a wide one",
    [
      [-0.5, 1, 1, 1, "red"],
      [0.5, 1, 1, 1, "blue"],
      [0, 0, 2, 1, "red"],
    ],
    13,
  ],
  [
    "one narrow box doesn't",
    [
      [-0.5, 1, 1, 1, "blue"],
      [0, 0, 2, 1, "red"],
    ],
    11,
  ],
  [
    "thick boxes on top of others keep one floor together",
    [
      [0, 1, 1, 3, "red"],
      [1, 1, 1, 5, "red"],
      [0, 0, 1, 3, "red"],
      [1, 0, 1, 5, "red"],
    ],
    12,
  ],
])("faces of a figure: %s", (_, boxes, faces) => {
  const batch = new VoxelBatch();
  for (const [x, y, width, thickness, color] of boxes) batch.add(x, y + 0.5, 0, [width, 1, thickness], color);
  expect(figureShape(batch.build()).index!.count / 6).toBe(faces);
});

test("things whose picture has no solid pixels stay in the level", () => {
  const clear: EntityDef = { type: "thing", shape: "sprite", key: "clear", pos: [0, 1, 0] };
  expect(createEntities([clear, { ...clear, color: "#ff0" }])).toHaveLength(2);
});
