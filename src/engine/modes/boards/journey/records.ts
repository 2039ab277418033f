// The journey that this build's game tells, the run under way, and what all runs have brought.
import { html, type Markup } from "../../../core/markup";
import { icon } from "../../../kit/cards/pieces";
import { designData } from "../../../level/design-data";
import { storageKey } from "../../../platform/config";
import { StoredRecord } from "../../../platform/stored-record";
import { translate } from "../../../texts/translate";
import { readJourney } from "./rules/journey-file";
import { type JourneyRun, metaCheck, runCheck } from "./rules/run";

export const JOURNEY_DATA = readJourney(designData("journey"), (place) =>
  console.warn("[boards] left out of the journey:", place),
);

const RUN = new StoredRecord(storageKey("journey.run"), "earned", runCheck);
export const JOURNEY_META = new StoredRecord(storageKey("journey.meta"), "earned", metaCheck);

/** One past the end of a journey that has become shorter stands at its last stop. */
export function loadRun(): JourneyRun | null {
  const run = structuredClone(RUN.get()) as JourneyRun | null;
  const last = (JOURNEY_DATA?.stops.length ?? 0) - 1;
  if (run && !run.over) run.stop = Math.min(run.stop, Math.max(0, last));
  return run;
}

export function saveRun(run: JourneyRun): void {
  RUN.change(() => structuredClone(run));
}

export function clearRun(): void {
  RUN.erase();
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
