// What the player can see of a mouth: from where he may look, and how wide it is opened.
import { MathUtils, Vector3 } from "three";
import type { ComponentOf } from "../../../level/components";
import type { LevelDef } from "../../../level/level-def";

const WIDEST = 0.6;
/** For a camera that turns all the way round, places up to this many degrees aside count. */
const FREE_YAW = 35;

export function mouthViewpoints(follow: ComponentOf<"cameraFollow"> | null, start: Vector3): Vector3[] {
  if (!follow) return [];
  const yaw = Math.min(WIDEST, MathUtils.degToRad(follow.yawLimit || FREE_YAW));
  const up = MathUtils.degToRad(follow.pitchUp);
  const down = MathUtils.degToRad(follow.pitchDown);
  const far = Math.hypot(follow.distance, follow.height);
  const elevation = Math.atan2(follow.height, follow.distance);
  const views = [
    [0, 0],
    [yaw, 0],
    [-yaw, 0],
    [0, up],
    [0, -down],
    [0.7 * yaw, up],
    [-0.7 * yaw, up],
  ] as const;
  return views.map(([turn, tilt]) => {
    const flat = Math.cos(elevation + tilt) * far;
    const y = Math.sin(elevation + tilt) * far;
    return new Vector3(Math.sin(turn) * flat, y, Math.cos(turn) * flat).add(start);
  });
}

/** Gives the widest opening that the level's rules ask for, or 1 if they leave the mouth as it starts. */
export function widestOpening({ rules = [] }: Pick<LevelDef, "rules">): number {
  const openings = rules.flatMap((rule) => rule.do ?? []).filter(({ type }) => type === "mouth");
  return openings.length > 0 ? Math.max(...openings.map(({ n }) => Number(n ?? 1))) : 1;
}
