// The pictures of the shoot-out's market besides plain blocks: crates and doors that break, awnings, roofs,
// shelves of cheese.
import type { Drawings } from "../pictures/catalogue";
import type { Ink } from "../pictures/kit/ink";
import { Picture } from "../pictures/kit/picture";
import { textGrid } from "../pictures/kit/text-grid";
import { roofTiles } from "../pictures/terrain/masonry";
import { cheeseWedge } from "./icons";

const BOARD = 6;

/** Boards in a frame, with a diagonal board and a cheese burnt into the wood. */
function crate(): Picture {
  const box = new Picture(32, 32, "rock2");
  for (let x = 9; x < 27; x += BOARD) {
    box.fill(x, 5, 1, 22, "rock0");
    box.fill(x + 1, 5, 1, 22, "rock3");
  }
  box.repaint((under, x, y) => {
    const aside = Math.abs(x - y);
    return aside > 3 ? under : aside === 3 ? "rock0" : x === y + 2 ? "rock4" : "rock3";
  });
  const mark = cheeseWedge().repaint((ink) => (ink === "gold0" ? "wood1" : ink && "rock1"));
  box.put(half(mark), 6, 19);
  box.fill(0, 0, 32, 5, "rock2");
  box.fill(0, 27, 32, 5, "rock2");
  box.fill(0, 0, 5, 32, "rock2");
  box.fill(27, 0, 5, 32, "rock2");
  box.fill(4, 4, 24, 1, "rock1");
  box.fill(4, 4, 1, 24, "rock1");
  box.fill(5, 27, 23, 1, "rock3");
  box.fill(27, 5, 1, 23, "rock3");
  return framed(box, "wood0", "wood0", 1);
}

function half(picture: Picture): Picture {
  const small = new Picture(picture.width / 2, picture.height / 2);
  return small.repaint((_, x, y) => picture.get(2 * x + 1, 2 * y + 1));
}

/** A frame round a picture, with light from the upper left. */
function framed(picture: Picture, light: Ink, shade: Ink, thick: number): Picture {
  const { height, width } = picture;
  picture.fill(0, 0, width, thick, light);
  picture.fill(0, 0, thick, height, light);
  picture.fill(0, height - thick, width, thick, shade);
  picture.fill(width - thick, 0, thick, height, shade);
  return picture;
}

/** Four blue boards under two iron bands. */
function door(): Picture {
  const leaf = new Picture(32, 64, "coat1");
  for (let x = 2; x < 30; x += 7) {
    leaf.fill(x, 0, 1, 64, "coat2");
    leaf.fill(x + 6, 0, 1, 64, "coat0");
  }
  framed(leaf, "coat2", "coat0", 2);
  for (const y of [8, 48]) {
    leaf.fill(2, y, 28, 1, "stone4");
    leaf.fill(2, y + 1, 28, 5, "stone2");
    leaf.fill(2, y + 6, 28, 1, "stone0");
    for (let x = 4; x < 30; x += 7) leaf.fill(x, y + 2, 2, 2, "stone0");
  }
  const knob = textGrid(
    { o: "gold0", a: "gold1", b: "gold2", c: "gold3" },
    `
    .oo.
    ocbo
    obao
    .oo.`,
  );
  return leaf.put(knob, 24, 31);
}

const STRIPE = 8;
const HEM = 25;

/** Cloth with coloured and white stripes and a wavy lower edge. The colour is given as its light, its face and its
 * shade. */
const awning =
  (...colour: readonly [Ink, Ink, Ink]) =>
  (): Picture =>
    new Picture(32, 32).repaint((_, x, y) => {
      const coloured = Math.floor(x / STRIPE) % 2 === 0;
      const across = x % STRIPE;
      const [light, face, shade]: readonly Ink[] = coloured ? colour : ["#ffffff", "sail2", "sail1"];
      if (y < 3) return light;
      // The edge is lowest in the middle of each stripe.
      const deep = HEM + [2, 4, 5, 6, 6, 5, 4, 2][across];
      if (y > deep) return "wood0";
      if (y === HEM - 2 || y === deep) return shade;
      return across === STRIPE - 1 ? shade : face;
    });

const WHEEL = `
  ....oooooo....
  ..oobbbbbboo..
  .obbbbcbbbbbo.
  obbcbbbbbbbbbo
  oaobbbbbbbbosa
  oaaoooooooosso
  oaaaaaaaaaasso
  oaaaaaaaaaasso
  .oaaaaaaaasso.
  ..ooaaaaasoo..
  ....oooooo....`;

/** Two boards in a dark hole in the wall. */
function cheeseShelf(): Picture {
  const shelf = new Picture(32, 32, "wood1");
  for (const y of [0, 16]) {
    shelf.fill(0, y, 32, 2, "wood0");
    shelf.fill(0, y + 13, 32, 1, "wood4");
    shelf.fill(0, y + 14, 32, 2, "wood3");
  }
  const yellow = textGrid({ o: "gold0", a: "gold1", s: "gold0", b: "gold2", c: "gold3" }, WHEEL);
  const red = textGrid({ o: "red0", a: "red2", s: "red1", b: "red3", c: "heart2" }, WHEEL);
  return shelf
    .put(cheeseWedge(), 0, 1)
    .put(red, 17, 2)
    .put(yellow, 1, 18)
    .put(cheeseWedge().mirrored(), 16, 17);
}

export const STRIKE_PICTURES: Drawings = {
  rf_caixa: crate,
  rf_porta: door,
  rf_queijos: cheeseShelf,
  rf_telha_amarela: roofTiles("sand0", "wood3"),
  rf_telha_azul: roofTiles("sea0", "coat0"),
  rf_telha_roxa: roofTiles("night2", "night1"),
  rf_telha_verde: roofTiles("grass1", "grass0"),
  rf_telha_vermelha: roofTiles("clay0", "rock1"),
  rf_toldo: awning("red3", "red2", "red1"),
  rf_toldo_azul: awning("sea2", "sea1", "sea0"),
};
