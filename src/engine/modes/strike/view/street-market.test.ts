import { expect, test } from "vitest";
import { World } from "../../../world/world";
import { raiseHouses } from "./street-market";

test("a house gets more storeys above its shop, and a stall in the street stays as it is", () => {
  const blocks = [
    { type: "stone", from: [0, 0, 0], to: [9, 0, 4] },
    { type: "brick", from: [0, 1, 0], to: [4, 1, 4] },
    { type: "brick", from: [0, 2, 0], to: [4, 2, 4], skin: "rf_telha_azul" },
    { type: "brick", from: [1, 3, 1], to: [3, 3, 3], skin: "rf_telha_azul" },
    { type: "wood", from: [4, 2, 1], to: [4, 2, 3], skin: "rf_toldo" },
    { type: "wood", from: [8, 1, 2], to: [8, 1, 2], skin: "rf_queijos" },
    { type: "wood", from: [8, 2, 2], to: [8, 2, 2], skin: "rf_toldo" },
  ];
  const high = raiseHouses(new World({ blocks } as unknown as World["def"]));
  const column = (x: number, z: number) =>
    [1, 2, 3, 4, 5, 6, 7].map((y) => {
      const block = high.get(x, y, z);
      return block && (block.skin ?? block.type);
    });
  const roof = "rf_telha_azul";
  expect(column(0, 0)).toEqual(["brick", "brick", "brick", "brick", roof, undefined, undefined]);
  expect(column(2, 2)).toEqual(["brick", "brick", "brick", "brick", roof, roof, undefined]);
  expect(column(4, 2)).toEqual(["brick", "rf_toldo", "brick", "brick", roof, undefined, undefined]);
  expect(column(8, 2)).toEqual(["rf_queijos", "rf_toldo", ...Array(5).fill(undefined)]);
});
