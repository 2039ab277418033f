// Makes lights and lanternfish appear near the player for a while, and more often the longer the level lasts.
import { Vector3 } from "three";
import type { PlayHost } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import { lerp } from "../../core/maths";
import type { ComponentOf } from "../../level/components";
import type { EntityDef, Vec3 } from "../../level/level-def";
import type { Entity } from "../../world/entities/entity";
import { createEntity } from "../../world/entities/factory";
import type { PlayerRig } from "../player-rig";
import type { Run } from "./arcade-state";

const TRIES = 8;
const ROOM = 0.4;
const NEAREST = 3;
/** An entity blinks for this many seconds before it vanishes. */
const BLINKS = 1.2;

interface SpawnerPlay {
  readonly host: PlayHost;
  readonly rig: PlayerRig;
  readonly run: Run;
}

interface Spawned {
  readonly entity: Entity;
  life: number;
}

export class Spawner {
  private readonly spawned: Spawned[] = [];
  private readonly spot = new Vector3();
  private spawnT = 0;
  private playT = 0;

  constructor(private readonly play: SpawnerPlay) {}

  load(): void {
    this.spawned.length = 0;
    this.spawnT = this.playT = 0;
  }

  update(dt: number): void {
    this.age(dt);
    const { spawner } = this.play.run.comps;
    if (!spawner) return;
    this.playT += dt;
    this.spawnT -= dt;
    if (this.spawnT > 0 || this.spawned.length >= spawner.max) return;
    const { chance, pause } = paceOf(spawner, this.playT);
    this.spawnT = pause;
    const place = this.findPlace(spawner.radius);
    if (!place) return;
    const [x, y, z] = place;
    const monster = Math.random() < chance + this.play.run.zone.bonus;
    this.add(
      monster
        ? { type: "lanternfish", pos: [x, y - 0.5, z], rot: 360 * Math.random() }
        : { type: "light", pos: place },
      spawner.lifetime,
    );
  }

  private add(def: EntityDef, life: number): void {
    const entity = addEntity(this.play.host.level, def);
    if (entity) this.spawned.push({ entity, life });
  }

  private age(dt: number): void {
    const { level } = this.play.host;
    for (let i = this.spawned.length - 1; i >= 0; i--) {
      const each = this.spawned[i];
      const { entity } = each;
      each.life -= dt;
      if (entity.alive && each.life > 0) {
        entity.obj.visible = each.life > BLINKS || Math.floor(each.life * 10) % 2 === 0;
        continue;
      }
      this.spawned.splice(i, 1);
      level.entities.splice(level.entities.indexOf(entity), 1);
      entity.alive = false;
      entity.dispose();
    }
  }

  /** Looks for a place near the player that has room for a light. Gives null if it finds none. */
  private findPlace(radius: number): Vec3 | null {
    const { player } = this.play.rig;
    const known = (this.play.host.level.def.scene3d?.spawnPoints ?? []).filter(
      ([x, , z]) => Math.hypot(x - player.x, z - player.z) < 2.5 * radius,
    );
    for (let i = 0; i < TRIES; i++) {
      const around = (reach: number) => reach * (2 * Math.random() - 1);
      const [x, y, z] = known[Math.floor(Math.random() * known.length)] ?? [
        player.x + around(radius),
        player.y + around(2),
        player.z + around(radius),
      ];
      const place: Vec3 = [x, this.aboveGround(x, y, z), z];
      if (this.hasRoom(place)) return place;
    }
    return null;
  }

  private aboveGround(x: number, y: number, z: number): number {
    const ground = this.play.host.level.sea?.groundBelow(x, y + 6, z) ?? Number.NEGATIVE_INFINITY;
    return Number.isFinite(ground) ? Math.max(y, ground + 1 + 3 * Math.random()) : y;
  }

  private hasRoom(place: Vec3): boolean {
    const { sea, world } = this.play.host.level;
    const { player } = this.play.rig;
    this.spot.set(...place);
    return (
      this.spot.distanceTo(player) >= NEAREST &&
      !world.sphereSolid(...place, ROOM) &&
      !sea?.collideSphere(this.spot, ROOM)
    );
  }
}

/** Adds an entity to a level in play. Gives undefined if it can't be built. */
export function addEntity({ entities, levelRoot }: RunningLevel, def: EntityDef): Entity | undefined {
  const entity = createEntity(def);
  if (!entity) return undefined;
  entities.push(entity);
  levelRoot.add(entity.obj);
  return entity;
}

/** Gives the seconds between two entities, and the chance that one is a lanternfish, after this many seconds of play. */
export function paceOf(
  { interval, maxMonsterChance, minInterval, monsterChance, ramp }: ComponentOf<"spawner">,
  seconds: number,
): { pause: number; chance: number } {
  const share = Math.min(1, seconds / ramp);
  return {
    pause: lerp(interval, minInterval, share),
    chance: lerp(monsterChance, maxMonsterChance, share),
  };
}
