// What the player reads when the game can't start, as in a browser without 3D graphics.
import { translate } from "../engine/texts/translate";
import "./start-failure.css";

export function showStartFailure(): void {
  const message = document.createElement("p");
  message.className = "start-failure";
  message.setAttribute("role", "alert");
  message.textContent = translate("O jogo não abriu. Atualize o navegador ou tente em outro aparelho.");
  // Neither the splash nor what stands of the game is of use any more.
  document.body.replaceChildren(message);
}
