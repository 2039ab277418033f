// A simulated player of the adventure levels. A beginner knows the way, but reacts late, misses many of his blows,
// sees less than half of the shots, and backs off after a hit. A practised player does all of it better and faster.
import type { Vec3 } from "../../../src/engine/level/level-def";
import { pushFoe } from "../../../src/engine/play/foes/foe-moves";
import { blowOf, isAhead, ownedTools } from "../../../src/engine/play/tools/blows";
import type { Foe } from "../../../src/engine/world/entities/foe";
import type { Flat } from "../../../src/engine/world/views";
import type { Adventure } from "./adventure";
import type { Step } from "./routes";
import { Walker } from "./walker";

const FRAME = 1 / 60;
const LONGEST_STEP = 150;
const PATIENCE = 8;

export interface Skill {
  /** Speed in units a second. */
  readonly speed: number;
  /** Share of the blows that miss. */
  readonly misses: number;
  readonly seesShot: number;
  /** The least seconds between two blows, and the most that are added to them. */
  readonly blow: readonly [least: number, more: number];
}

export const BEGINNER: Skill = { speed: 5.5, misses: 0.4, seesShot: 0.4, blow: [0.3, 0.3] };
export const PRACTISED: Skill = { speed: 7.6, misses: 0.05, seesShot: 0.85, blow: [0, 0.05] };

export class Visitor {
  private readonly walker: Walker;
  private goal: Vec3 | null = null;
  private dir: Flat = { x: 0, z: -1 };
  private nextBlow = 0;
  private nextSpin = 0;
  private dodge: Flat = { x: 0, z: 0 };
  private dodgesUntil = 0;
  /** How long each shot still had to live when the player looked at it. Spent shots are used again for new ones. */
  private readonly noticed = new WeakMap<object, number>();
  private readonly givenUp = new Set<Foe>();
  private busy = { foe: undefined as Foe | undefined, hp: 0, since: 0 };
  private feels = { distance: 0.5, until: 0 };
  private hits = 0;

  constructor(
    private readonly level: Adventure,
    private readonly skill: Skill,
  ) {
    this.walker = new Walker(level.world, level.player);
  }

  /** Plays the level. Returns whether the player won. */
  play(route: readonly Step[]): boolean {
    for (const step of route) {
      const began = this.level.t;
      while (!this.does(step, this.level.t - began)) {
        this.frame();
        if (this.level.hp <= 0) return false;
        if (this.level.t - began > LONGEST_STEP) {
          throw new Error(`${this.level.def.id}: stuck at ${JSON.stringify(step)}`);
        }
      }
    }
    return true;
  }

  private does(step: Step, seconds: number): boolean {
    const { level } = this;
    if ("go" in step) return this.walk(step.go, 0.7);
    if ("talk" in step) {
      const npc = level.things.find(({ def }) => def.name === step.talk)!.def;
      if (!this.walk(npc.pos, 1.4)) return false;
      level.talkTo(npc);
      return true;
    }
    if ("sweep" in step) {
      if (!this.walk(level.things.find(({ def }) => def.tag === step.sweep)!.def.pos, 1.4)) return false;
      level.sweep(step.sweep);
      return true;
    }
    if ("spray" in step) {
      if (!this.walk(step.spray, 1)) return false;
      for (const block of level.world.blocks) if (block.type === "fire") block.hidden = true;
      return true;
    }
    if (step.until(level) || seconds > (step.atMost ?? Number.POSITIVE_INFINITY)) return true;
    const prey = this.nearest(16);
    this.walk(prey ? [prey.at.x, prey.at.y + 0.5, prey.at.z] : step.near, 0.8);
    return false;
  }

  private walk(to: Vec3, close: number): boolean {
    const { player } = this.level;
    this.goal = to;
    return Math.hypot(to[0] - player.x, to[2] - player.z) < close;
  }

  private nearest(reach: number): Foe | undefined {
    const { level } = this;
    return level.foes
      .filter((foe) => foe.alive && !this.givenUp.has(foe) && level.far(foe) < reach)
      .sort((a, b) => level.far(a) - level.far(b))[0];
  }

  private frame(): void {
    const { level } = this;
    const near = this.nearest(9);
    const foe = near && Math.abs(near.at.y - level.player.y) < 4 ? near : undefined;
    const way = this.choose(foe);
    const step = this.skill.speed * FRAME;
    this.walker.step(way.x * step, way.z * step);
    if (way.x || way.z) this.dir = foe && level.far(foe) < 6 ? toward(level.player, foe.at) : way;
    if (foe) this.fight(foe);
    this.loseInterest(foe);
    level.update(FRAME);
    if (level.hits.length > this.hits) this.backOff();
  }

  private choose(foe: Foe | undefined): Flat {
    const { level } = this;
    this.lookForShots();
    if (level.t < this.dodgesUntil) return this.dodge;
    if (foe && level.far(foe) < (level.spells ? 6.5 : 5)) return this.keepDistance(foe);
    return this.goal ? this.walker.toward(this.goal, level.t) : { x: 0, z: 0 };
  }

  /** Keeps the distance to a foe that the player thinks right at the moment. Often it is too short. */
  private keepDistance(foe: Foe): Flat {
    const { level } = this;
    const { random, spells, t } = level;
    if (t > this.feels.until) this.feels = { distance: random(), until: t + 0.5 + random() * 0.7 };
    const { distance } = this.feels;
    const wanted = spells ? 1.2 + 4 * distance : 0.35 + 1.1 * distance + foe.radius * 0.7;
    if (foe.windup > 0 && foe.kind === "zombie" && random() < 0.05) this.sidestep(this.dir, 0.5);
    const far = level.far(foe);
    const pace = far > wanted + 0.25 ? 1 : far < wanted - 0.25 ? -0.8 : 0;
    const { x, z } = toward(level.player, foe.at);
    return { x: x * pace, z: z * pace };
  }

  private lookForShots(): void {
    const { bullets, player, random, t } = this.level;
    for (const bullet of bullets.list) {
      if (t < this.dodgesUntil || bullet.life <= (this.noticed.get(bullet) ?? 0)) continue;
      const dx = player.x - bullet.x;
      const dz = player.z - bullet.z;
      const far = Math.hypot(dx, dz);
      const speed = Math.hypot(bullet.vx, bullet.vz);
      if (far > 2.4 || (dx * bullet.vx + dz * bullet.vz) / (far * speed || 1) < 0.93) continue;
      this.noticed.set(bullet, bullet.life);
      if (random() < this.skill.seesShot) this.sidestep({ x: bullet.vx / speed, z: bullet.vz / speed }, 0.22);
    }
  }

  private sidestep({ x, z }: Flat, seconds: number): void {
    const { random, t } = this.level;
    const side = random() < 0.5 ? 1 : -1;
    this.dodge = { x: -z * side, z: x * side };
    this.dodgesUntil = t + seconds;
  }

  private backOff(): void {
    const { hits, player, random, t } = this.level;
    this.hits = hits.length;
    const foe = this.nearest(Number.POSITIVE_INFINITY);
    if (!foe) return;
    this.dodge = toward(foe.at, player);
    this.dodgesUntil = t + 0.5 + random() * 0.5;
  }

  /** Some foes hide behind a hedge. After a while the player goes on without them. */
  private loseInterest(foe: Foe | undefined): void {
    const { busy } = this;
    const { t } = this.level;
    if (foe !== busy.foe || foe?.hp !== busy.hp) this.busy = { foe, hp: foe?.hp ?? 0, since: t };
    else if (foe && !foe.boss && t - busy.since > PATIENCE) this.givenUp.add(foe);
  }

  private fight(foe: Foe): void {
    const { level } = this;
    if (level.t < this.nextBlow) return;
    if (level.spells) this.cast(foe);
    else this.hit(foe);
  }

  private cast(foe: Foe): void {
    const { level } = this;
    const { random, spells } = level;
    const far = level.far(foe);
    if (!spells || level.mana < spells.missileCost || far > 6.5) return;
    this.nextBlow = level.t + 0.38 + random() * 0.3;
    level.mana -= spells.missileCost;
    // Shots fly in eight directions and the target moves, so from far away half of them miss.
    if (random() < 1.05 - far * 0.09) level.strike(foe, spells.missileDamage);
  }

  private hit(foe: Foe): void {
    const { level } = this;
    const { bullets, combat, player, random, rules, t } = level;
    const count = (item: string) => rules.count(item);
    const {
      blow: [least, more],
      misses,
    } = this.skill;
    const [tool] = ownedTools(count);
    if (!tool) return;
    const blow = blowOf(tool, count, combat);
    if (t > this.nextSpin && level.far(foe) < combat.spinRadius && random() < 0.25) {
      this.nextSpin = t + combat.spinCooldown + 1;
      bullets.clear(player.x, player.z, combat.spinRadius);
      for (const each of level.foes) {
        if (each.alive && level.far(each) < combat.spinRadius + each.radius) level.strike(each, blow.spin);
      }
    }
    const reach = blow.reach + foe.radius;
    if (level.far(foe) > reach) return;
    this.nextBlow = t + Math.max(combat.cooldown, least + random() * more);
    if (random() < misses || !isAhead(foe.at.x - player.x, foe.at.z - player.z, this.dir, reach, 0.25))
      return;
    level.strike(foe, blow.damage);
    if (!foe.boss) pushFoe(foe, this.dir.x * 0.35, this.dir.z * 0.35, level.around);
  }
}

function toward(from: Flat, to: Flat): Flat {
  const far = Math.hypot(to.x - from.x, to.z - from.z) || 1;
  return { x: (to.x - from.x) / far, z: (to.z - from.z) / far };
}
