// A bar for the stamina of a player who runs freely. It is shown while it isn't full.
import type { PlayHost } from "../contracts/play";
import type { PlayerRig } from "./player-rig";
import "./stamina-bar.css";

const FULL = 0.995;
const LOW = 0.3;

export class StaminaBar {
  private el: HTMLElement | null = null;

  constructor(private readonly play: { readonly host: PlayHost; readonly rig: PlayerRig }) {}

  update(): void {
    const { host, rig } = this.play;
    const { stamina, tired } = rig.runner;
    const shown = rig.isoFree && host.clock.state === "playing" && stamina < FULL;
    if (!shown && !this.el) return;
    this.el ??= this.make();
    this.el.classList.toggle("hidden", !shown);
    if (!shown) return;
    this.el.classList.toggle("tired", tired);
    this.el.classList.toggle("low", stamina < LOW);
    this.el.style.setProperty("--left", `${Math.round(stamina * 100)}%`);
  }

  private make(): HTMLElement {
    const bar = document.createElement("div");
    bar.className = "stamina";
    bar.append(document.createElement("i"));
    this.play.host.ui.el.append(bar);
    return bar;
  }
}
