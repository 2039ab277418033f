// Finds out which actions a level listens to, so that a shared key does only one thing in it.
import type { ControllerKind } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import type { Action, LevelKeys } from "../../input/bindings";
import { COLOR_CHANNELS } from "../../level/constants";
import type { ModeSettings } from "../../ui/settings-hook";

const ALWAYS: readonly Action[] = ["pause", "mute"];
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
  return { actions, pad: isoFree ? { dash: SPRINT } : {} };
}

export function modeKeys({ actions = {}, keys, pad }: ModeSettings): LevelKeys {
  return { actions: [...ALWAYS, ...(Object.keys(actions) as Action[])], keys, pad };
}
