// The journey that this build's game tells, the run under way, and what all runs have brought.
import { html, type Markup } from "../../../core/markup";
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

/** What a run was read from or last stored as. Several windows may be on their way: each stores its run only over the
 * state that it came from, so that an old one never throws the journey back. */
const origins = new WeakMap<JourneyRun, Readonly<JourneyRun> | null>();

/** The stored run. When the journey has become shorter, a run past its end stands at the last stop. */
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

/** Begins a run in the place of whatever was stored. */
export function beginRun(hero: string): JourneyRun {
  const run = newJourneyRun(hero, Math.random, Date.now());
  JOURNEY_META.change((meta) => ({ ...meta, runs: meta.runs + 1 }));
  store(run);
  return run;
}

/** Whether the stored run is still this one: nobody has gone on with it in another window, or erased it. */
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

/** Forgets a run that has ended. False when another window has done so already. */
export function closeRun(run: JourneyRun): boolean {
  JOURNEY_RUN.lookAgain();
  const newest = isNewest(run);
  if (newest) JOURNEY_RUN.erase();
  return newest;
}

export function reachStop(stop: number): void {
  JOURNEY_META.change((meta) => ({ ...meta, bestStop: Math.max(meta.bestStop, stop) }));
}

export function winRun(run: JourneyRun, stops: number): void {
  run.stop = stops;
  run.over = "win";
  reachStop(stops);
}

/** For the hub: the stop where the run stands, or how far one has come. */
export function journeyLine(): string | Markup {
  const total = JOURNEY_DATA?.stops.length ?? 0;
  const run = loadRun();
  if (run && !run.over)
    return html`${icon("▶")} ${translate("Parada {n} de {total}", { n: run.stop + 1, total })}`;
  const { bestStop, runs, wins } = JOURNEY_META.get();
  if (runs === 0) return translate("novo!");
  return html`${icon("📍")} ${bestStop}/${total} · ${icon("👑")} ${wins}`;
}
