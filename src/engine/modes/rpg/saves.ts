// The player's heroes, as they are kept. Several windows may play them: a hero is stored only over the state that he
// came from, so that an old window never writes over what he has become.
import { amount, tableOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import type { RpgData } from "./rules/data";
import { HEROES_CHECK } from "./rules/hero-check";
import type { RpgHero } from "./rules/hero-record";

const HEROES = new StoredRecord(storageKey("rpg.heroes"), "earned", HEROES_CHECK);
/** Who lives, and when he was last saved: a hero whom a damaged list has lost is not one whom the player has deleted. */
const LIVING = new StoredRecord(storageKey("rpg.living"), "earned", tableOf(amount(0, 0)));

/** What has become of a hero since he was read: another window has him, or the player has deleted him. */
export type Standing = "ours" | "elsewhere" | "deleted";

/** Those whose class can be played; the last one played first. They are the caller's to change. */
export function loadHeroes({ classes }: Pick<RpgData, "classes">): RpgHero[] {
  lookAgain();
  const heroes = structuredClone(HEROES.get()).filter(({ cls }) => classes.has(cls));
  for (const hero of heroes) hero.last = lastSaved(hero.id) ?? hero.last;
  return heroes.sort((a, b) => b.last - a.last);
}

export function standing({ created, id, last }: RpgHero): Standing {
  const saved = lastSaved(id);
  if (saved === undefined) return last === created ? "ours" : "deleted";
  return saved > last ? "elsewhere" : "ours";
}

/** Does nothing for a hero who isn't this window's any more. */
export function saveHero(hero: RpgHero): void {
  lookAgain();
  if (standing(hero) !== "ours") return;
  // Also with a clock that was set back.
  hero.last = Math.max(Date.now(), hero.last + 1);
  const saved = structuredClone(hero);
  const { id, last } = saved;
  LIVING.change((living) => ({ ...living, [id]: Math.max(last, living[id] ?? 0) }));
  HEROES.change((heroes) => {
    const place = heroes.findIndex((each) => each.id === id);
    // Another window may have taken him in the same moment.
    if (place < 0) heroes.push(saved);
    else if (heroes[place].last <= last) heroes[place] = saved;
    return heroes;
  });
}

export function deleteHero(id: string): void {
  LIVING.change(({ [id]: _, ...others }) => others);
  HEROES.change((heroes) => heroes.filter((hero) => hero.id !== id));
}

function lastSaved(id: string): number | undefined {
  const listed = HEROES.get().find((hero) => hero.id === id)?.last;
  const living = Object.hasOwn(LIVING.get(), id) ? LIVING.get()[id] : undefined;
  return listed === undefined ? living : Math.max(listed, living ?? 0);
}

/** Other windows tell what they write only after a while. */
function lookAgain(): void {
  HEROES.lookAgain();
  LIVING.lookAgain();
}
