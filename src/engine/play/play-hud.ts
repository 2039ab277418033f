// Shows the player's hearts, colours and stars on the HUD, and refuses what can't be done.
import type { Attempt } from "../contracts/attempt";
import type { PlayerRigFace, PlayHost } from "../contracts/play";
import type { ColorChannel } from "../level/constants";

interface HudPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRigFace;
  readonly starsNeeded: number;
}

export class PlayHud {
  constructor(private readonly play: HudPlay) {}

  refresh(): void {
    const { attempt, host, rig, starsNeeded } = this.play;
    const { ui, level } = host;
    const active = level.world.state.activeColor as ColorChannel | null;
    ui.setStars(attempt.starsGot.size, attempt.starsTotal, starsNeeded);
    ui.setHearts(attempt.hp, level.has("health") ? attempt.maxHp : 0);
    ui.setGems(attempt.unlocked, active);
    rig.lumo.setColor(active);
  }

  deny(text: string): void {
    const { host } = this.play;
    host.sfx.play("deny");
    host.shake(0.08);
    host.ui.toast(text, "#ffb0a0");
  }
}
