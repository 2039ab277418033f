// What is worn on the head.
import type { Row } from "../kit/figure";
import type { RampName } from "../kit/ramps";
import { PAINTED, type Piece, PLAIN } from "./piece";

export const cap =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    folk.round("head", "hat", ramp, [width, 5, depth], [0, height - 2, -0.5], [3, 1], [0]);
    folk.box("head", "peak", ramp, [width - 4, 1, 4], [0, height - 2, depth / 2 + 1.5], { soft: true });
  };

export const flatCap =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    folk.round("head", "hat", ramp, [width - 3, 4, depth], [0, height - 2, 0], [2, 0], [0]);
    folk.box("head", "peak", ramp, [width - 5, 2, 4], [0, height - 2, depth / 2 + 1]);
  };

export const visor =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    folk.box("head", "headband", ramp, [width + 0.4, 2, depth + 0.4], [0, height - 3, 0], PLAIN);
    folk.box("head", "peak", ramp, [width - 2, 1, 4], [0, height - 3, depth / 2 + 2]);
  };

export const headband =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    folk.box("head", "headband", ramp, [width + 0.4, 2, depth + 0.4], [0, height - 3, 0], PLAIN);
    folk.box("head", "knot", ramp, [2, 4, 3], [2, height - 5, -depth / 2 - 1.5]);
  };

export const helmet =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    folk.round("head", "hat", ramp, [width + 1, 5, depth + 1], [0, height - 4, -0.5], [3, 1], [0]);
  };

/** A helmet with a brim. */
export const kettle =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    folk.round("head", "hat", ramp, [width - 2, 4, depth - 1], [0, height - 2, 0], [2, 1], [0]);
    folk.box("head", "brim", ramp, [width + 5, 1, depth + 5], [0, height - 3, 0]);
  };

/** A cooking pot that is used as a helmet. */
export const pot = (): Piece => (folk) => {
  const [width, height, depth] = folk.size.head;
  folk.round("head", "hat", "iron", [width - 2, 6, depth], [0, height - 2, 0], [1], [0]);
  folk.box("head", "handle", "iron", [2, 2, 6], [0, height, -depth / 2 - 2]);
};

export const hood =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    folk.round("head", "hat", ramp, [width + 1, height + 1, depth - 2], [0, 0, -1.5], [2, 1], [0]);
    folk.box("head", "hat", ramp, [width + 1, 2, depth + 1], [0, height - 2, 0]);
  };

/** A wizard's pointed hat. */
export const pointed =
  (ramp: RampName, band: RampName = "gold"): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    const cone: Row[] = [
      [width - 2, depth - 1],
      [width - 2, depth - 1],
      [width - 3, depth - 2],
      [width - 4, depth - 3],
      [8, 7],
      [7, 6],
      [6, 5],
      [5, 4, 0, -1],
      [4, 3, 0, -2],
      [3, 3, 0, -3],
      [2, 3, 0, -4],
    ];
    folk.box("head", "brim", ramp, [width + 5, 1, depth + 5], [0, height - 3, 0]);
    folk.stack("head", "hat", ramp, cone, [0, height - 2, 0]);
    folk.box("head", "hatband", band, [width - 1.6, 1, depth - 0.6], [0, height - 2, 0], PLAIN);
  };

export const wideHat =
  (ramp: RampName, band: RampName = "red"): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    folk.box("head", "brim", ramp, [width + 7, 1, depth + 7], [0, height - 3, 0]);
    folk.round("head", "hat", ramp, [width - 3, 5, depth - 2], [0, height - 2, 0], [1], [0]);
    folk.box("head", "hatband", band, [width - 2.6, 1, depth - 1.6], [0, height - 2, 0], PLAIN);
  };

/** A straw hat. On a frog it is behind the eyes. */
export const strawHat = (): Piece => (folk) => {
  const y = folk.size.head[1];
  folk.box("head", "brim", "sand", [16, 1, 13], [0, y + 5, -3]);
  folk.round("head", "hat", "sand", [9, 4, 8], [0, y + 6, -3], [1], [0]);
  folk.box("head", "hatband", "green", [9.4, 1, 8.4], [0, y + 6, -3], PLAIN);
};

/** An archer's hat with a feather at its side. */
export const featherHat =
  (ramp: RampName, plume: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    const rows: Row[] = [
      [width + 1, depth + 3],
      [width - 1, depth],
      [width - 2, depth - 1],
      [width - 4, depth - 2],
      [width - 7, depth - 4, 0, -1],
    ];
    folk.stack("head", "hat", ramp, rows, [0, height - 2, 0]);
    folk.box("head", "feather", plume, [2, 3, 2], [width / 2 - 1, height, -1]);
    folk.box("head", "feather", plume, [2, 5, 3], [width / 2, height + 3, -2]);
    folk.box("head", "feather", plume, [2, 2, 3], [width / 2 + 1, height + 7, -4]);
  };

export const crown =
  (ramp: RampName, gem: RampName, width: number): Piece =>
  (folk) => {
    const [, height, depth] = folk.size.head;
    const ring: Row[] = [
      [width - 3, depth - 2],
      [width - 3, depth - 2],
      [width - 1, depth],
    ];
    folk.stack("head", "hat", ramp, ring, [0, height - 1, 0]);
    folk.box("head", "gem", gem, [2, 2, depth], [0, height - 1, 0], PAINTED);
    for (const side of [-1, 1]) {
      folk.box("head", "hat", ramp, [2, 3, 2], [side * (width / 2 - 1.5), height + 2, 0]);
      folk.box("head", "hat", ramp, [2, 3, 2], [0, height + 2, side * (depth / 2 - 1)]);
    }
    folk.box("head", "hat", ramp, [2, 4, 2], [0, height + 2, 0]);
  };

export const chefHat = (): Piece => (folk) => {
  const [width, height, depth] = folk.size.head;
  folk.box("head", "hat", "white", [width - 3, 3, depth - 2], [0, height - 1, 0]);
  folk.round("head", "puff", "white", [width + 1, 5, depth + 1], [0, height + 2, 0], [2, 1], [1]);
};

export const bobbleHat =
  (ramp: RampName, cuff: RampName): Piece =>
  (folk) => {
    const [width, height, depth] = folk.size.head;
    folk.round("head", "hat", ramp, [width, 5, depth], [0, height - 3, 0], [2, 1], [0]);
    folk.box("head", "cuff", cuff, [width + 1, 2, depth + 1], [0, height - 3, 0]);
    folk.round("head", "bobble", cuff, [4, 4, 4], [0, height + 2, 0], [1], [1]);
  };

/** Hair in a knot. */
export const bun =
  (ramp: RampName): Piece =>
  (folk) => {
    folk.round("head", "bun", ramp, [7, 5, 7], [0, folk.size.head[1] - 1, -1], [2, 1], [0]);
  };

export const daisies = (): Piece => (folk) => {
  for (const [x, z] of [
    [-5, 1],
    [5, 1],
    [0, 2],
    [-3, -7],
    [4, -7],
  ]) {
    const y = folk.size.head[1] - (z < 0 ? 4 : 0);
    folk.box("head", `daisy${x}${z}`, "white", [3, 3, 3], [x, y, z], PLAIN);
    folk.box("head", `heart${x}${z}`, "gold", [1, 1, 3.6], [x, y + 1, z], PAINTED);
  }
};

/** A miner's lamp. */
export const lamp = (): Piece => (folk) => {
  const [, height, depth] = folk.size.head;
  folk.box("head", "lamp", "white", [4, 3, 2], [0, height - 2, depth / 2 + 1]);
};

export const feelers =
  (ramp: RampName): Piece =>
  (folk) => {
    const [width, height] = folk.size.head;
    for (const side of [-1, 1]) {
      const [part, x] = [`feeler${side}`, side * (width / 2 - 1)];
      folk.box("head", part, ramp, [1, 6, 1], [x, height - 1, 2]);
      folk.box("head", part, ramp, [4, 1, 1], [side * (width / 2 + 1), height + 4, 2]);
      folk.box("head", part, ramp, [1, 1, 4], [x, height + 4, 4]);
    }
  };
