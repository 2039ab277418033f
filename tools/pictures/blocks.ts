// The four colours of crystals and colour blocks, and the blocks that are always solid. Every colour also has a sign,
// for players who can't tell the colours apart.
import type { Ink } from "./kit/ink";
import { outline } from "./kit/light";
import { Picture, SIDES, TILE } from "./kit/picture";
import { line, type Point, polygon, roundBody } from "./kit/shapes";
import { textGrid } from "./kit/text-grid";

interface Hue {
  readonly outline: Ink;
  readonly shade: Ink;
  readonly face: Ink;
  readonly light: Ink;
  readonly sign: string;
}

const GLINT = "sea5";

export const HUES = {
  green: {
    outline: "grass0",
    shade: "gem0",
    face: "gem1",
    light: "gem2",
    sign: `
    .........aaa
    ......aaaaaa
    ....aaaaaaba
    ...aaaaaabaa
    ..aaaaaabaaa
    ..aaaaabaaa.
    .aaaaabaaaa.
    .aaaabaaaa..
    .aaabaaaa...
    ..abaaaa....
    .aa.aaa.....
    aa..........`,
  },
  blue: {
    outline: "coat0",
    shade: "coat1",
    face: "coat2",
    light: "sea4",
    sign: `
    .....aa.....
    .....aa.....
    ....aaaa....
    ...aaaaaa...
    ...aaaaaa...
    ..aaaaaaaa..
    .aabaaaaaaa.
    .aabaaaaaaa.
    .aabbaaaaaa.
    .aaabbbaaaa.
    ..aaaaaaaa..
    ....aaaa....`,
  },
  red: {
    outline: "red0",
    shade: "heart0",
    face: "heart1",
    light: "heart2",
    sign: `
    ....a.......
    ....aa...a..
    ...aaa..aa..
    ...aaaa.aa..
    a..aaaaaaa..
    aa.aaaaaaaa.
    aaaaabaaaaa.
    aaaabbbaaaa.
    aaabbbbbaaa.
    .aabbbbbaa..
    ..aabbbaa...
    ...aaaaa....`,
  },
  yellow: {
    outline: "gold0",
    shade: "gold1",
    face: "gold2",
    light: "gold3",
    sign: `
    .....aa.....
    .a...aa...a.
    ..a......a..
    ....aaaa....
    ...aaaaaa...
    aa.aabaaa.aa
    aa.abbaaa.aa
    ...aaaaaa...
    ....aaaa....
    ..a......a..
    .a...aa...a.
    .....aa.....`,
  },
  gray: {
    outline: "stone0",
    shade: "stone1",
    face: "stone2",
    light: "stone3",
    sign: `
    ............
    ....aa......
    ....aab.....
    ...aaab.....
    ...aaabb....
    ..aaaabb.a..
    ..aaabbbaab.
    .aaaaabaaabb
    .aaaabbaaabb
    aaaaabbaaabb
    aaaaaaaaaaab
    ............`,
  },
} satisfies Record<string, Hue>;

const SIGN_PLACE = 10;

/** Distance of a pixel from the nearest edge. */
function depthAt(x: number, y: number): number {
  return Math.min(x, y, TILE - 1 - x, TILE - 1 - y);
}

/** A block cut like a gem: four slanted edges round a flat face, into which the sign is carved. */
export function solidBlock({ outline: edge, shade, face, light, sign }: Hue): Picture {
  const block = new Picture(TILE, TILE, face);
  block.repaint((ink, x, y) => {
    const depth = depthAt(x, y);
    if (depth === 0) return edge;
    if (depth > 4) return ink;
    const lit = depth === y || depth === x;
    const dark = depth === TILE - 1 - x || depth === TILE - 1 - y;
    // The inner border of the slanted edges is turned away from the light.
    if (depth === 4) return lit && dark ? face : lit ? shade : light;
    if (lit && dark) return face;
    if (dark) return shade;
    return depth === 1 && x + y < 20 ? GLINT : light;
  });
  block.put(textGrid({ a: shade, b: shade }, sign), SIGN_PLACE + 1, SIGN_PLACE + 1);
  block.put(textGrid({ a: light, b: face }, sign), SIGN_PLACE, SIGN_PLACE);
  return block.put(
    textGrid(
      { a: light },
      `
      aaa
      a..
      a..`,
    ),
    6,
    6,
  );
}

/** A block that is not solid now: its corners, dashes, and the sign's outline. */
export function missingBlock({ shade, face, light, sign }: Hue): Picture {
  const block = new Picture(TILE, TILE);
  const last = TILE - 1;
  for (let i = 0; i <= last; i++) {
    const corner = i < 7 || i > last - 7;
    const dash = i > 9 && i < 22 && i % 6 > 2;
    if (!corner && !dash) continue;
    for (const [place, bright, dark] of [
      [0, light, face],
      [1, face, shade],
    ] as const) {
      if (i < place || i > last - place) continue;
      block.set(i, last - place, dark);
      block.set(last - place, i, dark);
      block.set(i, place, bright);
      block.set(place, i, bright);
    }
  }
  const shape = textGrid({ a: face, b: face }, sign);
  const rim = new Picture(shape.width, shape.height).repaint((_, x, y) =>
    SIDES.some(([dx, dy]) => !shape.get(x + dx, y + dy)) ? shape.get(x, y) : null,
  );
  return block.put(rim, SIGN_PLACE, SIGN_PLACE);
}

/** A gate: bars before the dark, with the sign on a plate. */
export function gateBlock({ outline: edge, shade, face, light, sign }: Hue): Picture {
  const gate = new Picture(TILE, TILE, "night0");
  for (const bar of [5, 11, 17, 23]) {
    [light, face, face, shade].forEach((ink, i) => {
      gate.fill(bar + i, 5, 1, TILE - 9, ink);
      gate.set(bar + i, 4, edge);
    });
  }
  for (const bar of [10, 20]) {
    gate.fill(4, bar, TILE - 8, 1, light);
    gate.fill(4, bar + 1, TILE - 8, 1, shade);
    gate.fill(4, bar + 2, TILE - 8, 1, edge);
  }
  gate.repaint((ink, x, y) => {
    const depth = depthAt(x, y);
    if (depth > 3) return ink;
    if (depth === 0 || depth === 3) return edge;
    if (depth === 2) return face;
    return depth === x || depth === y ? light : shade;
  });
  const plate = new Picture(TILE, TILE);
  const ramp = [shade, shade, shade] as const;
  roundBody(plate, { x: 16, y: 16, radius: 8, up: 8, down: 8, topPower: 5, footPower: 5, ramp });
  gate.put(outline(plate, edge));
  return gate.put(textGrid({ a: GLINT, b: light }, sign), SIGN_PLACE, SIGN_PLACE);
}

/** Cut stones: left edge, upper edge, and width and height including the joint. */
const HEWN = [
  [0, 0, 19, 15],
  [19, 0, 13, 15],
  [0, 15, 11, 17],
  [11, 15, 21, 17],
] as const;

/** Plain stone. Whole cliffs and roads are built of it, so its surface is quiet and its joints are thin; only corners
 * catch light. */
export function plainStone(): Picture {
  const block = new Picture(TILE, TILE, "stone2");
  for (const [left, top, width, height] of HEWN) {
    const [right, foot] = [left + width - 1, top + height - 1];
    block.fill(left, foot, width, 1, "stone1");
    block.fill(right, top, 1, height, "stone1");
    // Broken corners show that the stones were cut by hand.
    block.fill(right - 2, foot - 1, 2, 1, "stone1");
    block.set(left, foot - 1, "stone1");
    block.fill(left, top, Math.round(width * 0.6), 1, "stone3");
    block.fill(left, top, 1, Math.round(height * 0.45), "stone3");
  }
  return block;
}

const CRACKS: readonly (readonly Point[])[] = [
  [
    [0, 9],
    [6, 11],
    [9, 16],
    [16, 15],
    [20, 19],
    [31, 21],
  ],
  [
    [16, 15],
    [18, 9],
    [15, 5],
    [17, 0],
  ],
  [
    [9, 16],
    [8, 22],
    [11, 26],
    [10, 31],
  ],
  [
    [20, 19],
    [21, 25],
    [26, 28],
  ],
  [
    [18, 9],
    [25, 8],
    [27, 4],
  ],
];

export function crackedBlock(): Picture {
  const block = new Picture(TILE, TILE, "sand1");
  block.repaint((ink, x, y) => {
    const depth = depthAt(x, y);
    if (depth === 0) return "wood2";
    if (depth > 1) return ink;
    return x === 1 || y === 1 ? "sand3" : "sand0";
  });
  // Cracks are two pixels wide, with a light edge on their lower right.
  for (const [shift, ink] of [
    [2, "sand3"],
    [1, "wood3"],
    [0, "wood2"],
  ] as const) {
    for (const crack of CRACKS) {
      for (let i = 0; i + 1 < crack.length; i++) {
        const [[x0, y0], [x1, y1]] = [crack[i], crack[i + 1]];
        line(block, [x0 + shift, y0 + shift], [x1 + shift, y1 + shift], ink);
      }
    }
  }
  return block;
}

/** Nine facets of one gem, those on the left lighter, with one white line along an edge. */
export function crystal({ outline: edge, shade, face, light }: Hue): Picture {
  const gem = new Picture(24, 32);
  const [top, foot]: Point[] = [
    [12, 1],
    [12, 31],
  ];
  const upper: Point[] = [
    [3, 10],
    [8, 12],
    [15, 12],
    [21, 10],
  ];
  const lower: Point[] = [
    [3, 21],
    [8, 22],
    [15, 22],
    [21, 21],
  ];
  const tones = [
    [face, light, face],
    [face, light, shade],
    [shade, face, edge],
  ];
  for (let i = 0; i < 3; i++) {
    const [upperLeft, upperRight] = [upper[i], upper[i + 1]];
    const [lowerLeft, lowerRight] = [lower[i], lower[i + 1]];
    polygon(gem, [top, upperLeft, upperRight], tones[0][i]);
    polygon(gem, [upperLeft, upperRight, lowerRight, lowerLeft], tones[1][i]);
    polygon(gem, [lowerLeft, lowerRight, foot], tones[2][i]);
  }
  outline(gem, edge);
  line(gem, [4, 11], [7, 12], light);
  line(gem, [16, 12], [19, 11], light);
  line(gem, [4, 21], [8, 22], light);
  line(gem, [9, 22], [15, 22], light);
  line(gem, [11, 3], [8, 11], GLINT);
  line(gem, [8, 12], [15, 12], GLINT);
  line(gem, [9, 13], [9, 19], GLINT);
  gem.set(9, 21, GLINT);
  return gem;
}
