// Connects the buttons of the card on which athletes are chosen. Each choice is stored and shown at once.
import type { BoardScene } from "../../../kit/board/board-scene";
import type { PickScreen } from "./pick-screen";

interface PickActs {
  go(): void;
  back(): void;
  /** The card must be built again. `chosen` is true when the setup has changed, too. */
  changed(chosen: boolean): void;
  /** The player has chosen an athlete whom he must first beat. */
  refused(id: string): void;
}

/** Connects all buttons of a card that was just built. */
export function wirePick(scene: BoardScene, card: HTMLElement, pick: PickScreen, acts: PickActs): void {
  scene.cards.bind(card, {
    go: acts.go,
    back: acts.back,
    draw: () => {
      pick.drawRivals();
      acts.changed(true);
    },
  });
  scene.cards.bindSegs(card, pick.setup, () => {
    pick.optionChanged();
    acts.changed(true);
  });
  for (const button of card.querySelectorAll<HTMLElement>("[data-slot]")) {
    button.addEventListener("click", () => {
      scene.snd("ui_move");
      pick.selectSlot(Number(button.dataset.slot));
      acts.changed(false);
    });
  }
  const info = card.querySelector(".sp-info")!;
  for (const button of card.querySelectorAll<HTMLElement>("[data-char]")) {
    const id = button.dataset.char!;
    button.addEventListener("click", () => {
      if (pick.choose(id)) {
        scene.snd("ui_select");
        acts.changed(true);
      } else {
        scene.snd("chess_invalid", "ui_back");
        acts.refused(id);
      }
    });
    const show = () => {
      info.innerHTML = pick.infoOf(id).text;
    };
    button.addEventListener("pointerenter", show);
    // Keys and gamepad move the focus.
    button.addEventListener("focus", show);
  }
}
