// Finds out which actions the built-in play listens to in a level, so that a shared key does only one thing in it.
import type { ControllerKind } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import { type Action, ALWAYS, type LevelKeys } from "../../input/bindings";
import { COLOR_CHANNELS } from "../../level/constants";

const MOVES: Readonly<Record<ControllerKind, readonly Action[]>> = {
  platformer: ["left", "right", "jump"],
  grid: ["left", "right", "forward", "back"],
  swim: ["left", "right", "forward", "back", "ascend", "jump", "descend", "dash"],
  pointer: ["forward", "back"],
};
/** Runners sprint by the buttons that their thumbs reach. One of them turns the world in some levels. */
const SPRINT = ["Pad10", "Pad5"];

/** `turns` tells whether the player can turn the world or the camera. */
export function builtInKeys(
  level: Pick<RunningLevel, "has">,
  ctrl: ControllerKind,
  isoFree: boolean,
  turns: boolean,
): LevelKeys {
  const actions: Action[] = [...ALWAYS, ...MOVES[ctrl], "interact"];
  if (isoFree) actions.push("jump", "dash");
  if (turns) actions.push("rotateLeft", "rotateRight");
  if (level.has("colorPowers")) actions.push(...COLOR_CHANNELS);
  if (level.has("combat") || level.has("spells")) actions.push("attack", "special");
  return { actions, pad: isoFree ? { dash: turns ? ["Pad10"] : SPRINT } : {} };
}
