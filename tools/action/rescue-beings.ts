// The beings of the rescue game besides cats: babies in four colours and a wind-up crocodile. All look to the right.
import type { Ink } from "../pictures/kit/ink";
import { part } from "../pictures/kit/light";
import { Picture } from "../pictures/kit/picture";
import { type Point, polygon } from "../pictures/kit/shapes";
import { textGrid } from "../pictures/kit/text-grid";
import { GOLD } from "./icons";

interface Coat {
  readonly outline: Ink;
  readonly shade: Ink;
  readonly fur: Ink;
  readonly light: Ink;
}

export const BABY_COATS = {
  bege: { outline: "wood1", shade: "rock3", fur: "skin2", light: "sail2" },
  cinza: { outline: "stone0", shade: "stone2", fur: "stone3", light: "stone4" },
  branco: { outline: "stone1", shade: "snow0", fur: "sea5", light: "sea5" },
  caramelo: { outline: "wood1", shade: "wood3", fur: "rock3", light: "rock4" },
} as const satisfies Record<string, Coat>;

const AWAKE = "we";
const ASLEEP = "oo";
/** The baby's frames: awake, blinking, two steps, in the air. */
const BABY_FRAMES = [
  { eye: AWAKE, feet: "....non..non....", lift: 0 },
  { eye: ASLEEP, feet: "....non..non....", lift: 0 },
  { eye: AWAKE, feet: "...non....non...", lift: 0 },
  { eye: AWAKE, feet: ".....nonnon.....", lift: 1 },
  { eye: AWAKE, feet: "...no......on...", lift: 0 },
] as const;

/** A baby's five frames of 16 by 12 pixels. */
export function baby({ fur, light, outline, shade }: Coat): Picture {
  const legend = { o: outline, s: shade, f: fur, l: light, p: "heart2", e: "night0", w: "sea5", n: "heart1" };
  const strip = new Picture(80, 12);
  BABY_FRAMES.forEach(({ eye, feet, lift }, i) => {
    const frame = textGrid(
      legend as Record<string, Ink>,
      `
      ......ooo..ooo..
      .....oppsoopppo.
      .....opppoopppo.
      .o....opooofpo..
      p.p...offfffffo.
      p.p.ooof${eye}ff${eye}fo
      .p.osllfffnnfffo
      ..poslllfffffso.
      ...osfllsssssoo.
      ...oosffffsoo...
      ${feet}`,
    );
    strip.put(frame, 16 * i, 1 - lift);
  });
  return strip;
}

const CROC_FRAME = 38;
const SPITTING = 2;
const BACK: readonly Point[] = [
  [0, 12],
  [9, 8],
  [13, 6],
  [24, 6],
  [24, 16],
  [10, 16],
  [4, 15],
];
const BELLY: readonly Point[] = [
  [8, 14],
  [24, 14],
  [24, 17],
  [10, 17],
];

/** The crocodile's three frames of 38 by 20 pixels: two steps, and spitting with its jaw open. */
export function crocodile(): Picture {
  const strip = new Picture(3 * CROC_FRAME, 20);
  for (let frame = 0; frame < 3; frame++) strip.put(crocodileFrame(frame), frame * CROC_FRAME);
  return strip;
}

function crocodileFrame(frame: number): Picture {
  const picture = new Picture(CROC_FRAME, 20);
  part(picture, "grass0", (sheet) => {
    polygon(sheet, BACK, "grass2");
    polygon(sheet, BELLY, "grass4");
    for (let x = 5; x < 23; x += 4) {
      const spike: Point[] = [
        [x, 8],
        [x + 2, 3],
        [x + 4, 7],
      ];
      polygon(sheet, spike, "grass1");
    }
  });
  drawJaws(picture, frame === SPITTING ? 4 : 0);
  const eye = textGrid(
    { w: "sea5", e: "night0", o: "grass0" },
    `
    .oo.
    owwo
    owee
    owee`,
  );
  picture.put(eye, 23, 1);
  for (const [i, x] of [9, 19].entries()) {
    const step = frame === SPITTING ? 0 : (i + frame) % 2 === 1 ? 1 : -1;
    const foot = textGrid(
      { o: "grass0", a: "grass1" },
      `
      oaaao
      oaaao
      ooooo`,
    );
    picture.put(foot, x + step, 16);
  }
  // The key in its back shows that the crocodile is a toy.
  const key = textGrid(
    GOLD,
    `
    .oo..oo.
    obcoocbo
    obbooobo
    .oo.bo..
    ....ao..`,
  );
  return picture.put(key, 10, 0);
}

function drawJaws(picture: Picture, open: number): void {
  part(picture, "grass0", (sheet) => {
    const lower: Point[] = [
      [22, 12],
      [37, 12 + open / 2],
      [36, 15 + open / 2],
      [22, 17],
    ];
    polygon(sheet, lower, "grass3");
  });
  part(picture, "grass0", (sheet) => {
    const upper: Point[] = [
      [21, 4],
      [27, 3],
      [30, 6 - open / 2],
      [37, 8 - open],
      [38, 12 - open],
      [21, 13],
    ];
    const nose: Point[] = [
      [22, 4],
      [27, 4],
      [30, 7 - open / 2],
      [36, 9 - open],
      [30, 9 - open / 2],
      [22, 7],
    ];
    polygon(sheet, upper, "grass2");
    polygon(sheet, nose, "grass3");
  });
  for (let x = 27; x < 36; x += 3) picture.set(x, 13 - Math.round((open * (x - 21)) / 16), "sea5");
}
