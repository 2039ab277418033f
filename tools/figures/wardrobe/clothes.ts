// What is worn on the body, and carried on the back.
import type { Row } from "../kit/figure";
import { type RampName, rampLetters } from "../kit/ramps";
import { ALL_SIDES, type Piece, PLAIN, rows } from "./piece";

export const belt =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, , depth] = folk.size.torso;
    folk.box("torso", "belt", ramp, [width + 0.4, 1, depth + 0.4], [0, 1, 0], PLAIN);
  };

export const shorts =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, , depth] = folk.size.torso;
    folk.box("torso", "shorts", ramp, [width + 0.4, 3, depth + 0.4], [0, -0.5, 0]);
  };

export const skirt =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, , depth] = folk.size.torso;
    const wider = [5, 4, 2, 1].map((more): Row => [width + more, depth + more]);
    folk.stack("torso", "skirt", ramp, wider, [0, -2, 0]);
  };

export const scarf =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.torso;
    folk.box("torso", "scarf", ramp, [width + 2, 2, depth + 3], [0, height - 2, 0]);
    folk.box("cape", "scarfEnd", ramp, [3, 6, 2], [-2, -7, -1]);
  };

export const collar =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.torso;
    folk.box("torso", "collar", ramp, [width + 3, 2, depth + 3], [0, height - 2, 0]);
  };

export const shawl =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.torso;
    const wider = [3, 3, 2, 0].map((more): Row => [width + more, depth + more]);
    folk.stack("torso", "shawl", ramp, wider, [0, height - 5, 0]);
  };

/** A cape. `long` is its length as a share of the way to the ground. */
export const cape =
  (ramp: RampName, long = 1): Piece =>
  (folk) => {
    const [width, height] = folk.size.torso;
    const length = Math.round((height + folk.size.leg - 2) * long);
    const flared = Array.from(
      { length },
      (_, row): Row => [width + 3 + Math.round((1 - row / length) * 4), 2],
    );
    folk.stack("cape", "cape", ramp, flared, [0, -length, -1.5]);
  };

export const epaulets =
  (ramp: RampName): Piece =>
  (folk) => {
    for (const side of ["L", "R"]) {
      folk.box(`arm${side}`, `epaulet${side}`, ramp, [folk.size.armWidth + 3, 3, 8], [0, -1, 0]);
    }
  };

/** An apron, or the light belly of an animal without clothes. */
export const apron =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height] = folk.size.torso;
    const grid = rows(height - 2, `c${"b".repeat(width - 4)}a`);
    folk.mark("torso", "torso", "front", -(width - 2) / 2, height - 2, grid, rampLetters(ramp));
  };

export const stripes =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height] = folk.size.torso;
    for (const side of ALL_SIDES) {
      for (let y = height - 1; y > 1; y -= 3) {
        folk.mark("torso", "torso", side, -width / 2, y, "b".repeat(width), rampLetters(ramp));
      }
    }
  };

/** A sash from one shoulder to the other hip. */
export const sash =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height] = folk.size.torso;
    const slanted = Array.from(
      { length: height },
      (_, row) => `${".".repeat(Math.round((row * (width - 3)) / height))}bba`,
    );
    folk.mark("torso", "torso", "front", -width / 2, height, slanted.join("\n"), rampLetters(ramp));
  };

/** A priest's scarf down the front. */
export const stole =
  (ramp: RampName): Piece =>
  (folk) => {
    const height = folk.size.torso[1];
    folk.mark("torso", "torso", "front", -4, height - 2, rows(height, "cb....ba"), rampLetters(ramp));
  };

export const braces =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height] = folk.size.torso;
    for (const side of ["front", "back"] as const) {
      for (const x of [3 - width / 2, width / 2 - 5]) {
        folk.mark("torso", "torso", side, x, height, rows(height, "bb"), rampLetters(ramp));
      }
    }
  };

export const dungarees =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height] = folk.size.torso;
    const straps = `bb${".".repeat(width - 8)}bb`;
    const cloth = "b".repeat(width - 4);
    for (const [side, bare] of [
      ["front", 4],
      ["back", 6],
    ] as const) {
      const grid = `${rows(bare, straps)}\n${rows(height - bare, cloth)}`;
      folk.mark("torso", "torso", side, 2 - width / 2, height, grid, rampLetters(ramp));
    }
  };

/** A waistcoat with gold buttons. */
export const waistcoat =
  (ramp: RampName): Piece =>
  (folk) => {
    const grid = `
      cbbbbbbbbbbbba
      cbbbbbbbbbbbba
      .cbbbbbbbbbba.
      .cbbbbbbbbbba.
      ..cbbbbbbbba..
      ..cbbbbbbbba..
      ...cbbbbbba...
      ...cbbbbbba...
      ....cbbbba....
      ....cbbbba....
      .....cbba.....
      .....cbba.....`;
    folk.mark("torso", "torso", "front", -7, folk.size.torso[1] - 1, grid, rampLetters(ramp));
    for (const y of [6, 3]) folk.mark("torso", "torso", "front", 4, y, "gg\ngg", { g: "gold2" });
  };

export const stars = (): Piece => (folk) => {
  const grid = `
    ..g.......
    .......g..
    ..........
    .g........
    .....g....`;
  for (const side of ALL_SIDES) folk.mark("torso", "torso", side, -5, 7, grid, { g: "gold2" });
};

/** The bell on the clothes of the town's guard. */
export const bellSign = (): Piece => (folk) => {
  const grid = `
    ..gg..
    .gggg.
    .gggg.
    gggggg
    ..oo..`;
  const legend = { g: "gold1", o: "gold0" } as const;
  for (const side of ["front", "back"] as const) folk.mark("torso", "torso", side, -3, 7, grid, legend);
};

export const chain = (): Piece => (folk) => {
  const grid = `
    g......g
    .g....g.
    ..gggg..
    ...gg...`;
  folk.mark("torso", "torso", "front", -4, folk.size.torso[1] - 1, grid, { g: "gold2" });
};

/** Medals at the side, and buttons down the middle. */
export const medals = (): Piece => (folk) => {
  const height = folk.size.torso[1];
  const grid = `
    rrbbgg
    rrbbgg
    gggggg
    .g.g.g`;
  const buttons = Array.from({ length: height - 4 }, (_, row) => (row % 3 ? ".." : "gg")).join("\n");
  const legend = { r: "sea5", b: "coat2", g: "gold2" } as const;
  folk.mark("torso", "torso", "front", 2, height - 4, grid, legend);
  folk.mark("torso", "torso", "front", -1, height - 2, buttons, legend);
};

/** Patches of mended cloth. */
export const patches = (): Piece => (folk) => {
  const large = "oooooo\nobbbbo\nobbbbo\nobbbbo\noooooo";
  folk.mark("torso", "torso", "front", -7, 12, large, rampLetters("gem"));
  folk.mark("torso", "torso", "front", 2, 6, "ooooo\nobbbo\nobbbo\nooooo", rampLetters("gold"));
  folk.mark("torso", "torso", "back", -4, 12, large, rampLetters("blue"));
};

/** Straw that sticks out of sleeves and collar. */
export const straw = (): Piece => (folk) => {
  const { arm, armWidth, torso } = folk.size;
  const [width, height, depth] = torso;
  for (const side of ["L", "R"]) {
    folk.box(`arm${side}`, `straw${side}`, "gold", [armWidth + 2, 3, 6], [0, 2 - arm, 0]);
  }
  folk.box("torso", "strawNeck", "gold", [width - 2, 2, depth + 1], [0, height - 1, 0]);
};

/** A belt with a bell on it. */
export const bellBelt = (): Piece => (folk) => {
  const [width, , depth] = folk.size.torso;
  const bell: Row[] = [
    [7, 7],
    [6, 6],
    [5, 5],
    [3, 3],
  ];
  folk.box("torso", "belt", "brown", [width + 0.4, 2, depth + 0.4], [0, 1, 0], PLAIN);
  folk.stack("torso", "bell", "iron", bell, [-width / 2, -4, 3]);
};

export const backpack =
  (ramp: RampName): Piece =>
  (folk) => {
    folk.round("cape", "pack", ramp, [9, 9, 5], [0, -9, -2.5], [1], [1]);
    folk.box("cape", "flap", ramp, [9.4, 3, 5.4], [0, -4, -2.5]);
  };

export const quiver =
  (ramp: RampName): Piece =>
  (folk) => {
    folk.box("cape", "quiver", ramp, [4, 8, 3], [2, -8, -1.5]);
    folk.box("cape", "arrows", "white", [3, 3, 2], [2, 0, -1.5]);
  };
