// The two leaves on the heads of blobs and brutes. They follow the head's movement one frame later.
import { textGrid } from "../kit/text-grid";

const LEAF = { o: "grass0", a: "grass1", b: "grass2", c: "grass3", d: "grass4" } as const;

export const SPROUTS = {
  up: textGrid(
    LEAF,
    `
    .ooo.....ooo.
    .odcoo.oocdo.
    .obbco.ocbbo.
    ..obbcocbao..
    ...obbcbao...
    ....obbao....
    .....oao.....`,
  ),
  back: textGrid(
    LEAF,
    `
    ..oooo.......
    .ocddco..ooo.
    obbbccbooccdo
    oaoobbbcbbbbo
    .o..oabbbaaoo
    .....oabaoo..
    ......oao....`,
  ),
  flat: textGrid(
    LEAF,
    `
    .oooo...oooo.
    odccoo.ooccdo
    obbbccocbbbbo
    oaabbbbbbbaao
    .oooabbbaooo.
    ....ooaoo....`,
  ),
};

export type SproutPose = keyof typeof SPROUTS;
