// One step of everybody but the hero: burns and poison run out, bodies push each other apart, and monsters see,
// chase, strike, flee and go home.
import { lengthOf } from "../../../core/maths";
import { allyAI } from "./allies";
import { bossSkill } from "./boss-skills";
import type { Element, MonsterDef } from "./data";
import { hurt, kill } from "./harm";
import { randRange } from "./items";
import { shoot } from "./shots";
import { after, headOf, inSafe, place, shake } from "./state";
import { dist, face, halfWidth, halt, leashOf, playAnim, STRIKES_WITHIN } from "./units";
import type { Valley } from "./valley-record";
import { followPath, moveToward, step } from "./walk";
import type { RpgUnit } from "./world";

/** Monsters farther from the hero than this stand still. */
const ACTIVE_RANGE = 30;
/** Bodies farther from the hero than this don't push each other apart. */
const JOSTLE_RANGE = 20;
/** A monster that notices a target sends the other monsters within this distance after it. */
const CALL_RANGE = 5;
/** Shooters step back from a target that is closer than this. */
const SHOOTER_DISTANCE = 3;
/** How many cells the search for a stroll's path may visit. */
const STROLL_BUDGET = 200;
const STATUS_TINTS = { curse: "#e0a0ff", slow: "#a0d8ff", poison: "#b0ff90" };

interface ShotKind {
  readonly speed: number;
  readonly color: string;
  readonly el: Element;
  readonly arrow?: boolean;
  readonly homing?: boolean;
}

/** How the shots of monsters fly, by the `proj` of their data. */
const SHOTS: Readonly<Record<string, ShotKind>> = {
  flecha: { speed: 14, color: "#e8d8b0", el: "fisico", arrow: true },
  veneno: { speed: 8, color: "#7ae04a", el: "veneno" },
  magia: { speed: 8, color: "#c070ff", el: "sombra", homing: true },
};
const STONE: ShotKind = { speed: 8, color: "#e8d8b0", el: "fisico" };

/** `awake` holds the allies and the monsters near the hero, `friends` the hero and his allies. Both lists are reused,
 * so that no step makes garbage. */
const awake: RpgUnit[] = [];
const friends: RpgUnit[] = [];

/** Plays one step of everybody but the hero. */
export function updateUnits(v: Valley, dt: number): void {
  const { heroUnit: hero, units } = v;
  if (!hero) return;
  awake.length = 0;
  friends.length = 0;
  for (const unit of units) {
    if (unit.dead) continue;
    if (unit.faction === 0) friends.push(unit);
    if (unit !== hero && (unit.faction === 0 || dist(unit, hero) <= ACTIVE_RANGE)) awake.push(unit);
  }
  for (const unit of awake) if (!unit.dead) act(v, unit, dt);
  jostle(v, hero);
}

function act(v: Valley, unit: RpgUnit, dt: number): void {
  if (!applyAfflictions(v, unit, dt)) return;
  if (unit.life > 0) {
    unit.life -= dt;
    if (unit.life <= 0) {
      kill(v, unit);
      return;
    }
  }
  // Below zero, `cd` tells how late this step comes after the end of the pause. The next pause is shorter by that
  // much.
  unit.cd = unit.cd > 0 ? unit.cd - dt : 0;
  if (unit.stun > 0) {
    halt(unit);
    return;
  }
  if (unit.windup > 0) {
    unit.windup -= dt;
    return;
  }
  if (unit.def?.dummy && !tendDummy(unit, dt)) return;
  if (unit.faction === 0) allyAI(v, unit, dt);
  else mobAI(v, unit, dt);
}

/** Counts down what afflicts the unit, and deals the damage of fire and poison. Answers whether the unit survives. */
function applyAfflictions(v: Valley, unit: RpgUnit, dt: number): boolean {
  const { burn, curse, poison, pose } = unit;
  unit.stun = Math.max(0, unit.stun - dt);
  unit.slow = Math.max(0, unit.slow - dt);
  if (unit.slow === 0) unit.slowK = 0;
  curse.t = Math.max(0, curse.t - dt);
  pose.tint =
    curse.t > 0
      ? STATUS_TINTS.curse
      : unit.slow > 0
        ? STATUS_TINTS.slow
        : poison.t > 0
          ? STATUS_TINTS.poison
          : unit.baseTint;
  if (burn.t > 0) {
    burn.t -= dt;
    unit.hp -= burn.dps * dt;
    if (v.random() < 10 * dt) {
      v.stage.burst(unit.x, unit.height / 2, unit.z, FLAME);
    }
  }
  if (poison.t > 0) {
    poison.t -= dt;
    unit.hp -= poison.dps * dt;
  }
  if (unit.def?.dummy) unit.hp = Math.max(1, unit.hp);
  if (unit.hp > 0) return true;
  kill(v, unit);
  return false;
}

const FLAME = { count: 1, colour: "#ff8a3a", rise: 1.2, life: 0.5, around: 0.2 };
const SWEAT = { count: 1, colour: "#9ad4ff", rise: 1.2, life: 0.5, around: 0.2 };

/** Heals a training dummy that nobody has hit for a while. Answers whether the dummy can act. */
function tendDummy(unit: RpgUnit, dt: number): boolean {
  unit.special -= dt;
  if (unit.special <= 0) unit.hp = unit.maxHp;
  if (unit.def?.ai === "passive") return false;
  unit.special = Math.max(0.01, unit.special);
  return true;
}

/** Pushes overlapping bodies apart. Nothing pushes the hero or a boss. Monsters on their way home take no part:
 * somebody in their way could hold them up for ever while they heal. */
function jostle(v: Valley, hero: RpgUnit): void {
  let near = 0;
  awake.push(hero);
  for (const unit of awake) {
    if (!unit.dead && !unit.returning && dist(unit, hero) <= JOSTLE_RANGE) awake[near++] = unit;
  }
  awake.length = near;
  for (let i = 0; i < near; i++) {
    const a = awake[i];
    for (let j = i + 1; j < near; j++) {
      const b = awake[j];
      const dx = b.x - a.x;
      const dz = b.z - a.z;
      const room = 0.85 * (a.r + b.r);
      if (Math.abs(dx) >= room || Math.abs(dz) >= room) continue;
      const distance = lengthOf(dx, dz);
      if (distance >= room || distance <= 0.0001) continue;
      const push = (room - distance) / 2 / distance;
      if (a !== hero && !a.boss) step(v, a, -dx * push, -dz * push);
      if (b !== hero && !b.boss) step(v, b, dx * push, dz * push);
    }
  }
}

function isShooter({ ai, proj }: MonsterDef): boolean {
  return ai === "ranged" || ai === "caster" || (ai === "boss" && proj !== undefined);
}

function giveUp(v: Valley, unit: RpgUnit): void {
  unit.target = null;
  unit.aggro = false;
  unit.path = [];
  unit.returning = true;
  if (v.selected === unit) v.selected = null;
}

function mobAI(v: Valley, unit: RpgUnit, dt: number): void {
  const { def } = unit;
  if (!def) return;
  const speed = unit.speed * (1 - unit.slowK);
  const fromHome = lengthOf(unit.x - unit.spawnX, unit.z - unit.spawnZ);
  if (unit.returning && !comeHome(v, unit, fromHome, speed, dt)) return;
  if (unit.fleeT > 0) {
    flee(v, unit, speed, dt);
    return;
  }
  if (def.flee && !unit.fled && unit.target && unit.hp < def.flee * unit.maxHp) {
    takeFright(v, unit);
    return;
  }
  if (!unit.target || unit.target.dead) lookOut(v, unit, def);
  const { target } = unit;
  const chase = leashOf(def);
  if (target && (inSafe(v, target.x, target.z) || fromHome > chase || dist(unit, target) > chase + 4)) {
    giveUp(v, unit);
    return;
  }
  if (!target) {
    wander(v, unit, fromHome, speed, dt);
    return;
  }
  unit.pose.runRate = 1;
  if (unit.boss) {
    unit.special -= dt;
    if (unit.special <= 0) {
      unit.special = randRange(v.random, 5, 8);
      bossSkill(v, unit, target);
      return;
    }
  }
  // A shooter who backs out of his own ground would turn round, go home and heal. So he stops at its edge.
  if (def.ai !== "boss" && isShooter(def) && dist(unit, target) < SHOOTER_DISTANCE && fromHome < chase - 1) {
    backAway(v, unit, target, speed * dt);
  } else {
    attack(v, unit, def, target, speed, dt);
  }
}

/** Walks a step towards the monster's home, and heals it on the way. Answers whether it has arrived. */
function comeHome(v: Valley, unit: RpgUnit, fromHome: number, speed: number, dt: number): boolean {
  unit.hp = Math.min(unit.maxHp, unit.hp + 0.3 * unit.maxHp * dt);
  if (fromHome < 1.5) {
    unit.returning = false;
    unit.path = [];
    if (unit.hp >= unit.maxHp) unit.fled = false;
    return true;
  }
  const moved = moveToward(v, unit, unit.spawnX, unit.spawnZ, speed, dt);
  if (!moved && unit.repath > 0.5) place(v, unit, unit.spawnX, unit.spawnZ);
  return false;
}

function takeFright(v: Valley, unit: RpgUnit): void {
  unit.fled = true;
  unit.fleeT = randRange(v.random, 3, 5);
  v.stage.popup(unit.x, headOf(unit) + 0.3, unit.z, "!", "#9ad4ff", true);
  v.stage.sound("rpg_mob_die", "hurt", { pitch: 1.6, volume: 0.5 });
}

function flee(v: Valley, unit: RpgUnit, speed: number, dt: number): void {
  const { target } = unit;
  unit.fleeT -= dt;
  if (target && !target.dead) {
    const distance = dist(unit, target) || 1;
    let dx = (unit.x - target.x) / distance;
    let dz = (unit.z - target.z) / distance;
    if (!step(v, unit, dx * 1.15 * speed * dt, dz * 1.15 * speed * dt)) {
      const turn = v.random() < 0.5 ? 1.2 : -1.2;
      const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
      [dx, dz] = [dx * cos - dz * sin, dx * sin + dz * cos];
      step(v, unit, dx * speed * dt, dz * speed * dt);
    }
    unit.pose.facingX = dx;
    unit.pose.facingZ = dz;
  }
  unit.pose.runRate = 1.3;
  playAnim(unit, "run");
  if (v.random() < 6 * dt) v.stage.burst(unit.x, unit.height, unit.z, SWEAT);
  if (unit.fleeT <= 0) giveUp(v, unit);
}

/** Looks for the nearest target that the monster can see, and calls others if it has just noticed one. */
function lookOut(v: Valley, unit: RpgUnit, def: MonsterDef): void {
  unit.target = null;
  const sight = def.aggro ?? (def.ai === "boss" ? 10 : def.ai === "ranged" || def.ai === "caster" ? 8 : 7);
  const chase = leashOf(def);
  // Nobody strikes in vain at a hero who has just come.
  const heroCounts = v.phase === "play" && v.dodgeT <= 0;
  let best = sight;
  for (const friend of friends) {
    if (friend.dead || (friend === v.heroUnit && !heroCounts)) continue;
    const distance = dist(unit, friend);
    if (distance > best || lengthOf(friend.x - unit.spawnX, friend.z - unit.spawnZ) > chase + 2) continue;
    if (inSafe(v, friend.x, friend.z) || !v.grid.los(unit.x, unit.z, friend.x, friend.z, true)) continue;
    unit.target = friend;
    best = distance;
  }
  if (!unit.target || unit.aggro) return;
  unit.aggro = true;
  for (const other of awake) {
    if (other.faction === 1 && !other.dead && !other.target && dist(unit, other) <= CALL_RANGE)
      other.target = unit.target;
  }
}

function wander(v: Valley, unit: RpgUnit, fromHome: number, speed: number, dt: number): void {
  if (unit.speed === 0) {
    playAnim(unit, "idle");
    return;
  }
  unit.wander -= dt;
  if (unit.wander <= 0) {
    unit.wander = randRange(v.random, 2, 6);
    const angle = v.random() * 2 * Math.PI;
    const far = fromHome > 4;
    const x = far ? unit.spawnX : unit.x + 2.5 * Math.cos(angle);
    const z = far ? unit.spawnZ : unit.z + 2.5 * Math.sin(angle);
    // Before a wall or a town, the monster would walk on the spot.
    const free = v.grid.walkable(x, z) && !inSafe(v, x, z);
    const goal = v.grid.roomNear(x, z, halfWidth(unit));
    unit.path = (free && v.grid.path(unit.x, unit.z, ...goal, STROLL_BUDGET)) || [];
  }
  unit.pose.runRate = 0.6;
  playAnim(unit, followPath(v, unit, 0.4 * speed, dt) ? "run" : "idle");
}

function backAway(v: Valley, unit: RpgUnit, { x, z }: RpgUnit, length: number): void {
  face(unit, 2 * unit.x - x, 2 * unit.z - z);
  const moved = step(v, unit, unit.pose.facingX * length, unit.pose.facingZ * length);
  playAnim(unit, moved ? "run" : "idle");
}

function attack(v: Valley, unit: RpgUnit, def: MonsterDef, target: RpgUnit, speed: number, dt: number): void {
  const distance = dist(unit, target);
  const reach = unit.range + target.r;
  if (distance > reach || !v.grid.los(unit.x, unit.z, target.x, target.z, true)) {
    if (speed > 0) moveToward(v, unit, target.x, target.z, speed, dt);
    else halt(unit);
    return;
  }
  unit.path.length = 0;
  face(unit, target.x, target.z);
  if (unit.cd > 0) {
    halt(unit);
    return;
  }
  unit.cd += unit.atkCd * randRange(v.random, 0.9, 1.2);
  playAnim(unit, "fight", true);
  if (isShooter(def) && distance > STRIKES_WITHIN) shootAt(v, unit, def, target);
  else strike(v, unit, def, target, reach);
}

function shootAt(v: Valley, unit: RpgUnit, def: MonsterDef, target: RpgUnit): void {
  const kind = SHOTS[def.proj ?? ""] ?? STONE;
  const { x, z } = target;
  unit.windup = 0.25;
  after(v, unit.windup, () => {
    if (unit.dead) return;
    const distance = lengthOf(x - unit.x, z - unit.z) || 1;
    shoot(v, {
      from: unit,
      dirX: (x - unit.x) / distance,
      dirZ: (z - unit.z) / distance,
      speed: kind.speed,
      range: unit.range + 3,
      dmg: { dmg: randRange(v.random, ...unit.dmg), crit: false },
      faction: 1,
      color: kind.color,
      el: def.el ?? kind.el,
      arrow: kind.arrow,
      homing: kind.homing ? target : undefined,
    });
    const pitch = randRange(v.random, 0.8, 1.1);
    v.stage.sound(kind.arrow ? "rpg_arrow" : "rpg_spit", "dash", { volume: 0.4, pitch });
  });
}

function strike(
  v: Valley,
  unit: RpgUnit,
  { ai, el = "fisico" }: MonsterDef,
  target: RpgUnit,
  reach: number,
): void {
  const brute = ai === "brute";
  unit.windup = brute ? 0.45 : 0.2;
  after(v, unit.windup, () => {
    if (unit.dead || target.dead || dist(unit, target) > reach + 0.6) return;
    hurt(v, target, randRange(v.random, ...unit.dmg), el, unit);
    if (!brute) return;
    v.stage.ring(target.x, target.z, 1.2, "#c8a070", 0.3);
    shake(v, 0.12);
  });
}
