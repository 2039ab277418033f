// The comic mode's own pictures, whatever the book: the food that rains at lunch, and the small signs of the screens.
import { Drawing } from "../pictures/kit/drawing";
import type { Picture } from "../pictures/kit/picture";
import { hole } from "./figures/props";

const plate = () => new Drawing(26, 26);

/** Healthy food and junk food, by the names that the game uses. */
const FOODS = {
  food_salad: () =>
    plate()
      .disc(8, 9, 5, 4, "grass2")
      .disc(17, 8, 5, 4, "grass3")
      .disc(12, 7, 4, 4, "grass4")
      .disc(8, 6, 2, 2, "red2")
      .disc(18, 6, 1, 1, "red3")
      .disc(14, 10, 2, 2, "gold2")
      .shape(
        [
          [2, 11],
          [24, 11],
          [19, 22],
          [7, 22],
        ],
        "sea5",
      )
      .shape(
        [
          [17, 11],
          [24, 11],
          [19, 22],
          [15, 22],
        ],
        "stone3",
      )
      .box(5, 14, 13, 2, "coat2")
      .rim("night0"),
  food_apple: () =>
    plate()
      .disc(9, 15, 7, 8, "red2")
      .disc(16, 15, 7, 8, "red2")
      .disc(17, 18, 5, 5, "red1")
      .disc(8, 12, 3, 3, "red3")
      .dot(7, 11, "sea5")
      .box(12, 3, 2, 6, "wood1")
      .shape(
        [
          [14, 6],
          [20, 2],
          [21, 6],
          [16, 8],
        ],
        "grass2",
      )
      .rim("red0"),
  food_banana: () =>
    plate()
      .disc(12, 9, 11, 13, (_, v) => (v > 0.72 ? "gold1" : v > 0.05 ? "gold2" : null))
      .disc(12, 6, 9, 9, () => null)
      .box(20, 5, 3, 5, "grass2")
      .dot(2, 10, "wood1")
      .rim("gold0"),
  food_melon: () =>
    plate()
      .disc(13, 7, 11, 14, (u, v) => {
        if (v < 0) return null;
        const away = Math.hypot(u, v);
        return away > 0.88 ? "grass1" : away > 0.74 ? "grass4" : "red2";
      })
      .box(8, 10, 1, 2, "night0")
      .box(13, 13, 1, 2, "night0")
      .box(17, 9, 1, 2, "night0")
      .box(3, 7, 19, 1, "red3")
      .rim("grass0"),
  food_carrot: () =>
    plate()
      .shape(
        [
          [8, 8],
          [17, 8],
          [13, 24],
          [12, 24],
        ],
        "gold1",
      )
      .shape(
        [
          [8, 8],
          [11, 8],
          [12, 22],
        ],
        "gold2",
      )
      .box(13, 12, 3, 1, "clay0")
      .box(10, 16, 3, 1, "clay0")
      .stroke([12, 8], [7, 2], "grass2", 2)
      .stroke([12, 8], [12, 1], "grass3", 2)
      .stroke([12, 8], [17, 2], "grass2", 2)
      .rim("red0"),
  food_grapes: () => {
    const drawing = plate()
      .stroke([13, 7], [13, 1], "wood2", 2)
      .shape(
        [
          [14, 4],
          [21, 1],
          [20, 6],
        ],
        "grass2",
      );
    for (const [x, y] of [
      [7, 9],
      [13, 9],
      [19, 9],
      [10, 14],
      [16, 14],
      [13, 19],
    ] as const) {
      drawing.disc(x, y, 3, 3, "violet0").disc(x - 1, y - 1, 1, 1, "violet2");
    }
    return drawing.rim("night1");
  },
  food_broccoli: () =>
    plate()
      .box(11, 13, 5, 9, "grass4")
      .box(14, 13, 2, 9, "grass3")
      .disc(7, 10, 5, 5, "grass1")
      .disc(19, 10, 5, 5, "grass1")
      .disc(13, 7, 6, 5, "grass2")
      .disc(7, 8, 2, 2, "grass2")
      .disc(12, 5, 2, 1, "grass3")
      .disc(18, 8, 2, 2, "grass2")
      .rim("grass0"),
  food_strawberry: () =>
    plate()
      .shape(
        [
          [4, 8],
          [21, 8],
          [20, 14],
          [13, 23],
          [12, 23],
          [5, 14],
        ],
        "red2",
      )
      .shape(
        [
          [17, 8],
          [21, 8],
          [20, 14],
          [13, 23],
        ],
        "red1",
      )
      .dot(8, 12, "gold3")
      .dot(13, 14, "gold3")
      .dot(17, 12, "gold3")
      .dot(11, 18, "gold3")
      .shape(
        [
          [4, 8],
          [12, 3],
          [21, 8],
          [16, 10],
          [12, 8],
          [8, 10],
        ],
        "grass2",
      )
      .rim("red0"),
  food_pear: () =>
    plate()
      .disc(13, 17, 8, 7, "grass3")
      .disc(13, 10, 5, 6, "grass3")
      .disc(17, 18, 4, 5, "grass2")
      .disc(10, 14, 2, 4, "grass4")
      .box(12, 1, 2, 4, "wood1")
      .rim("grass0"),
  food_burger: () =>
    plate()
      .disc(13, 10, 11, 8, (_, v) => (v < 0.1 ? "gold1" : null))
      .disc(11, 7, 6, 3, "rock3")
      .dot(8, 5, "gold3")
      .dot(13, 4, "gold3")
      .dot(17, 7, "gold3")
      .box(1, 11, 24, 2, "grass3")
      .box(2, 13, 22, 4, "wood1")
      .box(4, 13, 8, 2, "gold2")
      .box(3, 17, 20, 4, "gold1")
      .rim("wood0"),
  food_fries: () => {
    const drawing = plate();
    [3, 6, 4, 2, 5].forEach((top, i) => {
      drawing.box(5 + i * 3, top, 3, 12, i % 2 ? "gold2" : "gold3");
    });
    return drawing
      .shape(
        [
          [4, 11],
          [21, 11],
          [19, 24],
          [6, 24],
        ],
        "red2",
      )
      .shape(
        [
          [16, 11],
          [21, 11],
          [19, 24],
          [15, 24],
        ],
        "red1",
      )
      .disc(12, 17, 3, 3, "gold2")
      .rim("red0");
  },
  food_donut: () =>
    plate()
      .disc(13, 14, 11, 10, "gold1")
      .disc(13, 12, 10, 8, "heart2")
      .box(6, 9, 2, 1, "sea5")
      .box(11, 6, 2, 1, "gold2")
      .box(18, 8, 1, 2, "sea3")
      .box(19, 14, 2, 1, "gold2")
      .box(6, 15, 1, 2, "sea3")
      .disc(13, 13, 3, 3, () => null)
      .rim("wood0"),
  food_cake: () =>
    plate()
      .shape(
        [
          [2, 12],
          [22, 6],
          [24, 12],
        ],
        "sail2",
      )
      .box(2, 12, 22, 11, "gold3")
      .box(2, 12, 22, 3, "heart2")
      .box(2, 18, 22, 2, "heart1")
      .disc(17, 6, 3, 3, "red2")
      .dot(16, 5, "red3")
      .rim("wood0"),
  food_pizza: () =>
    plate()
      .shape(
        [
          [2, 4],
          [24, 4],
          [13, 25],
        ],
        "gold2",
      )
      .box(1, 2, 24, 4, "wood3")
      .box(2, 2, 22, 1, "wood4")
      .disc(9, 9, 2, 2, "red2")
      .disc(16, 10, 2, 2, "red2")
      .disc(13, 16, 2, 2, "red1")
      .dot(12, 8, "grass2")
      .rim("wood0"),
  food_chocolate: () => {
    const drawing = plate().box(4, 2, 18, 22, "wood1");
    for (const x of [5, 14])
      for (const y of [3, 8]) drawing.box(x, y, 7, 4, "wood2").box(x, y, 7, 1, "wood3");
    return drawing
      .box(3, 13, 20, 11, "red2")
      .box(3, 15, 20, 2, "gold2")
      .box(18, 13, 5, 11, "red1")
      .rim("wood0");
  },
  food_cupcake: () =>
    plate()
      .shape(
        [
          [5, 14],
          [21, 14],
          [18, 24],
          [8, 24],
        ],
        "coat2",
      )
      .box(10, 15, 1, 9, "coat1")
      .box(15, 15, 1, 9, "coat1")
      .disc(13, 12, 9, 4, "heart2")
      .disc(13, 8, 6, 3, "#ffbcbc")
      .disc(13, 5, 3, 2, "heart2")
      .disc(13, 2, 1, 1, "red2")
      .rim("night0"),
} as const satisfies Record<string, () => Picture>;

const SIGNS = {
  sign_clock: () =>
    new Drawing(16, 18)
      .box(6, 0, 4, 2, "stone2")
      .disc(8, 10, 7, 7, "stone3")
      .disc(8, 10, 5, 5, "sea5")
      .stroke([8, 10], [8, 7], "night0")
      .stroke([8, 10], [10, 11], "red2")
      .rim("night0"),
  sign_drumstick: () =>
    new Drawing(18, 18)
      .stroke([8, 9], [15, 16], "sail2", 2)
      .disc(15, 14, 1, 1, "sea5")
      .disc(6, 7, 5, 5, "wood3")
      .disc(5, 5, 2, 2, "wood4")
      .rim("wood0"),
  sign_panel: () =>
    new Drawing(16, 16)
      .stroke([9, 9], [14, 14], "wood2", 2)
      .disc(6, 6, 5, 5, (u, v) => (Math.hypot(u, v) > 0.72 ? "stone1" : "sea4"))
      .dot(4, 4, "sea5"),
  sign_page: () =>
    new Drawing(14, 16)
      .box(1, 1, 12, 14, "stone1")
      .box(2, 2, 10, 12, "sea5")
      .box(3, 3, 8, 4, "sea3")
      .box(3, 8, 3, 5, "gold2")
      .box(7, 8, 4, 5, "grass2"),
  sign_game: () =>
    new Drawing(18, 14)
      .box(3, 3, 12, 7, "stone1")
      .disc(4, 8, 3, 4, "stone1")
      .disc(13, 8, 3, 4, "stone1")
      .box(4, 6, 3, 1, "sea5")
      .box(5, 5, 1, 3, "sea5")
      .dot(11, 6, "red3")
      .dot(13, 6, "gold2")
      .rim("night0"),
  sign_choice: () =>
    new Drawing(16, 16)
      .box(7, 1, 2, 14, "wood1")
      .shape(
        [
          [3, 2],
          [12, 2],
          [15, 4.5],
          [12, 7],
          [3, 7],
        ],
        "gold2",
      )
      .shape(
        [
          [13, 8],
          [4, 8],
          [1, 10.5],
          [4, 13],
          [13, 13],
        ],
        "red3",
      )
      .rim("wood0"),
} as const satisfies Record<string, () => Picture>;

const PLANK = { width: 120, height: 24 } as const;

/** The wooden table on which the book lies. The picture is repeated to all sides. */
function table(): Picture {
  const drawing = new Drawing(PLANK.width, 3 * PLANK.height, "wood3");
  for (let plank = 0; plank < 3; plank++) {
    const top = plank * PLANK.height;
    const joint = (17 + 47 * plank) % PLANK.width;
    for (let grain = 0; grain < 7; grain++) {
      const x = (joint + 13 + 31 * grain + 7 * plank) % PLANK.width;
      const length = 9 + ((grain * 5 + plank * 3) % 11);
      for (let i = 0; i < length; i++)
        drawing.dot((x + i) % PLANK.width, top + 4 + ((grain * 7 + plank * 5) % 17), "#a96c38");
    }
    drawing
      .box(0, top, PLANK.width, 1, "#c88a4e")
      .box(0, top + PLANK.height - 1, PLANK.width, 1, "wood2")
      .box(joint, top, 1, PLANK.height, "wood2")
      .dot(joint + 3, top + 4, "wood2")
      .dot(joint + 3, top + PLANK.height - 6, "wood2");
  }
  return drawing;
}

export const MODE_PICTURES: Readonly<Record<string, () => Picture>> = { ...FOODS, ...SIGNS, hole, table };
