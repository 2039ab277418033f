// Icons of the shoot-out on a grid of 32, in the flat planes of the common ones.
import { type Cutout, round } from "../../../kit/cards/shapes";

const CHEESE = "2,17 20,5 30,12 30,28 2,28";
const CART = {
  basket: "2,3 8,3 9.5,8 30,8 26.5,21 11,21 6,7 2,7",
  wheels: [round(13, 26, 3.5), round(24, 26, 3.5)],
} as const;
const PALETTE = "11,3 22,3 30,10 30,18 24,21 20,20 18,23 20,28 11,29 2,21 2,11";

export const STRIKE_ICONS: Readonly<Record<string, Cutout>> = {
  cheese: {
    outline: [CHEESE],
    planes: [
      ["gold2", CHEESE],
      ["gold3", "2,17 20,5 30,12 30,17"],
      ["gold1", round(9, 23, 2.6)],
      ["gold1", round(18, 21.5, 2.2)],
      ["gold1", "25,23 30,21 30,27 26,27"],
    ],
  },
  cart: {
    outline: [CART.basket, ...CART.wheels],
    planes: [
      ["stone3", CART.basket],
      ["stone4", "9.5,8 30,8 29,12 10.8,12"],
      ["stone2", CART.wheels[0]],
      ["stone2", CART.wheels[1]],
    ],
  },
  target: {
    outline: [round(16, 16, 14)],
    planes: [
      ["red2", round(16, 16, 14)],
      ["stone4", round(16, 16, 9)],
      ["red2", round(16, 16, 4.5)],
    ],
  },
  palette: {
    outline: [PALETTE],
    planes: [
      ["wood4", PALETTE],
      ["red2", round(9, 11, 2.8)],
      ["gold2", round(17, 8, 2.8)],
      ["coat2", round(24, 13, 2.8)],
      ["grass2", round(8, 19, 2.8)],
    ],
  },
};

export const STRIKE_EMOJI = { "🧀": "cheese", "🛒": "cart", "🎨": "palette", "◎": "target" } as const;
