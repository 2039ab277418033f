// The player's heroes, as they are kept.
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import type { RpgData } from "./rules/data";
import { HEROES_CHECK } from "./rules/hero-check";
import type { RpgHero } from "./rules/hero-record";

const HEROES = new StoredRecord(storageKey("rpg.heroes"), "earned", HEROES_CHECK);

/** Who was in the list once. If he isn't any more, the player has deleted him. */
const listed = new Set<string>();

/** Those whose class can be played; the last one played first. They are the caller's to change. */
export function loadHeroes({ classes }: Pick<RpgData, "classes">): RpgHero[] {
  const heroes = structuredClone(HEROES.get()).filter(({ cls }) => classes.has(cls));
  for (const { id } of heroes) listed.add(id);
  return heroes.sort((a, b) => b.last - a.last);
}

export function saveHero(hero: RpgHero): void {
  hero.last = Date.now();
  HEROES.change((heroes) => {
    const place = heroes.findIndex(({ id }) => id === hero.id);
    if (place >= 0) heroes[place] = structuredClone(hero);
    else if (!listed.has(hero.id)) heroes.push(structuredClone(hero));
    return heroes;
  });
  listed.add(hero.id);
}

export function deleteHero(id: string): void {
  listed.add(id);
  HEROES.change((heroes) => heroes.filter((hero) => hero.id !== id));
}
