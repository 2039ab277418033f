// The chain of babies behind the hero. New ones join at its end, and it can break anywhere.
import { type RescueBaby, type RescueState, tell } from "./state";

const FREE_SECONDS = 0.9;

export function pick(state: RescueState, baby: RescueBaby): void {
  const { chain } = state;
  baby.state = "follow";
  baby.hop = 0;
  chain.push(baby);
  state.bestChain = Math.max(state.bestChain, chain.length);
  tell(state, "pick", chain.length);
}

/** Breaks the chain. The babies from place `from` on run free. */
export function breakChain(state: RescueState, from: number, silent = false): void {
  const { chain, random } = state;
  if (from < 0 || from >= chain.length) return;
  for (const baby of chain.splice(from)) {
    baby.state = "loose";
    baby.cool = FREE_SECONDS;
    baby.t = -0.2;
    baby.body.vx = 6 * random() - 3;
    baby.body.vy = 6 + 3 * random();
    baby.body.grounded = false;
  }
  if (!silent) tell(state, "break");
}
