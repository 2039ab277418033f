// What hangs on the pantry's wall. Its colours are quieter than those of the figures.
import { Drawing } from "../pictures/kit/drawing";
import { part } from "../pictures/kit/light";
import { Picture } from "../pictures/kit/picture";

/** A rail with pans, a ladle and a sieve. */
export function pans(): Picture {
  const rail = new Drawing(80, 44).box(0, 3, 80, 3, "wood2").box(0, 3, 80, 1, "wood3");
  for (const x of [12, 32, 50, 67]) rail.box(x, 6, 1, 4, "stone1");
  rail
    .box(11, 10, 3, 12, "wood2")
    .ball(12.5, 29, 9, 9, ["stone0", "stone1", "stone2"], 2)
    .ball(12.5, 29, 6, 6, ["stone0", "stone0", "stone0"], 2)
    .box(31, 10, 3, 16, "stone1")
    .ball(32.5, 29, 5, 4.5, ["stone0", "stone1", "stone2"], 2)
    .box(49, 10, 3, 9, "wood2")
    .ball(50.5, 25, 7, 7, ["soil0", "clay0", "soil1"], 2)
    .ball(50.5, 25, 4.5, 4.5, ["rock0", "soil0", "soil0"], 2)
    .box(66, 10, 3, 8, "stone1")
    .shape(
      [
        [60, 18],
        [76, 18],
        [71, 30],
        [65, 30],
      ],
      "stone1",
    )
    .box(60, 18, 16, 2, "stone2");
  for (const [x, y] of [
    [65, 22],
    [69, 22],
    [67, 25],
    [71, 25],
  ])
    rail.dot(x, y, "stone0");
  return rail.rim("night0");
}

/** Garlic, sausages, and a cheese in its net. */
export function larder(): Picture {
  const rope = new Drawing(72, 48).box(0, 2, 72, 2, "wood2").box(0, 2, 72, 1, "wood3");
  for (const [x, y] of [
    [9, 10],
    [13, 14],
    [8, 18],
    [13, 22],
    [10, 26],
  ])
    rope.ball(x, y, 3.4, 3.2, ["sail0", "sail0", "sail1"], 2);
  for (const [x, links] of [
    [25, 2],
    [32, 3],
    [39, 2],
  ]) {
    rope.box(x, 4, 1, 4, "wood2");
    for (let link = 0; link < links; link++)
      rope.ball(x + 0.5, 12 + 10 * link, 3, 5, ["red0", "red1", "clay0"], 2.4).dot(x, 17 + 10 * link, "red0");
  }
  rope
    .box(56, 4, 1, 9, "wood2")
    .ball(56.5, 23, 11, 10.5, ["gold0", "gold1", "gold1"], 2)
    .ball(52, 19, 2, 1.6, ["gold0", "gold0", "gold0"], 2)
    .ball(60, 26, 2.4, 2, ["gold0", "gold0", "gold0"], 2);
  for (let i = -8; i <= 8; i += 5) rope.stroke([56 + i / 2, 13], [56 + i, 28], "wood2");
  return rope.rim("night0");
}

/** A portrait of the whole family's favourite cheese. */
export function portrait(): Picture {
  const frame = new Picture(46, 40);
  part(frame, "night0", (sheet) => sheet.fill(1, 1, 44, 38, "gold0"));
  const canvas = new Drawing(46, 40)
    .box(3, 3, 40, 34, "wood2")
    .box(5, 5, 36, 30, "coat0")
    .box(5, 27, 36, 8, "wood1")
    .shape(
      [
        [11, 29],
        [11, 19],
        [35, 23],
        [35, 29],
      ],
      "gold1",
    )
    .shape(
      [
        [11, 19],
        [22, 13],
        [35, 23],
      ],
      "gold2",
    )
    .ball(17, 25, 2, 1.6, ["gold0", "gold0", "gold0"], 2)
    .ball(28, 26, 2.4, 1.8, ["gold0", "gold0", "gold0"], 2)
    .ball(22, 18, 1.8, 1.2, ["gold1", "gold1", "gold1"], 2);
  return frame.put(canvas);
}

export function clock(): Picture {
  return new Drawing(32, 70)
    .shape(
      [
        [16, 0],
        [31, 11],
        [1, 11],
      ],
      "wood3",
    )
    .box(3, 10, 26, 26, "wood2")
    .box(3, 10, 2, 26, "wood3")
    .ball(16, 23, 10, 10, ["sail0", "sail1", "sail1"], 2)
    .stroke([16, 23], [16, 16], "night0")
    .stroke([16, 23], [20, 25], "night0")
    .box(7, 36, 18, 28, "wood1")
    .box(8, 37, 16, 26, "night0")
    .box(16, 37, 1, 16, "gold0")
    .ball(16.5, 55, 4, 4, ["gold0", "gold1", "gold2"], 2)
    .box(5, 64, 22, 4, "wood2")
    .box(5, 64, 22, 1, "wood3")
    .rim("night0");
}
