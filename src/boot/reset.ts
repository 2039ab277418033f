// The `reset` switch of the address: forgets the campaign's progress and the save, once.
import { storageKey } from "../engine/platform/config";
import { deviceStorage } from "../engine/platform/storage";

export function applyReset(): void {
  const query = new URLSearchParams(window.location.search);
  if (!query.has("reset")) return;
  deviceStorage.removeItem(storageKey("progress"));
  deviceStorage.removeItem(storageKey("save"));
  query.delete("reset");
  const rest = query.toString();
  history.replaceState(history.state, "", window.location.pathname + (rest && `?${rest}`));
}
