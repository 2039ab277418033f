// João, a round chick. Eyes, beak, wing and legs show his mood.
import { Drawing, type Paint, trimmed } from "../../pictures/kit/drawing";
import type { Point } from "../../pictures/kit/shapes";
import type { Legend } from "../../pictures/kit/text-grid";

interface Part {
  readonly at: Point;
  readonly text: string;
}

const BEAKS = {
  shut: {
    at: [3, 22],
    text: `....kkk
           ..kkooo
           kkoOOoo
           krrrrrr
           .kkkrrr
           ...kkkk`,
  },
  smile: {
    at: [3, 21],
    text: `....kkk
           ..kkooo
           kkoOOoo
           kooooor
           .kkkkkk
           ..krrhk
           ...kkkk`,
  },
  wide: {
    at: [1, 16],
    text: `.......kk
           .....kkoo
           ...kkoOoo
           .kkoOOooo
           koooooook
           .kkkkkkhh
           ..khhhhhh
           ..khHHhhh
           ..kkhhhkk
           .kroohkoo
           ..kkrroor
           ....kkkkk`,
  },
  bite: {
    at: [-1, 19],
    text: `......kkkk
           ...kkkoooo
           kkkoOOoooo
           kooooooooo
           .kkkkkkkkk
           ..khhhhhhh
           .kkkkkkkkk
           .krroooooo
           ..kkkrrrrr
           .....kkkkk`,
  },
} as const satisfies Record<string, Part>;
const BEAK_INKS: Legend = { k: "red0", o: "clay0", O: "red3", r: "red1", h: "heart0", H: "heart2" };

const EYES = {
  open: {
    at: [11, 12],
    text: `..kkk..
           .kwwkk.
           kkwwkkk
           kkkkkkk
           kkkkkkk
           .kkkwk.
           ..kkk..`,
  },
  happy: {
    at: [11, 13],
    text: `..kkk..
           .kkkkk.
           kk...kk
           k.....k`,
  },
  shut: {
    at: [11, 15],
    text: `k.....k
           kk...kk
           .kkkkk.`,
  },
  angry: {
    at: [12, 11],
    text: `kkk......
           .kkkkk...
           ..kkkkkk.
           ..kkwwkkk
           ..kkwkkk.
           ..kkkkkk.
           ...kkkk..`,
  },
  wide: {
    at: [11, 12],
    text: `.kkkkk.
           kwwwwwk
           kwkkwwk
           kwkkwwk
           kwwwwwk
           .kkkkk.`,
  },
  heart: {
    at: [10, 12],
    text: `..kkkkk..
           .kwwwwwk.
           kwRRwrrwk
           kwRrrrrwk
           kwrrrrrwk
           kwwrrrwwk
           .kwwrwwk.
           ..kkkkk..`,
  },
  dizzy: {
    at: [10, 11],
    text: `kk...kk
           .kk.kk.
           ..kkk..
           .kk.kk.
           kk...kk`,
  },
} as const satisfies Record<string, Part>;
const EYE_INKS: Legend = { k: "night0", w: "sea5", r: "heart1", R: "heart2" };

const WINGS = {
  down: {
    at: [22, 21],
    text: `...kkkkkkk.....
           .kkYYYYYYYkk...
           kYYwwYYYYYYYkkk
           kYwwYYYYYYYYYYyk
           kYYYYYYYYYYYyyk.
           .kYYYYYYYYYYkkk.
           .kyYYYYYYYYyyk..
           ..kyyYYYYYkkk...
           ...kkyyyyyyk....
           .....kkkkkk.....`,
  },
  up: {
    at: [23, 17],
    text: `......kkkkk......
           ....kkYYYYYkkk...
           ...kYYwwYYYYYYkk.
           ..kYYwwYYYYYYYYYk
           .kYYwwYYYYYYyykk.
           .kYYwYYYYYYYYYYYk
           kYYYYYYYYYYYYYYk.
           kYYYYYYYYYYyykk..
           kYYYYYYYYYYYYYk..
           kyYYYYYYYYYYYk...
           kyYYYYYYYyykk....
           .kyyYYYYYYYk.....
           ..kkyyyyykk......
           ....kkkkk........`,
  },
  out: {
    at: [24, 18],
    text: `.kkkkkkkkkkkkkk....
           kYYYwwwYYYYYYYYkkk.
           kYYwwYYYYYYYYYYYYYk
           kYYYYYYYYYYYYYyyykk
           kyYYYYYYYYYYYYYYYk.
           .kyYYYYYYYYYyyykkk.
           ..kyyYYYYYYYYYk....
           ...kkyyyyyykkk.....
           .....kkkkkk........`,
  },
} as const satisfies Record<string, Part>;
const FEATHERS: Legend = { k: "gold0", y: "gold1", Y: "gold2", w: "gold3" };

/** Where each foot stands, and how far it is lifted. */
const LEGS = {
  stand: [
    [19, 43, 0],
    [29, 43, 0],
  ],
  walk: [
    [15, 43, 1],
    [34, 42, 2],
  ],
} as const;

const DROP = `..k..
              .kbk.
              kbwbk
              kbbbk
              .kkk.`;
const DROOL = `.k.
               kwk
               kbk
               kbk
               .k.`;
const STAR = `..g..
              .gGg.
              gGGGg
              .gGg.
              ..g..`;
const WATER: Legend = { k: "sea0", b: "sea3", w: "sea5" };

const EXTRAS = {
  sweat: {
    text: DROP,
    inks: WATER,
    at: [
      [33, 4],
      [42, 11],
    ],
  },
  drool: { text: DROOL, inks: WATER, at: [[5, 29]] },
  stars: {
    text: STAR,
    inks: { g: "gold1", G: "gold3" },
    at: [
      [12, 1],
      [25, -1],
      [37, 3],
    ],
  },
} as const satisfies Record<string, { text: string; inks: Legend; at: readonly Point[] }>;

interface Chick {
  readonly look?: keyof typeof EYES;
  readonly beak?: keyof typeof BEAKS;
  readonly wing?: keyof typeof WINGS;
  readonly legs?: keyof typeof LEGS;
  readonly extra?: keyof typeof EXTRAS;
}

const SIZE = 56;

const down: Paint = (u, v) => {
  if (((u + 0.32) / 0.56) ** 2 + ((v + 0.36) / 0.5) ** 2 < 1) return "gold3";
  return Math.hypot(u + 0.2, v + 0.25) > 1 ? "gold1" : "gold2";
};

function ball(): Drawing {
  return new Drawing(SIZE, SIZE)
    .disc(25, 25, 17, 16, down)
    .disc(41, 24, 4, 4, (_, v) => (v < 0 ? "gold2" : "gold1"))
    .typed(21, 4, "..y..y.\n.yY.yY.\n.yYyYy.\n..yYYy.\n..yyyy.", { y: "gold1", Y: "gold3" })
    .rim("gold0");
}

export function chick({
  look = "open",
  beak = "shut",
  wing = "down",
  legs = "stand",
  extra,
}: Chick): Drawing {
  const drawing = new Drawing(SIZE, SIZE);
  for (const [x, y, up] of LEGS[legs]) {
    drawing
      .box(x, y - 3, 3, 6 - up, "red2")
      .box(x - 4, y + 3 - up, 8, 2, "red2")
      .box(x - 4, y + 4 - up, 8, 1, "red1");
  }
  drawing.put(ball());
  const add = ({ at, text }: Part, inks: Legend) => drawing.typed(at[0], at[1], text, inks);
  add(WINGS[wing], FEATHERS);
  add(EYES[look], EYE_INKS);
  drawing.disc(20, 22, 2, 1, "skin2");
  add(BEAKS[beak], BEAK_INKS);
  if (extra) for (const at of EXTRAS[extra].at) add({ at, text: EXTRAS[extra].text }, EXTRAS[extra].inks);
  return trimmed(drawing);
}
