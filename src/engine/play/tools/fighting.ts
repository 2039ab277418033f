// Fighting with the current tool: hits ahead, and a spin that hits all around.
import type { PlayHost } from "../../contracts/play";
import type { ComponentOf } from "../../level/components";
import { translate } from "../../texts/translate";
import type { Enemy } from "../../world/entities/enemy";
import { Dirt } from "../../world/entities/fixtures";
import { Foe } from "../../world/entities/foe";
import type { Flat } from "../../world/views";
import { pushFoe } from "../foes/foe-moves";
import type { Foes } from "../foes/foes";
import type { PlayHud } from "../play-hud";
import type { PlayerRig } from "../player-rig";
import { type Blow, blowOf, isAhead, isOutOfReach } from "./blows";
import type { Chores } from "./chores";
import { isTarget, type Magic } from "./magic";
import { Slashes } from "./slashes";
import type { ToolBelt } from "./tool-belt";

const SWING = 0.25;
const SPIN_COLOUR = "#ffd27a";
const SHOT = { range: 9, pause: 0.45, colour: "#b46bff" };
const SPRAY_PAUSE = 0.18;

interface FightingPlay {
  readonly host: PlayHost;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly foes: Foes;
  readonly belt: ToolBelt;
  readonly chores: Chores;
  readonly magic: Magic;
}

export class Fighting {
  private readonly slashes = new Slashes();
  private attackT = 0;
  private spinT = 0;

  constructor(private readonly play: FightingPlay) {}

  load(): void {
    this.attackT = this.spinT = 0;
  }

  /** Must be called once a frame, in levels with the component `combat`. */
  update(dt: number, combat: ComponentOf<"combat">): void {
    const { belt, host, hud } = this.play;
    const { input } = host;
    this.attackT = Math.max(0, this.attackT - dt);
    this.spinT = Math.max(0, this.spinT - dt);
    this.slashes.update(dt);
    belt.readKeys();
    if (belt.owned.length === 0) {
      if (input.hit("attack")) hud.deny(translate("A Lumo ainda não tem nada para usar"));
      return;
    }
    const blow = blowOf(belt.kit, belt.count, combat);
    if (input.hit("attack") && this.attackT === 0) this.attack(blow, combat.cooldown);
    if (combat.spin && input.hit("special")) this.spin(blow, combat);
  }

  private attack(blow: Blow, pause: number): void {
    const { belt, chores, host, magic, rig } = this.play;
    const dir = rig.aim();
    chores.hint(dir);
    rig.lumo.attack();
    if (belt.kit === "water") {
      if (chores.spray(dir)) this.attackT = SPRAY_PAUSE;
    } else if (belt.kit === "shot") {
      this.attackT = SHOT.pause;
      magic.shoot(rig.player, dir, SHOT.range, blow.shot, SHOT.colour);
    } else {
      this.attackT = pause;
      this.slash(Math.atan2(dir.z, dir.x), blow.reach, blow.trail);
      host.sfx.play("dash", { pitch: belt.kit === "broom" ? 1.3 : 1.9, vol: 0.35 });
      this.strikeAhead(blow, dir);
    }
  }

  private strikeAhead(blow: Blow, dir: Flat): void {
    const { belt, chores, host, rig } = this.play;
    const { x, z } = rig.player;
    const sweeps = belt.kit === "broom";
    let met = false;
    for (const entity of host.level.entities) {
      if (isTarget(entity)) {
        const hit = entity instanceof Foe ? this.hitFoe(entity, blow, dir) : this.hitEnemy(entity, blow, dir);
        met ||= hit;
      } else if (sweeps && entity instanceof Dirt && entity.alive) {
        const slime = rig.placeOf(entity.pos[0], entity.pos[2]);
        if (!isAhead(slime.x - x, slime.z - z, dir, blow.reach + 0.6, SWING)) continue;
        chores.sweep(entity);
        met = true;
      }
    }
    if (met) host.shake(0.08);
  }

  private hitFoe(foe: Foe, { damage, reach }: Blow, dir: Flat): boolean {
    const { belt, foes, host, rig } = this.play;
    const { player } = rig;
    const half = foe.cfg.height / 2;
    if (isOutOfReach(foe.at.y + half - player.y, half)) return false;
    const { x, z } = rig.placeOf(foe.at.x, foe.at.z);
    if (!isAhead(x - player.x, z - player.z, dir, reach + foe.radius, SWING)) return false;
    const defeated = foes.strike(foe, damage);
    host.burst(foe.center(), defeated ? "#ffffff" : SPIN_COLOUR, defeated ? 22 : 8, defeated ? 3 : 2);
    const push = belt.kit === "broom" ? 0.6 : 0.35;
    if (!foe.boss) pushFoe(foe, dir.x * push, dir.z * push, { ground: host.level.world });
    return true;
  }

  private hitEnemy(enemy: Enemy, { reach }: Blow, dir: Flat): boolean {
    const { magic, rig } = this.play;
    const { player } = rig;
    if (isOutOfReach(enemy.y - player.y, enemy.spec.hh)) return false;
    const { x, z } = rig.placeOf(enemy.x, enemy.z);
    if (!isAhead(x - player.x, z - player.z, dir, reach + 0.4, SWING)) return false;
    magic.hitEnemy(enemy);
    return true;
  }

  /** Hits everything around the player and removes the shots near by. */
  private spin(blow: Blow, { spinCooldown, spinRadius }: ComponentOf<"combat">): void {
    const { belt, chores, foes, host, hud, magic, rig } = this.play;
    if (belt.kit !== "weapon" && belt.kit !== "broom") {
      hud.deny(translate("Para girar, use a arma ou a vassoura"));
      return;
    }
    if (this.spinT > 0) {
      hud.deny(translate("O giro está recarregando"));
      return;
    }
    this.spinT = spinCooldown;
    rig.lumo.attack();
    const { player } = rig;
    const sweeps = belt.kit === "broom";
    for (let quarter = 0; quarter < 4; quarter++) {
      this.slash((quarter * Math.PI) / 2, spinRadius, sweeps ? blow.trail : SPIN_COLOUR);
    }
    magic.explode(player, spinRadius, blow.spin, SPIN_COLOUR);
    if (sweeps) {
      for (const entity of host.level.entities) {
        if (!(entity instanceof Dirt) || !entity.alive) continue;
        const { x, z } = rig.placeOf(entity.pos[0], entity.pos[2]);
        const distance = Math.hypot(x - player.x, z - player.z);
        if (distance < spinRadius + 0.5) chores.sweep(entity);
      }
    }
    foes.bullets.clear(player.x, player.z, spinRadius);
    host.shake(0.2);
    host.sfx.play("land", { pitch: 0.7 });
  }

  private slash(angle: number, reach: number, colour: string): void {
    const { host, rig } = this.play;
    this.slashes.add(host.level.levelRoot, rig.player, angle, reach, colour);
  }
}
