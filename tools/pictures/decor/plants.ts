// Flowers, grasses, vines and what grows in the soil.
import type { Ink } from "../kit/ink";
import type { Picture } from "../kit/picture";
import { textGrid } from "../kit/text-grid";

const GREENS = { o: "grass0", a: "grass1", b: "grass2", c: "grass3", d: "grass4" } as const;

/** o, a, b: petals from dark to light; y, z: the heart of the flower; d, g, h: stem and leaves. */
function flower([dark, face, light]: readonly [Ink, Ink, Ink], text: string): Picture {
  const stem = { d: "grass1", g: "grass2", h: "grass3" } as const;
  return textGrid({ ...stem, o: dark, a: face, b: light, y: "gold2", z: "gold1" }, text);
}

export const daisy = () =>
  flower(
    ["heart0", "heart1", "heart2"],
    `
    ....bb.....
    ...abba....
    .bbbyybaa..
    bbbayyzaao.
    .aaozzoao..
    ...aaao....
    ....ao.....
    ....gd.....
    .hh.gd.....
    .hggd..hh..
    ..gggdhgg..
    ....ggggd..
    ....ggd....
    ....gd.....
    ....gd.....`,
  );

export const tulip = () =>
  flower(
    ["gold1", "gold2", "gold3"],
    `
    ..b..b..b.
    ..ba.ba.b.
    ..bbabbaa.
    ..bbaaaao.
    ..baaaaoo.
    ...aaaoo..
    ....ooo...
    .....g....
    .h...gd...
    .hh..gd...
    ..gg.gd.h.
    ...gggdhh.
    ....ggggg.
    ....ggd...`,
  );

export const bellflower = () =>
  flower(
    ["violet0", "violet1", "violet2"],
    `
    .....bb....
    ....bbao...
    ....baao...
    ..bb.oo.bb.
    .bbao.gbbao
    .baao.gbaao
    ..oo.gd.oo.
    ...g.gd.g..
    ...ggggg...
    ....ggd....
    .h...gd....
    .hg..gd.hh.
    ..ggggdhg..
    ....gggg...
    .....gd....`,
  );

const BLADES = { a: "grass1", b: "turf0", c: "grass2", d: "grass3", e: "grass4" } as const;

export const grassTuft = () =>
  textGrid(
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
  textGrid(
    { ...BLADES, k: "wood1", m: "wood2", n: "wood3" },
    `
    .....k.........
    ....knm...d....
    ....knm...k....
    .e..knm..knm...
    .d..knm..knm.e.
    .dc..k...knm.d.
    ..c..b...knm.d.
    ..cb.b.e..k.dc.
    ..cb.b.d..b.cb.
    e.cb.b.dc.b.cb.
    d..cbb.dc.b.cb.
    dc.cbb.cb.bdcb.
    .c.cbbdcb.bcb.e
    .cbcbbccbbbcb.d
    .cbbcbcbabbcbdc
    ..cbcbcbabcbacb
    ..abcbbbabcbcba
    ...aabbaabbaba.`,
  );

/** Clover round two small white flowers. */
export const cloverPatch = () =>
  textGrid(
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

export const carrot = () =>
  textGrid(
    { ...GREENS, r: "wood1", x: "gold0", y: "gold1", z: "gold2" },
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
    ..xzzyyyyyyx..
    ..xzzyyyyxyx..
    ..xzyyxxyyyx..
    ..xzyyyyyyyx..
    ...xyyyyyyx...
    ...xyyxyyyx...
    ....xyyyyx....
    ....xyyyyx....
    .....xyyx.....
    .....xyyx.....
    ......xx......`,
  );
