import { expect, test } from "vitest";
import { readingTime } from "./reading-time";

test("A message stays longer the more there is to read, in Chinese too, and the longest if it comes only once", () => {
  const letters = [10, 46, 47, 124, 500].map((length) => "a".repeat(length));
  expect(letters.map((text) => readingTime(text))).toEqual([2200, 2200, 4785, 9000, 9000]);
  expect(letters.map((text) => readingTime(text, true))).toEqual([2200, 4318, 4785, 9000, 9000]);
  expect(["再试一次！", "点亮四盏灯笼：飞蛾总会扑向光！"].map((text) => readingTime(text))).toEqual([
    2200, 3100,
  ]);
});
