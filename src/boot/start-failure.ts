// Shows a message when the game can't start, for example in a browser without 3D graphics.
import { translate } from "../engine/texts/translate";
import "./start-failure.css";

export function showStartFailure(): void {
  const message = document.createElement("p");
  message.className = "start-failure";
  message.setAttribute("role", "alert");
  message.textContent = translate("O jogo não abriu. Atualize o navegador ou tente em outro aparelho.");
  // The message replaces the splash screen and all that was built of the game.
  document.body.replaceChildren(message);
}
