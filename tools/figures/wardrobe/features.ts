// What grows on an animal or is painted on it, and what it wears over its eyes.
import { type RampName, rampLetters } from "../kit/ramps";
import { ALL_SIDES, type Piece, PLAIN, rows } from "./piece";

/** The shell of a turtle or a beetle. */
export const shell =
  (ramp: RampName): Piece =>
  (folk) => {
    const plates = `
      ..o....o..
      ..o....o..
      oooooooooo
      ..o....o..
      ..o....o..
      ..o....o..
      oooooooooo
      ..o....o..`;
    folk.round("cape", "shell", ramp, [14, 13, 6], [0, -11, -2], [4, 2, 1], [3, 1]);
    folk.mark("cape", "shell", "back", -5, 0, plates, rampLetters(ramp));
  };

/** A hedgehog's spines. */
export const spines =
  (ramp: RampName): Piece =>
  (folk) => {
    const { head, torso } = folk.size;
    const [width, height, depth] = head;
    const pattern = `
      a..a..a..a..a
      .c..c..c..c..
      .............
      ..a..a..a..a.
      ...c..c..c..c
      .............
      a..a..a..a..a
      .c..c..c..c..
      .............
      ..a..a..a..a.
      ...c..c..c..c`;
    folk.round("head", "spines", ramp, [width + 4, height + 3, depth - 2], [0, 0, -3], [3, 1], [1]);
    folk.round("torso", "spinesLow", ramp, [torso[0] + 4, torso[1], 6], [0, 0, -4], [1], [2]);
    for (const side of ["back", "left", "right"] as const) {
      folk.mark("head", "spines", side, -7, height + 2, pattern, rampLetters(ramp));
    }
    for (const x of [-6, -2, 2, 6]) folk.box("head", "spines", ramp, [2, 2, 3], [x, height + 2, -3]);
  };

/** A tabby's stripes, in the shade of its coat. */
export const tabby =
  (ramp: RampName): Piece =>
  (folk) => {
    const { head, torso } = folk.size;
    const legend = { s: rampLetters(ramp).a };
    const brow = "s..ss..s\ns..ss..s\n...ss...";
    const neck = "ssssssss\n........\nssssssss\n........\n.ssssss.";
    const cheek = "sssss\n.....\nssss.\n.....\nsssss";
    folk.mark("head", "head", "front", -3, head[1], brow, legend);
    folk.mark("head", "head", "back", -4, head[1] - 1, neck, legend);
    folk.mark("head", "head", "left", -head[2] / 2, head[1] - 2, cheek, legend);
    folk.mark("head", "head", "right", 0, head[1] - 2, cheek, legend);
    const band = "s".repeat(torso[0]);
    const gap = ".".repeat(torso[0]);
    for (const side of ["back", "left", "right"] as const) {
      folk.mark(
        "torso",
        "torso",
        side,
        -torso[0] / 2,
        torso[1] - 1,
        [band, gap, gap, band].join("\n"),
        legend,
      );
    }
  };

/** Dark fur round and below the eyes. */
export const mask =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, , depth] = folk.size.head;
    const legend = rampLetters(ramp);
    const cheek = rows(5, "b".repeat(Math.ceil(depth / 2)));
    folk.markBelow("head", "head", "front", -width / 2, 7, rows(5, "b".repeat(width)), legend);
    folk.markBelow("head", "head", "left", 0, 7, cheek, legend);
    folk.markBelow("head", "head", "right", -depth / 2, 7, cheek, legend);
  };

export const blush = (): Piece => (folk) => {
  const width = folk.size.head[0];
  folk.mark("head", "head", "front", 1 - width / 2, 3, `pp${".".repeat(width - 6)}pp`, { p: "heart2" });
};

export const warts = (): Piece => (folk) => {
  const height = folk.size.head[1];
  const legend = { k: "grass1", l: "grass4" } as const;
  const spots = `
    lk.....lk......lk
    kk.....kk......kk
    .................
    ....lk.....lk....
    ....kk.....kk....`;
  folk.mark("head", "head", "front", -10, height - 2, "lk......lk...lk\nkk......kk...kk", legend);
  for (const side of ["back", "left", "right"] as const) {
    folk.mark("head", "head", side, -9, height - 3, spots, legend);
  }
};

/** A frog's swollen throat. */
export const throat =
  (ramp: RampName): Piece =>
  (folk) => {
    folk.round("head", "throat", ramp, [12, 6, 5], [0, -3, folk.size.head[2] / 2], [2, 1], [2, 1]);
  };

export const ribs = (): Piece => (folk) => {
  const [width, height] = folk.size.torso;
  const half = "k".repeat(width / 2 - 2);
  const grid = Array.from({ length: height - 2 }, (_, row) =>
    row % 2 ? ".".repeat(width) : `.${half}..${half}.`,
  ).join("\n");
  for (const side of ALL_SIDES) {
    folk.mark("torso", "torso", side, -width / 2, height - 1, grid, { k: "night0" });
  }
};

/** The teeth of a skull. */
export const teeth = (): Piece => (folk) => {
  const grid = "kkkkkkkkkk\nk.kk.kk.kk\nk.kk.kk.kk";
  folk.mark("head", "head", "front", -5, 4, grid, { k: "night0" });
};

/** A sewn mouth. */
export const stitches = (): Piece => (folk) => {
  const grid = "k.k.k.k.k.k.\nkkkkkkkkkkkk\nk.k.k.k.k.k.";
  folk.mark("head", "head", "front", -6, 5, grid, { k: "wood0" });
};

export const stubble = (): Piece => (folk) => {
  const [width, , depth] = folk.size.head;
  const chin = `
    g............g
    gg.kkkkkkkk.gg
    .gggggggggggg.
    ..gggggggggg..
    ..gggggggggg..`;
  const cheek = "gggggggggg\n.gggggggg.\n..gggggg..";
  folk.mark("head", "head", "front", -width / 2, 5, chin, { g: "stone2", k: "wood0" });
  for (const side of ["left", "right"] as const) {
    folk.mark("head", "head", side, 1 - depth / 2, 4, cheek, { g: "stone2" });
  }
};

export const spectacles = (): Piece => (folk) => {
  const depth = folk.size.head[2];
  const front = "oooo..oooo\no..oooo..o\no..o..o..o\no..o..o..o\noooo..oooo";
  const side = "oooo\no..o\no..o\no..o\noooo";
  const legend = { o: "gold1" } as const;
  folk.mark("head", "head", "front", -5, 7, front, legend, ["open", "angry"]);
  folk.mark("head", "head", "left", depth / 2 - 4, 7, side, legend, ["open", "angry"]);
  folk.mark("head", "head", "right", -depth / 2, 7, side, legend, ["open", "angry"]);
};

export const sunglasses = (): Piece => (folk) => {
  const [width, height, depth] = folk.size.head;
  folk.box("head", "shades", "black", [width - 2, 3, 2], [0, height - 2, depth / 2 - 0.5]);
};

export const goggles = (): Piece => (folk) => {
  const [width, , depth] = folk.size.head;
  folk.box("head", "strap", "black", [width + 0.4, 2, depth + 0.4], [0, 4, 0], PLAIN);
  for (const side of [-1, 1]) {
    folk.round("head", `glass${side}`, "sky", [5, 5, 2], [side * 3, 2, depth / 2 + 0.5], [1], [1]);
  }
};

export const monocle = (): Piece => (folk) => {
  folk.mark("head", "head", "front", 1, 7, ".gg.\ng..g\ng..g\n.gg.\n..g.", { g: "gold2" });
};

export const eyePatch = (): Piece => (folk) => {
  const [width, , depth] = folk.size.head;
  const grid = "..kkkkkkkkkkkk\n.kkkk.........\n.kkkk.........\n.kkkk.........";
  folk.mark("head", "head", "front", -width / 2, 8, grid, { k: "night0" });
  folk.mark("head", "head", "left", depth / 2 - 4, 7, "kkkk\nkkkk\nkkkk", { k: "night0" });
};

/** The middle pair of a beetle's six limbs. */
export const middleArms =
  (ramp: RampName): Piece =>
  (folk) => {
    const half = folk.size.torso[0] / 2;
    for (const far of [-1, 1]) {
      folk.box("torso", `mid${far}`, ramp, [4, 2, 2], [far * (half + 1.5), 1, 1], { far });
    }
  };

/** The wooden cross on which a practice dummy stands. */
export const post = (): Piece => (folk) => {
  folk.box("root", "post", "brown", [4, 10, 4], [0, 0, 0]);
  folk.box("root", "foot", "brown", [14, 2, 4], [0, 0, 0]);
  folk.box("root", "foot", "brown", [4, 2, 14], [0, 0, 0]);
};

export const target = (): Piece => (folk) => {
  const grid = `
    ..rrrr..
    .rwwwwr.
    rwrrrrwr
    rwrwwrwr
    rwrwwrwr
    rwrrrrwr
    .rwwwwr.
    ..rrrr..`;
  const legend = { r: "red2", w: "sea5" } as const;
  for (const side of ["front", "back"] as const) folk.mark("torso", "torso", side, -4, 8, grid, legend);
};
