// What the player can switch in the world: the active colour, and groups of blocks with a lever.
import { Vector3 } from "three";
import type { Attempt } from "../contracts/attempt";
import type { PlayHost } from "../contracts/play";
import { COLOR_CHANNELS, COLOR_STYLES, type ColorChannel } from "../level/constants";
import { translate } from "../texts/translate";
import { Lever } from "../world/entities/fixtures";
import { colourName } from "./goal";
import type { PlayHud } from "./play-hud";
import type { PlayerRig } from "./player-rig";

const DUST_STEP_MS = 60;

interface SwitchesPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
}

export class Switches {
  private readonly spot = new Vector3();

  constructor(private readonly play: SwitchesPlay) {}

  /** Switches each lever on whose blocks stand, and off whose blocks are hidden, so that its next pull changes them. */
  fitLevers(): void {
    const { entities, world } = this.play.host.level;
    for (const entity of entities) {
      if (entity instanceof Lever && world.groupHidden(entity.group) === entity.on) entity.toggle();
    }
  }

  /** Switches this colour on instead of any other, or off if it was on. */
  toggleColor(colour: ColorChannel): void {
    const { attempt, host, hud, rig } = this.play;
    const { world } = host.level;
    if (!attempt.unlocked.has(colour)) {
      hud.deny(translate("Falta o cristal {cor}", { cor: colourName(colour) }));
      return;
    }
    const on = world.state.activeColor !== colour;
    const next = on ? colour : null;
    if (!rig.fitsIn(host.view, { activeColor: next })) {
      hud.deny(translate("A Lumo está no caminho!"));
      return;
    }
    world.state.activeColor = next;
    const { main } = COLOR_STYLES[colour];
    host.sfx.play(on ? "toggle" : "untoggle", { pitch: 1 + 0.12 * COLOR_CHANNELS.indexOf(colour) });
    host.burst(this.spot.copy(rig.player), on ? main : "#ffffff", 22, 4);
    if (on) host.ui.flashScreen(main, 0.25);
    hud.refresh();
    host.showAchievements(host.progress.colorSwitch());
  }

  /** Shows or hides a group of blocks. They raise dust one after another. Gives false if nothing has changed. */
  showGroup(group: string, shown: boolean, dustStepMs: number): boolean {
    const { host } = this.play;
    const changed = host.level.world.setGroupHidden(group, !shown);
    this.fitLevers();
    changed.forEach(({ x, y, z }, i) => {
      host.later(i * dustStepMs, () => host.dust(this.spot.set(x, y, z), 6));
    });
    return changed.length > 0;
  }

  pullLever(lever: Lever): void {
    const { host } = this.play;
    lever.toggle();
    host.sfx.play("lever");
    host.shake(0.15);
    this.showGroup(lever.group, lever.on, DUST_STEP_MS);
    const text = lever.on ? "Algo mudou no mundo…" : "Alavanca desligada";
    host.ui.toast(translate(text), "#ffd21f");
  }
}
