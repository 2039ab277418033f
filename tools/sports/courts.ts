// Nets, boards, tables and grounds. The emblem of the cups is a piece of cheese.
import type { Ink } from "../pictures/kit/ink";
import { Picture, TILE } from "../pictures/kit/picture";
import { textGrid } from "../pictures/kit/text-grid";
import { pin } from "./gear";

function draw(width: number, height: number, tone: (x: number, y: number) => Ink | null): Picture {
  return new Picture(width, height).repaint((_, x, y) => tone(x, y));
}

/** Small marks on the ground, each with its corner and its length. */
const SCATTER = [
  [3, 4, 3],
  [17, 2, 4],
  [26, 9, 3],
  [9, 13, 4],
  [20, 17, 3],
  [2, 22, 3],
  [13, 25, 4],
  [25, 27, 3],
] as const;

/** Flat ground with a few marks. */
function ground(face: Ink, mark: Ink, light: Ink): Picture {
  const picture = new Picture(TILE, TILE, face);
  for (const [x, y, length] of SCATTER) {
    picture.fill(x, y, length, 1, light);
    picture.fill(x + 1, y + 1, length, 1, mark);
  }
  return picture;
}

function ice(): Picture {
  const picture = new Picture(TILE, TILE, "sea4");
  for (const [x, y, length] of SCATTER) {
    for (let i = 0; i < length + 3; i++) picture.set(x + i, y + (i >> 1), i % 4 === 3 ? "snow0" : "sea5");
  }
  return picture;
}

interface Planks {
  readonly height: number;
  /** By how much the joint of each row is moved. */
  readonly shift: number;
  readonly joint: Ink;
  /** Colour of a plank's last row of pixels. */
  readonly gap: Ink;
  readonly top?: Ink;
  readonly faces: readonly [Ink, Ink, Ink];
}

function planks({ height, shift, joint, gap, top, faces }: Planks): Picture {
  return draw(TILE, TILE, (x, y) => {
    const row = Math.floor(y / height);
    if ((x + row * shift) % TILE === 0) return joint;
    if (y % height === height - 1) return gap;
    if (top && y % height === 0) return top;
    return faces[row % 3];
  });
}

function cheese(): Picture {
  return textGrid(
    { o: "gold0", a: "gold1", b: "gold2", c: "gold3" },
    `......oo..
     ....oocco.
     ..oocccco.
     oobbbbbbbo
     obbaabbbbo
     obbbbbbaao
     obabbbbbbo
     oooooooooo`,
  );
}

/** The picture at twice its size. */
export function doubled(picture: Picture): Picture {
  return draw(picture.width * 2, picture.height * 2, (x, y) => picture.get(x >> 1, y >> 1));
}

/** The low boards round a field. */
function boards(face: Ink, shade: Ink, top: Ink): Picture {
  const picture = new Picture(64, 16, face);
  picture.fill(0, 0, 64, 2, top);
  picture.fill(0, 13, 64, 3, shade);
  for (const x of [0, 32]) picture.fill(x, 2, 1, 12, shade);
  return picture;
}

function signBoards(): Picture {
  const picture = boards("sail1", "sail0", "sail2").put(cheese(), 11, 4);
  for (let i = 0; i < 5; i++) picture.fill(38 + i * 5, 5, 3, 6, "red2");
  return picture;
}

function rinkBoards(): Picture {
  const picture = boards("sea5", "snow0", "coat1");
  picture.fill(0, 10, 64, 2, "gold2");
  return picture;
}

export function backboard(): Picture {
  const picture = new Picture(36, 22, "red2");
  picture.fill(2, 2, 32, 18, "sea5");
  picture.fill(12, 8, 12, 10, "red2");
  picture.fill(14, 10, 8, 8, "sea5");
  return picture;
}

/** The board over the pins, with a small pin between two cheeses. */
function pinMask(): Picture {
  const picture = new Picture(48, 24, "night1");
  picture.fill(0, 0, 48, 2, "gold2");
  picture.fill(0, 22, 48, 2, "gold1");
  const large = pin();
  const small = draw(6, 13, (x, y) => large.get(x * 2 + 1, y * 2 + 1));
  return picture.put(cheese(), 4, 8).put(small, 23, 6).put(cheese(), 34, 8);
}

function tableTop(): Picture {
  const picture = new Picture(120, 68, "sea5");
  picture.fill(2, 2, 116, 64, "coat1");
  picture.fill(0, 33, 120, 2, "coat2");
  return picture;
}

function cup(): Picture {
  const picture = new Picture(20, 24).put(doubled(cheese()));
  picture.fill(8, 16, 4, 4, "gold1");
  picture.fill(5, 20, 10, 4, "gold2");
  picture.fill(5, 22, 10, 2, "gold1");
  return picture;
}

export const COURTS = {
  rede_volei: () => draw(8, 8, (x, y) => (x === 0 || y === 0 ? "sea5" : null)),
  // Between light grounds and white lines, a dark net is easiest to see. Goals keep the white one.
  rede_escura: () => draw(8, 8, (x, y) => (x % 4 === 0 || y % 4 === 0 ? "stone0" : null)),
  rede_pingpong: () =>
    draw(16, 12, (x, y) => {
      if (y < 3) return "sea5";
      return x % 4 === 0 || y % 4 === 0 ? "stone4" : null;
    }),
  quadra_verde: () => ground("grass1", "turf0", "turf0"),
  quadra_queimada: () =>
    draw(TILE, TILE, (x, y) => {
      const row = y >> 3;
      if (y % 8 === 7 || (x + (row % 2) * 16) % TILE === 0) return "wood2";
      if (y % 8 === 0) return "rock3";
      return row % 3 === 1 ? "wood3" : "rock2";
    }),
  gelo: ice,
  pista_boliche: () =>
    planks({ height: 4, shift: 13, joint: "wood3", gap: "rock3", faces: ["wood4", "skin2", "rock4"] }),
  mascara_boliche: pinMask,
  mureta: signBoards,
  tabuas: rinkBoards,
  tabela: backboard,
  mesa_tampo: tableTop,
  mesa_lado: () => draw(8, 4, (_, y) => (y < 2 ? "coat1" : "coat0")),
  // The surfaces of the blocks on which the courts are.
  chao_saibro: () => ground("rock2", "rock1", "skin1"),
  gramado_claro: () => ground("grass2", "turf0", "turf1"),
  gramado_escuro: () => ground("turf0", "grass1", "grass2"),
  chao_quadra: () => ground("stone1", "stone0", "stone2"),
  chao_ginasio: () =>
    planks({
      height: 8,
      shift: 12,
      joint: "wood1",
      gap: "wood1",
      top: "wood3",
      faces: ["wood2", "wood2", "wood2"],
    }),
  queijo_copa: cup,
} satisfies Record<string, () => Picture>;
