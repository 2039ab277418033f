// Sounds and dust for the player's own moves.
import { Vector3 } from "three";
import type { PlayHost } from "../contracts/play";
import { COLOR_STYLES } from "../level/constants";
import { viewDepth, viewToWorld } from "../world/views";
import type { PlayerRig } from "./player-rig";
import type { ControllerEvent } from "./steering";

/** Landings that are slower than this make no sound and no dust. */
const HARD_LANDING = 4;

export class MoveEffects {
  private readonly spot = new Vector3();

  constructor(private readonly play: { readonly host: PlayHost; readonly rig: PlayerRig }) {}

  show(event: ControllerEvent): void {
    const { host } = this.play;
    const { sfx } = host;
    switch (event.type) {
      case "jump":
        sfx.play("jump", { vol: 0.5 });
        host.dust(this.feet(), 5);
        break;
      case "doublejump":
        sfx.play("jump", { pitch: 1.45, vol: 0.5 });
        host.burst(this.feet(), "#ffffff", 14, 3);
        break;
      case "land":
        if (event.impact <= HARD_LANDING) break;
        sfx.play("land", { vol: Math.min(1, event.impact / 15) });
        host.dust(this.feet(), Math.min(12, Math.floor(event.impact / 1.5)));
        break;
      case "bounce":
        sfx.play("bounce");
        host.burst(this.feet(), COLOR_STYLES.blue.light, 24, 5);
        host.shake(0.12);
        break;
      case "dash":
        sfx.play("dash");
        host.burst(this.feet(), COLOR_STYLES.yellow.main, 30, 4);
        break;
      case "walljump":
        sfx.play("jump", { pitch: 1.25, vol: 0.5 });
        host.burst(this.side(event.dir), COLOR_STYLES.red.light, 12, 3);
        break;
    }
  }

  private feet(): Vector3 {
    const { x, y, z, hh } = this.play.rig.player;
    return this.spot.set(x, y - hh, z);
  }

  private side(dir: number): Vector3 {
    const { player } = this.play.rig;
    const { view } = this.play.host;
    const { x, z } = viewToWorld(player.u(view) + dir * player.hw, viewDepth(player.x, player.z, view), view);
    return this.spot.set(x, player.y, z);
  }
}
