// The outlines of food that lies on a tooth of blocks, for whoever builds the tooth and for whoever draws it.

/** Tells how far inside a piece's outline a place is. It is given from the piece's middle, and all are in blocks. */
export type Outline = (right: number, up: number) => number;

const CARROT = 2.1;
export const LEAF = { length: 4.4, width: 2.1, lean: -0.7 };

export const FOOD_OUTLINES: Readonly<Partial<Record<string, Outline>>> = {
  tooth_food: (right, up) => CARROT - Math.hypot(right, up),
  tooth_food_2: (right, up) => {
    const along = right * Math.sin(LEAF.lean) + up * Math.cos(LEAF.lean);
    return LEAF.width * (1 - (along / LEAF.length) ** 2) - Math.abs(leafAside(right, up));
  },
};

/** Tells how far a place is to the right of a leaf's middle rib. */
export const leafAside = (right: number, up: number) =>
  right * Math.cos(LEAF.lean) - up * Math.sin(LEAF.lean);
