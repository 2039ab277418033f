// Where guests of the bowling hall sit: a sofa at a table with a cheese, beside a bench with shoes to borrow. All of it
// stands on the carpet on the side of the balls, so far away that it doesn't hide the lane that is played on.
import { Box3, CylinderGeometry, PlaneGeometry, Vector3 } from "three";
import type { Court } from "../court";

const CREAM = "#fff0d8";
const RED = "#d8443a";
const SOFA = { length: 3, seat: 0.4, back: 0.9, cloth: "#2fa394", trim: "#1f6f78" };
/** The places of table and plant are counted from the middle of the sofa. */
const TABLE = { z: 1.15, length: 2, width: 1.1, height: 0.72 };
/** `cut` is the angle of the piece that is missing. */
const CHEESE = { radius: 0.4, height: 0.28, rind: "#f0a828", inside: "#ffe07a", cut: 1.1 };
const MUGS = ["#5ad0c0", "#ff8a5a"];
const BENCH = { x: -3.4, z: 5.9, length: 2.8, height: 0.4 };
const SHOES = ["#e8503c", "#3fa0e0", "#f0b030", "#40b070"];
const PLANT = { x: 2.85, z: 1 };

/** Those spectators of the level who are on this side of the lanes get the sofa to sit on. */
export function addLounge(court: Court, spectators: readonly Vector3[]): void {
  const guests = spectators.filter(({ z }) => z > 0);
  if (guests.length > 0) {
    const { x, z } = new Box3().setFromPoints(guests).getCenter(new Vector3());
    addSofa(court, x, z);
    addTable(court, x, z + TABLE.z);
    addPlant(court, x + PLANT.x, z + PLANT.z);
  }
  addBench(court);
}

function addSofa(court: Court, x: number, z: number): void {
  const { length, seat, back, cloth, trim } = SOFA;
  court.box(x, seat / 2 - 0.06, z, [length, seat - 0.12, 0.8], trim);
  court.box(x, seat - 0.06, z, [length, 0.12, 0.84], cloth);
  court.box(x, back / 2, z - 0.5, [length, back, 0.2], cloth);
  court.box(x, back + 0.03, z - 0.5, [length + 0.06, 0.06, 0.26], CREAM);
  for (const end of [-1, 1]) court.box(x + (end * length) / 2, 0.31, z, [0.2, 0.62, 0.9], trim);
}

function addTable(court: Court, x: number, z: number): void {
  const { length, width, height } = TABLE;
  court.box(x, 0.04, z, [0.9, 0.08, 0.6], "#2c2752");
  court.box(x, height / 2, z, [0.2, height, 0.2], "#2c2752");
  court.box(x, height - 0.08, z, [length, 0.1, width], RED);
  court.box(x, height, z, [length + 0.08, 0.06, width + 0.08], CREAM);
  addCheese(court, x - 0.1, height + 0.03, z);
  MUGS.forEach((colour, i) => {
    const mug = new CylinderGeometry(0.11, 0.09, 0.24, 8);
    court.solid(mug.translate(x + (i === 0 ? -0.75 : 0.68), height + 0.15, z + 0.15), colour);
  });
}

/** A round cheese from which somebody has already cut a piece. */
function addCheese(court: Court, x: number, y: number, z: number): void {
  const { radius, height, rind, inside, cut } = CHEESE;
  // The missing piece is at the side from which the camera looks.
  const from = -0.4;
  const wheel = new CylinderGeometry(radius, radius, height, 14, 1, false, from, 2 * Math.PI - cut);
  court.solid(wheel.translate(x, y + height / 2, z), rind);
  // Both cut faces look into the gap, so one of them is turned round.
  for (const [angle, turn] of [
    [from, 0],
    [from - cut, Math.PI],
  ]) {
    const face = new PlaneGeometry(radius, height).translate(turn === 0 ? radius / 2 : -radius / 2, 0, 0);
    face.rotateY(angle - Math.PI / 2 + turn);
    court.solid(face.translate(x, y + height / 2, z), inside);
  }
}

function addBench(court: Court): void {
  const { x, z, length, height } = BENCH;
  for (const end of [-1, 1]) court.box(x + end * 1.1, height / 2, z, [0.2, height, 0.5], RED);
  court.box(x, height, z, [length, 0.1, 0.64], CREAM);
  SHOES.forEach((colour, i) => {
    for (const foot of [-0.1, 0.1]) {
      const at = x + (i - 1.5) * 0.64 + foot;
      court.box(at, height + 0.08, z, [0.15, 0.06, 0.42], "#ffffff");
      court.box(at, height + 0.16, z + 0.02, [0.14, 0.1, 0.34], colour);
      court.box(at, height + 0.24, z - 0.09, [0.14, 0.12, 0.16], colour);
    }
  });
}

function addPlant(court: Court, x: number, z: number): void {
  court.solid(new CylinderGeometry(0.3, 0.22, 0.44, 10).translate(x, 0.22, z), RED);
  court.solid(new CylinderGeometry(0.35, 0.35, 0.1, 10).translate(x, 0.47, z), CREAM);
  court.box(x, 0.76, z, [0.7, 0.48, 0.7], "#2f8042");
  court.box(x, 1.1, z, [0.52, 0.36, 0.52], "#439a48");
  court.box(x, 1.36, z, [0.32, 0.24, 0.32], "#72c750");
}
