// The icons on a grid of 32: two to four flat tones, light from the upper left.
import { type Cutout, type Plane, round } from "./shapes";

const DISC = round(16, 16, 14);
const HEART = "9,4 13.5,4 16,7 18.5,4 23,4 29,10 29,16 16,29 3,16 3,10";
const HEART_SHADE = "29,10 29,16 16,29 16,22 23,15";
const HEART_LIGHT = "9,4 13.5,4 16,7 12,11 7,14 3,14 3,10";
const SKULL = "9,3 23,3 29,9 29,18 25,21 25,28 7,28 7,21 3,18 3,9";
const SPEAKER = "2,11 8,11 16,4 16,28 8,21 2,21";
const SPEAKER_SHADE = "8,21 16,28 16,16 2,16 2,21";

const ANCHOR = {
  ring: round(16, 5.5, 5),
  stem: "14,9 18,9 18,25 14,25",
  bar: "8,11 24,11 24,15 8,15",
  arms: "2,17 10,17 8.5,20.5 14,24.5 18,24.5 23.5,20.5 22,17 30,17 27,25 16,31 5,25",
};

const TROPHY = {
  cup: "8,3 24,3 23,14 18,19 18,23 24,25.5 24,29 8,29 8,25.5 14,23 14,19 9,14",
  left: "9,5 2,5 2,11 9,16 9,12.5 5.5,10 5.5,8.5 9,8.5",
  right: "23,5 30,5 30,11 23,16 23,12.5 26.5,10 26.5,8.5 23,8.5",
};

const ISLAND = {
  sand: "2,24 8,20 24,20 30,24 25,29.5 7,29.5",
  trunk: "14.5,22 16,11 19,11 19.5,22",
  leaves: [
    "17.5,11.5 13,2.5 21,2",
    "17.5,11 10,4 2.5,9.5 9,9 6,14 13,11.5",
    "17.5,11 22,3 29.5,8 24,8.5 28.5,14.5 21,12",
  ],
};

const CANNON = { barrel: "2,14 4,10 23,4 27,4.5 30,12 28,16 9,22 4,20.5", wheel: round(13, 23, 7) };
const BOLT = "19,1.5 5.5,18 13.5,18 10,30.5 27,12.5 18.5,12.5 23.5,1.5";
const MAGNET = "3,3 12,3 12,15.5 14,18.5 18,18.5 20,15.5 20,3 29,3 29,17.5 22,28.5 10,28.5 3,17.5";
const HOURGLASS = {
  top: "5,2.5 27,2.5 27,7 5,7",
  bottom: "5,25 27,25 27,29.5 5,29.5",
  glass: "8,7 24,7 24,10 18,16 24,22 24,25 8,25 8,22 14,16 8,10",
};
const STAR = "16,2 20.5,11 31,12.5 23.5,20 25,30 16,25 7,30 8.5,20 1,12.5 11.5,11";
const SHIELD = "4,5 16,2 28,5 28,16 16,30 4,16";
const BOMB = {
  ball: round(14.5, 18.5, 11.8),
  fuse: "19,9 22,4 27,3.5 27,6.5 23.6,6.8 21.6,10.4",
  spark: "28,0 29.5,3.5 33,5 29.5,6.5 28,10 26.5,6.5 23,5 26.5,3.5",
};
const BOAT = {
  hull: "2,20 30,20 25,29 8,29",
  sail: "15,2 15,17.5 3.5,17.5",
  jib: "17.5,5 17.5,17.5 27,17.5",
};
const FILM = "2,6 30,6 30,26 2,26";
const PAUSE = ["7,5 13,5 13,27 7,27", "19,5 25,5 25,27 19,27"] as const;
const WAVES = [
  "20,9 23,12 23,20 20,23",
  "24,4.5 29.5,10.5 29.5,21.5 24,27.5 24,24 26.5,20.5 26.5,11.5 24,8",
] as const;
const CROSS_OUT =
  "20,10 22.5,10 25,13.5 27.5,10 30.5,10 27,16 30.5,22 27.5,22 25,18.5 22.5,22 19.5,22 23,16 19.5,10";
const FLAG = { pole: "4,2 8,2 8,30 4,30", cloth: "8,3 28,5 25,11 28,18 8,18" };
const LOCK = {
  body: "5,14 27,14 27,29 5,29",
  shackle: "9,14 9,7 13,2.5 19,2.5 23,7 23,14 19,14 19,8.5 17.5,6.5 14.5,6.5 13,8.5 13,14",
};
/** A phone that lies on its side, and the arrow that shows how to turn it. */
const PHONE = {
  body: "2,15 30,15 30,30 2,30",
  turn: "3,12 3,7.5 7.5,3 18,3 21.5,6 24.5,3 24.5,12 15.5,12 18.6,8.8 16.8,7 9.2,7 7,9.2 7,12",
};
const PAD = "8,8 24,8 29,13 31,24 27,27 21,21 11,21 5,27 1,24 3,13";
const TICK = "3,17 9,11 14,16.5 24,4 30,10 14,27";
const PLUS = "11,3 21,3 21,11 29,11 29,21 21,21 21,29 11,29 11,21 3,21 3,11 11,11";
const SABRES = {
  left: "2,3 8,3 25,21 21.5,24.5 3,9",
  right: "30,3 24,3 7,21 10.5,24.5 29,9",
  leftGrip: "19,26.5 26.5,19 28.5,21 26,23.5 30,27.5 27.5,30 23.5,26 21,28.5",
  rightGrip: "13,26.5 5.5,19 3.5,21 6,23.5 2,27.5 4.5,30 8.5,26 11,28.5",
};

function heart(dark: Plane[0], face: Plane[0], light: Plane[0], more: readonly Plane[] = []): Cutout {
  return {
    outline: [HEART],
    planes: [[face, HEART], [dark, HEART_SHADE], [light, HEART_LIGHT], ...more],
  };
}

/** A wheel with eight teeth, which are as wide as the gaps between them. */
function gearRim(): string {
  const corners = [
    [-0.3, 10.6],
    [-0.19, 14.6],
    [0.19, 14.6],
    [0.3, 10.6],
  ] as const;
  return Array.from({ length: 8 }, (_, tooth) =>
    corners.map(([turn, radius]) => {
      const angle = (tooth * Math.PI) / 4 + turn;
      return `${(16 + radius * Math.cos(angle)).toFixed(1)},${(16 + radius * Math.sin(angle)).toFixed(1)}`;
    }),
  )
    .flat()
    .join(" ");
}

/** Red and white bands round the hole of a life buoy. */
function buoyBands(): Plane[] {
  const rim = round(16, 16, 14, 16).split(" ");
  const hole = round(16, 16, 6.4, 16).split(" ");
  return rim.map((corner, i) => {
    const next = (i + 1) % rim.length;
    const paint = Math.floor((i + 1) / 2) % 2 ? "red2" : "sail2";
    return [paint, `${corner} ${rim[next]} ${hole[next]} ${hole[i]}`];
  });
}

const BALLS = [
  [8, 23],
  [24, 23],
  [16, 10],
] as const;

export const ICONS = {
  coin: {
    outline: [DISC],
    planes: [
      ["gold2", DISC],
      ["gold1", "21.4,28.9 28.9,21.4 28.9,10.6 16,16 10.6,28.9"],
      ["gold3", "10.6,3.1 3.1,10.6 3.1,16 7,16 7.5,12 12,7.5 16,7 16,3.1"],
      ["gold0", round(16, 16, 8.8)],
      ["gold1", round(16.6, 16.8, 7.6)],
      ["gold2", "16,9.5 21,16 16,22.5 11,16"],
      ["gold3", "16,9.5 16,22.5 11,16"],
    ],
  },
  heart: heart("heart0", "heart1", "heart2", [["sea5", "8.5,6.5 12,6.5 9,10 5.6,10"]]),
  goldHeart: heart("gold1", "gold2", "gold3"),
  greyHeart: heart("stone0", "stone1", "stone2"),
  skull: {
    outline: [SKULL],
    planes: [
      ["sail2", SKULL],
      ["sail1", "23,3 29,9 29,18 25,21 25,28 20,28 20,22 24,16"],
      ["night0", "7,12 13.5,11 14,17 9,18.5 6.5,16"],
      ["night0", "25,12 18.5,11 18,17 23,18.5 25.5,16"],
      ["night0", "16,17.5 14,21.5 18,21.5"],
      ["night0", "11,24 12.6,24 12.6,28 11,28"],
      ["night0", "15.2,24 16.8,24 16.8,28 15.2,28"],
      ["night0", "19.4,24 21,24 21,28 19.4,28"],
    ],
  },
  anchor: {
    outline: [ANCHOR.stem, ANCHOR.bar, ANCHOR.arms, ANCHOR.ring],
    planes: [
      ["stone4", ANCHOR.ring],
      ["night0", round(16, 5.5, 2.2)],
      ["stone4", ANCHOR.stem],
      ["stone4", ANCHOR.bar],
      ["stone3", "16,11 24,11 24,15 16,15"],
      ["stone4", ANCHOR.arms],
      ["stone3", "16,31 27,25 30,17 22,17 23.5,20.5 18,24.5 16,24.5"],
      ["stone3", "16,9 18,9 18,25 16,25"],
    ],
  },
  trophy: {
    outline: [TROPHY.cup, TROPHY.left, TROPHY.right],
    planes: [
      ["gold2", TROPHY.left],
      ["gold1", TROPHY.right],
      ["gold2", TROPHY.cup],
      ["gold1", "18,3 24,3 23,14 18,19 18,23 24,25.5 24,29 16,29 16,19"],
      ["gold3", "10,5 13,5 13,15 11,13"],
      ["wood2", "8,25.5 24,25.5 24,29 8,29"],
    ],
  },
  gear: {
    outline: [gearRim()],
    planes: [
      ["stone3", gearRim()],
      ["stone4", round(15, 15, 9.6)],
      ["night0", round(16, 16, 5.4)],
      ["stone1", round(16.4, 16.6, 3.6)],
    ],
  },
  island: {
    outline: [ISLAND.sand, ISLAND.trunk, ...ISLAND.leaves],
    planes: [
      ["sand2", ISLAND.sand],
      ["sand1", "2,24 30,24 25,29.5 7,29.5"],
      ["grass2", "9,20 23,20 26,22.5 6,22.5"],
      ["wood3", ISLAND.trunk],
      ["wood2", "17.5,11 19,11 19.5,22 17.3,22"],
      ["grass3", ISLAND.leaves[0]],
      ["grass2", ISLAND.leaves[1]],
      ["grass2", ISLAND.leaves[2]],
      ["grass3", "17.5,11 10,4 2.5,9.5 9,8"],
      ["grass1", "17.5,11 29.5,8 24,8.5 28.5,14.5 21,12"],
    ],
  },
  buoy: {
    outline: [round(16, 16, 14, 16)],
    planes: [...buoyBands(), ["night0", round(16, 16, 6.4, 16)]],
  },
  cannon: {
    outline: [CANNON.barrel, CANNON.wheel],
    planes: [
      ["stone1", CANNON.barrel],
      ["stone2", "4,10 23,4 27,4.5 28,8 5,15 2,14"],
      ["stone3", "23,4 27,4.5 30,12 28,16 25.5,15"],
      ["wood2", CANNON.wheel],
      ["wood3", round(12.6, 22.4, 4.8)],
      ["gold2", round(13, 23, 2)],
    ],
  },
  bolt: {
    outline: [BOLT],
    planes: [
      ["gold2", BOLT],
      ["gold1", "13.5,18 10,30.5 27,12.5 18.5,12.5 16,18"],
      ["gold3", "19,1.5 5.5,18 10,18 20.5,4"],
    ],
  },
  magnet: {
    outline: [MAGNET],
    planes: [
      ["red2", MAGNET],
      ["red1", "20,3 29,3 29,17.5 22,28.5 16,28.5 16,18.5 18,18.5 20,15.5"],
      ["stone4", "3,3 12,3 12,9.5 3,9.5"],
      ["stone3", "20,3 29,3 29,9.5 20,9.5"],
      ["red3", "5,12 7.5,12 7.5,17 11,23 8,22 5,17"],
    ],
  },
  hourglass: {
    outline: [HOURGLASS.top, HOURGLASS.bottom, HOURGLASS.glass],
    planes: [
      ["sea4", HOURGLASS.glass],
      ["gold2", "9.5,10 22.5,10 16,16"],
      ["gold2", "15.2,15 16.8,15 16.8,21 22,24.8 10,24.8 15.2,21"],
      ["gold1", "16.8,21 22,24.8 16,24.8"],
      ["wood3", HOURGLASS.top],
      ["wood3", HOURGLASS.bottom],
      ["wood2", "5,5 27,5 27,7 5,7"],
      ["wood2", "5,27.5 27,27.5 27,29.5 5,29.5"],
    ],
  },
  clock: {
    outline: [DISC],
    planes: [
      ["gold1", DISC],
      ["sail2", round(16, 16, 10.6)],
      ["sail1", "16,16 23.5,23.5 26,18 25.8,12"],
      ["night0", "14.7,7.5 17.3,7.5 17.3,15 22,18 20.6,20.2 14.7,16.8"],
    ],
  },
  shield: {
    outline: [SHIELD],
    planes: [
      ["coat1", SHIELD],
      ["coat2", "4,5 16,2 16,30 4,16"],
      ["sail1", "16,8 22,9.5 22,15 16,22"],
      ["sail2", "16,8 10,9.5 10,15 16,22"],
    ],
  },
  bomb: {
    outline: [BOMB.ball, BOMB.fuse],
    planes: [
      ["sail0", BOMB.fuse],
      ["stone1", BOMB.ball],
      ["stone0", "25.4,14 25.4,23 19,29.4 10,29.4 15,24 21,20"],
      ["stone3", "10,7.6 3.6,14 5.5,17 12,10.5"],
      ["gold2", BOMB.spark],
    ],
  },
  balls: {
    outline: BALLS.map(([x, y]) => round(x, y, 6.4)),
    planes: BALLS.flatMap(([x, y]): Plane[] => [
      ["gold1", round(x, y, 6.4)],
      ["gold2", round(x - 0.8, y - 0.8, 4.9)],
      ["gold3", round(x - 1.8, y - 1.8, 2)],
    ]),
  },
  boat: {
    outline: [BOAT.hull, BOAT.sail, BOAT.jib],
    planes: [
      ["wood3", BOAT.hull],
      ["sail2", "2,20 30,20 29,22.5 3.4,22.5"],
      ["wood2", "16,22.5 29,22.5 25,29 16,29"],
      ["sail2", BOAT.sail],
      ["coat1", BOAT.jib],
    ],
  },
  film: {
    outline: [FILM],
    planes: [
      ["sail2", FILM],
      ["red2", "12,10 22,16 12,22"],
    ],
  },
  pause: {
    outline: PAUSE,
    planes: [
      ["sail2", PAUSE[0]],
      ["sail2", PAUSE[1]],
    ],
  },
  sound: {
    outline: [SPEAKER, ...WAVES],
    planes: [
      ["sail2", SPEAKER],
      ["sail1", SPEAKER_SHADE],
      ["sail2", WAVES[0]],
      ["sail2", WAVES[1]],
    ],
  },
  muted: {
    outline: [SPEAKER, CROSS_OUT],
    planes: [
      ["sail2", SPEAKER],
      ["sail1", SPEAKER_SHADE],
      ["red3", CROSS_OUT],
    ],
  },
  globe: {
    outline: [DISC],
    planes: [
      ["sea2", DISC],
      ["sea1", "16,2.6 16,29.4 21.4,28.9 28.9,21.4 28.9,10.6 21.4,3.1"],
      ["grass3", "7,8 14,5 17,9 13,12 13,16 8,17 4,12"],
      ["grass2", "18,16 25,14 27,19 22,26 18,22"],
    ],
  },
  flag: {
    outline: [FLAG.cloth, FLAG.pole],
    planes: [
      ["wood3", FLAG.pole],
      ["night1", FLAG.cloth],
      ["sail2", "13,7 20,7 20,12 18.5,14.5 14.5,14.5 13,12"],
      ["night0", "14.2,9 16,9 16,11.5 14.2,11.5"],
      ["night0", "17,9 18.8,9 18.8,11.5 17,11.5"],
    ],
  },
  lock: {
    outline: [LOCK.body, LOCK.shackle],
    planes: [
      ["stone3", LOCK.shackle],
      ["stone2", LOCK.body],
      ["stone1", "16,14 27,14 27,29 16,29"],
      ["night0", "14,18 18,18 17.2,21 17.2,25 14.8,25 14.8,21"],
    ],
  },
  pad: {
    outline: [PAD],
    planes: [
      ["stone3", PAD],
      ["stone2", "24,8 29,13 31,24 27,27 21,21 11,21 12,18 22,18"],
      ["night0", "8,11 10.5,11 10.5,13 12.5,13 12.5,15.5 10.5,15.5 10.5,17.5 8,17.5 8,15.5 6,15.5 6,13 8,13"],
      ["red2", round(24.5, 12.5, 2)],
      ["coat1", round(21, 16, 2)],
    ],
  },
  phone: {
    outline: [PHONE.body, PHONE.turn],
    planes: [
      ["stone2", PHONE.body],
      ["sea4", "6,17.5 26,17.5 26,27.5 6,27.5"],
      ["sea3", "26,17.5 26,27.5 12,27.5"],
      ["gold2", PHONE.turn],
    ],
  },
  compass: {
    outline: [DISC],
    planes: [
      ["gold1", DISC],
      ["sail2", round(16, 16, 10.8)],
      ["red2", "22,8 18.5,18 13.5,14"],
      ["coat1", "10,24 18.5,18 13.5,14"],
    ],
  },
  tick: {
    outline: [TICK],
    planes: [
      ["grass3", TICK],
      ["grass2", "3,17 14,27 30,10 27,7 14,21 6,14"],
    ],
  },
  plus: {
    outline: [PLUS],
    planes: [
      ["grass2", PLUS],
      ["grass1", "21,11 29,11 29,21 21,21 21,29 11,29 11,25 17,25 17,17 25,17 25,11"],
      ["grass3", "11,3 21,3 21,6 14,6 14,14 6,14 6,21 3,21 3,11 11,11"],
    ],
  },
  star: {
    outline: [STAR],
    planes: [
      ["gold2", STAR],
      ["gold1", "31,12.5 23.5,20 25,30 16,25 16,17"],
      ["gold3", "16,2 11.5,11 1,12.5 16,17"],
    ],
  },
  noStar: {
    outline: [STAR],
    planes: [
      ["night2", STAR],
      ["night1", "31,12.5 23.5,20 25,30 16,25 16,17"],
    ],
  },
  sabres: {
    outline: Object.values(SABRES),
    planes: [
      ["stone4", SABRES.left],
      ["stone3", "3,9 21.5,24.5 23.3,22.7 4.5,5"],
      ["stone4", SABRES.right],
      ["stone3", "29,9 10.5,24.5 8.7,22.7 27.5,5"],
      ["gold2", SABRES.rightGrip],
      ["gold1", SABRES.leftGrip],
    ],
  },
} as const satisfies Record<string, Cutout>;
export type IconName = keyof typeof ICONS;

/** The icon that is drawn in place of each emoji in texts and tables. */
export const EMOJI_ICONS: Readonly<Record<string, IconName>> = {
  "🪙": "coin",
  "❤️": "heart",
  "💛": "goldHeart",
  "☠": "skull",
  "☠️": "skull",
  "🏴‍☠️": "flag",
  "⚓": "anchor",
  "🏆": "trophy",
  "⚙️": "gear",
  "🏝️": "island",
  "🛟": "buoy",
  "💥": "cannon",
  "⚡": "bolt",
  "🧲": "magnet",
  "⏳": "hourglass",
  "⏱": "clock",
  "🛡️": "shield",
  "💣": "bomb",
  "🔥": "balls",
  "⛵": "boat",
  "🧭": "compass",
  "⭐": "star",
  "✚": "plus",
  "⚔": "sabres",
  "▶": "film",
  "❚❚": "pause",
  "🎮": "pad",
  "📱": "phone",
  "🔊": "sound",
  "🔇": "muted",
  "🌐": "globe",
  "🔒": "lock",
};
