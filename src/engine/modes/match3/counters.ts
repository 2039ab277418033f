// Counts for the achievements what happens in a level, whether it is won or not. kept-win.ts counts the wins.
import type { ModeHost } from "../../contracts/mode";
import { SPECIAL } from "./rules/board-state";
import type { Match3Event } from "./rules/round";

/** `score` is what the level has brought so far. */
export function countEvent(event: Match3Event, score: number, { achieve }: Pick<ModeHost, "achieve">): void {
  if (event.type === "cleared") {
    const { blasts, created } = event.result;
    if (created.length > 0) achieve("m3_specials", created.length);
    // Two rainbows that are swapped with each other make a single blast.
    for (const { sp, combo } of blasts) {
      if (sp === SPECIAL.rainbow) achieve("m3_rainbow", combo === "all" ? 2 : 1);
    }
  } else if (event.type === "cheese") achieve("m3_cheese", event.delivered.length);
  else if (event.type === "settled") {
    achieve("m3_score", score, "max");
    if (event.longest) achieve("m3_cascade", event.cascade, "max");
  }
}
