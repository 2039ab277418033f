// Everything that swims and sinks in the sea: fish, which look to the right, and rubbish.
import { Drawing, trimmed } from "../../pictures/kit/drawing";
import type { Ink } from "../../pictures/kit/ink";

type Scales = readonly [edge: Ink, shade: Ink, face: Ink, light: Ink];

export function fish(
  [edge, shade, face, light]: Scales,
  pattern: "plain" | "spots" = "plain",
  longer = 0,
): Drawing {
  const drawing = new Drawing(52, 36)
    .shape(
      [
        [2, 7],
        [12, 15],
        [12, 21],
        [3, 30],
        [1, 22],
        [4, 18],
        [1, 13],
      ],
      shade,
    )
    .shape(
      [
        [20, 8],
        [30, 2],
        [34, 8],
      ],
      shade,
    )
    .disc(28, 18, 18 + longer, 11, (u, v, x, y) => {
      const spot = u < 0.35 && (x + Math.floor(y / 4) * 5) % 10 < 3 && y % 4 < 2;
      if (pattern === "spots" && spot) return shade;
      if (((u - 0.1) / 0.7) ** 2 + ((v + 0.45) / 0.4) ** 2 < 1) return light;
      return v > 0.5 ? shade : face;
    })
    .shape(
      [
        [20, 20],
        [27, 20],
        [22, 27],
        [18, 26],
      ],
      light,
    )
    .rim(edge)
    .typed(35, 10, ".kkkk.\nkwwwwk\nkwwkkk\nkwwkkk\nkwwwwk\n.kkkk.", { k: edge, w: "sea5" })
    .typed(34, 21, "kkkkkkkkkkk\n.wkwkwkwkw.\n..kkkkkkk..", { k: edge, w: "sea5" });
  return trimmed(drawing);
}

export function bottle(): Drawing {
  return new Drawing(30, 34)
    .box(12, 2, 6, 4, "coat1")
    .box(13, 6, 4, 4, "sea4")
    .shape(
      [
        [10, 10],
        [20, 10],
        [23, 15],
        [23, 31],
        [7, 31],
        [7, 15],
      ],
      "sea4",
    )
    .box(9, 15, 3, 14, "sea5")
    .box(7, 18, 16, 7, "gem1")
    .box(19, 12, 3, 18, "sea3")
    .rim("sea0");
}

export function can(): Drawing {
  return new Drawing(30, 34)
    .box(7, 5, 16, 24, "stone3")
    .box(9, 5, 3, 24, "stone4")
    .box(19, 5, 4, 24, "stone2")
    .box(7, 11, 16, 11, "red2")
    .box(9, 11, 3, 11, "red3")
    .disc(15, 5, 8, 2, "stone4")
    .disc(15, 5, 4, 1, "stone1")
    .rim("stone0");
}

export function boot(): Drawing {
  return new Drawing(36, 34)
    .shape(
      [
        [10, 3],
        [20, 3],
        [20, 19],
        [31, 22],
        [32, 30],
        [9, 30],
      ],
      "wood2",
    )
    .box(11, 4, 3, 24, "wood3")
    .box(9, 28, 23, 3, "wood0")
    .box(10, 3, 10, 3, "wood4")
    .stroke([15, 11], [20, 11], "sail1")
    .stroke([15, 15], [20, 15], "sail1")
    .rim("wood0");
}

export function tyre(): Drawing {
  const middle = 18;
  return new Drawing(36, 36)
    .disc(middle, middle, 14, 14, (u, v, x, y) => {
      if (Math.hypot(u, v) < 0.45) return null;
      if ((x + y) % 7 === 0 && Math.hypot(x - middle, y - middle) > 11) return "stone0";
      return u + v < -0.5 ? "stone2" : "stone1";
    })
    .rim("night0");
}

export function bag(): Drawing {
  return new Drawing(32, 34)
    .shape(
      [
        [7, 12],
        [25, 12],
        [28, 31],
        [4, 31],
      ],
      "sail2",
    )
    .shape(
      [
        [20, 12],
        [25, 12],
        [28, 31],
        [21, 31],
      ],
      "sail1",
    )
    .stroke([10, 12], [10, 4], "sail1", 2)
    .stroke([20, 12], [20, 4], "sail1", 2)
    .stroke([10, 4], [20, 4], "sail1", 2)
    .disc(15, 21, 4, 4, "heart1")
    .disc(14, 20, 1, 1, "heart2")
    .rim("wood1");
}
