// Flowers, grasses, vines and what grows in the soil.
import type { Ink } from "../kit/ink";
import { rimmed } from "../kit/light";
import type { Picture } from "../kit/picture";
import { type Legend, textGrid } from "../kit/text-grid";

/**
 * Draws small plants from text, where each letter stands for an ink in a legend and a dot for an
 * empty pixel. Flowers, tufts, reeds and clover go through a helper that adds a dark rim chosen by
 * hue. The vine and the carrot skip it, because their dark edges are already part of the text. The
 * exports are functions, so nothing is drawn before a caller asks for it. The same letter can be a
 * different green in another legend, so text can't be moved between them unchanged.
 */
const GREENS = { o: "grass0", a: "grass1", b: "grass2", c: "grass3", d: "grass4" } as const;

/**
 * Keyed by the ink name without its digit. Greens are left out on purpose of the lookup: a hue
 * that isn't listed falls back to grass0.
 */
const RIMS: Readonly<Record<string, Ink>> = {
  heart: "red0",
  gold: "gold0",
  violet: "night1",
  wood: "wood0",
  sea: "stone1",
  snow: "stone1",
};

/** Each part has an edge in the dark tone of its own hue, as the trees and stones have. */
function plant(legend: Legend, text: string): Picture {
  // Cutting off the digit gives the hue: heart2 becomes heart and gets red0, while turf0 becomes
  // turf, has no entry and gets grass0.
  return rimmed(textGrid(legend, text), (ink) => RIMS[ink.replace(/\d/, "")] ?? "grass0");
}

/** o, a, b: petals from dark to light; y, z: the heart of the flower; d, g, h: stem and leaves. */
function flower([dark, face, light]: readonly [Ink, Ink, Ink], text: string): Picture {
  const stem = { d: "grass1", g: "grass2", h: "grass3" } as const;
  // The stem letters d, g and h are the same for each flower, so petals and heart must use other
  // letters.
  return plant({ ...stem, o: dark, a: face, b: light, y: "gold3", z: "gold2" }, text);
}

/**
 * The ring of o keeps the golden heart apart from the petals. Petals are lighter on the left,
 * where the light comes from. The stem runs to the last row so that the flower stands on the
 * ground.
 */
export const daisy = () =>
  flower(
    ["heart0", "heart1", "heart2"],
    `
    .....bba.....
    ....bbbaa....
    .bb.baaao.aa.
    bbbboaaooaaaa
    bbaaoyyzoaaao
    .aaooyzzooao.
    ...oozzzoo...
    ..bbaoooaaa..
    ..baaa.aaao..
    ..aaao.aaoo..
    ...oo.g.oo...
    ......gd.....
    .hh...gd.....
    .hggh.gd.hhh.
    ..dggggdhggd.
    ....ddggggd..
    ......gdd....
    ......gd.....`,
  );

/**
 * Has no open heart, so y and z don't occur in the text. Here o is the shade on the right petal
 * and in the bowl.
 */
export const tulip = () =>
  flower(
    ["gold1", "gold2", "gold3"],
    `
    ..b...b...a..
    ..bb.bba.aa..
    ..bbabbaaaa..
    ..bbabbaoaa..
    ..bbabbaoaa..
    ..bbabbaoao..
    ..bbaabaoao..
    ...baaaooo...
    ....aaooo....
    ......gd.....
    ......gd..h..
    .h....gd.hh..
    .hh...gd.hg..
    .hgh..gdhgg..
    ..ggh.gdggd..
    ..dggggdgd...
    ...dgggdd....
    .....dgd.....`,
  );

/** Two dark petals above, three light ones below, and a yellow eye. */
export const pansy = () =>
  flower(
    ["violet0", "violet1", "violet2"],
    `
    ..aaa...aaa..
    .aaaaa.aaaaa.
    .aaaaaoaaaao.
    .aaaaoooaaao.
    .bbbooooobbb.
    bbbboyyyobbba
    bbbbbozobbbba
    .bbbbbobbbba.
    ...bbbbbbba..
    ...bbbbbba...
    ....bbbaa....
    ......gd.....
    .hh...gd..hh.
    .hggh.gd.hgg.
    ..dgggggdggd.
    ....ddggggd..
    ......gdd....
    ......gd.....`,
  );

/**
 * From dark to light. These letters are one step off from GREENS: c is grass2 here and grass3
 * there.
 */
const BLADES = { a: "grass1", b: "turf0", c: "grass2", d: "grass3", e: "grass4" } as const;

/**
 * Blades get darker from tip to foot. The tallest one starts with e, has three pixels of d and is
 * c from there down.
 */
export const grassTuft = () =>
  plant(
    BLADES,
    `
    ......e.........
    ......d....e....
    ..e...dc...d....
    ..d...dc..dc..e.
    ..dc..cc..dc..d.
    ...c..cb.dcc.dc.
    e..cb.cb.dcb.dc.
    d..ccbcb.cb.dcb.
    dc.ccbcbccb.dcb.
    .ccbcccbcbbdcba.
    .acbbccbcbacbba.
    ..aabbcbbabbaa..`,
  );

/** Reeds with brown heads. */
export const reeds = () =>
  plant(
    { ...BLADES, k: "wood1", m: "wood2", n: "wood3" },
    `
    ...k............
    ..knm...........
    ..knm.......k...
    ..knm......knm..
    ..knm......knm..
    ...k.......knm..
    ...b.......knm..
    ...b........k...
    ...b...e....b...
    ...b...d....b...
    ...b...dc...b...
    e..b...dc...b..e
    d..b.e..c.e.b..d
    dc.b.d..c.d.b.dc
    .c.b.dc.c.dcb.c.
    .cbb.dc.cbdcb.cb
    .ccb..cbcb.cb.cb
    ..cbb.cbcb.cbcb.
    ..ccb.cbcbbcbcb.
    ...cbbcbcbbccbb.
    ...abbcbcbacba..
    ....aabbabbaa...`,
  );

/** Clover round two small white flowers. */
export const cloverPatch = () =>
  plant(
    { ...BLADES, w: "sea5", s: "snow0", y: "gold2" },
    `
    ....ww..........
    ...wyyw.........
    ...wyys....ww...
    ....ss....wyyw..
    .....b....wyys..
    .dd..b.dd..ss...
    dccd.bdccd.b.dd.
    ccbbdbccbbdbdccd
    .bbdccdbb.dcccbb
    .b.ccbbbbdccbbb.
    dccdbb.bdcbbdccd
    ccbbabbaccbbccbb
    .bbaabbaabbaabb.`,
  );

/**
 * The stem touches the first and the last row, so the vine has no end of its own at either side.
 * The o round the leaves is their edge; the blossoms in p and q have none.
 */
export const vine = () =>
  textGrid(
    { ...GREENS, p: "heart2", q: "heart1" },
    `
    .....ab.....
    ..oo.ab.....
    .ocboab.....
    .obbbab.....
    ..oo.abbcdo.
    .....aboobbo
    ....ab..ooo.
    ....ab......
    .oo.ab......
    ocbboab.....
    obbaoab.....
    .oo..ab.....
    .....abboo..
    .....aobdco.
    ......abbbo.
    ......abooo.
    ......ab....
    .....ab.....
    ..oo.ab.....
    .odcbab.....
    .obbab..pp..
    ..ooab.pqqp.
    ....abbqpqq.
    ....ab..qq..
    ....ab......
    .....ab.oo..
    .....abbcdo.
    .....abobbo.
    ..oo.ab.oo..
    .ocbbab.....
    .obbooab....
    ..oo..ab....`,
  );

/**
 * Leaves take the first eight rows and then run into the root. In the root x is the edge, z the
 * lit left side and w the shaded right side.
 */
export const carrot = () =>
  textGrid(
    { ...GREENS, x: "red1", w: "clay0", y: "gold1", z: "gold2" },
    `
    ...oo....oo...
    ..oco.oo.oco..
    ..obcoocobco..
    .oo.bbocbbo.oo
    .obcobbbboocbo
    ..obbobbobbbo.
    ...oabbbbbao..
    ....oabbao....
    ...xxaabaxx...
    ..xzzyyyyywx..
    ..xzzzyyyywx..
    ..xzzyyywwwx..
    ..xyzyyyyywx..
    ...xywwyywx...
    ...xyyyyywx...
    ....xyywwx....
    ....xyyywx....
    .....xywx.....
    .....xywx.....
    ......xx......`,
  );
