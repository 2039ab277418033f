// Plays the sound of each event in a level.
import type { ModeHost } from "../../contracts/mode";
import { type Match3Special, SPECIAL } from "./rules/board-state";
import type { Match3Blast } from "./rules/clear-plan";
import type { Match3Event } from "./rules/round";

type Sfx = ModeHost["sfx"];

/** The shortest cascade that is praised. */
export const PRAISED_CASCADE = 3;

const PLAIN_SOUNDS: Partial<Record<Match3Event["type"], string>> = {
  swapped: "m3_swap",
  refused: "m3_bad",
  cheese: "m3_cheese",
  goals: "m3_goal",
  fewMoves: "m3_warn",
  shuffled: "m3_shuffle",
  won: "m3_win",
  lost: "m3_lose",
};

export function playEvent(event: Match3Event, sfx: Sfx): void {
  const plain = PLAIN_SOUNDS[event.type];
  if (plain) sfx(plain);
  else if (event.type === "cleared") playClear(event, sfx);
  else if (event.type === "stripe") sfx("m3_bonus", { pitch: 1 + 0.02 * event.used });
  else if (event.type === "settled" && !event.bonus && event.cascade >= PRAISED_CASCADE) {
    sfx("m3_combo", { pitch: 0.9 + 0.05 * Math.min(event.cascade, 6) });
  }
}

function playClear({ result, step, pops, bonus }: Match3Event & { type: "cleared" }, sfx: Sfx): void {
  if (pops && result.removed.length > 0) sfx("m3_pop", { pitch: 0.92 + 0.07 * Math.min(step, 8) });
  for (const blast of result.blasts) playBlast(blast, sfx);
  for (const what of ["ice", "crate", "mud"] as const) {
    if (result.hits.some((hit) => hit.what === what)) sfx(`m3_${what}`, { pitch: 0.9 + 0.2 * Math.random() });
  }
  if (result.created.length > 0 && !bonus) sfx("m3_make");
}

const BLASTS: Readonly<Record<Match3Special, string>> = {
  [SPECIAL.none]: "",
  [SPECIAL.row]: "m3_line",
  [SPECIAL.column]: "m3_line",
  [SPECIAL.bomb]: "m3_bomb",
  [SPECIAL.rainbow]: "m3_rainbow",
};

function playBlast({ sp, combo }: Match3Blast, sfx: Sfx): void {
  const deep = combo === "all" || combo === "big";
  const pitch = BLASTS[sp] === "m3_line" ? 0.95 + 0.1 * Math.random() : deep ? 0.8 : 1;
  sfx(BLASTS[sp], { pitch });
}
