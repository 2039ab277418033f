// The test switches of the page address, which may also stand in its path-like tail ("?jogo/fleet=all").
import type { PirateConfig, PirateSwitches } from "./rules/config";

/** The text after `name=`, empty without an equals sign, null when the address lacks the switch. */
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

/** Size factor of the crews, 0 for empty decks: "group" empties them, or fills and grows them. */
export function crewScale(config: PirateConfig, search = window.location.search): number {
  const group = urlParam("group", search);
  if (group === "0" || (group === null && !config.crew)) return 0;
  return config.crewSize * (Number(group) || 1);
}
