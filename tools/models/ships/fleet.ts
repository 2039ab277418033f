// The plans of all ships and boats. The bow points toward -z; y 0 is the water.
import { point } from "../kit/modeller";
import { pole, sheet, steps } from "../kit/solids";
import { skullAndBones, star } from "./emblems";
import { barrel, bench, crowsNest, hatch, oar, swivelGun, wheel } from "./fittings";
import type { ShipPlan } from "./ship";

/** The player's ship: white, blue and gold, with one large sail and a star on it. */
const shipLight: ShipPlan = {
  seed: 3,
  stations: [
    [2.8, 0.74, 1.02, 1.0, 1.46],
    [2.1, 1.02, 1.28, 1.2, 1.16],
    [1.1, 1.18, 1.38, 1.3, 0.94],
    [0, 1.2, 1.4, 1.33, 0.88],
    [-1, 1.04, 1.32, 1.31, 0.96],
    [-1.8, 0.66, 1.04, 1.14, 1.2],
    [-2.45, 0.2, 0.52, 0.74, 1.54],
    [-2.85, 0, 0.03, 0.06, 1.86],
  ],
  rake: { bow: 0.22, stern: 0.16 },
  lengths: 11,
  skin: {
    wet: { paint: "coat0", upTo: 0.15 },
    planks: ["wood3", "wood4", "wood3"],
    belt: { out: 0.07, side: "coat1", top: "coat2", bulwark: "sail2" },
    inside: "wood3",
    thickness: 0.1,
  },
  rail: { height: 0.1, out: 0.08, inside: 0.16, paints: ["sail1", "sea5"] },
  floor: { planks: 8, paints: ["wood4", "wood3"] },
  decks: [
    {
      from: 2.76,
      to: 1.45,
      height: 1,
      raised: { by: 0.18, side: "coat1", rail: ["gold1", "gold2"] },
      step: ["coat1", "sail2"],
    },
    { from: 1.45, to: -1.75, height: 0.46, step: ["coat1", "sail2"] },
    { from: -1.75, to: -2.2, height: 0.84 },
  ],
  prow: { paint: "wood3", ridgeFrom: -1.8 },
  stern: {
    bands: [
      [0.22, "coat0"],
      [0.5, "wood3"],
      [0.8, "wood4"],
      [1.22, "sail2"],
      [1.66, "coat1"],
    ],
    inside: "wood3",
    bar: ["gold1", "gold2"],
    windows: { rows: [[0.84, 0.52]], frame: "gold1", pane: "gold3" },
    lamps: { at: [-0.9, 0.9], glow: "gold3", frame: "gold1" },
  },
  stem: { size: 0.5, paints: ["wood2", "gold2"] },
  masts: [{ z: -0.1, height: 4.4, radius: 0.135, paints: ["coat0", "coat1"] }],
  sails: [
    {
      z: -0.24,
      foot: 1.45,
      head: 4,
      halfFoot: 1.4,
      halfHead: 1.26,
      belly: 1.05,
      columns: 6,
      // The 5 is the last of the six columns, so it has to change together with `columns`.
      paint: (column) => (column === 0 || column === 5 ? "sail1" : "sail2"),
      edge: "sail1",
      emblems: [
        { shape: star("coat1"), at: 0.66, size: 0.56, side: "bow" },
        { shape: star("coat1"), at: 0.2, size: 0.4, side: "stern" },
      ],
      yard: ["wood3", "gold2"],
    },
  ],
  flag: {
    z: -0.1,
    length: 1.35,
    height: 0.42,
    paints: ["coat1", "coat2"],
    staff: { from: 4.6, to: 5.4, paint: "wood2" },
  },
  guns: { at: [0.95, 0.1, -0.75], height: 0.68, port: "wood0" },
  gear: [
    { z: 0.78, build: (m) => hatch(m, "wood2", "wood3") },
    { x: -0.98, z: -0.95, build: (m) => barrel(m, 0.17) },
    { x: -0.72, z: -1.3, build: (m) => barrel(m, 0.17) },
    { x: 0.92, z: -1.15, build: (m) => barrel(m, 0.17) },
    { z: 1.72, build: wheel },
  ],
  extras: (m) => {
    // The nest shares the mast's z of -0.1 and has to move with it. It reaches from 4.3 up to
    // 4.66.
    m.at({ y: 4.3, z: -0.1 }, () => crowsNest(m, "coat1", "gold2"));
    // The hull's last station is at z -2.85, but the rake carries the bow at rail height to -2.85
    // - 1.86 * 0.22, about -3.26. The spar therefore sticks out a little more than half a metre
    // beyond it.
    pole(m, [point(0, 1.6, -2.5), point(0, 2.2, -3.8)], [0.13, 0.07], "wood3", { ends: "gold2" });
    // The tack belongs to the spar: at z -3.6 the middle of the spar is about 2.11 high, so 2.2
    // lies just on top of it. Whoever moves the spar has to move the tack, too.
    const [tack, head, clew] = [point(0.1, 2.2, -3.6), point(0.1, 3, -1.95), point(0.22, 1.85, -2)];
    // A triangular sail as a surface: v runs from the tack to the rear edge, u from the foot at -1
    // to the upper edge at 1. At v 0 all values of u fall on the tack, and at v 1 they run from
    // clew to head.
    const jib = (u: number, v: number) => {
      const across = (u + 1) / 2;
      // `lerp` changes the point that it is called on, so `tack` is cloned both times. Otherwise
      // the first call would move the corner for all later ones.
      const at = tack.clone().lerp(clew, v).lerp(tack.clone().lerp(head, v), across);
      // Wind pushes the sail toward +x. The sine keeps the foot and the upper edge straight, and
      // the factor v keeps the tack in place. Halfway up the rear edge the push is 0.42 * 1 *
      // 0.55, about 0.23.
      at.x += 0.42 * Math.sin(Math.PI * across) * v * (1.15 - v * 0.6);
      return at;
    };
    m.shaded(0.35, () => sheet(m, jib, steps(-1, 1, 3), steps(0, 1, 3), 0.06, () => "sail2", "sail1"));
    // One stay on each side, from near the rail up to y 4, the height of the sail's head. At x 1.2
    // it ends just within the sail's half width of 1.26 there.
    for (const side of [1, -1])
      pole(m, [point(side * 1.28, 1, 0.75), point(side * 1.2, 4, -0.2)], 0.03, "sail0");
  },
};

/** The enemy's ship: a black hull with red edges round a light deck, red sails, and a black one with a skull. */
const shipDark: ShipPlan = {
  seed: 11,
  stations: [
    [2.75, 0.82, 1.04, 0.9, 2.05],
    [2, 1.05, 1.28, 1.1, 1.66],
    [1.1, 1.18, 1.38, 1.24, 1.2],
    [0, 1.2, 1.42, 1.32, 1.06],
    [-1, 1.06, 1.36, 1.3, 1.14],
    [-1.8, 0.72, 1.08, 1.14, 1.4],
    [-2.45, 0.24, 0.56, 0.76, 1.74],
    [-2.8, 0, 0.03, 0.06, 2.08],
  ],
  rake: { bow: 0.2, stern: 0.2 },
  lengths: 11,
  skin: {
    wet: { paint: "night0", upTo: 0.12 },
    planks: ["night0", "night1", "night0"],
    belt: { out: 0.08, side: "red2", top: "red3", bulwark: "night0" },
    inside: "wood3",
    thickness: 0.1,
  },
  rail: { height: 0.11, out: 0.09, inside: 0.17, paints: ["red1", "red2"] },
  floor: { planks: 8, paints: ["wood4", "wood3"] },
  decks: [
    {
      from: 2.72,
      to: 2.1,
      height: 1.86,
      raised: { by: 0.2, side: "red1", rail: ["gold1", "gold2"] },
      step: ["wood1", "red1"],
    },
    {
      from: 2.1,
      to: 1.25,
      height: 1.24,
      raised: { by: 0.22, side: "red1", rail: ["red1", "red2"] },
      step: ["wood1", "red1"],
    },
    { from: 1.25, to: -1.7, height: 0.56, step: ["wood1"] },
    { from: -1.7, to: -2.15, height: 1 },
  ],
  prow: { paint: "wood2", ridgeFrom: -1.75 },
  stern: {
    bands: [
      [0.25, "night0"],
      [0.7, "night1"],
      [1.2, "night0"],
      [1.72, "night1"],
      [2.26, "red2"],
    ],
    inside: "wood3",
    bar: ["gold1", "gold2"],
    windows: {
      rows: [
        [0.74, 0.54],
        [1.26, 0.5],
      ],
      frame: "gold1",
      pane: "gold3",
    },
    lamps: { at: [-0.78, 0, 0.78], glow: "gold3", frame: "gold1" },
  },
  stem: { size: 0.54, paints: ["wood1", "gold1"] },
  masts: [
    { z: 0.45, height: 5.3, radius: 0.14, paints: ["wood1", "wood2"] },
    { z: -1.6, height: 3.5, radius: 0.12, paints: ["wood1", "wood2"] },
  ],
  sails: [
    {
      z: 0.31,
      foot: 1.75,
      head: 3.85,
      halfFoot: 1.4,
      halfHead: 1.25,
      belly: 1,
      columns: 6,
      // The same paint as the hollows of the skull, so that eyes and nose look like holes through
      // which the sail shows. A change here needs the same change in both emblems.
      paint: () => "night0",
      edge: "red2",
      emblems: [
        { shape: skullAndBones("sail2", "night0"), at: 0.68, size: 0.88, side: "bow" },
        { shape: skullAndBones("sail2", "night0"), at: 0.3, size: 0.8, side: "stern" },
      ],
      yard: ["wood2", "red2"],
    },
    {
      z: 0.33,
      foot: 4,
      head: 4.85,
      halfFoot: 1.08,
      halfHead: 0.78,
      belly: 0.6,
      columns: 4,
      // This sail continues the one below on the same mast: its foot at 4 leaves a gap of 0.15
      // over the other's head at 3.85, and its half width goes on shrinking, from 1.08 to 0.78.
      paint: () => "red2",
      edge: "red1",
      yard: ["wood2", "red2"],
    },
    {
      z: -1.72,
      foot: 1.72,
      head: 2.82,
      halfFoot: 1.12,
      halfHead: 0.98,
      belly: 0.7,
      columns: 4,
      // The sail of the forward mast. Its z is that of the mast, -1.6, less the mast's radius of
      // 0.12, so that it hangs on the bow side; the two have to move together. Its head at 2.82
      // stays about a metre below that of the black sail, which shows above it from ahead.
      paint: () => "red2",
      edge: "red1",
      yard: ["wood2", "red2"],
    },
  ],
  flag: {
    z: 0.45,
    length: 1.4,
    height: 0.44,
    paints: ["red2", "red1"],
    staff: { from: 5.2, to: 5.8, paint: "wood1" },
  },
  guns: { at: [0.9, 0.25, -0.4, -1.05], height: 0.82, port: "red0" },
  gear: [{ z: -0.45, build: (m) => hatch(m, "wood1", "wood1") }],
  extras: (m) => {
    pole(m, [point(0, 1.85, -2.5), point(0, 2.5, -3.75)], [0.14, 0.05], "wood2", { ends: "gold1" });
    // Unlike the stays of the light ship, these lean inwards: they end 0.08 from the middle at z
    // 0.45, where the main mast stands, level with the head of the black sail.
    for (const side of [1, -1]) {
      pole(m, [point(side * 1.24, 1.25, 1), point(side * 0.08, 3.85, 0.45)], 0.03, "sail0");
    }
  },
};

/** The floors of boats are above the waves and the foam, which would show inside otherwise. */
const boatSmall: ShipPlan = {
  seed: 5,
  stations: [
    [1.42, 0.28, 0.43, 0.46, 0.86],
    [0.8, 0.42, 0.55, 0.58, 0.74],
    [0, 0.46, 0.6, 0.62, 0.7],
    [-0.7, 0.34, 0.51, 0.56, 0.76],
    [-1.2, 0.1, 0.26, 0.34, 0.92],
    [-1.46, 0, 0.02, 0.05, 1.08],
  ],
  rake: { bow: 0.16, stern: 0.1 },
  lengths: 7,
  skin: { planks: ["wood1", "wood2", "red2"], inside: "wood2", thickness: 0.07 },
  rail: { height: 0.07, out: 0.06, inside: 0.11, paints: ["sail1", "sail2"] },
  floor: { planks: 5, paints: ["wood4", "wood3"] },
  decks: [{ from: 1.36, to: -1.15, height: 0.42 }],
  prow: { paint: "wood3", ridgeFrom: -0.4 },
  stern: {
    bands: [
      [0.38, "wood1"],
      [0.92, "red2"],
    ],
    inside: "wood3",
    bar: ["sail1", "sail2"],
  },
  stem: { size: 0.22, paints: ["wood1", "sail1"] },
  flag: {
    z: 1.3,
    length: 0.8,
    height: 0.5,
    paints: ["red2", "red3"],
    taper: 0.2,
    staff: { from: 0.78, to: 1.78, paint: "wood1" },
  },
  extras: (m, hull) => {
    for (const z of [0.72, -0.62]) {
      // `halfWidth` measures to the outer skin, so each end of a bench stops 0.05 short of it,
      // less than the skin's thickness of 0.07. At z 0.72 the half width is about 0.58, which
      // gives a bench of about 1.06. The height 0.56 lies within the bench, which starts at 0.55.
      const width = hull.halfWidth(z, 0.56) * 2 - 0.1;
      m.at({ y: 0.55, z }, () => bench(m, width));
    }
    for (const side of [1, -1]) oar(m, side);
    // The post stands on the deck, so y repeats the deck's height of 0.42. The barrel is then
    // mounted at 0.42 + 0.56 = 0.98, above the rail, which is about 0.76 high here before its
    // handrail.
    m.at({ y: 0.42, z: -0.68 }, () => swivelGun(m, 0.56));
  },
};

/**
 * As in the other plans, the stations have to run from stern to bow with falling z: `Hull` takes
 * the first as its stern and the last as its bow, and its curves search them in that order. The
 * decks share the edge at z 0.95, where the floor drops from 0.7 to 0.46; change both numbers
 * together, or the floors gap or overlap.
 */
const boatLarge: ShipPlan = {
  seed: 6,
  stations: [
    [1.68, 0.36, 0.54, 0.56, 1.08],
    [1, 0.52, 0.67, 0.69, 0.86],
    [0.1, 0.57, 0.72, 0.74, 0.76],
    [-0.8, 0.43, 0.62, 0.67, 0.86],
    [-1.4, 0.14, 0.32, 0.41, 1.08],
    [-1.76, 0, 0.02, 0.06, 1.34],
  ],
  rake: { bow: 0.16, stern: 0.12 },
  lengths: 6,
  skin: { planks: ["wood1", "wood2", "wood3"], inside: "wood2", thickness: 0.08 },
  rail: { height: 0.08, out: 0.06, inside: 0.12, paints: ["red1", "red2"] },
  floor: { planks: 5, paints: ["wood4", "wood3"] },
  decks: [
    { from: 1.64, to: 0.95, height: 0.7, step: ["red1"] },
    { from: 0.95, to: -1.45, height: 0.46 },
  ],
  prow: { paint: "wood3", ridgeFrom: -0.7 },
  stern: {
    bands: [
      [0.4, "wood1"],
      [0.74, "wood2"],
      [1.16, "red1"],
    ],
    inside: "wood2",
    bar: ["red1", "red2"],
  },
  stem: { size: 0.28, paints: ["wood1", "gold1"] },
  masts: [{ z: -0.2, height: 2.7, radius: 0.07, paints: ["wood1", "wood2"] }],
  sails: [
    {
      z: -0.27,
      foot: 1.05,
      head: 2.3,
      halfFoot: 0.74,
      halfHead: 0.66,
      belly: 0.62,
      columns: 5,
      // Columns 0, 2 and 4 are red. Since the number of columns is odd, both outer stripes match;
      // with an even number they would differ.
      paint: (column) => (column % 2 ? "sail2" : "red2"),
      edge: "red1",
      thickness: 0.05,
      yard: ["wood1", "gold1"],
    },
  ],
  flag: {
    z: -0.2,
    length: 0.7,
    height: 0.26,
    paints: ["red2", "red1"],
    panels: 3,
    staff: { from: 2.5, to: 2.85, paint: "wood1" },
  },
  extras: (m) => {
    // As on the small boat, y is the height of the deck under the post, here that of the lower
    // deck. The barrel is mounted at 0.46 + 0.64 = 1.1.
    m.at({ y: 0.46, z: -0.95 }, () => swivelGun(m, 0.64));
  },
};

/**
 * The keys are the names of the constants, so renaming a plan also renames its key.
 */
export const FLEET = { shipLight, shipDark, boatSmall, boatLarge };
