// For matches that nobody watches or hears.
import { makeMulberryRng } from "../../../core/random";
import type { MatchHost } from "./match-host";

/** Hears nothing. What a test wants to hear it lays over. */
export function silentHost(seed: number, over: Partial<MatchHost> = {}): MatchHost {
  const nothing = () => {};
  return {
    random: makeMulberryRng(seed),
    speed: 1,
    autoHit: true,
    target: 5,
    athleteH: 1.6,
    sfx: nothing,
    burst: nothing,
    shake: nothing,
    point: nothing,
    count: nothing,
    say: nothing,
    waitThen: nothing,
    ...over,
  };
}
