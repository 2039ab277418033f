// The small pictures on the dentist's buttons: what the lesson puts on a tooth, its numbers, its key, and the styles.
import type { Ink } from "../pictures/kit/ink";
import type { Picture } from "../pictures/kit/picture";
import { textGrid } from "../pictures/kit/text-grid";

const INK = "#1d1430";

/** Draws a tooth. The letters `d` and `e` are its dirt. */
const tooth = (text: string, dirt: Ink, edge: Ink = dirt) =>
  textGrid({ o: INK, a: "#dfe7ee", b: "#ffffff", d: dirt, e: edge }, text);

export const SIGNS: Readonly<Record<string, () => Picture>> = {
  lesson_carie: () =>
    tooth(
      `
      ....ooo..ooo....
      ...obbbooabbo...
      ..obbbbbbbbbbo..
      ..obbbddddbbao..
      ..obbddeedddao..
      ..obbddeeeddao..
      ..obbbddddbbao..
      ...obbbddbbao...
      ...obbbbbbbao...
      ....obbooabo....
      ....obbooabo....
      ....obao.oabo...
      ....oabo.obao...
      .....oo...oo....`,
      "#5a3a24",
      "#1f120a",
    ),
  lesson_placa: () =>
    tooth(
      `
      ....ooo..ooo....
      ...obbbooabbo...
      ..obbbbbbbbbbo..
      ..obbbbbbbbbao..
      ..odbbbbbbbbdo..
      ..oddbbbbbbddo..
      ..odedddbdddeo..
      ...odeddddedo...
      ...oddddddddo...
      ....obbooabo....
      ....obbooabo....
      ....obao.oabo...
      ....oabo.obao...
      .....oo...oo....`,
      "#f0d24a",
      "#fff2a8",
    ),
  lesson_tartaro: () =>
    tooth(
      `
      ....ooo..ooo....
      ...obbbooabbo...
      ..obbbbbbbbbbo..
      ..obbbbbbbbbao..
      ..obbbbbbbbbao..
      ..obbbbbbbbbao..
      ..oddbbbbbbddo..
      ..oddddbbddddoo.
      .oddeeddddeeddo.
      .oodddooooddddo.
      ....obbooabooo..
      ....obao.oabo...
      ....oabo.obao...
      .....oo...oo....`,
      "#a8702e",
      "#d69a4a",
    ),
  lesson_mancha: () =>
    tooth(
      `
      ....ooo..ooo....
      ...obbbooabbo...
      ..obbddddbbbbo..
      ..obddeeddbbao..
      ..obdddddddbao..
      ..obbddddeddao..
      ..obbbbdddddao..
      ...obbbbbddao...
      ...obbbbbbbao...
      ....obbooabo....
      ....obbooabo....
      ....obao.oabo...
      ....oabo.obao...
      .....oo...oo....`,
      "#c48a56",
      "#dcb68c",
    ),
  lesson_saburra: () =>
    textGrid(
      { o: INK, a: "#e0607c", b: "#f58a9c", c: "#ffffff", d: "#e8dcd0" },
      `
      ....oooooooo....
      ...oaccddccao...
      ..oaccddccccao..
      ..obcccdccdcbo..
      ..obccccdcccbo..
      ..obbcdcdccbbo..
      ..obbccdcccbbo..
      ..obbbcdccbbbo..
      ..obbbbacbbbbo..
      ..obbbbabbbbbo..
      ...obbbabbbbo...
      ...oabbabbbao...
      ....oaabbaao....
      .....oooooo.....`,
    ),
  lesson_numbers: () =>
    textGrid(
      { o: INK, a: "#ffe08a", b: "#a9e6ff" },
      `
      .oooooooo.......
      .oaaooaao.......
      .oaoooaao.......
      .oaaooaao.......
      .oaaooaao.......
      .oaooooaooooooo.
      .oaaaaaaobbbbbo.
      .ooooooooooobbo.
      .......obbbboobo
      .......obbboobbo
      .......obboobbbo
      .......obbooooo.
      .......obbbbbbo.
      .......oooooooo.`,
    ),
  lesson_key: () =>
    textGrid(
      { o: INK, a: "#fff6e0", b: "#e8d8b4", r: "#d8443c" },
      `
      .ooooo....ooooo.
      oaaaaaoooobbbbbo
      oaaaaaabbbbbbbbo
      oaoooaabbboooobo
      oaaaaaabbbbbbbbo
      oaooooabboooobbo
      oaaaaaabbbbbbbbo
      oaoooaabbbooobbo
      oaaaaaabbbbbbbbo
      oaaaaaabbbbbbbbo
      orrrrraabbrrrrro
      .oooooroorooooo.
      ......oooo......`,
    ),
  style_palette: () =>
    textGrid(
      { o: INK, a: "#e0a868", b: "#f4c88a", r: "#ff5a5a", g: "#5fd48a", u: "#4aa8ff", y: "#ffe14a" },
      `
      ....oooooooo....
      ..oobbbbbbbboo..
      .obbbrrbbyybbbo.
      .obbbrrbbyybbbo.
      obbbbbbbbbbbggbo
      obuubbbbbbbbggbo
      obuubbbbbboooobo
      obbbbbbbbo...oo.
      oabbbbbbbo......
      .oabbbbbbaoo....
      .oaabbbbbbbao...
      ..ooaabbbbaao...
      ....ooaaaaoo....
      ......oooo......`,
    ),
};
