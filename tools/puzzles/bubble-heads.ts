// The six animals of the bubble shooter: as balls, as balls with a trapped mouse, as a monkey's hood, and on the
// freed mouse's shirt. Their ears reach out of the circle, so that players can tell them apart by their outlines
// alone.
import type { Ink } from "../pictures/kit/ink";
import { outline } from "../pictures/kit/light";
import { Picture } from "../pictures/kit/picture";
import { type Legend, textGrid } from "../pictures/kit/text-grid";

export const BALL = 18;
/** Half the width of a ball in each of its rows. */
const HALVES = [3, 5, 6, 7, 8, 8, 9, 9, 9, 9, 9, 9, 8, 8, 7, 6, 5, 3];

export type BallInks = readonly [rim: Ink, shade: Ink, face: Ink, light: Ink];

interface Animal {
  readonly inks: BallInks;
  /** The left halves of the ears and of what else reaches out above, and below, of the face over the whole ball. */
  readonly top: string;
  readonly face: string;
}

/** The animals by the letters of their colours. Each has a dark rim, so that heads of one kind stay apart in a row. */
export const ANIMALS = {
  // Frog
  g: {
    inks: ["night0", "gem0", "gem1", "gem2"],
    top: `
      .rrrrr...
      rawwwwr..
      rwwkkwr..
      rwwkkwr..
      rawwwwa..`,
    face: `
      .........
      .........
      .........
      .........
      .........
      .........
      .........
      .......d.
      .........
      ..lkkkkkk
      ....kmmmm
      .....kkkk`,
  },
  // Chick
  y: {
    inks: ["wood0", "gold1", "gold2", "gold3"],
    top: `
      .......rr
      ......rzr
      .......rz
      .........`,
    face: `
      .........
      .........
      .........
      .........
      .........
      ...kk....
      ..kwkk...
      ..kkkk..o
      ...kk..oo
      .hh...ooo
      .......cc
      ........c`,
  },
  // Pig
  r: {
    inks: ["wood0", "heart1", "heart2", "#ffc4d0"],
    top: `
      rrrr.....
      rdhhrr...
      rdhhhar..
      .rdhaa...
      ..rd.....`,
    face: `
      .........
      .........
      .........
      .........
      .........
      ...kk....
      ..kwkk...
      ..kkkk...
      ...kkdddd
      .....dlll
      .....dlkl
      .....dlkl
      .....dlll
      ......ddd`,
  },
  // Penguin
  b: {
    inks: ["night0", "coat0", "coat1", "coat2"],
    top: ".........",
    face: `
      .........
      .........
      .........
      .........
      ....www..
      ...wwwww.
      ..wwkkwww
      ..wkwkkww
      ..wkkkkwo
      ..wwkkwoo
      ..whhwwoo
      ..wwwwwwc
      ...wwwwww
      ...wwwwww
      ....wwwww`,
  },
  // Owl
  p: {
    inks: ["night0", "violet0", "violet1", "violet2"],
    top: `
      rr.......
      rlrr.....
      rllarr...
      rdlaaarr.
      .rdaa....`,
    face: `
      .........
      .........
      .........
      .........
      ...tttt..
      ..tzzzzt.
      .tzzkkzzt
      .tzkwkkzt
      .tzkkkkzo
      .tzzkkzto
      ..tzzzt.o
      ...ttt..c
      .........
      ....l...l
      .....l.l.`,
  },
  // Bear
  o: {
    inks: ["wood0", "wood1", "wood2", "wood3"],
    top: `
      .rrrr....
      raaaar...
      ratthr...
      ratta....
      .rra.....`,
    face: `
      .........
      .........
      .........
      .........
      .........
      ...kk....
      ..kwkk...
      ..kkkk..k
      ...kk.tkk
      ......tkk
      .....tttk
      .....ttkt
      .....tttt
      ......ttt`,
  },
} as const satisfies Readonly<Record<string, Animal>>;
export type AnimalCode = keyof typeof ANIMALS;

/** A picture whose right half mirrors the left one, which is written as text. */
export function mirroredGrid(legend: Legend, text: string): Picture {
  const rows = text
    .trim()
    .split("\n")
    .map((row) => row.trim());
  return textGrid(legend, rows.map((row) => row + [...row].reverse().join("")).join("\n"));
}

/** Whether a pixel is inside the ball. */
export function onBall(x: number, y: number): boolean {
  const half = HALVES[y] ?? 0;
  return x >= BALL / 2 - half && x < BALL / 2 + half;
}

/** A ball with light from the upper left. */
export function ball([rim, shade, face, light]: BallInks): Picture {
  const round = new Picture(BALL, BALL).repaint((_, x, y) => {
    if (!onBall(x, y)) return null;
    return Math.hypot((x - 8.5) / 9 + 0.2, (y - 8.5) / 9 + 0.22) > 0.98 ? shade : face;
  });
  const glint = textGrid({ l: light }, "..lll\n.l...\nl....\nl....");
  return outline(round, rim).put(glint, 3, 2);
}

function legendOf([rim, shade, face, light]: BallInks): Legend {
  return {
    r: rim,
    d: shade,
    a: face,
    l: light,
    k: "night0",
    w: "sea5",
    h: "heart2",
    m: "heart1",
    o: "gold1",
    c: "clay0",
    t: "rock4",
    z: "gold2",
  };
}

const ears = (code: AnimalCode) => mirroredGrid(legendOf(ANIMALS[code].inks), ANIMALS[code].top);

export function animalBall(code: AnimalCode): Picture {
  const { inks, face } = ANIMALS[code];
  return ball(inks)
    .put(ears(code))
    .put(mirroredGrid(legendOf(inks), face));
}

const MOUSE = `
  ddd..
  dhhd.
  dhhgg
  dgggg
  .gkkg
  .gkkg
  .gggm
  ..ggg`;
const MOUSE_INKS: Legend = { g: "stone3", d: "stone2", h: "heart2", k: "night0", m: "heart1" };

/** A ball in which a mouse sits behind a window. Ears and colour still show to which animal the ball belongs. */
export function prison(code: AnimalCode): Picture {
  const { inks } = ANIMALS[code];
  const [rim, , , light] = inks;
  const picture = ball(inks).put(ears(code));
  picture.repaint((ink, x, y) => {
    const away = Math.hypot(x - 8.5, y - 10);
    if (away >= 6.6 || y < 4 || y > 16 || x < 2 || x > 15) return ink;
    if (away > 5.7) return rim;
    return x + y > 21 ? "sail1" : "sail2";
  });
  picture.put(mirroredGrid(MOUSE_INKS, MOUSE), 4, 6);
  picture.set(4, 3, light);
  return picture;
}

export function freedMouse(code: AnimalCode): Picture {
  const [, shade, face] = ANIMALS[code].inks;
  return textGrid(
    { k: "night0", g: "stone3", d: "stone2", h: "heart2", p: "heart2", s: face, t: shade },
    `
    .......kkk...kk.
    ......kghhk.khhk
    ......kghhkkghhk
    .......kkgggggk.
    ........kgkggkgk
    .kk.....kgkggkgh
    kppk..kkkggggggk
    .kpk.ksssssssk..
    ..kpkgggtsssk...
    ...kggggggtsk...
    ...kdgggggggk...
    ....kddkkddkk...
    .....kk..kk.....`,
  );
}

const MONKEY = `
  .ssss
  swkss
  skkss
  ssssd
  sssss
  sdddd
  .smmm
  ..ttt`;
const MONKEY_INKS: Legend = { k: "night0", s: "rock4", t: "wood4", m: "red1", w: "sea5", d: "wood1" };

/** How far the monkey leans in each of its six steps. In one of them it blinks. */
const LEANS = [
  [0, 0],
  [1, 0],
  [1, 1],
  [0, 1],
  [-1, 1],
  [-1, 0],
] as const;
const BLINK = 4;
export const MONKEY_STEPS = LEANS.length;

/** Cuts the face's hole into a hood, and puts the monkey into it. */
export function monkeyIn(hood: Picture, step: number): Picture {
  const [leanX, leanY] = LEANS[step];
  const face = mirroredGrid(MONKEY_INKS, MONKEY);
  if (step === BLINK) {
    face.repaint((ink, _, y) =>
      (y === 2 || y === 3) && (ink === "night0" || ink === "sea5") ? "rock4" : ink,
    );
  }
  hood.repaint((ink, x, y) => {
    const away = Math.hypot((x - 8.5 - leanX * 0.5) / 6.3, (y - 10.5 - leanY * 0.5) / 5.4);
    if (!ink || y < 4 || away >= 1) return ink;
    return away > 0.88 ? "wood0" : "wood2";
  });
  return hood.put(face, 4 + leanX, 7 + leanY);
}

export function hood(code: AnimalCode): Picture {
  return ball(ANIMALS[code].inks).put(ears(code));
}
