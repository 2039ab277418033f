// Lumo, the playground's heroine: a girl in a cape who carries a light. Cape and flame have the active colour.
import { Picture } from "./kit/picture";
import { type Legend, textGrid } from "./kit/text-grid";

/**
 * Builds the drawings of one figure in five colour sets, as functions that draw only when called.
 * The figure's parts are text grids that name letters instead of inks, and a pose picks grids for
 * legs, cape and hair and says where things go. `parts` turns a pose into an ordered list of
 * placed grids, and `compose` draws that list onto one canvas with a legend merged from body, leg
 * and colour letters. At the end, each colour is paired with each frame under a key such as
 * `lumo_red_j1`.
 */
const WIDTH = 36;
/**
 * The 16 rows of the head fit at most 16 pixels above the ground, which `j1` uses up: 32 - 16 - 16
 * gives row 0.
 */
const HEIGHT = 32;
/**
 * Poses count x from here, so 18 + x must not go below 0. `s1` takes the whole width: its legs at
 * -18 start in column 0, and its lantern at 12, six pixels wide, ends in column 35.
 */
const MIDDLE = WIDTH / 2;

/** Cloth (o, a, b, c) from its outline to its light, flame (f, F, W) from its rim to its core. */
const COLORS = {
  basic: { o: "night1", a: "violet0", b: "violet1", c: "violet2", f: "gold1", F: "gold2", W: "gold3" },
  green: { o: "grass0", a: "gem0", b: "gem1", c: "gem2", f: "gem0", F: "gem1", W: "gem2" },
  blue: { o: "coat0", a: "coat1", b: "coat2", c: "sea4", f: "coat1", F: "coat2", W: "sea4" },
  red: { o: "red0", a: "heart0", b: "heart1", c: "heart2", f: "heart0", F: "heart1", W: "heart2" },
  yellow: { o: "gold0", a: "gold1", b: "gold2", c: "gold3", f: "gold1", F: "gold2", W: "gold3" },
} satisfies Record<string, Legend>;

/**
 * Inks that stay the same in all colour sets. `i` and `s` have one ink but mark different places,
 * the light on the hair and the shaded skin, so either can change alone.
 */
const BODY = {
  k: "wood0",
  h: "soil0",
  H: "clay0",
  t: "skin0",
  i: "skin1",
  s: "skin1",
  S: "skin2",
  q: "heart2",
  r: "heart0",
  w: "sail2",
  v: "sail0",
} satisfies Legend;

/** Letters of the near leg and of the far leg. In the second half of a run the two change places. */
const LEGS = { n: "night2", N: "wood3", M: "wood2", d: "night1", D: "wood2", E: "wood1" } satisfies Legend;
/**
 * The pairs n and d, N and D, M and E trade inks, so the same leg grids serve both halves of the
 * run: `n` goes from night2 to night1 while `d` takes night2.
 */
const OTHER_LEGS = {
  n: "night1",
  N: "wood2",
  M: "wood1",
  d: "night2",
  D: "wood3",
  E: "wood2",
} satisfies Legend;

/**
 * The face has no mouth of its own. `parts` lays one over the 13th and 14th rows from column 10
 * on, between the cheeks (q), so a face moved within this grid needs a new offset there.
 */
const HEAD = `
  ......kkkkkk.....
  ...kkkHHHHHHkk...
  ..kHHiiiHHHHHHk..
  .kHHiiiiiHHHHHHk.
  .kHiiHHHHiHHHHHk.
  kHHHHHHHHHHHHHHHk
  kHHHHHHHHhSHHHhHk
  kHHHHHHhSSSSHhSSk
  kHHHHhSSwkSSSwkSk
  khHHHhSSkkSSSkkSk
  khHHHsSSkkSSSkkSk
  khHHHsSSkkSSSkkSk
  khHHHhSqqSSSSSqqk
  .khHhhssSSSSSSSk.
  .kkhhkkssssssskk.
  ...kkk.kkkkkkk...`;

const SMILE = `
  ttt
  .r.`;
const GASP = `
  tt
  tr`;

/** The ponytail follows the movement one frame later, as the scarf does. The transparent rows below it keep its ribbon
 * in one place. */
const HAIR = {
  level: `
    ..kkkk...
    .kHHHHkaa
    kHHHHHHba
    khHHHHHaa
    .khhhHk..
    ..kkkk...
    .........
    .........`,
  low: `
    ....kkk..
    ...kHHHaa
    ..kHHHHba
    .kHHHHkaa
    .kHHHk...
    khHHk....
    khhk.....
    .kk......`,
  high: `
    .kk......
    kHHkk....
    kHHHHkkaa
    khHHHHHba
    .khhHHHaa
    ..kkkkk..
    .........
    .........
    .........`,
  up: `
    .kkk.....
    kHHHk....
    kHHHHk...
    khHHHHk..
    .khHHHkaa
    ..khHHHba
    ...khhHaa
    ....kkkk.
    .........
    .........
    .........`,
};

/**
 * The hem (w, v) takes its inks from `BODY` and doesn't change with the colour set, unlike o, a, b
 * and c. The grids differ in width, so another cape may need another x: `still` is 15 wide at -8
 * and `rise` 13 wide at -7, which centres both on the same column.
 */
const CAPE = {
  still: `
    .....ooooo.....
    ...oocbbbaoo...
    ..occbbbbbbao..
    ..occbbbbbbao..
    .occbbbbbbbbao.
    .ocbbbbabbbbao.
    .ocbbbbabbbbao.
    occbbbabbbabbao
    ocbbbbabbbabbao
    owwwwwwwwwwvvvo
    .ooooooooooooo.`,
  run: `
    .......oooooo....
    .....oocbbbbao...
    ....occbbbbbbao..
    ...occbbbbbbbbao.
    .oocbbbbbabbbbao.
    occbbbbbaabbbbbao
    ocbbbbbbabbbbbbao
    owwbbbbaabbbbwvvo
    .oowwwwwwwwwwvoo.
    ...ooooooooooo...`,
  rise: `
    ....ooooo....
    ..oocbbbao...
    .occbbbbbao..
    .ocbbbbbbao..
    .ocbbbabbao..
    .ocbbbabbbao.
    .ocbbaabbbao.
    .ocbbabbbbao.
    occbbabbabbao
    owwwwwwwwvvvo
    .ooooooooooo.`,
  fall: `
    .....ooooo.....
    ..ooocbbbaooo..
    .occcbbbbbbbao.
    occbbbbbbbbbbao
    ocbbbbbabbbbbao
    owwbbbaabbbawwo
    .oowwwwwwwwvoo.
    ...ooooooooo...`,
  lying: `
    ...oooooooooo...
    .ooccccccbbbboo.
    owccbbbbbbbbbbbo
    owbbbbbbbbbbbbao
    owvbbbbbaaabbbao
    .owvbbaabbbbbao.
    .owvvabbbbaaoo..
    ..oooooooooo....`,
};

const SCARF = `
  .kwwwwwwwvk.
  kwwwwwwwwvvk
  kvvvwwwvvvk.
  .ooooooooo..`;
/**
 * Except in `hanging`, the right end has no outline, because the piece round the neck touches or
 * covers it. In `j2` the tail starts at -15 and ends at -6, just where `SCARF` starts (head at -8,
 * plus 2).
 */
const TAIL = {
  hanging: `
    .kkk.
    kwwvk
    kwwvk
    kwwvk
    kwvvk
    kvkvk
    .k.k.`,
  level: `
    ..kkkk....
    .kwwwwkkkk
    kwwwwwwwww
    .kvvvvwwww
    kvvkkkvvvv
    .kk...kkkk`,
  high: `
    .kkk......
    kwwwkk....
    kvwwwwkkk.
    .kvwwwwwww
    ..kkvvwwww
    ....kkvvvv
    ......kkkk`,
  low: `
    ......kkkk
    ....kkwwww
    ..kkwwwwww
    .kwwwwvvvv
    kwwvvvkkkk
    kvvkkk....
    .kk.......`,
};

const LEGS_STILL = `
  .knnnkddk..
  .knnnkddk..
  .knnnkddk..
  .kNNNkDDkk.
  kNNNNkDDDDk
  kMMMMMkEEEk
  kkkkkkkkkkk`;
const LEGS_CONTACT = `
  .......kdddknnnk......
  ..kkkkkdddk.knnnk.....
  .kEDDDDddk...knnnk....
  .kEDDDkkk.....knnNk...
  ..kEEkk.......kNNNkk..
  ...kkk........kNNNNNk.
  ..............kMMMMMk.
  ..............kkkkkkk.`;
/**
 * The near foot starts in column 1 here and in column 14 in `LEGS_CONTACT`. Both grids are 22 wide
 * and placed at -11, so this difference alone makes the 13 pixels by which the foot moves back.
 */
const LEGS_PUSH = `
  .......knnnkddddk.....
  ......knnnk.kddddk....
  .....knnnk...kkdddk...
  ....knnnk.....kDDDkk..
  ..kkNNnk......kDDDDk..
  .kNNNNk.......kEEEEk..
  .kMMMMMk.......kkkk...
  ..kkkkkk..............`;
const LEGS_FLIGHT = `
  .......knnnkddddk.....
  ..kkkkknnnk..kdddkk...
  .kNNNNnnk.....kddDDk..
  .kMNNNkk.......kDDDDk.
  ..kMMk..........kEEDDk
  ...kk............kkkk.`;
const LEGS_RISE = `
  ..knnnkdddk..
  ..knnnkkdddk.
  .knnnk..kDDkk
  .kNNNk..kDDDk
  kNNNk...kEEEk
  kMMMk....kkk.
  kMMk.........
  .kk..........`;
const LEGS_TUCKED = `
  ...knnnkdddk...
  .kkknnkkkdddk..
  kNNNnk..kDDDkk.
  kMNNNk..kDDDDk.
  .kMMMk..kEEEEk.
  ..kkk....kkkk..`;
const LEGS_FALL = `
  ...knnnkdddk...
  ..knnnk.kdddk..
  .knnnk...kdddk.
  .kNNNk...kDDDkk
  .kNNNNk..kDDDDk
  .kMMMMk..kEEEEk
  ..kkkk....kkkk.`;
const LEGS_WALL = `
  .....kdddkkk......
  kkkkkddddknnnnk...
  kDDDDdddk.knnnnk..
  kDDDDkkk...knnnk..
  kEDDk......kNNNkk.
  kEDk.......kNNNNk.
  kEk........kMMMMk.
  .k..........kkkk..`;
const LEGS_KICK = `
  ..kkk..........
  .kMNNkkkkkk....
  kMMNNNnnnnnkkkk
  kMMNNNnnnnnnnnk
  .kkkkkkknnnnnnk
  ....kkkdddddddk
  .kkkDDdddddkkkk
  kEDDDDdkkkk....
  kEEDDkk........
  .kkkk..........`;
/**
 * The rows of `LEGS_KICK` from bottom to top. Both stand at the same place, so the legs swap
 * heights between `s1` and `s2`; a change to one grid belongs in the other too.
 */
const LEGS_KICK_BACK = `
  .kkkk..........
  kEEDDkk........
  kEDDDDdkkkk....
  .kkkDDdddddkkkk
  ....kkkdddddddk
  .kkkkkkknnnnnnk
  kMMNNNnnnnnnnnk
  kMMNNNnnnnnkkkk
  .kMNNkkkkkk....
  ..kkk..........`;

/** Roof and base are two pixels high. Phones show her so small that single rows get lost, and the light would melt into
 * bright ground. */
const LANTERN = `
  ..kk..
  .kkkk.
  kkkkkk
  kFWWFk
  kWWWFk
  kfFFfk
  kkkkkk
  kkkkkk`;

const HAND = `
  .ook.
  oaSSk
  oasSk
  .ookk`;
const FIST = `
  .ooo.
  obSSk
  oaSsk
  .okk.`;
const FIST_UP = `
  ..kkk.
  .kSSSk
  .kSssk
  .obbk.
  .obao.
  obbao.
  obao..
  ooo...`;

/**
 * x is where the left edge goes, and y is how many rows stay free below the last row, so a taller
 * grid grows upwards. `[LEGS_FLIGHT, -11, 2]` starts in column 7 and hangs two pixels above the
 * ground.
 */
type Part = readonly [grid: string, x: number, y: number];

/** Draws the parts over each other. Each part gives its distance from the figure's middle and from the ground. */
function compose(legend: Legend, parts: readonly Part[]): Picture {
  const picture = new Picture(WIDTH, HEIGHT);
  for (const [grid, x, y] of parts) {
    const drawn = textGrid(legend, grid);
    // Canvas rows count from the top but y counts from the ground, hence the subtraction. The head
    // of `idle`, 16 rows at (-8, 15), lands in column 10 and row 32 - 16 - 15 = 1.
    picture.put(drawn, MIDDLE + x, HEIGHT - drawn.height - y);
  }
  return picture;
}

/**
 * Lantern, hand and head give only a place, since their grids are the same in every pose. Moving
 * the head also moves hair, mouth and the scarf round the neck, but not the scarf's loose end,
 * which has its own place.
 */
interface Pose {
  readonly legs: Part;
  readonly cape: Part;
  readonly head: readonly [x: number, y: number];
  readonly hair: string;
  readonly scarf?: Part;
  readonly lantern: readonly [x: number, y: number];
  /** Place of the hand with the lantern. */
  readonly hand: readonly [x: number, y: number];
  /** The other hand, in poses that show it. */
  readonly fist?: Part;
  /**
   * `parts` puts in `SMILE` when this is left out.
   */
  readonly mouth?: string;
}

function parts({ legs, cape, head: [x, y], hair, scarf, lantern, hand, fist, mouth = SMILE }: Pose): Part[] {
  // Later parts cover earlier ones: the lantern lies behind everything, the head covers the
  // scarf's upper edge, and the fist comes last. Hair is placed by its lowest row, and in each
  // `HAIR` grid the ribbon's `b` is five rows above that, so the ribbon keeps its place on the
  // head whichever grid is used.
  return [
    [LANTERN, ...lantern],
    legs,
    cape,
    ...(scarf ? [scarf] : []),
    [SCARF, x + 2, y - 2],
    [HAND, ...hand],
    [HEAD, x, y],
    [hair, x - 6, y + 4],
    [mouth, x + 10, y + 2],
    ...(fist ? [fist] : []),
  ];
}

/** Half of a run: she lands, pushes off, and flies. Between the first two frames the foot on the ground moves back by
 * 13 pixels. That is how far she runs in one frame, so the foot doesn't slide. */
const STEP: readonly Pose[] = [
  {
    legs: [LEGS_CONTACT, -11, 0],
    cape: [CAPE.run, -8, 5],
    head: [-6, 13],
    hair: HAIR.high,
    scarf: [TAIL.high, -14, 11],
    lantern: [11, 6],
    hand: [7, 12],
    fist: [FIST, -9, 8],
  },
  {
    legs: [LEGS_PUSH, -11, 0],
    cape: [CAPE.run, -8, 6],
    head: [-6, 14],
    hair: HAIR.level,
    scarf: [TAIL.level, -14, 12],
    lantern: [11, 5],
    hand: [7, 12],
    fist: [FIST, -3, 8],
  },
  {
    legs: [LEGS_FLIGHT, -11, 2],
    cape: [CAPE.run, -8, 7],
    head: [-6, 15],
    hair: HAIR.low,
    scarf: [TAIL.low, -14, 10],
    lantern: [11, 6],
    hand: [7, 13],
    fist: [FIST, 2, 10],
  },
];

/** The near arm swings in the opposite direction to the near leg. */
const OTHER_FISTS: readonly Part[] = [
  [FIST, 3, 8],
  [FIST, -3, 8],
  [FIST, -8, 10],
];

/**
 * Each name here becomes the end of a picture's key. Some poses are variants of each other and
 * should be changed together: `f1` is `j3` with lantern and hand two pixels lower and a smile, and
 * `s2` raises head, tail, lantern and hand of `s1` by one pixel while legs and cape stay.
 */
const POSES: Readonly<Record<string, Pose>> = {
  idle: {
    legs: [LEGS_STILL, -5, 0],
    cape: [CAPE.still, -8, 5],
    head: [-8, 15],
    hair: HAIR.low,
    scarf: [TAIL.hanging, -8, 8],
    lantern: [8, 4],
    hand: [5, 11],
  },
  j1: {
    legs: [LEGS_RISE, -6, 0],
    cape: [CAPE.rise, -7, 6],
    head: [-8, 16],
    hair: HAIR.low,
    scarf: [TAIL.hanging, -9, 8],
    lantern: [8, 4],
    hand: [5, 11],
    fist: [FIST_UP, 7, 14],
  },
  j2: {
    legs: [LEGS_TUCKED, -7, 2],
    cape: [CAPE.still, -8, 6],
    head: [-8, 15],
    hair: HAIR.level,
    scarf: [TAIL.level, -15, 12],
    lantern: [9, 8],
    hand: [6, 14],
    mouth: GASP,
  },
  j3: {
    legs: [LEGS_FALL, -7, 0],
    cape: [CAPE.fall, -8, 6],
    head: [-8, 14],
    hair: HAIR.up,
    scarf: [TAIL.high, -15, 11],
    lantern: [10, 12],
    hand: [6, 13],
    mouth: GASP,
  },
  wall: {
    legs: [LEGS_WALL, -10, 0],
    cape: [CAPE.still, -9, 6],
    head: [-6, 15],
    hair: HAIR.up,
    lantern: [9, 9],
    hand: [6, 14],
    fist: [FIST, -10, 10],
  },
  s1: {
    legs: [LEGS_KICK, -18, 5],
    cape: [CAPE.lying, -9, 6],
    head: [1, 10],
    hair: HAIR.high,
    scarf: [TAIL.high, -6, 13],
    lantern: [12, 1],
    hand: [9, 7],
  },
  s2: {
    legs: [LEGS_KICK_BACK, -18, 5],
    cape: [CAPE.lying, -9, 6],
    head: [1, 11],
    hair: HAIR.level,
    scarf: [TAIL.level, -6, 14],
    lantern: [12, 2],
    hand: [9, 8],
  },
  f1: {
    legs: [LEGS_FALL, -7, 0],
    cape: [CAPE.fall, -8, 6],
    head: [-8, 14],
    hair: HAIR.up,
    scarf: [TAIL.high, -15, 11],
    lantern: [10, 10],
    hand: [6, 11],
  },
  f2: {
    legs: [LEGS_RISE, -6, 0],
    cape: [CAPE.still, -8, 6],
    head: [-8, 15],
    hair: HAIR.high,
    scarf: [TAIL.level, -15, 11],
    lantern: [9, 7],
    hand: [6, 13],
  },
};

/**
 * `STEP` is used twice: as `w1` to `w3`, and as `w4` to `w6` with the legs' inks swapped and the
 * fist replaced. `OTHER_FISTS` is matched by index, so it needs one entry for each step.
 */
const FRAMES: readonly (readonly [string, Legend, Pose])[] = [
  ...Object.entries(POSES).map(([frame, pose]) => [frame, LEGS, pose] as const),
  ...STEP.map((pose, i) => [`w${i + 1}`, LEGS, pose] as const),
  ...STEP.map((pose, i) => [`w${i + 4}`, OTHER_LEGS, { ...pose, fist: OTHER_FISTS[i] }] as const),
];

/**
 * The three legends share no letter. If a new letter repeated one, the later spread would win and
 * silently recolour the other part. A letter in none of them makes `textGrid` throw, but only once
 * the picture is drawn.
 */
export const LUMO = Object.fromEntries(
  Object.entries(COLORS).flatMap(([color, tones]) =>
    FRAMES.map(([frame, legs, pose]) => [
      `lumo_${color}_${frame}`,
      () => compose({ ...BODY, ...legs, ...tones }, parts(pose)),
    ]),
  ),
);
