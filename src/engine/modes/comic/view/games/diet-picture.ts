// Draws the game with falling food.
import { translate } from "../../../../texts/translate";
import type { DietGame, FallingFood } from "../../rules/games/diet-game";
import type { Brush } from "../brush";

const PICTURES: Readonly<Record<string, string>> = {
  "🥗": "food_salad",
  "🍎": "food_apple",
  "🍌": "food_banana",
  "🍉": "food_melon",
  "🥕": "food_carrot",
  "🍇": "food_grapes",
  "🥦": "food_broccoli",
  "🍓": "food_strawberry",
  "🍐": "food_pear",
  "🍔": "food_burger",
  "🍟": "food_fries",
  "🍩": "food_donut",
  "🍰": "food_cake",
  "🍕": "food_pizza",
  "🍫": "food_chocolate",
  "🧁": "food_cupcake",
};
const FOOD_HEIGHT = 64;

export function drawDiet(brush: Brush, game: DietGame): void {
  brush.backdrop("floresta", 0, -60, 1.05);
  brush.meadow(640);
  const { x, vx, juicy, face } = game;
  brush.shadow(x, 666, 80 * (1 + juicy / 280));
  for (const food of game.foods) drawFood(brush, food);
  brush.sprite(face, x, 668, 190, { flip: vx > 30, sx: 1 + juicy / 280, sy: 1 + juicy / 600 });
  const color = juicy > 75 ? "#ff6a3d" : juicy > 45 ? "#ffb13d" : "#fff2a0";
  brush.bar(420, 72, 440, 24, juicy / 100, color);
  brush.sign("sign_drumstick", 546, 136, 36);
  brush.word(translate("Suculência"), 572, 106, 24, { align: "left" });
}

function drawFood(brush: Brush, { kind, icon, x, y, rot }: FallingFood): void {
  if (kind === "worm") brush.sprite(icon, x, y + 40, 80, { rot });
  else brush.sign(PICTURES[icon], x, y, FOOD_HEIGHT, { rot: rot * 0.3, anchorY: 0.5 });
}
