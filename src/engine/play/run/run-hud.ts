// Shows the clock, score, mana, items, zone and effects of a run on the HUD. It is drawn again only after a change.
import type { PlayHost } from "../../contracts/play";
import { formatMinSec } from "../../core/time-text";
import type { ItemDef } from "../../level/rule-def";
import { getLanguage, translate } from "../../texts/translate";
import type { ElementUi } from "../../ui/element-ui";
import type { HudStat } from "../../ui/screen-data";
import { comboOf, type Run } from "./arcade-state";
import { PATIENCE } from "./lanternfish-moves";

interface RunHudPlay {
  readonly host: PlayHost;
  readonly run: Run;
  readonly rules: {
    count(item: string): number;
    /** A counter that grows with each change of an item. */
    readonly changes: number;
  };
}

export class RunHud {
  private shown: readonly unknown[] = [];

  constructor(private readonly play: RunHudPlay) {}

  refresh(): void {
    const { host, rules, run } = this.play;
    const { eng } = run;
    if (host.eui) this.refreshElements(host.eui);
    const facts = [
      Math.ceil(eng.time),
      eng.score,
      comboOf(eng),
      Math.floor(eng.mana),
      Math.ceil(eng.magnetT),
      eng.shield,
      run.zone,
      run.comps,
      rules.changes,
      host.extension?.stats,
      host.level.def,
      getLanguage(),
    ];
    if (facts.every((fact, i) => fact === this.shown[i])) return;
    this.shown = facts;
    host.ui.setStats(this.stats());
  }

  private stats(): HudStat[] {
    const { run } = this.play;
    const { comps, eng, zone } = run;
    const stats: HudStat[] = [];
    if (comps.timer) {
      const value = formatMinSec(Math.ceil(eng.time));
      stats.push({ id: "time", icon: "⏱", value, color: "#9ad8ff", warn: eng.time < comps.timer.warning });
    }
    stats.push(...(this.play.host.extension?.stats ?? []));
    if (comps.score) {
      const value = eng.combo > 1 ? `${eng.score} ×${comboOf(eng)}` : String(eng.score);
      stats.push({ id: "score", icon: "✦", value, color: "#ffd21f" });
    }
    if (comps.spells) {
      const bar = eng.mana / comps.spells.mana;
      stats.push({ id: "mana", icon: "✨", value: String(Math.floor(eng.mana)), bar, color: "#b46bff" });
    }
    stats.push(...this.items());
    if (comps.zones && zone.name) {
      const value = zone.mult === 1 ? translate(zone.name) : `${translate(zone.name)} ×${zone.mult}`;
      stats.push({ id: "zone", icon: "🌊", value, color: "#9ad8ff" });
    }
    if (eng.shield) stats.push({ id: "shield", icon: "🛡", value: "", color: "#7fff9a" });
    if (eng.magnetT > 0) {
      stats.push({ id: "magnet", icon: "🧲", value: String(Math.ceil(eng.magnetT)), color: "#ff5ad1" });
    }
    return stats;
  }

  private items(): HudStat[] {
    const { host, rules } = this.play;
    const isShown = ({ hud, id }: ItemDef) => hud !== false && (hud !== "auto" || rules.count(id) > 0);
    return (host.level.def.items ?? []).filter(isShown).map(({ icon, id }) => ({
      id: `item-${id}`,
      icon: icon ? `img:${icon}` : "◆",
      value: String(rules.count(id)),
    }));
  }

  /** Updates a HUD that is built of elements. These compare themselves whether something has changed. */
  private refreshElements(eui: ElementUi): void {
    const { comps, eng, zone } = this.play.run;
    const { timer } = comps;
    eui.setHud(timer ? eng.time : 0, eng.score, timer !== null && eng.time < timer.warning);
    eui.setCombo(comboOf(eng), timer && timer.combo > 0 ? eng.comboT / timer.combo : 0);
    eui.setEffects([
      ...(eng.magnetT > 0 ? [{ icon: "🧲", name: "Magnet", left: eng.magnetT }] : []),
      ...(eng.shield ? [{ icon: "🛡️", name: "Shield", left: 0 }] : []),
    ]);
    eui.setZone(comps.zones ? zone.name : "", zone.mult);
    eui.setDanger(Math.min(1, eng.danger / PATIENCE));
  }
}
