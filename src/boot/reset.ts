// The `reset` switch of the address erases all that the player has earned. Anybody can send a player such a link, so
// the page asks first. The switch is then removed from the address, so that a reload doesn't ask again.
import { html } from "../engine/core/markup";
import { eraseEarned, hasEarned } from "../engine/platform/stored-record";
import { translate } from "../engine/texts/translate";
import "./reset.css";

export async function applyReset(): Promise<void> {
  const query = new URLSearchParams(window.location.search);
  if (!query.has("reset")) return;
  query.delete("reset");
  const rest = query.toString();
  history.replaceState(history.state, "", window.location.pathname + (rest && `?${rest}`));
  if (hasEarned() && (await wantsToErase())) eraseEarned();
}

/** Resolves to true only if the player presses the button that erases. */
function wantsToErase(): Promise<boolean> {
  const dialog = document.createElement("dialog");
  dialog.className = "reset-question";
  dialog.innerHTML = html`
    <form method="dialog">
      <p>${translate("Este endereço apaga tudo o que você ganhou neste jogo. Apagar mesmo?")}</p>
      <button autofocus>${translate("Manter tudo")}</button>
      <button value="erase">${translate("Apagar progresso")}</button>
    </form>`.text;
  document.body.append(dialog);
  dialog.showModal();
  return new Promise((resolve) => {
    dialog.addEventListener("close", () => {
      dialog.remove();
      resolve(dialog.returnValue === "erase");
    });
  });
}
