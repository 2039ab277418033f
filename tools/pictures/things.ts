// Things that the player picks up, reads, switches or passes.
import type { Ink } from "./kit/ink";
import { lightEdges, part } from "./kit/light";
import { Picture } from "./kit/picture";
import { limb, polygon, roundBody } from "./kit/shapes";
import { textGrid } from "./kit/text-grid";

const GRASS = { a: "grass1", b: "grass2", c: "grass3", d: "grass4" } as const;

export const heart = () =>
  textGrid(
    { o: "red0", a: "heart0", b: "heart1", c: "heart2", w: "sea5" },
    `
    ...oooo...oooo...
    ..obccbo.obbbbo..
    .obcwwcbobbbbbbo.
    obcwwccbbbbbbbbao
    obcwwcbbbbbbbbbao
    obcccbbbbbbbbbbao
    obbccbbbbbbbbbaao
    .obbbbbbbbbbbbao.
    .oabbbbbbbbbbaao.
    ..oabbbbbbbbaao..
    ...oabbbbbbaao...
    ....oabbbbaao....
    .....oabbaao.....
    ......oaaao......
    .......oao.......
    ........o........`,
  );

export const star = () =>
  textGrid(
    { o: "gold0", a: "gold1", b: "gold2", c: "gold3", w: "sea5" },
    `
    ........oo........
    .......owco.......
    .......ocbo.......
    ......ocbbao......
    ......ocbbao......
    oooooocbbbbaoooooo
    occcccbbbbbbbbbbao
    .ocwcbbbbbbbbbbao.
    ..occbbbbbbbbbao..
    ...occbbbbbbbao...
    ...ocbbbbbbbbao...
    ...ocbbbbbbbbao...
    ..occbbbbbbbbbao..
    ..ocbbbbaabbbbao..
    .ocbbbaaooaabbbao.
    .obaaooo..oooaaao.
    .oooo........oooo.`,
  );

const SPIKES = [
  { x: 4, height: 12 },
  { x: 20, height: 12 },
  { x: 12, height: 16 },
  { x: 27, height: 16 },
];

export function spikes(): Picture {
  const picture = new Picture(32, 18);
  for (const { x, height } of SPIKES) {
    for (let row = 0; row < height; row++) {
      const half = Math.floor(0.5 + (row * 3.5) / height);
      for (let side = -half; side <= half; side++) {
        const rim = Math.abs(side) === half || row === 0;
        const steel = side < -half / 3 ? "stone4" : side < half / 3 ? "stone3" : "stone1";
        picture.set(x + side, 17 - height + row, rim ? "stone0" : steel);
      }
    }
  }
  picture.fill(0, 16, 32, 1, "stone2");
  for (let joint = 7; joint < 32; joint += 8) picture.set(joint, 16, "stone0");
  picture.fill(0, 17, 32, 1, "stone0");
  return picture;
}

function pole(picture: Picture, x: number, top: number): void {
  (["wood1", "wood4", "wood3", "wood1"] as const).forEach((ink, i) => {
    picture.fill(x + i, top, 1, picture.height - top, ink);
  });
}

function flagPole(): Picture {
  const picture = new Picture(30, 40);
  pole(picture, 4, 5);
  const knob = textGrid(
    { o: "gold0", a: "gold2", b: "gold3", c: "gold1" },
    `
    .oooo.
    obbaao
    obaaco
    oaacco
    .oooo.`,
  );
  return picture.put(knob, 3, 1);
}

const STAR_FLAG = `
  bbbbbbbbbbbbbbbbbbbb..
  bbbbbbbbbbbbbbbbbbbbb.
  bbbbbbbbbwbbbbbbbbbbbb
  bbbbbbbbwwwbbbbbbbbbb.
  bbbbbbbbwwwbbbbbbbbb..
  bbbbwwwwwwwwwwwbbbb...
  bbbbbwwwwwwwwwbbbb....
  bbbbbbwwwwwwwbbbbb....
  bbbbbbwwwwwwwbbbbbb...
  bbbbbwwwwbwwwwbbbbbb..
  bbbbbwwbbbbbwwbbbbbbb.
  bbbbbbbbbbbbbbbbbbbbbb
  bbbbbbbbbbbbbbbbbbbbb.
  bbbbbbbbbbbbbbbbbbbb..`;
/** How far each column of the flag's cloth hangs down in the wind. Where the star is, the cloth is smooth. */
const WIND = [0, 0, 0, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 0, 0, -1, -1, -1, 0, 0];

export function flagRaised(): Picture {
  const picture = flagPole();
  const flat = textGrid({ b: "red2", w: "sail2" }, STAR_FLAG);
  part(picture, "red0", (sheet) => {
    WIND.forEach((drop, x) => {
      const slope = (WIND[x + 1] ?? drop) - (WIND[x - 1] ?? drop);
      const cloth: Ink = slope < 0 ? "red3" : slope > 0 ? "red1" : "red2";
      for (let y = 0; y < flat.height; y++) {
        const ink = flat.get(x, y);
        if (ink) sheet.set(7 + x, 7 + y + drop, ink === "red2" ? cloth : ink);
      }
    });
  });
  return picture;
}

/** The same flag without wind. It hangs from its upper corner, and its red is dull. */
export function flagLowered(): Picture {
  const cloth = textGrid(
    { o: "red0", b: "red1", c: "red2" },
    `
    ooo........
    occoo......
    occcboo....
    obcccbboo..
    obbcccbbboo
    obbbccccbbo
    obcbbbcccbo
    obccbbbccbo
    obccbobbcco
    obccbobbcco
    obccbobbcco
    obccbobbcco
    obccbobbcco
    obccbobbcco
    obccbobbcbo
    obcbbobbcbo
    obcbbobcbbo
    obcbo.obcbo
    .obbo.obcbo
    .oboo..obo.
    ..o.....o..`,
  );
  return flagPole().put(cloth, 7, 7);
}

export function sign(): Picture {
  const picture = new Picture(32, 30);
  pole(picture, 14, 16);
  part(picture, "wood0", (sheet) => {
    polygon(
      sheet,
      [
        [1, 3],
        [26, 3],
        [31, 10],
        [26, 17],
        [1, 17],
      ],
      "wood3",
    );
    lightEdges(sheet, ["wood2", "wood3", "wood4"], { shade: 2, light: 1, across: 0 });
  });
  picture.fill(3, 14, 10, 1, "wood2");
  picture.fill(16, 5, 8, 1, "wood2");
  const arrow = textGrid(
    { a: "wood0", b: "wood4" },
    `
    ........a...
    ........aa..
    aaaaaaaaaaa.
    aaaaaaaaaaaa
    ........aaab
    ........aab.
    ........ab..`,
  );
  picture.put(arrow, 8, 7);
  for (const y of [5, 15]) picture.set(3, y, "stone4");
  const tuft = textGrid(
    GRASS,
    `
    .c...c..c.
    cbc.cbbcbc
    babbabaaba`,
  );
  return picture.put(tuft, 10, 27);
}

export function lever(on: boolean): Picture {
  const picture = new Picture(28, 26);
  const knob = on ? 22 : 6;
  part(picture, "wood0", (sheet) => {
    limb(
      sheet,
      [
        [14, 19, 2.2],
        [knob, 7, 2.2],
      ],
      "wood3",
    );
    lightEdges(sheet, ["wood2", "wood3", "wood4"], { shade: 1, light: 1 });
  });
  part(picture, on ? "grass0" : "red0", (sheet) => {
    const ramp = on ? (["gem0", "gem1", "gem2"] as const) : (["heart0", "heart1", "heart2"] as const);
    roundBody(sheet, { x: knob, y: 6, radius: 5, up: 5, down: 5, topPower: 2, footPower: 2, ramp });
  });
  picture.fill(knob - 3, 4, 2, 1, "sea5");
  part(picture, "stone0", (sheet) => {
    polygon(
      sheet,
      [
        [5, 18],
        [23, 18],
        [26, 26],
        [2, 26],
      ],
      "stone2",
    );
    lightEdges(sheet, ["stone1", "stone2", "stone3"], { shade: 2, light: 2 });
  });
  picture.fill(11, 20, 6, 1, "stone0");
  return picture;
}

const ARCH = { width: 80, height: 82, opening: 22, thickness: 13, spring: 36, stone: 11 };
const STEP = 4;

/** The number of the arch's stone to which a pixel belongs; null outside the arch. */
function archStone(x: number, y: number): number | null {
  const { width, height, opening, thickness, spring, stone } = ARCH;
  const across = x + 0.5 - width / 2;
  if (y >= height - STEP) return y < height ? -1 : null;
  const up = spring - y - 0.5;
  const away = up > 0 ? Math.hypot(across, up) : Math.abs(across);
  const side = across < 0 ? 100 : 200;
  const course = Math.floor((y - spring) / stone);
  // Every second stone of the pillars is wider.
  const jut = up <= 0 && course % 2 ? 2 : 0;
  if (away < opening || away > opening + thickness + jut) return null;
  if (up <= 0) return side + course;
  // With an odd number of stones, one is exactly at the top of the arch.
  return 300 + Math.floor((Math.atan2(up, across) / Math.PI) * 9);
}

const RUNES = [
  `
  ..v..
  .vwv.
  v.w.v
  ..w..
  ..v..`,
  `
  vvv..
  v.w..
  ..w..
  ..w.v
  ..vvv`,
  `
  .vvv.
  v...v
  v.w.v
  v....
  .vvv.`,
];

/** Heavy stones with glowing signs round an opening. The game puts a swirl of the same size into it. */
export function portalFrame(): Picture {
  const { width, height, spring, stone } = ARCH;
  const picture = new Picture(width, height).repaint((_, x, y) => {
    const own = archStone(x, y);
    if (own === null) return null;
    const ends = (dx: number, dy: number) => archStone(x + dx, y + dy) !== own;
    const outside = [-1, 1].some((d) => archStone(x + d, y) === null || archStone(x, y + d) === null);
    if (outside || ends(1, 0) || ends(0, 1)) return "stone0";
    if (ends(-1, 0) || ends(0, -1)) return "stone4";
    if (ends(3, 0) || ends(0, 3)) return "stone1";
    return ends(-4, 0) || ends(0, -4) ? "stone3" : "stone2";
  });
  picture.fill(1, height - STEP + 1, width - 2, 1, "stone3");
  RUNES.forEach((text, i) => {
    const rune = textGrid({ v: "violet1", w: "violet2" }, text);
    const y = spring + i * stone + 3;
    picture.put(rune, 9, y).put(rune.mirrored(), width - 14, y);
  });
  const keystone = textGrid(
    {
      k: "stone0",
      s: "stone3",
      S: "stone4",
      o: "night1",
      a: "violet0",
      b: "violet1",
      c: "violet2",
      w: "sea5",
    },
    `
    kkkkkkkkkkkkkkkkk
    kSSSSSSSSSSSSSSsk
    kSsssssooosssssSk
    .kSssoobbboossSk.
    .kSsobccbbbaosSk.
    .kSsocwwcbbaosSk.
    .kSobcwwbbbbaoSk.
    .kSobccbbbbbaoSk.
    .kSobbbbbbbaaoSk.
    ..kSobbbbbbaosk..
    ..kSobbbbbaaosk..
    ..kSsoabbaaossk..
    ..kSssooaoosssk..
    ...kSsssossssk...
    ...kSssssssssk...
    ...kkkkkkkkkkk...`,
  );
  const moss = textGrid(
    GRASS,
    `
    ..dd......
    .dcccd....
    dccbbbcd..
    cbbabbbbcc
    ba.ab.abba
    a...a..a..`,
  );
  const tuft = textGrid(
    GRASS,
    `
    ..d..d....
    d.cd.c..d.
    cdbcdcdcc.
    bcbbcbbbbc`,
  );
  return picture.put(keystone, 32, 0).put(moss, 3, 55).put(tuft, 66, 74);
}
