// A stage that shows nothing, for tests and for heroes that play by themselves.
import type { World } from "../../../world/world";
import type { Stage } from "./stage";

const nothing = () => {};

/** If there is a `world`, its gates still open and shut. */
export function silentStage(world?: World): Stage {
  return {
    sound: nothing,
    whirling: nothing,
    burst: nothing,
    ring: nothing,
    disc: nothing,
    swing: nothing,
    bolt: nothing,
    explosion: nothing,
    meteor: nothing,
    shotEnded: nothing,
    rained: nothing,
    shake: nothing,
    popup: nothing,
    toast: nothing,
    banner: nothing,
    flashResource: nothing,
    questTick: nothing,
    bossShout: nothing,
    changed: nothing,
    open: nothing,
    isReading: () => false,
    teleported: nothing,
    gate: (group, open) => void world?.setGroupHidden(group, open),
    fade: (action) => action(),
    goToLevel: nothing,
    save: nothing,
    achieve: nothing,
    storyCompleted: nothing,
  };
}
