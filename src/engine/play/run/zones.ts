// Depth zones. The deeper the player dives, the darker it gets, and the more lights are worth.
import type { PlayHost } from "../../contracts/play";
import type { ComponentOf } from "../../level/components";
import { translate } from "../../texts/translate";
import type { PlayerRig } from "../player-rig";
import type { Run, Zone } from "./arcade-state";

const DARKENS = 2;

const NOWHERE: Zone = { name: "", dark: 0, bonus: 0, mult: 1 };

/** Gives the three zones from the surface down. */
function zonesOf(depths: ComponentOf<"zones">): readonly [Zone, Zone, Zone] {
  return [
    { name: depths.name1, dark: 0, bonus: 0, mult: 1 },
    { name: depths.name2, dark: depths.dark2, bonus: depths.bonus2, mult: depths.mult2 },
    { name: depths.name3, dark: depths.dark3, bonus: depths.bonus3, mult: depths.mult3 },
  ];
}

export function zoneAt(y: number, { y2, y3 }: ComponentOf<"zones">): 0 | 1 | 2 {
  if (y < y3) return 2;
  return y < y2 ? 1 : 0;
}

interface ZonesPlay {
  readonly host: PlayHost;
  readonly rig: PlayerRig;
  readonly run: Pick<Run, "comps">;
}

export class Zones {
  current = NOWHERE;
  index = 0;
  private deepest = 0;
  private dark = 0;

  constructor(private readonly play: ZonesPlay) {}

  load(): void {
    this.current = NOWHERE;
    this.index = this.deepest = this.dark = 0;
  }

  update(dt: number): void {
    const { host, rig, run } = this.play;
    const depths = run.comps.zones;
    if (!depths) {
      // A rule can take the zones away.
      if (this.dark > 0) host.setDarkness(0);
      this.load();
      return;
    }
    const index = zoneAt(rig.player.y, depths);
    if (index !== this.index || this.current === NOWHERE) this.enter(index, zonesOf(depths)[index]);
    this.dark += (this.current.dark - this.dark) * Math.min(1, DARKENS * dt);
    host.setDarkness(this.dark);
  }

  private enter(index: number, zone: Zone): void {
    this.index = index;
    this.current = zone;
    if (index <= this.deepest) return;
    this.deepest = index;
    const text = translate("{z}: luzes valem ×{m}", { z: translate(zone.name), m: zone.mult });
    this.play.host.ui.toast(text, "#9ad8ff");
  }
}
