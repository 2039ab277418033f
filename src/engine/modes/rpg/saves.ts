// The player's stored heroes. A hero can be open in several windows. A window may save him only if nobody else has
// saved him since, so that an old window never undoes what he has become.
import { amount, tableOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import type { RpgData } from "./rules/data";
import { HEROES_CHECK } from "./rules/hero-check";
import type { RpgHero } from "./rules/hero-record";

const HEROES = new StoredRecord(storageKey("rpg.heroes"), "earned", HEROES_CHECK);
/** The heroes that the player hasn't deleted, and when each was last saved. It tells a deleted hero from one that a
 * damaged list has lost. */
const LIVING = new StoredRecord(storageKey("rpg.living"), "earned", tableOf(amount(0, 0)));

/** What has become of a hero since this window read him: it still has him, another window plays him, or the player
 * has deleted him. */
export type HeroStatus = "ours" | "elsewhere" | "deleted";

/** Gives the heroes whose class can be played, the last played first. They are copies, so the caller may change
 * them. */
export function loadHeroes({ classes }: Pick<RpgData, "classes">): RpgHero[] {
  lookAgain();
  const heroes = structuredClone(HEROES.get()).filter(({ cls }) => classes.has(cls));
  for (const hero of heroes) hero.last = lastSaved(hero.id) ?? hero.last;
  return heroes.sort((a, b) => b.last - a.last);
}

/** Tells what has become of a hero since this window read him. */
export function heroStatus({ created, id, last }: RpgHero): HeroStatus {
  const saved = lastSaved(id);
  if (saved === undefined) return last === created ? "ours" : "deleted";
  return saved > last ? "elsewhere" : "ours";
}

/** Saves a hero, unless another window plays him or the player has deleted him. */
export function saveHero(hero: RpgHero): void {
  lookAgain();
  if (heroStatus(hero) !== "ours") return;
  // The time of saving has to grow even when the clock was set back.
  hero.last = Math.max(Date.now(), hero.last + 1);
  const saved = structuredClone(hero);
  const { id, last } = saved;
  LIVING.change((living) => ({ ...living, [id]: Math.max(last, living[id] ?? 0) }));
  HEROES.change((heroes) => {
    const place = heroes.findIndex((each) => each.id === id);
    // Another window may have saved him at the same moment.
    if (place < 0) heroes.push(saved);
    else if (heroes[place].last <= last) heroes[place] = saved;
    return heroes;
  });
}

/** Answers whether one of the heroes has completed the story, on his difficulty or on an earlier one. */
export function storyWasCompleted(): boolean {
  return HEROES.get().some(({ diff, ended }) => ended || diff > 0);
}

export function deleteHero(id: string): void {
  LIVING.change(({ [id]: _, ...others }) => others);
  HEROES.change((heroes) => heroes.filter((hero) => hero.id !== id));
}

/** Gives when a hero was last saved, or undefined for one who is deleted or new. */
function lastSaved(id: string): number | undefined {
  const listed = HEROES.get().find((hero) => hero.id === id)?.last;
  const living = Object.hasOwn(LIVING.get(), id) ? LIVING.get()[id] : undefined;
  return listed === undefined ? living : Math.max(listed, living ?? 0);
}

/** Reads the stored records again, since news from other windows arrives late. */
function lookAgain(): void {
  HEROES.lookAgain();
  LIVING.lookAgain();
}
