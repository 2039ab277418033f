// Missiles that fly, explosions, and novas, which are explosions with a growing ball of light.
import { AdditiveBlending, Mesh, MeshBasicMaterial, SphereGeometry, Vector3, type Vector3Like } from "three";
import type { PlayHost } from "../../contracts/play";
import { Enemy } from "../../world/entities/enemy";
import type { Entity } from "../../world/entities/entity";
import { Foe } from "../../world/entities/foe";
import { GlowBall } from "../../world/entities/glow-ball";
import type { Flat } from "../../world/views";
import type { Foes } from "../foes/foes";
import type { PlayerRig } from "../player-rig";
import type { Rules } from "../rules/rules";

const SPEED = 9;
const BLAST = 0.9;
const BLAST_COLOUR = "#a45cff";
const NOVA_COLOUR = "#ff8a3a";
const NOVA_SECONDS = 0.5;

interface MagicPlay {
  readonly host: PlayHost;
  readonly rig: PlayerRig;
  readonly foes: Foes;
  readonly rules: Rules;
}

interface Missile {
  readonly glow: GlowBall;
  readonly pos: Vector3;
  readonly dir: Flat;
  readonly range: number;
  readonly damage: number;
  flown: number;
}

interface NovaRing {
  readonly ball: Mesh<SphereGeometry, MeshBasicMaterial>;
  readonly radius: number;
  t: number;
}

export class Magic {
  private readonly missiles: Missile[] = [];
  private readonly novas: NovaRing[] = [];
  private readonly spot = new Vector3();

  constructor(private readonly play: MagicPlay) {}

  load(): void {
    for (const { glow } of this.missiles.splice(0)) endOf(glow.root, glow);
    for (const { ball } of this.novas.splice(0)) endOf(ball, ball.geometry, ball.material);
  }

  shoot(
    from: Vector3Like,
    dir: { x: number; z: number },
    range: number,
    damage: number,
    colour: string,
  ): void {
    const { level, sfx } = this.play.host;
    const glow = new GlowBall(0.12, "#ffffff", 0.26, colour, 0.6);
    // The missile begins at the player's own place. Farther ahead, it would miss a foe that is already close.
    const pos = new Vector3().copy(from);
    glow.root.position.copy(pos);
    level.levelRoot.add(glow.root);
    this.missiles.push({ glow, pos, dir: { ...dir }, range, damage, flown: 0 });
    sfx.play("dash", { pitch: 1.6, vol: 0.4 });
  }

  nova(at: Vector3Like, radius: number, damage: number): void {
    const { host } = this.play;
    this.explode(at, radius, damage, NOVA_COLOUR);
    const material = new MeshBasicMaterial({
      color: NOVA_COLOUR,
      transparent: true,
      blending: AdditiveBlending,
      depthWrite: false,
    });
    const ball = new Mesh(new SphereGeometry(1, 20, 14), material);
    ball.position.copy(at);
    host.level.levelRoot.add(ball);
    this.novas.push({ ball, radius, t: 0 });
    host.shake(0.3);
    host.sfx.play("land", { pitch: 0.5 });
  }

  /** Hurts all foes near a place. Side-view enemies lose one hit point. */
  explode(at: Vector3Like, radius: number, damage: number, colour: string): void {
    const { foes, host } = this.play;
    host.burst(this.spot.copy(at), colour, 26, 3);
    for (const entity of host.level.entities) {
      if (!isTarget(entity)) continue;
      const reach = radius + (entity instanceof Foe ? entity.radius : 0.4);
      if (this.middleOf(entity, at).distanceTo(at) >= reach) continue;
      if (entity instanceof Enemy) this.hitEnemy(entity);
      else if (foes.strike(entity, damage)) host.burst(this.middleOf(entity, at), "#ffffff", 20, 3);
    }
  }

  hitEnemy(enemy: Enemy): void {
    if (enemy.stomp()) this.play.rules.onDefeat(enemy);
  }

  update(dt: number): void {
    for (let i = this.missiles.length - 1; i >= 0; i--) {
      const missile = this.missiles[i];
      this.fly(missile, dt);
      if (!this.isSpent(missile)) continue;
      this.missiles.splice(i, 1);
      endOf(missile.glow.root, missile.glow);
      this.explode(missile.pos, BLAST, missile.damage, BLAST_COLOUR);
    }
    for (let i = this.novas.length - 1; i >= 0; i--) {
      const nova = this.novas[i];
      nova.t += dt;
      nova.ball.scale.setScalar(Math.min(1, 4 * nova.t) * nova.radius);
      nova.ball.material.opacity = Math.max(0, 0.5 - nova.t);
      if (nova.t < NOVA_SECONDS) continue;
      this.novas.splice(i, 1);
      endOf(nova.ball, nova.ball.geometry, nova.ball.material);
    }
  }

  private fly(missile: Missile, dt: number): void {
    const { dir, glow, pos } = missile;
    const step = SPEED * dt;
    missile.flown += step;
    pos.x += dir.x * step;
    pos.z += dir.z * step;
    glow.root.position.copy(pos);
    glow.root.position.y += 0.05 * Math.sin(3 * missile.flown);
    if (Math.random() < 0.6) {
      this.play.host.fx.spawn({ pos, spread: 0.3, life: 0.3, size: 2 / 32, color: "#c9a8ff" });
    }
  }

  private isSpent({ flown, pos, range }: Missile): boolean {
    if (flown > range || this.play.rig.isWall(pos.x, pos.y, pos.z)) return true;
    return this.play.host.level.entities.some((entity) => {
      if (!isTarget(entity)) return false;
      const reach = entity instanceof Foe ? entity.radius + 0.25 : 0.7;
      return this.middleOf(entity, pos).distanceTo(pos) < reach;
    });
  }

  private middleOf(entity: Foe | Enemy, from: Vector3Like): Vector3 {
    const { host, rig } = this.play;
    if (entity instanceof Foe) entity.center(this.spot);
    else this.spot.set(entity.x, entity.body(host.view).y, entity.z);
    const { x, z } = rig.placeOf(this.spot.x, this.spot.z, from);
    return this.spot.set(x, this.spot.y, z);
  }
}

/** Tells whether hits and spells can hurt this entity. */
export function isTarget(entity: Entity): entity is Foe | Enemy {
  if (!entity.alive) return false;
  return entity instanceof Foe ? entity.dying === 0 : entity instanceof Enemy && !entity.dying;
}

function endOf(object: { removeFromParent(): void }, ...owned: readonly { dispose(): void }[]): void {
  object.removeFromParent();
  for (const each of owned) each.dispose();
}
