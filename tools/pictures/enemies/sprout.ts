// The two leaves that blobs and brutes carry on their heads. They lag a frame behind what they grow on.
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
