// The picture behind the host's title: two rats on their road to the castle.
import { DUSK } from "./castle";
import { SIEGE_VIEW_W } from "./layout";
import { idleFrame, type Scene } from "./scene";
import { drawWoods } from "./woods";

const MEADOW_Y = 182;
const GRASS = 64;
const ROAD_FOOT = 370;
const STEP = 16;
/** No tree may hide the two rats and the road between them. */
const isKeptFree = (x: number) => x > 28 && x < 188;

export function drawCover({ layout, stage, state }: Scene): void {
  const { view } = layout;
  const right = view.x + view.w;
  const foot = view.y + view.h;
  const { time } = state;
  stage.rect(DUSK, Math.floor(view.x), Math.floor(view.y), Math.ceil(view.w) + 1, Math.ceil(view.h) + 1);
  const first = Math.floor(view.x / SIEGE_VIEW_W) * SIEGE_VIEW_W;
  for (let x = first; x < right; x += SIEGE_VIEW_W) stage.picture("castle_back", x, 96);
  stage.frame("boss_gato_capataz", idleFrame(time), 0, 40, 72, 96, 2);
  for (let x = first; x < right; x += SIEGE_VIEW_W) stage.picture("castle_front", x, 140);
  for (let y = MEADOW_Y; y < foot; y += GRASS) {
    for (let x = Math.floor(view.x / GRASS) * GRASS; x < right; x += GRASS) stage.picture("grass", x, y);
  }
  drawWoods(stage, Math.floor(view.x), right, MEADOW_Y + 8, foot, 0, isKeptFree);
  for (let y = ROAD_FOOT, k = 0; y > MEADOW_Y; y -= STEP, k++) {
    stage.half(92, y, (k % 6) + 1, undefined, k);
    stage.half(108, y, ((k + 3) % 6) + 1, undefined, k + 2);
  }
  const y = 300 + Math.sin(2 * time);
  stage.frame("rat_cavaleiro", 6 + (Math.floor(8 * time) % 8), 1, 24, 40, y, 2);
  stage.frame("rat_mago", idleFrame(time), 1, 24, 130, y + 6, 2);
}
