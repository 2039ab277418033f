// The worms. Each is a soft tube along a curve, with a face and things to wear. All look to the left.
import { Drawing, trimmed } from "../../pictures/kit/drawing";
import type { Ink } from "../../pictures/kit/ink";
import type { Point } from "../../pictures/kit/shapes";
import type { Legend } from "../../pictures/kit/text-grid";

type Coat = readonly [edge: Ink, shade: Ink, face: Ink, light: Ink, pale: Ink];

/** Colours of skin that only worms have. */
const ROSE = ["#7a2342", "#d9627c", "#ff8fa0", "#ffbcbc", "#ffe3d8"] as const;

const COATS = {
  pink: ROSE,
  sand: ["rock0", "rock2", "skin1", "skin2", "sail2"],
  red: ["red0", "red1", "red3", ROSE[2], ROSE[3]],
  violet: ["night1", "violet0", "violet1", "violet2", "sea5"],
  green: ["grass0", "grass1", "grass2", "grass3", "grass4"],
  blue: ["coat0", "coat1", "coat2", "sea4", "sea5"],
} as const satisfies Record<string, Coat>;

/** The curve of the body in each pose, from head to tail. */
const POSES = {
  up: [
    [14, 17],
    [16, 25],
    [21, 31],
    [19, 38],
    [25, 42],
    [34, 41],
  ],
  tall: [
    [14, 16],
    [14, 24],
    [17, 32],
    [20, 38],
    [27, 42],
    [36, 41],
  ],
  crawl: [
    [9, 21],
    [13, 30],
    [18, 37],
    [25, 34],
    [31, 27],
    [37, 33],
    [44, 40],
  ],
  hang: [
    [11, 18],
    [10, 27],
    [16, 34],
    [23, 30],
    [24, 21],
    [29, 16],
    [34, 22],
    [33, 31],
  ],
  peek: [
    [18, 17],
    [18, 26],
    [18, 34],
    [18, 44],
  ],
  fly: [
    [10, 14],
    [17, 20],
    [26, 18],
    [34, 24],
    [43, 22],
  ],
} as const satisfies Record<string, readonly Point[]>;

const EYES = {
  open: "kww.kww\nkkw.kkw\nkkw.kkw\nwww.www",
  side: "wkk.wkk\nwkk.wkk\nwww.www",
  happy: ".k...k.\nk.k.k.k",
  scared: "wwwwwww\nwkwwwkw\nwwwwwww\nwwwwwww",
  heart: "r.r.r.r\nrrr.rrr\n.r...r.",
  tired: "kkk.kkk\nwkw.wkw",
} as const;
const EYE_INKS: Legend = { k: "night0", w: "sea5", r: "heart1" };

const MOUTHS = {
  smile: "k...k\n.kkk.",
  open: "kkkk\nkrrk\n.kk.",
  o: ".k.\nk.k\n.k.",
  flat: "kkkk",
  wave: ".k.k.\nk.k.k",
} as const;
const MOUTH_INKS: Legend = { k: ROSE[0], r: "heart1" };

interface Thing {
  /** Place of the thing, from the upper left corner of the eyes. */
  readonly at: Point;
  readonly text: string;
  readonly inks: Legend;
  /** The part of the face that the thing hides. */
  readonly hides?: "eyes" | "mouth";
}

const THINGS = {
  hat: {
    at: [-3, -11],
    text: `...kkkkkkkk..
           ...knnnnnvk..
           ...knnnnnvk..
           ...knnnnnvk..
           ...krrrrrRk..
           ...krrrrrRk..
           kkkkkkkkkkkkk
           knnnnnnnnnnvk
           .kkkkkkkkkkk.`,
    inks: { k: "night0", n: "night1", v: "night2", r: "red2", R: "red3" },
  },
  tie: {
    at: [-1, 9],
    text: `kk...kk
           krkkkrk
           krrRrrk
           krkkkrk
           kk...kk`,
    inks: { k: "red0", r: "red2", R: "gold2" },
  },
  bow: {
    at: [3, -6],
    text: `kk...kk
           kvkkkvk
           kvvVvvk
           kvkkkvk
           kk...kk`,
    inks: { k: "night1", v: "violet1", V: "violet2" },
  },
  glasses: {
    at: [-2, 2],
    text: `.kkkk.kkkk
           kcccckcccck
           kccKckccKck
           kcccckcccck
           .kkkk.kkkk`,
    inks: { k: "wood0", c: "sea4", K: "night0" },
    hides: "eyes",
  },
  cap: {
    at: [-3, -5],
    text: `....kkkkk...
           ..kkggggGkk.
           .kgggggggGGk
           kkkkkkkkkkkk
           kGGGGk......
           .kkkk.......`,
    inks: { k: "coat0", g: "coat1", G: "coat2" },
  },
  flower: {
    at: [4, -7],
    text: `..rr...
           .rRRr..
           rRggRr.
           .rRRr..
           ..rrs..
           ....s..`,
    inks: { r: "heart1", R: "heart2", g: "gold2", s: "grass1" },
  },
  straw: {
    at: [-3, -6],
    text: `...kkkkkkk...
           ..kyYYYYyyk..
           ..krrrrrrrk..
           kkkkkkkkkkkkk
           kyYYYYYYyyyyk
           .kkkkkkkkkkk.`,
    inks: { k: "wood1", y: "sand1", Y: "sand2", r: "red2" },
  },
  phones: {
    at: [-2, -3],
    text: `..kkkkkkkk..
           .k........k.
           kk........kk
           kgk......kgk
           kgk......kgk
           kgk......kgk
           .k........k.`,
    inks: { k: "stone0", g: "gem1" },
  },
  tuft: {
    at: [2, -5],
    text: `k..k..k
           ok.k.ko
           .okoko.
           ..ooo..`,
    inks: { k: "wood1", o: "wood2" },
  },
  moustache: {
    at: [-1, 7],
    text: `.kk.kk.
           kkkkkkk
           k.....k`,
    inks: { k: "wood1" },
    hides: "mouth",
  },
  scarf: {
    at: [-2, 9],
    text: `kkkkkkkkk
           kgGgGgGgk
           kkkkkkkkk
           .....kGk.
           .....kgk.
           .....kkk.`,
    inks: { k: "grass0", g: "grass1", G: "gold2" },
  },
} as const satisfies Record<string, Thing>;

interface Worm {
  readonly coat?: keyof typeof COATS;
  readonly pose?: keyof typeof POSES;
  readonly look?: keyof typeof EYES;
  readonly says?: keyof typeof MOUTHS;
  readonly things?: readonly (keyof typeof THINGS)[];
}

const RADIUS = 6;
/** Length of the part at the end where the tail becomes narrower. */
const TAIL = 12;
const SAMPLES = 90;

/** A smooth curve through all points. */
function curve(points: readonly Point[]): Point[] {
  const at = (i: number) => points[Math.max(0, Math.min(points.length - 1, i))];
  return Array.from({ length: SAMPLES + 1 }, (_, i) => {
    const along = (i / SAMPLES) * (points.length - 1);
    const k = Math.min(points.length - 2, Math.floor(along));
    const t = along - k;
    const through = (axis: 0 | 1) => {
      const [p0, p1, p2, p3] = [at(k - 1)[axis], at(k)[axis], at(k + 1)[axis], at(k + 2)[axis]];
      const bend = (2 * p0 - 5 * p1 + 4 * p2 - p3) * t * t + (3 * p1 - p0 - 3 * p2 + p3) * t * t * t;
      return 0.5 * (2 * p1 + (p2 - p0) * t + bend);
    };
    return [through(0), through(1)];
  });
}

/** The body, with light from the upper left, rings, and a pale band. */
function body(pose: readonly Point[], [edge, shade, face, light]: Coat): Drawing {
  const path = curve(pose);
  let length = 0;
  const along = path.map(([x, y], i) => {
    const before = path[i - 1];
    if (before) length += Math.hypot(x - before[0], y - before[1]);
    return length;
  });
  const radii = along.map((at) => RADIUS * Math.min(1, 0.55 + (0.45 * (length - at)) / TAIL));

  const tone = (x: number, y: number): Ink | null => {
    let nearest = -1;
    let distance = 1;
    path.forEach(([cx, cy], i) => {
      const away = Math.hypot(x - cx, y - cy) / radii[i];
      if (away > distance || (away === distance && nearest >= 0)) return;
      nearest = i;
      distance = away;
    });
    if (nearest < 0) return null;
    const [cx, cy] = path[nearest];
    const lit = (-(x - cx) * 0.6 - (y - cy) * 0.75) / radii[nearest];
    const at = along[nearest];
    const saddle = at > length * 0.42 && at < length * 0.42 + 7;
    if (at > 8 && at % 5 < 0.9 && lit < 0.35) return shade;
    if (lit > 0.5) return saddle ? "sea5" : light;
    if (lit < -0.42) return shade;
    return saddle ? light : face;
  };
  return new Drawing(52, 48).repaint((_, x, y) => tone(x, y)).rim(edge);
}

export function worm({
  coat = "pink",
  pose = "up",
  look = "open",
  says = "smile",
  things = [],
}: Worm): Drawing {
  const drawing = body(POSES[pose], COATS[coat]);
  const [headX, headY] = POSES[pose][0];
  const [x, y] = [headX - 5, headY - 4];
  const worn: readonly Thing[] = things.map((name) => THINGS[name]);
  const hidden = (part: "eyes" | "mouth") => worn.some(({ hides }) => hides === part);
  if (!hidden("eyes")) drawing.typed(x, y, EYES[look], EYE_INKS);
  if (!hidden("mouth")) drawing.typed(x + 1, y + 5, MOUTHS[says], MOUTH_INKS);
  for (const { at, text, inks } of worn) drawing.typed(x + at[0], y + at[1], text, inks);
  return trimmed(drawing);
}

/** The hero always wears his tie and his hat. */
export const wrigglet = (as: Worm): Drawing => worm({ ...as, things: ["tie", "hat"] });
