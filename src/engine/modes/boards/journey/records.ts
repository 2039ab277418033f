// The stored records of the journey: the game's own stops, the run in progress, and what all runs have brought.
import { html, type Markup } from "../../../core/markup";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { icon } from "../../../kit/cards/pieces";
import { designData } from "../../../level/design-data";
import { storageKey } from "../../../platform/config";
import { StoredRecord } from "../../../platform/stored-record";
import { translate } from "../../../texts/translate";
import { readJourney } from "./rules/journey-file";
import { type JourneyRun, metaCheck, newJourneyRun, runCheck } from "./rules/run";

export const JOURNEY_DATA = readJourney(designData("journey"), (place) =>
  console.warn("[boards] ignorado na jornada:", place),
);

export const JOURNEY_RUN = new StoredRecord(storageKey("journey.run"), "earned", runCheck);
export const JOURNEY_META = new StoredRecord(storageKey("journey.meta"), "earned", metaCheck);

/** The stored state from which each run was read. Several windows may play the journey. A window stores its run only
 * over the state from which it came, so that an old window never sets the journey back. */
const origins = new WeakMap<JourneyRun, Readonly<JourneyRun> | null>();

/** The stored run. If the journey has become shorter since, a run past its end is at the last stop. */
export function loadRun(): JourneyRun | null {
  JOURNEY_RUN.lookAgain();
  const stored = JOURNEY_RUN.get();
  const run = structuredClone(stored) as JourneyRun | null;
  if (!run) return null;
  origins.set(run, stored);
  const last = (JOURNEY_DATA?.stops.length ?? 0) - 1;
  if (!run.over) run.stop = Math.min(run.stop, Math.max(0, last));
  return run;
}

/** Begins a run. It replaces the stored one. */
export function beginRun(hero: string): JourneyRun {
  const run = newJourneyRun(hero, Math.random, Date.now());
  JOURNEY_META.change((meta) => ({ ...meta, runs: meta.runs + 1 }));
  store(run);
  return run;
}

/** Whether the stored run is still this one. False when another window has continued or erased it. */
export function isNewest(run: JourneyRun): boolean {
  return origins.get(run) === JOURNEY_RUN.get();
}

/** Stores the run, unless another window has overtaken it. */
export function saveRun(run: JourneyRun): void {
  JOURNEY_RUN.lookAgain();
  if (isNewest(run)) store(run);
}

function store(run: JourneyRun): void {
  JOURNEY_RUN.change(() => structuredClone(run));
  origins.set(run, JOURNEY_RUN.get());
}

/** Forgets a run that has ended. False when another window has done so before. */
export function closeRun(run: JourneyRun): boolean {
  JOURNEY_RUN.lookAgain();
  const newest = isNewest(run);
  if (newest) JOURNEY_RUN.erase();
  return newest;
}

/** Remembers the stop if no run has come farther. */
export function reachStop(stop: number): void {
  JOURNEY_META.change((meta) => ({ ...meta, bestStop: Math.max(meta.bestStop, stop) }));
}

/** Counts the run as won, once. `stops` is the number of the journey's stops. False if nothing was counted, also because
 * another window has overtaken the run. */
export function recordWonRun(run: JourneyRun, stops: number): boolean {
  if (run.counted) return false;
  run.counted = true;
  saveRun(run);
  if (!isNewest(run)) return false;
  recordBoardResult("journey", "win");
  reachStop(stops);
  JOURNEY_META.change((meta) => ({ ...meta, wins: meta.wins + 1 }));
  return true;
}

/** The journey's line in the hub: the stop that the run has reached, or the farthest one ever. */
export function journeyLine(): string | Markup {
  const total = JOURNEY_DATA?.stops.length ?? 0;
  const run = loadRun();
  if (run && !run.over)
    return html`${icon("▶")} ${translate("Parada {n} de {total}", { n: run.stop + 1, total })}`;
  const { bestStop, runs, wins } = JOURNEY_META.get();
  if (runs === 0) return translate("novo!");
  return html`${icon("📍")} ${bestStop}/${total} · ${icon("👑")} ${wins}`;
}
