// Makes the pick screen answer: every choice is kept and shown at once.
import type { BoardScene } from "../../../kit/board/board-scene";
import type { PickScreen } from "./pick-screen";

interface PickActs {
  go(): void;
  back(): void;
  /** The screen has something new to show; `chosen` when the setup changed too. */
  changed(chosen: boolean): void;
  /** That athlete has to be beaten first. */
  refused(id: string): void;
}

/** Wires the card as it is written now. */
export function wirePick(scene: BoardScene, card: HTMLElement, pick: PickScreen, acts: PickActs): void {
  scene.cards.bind(card, {
    go: acts.go,
    back: acts.back,
    draw: () => {
      pick.drawRivals();
      acts.changed(true);
    },
  });
  scene.cards.bindSegs(card, pick.set, () => {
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
    button.addEventListener("pointerenter", () => {
      info.innerHTML = pick.infoOf(id).text;
    });
  }
}
