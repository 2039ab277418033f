// Actions that happen later in a run. They wait in the run's state and by its clock, so they end together with the
// run.
import { coinValue } from "./formulas";
import { gain } from "./pickups";
import type { DelayedAction, PirateRun } from "./state";

export function runDelayed(run: PirateRun): void {
  let kept = 0;
  for (const action of run.delayed) {
    if (action.at <= run.time) perform(run, action);
    else run.delayed[kept++] = action;
  }
  run.delayed.length = kept;
}

/** Call it when the run is over. Coins on their way to the ship are paid, everything else is dropped. */
export function settleDelayed(run: PirateRun): void {
  payDelayed(run);
  run.delayed.length = 0;
}

/** Pays all coins at once that are on their way to the ship. */
export function payDelayed(run: PirateRun): void {
  for (const action of run.delayed) if (action.act === "chestCoins") perform(run, action);
  run.delayed = run.delayed.filter(({ act }) => act !== "chestCoins");
  const flying = run.things.filter(({ kind, pulled }) => kind === "coin" && pulled);
  for (const coin of flying) {
    coin.dead = true;
    gain(run, coinValue(run), coin.x, coin.z);
  }
  if (flying.length > 0) run.things = run.things.filter(({ dead }) => !dead);
}

function perform(run: PirateRun, action: DelayedAction): void {
  switch (action.act) {
    case "chestCoins":
      gain(run, Math.ceil((action.total * coinValue(run)) / action.parts), action.x, action.z);
      break;
    case "escortBanner":
      run.events.banner("escort", action.kind);
      break;
    case "grazeLine":
      // Nobody is glad about a near miss on a ship that has just been hit.
      if (run.invuln <= 0) run.events.say("graze");
      break;
    case "bossLine":
      run.events.say("boss");
      break;
    case "bossSunkLine":
      run.events.say("bossdead");
      break;
    case "strongerBanner":
      run.events.banner("stronger");
      break;
    case "save":
      run.events.save();
      break;
  }
}
