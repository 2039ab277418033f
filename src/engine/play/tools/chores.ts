// Work with the broom and the water: cleaning up slime and putting out fires. Hints tell the player who uses the
// wrong tool.
import { Vector3 } from "three";
import type { Attempt } from "../../contracts/attempt";
import type { PlayHost } from "../../contracts/play";
import { translate } from "../../texts/translate";
import { fixedGlyph } from "../../ui/glyphs";
import type { Entity } from "../../world/entities/entity";
import { Dirt } from "../../world/entities/fixtures";
import { Foe } from "../../world/entities/foe";
import { cellOf, type Flat } from "../../world/views";
import type { Block } from "../../world/world";
import { NEXT_TOOL } from "../fixed-keys";
import type { Foes } from "../foes/foes";
import type { PlayHud } from "../play-hud";
import type { PlayerRig } from "../player-rig";
import type { Rules } from "../rules/rules";
import { isAhead, isOutOfReach, type Tool } from "./blows";
import type { ToolBelt } from "./tool-belt";

const GOLD = "#ffd21f";
const SPRAY = { cost: 6, reach: 3.5, cosine: 0.6, drops: 14, damage: 3, firebat: 15 };
const HINT_PAUSE = 2;
const REFILL_PAUSE = 1.5;

const burns = ({ hidden, type }: Block) => type === "fire" && !hidden;

interface ChoresPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly rules: Rules;
  readonly foes: Foes;
  readonly belt: ToolBelt;
}

export class Chores {
  private readonly spot = new Vector3();
  private readonly revealed = new WeakSet<Entity>();
  /** The next hints may come at these seconds of the level. */
  private nextHint = 0;
  private nextRefillHint = 0;

  constructor(private readonly play: ChoresPlay) {}

  load(): void {
    this.nextHint = this.nextRefillHint = 0;
  }

  sweep(dirt: Dirt): void {
    const { host, rules } = this.play;
    const middle = () => this.spot.fromArray(dirt.pos);
    const pos = middle();
    pos.y -= 0.3;
    const dust = { pos, vel: { x: 0, y: 1.5, z: 0 }, spread: 0.9, life: 0.6, size: 3 / 32, gravity: 2 };
    host.fx.spawn({ ...dust, color: "#9a8458" }, 10);
    host.sfx.play("ui_move", { pitch: 0.7, vol: 0.4 });
    if (!dirt.sweep()) return;
    this.revealUnder(dirt, true);
    host.burst(middle(), "#fff6c8", 26, 3);
    host.sfx.play("heart", { pitch: 1.2 });
    rules.add("limpeza", 1);
    rules.fire("clean", dirt.def.tag ?? "sujeira");
  }

  /** Sprays water ahead, which puts out fires and hurts foes. Gives false if there isn't enough water. */
  spray(dir: Flat): boolean {
    const { attempt, belt, host, hud, rules } = this.play;
    if (belt.water < SPRAY.cost) {
      if (attempt.stats.time < this.nextRefillHint) return false;
      this.nextRefillHint = attempt.stats.time + REFILL_PAUSE;
      hud.deny(translate("Mochila vazia! Encha num poço ou fonte"));
      return false;
    }
    belt.water -= SPRAY.cost;
    this.showSpray(dir);
    const fires = this.extinguish(dir);
    if (fires > 0) {
      rules.add("fogo", fires);
      host.sfx.play("heart", { pitch: 0.8, vol: 0.5 });
    }
    this.wetFoes(dir);
    return true;
  }

  /** Tells the player which tool is needed, if there is slime or fire ahead and another tool is in hand. */
  hint(dir: Flat): void {
    const { attempt, belt, host } = this.play;
    if (attempt.stats.time < this.nextHint) return;
    const needed = this.neededTool(dir);
    if (!needed || needed === belt.kit) return;
    this.nextHint = attempt.stats.time + HINT_PAUSE;
    const [tool, chore] =
      needed === "broom" ? ["VASSOURA", "limpar a gosma"] : ["MOCHILA DE ÁGUA", "apagar o fogo"];
    const key = fixedGlyph(NEXT_TOOL);
    const way = key ? "Use a {f} para {o} ({k} troca)" : "Use a {f} para {o}: toque nela na barra";
    const text = belt.owned.includes(needed)
      ? way
      : "Você precisa da {f} para {o}. O Grande Castor Andante vende!";
    host.ui.toast(translate(text, { f: translate(tool), o: translate(chore), k: key ?? "" }), GOLD);
  }

  private neededTool(dir: Flat): Tool | null {
    const { host, rig } = this.play;
    const { x, y, z } = rig.player;
    const isSlime = (entity: Entity) => {
      if (!(entity instanceof Dirt) || !entity.alive) return false;
      const slime = rig.placeOf(entity.pos[0], entity.pos[2]);
      return isAhead(slime.x - x, slime.z - z, dir, 2, 0.3, 0.4);
    };
    if (host.level.entities.some(isSlime)) return "broom";
    for (let i = cellOf(x) - 3; i <= cellOf(x) + 3; i++) {
      for (let k = cellOf(z) - 3; k <= cellOf(z) + 3; k++) {
        if (!isAhead(i - x, k - z, dir, 2.6, 0.3, 0.4)) continue;
        for (let j = cellOf(y - 0.6) - 1; j <= cellOf(y - 0.6) + 1; j++) {
          if (this.fireAt(i, j, k)) return "water";
        }
      }
    }
    return null;
  }

  /** Shows the hidden entities that lie under a patch of slime. */
  revealUnder({ pos: [x, y, z] }: Dirt, announce: boolean): void {
    const { host } = this.play;
    for (const entity of host.level.entities) {
      const [ex, ey, ez] = entity.pos;
      const isUnder = Math.abs(ex - x) < 0.6 && Math.abs(ez - z) < 0.6 && Math.abs(ey - y) < 1.1;
      if (!entity.def.hidden || !isUnder || this.revealed.has(entity)) continue;
      this.revealed.add(entity);
      entity.alive = entity.obj.visible = true;
      if (!announce) continue;
      host.burst(this.spot.fromArray(entity.pos), GOLD, 30, 4);
      host.ui.toast(translate("Tinha algo debaixo da gosma!"), GOLD);
    }
  }

  private extinguish(dir: Flat): number {
    const { host, rig } = this.play;
    const { world, worldR } = host.level;
    const { x, y, z } = rig.player;
    let fires = 0;
    for (let along = 0.5; along <= SPRAY.reach; along += 0.5) {
      for (const side of [-0.6, 0, 0.6]) {
        const i = cellOf(x + dir.x * along - dir.z * side);
        const k = cellOf(z + dir.z * along + dir.x * side);
        for (let j = cellOf(y - 0.6) - 1; j <= cellOf(y - 0.6) + 1; j++) {
          const fire = this.fireAt(i, j, k);
          if (!fire) continue;
          world.extinguish(fire.x, j, fire.z);
          worldR.extinguish(fire.x, j, fire.z);
          fires++;
          const steam = { pos: fire, vel: { x: 0, y: 2, z: 0 }, color: "#d8d8e0" };
          host.fx.spawn({ ...steam, spread: 0.5, life: 0.9, size: 3 / 32, gravity: -1 }, 8);
        }
      }
    }
    return fires;
  }

  private fireAt(x: number, y: number, z: number): Block | undefined {
    return this.play.rig.blockAt(x, y, z, burns);
  }

  private wetFoes(dir: Flat): void {
    const { foes, host, rig } = this.play;
    const { player } = rig;
    for (const foe of host.level.entities) {
      if (!(foe instanceof Foe) || !foe.alive || foe.dying > 0) continue;
      const half = foe.cfg.height / 2;
      if (isOutOfReach(foe.at.y + half - player.y, half)) continue;
      const { reach, cosine, firebat, damage } = SPRAY;
      const { x, z } = rig.placeOf(foe.at.x, foe.at.z);
      if (!isAhead(x - player.x, z - player.z, dir, reach, cosine, 0)) continue;
      foes.strike(foe, foe.kind === "firebat" ? firebat : damage);
    }
  }

  private showSpray(dir: Flat): void {
    const { host, rig } = this.play;
    const { x, y, z } = rig.player;
    const pos = { x: x + 0.4 * dir.x, y, z: z + 0.4 * dir.z };
    for (let i = 0; i < SPRAY.drops; i++) {
      const speed = 5 + 2 * Math.random();
      const side = (Math.random() - 0.5) * 1.6;
      const vel = {
        x: dir.x * speed - dir.z * side,
        y: 1 + Math.random(),
        z: dir.z * speed + dir.x * side,
      };
      host.fx.spawn({ pos, vel, spread: 0.1, life: 0.5, size: 2 / 32, color: "#8fd0ff", gravity: 9 });
    }
    host.sfx.play("bounce", { pitch: 2, vol: 0.3 });
  }
}
