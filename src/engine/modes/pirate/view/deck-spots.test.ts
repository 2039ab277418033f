import { BoxGeometry, type BufferGeometry, PlaneGeometry } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { expect, test } from "vitest";
import { makeRng } from "../../../core/random";
import { Crew, spread } from "./crew";
import { findDeckSpots } from "./deck-spots";

const DECK = 1;

/** A hull of 4 by 10 with a flat deck, and more shapes on it. */
function ship(...more: BufferGeometry[]): BufferGeometry {
  return mergeGeometries([new BoxGeometry(4, DECK, 10).translate(0, DECK / 2, 0), ...more]);
}

test("a crew stands on open deck: not under a cabin's roof, not on slopes, not in the water", () => {
  const mast = new BoxGeometry(0.1, 8, 0.1).translate(1.9, 4, 0);
  const open = findDeckSpots(ship(mast));
  expect(open.length).toBeGreaterThan(40);
  for (const spot of open) expect(spot.y).toBeCloseTo(DECK);

  const roofed = findDeckSpots(ship(mast, new BoxGeometry(4, 0.2, 5).translate(0, 3, -2.5)));
  expect(roofed.length).toBeGreaterThan(10);
  for (const spot of roofed) expect(spot.z).toBeGreaterThan(0);

  const slope = new PlaneGeometry(4, 10).rotateX(-Math.PI / 2).rotateZ(1);
  expect(findDeckSpots(slope)).toEqual([]);
  expect(findDeckSpots(mergeGeometries([new PlaneGeometry(4, 10).rotateX(-Math.PI / 2), mast]))).toEqual([]);
});

test("walkers start far apart, are no more than the deck has room for, and stay on its places", () => {
  const row = [0, 1, 2, 3, 10].map((z) => ({ x: 0, y: DECK, z }));
  const places = spread(row, 2, makeRng(3)).map((spot) => spot.z);
  expect(places).toContain(10);

  const crew = new Crew(row, 7, 0.9, makeRng(4));
  expect(crew.walkers.map((walker) => walker.model)).toEqual([
    "pirate_captain",
    "pirate_officer",
    "pirate_crew",
    "pirate_captain",
    "pirate_crew",
  ]);
  const starts = crew.walkers.map((walker) => walker.z);
  for (let frame = 0; frame < 1200; frame++) crew.animate(1 / 60, 0);
  for (const { x, y, z } of crew.walkers) {
    expect([x, y]).toEqual([0, DECK]);
    expect(z).toBeGreaterThanOrEqual(0);
    expect(z).toBeLessThanOrEqual(10);
  }
  expect(crew.walkers.map((walker) => walker.z)).not.toEqual(starts);
});
