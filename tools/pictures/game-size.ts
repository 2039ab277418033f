// Enemies at the size at which the game shows them. Their pixels are smaller than the game's own, so some are lost
// between two.
import { PIXELS_PER_UNIT } from "../../src/engine/level/constants";
import { ENEMY_SPECS } from "../../src/engine/world/entities/enemy-kinds";
import { Picture } from "./kit/picture";

/** Positions of the figure between two pixels of the game. */
const OFFSETS = [0, 0.33, 0.66];

/** The figure at its size in the game, once for each position. Other pictures are returned as they are. */
export function gameSizes(key: string, picture: Picture): Picture[] {
  const spec = Object.entries(ENEMY_SPECS).find(([kind]) => key.startsWith(`enemy_${kind}_`))?.[1];
  if (!spec) return [picture];
  const step = 1 / PIXELS_PER_UNIT / spec.voxel;
  return OFFSETS.map((offset) => {
    const small = new Picture(Math.ceil(picture.width / step) + 1, Math.ceil(picture.height / step) + 1);
    return small.repaint((_, x, y) =>
      picture.get(
        Math.floor((x + 0.5 - offset) * step),
        picture.height - 1 - Math.floor((small.height - 0.5 - y - offset) * step),
      ),
    );
  });
}
