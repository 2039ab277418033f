// Balls, the puck and the shuttlecock: strips of four frames in which each rolls or turns.
import type { Ink } from "../pictures/kit/ink";
import { outline } from "../pictures/kit/light";
import { Picture } from "../pictures/kit/picture";
import { limb, polygon } from "../pictures/kit/shapes";
import { textGrid } from "../pictures/kit/text-grid";

type Tones = readonly [shade: Ink, face: Ink, light: Ink];
/** The colours at a point of a ball with radius 1. z points at the viewer. */
type Skin = (x: number, y: number, z: number) => Tones;

const FRAMES = 4;
/** The ball is turned by this angle at first, so that no seam is in the middle of the first frame. */
const FIRST_ANGLE = 0.35;

/** A ball that rolls towards the viewer. `turn` is the part of a full turn after which it looks the same. */
function ball(size: number, edge: Ink, turn: number, skin: Skin): Picture {
  const strip = new Picture(size * FRAMES, size);
  for (let frame = 0; frame < FRAMES; frame++) {
    const angle = (frame / FRAMES) * turn * 2 * Math.PI + FIRST_ANGLE;
    strip.put(outline(ballFrame(size, angle, skin), edge), frame * size, 0);
  }
  return strip;
}

function ballFrame(size: number, angle: number, skin: Skin): Picture {
  return new Picture(size, size).repaint((_, column, row) => {
    const x = ((column + 0.5) * 2) / size - 1;
    const y = 1 - ((row + 0.5) * 2) / size;
    const distance = x * x + y * y;
    if (distance > 1) return null;
    const z = Math.sqrt(1 - distance);
    const [shade, face, light] = skin(
      x,
      y * Math.cos(angle) - z * Math.sin(angle),
      y * Math.sin(angle) + z * Math.cos(angle),
    );
    const lit = -0.5 * x + 0.62 * y + 0.6 * z;
    if (lit < 0.22) return shade;
    return lit > 0.86 ? light : face;
  });
}

const WHITE: Tones = ["stone3", "sail2", "sea5"];
const HOLE: Tones = ["night0", "night0", "night0"];
const PANELS: readonly Tones[] = [["gold1", "gold2", "gold3"], ["coat0", "coat1", "coat2"], WHITE, WHITE];

/** Whether a point is near the middle of a side of a cube round the ball. */
function onPatch(x: number, y: number, z: number): boolean {
  return Math.max(Math.abs(x * 0.94 + y * 0.2), Math.abs(y * 0.94 - x * 0.2), Math.abs(z)) > 0.86;
}

/** The number of the slice round the ball's axis in which a point is. */
function slice(y: number, z: number, parts: number): number {
  return Math.floor(((Math.atan2(y, z) / (2 * Math.PI) + 1) % 1) * parts);
}

const FINGER_HOLES = [
  [0.12, 0.5],
  [-0.22, 0.45],
  [0, 0.1],
] as const;

function inHole(x: number, y: number, z: number): boolean {
  return z > 0 && FINGER_HOLES.some(([hx, hy]) => Math.hypot(x - hx, y - hy) < 0.13);
}

const SHUTTLE = 12;

/** The shuttlecock's feathers, which turn round a cork. */
function shuttle(): Picture {
  const strip = new Picture(SHUTTLE * FRAMES, SHUTTLE);
  for (let frame = 0; frame < FRAMES; frame++) {
    const one = new Picture(SHUTTLE, SHUTTLE);
    const skirt = [
      [1, 0],
      [11, 0],
      [8, 8],
      [4, 8],
    ] as const;
    polygon(one, skirt, "sea5");
    for (const rib of [2, 5, 8]) {
      const x = rib + (frame % 3);
      one.fill(x, 1, 1, 2, "snow0");
      one.set(Math.round(6 + (x - 6) * 0.6), 5, "snow0");
    }
    one.fill(3, 4, 6, 1, "stone3");
    limb(
      one,
      [
        [6, 9.2, 2.2],
        [6, 9.4, 2.2],
      ],
      "sail1",
    );
    one.fill(4, 8, 4, 1, "red2");
    strip.put(outline(one, "stone2"), frame * SHUTTLE, 0);
  }
  return strip;
}

/** The puck is as bright as cheese, since a dark one can't be seen at dark feet. */
function puck(): Picture {
  const disc = textGrid(
    { o: "night0", a: "gold1", b: "gold2", c: "gold3" },
    `...oooooo...
     .oobbccbboo.
     obbbbccbbbbo
     oabbbbbbbbao
     oaaaaaaaaaao
     .ooaaaaaaoo.
     ...oooooo...`,
  );
  return new Picture(12, 12).put(disc, 0, 3);
}

export const BALLS = {
  bola_futebol: () =>
    ball(16, "stone1", 0.25, (x, y, z) => (onPatch(x, y, z) ? ["night0", "stone0", "stone1"] : WHITE)),
  bola_volei: () =>
    ball(16, "coat0", 0.25, (x, y, z) => (Math.abs(x) > 0.86 ? WHITE : PANELS[slice(y, z, 16) % 4])),
  bola_basquete: () =>
    ball(16, "red0", 0.25, (x, y, z) =>
      Math.min(Math.abs(x), Math.abs(y), Math.abs(z)) < 0.09
        ? ["night0", "red0", "red0"]
        : ["clay0", "gold1", "skin1"],
    ),
  bola_queimada: () =>
    ball(16, "red0", 0.5, (x, y) => (Math.abs(y * 0.8 + x * 0.6) < 0.16 ? WHITE : ["red1", "red2", "red3"])),
  bola_tenis: () =>
    ball(10, "grass1", 0.5, (x, y, z) =>
      Math.abs(y * y - z * z * 0.55 + x * 0.5) < 0.12 ? WHITE : ["grass3", "grass4", "gold3"],
    ),
  bola_pingpong: () => ball(8, "gold0", 0.25, () => ["gold1", "sail2", "sea5"]),
  bola_boliche: () =>
    ball(14, "night0", 1, (x, y, z) => (inHole(x, y, z) ? HOLE : ["night2", "violet0", "violet1"])),
  peteca: shuttle,
  disco: puck,
} satisfies Record<string, () => Picture>;
