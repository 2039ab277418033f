import { PerspectiveCamera } from "three";
import { expect, test } from "vitest";
import { ScreenPlaces } from "./screen-places";

test("places follow at once when the picture gets a new size", () => {
  const canvas = {
    width: 390,
    height: 844,
    getBoundingClientRect: () => ({ left: 0, top: 0, width: canvas.width, height: canvas.height }),
  };
  const overlay = { style: { getPropertyValue: () => "" } };
  const places = new ScreenPlaces(
    canvas as unknown as HTMLCanvasElement,
    overlay as unknown as HTMLElement,
    () => new PerspectiveCamera(),
  );
  const middle = () => {
    places.update(0.02);
    return places.find(0, 0, -5, { x: 0, y: 0 });
  };
  expect(middle()).toEqual({ x: 195, y: 422 });
  canvas.width = 844;
  canvas.height = 390;
  expect(middle()).toEqual({ x: 422, y: 195 });
});
