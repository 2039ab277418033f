// The note that covers the battle on a phone held sideways and asks to turn it.
import { translate } from "../../texts/translate";
import { freshView } from "../../ui/fresh-view";
import { turnCard } from "../../ui/turn-hint";

/** Allows the phone to turn. The full screen locks it to landscape, but battles need it upright. */
function letTurn(): void {
  try {
    screen.orientation?.unlock();
  } catch {
    // A browser without this function can't have locked the phone either.
  }
}

export class TurnPhoneNote {
  private readonly el = document.createElement("div");

  constructor(
    private readonly layer: HTMLElement,
    /** What the note's button does. A player who can't turn his phone must still be able to leave. */
    leave: () => void,
  ) {
    this.el.className = "rotate-hint kp-rotmsg";
    this.el.addEventListener("click", (event) => {
      if ((event.target as Element).closest("button")) leave();
    });
    layer.append(this.el);
  }

  /** Shows or hides the note. Its button leads back to the map before a battle, and to the menu during one. */
  show(on: boolean, toMap: boolean): void {
    const text = translate("Gire o celular: o jogo é em pé");
    const way = translate(toMap ? "Voltar ao mapa" : "Abrir o menu");
    if (on) this.el.innerHTML = turnCard(text, way).text;
    if (on === this.layer.classList.contains("kp-rotate")) return;
    this.layer.classList.toggle("kp-rotate", on);
    freshView();
    if (on) letTurn();
  }
}
