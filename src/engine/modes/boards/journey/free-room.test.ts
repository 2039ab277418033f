import { expect, test } from "vitest";
import { freeRoom } from "./free-room";

/** What the page measures has no fields of its own. */
const measured = (...edges: Parameters<typeof room>) =>
  Object.create(room(...edges)) as ReturnType<typeof room>;
const room = (left: number, top: number, right: number, bottom: number) => ({ left, top, right, bottom });

test("the free part of a picture lies above or beside its panels, whatever the window's shape", () => {
  const upright = [measured(10, 600, 380, 740), measured(60, 770, 330, 830)];
  expect(freeRoom(measured(0, 0, 390, 844), upright)).toEqual(room(0, 0, 390, 600));
  const sideways = [measured(10, 250, 260, 374), measured(800, 140, 840, 380)];
  expect(freeRoom(measured(0, 0, 844, 390), sideways)).toEqual(room(260, 0, 800, 390));
  expect(freeRoom(measured(0, 0, 100, 100), [measured(100, 0, 200, 100)])).toEqual(room(0, 0, 100, 100));
});
