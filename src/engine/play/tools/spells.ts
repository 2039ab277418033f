// Spells that cost mana: a missile ahead, and a nova that hits all around.
import type { PlayHost } from "../../contracts/play";
import { translate } from "../../texts/translate";
import type { PlayHud } from "../play-hud";
import type { PlayerRig } from "../player-rig";
import type { Run } from "../run/arcade-state";
import type { Magic } from "./magic";

const COLOUR = "#a45cff";

interface SpellsPlay {
  readonly host: PlayHost;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly run: Run;
  readonly magic: Magic;
}

export class Spells {
  constructor(private readonly play: SpellsPlay) {}

  update(): void {
    const { host, magic, rig, run } = this.play;
    const { spells } = run.comps;
    if (!spells) return;
    const { x, y, z } = rig.player;
    if (host.input.hit("attack")) {
      if (!this.pay(spells.missileCost, 0.35)) return;
      magic.shoot({ x, y: y + 0.1, z }, rig.aim(), spells.missileRange, spells.missileDamage, COLOUR);
    }
    if (spells.nova && host.input.hit("special") && this.pay(spells.novaCost, 0.5)) {
      magic.nova(rig.player, spells.novaRadius, spells.novaDamage);
    }
  }

  /** Pays for a spell and shows the figure casting for this many seconds. Gives false if there isn't enough mana. */
  private pay(cost: number, seconds: number): boolean {
    const { hud, rig, run } = this.play;
    if (run.eng.mana < cost) {
      hud.deny(translate("Sem mana!"));
      return false;
    }
    run.eng.mana -= cost;
    run.eng.cast = seconds;
    rig.lumo.attack();
    return true;
  }
}
