// The ghost. In frames 0 and 1 it looks right, in 2 and 3 left; in the second of each pair it dashes. Both sides are
// drawn, since a mirrored picture would have its light on the wrong side.
import { lightEdges, part, type Ramp } from "../kit/light";
import { Picture } from "../kit/picture";
import { type Disc, limb } from "../kit/shapes";
import { textGrid } from "../kit/text-grid";

const WIDTH = 46;
const HEIGHT = 34;
const SHEET: Ramp = ["violet2", "stone4", "sea5"];
const EYE = { k: "night0", w: "sea5", r: "heart0", p: "heart1" } as const;

// The game shows this figure at two thirds of its size, so every mark of the face is at least two pixels wide.
const EYES = textGrid(
  EYE,
  `
  .kkkk....kkkk.
  kkkwwk..kkkwwk
  kkkwwk..kkkwwk
  kkkkkk..kkkkkk
  kkkkkk..kkkkkk
  kkkkkk..kkkkkk
  kkkkkk..kkkkkk
  .kkkk....kkkk.`,
);
const OH = textGrid(
  EYE,
  `
  .kkkk.
  kkrrkk
  kkrrkk
  kkrrkk
  .kkkk.`,
);
const ANGRY_EYES = textGrid(
  EYE,
  `
  kk............kk
  kkkk........kkkk
  kkkkkk....kkkkkk
  kwwkkkk..kkkkwwk
  kwwkkkk..kkkkwwk
  .kkkkkk..kkkkkk.
  ..kkkk....kkkk..`,
);
const YELL = textGrid(
  EYE,
  `
  kkkkkkkkkk
  kkwwkkwwkk
  krwwrrwwrk
  krrrpprrrk
  .krrpprrk.
  ..kkkkkk..`,
);
const CHEEK = textGrid(
  { p: "heart2" },
  `
  pppp
  pppp`,
);

/** The body, its lower edge and its tail when the ghost looks right. */
const FLOATING: readonly (readonly Disc[])[] = [
  [
    [30, 15, 12.2],
    [27, 17, 11.6],
    [20, 20, 8],
    [13, 21, 5],
    [7, 18, 2.6],
    [4.5, 15, 1.2],
  ],
  [
    [24, 22, 7],
    [18, 27, 3.4],
    [14, 29, 1.4],
  ],
  [
    [32, 22, 6],
    [30, 28, 3],
    [28, 30.5, 1.2],
  ],
];
const DASHING: readonly (readonly Disc[])[] = [
  [
    [33, 16, 10.8],
    [27, 16, 9.6],
    [18, 15.5, 6.4],
    [9, 14, 3],
    [3, 12, 1.2],
  ],
  [
    [26, 20, 5.8],
    [17, 23, 3],
    [8, 24, 1.2],
  ],
  [
    [28, 10, 4],
    [19, 8, 2.4],
    [12, 6.5, 1.1],
  ],
];

export function ghost(frame: number): Picture {
  const side = frame < 2 ? 1 : -1;
  const dash = frame % 2 === 1;
  const at = (x: number) => WIDTH / 2 + side * (x - WIDTH / 2);
  const picture = new Picture(WIDTH, HEIGHT);
  part(picture, "night2", (sheet) => {
    for (const folds of dash ? DASHING : FLOATING) {
      limb(
        sheet,
        folds.map(([x, y, radius]): Disc => [at(x), y, radius]),
        "sea5",
      );
    }
    lightEdges(sheet, SHEET, { shade: dash ? 3 : 4, light: 4 });
  });
  if (dash) return picture.put(ANGRY_EYES, at(32.5) - 8, 7).put(YELL, at(32.5) - 5, 16);
  const face = at(31);
  return picture
    .put(EYES, face - 7, 8)
    .put(OH, face - 3, 18)
    .put(CHEEK, face - side * 9 - 2, 17);
}
