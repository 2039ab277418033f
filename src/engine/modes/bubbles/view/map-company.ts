// Draws the animals along the map: a mouse beside each level, in a bubble until the level is won, and the monkeys'
// camp where the map begins.
import { BUBBLE_SIZE } from "../rules/field";
import { isBossLevel } from "../rules/levels";
import type { BubbleState } from "../rules/state";
import type { Brush } from "./brush";
import type { LevelMap } from "./level-map";
import { ballPicture, monkeyPicture, petPicture, ratPicture } from "./pictures";

/** How far from the middle the mice stand. */
const EDGE = 62;
const SHADOW = "rgba(40,20,8,0.35)";
/** The places of the balls in the camp's heap, and their colours. */
const HEAP = [
  [-1, 0, 4],
  [0, 0, 1],
  [1, 0, 2],
  [-0.5, 1, 0],
  [0.5, 1, 5],
  [0, 2, 3],
] as const;
const CREW = [2, 0, 4];

/** Gives the height of the camp's ground, and of the edge at which the map's floor ends below it. */
const campY = (map: LevelMap) => map.nodeY(-0.4);
export const floorEnd = (map: LevelMap) => campY(map) + 20;

export function drawCompany(brush: Brush, state: BubbleState, map: LevelMap, time: number): void {
  for (let level = map.first; level < map.last; level++) {
    const y = map.nodeY(level);
    if (y < -BUBBLE_SIZE || y > map.height + BUBBLE_SIZE || isBossLevel(level)) continue;
    // The mouse stands opposite the level, where there is most room.
    const edge = Math.min(EDGE, map.width / 2 - BUBBLE_SIZE / 2);
    const x = Math.round(map.width / 2 + (map.nodeX(level) < map.width / 2 ? edge : -edge));
    const won = level < state.unlocked;
    const hop = won ? Math.max(0, 3 * Math.sin(5 * time + level)) : 0;
    brush.rect(SHADOW, x - 7, Math.round(y) + (won ? 6 : 8), 14, 2);
    brush.picture(won ? ratPicture(level % 6) : petPicture(level % 6), x, y - hop);
  }
  const camp = campY(map);
  if (camp < map.height + 3 * BUBBLE_SIZE) drawCamp(brush, map.width / 2, camp, time);
}

function drawCamp(brush: Brush, middle: number, y: number, time: number): void {
  const heap = middle - 44;
  brush.rect(SHADOW, Math.round(heap) - 28, Math.round(y) + 8, 56, 3);
  for (const ball of HEAP) {
    brush.picture(ballPicture(ball[2]), heap + BUBBLE_SIZE * ball[0], y - 15 * ball[1]);
  }
  for (let i = 0; i < CREW.length; i++) {
    const x = Math.round(middle + 12 + 22 * i);
    const hop = Math.round(Math.max(0, 4 * Math.sin(4 * time + 2 * i)));
    brush.rect(SHADOW, x - 8, Math.round(y) + 8, 16, 2);
    brush.frame(monkeyPicture(CREW[i]), x, Math.round(y) - hop, 6 * time + i, BUBBLE_SIZE);
  }
}
