// The host of matches that nobody watches.
import { makeMulberryRng } from "../../../core/random";
import type { MatchHost } from "./match-host";

/** Gives a host that does nothing. `over` replaces some of its members, so that a test can learn what happens. */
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
    decide: nothing,
    count: nothing,
    say: nothing,
    waitThen: nothing,
    ...over,
  };
}
