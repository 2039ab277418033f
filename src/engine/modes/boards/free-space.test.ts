import { expect, test } from "vitest";
import { freeSpace, scaleOf } from "./free-space";

/** Like the boxes that a page measures, this one has its values in the prototype. */
const measured = (...edges: Parameters<typeof space>) =>
  Object.create(space(...edges)) as ReturnType<typeof space>;
const space = (left: number, top: number, right: number, bottom: number) => ({ left, top, right, bottom });

test("the free part of a picture lies above or beside its panels, whatever the window's shape", () => {
  const upright = [measured(10, 600, 380, 740), measured(60, 770, 330, 830)];
  expect(freeSpace(measured(0, 0, 390, 844), upright)).toEqual(space(0, 0, 390, 600));
  const sideways = [measured(10, 250, 260, 374), measured(800, 140, 840, 380)];
  expect(freeSpace(measured(0, 0, 844, 390), sideways)).toEqual(space(260, 0, 800, 390));
  expect(freeSpace(measured(0, 0, 100, 100), [measured(100, 0, 200, 100)])).toEqual(space(0, 0, 100, 100));
});

test("a short line of text in the middle doesn't push the board to one side", () => {
  const [row, line, die, tools] = [
    space(8, 8, 200, 160),
    space(360, 12, 484, 37),
    space(690, 258, 770, 382),
    space(788, 194, 832, 383),
  ];
  const board = scaleOf(15, 15, 25);
  for (const panels of [
    [row, line, die, tools],
    [tools, die, line, row],
  ]) {
    expect(freeSpace(space(0, 0, 844, 390), panels, board)).toEqual(space(200, 37, 690, 390));
  }
});
