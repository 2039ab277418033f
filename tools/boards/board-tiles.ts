// The surfaces of the boards' blocks: polished stone for the squares, planks for the edge, and what lies round a board.
// The squares' colours let white and black mice stand out equally. The ground is duller, so that it draws no eyes.
import { writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { shows } from "../figures/make-figures";
import type { Ink } from "../pictures/kit/ink";
import { Picture } from "../pictures/kit/picture";
import { encodePng } from "../pictures/kit/png";

const SIZE = 32;
const LAST = SIZE - 1;
/** Height of a plank in pixels. */
const PLANK = 16;

type Tones = readonly [dark: Ink, shade: Ink, face: Ink, light: Ink];

function draw(tone: (x: number, y: number) => Ink): Picture {
  return new Picture(SIZE, SIZE).repaint((_, x, y) => tone(x, y));
}

/** A number from 0 to 1 that depends on the place and the seed only. */
function noise(x: number, y: number, seed: number): number {
  let mixed = Math.imul(x * 374761393 + y * 668265263 + seed * 974634777, 1274126177);
  mixed ^= mixed >>> 13;
  return (Math.imul(mixed, 1274126177) >>> 0) / 4294967296;
}

/** A slab in one colour with a light edge at the top and left, a dark one at the bottom and right, and a few veins. */
function slab([dark, shade, face, light]: Tones, seed: number): Picture {
  const vein = (x: number, y: number) => {
    const across = Math.abs(
      ((x * 2 + y * 3 + seed * 7) % 37) - 18 + Math.round(3 * Math.sin((x + seed * 5) / 5)),
    );
    return across === 0 && noise(x >> 2, y >> 2, seed) > 0.62;
  };
  return draw((x, y) => {
    if (x === LAST || y === LAST) return dark;
    if (x === 0 || y === 0) return light;
    if (x === LAST - 1 || y === LAST - 1 || vein(x, y)) return shade;
    return noise(x, y, seed) > 0.985 ? light : face;
  });
}

/** Two horizontal planks whose joints are at different places. */
function planks([dark, shade, face, light]: Tones): Picture {
  return draw((x, y) => {
    const row = y % PLANK;
    if (row === PLANK - 1) return dark;
    if (row === 0) return light;
    if (row === PLANK - 2) return shade;
    if ((x + (y < PLANK ? 0 : 13)) % SIZE === 5) return dark;
    return (row === 5 || row === 10) && noise(x >> 3, y, 3) > 0.45 ? shade : face;
  });
}

/** Mown grass: one colour with a few short blades. */
function lawn([shade, face, light]: readonly [Ink, Ink, Ink], seed: number): Picture {
  const blade = (x: number, y: number) => noise(x, y >> 1, seed) > 0.97;
  return draw((x, y) => {
    if (blade(x, y)) return light;
    return blade(x - 1, y) ? shade : face;
  });
}

const LEAVES = 70;

/** Small leaves that lie over each other, each lit from the upper left. */
function hedge(): Picture {
  const [dark, shade, face, light]: Tones = ["#2c5a37", "#38703f", "#4a8a4a", "#6ba85a"];
  const picture = draw((x, y) => (noise(x >> 1, y >> 1, 4) > 0.7 ? dark : shade));
  for (let i = 0; i < LEAVES; i++) {
    const [left, top] = [Math.floor(SIZE * noise(i, 1, 2)), Math.floor(SIZE * noise(i, 5, 3))];
    for (let x = 0; x < 3; x++) {
      for (let y = 0; y < 3; y++) {
        picture.set((left + x) % SIZE, (top + y) % SIZE, x + y === 1 ? light : face);
      }
    }
    picture.set((left + 2) % SIZE, (top + 3) % SIZE, dark);
  }
  return picture;
}

const PETALS = ["#f7a8b8", "#fff3e0", "#e8607a"] as const;
/** The top left corner of each blossom. */
const BLOSSOMS = [
  [3, 2],
  [14, 5],
  [25, 1],
  [8, 12],
  [20, 14],
  [1, 21],
  [13, 23],
  [24, 24],
] as const;

function roses(): Picture {
  const picture = hedge();
  BLOSSOMS.forEach(([x, y], i) => {
    const petal = PETALS[i % PETALS.length];
    picture.fill(x, y + 2, 5, 4, "#2c5a37");
    picture.fill(x + 1, y, 3, 5, petal);
    picture.fill(x, y + 1, 5, 3, petal);
    picture.set(x + 2, y + 2, "#f5b93a");
  });
  return picture;
}

/** A cloth with red and white squares. */
function cloth(): Picture {
  return draw((x, y) => {
    const stripes = ((x >> 3) % 2) + ((y >> 3) % 2);
    return (["#d9534f", "#ef9a94", "#fff3e0"] as const)[stripes];
  });
}

/** A quarter of a cloth that lies on the ground. Its outer sides have a hem, and the light comes from the lower left. */
function lying(quarter: Picture, right: boolean, lower: boolean): Picture {
  const [shadowRight, shadowAbove] = [right ? 2 : 0, lower ? 0 : 1];
  return quarter.repaint((ink, x, y) => {
    const [across, down] = [right ? LAST - x : x, lower ? LAST - y : y];
    if (across < shadowRight || down < shadowAbove) return "#5f5f3d";
    return across === shadowRight || down === shadowAbove ? "#a8403f" : ink;
  });
}

const MIDDLE = SIZE / 2;

/** Something round on the cloth, seen from above. `tone` gets a pixel's distance from its middle and its angle in
 * whole sixteenths of a turn. */
function onCloth(reach: number, tone: (distance: number, angle: number) => Ink | null): Picture {
  const away = (x: number, y: number) => Math.hypot(x + 0.5 - MIDDLE, y + 0.5 - MIDDLE);
  return cloth().repaint((ink, x, y) => {
    const angle = Math.floor((Math.atan2(y + 0.5 - MIDDLE, x + 0.5 - MIDDLE) / Math.PI + 1) * 8);
    const thing = away(x, y) < reach ? tone(away(x, y), angle) : null;
    return thing ?? (away(x - 2, y + 2) < reach ? "#b9545a" : ink);
  });
}

/** A cheese from which somebody has already eaten. */
function cheese(): Picture {
  const picture = onCloth(13, (distance, angle) => {
    if (angle === 8 || angle === 9) return null;
    const cut = angle === 7 || angle === 10;
    return distance > 12 ? "#8a5a00" : distance > 10 || cut ? "#e09a22" : "#ffd23f";
  });
  for (const [x, y, size] of [
    [10, 10, 3],
    [18, 7, 2],
    [8, 18, 2],
    [14, 22, 3],
  ] as const) {
    picture.fill(x, y, size, size, "#e09a22");
  }
  return picture;
}

/** A basket full of apples. */
function basket(): Picture {
  const picture = onCloth(14, (distance, angle) => {
    if (distance > 13) return "#351d17";
    if (distance > 10) return angle % 2 === 0 ? "#b9783f" : "#e2b07a";
    return distance > 9 ? "#351d17" : "#5a3220";
  });
  for (const [x, y] of [
    [9, 10],
    [17, 9],
    [10, 17],
    [17, 17],
  ] as const) {
    picture.fill(x + 1, y, 4, 6, "#e2483a");
    picture.fill(x, y + 1, 6, 4, "#e2483a");
    picture.fill(x + 1, y + 1, 2, 2, "#ff8a6a");
  }
  return picture;
}

/** Short waves that lie in rows. */
function sea(x: number, y: number): Ink {
  const row = y >> 3;
  const crest = (x + 13 * row) % SIZE;
  const bend = crest < 3 || crest > 8 ? 1 : 0;
  if (crest < 12 && y % 8 === 3 + bend) return "#5cb8cf";
  return crest < 11 && y % 8 === 4 + bend ? "#2683ab" : "#3097bb";
}

function sand(x: number, y: number): Ink {
  const grain = noise(x >> 1, y, 6);
  return grain > 0.975 ? "#fff3c4" : grain < 0.03 ? "#dcc07c" : "#f2dd9c";
}

/** The corners of a tile that are land: 1 is the upper left one, 2 the upper right, 4 the lower right, 8 the lower
 * left. A coast doesn't need the tiles whose land touches at one point only. */
const COASTS = [0, 1, 2, 3, 4, 6, 7, 8, 9, 11, 12, 13, 14, 15] as const;

/** A tile of a coast that runs on in its neighbours: sand, the wet edge, foam, shallow water and the sea. */
function coast(corners: number): Picture {
  const height = (corner: number) => (corners & corner ? 1 : -1);
  return draw((x, y) => {
    const [right, down] = [(x + 0.5) / SIZE, (y + 0.5) / SIZE];
    const upper = height(1) * (1 - right) + height(2) * right;
    const lower = height(8) * (1 - right) + height(4) * right;
    const waves = 0.09 * (Math.sin(4 * Math.PI * right) + Math.sin(4 * Math.PI * down));
    const land = upper * (1 - down) + lower * down + waves;
    if (land > 0.5) return sand(x, y);
    if (land > 0.18) return "#dfc283";
    if (land > 0) return "#fbfff4";
    if (land > -0.42) return "#74d0d0";
    if (land > -0.52 && noise(x >> 2, y >> 2, 8) > 0.3) return "#d3f3ec";
    return land > -0.7 ? "#4cb3c8" : sea(x, y);
  });
}

const COAST_TILES = Object.fromEntries(
  COASTS.map((corners) => [`tile_board_coast_${corners}`, () => coast(corners)]),
);

const TILES: Readonly<Record<string, () => Picture>> = {
  tile_board_light: () => slab(["#b39a6b", "#e2cf9f", "#f3e4bd", "#fffaeb"], 3),
  tile_board_dark: () => slab(["#1f5c63", "#2f7f83", "#3f9a98", "#6cc2b8"], 5),
  tile_board_wood_light: () => slab(["#a8683f", "#dba56b", "#ecc28b", "#fbe0b4"], 7),
  tile_board_wood_dark: () => slab(["#4a1f2b", "#7a2f36", "#9a4240", "#c2665a"], 9),
  tile_board_rim: () => planks(["#351d17", "#5a3220", "#8a4f2a", "#b9783f"]),
  tile_board_lawn_light: () => lawn(["#74a85a", "#80b464", "#93c474"], 3),
  tile_board_lawn_dark: () => lawn(["#659a50", "#71a659", "#80b464"], 5),
  tile_board_hedge: hedge,
  tile_board_roses: roses,
  tile_board_cloth_basket: () => lying(basket(), false, false),
  tile_board_cloth_right: () => lying(cloth(), true, false),
  tile_board_cloth_left: () => lying(cloth(), false, true),
  tile_board_cloth_cheese: () => lying(cheese(), true, true),
  ...COAST_TILES,
};

export const BOARD_TILES = Object.entries(TILES).map(([key, picture]) => ({
  key,
  file: fileURLToPath(new URL(`../../src/engine/modes/boards/assets/pixel/${key}.png`, import.meta.url)),
  picture,
}));

export function makeBoardTiles(): void {
  for (const { file, picture } of BOARD_TILES) {
    const drawn = picture();
    if (!shows(file, drawn)) writeFileSync(file, encodePng(drawn));
  }
}
