// The pirate game's switches in the page address, for tests. They may also follow a path-like part
// ("?jogo/fleet=all").
import type { PirateConfig, PirateSwitches } from "./rules/config";

/** The text after `name=`. It is empty without an equals sign, and null when the address lacks the switch. */
export function urlParam(name: string, search = window.location.search): string | null {
  const found = new RegExp(`[?&/]${name}(?:=([^&?#/]*)|(?=[&?#/]|$))`).exec(search);
  return found ? (found[1] ?? "") : null;
}

export function readSwitches(search = window.location.search): PirateSwitches {
  return {
    survivor: urlParam("survivor", search) !== null,
    boss: urlParam("boss", search),
    fleet: urlParam("fleet", search),
  };
}

/** Size factor of the crews; 0 leaves the decks empty. "group" in the address empties the decks, or fills them with
 * larger crews. */
export function crewScale(config: PirateConfig, search = window.location.search): number {
  const group = urlParam("group", search);
  if (group === "0" || (group === null && !config.crew)) return 0;
  return config.crewSize * (Number(group) || 1);
}
