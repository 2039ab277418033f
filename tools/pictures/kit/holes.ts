// Fills tiny gaps in figures. The game builds voxels from them, so a single transparent pixel would be a hole.
import { type Picture, SIDES } from "./picture";

/** Fills single transparent pixels, and pairs of them, that are surrounded by the figure. */
export function closeHoles(picture: Picture): Picture {
  const { width, height } = picture;
  const inside = (x: number, y: number) => x >= 0 && y >= 0 && x < width && y < height;
  const clearSides = (x: number, y: number) =>
    SIDES.map(([dx, dy]) => [x + dx, y + dy] as const).filter(([nx, ny]) => !picture.get(nx, ny));
  return picture.repaint((ink, x, y) => {
    if (ink) return ink;
    const open = clearSides(x, y);
    const [first] = open;
    const closed = !first || (open.length === 1 && inside(...first) && clearSides(...first).length === 1);
    if (!closed) return null;
    const around = SIDES.map(([dx, dy]) => picture.get(x + dx, y + dy));
    return around.find((neighbour) => neighbour !== null) ?? null;
  });
}
