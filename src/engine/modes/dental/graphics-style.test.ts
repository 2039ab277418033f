import { expect, test } from "vitest";
import { applyGraphicsStyle } from "./graphics-style";

test("a graphics style changes levels with a mouth, and no others", () => {
  const plain = [{ type: "postfx", bloom: false }];
  applyGraphicsStyle(plain, "real");
  expect(plain).toEqual([{ type: "postfx", bloom: false }]);

  const mouth = [{ type: "mouth3d" }, { type: "environment", light: 1 }, { type: "postfx", exposure: 3 }];
  applyGraphicsStyle(mouth, "pixel");
  expect(mouth).toMatchObject([
    { type: "mouth3d", style: "real" },
    { type: "environment", light: 0.15 },
    { type: "postfx", pixel: true, pixelScale: 3, exposure: 0.95 },
  ]);
  applyGraphicsStyle(mouth, "cartoon");
  expect(mouth).toMatchObject([{ style: "cartoon" }, { light: 0.6 }]);
});
