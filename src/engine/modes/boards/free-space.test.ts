import { expect, test } from "vitest";
import { freeSpace } from "./free-space";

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
