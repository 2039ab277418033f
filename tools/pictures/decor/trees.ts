// Trees, bushes, the stump and the cactus.
import { hash4 } from "../../../src/engine/world/position-hash";
import type { Ink } from "../kit/ink";
import { lightEdges, outline, part, type Ramp } from "../kit/light";
import { Picture } from "../kit/picture";
import { type Disc, limb, polygon, roundBody } from "../kit/shapes";
import { textGrid } from "../kit/text-grid";
import { crown } from "./crown";

/**
 * Draws woody plants, bushes and a cactus, from back to front on one picture. Trunks are stacks of
 * rows with lit edges, and leaves come from the shared crown or, for the firs, from layers of
 * triangles with ragged tones. Each part is drawn with an outline of its own, so parts that
 * overlap stay distinct. Berries, blossoms and tufts are put on last, because what is drawn later
 * covers what is there.
 */
const BARK: Ramp = ["wood1", "wood2", "wood3"];
const TUFT = { a: "grass1", b: "grass2", c: "grass3" } as const;

/**
 * The trunk reaches from row top to the bottom of the picture, with x as its centre line and half
 * as half of its width above the foot.
 */
interface Trunk {
  readonly x: number;
  readonly top: number;
  readonly half: number;
  /** Number of rows in which the foot becomes wider. */
  readonly foot: number;
}

function trunk(picture: Picture, { x, top, half, foot }: Trunk): void {
  part(picture, "wood0", (sheet) => {
    for (let y = top; y < sheet.height; y++) {
      // Each row of the foot is one pixel wider on both sides than the row above. With half 4 and
      // foot 3 in a picture 72 high, row 68 has a spread of 4 and row 71 a spread of 7, which
      // makes 14 pixels.
      const spread = half + Math.max(0, foot - (sheet.height - 1 - y));
      sheet.fill(x - spread, y, 2 * spread, 1, "wood2");
    }
    lightEdges(sheet, BARK, { light: 2, upright: 0 });
  });
}

export function roundTree(): Picture {
  const tree = new Picture(56, 72);
  trunk(tree, { x: 28, top: 40, half: 4, foot: 3 });
  tree.fill(26, 52, 1, 11, "wood1");
  tree.fill(29, 46, 1, 9, "wood1");
  const branch: Disc[] = [
    [31, 50, 1.6],
    [38, 43, 1.2],
  ];
  // The branch starts at the right edge of the trunk and ends at the crown, which is drawn
  // afterwards and hides its tip, just as it hides the top of the trunk.
  limb(tree, branch, "wood1");
  // The large dim ball comes first and fills the gaps between the brighter ones in front of it.
  crown(tree, [
    { x: 28, y: 27, width: 20, height: 18, dim: 0.15 },
    { x: 41, y: 34, width: 12, height: 9 },
    { x: 14, y: 33, width: 12, height: 9 },
    { x: 28, y: 38, width: 13, height: 8 },
    { x: 42, y: 21, width: 12, height: 11 },
    { x: 13, y: 21, width: 12, height: 11 },
    { x: 27, y: 12, width: 14, height: 11 },
    { x: 27, y: 25, width: 11, height: 9 },
  ]);
  return tree;
}

/** From the lowest layer to the tip. */
const FIR_LAYERS = [
  { y: 60, half: 20, height: 20 },
  { y: 46, half: 16, height: 18 },
  { y: 32, half: 12, height: 17 },
  { y: 18, half: 8, height: 14 },
];
/**
 * One tone more than there are steps of light in drawFir, from dark to light. Both lists need the
 * same length.
 */
const FIR_TONES: readonly Ink[] = ["grass0", "grass1", "turf0", "grass2", "grass3"];
/**
 * The two darkest tones stay green, so snow lies only where the light is 0.42 or more.
 */
const SNOWY_TONES: readonly Ink[] = ["grass0", "grass1", "snow0", "stone4", "sea5"];
/** Twigs that hang below the edge of a layer. */
const TWIGS = [0, 1, 2, 1, 0, 2, 3, 1];

export const fir = () => drawFir(FIR_TONES);
export const snowyFir = () => drawFir(SNOWY_TONES);

function drawFir(tones: readonly Ink[]): Picture {
  const tree = new Picture(44, 72);
  const middle = tree.width / 2;
  trunk(tree, { x: middle, top: 54, half: 3, foot: 2 });
  // Layers go from the lowest up, so each one hangs over the top of the layer below. The second
  // has its edge at row 46, while the first already begins at row 40.
  for (const { y: edge, half, height } of FIR_LAYERS) {
    part(tree, "grass0", (sheet) => {
      polygon(
        sheet,
        [
          [middle, edge - height],
          [middle + half, edge],
          [middle - half, edge],
        ],
        "turf0",
      );
      // Only columns where the triangle reaches its last row get a twig. The lengths repeat every
      // 8 columns: column 22 has index 6 and hangs 3 rows down.
      for (let x = 0; x < sheet.width; x++) {
        if (sheet.get(x, edge - 1)) sheet.fill(x, edge, 1, TWIGS[x % TWIGS.length], "turf0");
      }
      sheet.repaint((ink, x, y) => {
        if (!ink) return null;
        const row = Math.floor(y / 3);
        // Pixels share one random value in clumps 4 wide and 3 high. Each row of clumps is shifted
        // by 2, like bricks.
        const ragged = 0.3 * (hash4((x + 2 * row) >> 2, row + 40) - 0.5);
        // Light falls off to the right and downwards within the layer. In the lowest layer, x 22
        // and y 50 give 0.78 - 0.175 = 0.605 before the random part. That passes two steps and
        // gives the third tone.
        const light = 0.78 - (0.45 * (x - middle)) / half - (0.35 * (y - edge + height)) / height + ragged;
        return tones[[0.14, 0.42, 0.7, 0.92].filter((step) => light >= step).length];
      });
    });
  }
  return tree;
}

export function berryBush(): Picture {
  const bush = new Picture(40, 26);
  crown(bush, [
    { x: 20, y: 16, width: 16, height: 9, dim: 0.1 },
    { x: 31, y: 17, width: 9, height: 8 },
    { x: 10, y: 17, width: 10, height: 8 },
    { x: 21, y: 11, width: 11, height: 10 },
  ]);
  const berry = textGrid(
    { a: "heart0", b: "heart1", c: "heart2" },
    `
    cb
    ba`,
  );
  for (const [x, y] of [
    [9, 15],
    [18, 8],
    [26, 16],
    [17, 18],
    [31, 13],
  ] as const) {
    // Berries must come after the crown, which would cover them. The positions are their upper
    // left corners.
    bush.put(berry, x, y);
  }
  return bush;
}

/** Taller than the berry bush and covered in blossoms. */
export function blossomBush(): Picture {
  const bush = new Picture(38, 34);
  crown(bush, [
    { x: 19, y: 22, width: 18, height: 11, dim: 0.12 },
    { x: 29, y: 25, width: 9, height: 8 },
    { x: 9, y: 25, width: 9, height: 8 },
    { x: 26, y: 16, width: 10, height: 9 },
    { x: 12, y: 17, width: 10, height: 9 },
    { x: 19, y: 10, width: 11, height: 9 },
    { x: 19, y: 24, width: 10, height: 8 },
  ]);
  const blossom = textGrid(
    { o: "violet1", p: "violet2", w: "sea5", y: "gold2" },
    `
    .pw.
    pyyw
    opyp
    .op.`,
  );
  for (const [x, y] of [
    [17, 4],
    [8, 12],
    [25, 11],
    [17, 15],
    [4, 22],
    [13, 24],
    [23, 22],
    [31, 22],
  ] as const) {
    bush.put(blossom, x, y);
  }
  return bush;
}

export function stump(): Picture {
  const picture = new Picture(30, 24);
  part(picture, "wood0", (sheet) => {
    for (let y = 7; y < 24; y++) {
      // The roots spread from row 20 on, one pixel a row on each side. Row 23 runs from x 1 to 28
      // and leaves one free column at both sides.
      const root = Math.max(0, y - 19);
      sheet.fill(5 - root, y, 20 + 2 * root, 1, "wood2");
    }
    // Notches between the roots. They are cut before the edges are lit, so that the light takes
    // them into account.
    for (const x of [9, 15, 20]) sheet.set(x, 23, null);
    lightEdges(sheet, BARK, { shade: 5, upright: 0 });
  });
  for (const [x, y, length] of [
    [10, 12, 8],
    [14, 10, 5],
    [18, 13, 7],
    [21, 11, 5],
  ] as const) {
    picture.fill(x, y, 1, length + 1, "wood1");
  }
  // The cut face is centred on row 7, where the trunk starts, and hides its straight upper edge
  // and the tops of the grooves. It has its own picture so that only the oval gets the outline.
  const cut = new Picture(30, 24);
  // Three equal tones make the face flat, without a light or a dark side.
  const ramp: Ramp = ["wood4", "wood4", "wood4"];
  roundBody(cut, { x: 15, y: 7, radius: 10.5, up: 5, down: 5, footPower: 2.2, ramp });
  picture.put(outline(cut, "wood1"));
  const rings = textGrid(
    { r: "wood3" },
    `
    ....rrrrr....
    .rrr.....rrr.
    rr...rrr...rr
    .rrr.....rrr.
    ....rrrrr....`,
  );
  picture.put(rings, 8, 4);
  const tuft = textGrid(
    TUFT,
    `
    .c..c.
    cbcbbc
    babaab`,
  );
  return picture.put(tuft, 1, 21);
}

export function cactus(): Picture {
  const picture = new Picture(30, 40);
  // The arms come first, so the column covers the places where they start. Its lower end is at the
  // bottom edge of the picture, so its round end is cut off there.
  const stems: Disc[][] = [
    [
      [15, 28, 3.6],
      [6, 27, 3.6],
      [5, 17, 3.4],
    ],
    [
      [15, 23, 3.6],
      [24, 22, 3.6],
      [25, 13, 3.4],
    ],
    [
      [15, 7, 5.6],
      [15, 40, 5.6],
    ],
  ];
  for (const stem of stems) {
    part(picture, "grass0", (sheet) => {
      limb(sheet, stem, "turf0");
      lightEdges(sheet, ["grass1", "turf0", "grass2"], { upright: 0 });
    });
  }
  // Light spines on the left and dark ones on the right, two rows lower. The last pair is at rows
  // 37 and 39, and 39 is the last row.
  for (let y = 5; y < 38; y += 4) {
    picture.set(13, y, "grass4");
    picture.set(17, y + 2, "grass0");
  }
  for (const [x, y] of [
    [5, 18],
    [5, 23],
    [25, 14],
    [25, 18],
  ] as const) {
    picture.set(x, y, "grass4");
  }
  const flower = textGrid(
    { a: "heart1", b: "heart2", y: "gold2" },
    `
    .b.b.
    bbyaa
    .aaa.`,
  );
  return picture.put(flower, 13, 0);
}
