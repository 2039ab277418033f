// Lets the enemies of the side view act, lets the player stomp on them, and lets their touch hurt.
import { Vector3 } from "three";
import type { PlayHost } from "../contracts/play";
import { COLOR_STYLES } from "../level/constants";
import { type BodyBox, Enemy, type EnemyContext, type EnemyEvent } from "../world/entities/enemy";
import type { EnemyKind } from "../world/entities/enemy-kinds";
import { viewDepth } from "../world/views";
import type { Hardships } from "./hardships";
import type { PlayerRig } from "./player-rig";
import { killHeight } from "./steering";

/** For this many seconds after a turn of the world, enemies and player may overlap without harm. */
const TURN_SHUFFLE = 0.1;

const BURST_COLOURS: Readonly<Record<EnemyKind, string>> = {
  blob: COLOR_STYLES.green.main,
  slime: COLOR_STYLES.red.main,
  ghost: COLOR_STYLES.blue.light,
  brute: COLOR_STYLES.yellow.main,
};

interface EnemiesPlay {
  readonly host: PlayHost;
  readonly rig: PlayerRig;
  readonly hardships: Hardships;
  readonly rules: { onDefeat(enemy: Enemy): void };
}

export class Enemies {
  private readonly spot = new Vector3();
  private readonly context: EnemyContext;
  private sinceTurn = 0;
  /** Enemies that can't hurt the player until they no longer overlap: a turn of the world brought them onto the
   * player, or the player has just stomped on them. */
  private readonly pardoned = new WeakSet<Enemy>();

  constructor(private readonly play: EnemiesPlay) {
    this.context = { world: play.host.level.world, view: 0, pu: 0, py: 0 };
  }

  /** Plays one fixed step. */
  update(dt: number): void {
    const { clock, level, view } = this.play.host;
    const { player } = this.play.rig;
    const { context } = this;
    this.sinceTurn = context.view === view ? this.sinceTurn + dt : 0;
    context.world = level.world;
    context.view = view;
    context.pu = player.u(view);
    context.py = player.y;
    context.killY = killHeight(level.world);
    for (const entity of level.entities) {
      if (!(entity instanceof Enemy) || !entity.alive) continue;
      const events = entity.step(dt, context);
      for (const event of events) this.show(entity, event);
      const phased = entity.phased(level.world);
      entity.setFaded(phased);
      if (!phased && !entity.dying && clock.state === "playing") this.meet(entity);
    }
  }

  private meet(enemy: Enemy): void {
    const { hardships, host, rig } = this.play;
    const { player } = rig;
    if (rig.ctrl !== "platformer" && !this.sameDepth(enemy)) return;
    const body = enemy.body(host.view);
    if (enemy.stompable() && this.overlaps(body) && player.vy < 0 && player.y - player.hh > body.y) {
      this.stomp(enemy);
      return;
    }
    const box = enemy.harmful() && enemy.hurtBoxes(host.view).find(this.overlaps);
    if (!box) this.pardoned.delete(enemy);
    else if (this.sinceTurn < TURN_SHUFFLE) this.pardoned.add(enemy);
    else if (!this.pardoned.has(enemy)) hardships.damage(1, this.context.pu < box.u ? -1 : 1);
  }

  private stomp(enemy: Enemy): void {
    const { host, rig, rules } = this.play;
    const defeated = enemy.stomp();
    this.pardoned.add(enemy);
    rig.rebound();
    host.sfx.play("bounce", { pitch: 1.35 });
    if (defeated) host.sfx.play("crystal", { pitch: 0.6 });
    host.shake(0.12);
    host.burst(this.middle(enemy), BURST_COLOURS[enemy.kind], defeated ? 40 : 16, defeated ? 6 : 3);
    if (defeated) rules.onDefeat(enemy);
  }

  private readonly overlaps = ({ u, y, hw, hh }: Readonly<BodyBox>): boolean => {
    const { player } = this.play.rig;
    return (
      Math.abs(u - this.context.pu) < hw + player.hw - 0.06 && Math.abs(y - player.y) < hh + player.hh - 0.04
    );
  };

  /** Tells whether enemy and player are at the same depth. In the side view that doesn't matter. */
  private sameDepth({ x, z, spec }: Enemy): boolean {
    const { host, rig } = this.play;
    const { player } = rig;
    const apart = viewDepth(x, z, host.view) - viewDepth(player.x, player.z, host.view);
    return Math.abs(apart) < spec.hw + rig.reach.wide;
  }

  private show(enemy: Enemy, event: EnemyEvent): void {
    const { host } = this.play;
    if (event === "slam") {
      const { y, hh } = enemy.body(host.view);
      host.shake(0.4);
      host.sfx.play("land", { pitch: 0.45 });
      host.dust(this.spot.set(enemy.x, y - hh, enemy.z), 14);
    } else if (event === "dash") {
      host.sfx.play("dash", { pitch: 1.5, vol: 0.45 });
    } else if (event === "rise") {
      host.sfx.play("bounce", { pitch: 0.55, vol: 0.35 });
    }
  }

  private middle(enemy: Enemy): Vector3 {
    return this.spot.set(enemy.x, enemy.body(this.play.host.view).y, enemy.z);
  }
}
