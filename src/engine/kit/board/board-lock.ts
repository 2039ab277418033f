// The button that keeps a board from turning.
import { translate } from "../../texts/translate";
import { icon } from "../cards/pieces";
import { boardPrefs, setBoardPrefs } from "./board-prefs";
import { WORDS } from "./board-texts";

export class BoardLock {
  private readonly el = document.createElement("button");
  /** Whether the button shows a closed lock; null before its first drawing. */
  private shown: boolean | null = null;

  constructor(
    private readonly hud: HTMLElement,
    private readonly uiEl: HTMLElement,
    private readonly onToggle: (notice: string) => void,
  ) {
    this.el.type = "button";
    this.el.className = "bg-lock hidden";
    this.el.addEventListener("pointerdown", (event) => event.stopPropagation());
    this.el.addEventListener("click", () => this.toggle());
  }

  /** Call it in every frame. `away` hides the button. */
  update(away: boolean): void {
    const { el } = this;
    if (el.classList.contains("hidden") !== away) el.classList.toggle("hidden", away);
    if (away) {
      el.remove();
      return;
    }
    this.settle();
    const { lockCamera } = boardPrefs();
    if (lockCamera === this.shown) return;
    this.shown = lockCamera;
    el.classList.toggle("on", lockCamera);
    el.innerHTML = icon(lockCamera ? "🔒" : "🔓").text;
    el.title = translate(lockCamera ? WORDS.unlock : WORDS.lock);
  }

  dispose(): void {
    this.el.remove();
  }

  /** Puts the button first among the HUD's tools, or alone where there are none. A HUD that was written again has lost
   * the button. A hidden one stays out, since the tools' layout counts them. */
  settle(): void {
    const { classList, parentElement } = this.el;
    if (classList.contains("hidden") || (parentElement?.isConnected && parentElement !== this.uiEl)) return;
    const home = this.hud.querySelector(".chess-tools") ?? this.uiEl;
    if (home !== parentElement) home.prepend(this.el);
  }

  private toggle(): void {
    const lockCamera = !boardPrefs().lockCamera;
    setBoardPrefs({ lockCamera });
    this.onToggle(translate(lockCamera ? WORDS.locked : WORDS.unlocked));
  }
}
