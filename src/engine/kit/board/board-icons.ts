// Icons of the board games and sports on a grid of 32, in the flat planes of the common ones.
import { ICONS } from "../cards/icons";
import { type Cutout, type Plane, round } from "../cards/shapes";

const BODY = "5,14 27,14 27,29 5,29";
const SHUT = "8,15 8,8 13,3 19,3 24,8 24,15 19.5,15 19.5,9.5 17.5,7.5 14.5,7.5 12.5,9.5 12.5,15";
const OPEN = "8,15 8,8 13,3 19,3 24,8 24,11 19.5,11 19.5,9.5 17.5,7.5 14.5,7.5 12.5,9.5 12.5,15";
const UNDO =
  "2,12 12,3 12,8.5 21,8.5 29.5,15 29.5,21.5 22,28.5 9,28.5 9,22.5 20,22.5 23,20 23,17 20,14.5 12,14.5 12,21";
const ARROW = "3,12 16,12 16,4 30,16 16,28 16,20 3,20";
const ARC_HEAD = "2,12 14,12 10,1";
const FLAG = { pole: "5,2 9,2 9,31 5,31", cloth: "9,4 29,4 24,11 29,18 9,18" };
const FLAME = "17,1 25,12 26,19 20,26 12,26 6,19 8,11 12,14";
const CHEESE = "2,18 21,5 30,13 30,28 2,28";
const BREAD = "3,11 8,5 24,5 29,11 29,15 26,18 26,28 6,28 6,18 3,15";
const CROWN = "2,8 10,15 16,4 22,15 30,8 27,27 5,27";
const BAG = "10,3 22,3 22,8 27,13 29,29 3,29 5,13 10,8";
const PIN = "10,2 22,2 27,7 27,14 16,31 5,14 5,7";
const BULB = "10,2 22,2 28,8 28,15 21,22 21,30 11,30 11,22 4,15 4,8";
const HOOK = "7,10 12,2 23,2 28,8 28,14 21,19 21,22 12,22 12,16 20,11.5 19,9 16,9 14,13";
const POINT = "12,24 21,24 21,31 12,31";
const JIGSAW = "3,9 11,9 11,4 14,1 18,1 21,4 21,9 29,9 29,29 3,29";
const HORN = "2,11 11,11 24,3 24,28 11,21 2,21";
const HEAD = "10,3 22,3 25,7 25,13 20,18 12,18 7,13 7,7";
const SHOULDERS = "3,31 5,22 12,18 20,18 27,22 29,31";

/** The points of a piece of a thick ring, from one angle to another. */
function arc(from: number, to: number): string {
  const places = Array.from({ length: 8 }, (_, i) => from + ((to - from) * i) / 7);
  const along = (radius: number, angles: readonly number[]) =>
    angles.map((angle) => {
      const [x, y] = [16 + radius * Math.cos(angle), 17 + radius * Math.sin(angle)];
      return `${x.toFixed(1)},${y.toFixed(1)}`;
    });
  return [...along(13, places), ...along(7.5, places.toReversed())].join(" ");
}

function mirrored(points: string): string {
  return points.replace(/([\d.-]+),/g, (_, x: string) => `${(32 - Number(x)).toFixed(1)},`);
}

function turn(shape: (points: string) => string): Cutout {
  const parts = [shape(arc(-2.2, 2.5)), shape(ARC_HEAD)];
  return { outline: parts, planes: parts.map((points): Plane => ["sail2", points]) };
}

/** An icon whose first shape is also its whole outline. */
function one(paint: Plane[0], points: string, ...more: Plane[]): Cutout {
  return { outline: [points], planes: [[paint, points], ...more] };
}

function padlock(shackle: string): Cutout {
  return {
    outline: [BODY, shackle],
    planes: [
      ["stone3", shackle],
      ["gold2", BODY],
      ["gold1", "16,29 27,18 27,29"],
      ["wood0", "14,18 18,18 18,25 14,25"],
    ],
  };
}

function person(coat: Plane[0], shade: Plane[0]): Cutout {
  return {
    outline: [HEAD, SHOULDERS],
    planes: [
      [coat, SHOULDERS],
      [shade, "16,18 20,18 27,22 29,31 16,31"],
      ["wood4", HEAD],
    ],
  };
}

export const BOARD_ICONS = {
  locked: padlock(SHUT),
  unlocked: padlock(OPEN),
  turnLeft: turn((points) => points),
  turnRight: turn(mirrored),
  undo: one("sail2", UNDO),
  /** For pale buttons, on which the common one would be only a line. */
  rewind: one("sea1", UNDO),
  go: one("grass2", ARROW, ["grass1", "3,16 30,16 16,28 16,20 3,20"]),
  whiteFlag: {
    outline: Object.values(FLAG),
    planes: [
      ["wood3", FLAG.pole],
      ["sail2", FLAG.cloth],
      ["sail0", "9,13 25.5,13 29,18 9,18"],
    ],
  },
  half: one("sail2", round(16, 16, 13), ["wood0", "16,2 21,3.5 28.5,10.6 28.5,21.4 21,28.5 16,30"]),
  house: {
    outline: ["1,16 16,2 31,16 27,16 27,30 5,30 5,16"],
    planes: [
      ["sail1", "5,14 27,14 27,30 5,30"],
      ["red2", "1,16 16,2 31,16"],
      ["red1", "16,2 31,16 16,16"],
      ["wood2", "13,20 19,20 19,30 13,30"],
    ],
  },
  dice: {
    outline: ["16,1 30,9 30,23 16,31 2,23 2,9"],
    planes: [
      ["sail2", "16,1 30,9 16,17 2,9"],
      ["sail1", "2,9 16,17 16,31 2,23"],
      ["sail0", "30,9 16,17 16,31 30,23"],
      ["red2", "16,6 20,9 16,12 12,9"],
      ["wood0", "5,14 8,16 8,19 5,17"],
      ["wood0", "10,22 13,24 13,27 10,25"],
      ["wood0", "21,18 25,16 25,20 21,22"],
    ],
  },
  people: person("coat1", "coat0"),
  robot: {
    outline: ["5,9 27,9 27,29 5,29", "14,2 18,2 18,9 14,9"],
    planes: [
      ["red2", "14,2 18,2 18,9 14,9"],
      ["stone3", "5,9 27,9 27,29 5,29"],
      ["stone2", "16,29 27,18 27,29"],
      ["coat2", "9,13 14,13 14,18 9,18"],
      ["coat2", "18,13 23,13 23,18 18,18"],
      ["stone0", "10,22 22,22 22,25 10,25"],
    ],
  },
  bag: one(
    "wood2",
    BAG,
    ["wood3", "10,3 22,3 22,8 25,11 25,18 7,18 7,11 10,8"],
    ["gold2", "13,15 19,15 19,22 13,22"],
  ),
  crumb: one(
    "wood2",
    BREAD,
    ["wood4", "6,11 9,8 23,8 26,11 26,14 23,16 23,25 9,25 9,16 6,14"],
    ["wood3", "12,12 15,12 13,21 10,21"],
  ),
  cheese: one(
    "gold2",
    CHEESE,
    ["gold3", "2,18 21,5 30,13 30,16 2,20"],
    ["gold1", round(10, 24, 3)],
    ["gold1", round(22, 21, 3.4)],
  ),
  pin: one("red2", PIN, ["red1", "16,2 22,2 27,7 27,14 16,31"], ["sail2", round(16, 11, 4.6)]),
  bulb: one(
    "stone2",
    BULB,
    ["gold2", "10,2 22,2 28,8 28,15 21,22 11,22 4,15 4,8"],
    ["gold3", "10,2 16,2 9,14 4,13 4,8"],
  ),
  crown: one("gold2", CROWN, ["gold1", "16,27 16,20 28.5,17 27,27"], ["red2", round(16, 21, 3)]),
  campfire: {
    outline: [FLAME, "2,25 30,25 30,30 2,30"],
    planes: [
      ["red2", FLAME],
      ["gold2", "16,9 21,17 19,25 13,25 11,18"],
      ["wood2", "2,25 30,25 30,30 2,30"],
    ],
  },
  quest: {
    outline: [HOOK, POINT],
    planes: [
      ["coat2", HOOK],
      ["coat2", POINT],
    ],
  },
  cart: {
    outline: ["1,4 8,4 10,9 30,9 26,21 11,21 6,8 1,8", round(13, 26, 3.5), round(24, 26, 3.5)],
    planes: [
      ["sail1", "1,4 8,4 10,9 13,21 11,21 6,8 1,8"],
      ["gold2", "10,9 30,9 26,21 13,21"],
      ["stone1", round(13, 26, 3.5)],
      ["stone1", round(24, 26, 3.5)],
    ],
  },
  puzzle: one("grass2", JIGSAW, ["grass1", "29,9 29,29 9,29"], ["grass0", round(16, 22, 4)]),
  trap: one(
    "wood3",
    "2,12 30,12 30,24 2,24",
    ["stone3", "6,9 22,9 22,14 6,14"],
    ["gold2", "22,15 28,15 28,21 22,21"],
  ),
  shout: {
    outline: [HORN, "26,11 30,13 30,18 26,20"],
    planes: [
      ["red2", HORN],
      ["gold2", "2,11 8,11 8,21 2,21"],
      ["gold3", "26,11 30,13 30,18 26,20"],
    ],
  },
  calendar: {
    outline: ["3,6 29,6 29,30 3,30", "8,2 12,2 12,8 8,8", "20,2 24,2 24,8 20,8"],
    planes: [
      ["sail2", "3,6 29,6 29,30 3,30"],
      ["red2", "3,6 29,6 29,14 3,14"],
      ["stone3", "8,2 12,2 12,10 8,10"],
      ["stone3", "20,2 24,2 24,10 20,10"],
      ["gold2", "12,18 21,18 21,27 12,27"],
    ],
  },
  smile: one(
    "gold2",
    round(16, 16, 14),
    ["wood0", "9,10 13,10 13,15 9,15"],
    ["wood0", "19,10 23,10 23,15 19,15"],
    ["wood0", "7,18 10,18 13,22 19,22 22,18 25,18 20,26 12,26"],
  ),
  burrow: one(
    "wood2",
    "1,21 6,10 13,5 21,5 27,11 31,21 31,28 1,28",
    ["wood3", "1,21 6,10 13,5 21,5 27,11 24,12 16,9 8,14 5,28 1,28"],
    ["wood0", "9,28 9,19 13,14 20,14 24,19 24,28"],
  ),
  cheddar: one(
    "gold1",
    "2,13 18,5 30,11 30,23 15,30 2,24",
    ["gold3", "2,13 18,5 30,11 15,18"],
    ["gold0", "15,18 30,11 30,23 15,30"],
  ),
  mozzarella: {
    outline: [round(16, 20, 11), "12,2 20,2 18,11 14,11"],
    planes: [
      ["sail1", "12,2 20,2 18,11 14,11"],
      ["sail2", round(16, 20, 11)],
      ["sail0", "26,16 26,24 20,30 12,30 9,27 18,26 24,20"],
    ],
  },
  clover: {
    outline: [
      round(10, 10, 7),
      round(22, 10, 7),
      round(10, 20, 7),
      round(22, 20, 7),
      "14,16 18,16 21,31 16,31",
    ],
    planes: [
      ["grass0", "14,16 18,16 21,31 16,31"],
      ["grass2", round(10, 10, 7)],
      ["grass1", round(22, 10, 7)],
      ["grass1", round(10, 20, 7)],
      ["grass2", round(22, 20, 7)],
    ],
  },
  smelly: one(
    "sail1",
    CHEESE,
    ["sail2", "2,18 21,5 30,13 30,16 2,20"],
    ["grass1", round(10, 24, 3)],
    ["grass1", round(22, 21, 3.4)],
    ["grass0", "15,13 20,10 23,13 18,15"],
  ),
  bandage: one(
    "wood4",
    "3,19 19,3 25,3 29,7 29,13 13,29 7,29 3,25",
    ["sail2", "10,15 17,8 24,15 17,22"],
    ["red2", "15,12 19,12 19,18 15,18"],
  ),
  gift: {
    outline: ["3,10 29,10 29,30 3,30", "7,2 14,4 16,10 5,10", "25,2 18,4 16,10 27,10"],
    planes: [
      ["gold2", "7,2 14,4 16,10 5,10"],
      ["gold1", "25,2 18,4 16,10 27,10"],
      ["red2", "3,10 29,10 29,30 3,30"],
      ["red1", "3,17 29,17 29,30 3,30"],
      ["gold2", "13,10 19,10 19,30 13,30"],
    ],
  },
  chart: one(
    "wood4",
    "2,7 11,3 21,7 30,3 30,25 21,29 11,25 2,29",
    ["wood3", "11,3 21,7 21,29 11,25"],
    ["red2", round(23, 13, 3)],
    ["wood1", "5,21 9,18 9,21 5,24"],
    ["wood1", "13,16 18,17 18,20 13,19"],
  ),
  card: one("sail2", "7,2 25,2 25,30 7,30", ["red2", "16,8 22,16 16,24 10,16"]),
  beware: one(
    "gold2",
    "14,2 18,2 31,27 29,30 3,30 1,27",
    ["wood0", "14,10 18,10 18,20 14,20"],
    ["wood0", "14,23 18,23 18,27 14,27"],
  ),
  sunflower: {
    outline: [round(16, 12, 11), "14,20 18,20 18,31 14,31"],
    planes: [
      ["grass1", "14,20 18,20 18,31 14,31"],
      ["gold2", round(16, 12, 11)],
      ["wood1", round(16, 12, 5.5)],
    ],
  },
  candle: {
    outline: ["10,13 22,13 22,28 10,28", "16,1 20,7 16,12 12,7", "5,26 27,26 27,31 5,31"],
    planes: [
      ["gold2", "16,1 20,7 16,12 12,7"],
      ["sail2", "10,13 22,13 22,28 10,28"],
      ["sail0", "17,13 22,13 22,28 17,28"],
      ["wood2", "5,26 27,26 27,31 5,31"],
    ],
  },
  /** The common tick would be hard to see on a green disc. */
  check: one("sail2", ICONS.tick.outline[0]),
  castle: one(
    "stone2",
    "2,4 8,4 8,9 13,9 13,4 19,4 19,9 24,9 24,4 30,4 30,30 2,30",
    ["stone3", "2,4 8,4 8,9 13,9 13,14 2,14"],
    ["wood1", "12,30 12,22 16,18 20,22 20,30"],
  ),
} satisfies Record<string, Cutout>;

export const BOARD_EMOJI: Readonly<Record<string, string>> = {
  "🔒": "locked",
  "🔓": "unlocked",
  "⟲": "turnLeft",
  "⟳": "turnRight",
  "🔁": "turnRight",
  "↶": "undo",
  "↺": "undo",
  "▶": "go",
  "➜": "go",
  "➡️": "go",
  "🏳": "whiteFlag",
  "½": "half",
  "🏠": "house",
  "🎲": "dice",
  "👥": "people",
  "🤖": "robot",
  "🎒": "bag",
  "🍞": "crumb",
  "🧀": "cheese",
  "📍": "pin",
  "💡": "bulb",
  "👑": "crown",
  "🔥": "campfire",
  "❓": "quest",
  "🛒": "cart",
  "🧩": "puzzle",
  "🪤": "trap",
  "📣": "shout",
  "⏸": "pause",
  "📅": "calendar",
  "🙂": "smile",
  "⏪": "rewind",
  "🕳️": "burrow",
  "🟧": "cheddar",
  "🤸": "mozzarella",
  "🍀": "clover",
  "🤢": "smelly",
  "🩹": "bandage",
  "🤕": "bandage",
  "🎁": "gift",
  "🗺": "chart",
  "🃏": "card",
  "⚠️": "beware",
  "🖤": "greyHeart",
  "🌻": "sunflower",
  "🕯️": "candle",
  "🏰": "castle",
  "⚔️": "sabres",
  "💀": "skull",
  "✓": "check",
};
