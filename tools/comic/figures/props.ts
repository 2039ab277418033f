// The things of the story: what stands, hangs and lies about.
import { Drawing, trimmed } from "../../pictures/kit/drawing";
import type { Ink } from "../../pictures/kit/ink";

const BUBBLE: { readonly [size: string]: string } = {
  small: ".ww.\nw..w\nw..w\n.ww.",
  large: ".www.\nw...w\nw...w\nw...w\n.www.",
};

export function lettuce(): Drawing {
  return new Drawing(24, 30)
    .disc(12, 11, 9, 9, (u, v, x, y) => ((x * 3 + y * 5) % 7 < 2 || u + v < -0.2 ? "grass3" : "grass2"))
    .box(11, 8, 2, 19, "grass4")
    .stroke([12, 13], [7, 8], "grass4")
    .stroke([12, 14], [17, 9], "grass4")
    .rim("grass0");
}

export function apple(): Drawing {
  return new Drawing(18, 20)
    .disc(8, 11, 7, 7, (u, v) => (u + v < -0.7 ? "red3" : u + v > 0.8 ? "red1" : "red2"))
    .box(8, 2, 2, 4, "wood1")
    .box(10, 2, 4, 2, "grass2")
    .dot(5, 8, "sea5")
    .rim("red0");
}

export function suitcase(): Drawing {
  return new Drawing(26, 20)
    .box(2, 5, 22, 13, "wood2")
    .box(2, 5, 22, 3, "wood3")
    .box(5, 5, 2, 13, "gold1")
    .box(19, 5, 2, 13, "gold1")
    .box(10, 1, 6, 2, "wood1")
    .box(9, 2, 2, 3, "wood1")
    .box(15, 2, 2, 3, "wood1")
    .box(9, 10, 5, 4, "sea3")
    .rim("wood0");
}

export function flower(): Drawing {
  return trimmed(
    new Drawing(20, 26)
      .box(8, 12, 4, 13, "grass1")
      .shape(
        [
          [10, 24],
          [12, 17],
          [19, 14],
          [19, 19],
          [15, 24],
        ],
        "grass3",
      )
      .disc(10, 7, 6, 6, "heart2")
      .disc(10, 7, 2, 2, "gold2")
      .disc(7, 4, 2, 2, "#ffbcbc")
      .rim("#7a2342"),
  );
}

export function postcard(): Drawing {
  return trimmed(
    new Drawing(32, 26)
      .box(2, 2, 28, 21, "sail2")
      .box(4, 4, 24, 8, "sea3")
      .box(4, 12, 24, 7, "sea1")
      .disc(22, 8, 3, 3, "gold2")
      .box(7, 14, 6, 1, "sea5")
      .box(15, 16, 7, 1, "sea4")
      .rim("wood1"),
  );
}

export function hook(): Drawing {
  return new Drawing(26, 70)
    .box(8, 0, 1, 44, "stone1")
    .box(7, 42, 4, 16, "gold2")
    .box(10, 42, 1, 16, "gold1")
    .disc(14, 57, 7, 7, (u, v) => (v > -0.1 && Math.hypot(u, v) > 0.5 ? "gold2" : null))
    .box(18, 50, 3, 8, "gold2")
    .shape(
      [
        [16, 52],
        [20, 46],
        [24, 52],
      ],
      "gold3",
    )
    .rim("gold0")
    .typed(8, 40, "..w..\n..w..\nwwwww\n..w..\n..w..", { w: "sea5" });
}

export function pier(): Drawing {
  return new Drawing(76, 60)
    .box(0, 8, 76, 6, "wood3")
    .box(0, 8, 76, 2, "wood4")
    .box(0, 13, 76, 2, "wood1")
    .box(8, 15, 5, 45, "wood2")
    .box(58, 15, 5, 45, "wood2");
}

export function fishingRod(): Drawing {
  return new Drawing(130, 60)
    .stroke([124, 54], [94, 6], "wood1", 2)
    .stroke([94, 6], [24, 39], "stone1")
    .box(23, 39, 2, 12, "gold1")
    .box(23, 39, 1, 12, "gold2");
}

export function bubbles(): Drawing {
  return new Drawing(18, 50)
    .typed(2, 38, BUBBLE.small!, { w: "sea5" })
    .typed(9, 22, BUBBLE.large!, { w: "sea5" })
    .typed(3, 6, BUBBLE.small!, { w: "sea4" });
}

export function starfish(): Drawing {
  return trimmed(
    new Drawing(22, 22)
      .shape(
        [
          [10, 1],
          [13, 8],
          [21, 9],
          [15, 13],
          [17, 20],
          [10, 16],
          [3, 20],
          [5, 13],
          [0, 9],
          [8, 8],
        ],
        "red3",
      )
      .disc(10, 11, 2, 2, "#ffbcbc")
      .rim("red1"),
  );
}

export function stage(): Drawing {
  return new Drawing(112, 22)
    .box(0, 0, 112, 4, "wood4")
    .box(0, 4, 112, 12, "wood3")
    .box(0, 9, 112, 1, "wood2")
    .box(0, 15, 112, 4, "wood1");
}

export function notes(): Drawing {
  return new Drawing(36, 60)
    .typed(2, 34, "..kkkk\n..kkkk\n..k..k\n..k..k\nkkk.kk\nkkkkkk", { k: "night0" })
    .typed(18, 12, "..kkk\n..k.k\n..k..\nkkk..\nkkk..", { k: "violet0" })
    .typed(8, 2, "..k\n..k\nkkk\nkkk", { k: "night2" });
}

const striped =
  (one: Ink, other: Ink) =>
  (i: number): Ink =>
    i % 2 ? one : other;

export function noodles(): Drawing {
  const drawing = new Drawing(46, 40);
  const noodle = striped("gold2", "gold3");
  for (let i = 0; i < 5; i++) {
    for (let y = 2; y < 18; y++) drawing.box(12 + i * 4 + Math.sin(y / 2 + i) * 1.5, y, 2, 1, noodle(i));
  }
  return trimmed(
    drawing
      .disc(22, 19, 16, 4, (_u, _v, x, y) => ((x + y) % 5 < 2 ? "gold1" : "gold3"))
      .shape(
        [
          [4, 20],
          [40, 20],
          [33, 35],
          [11, 35],
        ],
        "coat2",
      )
      .shape(
        [
          [31, 20],
          [40, 20],
          [33, 35],
          [27, 35],
        ],
        "coat1",
      )
      .box(8, 24, 28, 2, "sea5")
      .box(14, 35, 16, 2, "coat1")
      .stroke([14, 3], [38, 0], "wood3", 2)
      .stroke([14, 7], [39, 5], "wood3", 2)
      .rim("night0"),
  );
}

export function hole(): Drawing {
  return new Drawing(46, 16).disc(22, 8, 21, 6, "soil0").disc(22, 7, 17, 4, "wood0");
}

/** João's eye at the burrow's door. */
export function bigEye(): Drawing {
  return new Drawing(48, 44)
    .disc(24, 22, 22, 20, "wood0")
    .disc(24, 22, 18, 16, "gold2")
    .disc(24, 22, 13, 13, "sea5")
    .disc(24, 24, 8, 9, "night0")
    .disc(21, 20, 3, 3, "sea5")
    .rim("soil0");
}
