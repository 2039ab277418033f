// What the rats have brought along to a siege: their tents, a cart, hay and a banner, beside a duck's pond.
import { Drawing } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import { Picture } from "../pictures/kit/picture";
import { duck, pool } from "./siege-land";
import { WALKERS } from "./siege-walkers";

/** Side of a walker's picture. */
const WALKER = 24;

/** Ground in the shade of what stands on it. Its middle is at `x` and `y`. */
const shaded = (width: number, height: number, x: number, y: number, rx: number, ry: number) =>
  new Drawing(width, height).ball(x, y, rx, ry, ["grass1", "grass1", "grass1"], 2);

/** A striped tent with a pennant. Its foot is at row 33. */
function tent([shade, face, light]: readonly [Ink, Ink, Ink]): Drawing {
  const drawing = new Drawing(40, 36);
  for (let y = 7; y <= 33; y++) {
    const half = Math.round(1 + 16.5 * ((y - 7) / 26) ** 1.15);
    const gap = Math.round((y - 15) * 0.36);
    for (let x = -half; x < half; x++) {
      const stripe = Math.floor((3 * x) / half + 9) % 2 ? face : light;
      drawing.dot(20 + x, y, y > 31 || x > 0.55 * half ? shade : stripe);
    }
    if (y > 13) drawing.box(18 - gap, y, 2 * gap + 4, 1, "sail2");
    if (y > 15) drawing.box(20 - gap, y, gap, 1, "night0").box(20, y, gap, 1, "night1");
  }
  return drawing.rim("night0").box(19, 0, 2, 7, "night0").box(21, 1, 6, 2, "gold2").box(21, 3, 4, 1, "gold1");
}

/** A tent before which one of the rats waits. */
function camp(colours: readonly [Ink, Ink, Ink], rat: string, ratAtLeft: boolean): Picture {
  return shaded(50, 46, 25, 40, 24, 5)
    .put(tent(colours), ratAtLeft ? 9 : 1)
    .put(new Picture(WALKER, WALKER).put(WALKERS[rat]()), ratAtLeft ? 0 : 26, 21);
}

function bale(): Drawing {
  const hay = new Drawing(18, 15).ball(8.5, 7.5, 7.8, 6.2, ["gold1", "gold2", "gold3"], 2.6);
  for (const [x, y] of [
    [3, 6],
    [7, 9],
    [9, 5],
    [13, 8],
  ])
    hay.box(x, y, 3, 1, "gold1");
  return hay.box(5, 2, 1, 11, "gold0").box(12, 2, 1, 11, "gold0").rim("night0");
}

function wheel(radius: number): Drawing {
  const middle = radius + 1.5;
  const size = 2 * radius + 3;
  return new Drawing(size, size)
    .ball(middle, middle, radius, radius, ["wood3", "wood3", "wood3"], 2)
    .ball(middle, middle, radius - 2, radius - 2, ["wood1", "wood1", "wood1"], 2)
    .box(2, radius + 1, size - 4, 1, "wood3")
    .box(radius + 1, 2, 1, size - 4, "wood3")
    .box(radius, radius, 3, 3, "gold2")
    .rim("night0");
}

/** A cart full of hay, whose shaft rests on the ground. */
function cart(): Picture {
  const body = new Drawing(48, 36);
  for (let x = 6; x <= 38; x++) {
    const top = Math.round(11 + 0.16 * x);
    for (let row = 0; row < 12; row++)
      body.dot(x, top + row, row === 0 ? "wood4" : row % 4 ? "wood3" : "wood2");
    if (x % 11 === 6 || x === 38) body.box(x, top, 1, 12, "wood1");
  }
  body.stroke([39, 25], [45, 26], "wood3", 2);
  return shaded(48, 36, 24, 31, 23, 4)
    .put(bale(), 7, 0)
    .put(bale(), 19, 2)
    .put(body.rim("night0"))
    .put(wheel(6), 6, 17)
    .put(wheel(5), 33, 22);
}

/** Bales below a banner that shows a cheese. */
function hay(): Picture {
  const banner = new Drawing(46, 42).box(33, 3, 2, 32, "wood3").box(25, 4, 18, 2, "wood3");
  for (let x = 27; x < 41; x++)
    banner.box(x, 6, 1, 18 - Math.abs(((x - 27) % 7) - 3), x > 37 ? "coat0" : "coat1");
  const cheese = new Drawing(46, 42)
    .shape(
      [
        [30, 17],
        [38, 11],
        [38, 17],
      ],
      "gold2",
    )
    .dot(34, 15, "gold1")
    .dot(37, 13, "gold1");
  return shaded(46, 42, 22, 37, 21, 4)
    .put(banner.rim("night0"))
    .put(cheese)
    .put(bale(), 9, 14)
    .put(bale(), 1, 24)
    .put(bale(), 18, 25);
}

/** A pond that is small enough to lie beside the board. */
function pond(): Picture {
  const water = pool(new Drawing(48, 32), 23, 15, 22, 14);
  for (const [x, y, w] of [
    [13, 10, 7],
    [28, 22, 8],
    [9, 18, 5],
  ])
    water.box(x, y, w, 1, "sea2");
  for (const [x, y] of [
    [5, 4],
    [9, 2],
    [39, 5],
    [43, 8],
  ])
    water.box(x, y, 1, 11, "grass1").box(x, y, 2, 4, "wood2");
  return water.put(duck(), 16, 8);
}

/** The pictures by their keys without the prefix. */
export const BAGGAGE = {
  cart,
  hay,
  pond,
  tent_blue: () => camp(["coat0", "coat1", "coat2"], "rat_arqueiro", false),
  tent_red: () => camp(["red0", "red1", "red2"], "rat_mago", true),
};
