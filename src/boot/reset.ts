// The `reset` switch of the address: forgets what the player has earned, once.
import { eraseEarned } from "../engine/platform/stored-record";

export function applyReset(): void {
  const query = new URLSearchParams(window.location.search);
  if (!query.has("reset")) return;
  eraseEarned();
  query.delete("reset");
  const rest = query.toString();
  history.replaceState(history.state, "", window.location.pathname + (rest && `?${rest}`));
}
