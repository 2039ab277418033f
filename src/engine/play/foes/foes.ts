// Lets the foes move, touch the player and shoot, and lets the player stomp on them.
import { Vector3 } from "three";
import type { PlayHost } from "../../contracts/play";
import { Foe } from "../../world/entities/foe";
import { viewToWorld, viewU } from "../../world/views";
import type { Hardships } from "../hardships";
import type { PlayerRig } from "../player-rig";
import type { Rules } from "../rules/rules";
import { killHeight } from "../steering";
import { BossBar } from "./boss-bar";
import { Bullets, type FoeBullet } from "./bullets";
import { moveFoe, type Surroundings, touchesFoe } from "./foe-moves";
import { type Fire, shootFoe } from "./foe-shots";
import { ShotsView } from "./shots-view";

const STOMP = 10;
const BOSS_STOMP = 5;
/** The boss's bar appears this far outside the distance at which it shoots. */
const BAR_MARGIN = 4;
const BOSS_FALL = 0.4;
const STOMPED = "#a4f08a";

interface FoesPlay {
  readonly host: PlayHost;
  readonly rig: PlayerRig;
  readonly hardships: Hardships;
  readonly rules: Rules;
  readonly dialogOpen: boolean;
}

export class Foes {
  readonly bullets = new Bullets();
  private readonly shots = new ShotsView();
  private readonly bar: BossBar;
  private boss: Foe | null = null;
  private readonly centre = new Vector3();
  private readonly around: Surroundings;
  private readonly along = { x: 0, z: 0 };
  /** The foe that is shooting at the moment. */
  private shooter: Foe | null = null;
  /** The foes that throw the player up, since he has stomped on them. They can't hurt him until he stops rising. */
  private readonly stomped = new Set<Foe>();

  constructor(private readonly play: FoesPlay) {
    this.bar = new BossBar(play.host);
    this.around = {
      ground: play.host.level.world,
      yaw: 0,
      along: null,
      killY: 0,
      random: Math.random,
    };
  }

  load(): void {
    const { level } = this.play.host;
    this.bullets.clear();
    this.shots.update(this.bullets.list);
    level.levelRoot.add(this.shots.root);
    this.stomped.clear();
    this.boss = null;
    this.showBoss();
  }

  /** Must be called before the foes of a frame are updated. */
  look(): void {
    const { host, rig } = this.play;
    const { around } = this;
    this.boss = null;
    if (!rig.rising) this.stomped.clear();
    around.ground = host.level.world;
    around.killY = killHeight(host.level.world);
    around.yaw = host.cam.yaw;
    around.along = rig.ctrl === "platformer" ? Object.assign(this.along, viewToWorld(1, 0, host.view)) : null;
  }

  update(foe: Foe, dt: number): void {
    const { host, rig } = this.play;
    const { player } = rig;
    if (foe.dying > 0) return;
    const free = moveFoe(foe, player, dt, this.around);
    if (foe.dying > 0) return;
    this.meet(foe);
    if (foe.boss && Math.hypot(foe.at.x - player.x, foe.at.z - player.z) < foe.shootRange + BAR_MARGIN) {
      this.boss = foe;
    }
    if (!free || host.clock.state !== "playing") return;
    this.shooter = foe;
    if (shootFoe(foe, player, dt, Math.random, this.fire)) {
      host.sfx.play("dash", { pitch: 0.7 + 0.2 * Math.random(), vol: 0.18 });
    }
  }

  showBoss(): void {
    this.play.rig.rival = this.boss?.at ?? null;
    this.bar.show(this.boss);
  }

  moveBullets(dt: number): void {
    this.bullets.step(dt, this.play.rig.player, this.isWall, this.hitPlayer, this.hitWall);
  }

  updateVisual(): void {
    const { dialogOpen, host } = this.play;
    this.shots.update(this.bullets.list);
    if (host.clock.state !== "paused" && !dialogOpen) return;
    // Nobody moves now, so nobody walks on the spot.
    for (const entity of host.level.entities) if (entity instanceof Foe) entity.moving = false;
  }

  /** Takes hit points from a foe. Gives true if that has defeated it. The rules of the level are then told. */
  strike(foe: Foe, damage: number): boolean {
    const defeated = foe.hit(damage);
    if (!defeated) return false;
    if (foe.boss) {
      this.play.host.shake(BOSS_FALL);
      // The bar is hidden at once, since the rules may stop the play now, and then nothing would hide it.
      this.boss = null;
      this.showBoss();
    }
    this.play.rules.onDefeat(foe);
    return true;
  }

  private readonly fire: Fire = (angle, speed, colour) => {
    const { x, z } = this.shooter!.at;
    const { y } = this.play.rig.player;
    this.bullets.spawn(x, y, z, Math.cos(angle) * speed, Math.sin(angle) * speed, colour);
  };

  private readonly isWall = (x: number, y: number, z: number) => this.play.rig.isWall(x, y, z);

  /** Hurts the player and tells whether the play goes on. */
  private readonly hitPlayer = (vx: number) => {
    const { hardships, host } = this.play;
    hardships.damage(1, Math.sign(vx) || 1);
    return host.clock.state === "playing";
  };

  private readonly hitWall = (bullet: FoeBullet) => {
    this.play.host.fx.spawn({ pos: bullet, spread: 0.3, life: 0.25, size: 2 / 32, gravity: 2 }, 3);
  };

  private meet(foe: Foe): void {
    const { hardships, host, rig } = this.play;
    const { player } = rig;
    const centre = foe.center(this.centre);
    const flat = rig.ctrl === "platformer";
    const gap = flat
      ? viewU(centre.x, centre.z, host.view) - player.u(host.view)
      : Math.hypot(centre.x - player.x, centre.z - player.z);
    if (!touchesFoe(foe, gap, player.y)) return;
    if ((rig.stompsFrom ?? Number.NEGATIVE_INFINITY) > centre.y) this.stomp(foe);
    else if (!this.stomped.has(foe)) hardships.damage(1, Math.sign(player.x - centre.x) || 1);
  }

  private stomp(foe: Foe): void {
    const { host, rig } = this.play;
    this.stomped.add(foe);
    const defeated = this.strike(foe, foe.boss ? BOSS_STOMP : STOMP);
    rig.rebound();
    host.sfx.play("bounce", { pitch: 1.35 });
    host.burst(foe.center(this.centre), STOMPED, defeated ? 30 : 12, 4);
  }
}
