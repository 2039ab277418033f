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

test("a board stays in the middle, whatever the panels' order and the length of a text, if it loses little by that", () => {
  const sideways = space(0, 0, 844, 390);
  const [rows, line, die, tools] = [
    space(8, 8, 200, 160),
    space(360, 12, 484, 37),
    space(690, 258, 770, 382),
    space(788, 194, 832, 383),
  ];
  const onPhone = scaleOf(sideways, 15, 15, 25);
  expect(freeSpace(sideways, [rows, line, die, tools], onPhone)).toEqual(space(200, 37, 690, 390));
  expect(freeSpace(sideways, [tools, die, line, rows], onPhone)).toEqual(space(200, 37, 690, 390));

  const desktop = space(0, 0, 1280, 800);
  const panels = [space(16, 16, 290, 108), space(990, 16, 1264, 108), space(882, 719, 1264, 786)];
  const { left, right } = freeSpace(desktop, panels, scaleOf(desktop, 8, 8, 87));
  expect([left, right]).toEqual([290, 990]);
});
