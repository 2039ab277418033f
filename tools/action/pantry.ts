// The rescue game's pantry at night: a quiet wall, so that every figure stands out, and the things in it.
import type { Ink } from "../pictures/kit/ink";
import { part } from "../pictures/kit/light";
import { Picture } from "../pictures/kit/picture";
import { line, type Point, polygon, roundBody } from "../pictures/kit/shapes";
import { textGrid } from "../pictures/kit/text-grid";

const UPPER_LEFT_AND_LOWER_RIGHT = [
  [0, 0],
  [16, 16],
] as const;
const THE_OTHER_TWO = [
  [16, 0],
  [0, 16],
] as const;

export function wallpaper(): Picture {
  const sprig = textGrid(
    { a: "#453a72", b: "#4f4480" },
    `
    ..aa.aa..
    ..aabaa..
    ...bbb...
    ..aabaa..
    ..aa.aa..
    ....a....
    ..a.a....
    ..aaa.a..
    ....aaa..
    ....a....`,
  );
  return new Picture(32, 32, "night1").put(sprig, 4, 3).put(sprig.mirrored(), 20, 19);
}

/** Four glazed tiles with light from the upper left. */
export function floorTile(): Picture {
  const floor = new Picture(32, 32);
  const tile = (x: number, y: number, face: Ink, light: Ink) => {
    floor.fill(x, y, 16, 16, face);
    floor.fill(x, y, 15, 1, light);
    floor.fill(x, y, 1, 15, light);
    floor.fill(x + 15, y, 1, 16, "wood1");
    floor.fill(x, y + 15, 16, 1, "wood1");
  };
  for (const [x, y] of UPPER_LEFT_AND_LOWER_RIGHT) tile(x, y, "wood3", "wood4");
  for (const [x, y] of THE_OTHER_TWO) tile(x, y, "soil1", "wood3");
  return floor;
}

/** Only the upper third of the shelf's block is drawn, since players can jump through it. */
export function shelf(): Picture {
  const board = new Picture(32, 32);
  for (const [y, height, ink] of [
    [0, 2, "skin2"],
    [2, 4, "wood4"],
    [6, 2, "wood3"],
    [8, 1, "wood1"],
  ] as const) {
    board.fill(0, y, 32, height, ink);
  }
  board.fill(15, 2, 1, 6, "wood3");
  const bracket = textGrid(
    { o: "gold0", a: "gold1", b: "gold2" },
    `
    obbbbao
    obbao..
    obao...
    oao....
    oo.....`,
  );
  return board.put(bracket, 2, 9).put(bracket.mirrored(), 23, 9);
}

const PIN_COLOURS = [
  ["red0", "red2", "red3"],
  ["coat0", "coat1", "coat2"],
  ["gold0", "gold2", "gold3"],
  ["grass0", "grass2", "grass3"],
] as const;

/** Drawing pins, which are the pantry's spikes. */
export function drawingPins(): Picture {
  const row = new Picture(32, 32);
  PIN_COLOURS.forEach(([dark, face, light], i) => {
    const pin = textGrid(
      { o: "stone0", s: "sea5", t: "stone3", d: dark, f: face, l: light },
      `
      ...o....
      ...s....
      ..osto..
      ..osto..
      ..osto..
      ..osto..
      .dlffdd.
      dlffffdd
      dddddddd`,
    );
    row.put(pin, 8 * i, 23);
  });
  return row;
}

/** The burrow behind the skirting board, 32 by 48 pixels. It is lit when babies come home. */
export function burrow(lit: boolean): Picture {
  const door = new Picture(32, 48);
  const arch = (sheet: Picture, radius: number, ink: Ink) => {
    roundBody(sheet, { x: 16, y: 30, radius, up: radius + 4, down: 0.5, topPower: 2, ramp: [ink, ink, ink] });
    sheet.fill(16 - radius, 30, 2 * radius, 18, ink);
  };
  part(door, "wood0", (sheet) => arch(sheet, 15, "wood3"));
  door.repaint((ink, x, y) => (ink === "wood3" && (x < 4 || (y < 16 && x < 16)) ? "wood4" : ink));
  for (let y = 20; y < 48; y += 7) {
    door.fill(1, y, 4, 1, "wood1");
    door.fill(27, y + 3, 4, 1, "wood1");
  }
  arch(door, 11, "wood0");
  arch(door, 10, lit ? "gold1" : "night0");
  if (lit) {
    roundBody(door, { x: 16, y: 36, radius: 8, up: 14, down: 12, ramp: ["gold2", "gold2", "gold3"] });
    door.fill(6, 46, 20, 2, "gold2");
  } else {
    for (const x of [13, 17]) door.fill(x, 32, 2, 2, "gold2");
  }
  const plate = textGrid(
    { a: "heart1", c: "heart2", p: "sail2", q: "wood1" },
    `
    qqqqqqqqqq
    qppppppppq
    qpaapaappq
    qpacaaappq
    qppaaapppq
    qpppappppq
    qqqqqqqqqq`,
  );
  return door.put(plate, 11, 5);
}

export function vase(): Picture {
  return textGrid(
    { o: "coat0", a: "coat1", b: "coat2", w: "sea5", s: "snow0" },
    `
    ....oooooooo....
    ....obwwwwbo....
    .....owwwso.....
    .....owwwso.....
    ....owwwwwso....
    ...owwwwwwsso...
    ..owbbwwbbwsso..
    ..obaabbaabbso..
    ..owbbwwbbwsso..
    ..owwwwwwwwsso..
    ..owwwwwwwssso..
    ...owwwwwssso...
    ...oabababaao...
    ....owwwsso.....
    ....obbbbbo.....
    ....ooooooo.....`,
  );
}

export function cup(): Picture {
  return textGrid(
    { o: "red0", a: "red1", b: "red2", c: "red3", w: "sea5", d: "wood1", e: "wood2" },
    `
    ................
    ................
    ..oooooooooo....
    .oeeeddddddeo...
    .oddddddddddoooo
    .ocwwbbbbbbaobbo
    .ocwbbwwbwwao.ao
    .ocwbbwwwwwao.ao
    .ocbbbbwwwbaooao
    .ocbbbbbwbbaabo.
    .ocbbbbbbbbaoo..
    ..ocbbbbbbao....
    ..oabbbbbaao....
    ...oaaaaaao.....
    ..oooooooooo....
    ................`,
  );
}

export function bubble(): Picture {
  return textGrid(
    { o: "sea1", a: "sea2", b: "sea3", w: "sea5" },
    `
    ...oooooo...
    ..obbbbbbo..
    .obwwbbbbbo.
    obwwbbbbbbao
    obwbbbbbbbao
    obbbbbbbbbao
    obbbbbbbbbao
    obbbbbbbbaao
    obbbbbbbawao
    .oabbbbaaao.
    ..oaaaaaao..
    ...oooooo...`,
  );
}

const PANES = [
  [5, 5],
  [34, 5],
  [5, 41],
  [34, 41],
] as const;
const STARS = [
  [11, 12],
  [22, 24],
  [14, 30],
  [38, 33],
  [55, 9],
  [10, 50],
  [25, 47],
  [52, 52],
] as const;
const HILLS: readonly (readonly Point[])[] = [
  [
    [5, 74],
    [5, 66],
    [14, 60],
    [30, 68],
    [30, 74],
  ],
  [
    [34, 74],
    [34, 68],
    [48, 58],
    [59, 66],
    [59, 74],
  ],
];

/** The night and its hills, seen through a window. */
export function nightWindow(): Picture {
  const frame = new Picture(64, 80, "wood2");
  frame.fill(0, 0, 64, 2, "wood4");
  frame.fill(0, 0, 2, 80, "wood4");
  frame.fill(62, 0, 2, 80, "wood0");
  frame.fill(0, 78, 64, 2, "wood0");
  for (const [x, top] of PANES) {
    for (let y = top; y < top + 33; y++) {
      frame.fill(x, y, 25, 1, y < 30 ? "coat0" : y < 55 ? "coat1" : "violet0");
    }
    frame.fill(x, top, 25, 1, "wood0");
    frame.fill(x, top, 1, 33, "wood0");
  }
  const ramp = ["gold3", "sail2", "sea5"] as const;
  roundBody(frame, { x: 45, y: 20, radius: 8, up: 8, down: 8, topPower: 2, footPower: 2, ramp });
  for (const [x, y] of STARS) frame.set(x, y, "sea4");
  for (const hill of HILLS) polygon(frame, hill, "night1");
  return frame;
}

interface Jar {
  x: number;
  top: number;
  /** The dark, the plain and the light colour of what is in it. */
  tones: readonly [Ink, Ink, Ink];
  lid: Ink;
}

const JARS: readonly Jar[] = [
  { x: 3, top: 14, tones: ["red0", "red1", "red2"], lid: "gold1" },
  { x: 19, top: 18, tones: ["gold0", "gold1", "gold2"], lid: "coat1" },
  { x: 35, top: 10, tones: ["grass0", "grass1", "turf0"], lid: "red1" },
  { x: 50, top: 16, tones: ["night1", "violet0", "violet1"], lid: "gold1" },
];
const PRESERVES: readonly Jar[] = [
  { x: 5, top: 8, tones: ["sea0", "sea1", "sea2"], lid: "red1" },
  { x: 25, top: 19, tones: ["red0", "red1", "red2"], lid: "sail1" },
  { x: 45, top: 12, tones: ["gold0", "gold1", "gold2"], lid: "grass1" },
];

export const jars = () => jarsOnBoard(JARS);
export const preserves = () => jarsOnBoard(PRESERVES);

function jarsOnBoard(row: readonly Jar[]): Picture {
  const board = new Picture(64, 40);
  for (const { lid, tones, top, x } of row) {
    const [dark, face, light] = tones;
    part(board, "night0", (sheet) => sheet.fill(x, top, 13, 36 - top, face));
    board.fill(x + 2, top + 2, 2, 31 - top, light);
    board.fill(x + 10, top + 1, 2, 34 - top, dark);
    part(board, "night0", (sheet) => sheet.fill(x - 1, top - 4, 15, 5, lid));
    board.fill(x + 3, 24, 7, 6, "sail2");
  }
  board.fill(0, 36, 64, 1, "wood3");
  board.fill(0, 37, 64, 2, "wood2");
  board.fill(0, 39, 64, 1, "wood0");
  return board;
}

export function lamp(): Picture {
  const hanging = new Picture(32, 48);
  hanging.fill(15, 0, 2, 24, "night0");
  const shade: Point[] = [
    [12, 22],
    [20, 22],
    [31, 36],
    [1, 36],
  ];
  part(hanging, "wood0", (sheet) => polygon(sheet, shade, "red1"));
  line(hanging, [12, 24], [4, 34], "red3");
  line(hanging, [13, 24], [6, 34], "red2");
  roundBody(hanging, { x: 16, y: 36, radius: 6, up: 0.5, down: 7, ramp: ["gold2", "gold3", "sea5"] });
  return hanging;
}
