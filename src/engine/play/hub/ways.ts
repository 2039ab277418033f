// Blocks of the hub that vanish when certain levels are won. The first time, the camera shows this to the player.
import { Vector3 } from "three";
import type { Attempt } from "../../contracts/attempt";
import type { PlayHost } from "../../contracts/play";
import { translate } from "../../texts/translate";
import type { PlayerRig } from "../player-rig";

/** Milliseconds until the camera leaves the player, until the blocks vanish, and until the camera returns. */
const TIMES = { look: 500, change: 1500, end: 4000 };
const DUST_STEP_MS = 20;
/** A player who walks farther than this in the meantime gets the camera back. */
const LONGEST_BLIND_WALK = 3;

interface WaysPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly switches: { showGroup(group: string, shown: boolean, dustStepMs: number): boolean };
}

export class Ways {
  private readonly spot = new Vector3();

  constructor(private readonly play: WaysPlay) {}

  /** Opens all ways whose levels are won. `hidden` tells which groups of blocks had vanished when the player was last
   * here. */
  open(hidden: Readonly<Record<string, boolean>>): void {
    const { level, progress } = this.play.host;
    let start = 0;
    for (const { group, needLevels, text } of level.def.unlocks ?? []) {
      const isOpen = needLevels.every((id) => progress.level(id).done);
      const news = isOpen && !hidden[group] ? text : undefined;
      level.world.setGroupHidden(group, isOpen && !news);
      if (!news) continue;
      this.show(group, news, start);
      start += TIMES.end;
    }
  }

  update(): void {
    const { attempt, rig } = this.play;
    const [x, , z] = attempt.checkpoint.pos;
    if (rig.lookAt && Math.hypot(rig.player.x - x, rig.player.z - z) > LONGEST_BLIND_WALK) rig.lookAt = null;
  }

  private show(group: string, text: string, start: number): void {
    const { host, rig, switches } = this.play;
    const blocks = host.level.world.blocks.filter((block) => block.group === group);
    const middle = new Vector3();
    for (const { x, y, z } of blocks) middle.add(this.spot.set(x, y, z).divideScalar(blocks.length));
    host.later(start + TIMES.look, () => {
      rig.lookAt = middle;
    });
    host.later(start + TIMES.change, () => {
      switches.showGroup(group, false, DUST_STEP_MS);
      host.burst(middle, "#fff6c8", 60, 6);
      host.sfx.play("crystal", { pitch: 0.8 });
      host.ui.toast(translate(text), "#7fff9a");
    });
    host.later(start + TIMES.end, () => {
      rig.lookAt = null;
    });
  }
}
