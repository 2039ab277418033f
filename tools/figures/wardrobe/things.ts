// What figures hold in their hands. A hand's y axis points along the weapon.
import type { Look, Row, Triple } from "../kit/figure";
import type { RampName } from "../kit/ramps";
import { ALL_SIDES, type Piece, PLAIN } from "./piece";

/** Makes a piece a weapon of this kind, so that the poses carry and use it as such. */
function weapon(kind: Look["weapon"], draw: Piece): Piece {
  return (folk) => {
    folk.look.weapon = kind;
    draw(folk);
  };
}

export const sword = (ramp: RampName = "steel", grip: RampName = "gold") =>
  weapon("swing", (folk) => {
    folk.box("hand", "blade", ramp, [2, 11, 2], [0, 2, 0]);
    folk.box("hand", "guard", grip, [5, 2, 3], [0, 0, 0]);
    folk.box("hand", "guard", grip, [2, 2, 2], [0, -2, 0]);
  });

export const sabre = () =>
  weapon("swing", (folk) => {
    folk.box("hand", "blade", "steel", [2, 6, 2], [0, 2, 0]);
    folk.box("hand", "blade", "steel", [2, 6, 2], [0, 8, 1]);
    folk.box("hand", "guard", "gold", [4, 2, 4], [0, 0, 0]);
  });

export const spear = () =>
  weapon("thrust", (folk) => {
    const tip: Row[] = [
      [3, 3],
      [3, 3],
      [2, 2],
      [1, 1],
    ];
    folk.box("hand", "shaft", "tan", [1, 24, 1], [0, -8, 0]);
    folk.stack("hand", "tip", "steel", tip, [0, 16, 0]);
  });

export const fork = (scale = 1) =>
  weapon("thrust", (folk) => {
    const thick = scale > 1 ? 2 : 1;
    const side = Math.round(3 * scale);
    const y = Math.round(13 * scale);
    const prong: Triple = [thick, 5 * scale, thick];
    folk.box("hand", "shaft", "tan", [thick, 22 * scale, thick], [0, -8 * scale, 0]);
    folk.box("hand", "tip", "iron", [2 * side + thick, thick, thick], [0, y, 0]);
    folk.box("hand", "tip", "iron", [thick, thick, 2 * side + thick], [0, y, 0]);
    for (const out of [-side, 0, side]) {
      folk.box("hand", "tip", "iron", prong, [out, y, 0]);
      folk.box("hand", "tip", "iron", prong, [0, y, out]);
    }
  });

export const staff = (ramp: RampName, orb: RampName) =>
  weapon("staff", (folk) => {
    folk.box("hand", "shaft", ramp, [2, 22, 2], [0, -7, 0]);
    folk.round("hand", "orb", orb, [5, 5, 5], [0, 14, 0], [1], [1]);
  });

export const hammer = (ramp: RampName = "grey", shaft: RampName = "tan", larger = 0) =>
  weapon("swing", (folk) => {
    folk.box("hand", "shaft", shaft, [2, 9 + larger, 2], [0, -2, 0]);
    folk.box("hand", "hammer", ramp, [5 + larger, 5 + larger, 7 + larger], [0, 6 + larger, 0]);
  });

export const club = () =>
  weapon("swing", (folk) => {
    const thickness = [2, 2, 2, 3, 3, 4, 4, 5, 5, 5, 4];
    folk.stack(
      "hand",
      "club",
      "brown",
      thickness.map((thick): Row => [thick, thick]),
      [0, -1, 0],
    );
  });

export const shovel = () =>
  weapon("swing", (folk) => {
    folk.box("hand", "shaft", "tan", [1, 18, 1], [0, -7, 0]);
    folk.round("hand", "blade", "steel", [6, 7, 2], [0, 11, 0], [1], [0]);
  });

export const scythe = () =>
  weapon("swing", (folk) => {
    folk.box("hand", "shaft", "brown", [2, 32, 2], [0, -12, 0]);
    folk.box("hand", "blade", "steel", [2, 3, 11], [0, 18, 5]);
    folk.box("hand", "blade", "steel", [2, 3, 5], [0, 16, 11]);
    // The scythe is so long that the figure carries it nearly upright, and steps back to strike.
    folk.look.aim = 0.1;
    folk.look.lunge = -5;
  });

export const sling = () =>
  weapon("swing", (folk) => {
    folk.box("hand", "strap", "brown", [1, 9, 1], [0, 0, 0]);
    folk.round("hand", "stone", "grey", [4, 4, 4], [0, 8, 0], [1], [1]);
  });

export const bell = () =>
  weapon("swing", (folk) => {
    const widths = [6, 7, 8, 9, 10, 11];
    folk.box("hand", "grip", "brown", [2, 5, 2], [0, -1, 0]);
    folk.stack(
      "hand",
      "bell",
      "iron",
      widths.map((width): Row => [width, width]),
      [0, 4, 0],
    );
  });

export const bomb = () =>
  weapon("swing", (folk) => {
    folk.round("hand", "bomb", "black", [8, 8, 8], [0, -1, 2], [2, 1], [2, 1]);
    folk.box("hand", "fuse", "tan", [2, 2, 2], [0, 7, 2]);
    folk.box("hand", "spark", "gold", [2, 2, 2], [1, 9, 2], PLAIN);
  });

export const ladle = (bowl: RampName) =>
  weapon("staff", (folk) => {
    folk.box("hand", "shaft", "grey", [2, 11, 2], [0, -3, 0]);
    folk.round("hand", "bowl", bowl, [5, 4, 5], [0, 8, 0], [0], [1]);
  });

export const kite = () =>
  weapon("staff", (folk) => {
    const rows: Row[] = [
      [2, 2],
      [4, 3],
      [6, 5],
      [8, 7],
      [6, 5],
      [4, 3],
      [2, 2],
    ];
    folk.box("hand", "string", "white", [1, 14, 1], [0, 0, 0]);
    folk.stack("hand", "kite", "red", rows, [1, 13, 0]);
  });

export const bow = (ramp: RampName = "tan") =>
  weapon("bow", (folk) => {
    // The curve bends to the front and to the side, so that every view shows it.
    for (const [x, y, height] of [
      [-3, 0, 7],
      [-2, 7, 3],
      [-2, -3, 3],
      [-0.5, 10, 2],
      [-0.5, -5, 2],
    ]) {
      folk.box("handL", "bow", ramp, [2, height, 2], [x, y, -x]);
    }
    folk.box("handL", "string", "white", [1, 16, 1], [0.5, -5, -0.5], PLAIN);
  });

export const shield =
  (ramp: RampName, rim: RampName): Piece =>
  (folk) => {
    folk.round("armL", "shield", ramp, [8, 10, 3], [-1, -8, 4], [2, 1], [2, 1]);
    folk.round("armL", "shieldRim", rim, [4, 5, 4], [-1, -5.5, 4], [1], [1], { soft: true });
    folk.round("armL", "shieldSide", ramp, [3, 10, 8], [-3, -8, 1], [1], [2, 1]);
  };

export const lantern =
  (glow: RampName): Piece =>
  (folk) => {
    folk.box("handL", "lantern", "black", [4, 1, 4], [-1, 0, 2]);
    folk.round("handL", "lampLight", glow, [4, 4, 4], [-1, -4, 2], [0], [0]);
    folk.box("handL", "lantern", "black", [4, 1, 4], [-1, -5, 2]);
  };

/** A basket full of nuts. */
export const basket = (): Piece => (folk) => {
  folk.box("handL", "basket", "tan", [6, 4, 6], [0, -4, 3]);
  folk.round("handL", "nuts", "brown", [5, 2, 5], [0, 0, 3], [1], [0]);
};

export const book =
  (ramp: RampName): Piece =>
  (folk) => {
    folk.box("handL", "book", ramp, [6, 7, 3], [0, -3, 2]);
    folk.box("handL", "pages", "bone", [5, 5, 3.4], [0.6, -2, 2], PLAIN);
  };

export const die = (): Piece => (folk) => {
  const left = { front: -2, back: -2, left: 0, right: -4 };
  folk.box("hand", "die", "white", [6, 6, 6], [0, -4, 2]);
  for (const side of ALL_SIDES) {
    folk.mark("hand", "die", side, left[side], 1, "k..k\n....\n....\nk..k", { k: "night0" });
  }
};
