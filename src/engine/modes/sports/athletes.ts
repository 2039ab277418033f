// The athletes and cups of this game, and which athletes the player may choose.
import { warnOnce } from "../../core/warn-once";
import { BOARD_SHEETS } from "../../kit/board/board-sheets";
import { designData } from "../../level/design-data";
import { translate } from "../../texts/translate";
import { unlockedAthletes } from "./records";
import { SPORT_IDS, type SportId } from "./rules/catalogue";
import { type RosterChar, readRoster } from "./rules/roster";

export const SPORTS_ROSTER = readRoster(
  designData("sports"),
  (sheet) => BOARD_SHEETS.has(sheet),
  (place) => warnOnce(`[sports] sports.json ilegível, vale o padrão: ${place || "tudo"}`),
);

/** Gives the athlete with this id. An unknown id gives the first athlete. */
export function rosterChar(id: string): RosterChar {
  const { chars } = SPORTS_ROSTER;
  return chars.find((char) => char.id === id) ?? chars[0];
}

/** Gives the ids of all athletes whom the player may choose, in the roster's order. */
export function freeChars(): string[] {
  const unlocked = unlockedAthletes();
  return SPORTS_ROSTER.chars.filter(({ id, start }) => start || unlocked.includes(id)).map(({ id }) => id);
}

/** Gives the sport in whose cup the player can beat this athlete: the given one if he plays there, else the one in which
 * he comes first. */
export function cupWith(id: string, sport: SportId): SportId {
  const rung = (each: SportId) =>
    SPORTS_ROSTER.cups[each].rivals.findIndex(({ chars }) => chars.includes(id));
  if (rung(sport) >= 0) return sport;
  const cups = SPORT_IDS.filter((each) => rung(each) >= 0);
  return cups.toSorted((a, b) => rung(a) - rung(b))[0] ?? sport;
}

/** Gives the athletes' names as one text, such as "Téo & Pinha". */
export function athleteNames(ids: readonly string[]): string {
  return ids.map((id) => translate(rosterChar(id).name)).join(" & ");
}
