// What each of the sixteen kinds of skill does when it is cast.
import { lengthOf } from "../../../core/maths";
import { type Aim, clampAim, enemiesIn, nearestUnit } from "./aim";
import { GOLD } from "./colours";
import type { RpgSkill, SkillKind } from "./data";
import { kill } from "./harm";
import { refreshStats } from "./heroes";
import { cloudGrowth, hitBy, ON_THE_WAY, rankGrowth, skillDamage } from "./hits";
import { randRange } from "./items";
import { addArea, shoot } from "./shots";
import { removeUnits, spawnMob } from "./spawn";
import { after, gainResource, heroClass, shake } from "./state";
import { dist, face, halfWidth, leashOf } from "./units";
import type { Valley } from "./valley-record";
import { step } from "./walk";
import { type Point, RPG_GROUND_Y, type RpgUnit } from "./world";

export interface Cast {
  readonly id: string;
  readonly skill: RpgSkill;
  /** The skill's rank, with the ranks that items add. */
  readonly rank: number;
  readonly hero: RpgUnit;
  readonly aim: Aim;
  /** The direction of the aim, as a vector of length 1. */
  readonly dirX: number;
  readonly dirZ: number;
}

/** Seconds between two steps of a charge. */
const CHARGE_STEP = 0.016;
const DEGREES = Math.PI / 180;
/** Seconds for which a corpse can be raised. */
const RAISABLE_FOR = 12.5;
/** The skill that shoots two more arrows with every second rank. */
const MANY_ARROWS = "multiflecha";

/** What the hero does, by the kind of the skill. */
export const SKILL_ACTS: Readonly<Record<SkillKind, (v: Valley, cast: Cast) => void>> = {
  melee(v, { dirX, dirZ, hero, id, skill }) {
    const { arc = 90, el = "fisico", gain = 0, range = 1.5 } = skill;
    const widest = Math.cos(Math.min(Math.PI, (arc * DEGREES) / 2 + 0.25));
    hero.windup = 0.12;
    v.stage.swing(hero, dirX, dirZ, range + 0.4);
    after(v, 0.12, () => {
      const struck = enemiesIn(v, hero.x, hero.z, range + 0.4).filter((unit) => {
        const [dx, dz] = [unit.x - hero.x, unit.z - hero.z];
        const distance = lengthOf(dx, dz);
        return distance < 0.7 || (dx * dirX + dz * dirZ) / distance >= widest;
      });
      for (const unit of struck) {
        hitBy(v, unit, skillDamage(v, id), el);
        if (!unit.boss && !unit.def?.dummy) shove(v, unit, (unit.x - hero.x) / 4, (unit.z - hero.z) / 4);
      }
      const pitch = randRange(v.random, 0.9, 1.1);
      if (struck.length === 0) {
        v.stage.sound("rpg_swing", "dash", { pitch });
        return;
      }
      v.stage.sound("rpg_hit", "hurt", { pitch });
      shake(v, 0.06);
      if (gain > 0) gainResource(v, gain * struck.length + (heroClass(v).resource.perHit ?? 0));
    });
  },

  projectile(v, { dirX, dirZ, hero, id, rank, skill }) {
    const { arrow = false, color = "#ffffff", el = "fisico", range = 10, speed = 12, spread = 0 } = skill;
    const count = (skill.count ?? 1) + (id === MANY_ARROWS ? 2 * Math.floor((rank - 1) / 2) : 0);
    for (let i = 0; i < count; i++) {
      const turn = count > 1 ? (i / (count - 1) - 0.5) * spread * DEGREES : 0;
      const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
      shoot(v, {
        from: hero,
        dirX: dirX * cos - dirZ * sin,
        dirZ: dirX * sin + dirZ * cos,
        speed,
        range,
        dmg: skillDamage(v, id),
        faction: 0,
        color,
        el,
        skill,
        arrow,
        pierce: skill.pierce,
      });
    }
    if (!arrow) {
      v.stage.burst(hero.x + 0.4 * dirX, 0.9, hero.z + 0.4 * dirZ, {
        count: 6,
        colour: color,
        spread: 1,
        life: 0.3,
      });
    }
    const sound = arrow ? "rpg_arrow" : el === "fogo" ? "rpg_fire" : el === "osso" ? "rpg_bone" : "rpg_bolt";
    v.stage.sound(sound, "dash", { pitch: randRange(v.random, 0.9, 1.1), volume: 0.7 });
  },

  chain(v, cast) {
    const { aim, hero, id, rank, skill } = cast;
    const { color = "#9ac4ff", jumps = 3, radius = 5, range = 10 } = skill;
    let target = firstOfChain(v, cast, range);
    if (!target) {
      const { x, z } = clampAim(v, aim, range);
      v.stage.bolt(hero.x, 1.4, hero.z, x, 0.9, z, color);
      v.stage.sound("rpg_bolt", "dash", { pitch: 0.8 });
      return;
    }
    const struck = new Set<RpgUnit>();
    let [x, y, z] = [hero.x, 1.4, hero.z];
    let mult = 1;
    for (let left = jumps + Math.floor((rank - 1) / 3) + 1; target && left > 0; left--) {
      const middle = RPG_GROUND_Y + target.height / 2;
      v.stage.bolt(x, y, z, target.x, middle, target.z, color);
      [x, y, z] = [target.x, middle, target.z];
      struck.add(target);
      hitBy(v, target, skillDamage(v, id, mult), "raio");
      mult *= 0.85;
      target = nearestUnit(v, x, z, radius, (unit) => isFoe(unit) && !struck.has(unit));
    }
    v.stage.sound("rpg_bolt", "dash", { pitch: randRange(v.random, 0.9, 1.2) });
  },

  raise(v, { aim, hero, rank, skill }) {
    const corpse = corpseFor(v, skill, aim);
    if (!corpse) return;
    const raised = v.units.filter((unit) => unit.raised && !unit.dead);
    const most = 2 + Math.floor(rank / 2);
    for (const oldest of raised.slice(0, Math.max(0, raised.length + 1 - most))) kill(v, oldest);
    removeUnits(v, (unit) => unit === corpse);
    const level = v.hero!.level;
    const unit = spawnMob(v, corpse.mobId, corpse.x, corpse.z, level, { faction: 0 });
    if (!unit) return;
    strengthen(unit, level, [0.25, 0.2], (0.6 + 0.12 * rank) * (1 + v.st.ene / 120));
    unit.raised = true;
    unit.baseTint = "#9aff8a";
    unit.name = corpse.name;
    face(unit, hero.x, hero.z);
    v.stage.burst(unit.x, 0.2, unit.z, {
      count: 26,
      colour: "#6aff7a",
      rise: 2,
      spread: 0.6,
      life: 0.8,
      around: 0.4,
    });
    v.stage.ring(unit.x, unit.z, 1.2, "#6aff7a", 0.6, true);
    v.stage.sound("rpg_summon", "portal", { pitch: 0.8 });
  },

  nova(v, { hero, id, rank, skill }) {
    const { color, dur = 3, el = "gelo", radius = 4, slow = 0.5 } = skill;
    const reach = radius * (1 + 0.04 * rank);
    for (const unit of enemiesIn(v, hero.x, hero.z, reach)) {
      hitBy(v, unit, skillDamage(v, id), el);
      unit.slow = dur;
      unit.slowK = slow;
    }
    v.stage.ring(hero.x, hero.z, reach, color ?? "#9ae0ff", 0.45, true);
    const colour = color ?? "#ffffff";
    v.stage.burst(hero.x, 0.8, hero.z, {
      count: 40,
      colour,
      spread: 2 * reach,
      drag: 2,
      life: 0.6,
      size: [4, 1],
    });
    v.stage.sound("rpg_ice", "toggle");
  },

  dash(v, { aim, dirX, dirZ, hero, id, rank, skill }) {
    const { radius = 1.6, range = 7, stun = 1 } = skill;
    const struck = new Set<RpgUnit>();
    const ram = (unit: RpgUnit, mult: number, seconds: number) => {
      struck.add(unit);
      hitBy(v, unit, skillDamage(v, id, mult), "fisico");
      unit.stun = seconds;
    };
    v.stage.sound("rpg_swing", "dash", { pitch: 0.7 });
    charge(v, hero, dirX * 0.25, dirZ * 0.25, Math.ceil(Math.min(range, dist(hero, aim)) / 0.25), {
      each() {
        v.stage.burst(hero.x, 0.2, hero.z, {
          count: 2,
          colour: "#e8d8b0",
          rise: 0.6,
          spread: 0.5,
          life: 0.4,
        });
        for (const unit of enemiesIn(v, hero.x, hero.z, 0.9))
          if (!struck.has(unit)) ram(unit, ON_THE_WAY, stun);
      },
      end() {
        if (hero.dead) return;
        for (const unit of enemiesIn(v, hero.x, hero.z, radius)) {
          if (!struck.has(unit)) ram(unit, 1, stun * (1 + 0.05 * rank));
        }
        shake(v, 0.15);
        v.stage.ring(hero.x, hero.z, radius, GOLD, 0.3);
      },
    });
  },

  blink(v, { aim, dirX, dirZ, hero, skill }) {
    const { grid } = v;
    const half = halfWidth(hero);
    const longest = Math.min(skill.range ?? 8, dist(hero, aim));
    for (let tries = 0, length = longest; tries <= 30 && length > 0; tries++, length -= 0.3) {
      const [x, z] = [hero.x + dirX * length, hero.z + dirZ * length];
      if (!grid.fits(x, z, half) || !grid.los(hero.x, hero.z, x, z, true)) continue;
      const sparks = { count: 24, rise: 1, spread: 1, life: 0.5 };
      v.stage.burst(hero.x, 0.8, hero.z, { ...sparks, colour: "#b090ff" });
      hero.x = x;
      hero.z = z;
      v.stage.burst(x, 0.8, z, { ...sparks, colour: "#e0d0ff" });
      break;
    }
    v.stage.sound("rpg_portal", "portal", { pitch: 1.5, volume: 0.6 });
  },

  meteor(v, { aim: { x, z }, id, rank, skill }) {
    const { burn = 5, delay = 1, radius = 2.5 } = skill;
    const reach = radius * (1 + 0.04 * rank);
    v.stage.meteor(x, z, reach, delay);
    v.stage.sound("rpg_meteor", "rotate", { volume: 0.6 });
    after(v, delay, () => {
      for (const unit of enemiesIn(v, x, z, reach)) hitBy(v, unit, skillDamage(v, id), "fogo");
      v.stage.explosion(x, z, reach, "#ff7a2a");
      shake(v, 0.35);
      const dmg = burn * rankGrowth(rank) * (1 + v.st.dmgPct);
      const place = { x, z, r: 0.8 * reach, life: 4, tick: 0.5 };
      addArea(v, { ...place, dmg, el: "fogo", faction: 0, kind: "fire", color: "#ff5a1a" });
    });
  },

  cloud(v, { aim, id, rank, skill }) {
    const { color = "#7ae04a", dur = 5, radius = 2.4, range = 9, tick = 0.5 } = skill;
    const dmg = skillDamage(v, id, cloudGrowth(rank)).dmg;
    const place = { ...pointOf(clampAim(v, aim, range)), r: radius, life: dur, tick };
    addArea(v, { ...place, dmg, el: "veneno", faction: 0, kind: "cloud", color });
    v.stage.sound("rpg_poison", "bounce");
  },

  summon(v, { hero, rank, skill }) {
    const { count = 2, dur = 40, mob = "" } = skill;
    const living = v.units.filter((unit) => unit.mobId === mob && unit.faction === 0 && !unit.dead);
    for (const unit of living.slice(0, -1)) kill(v, unit);
    const level = v.hero!.level;
    const power = 1 + 0.25 * (rank - 1) + v.st.ene / 100;
    for (let i = count + Math.floor((rank - 1) / 3); i > 0; i--) {
      const x = hero.x + randRange(v.random, -1.5, 1.5);
      const z = hero.z + randRange(v.random, -1.5, 1.5);
      const unit = spawnMob(v, mob, x, z, level, { faction: 0, life: dur + 2 * rank });
      if (!unit) break;
      strengthen(unit, level, [0.2, 0.18], power);
      v.stage.burst(unit.x, 0.5, unit.z, { count: 16, colour: "#9a4ae0", rise: 1.2, spread: 0.8, life: 0.6 });
    }
    v.stage.sound("rpg_summon", "portal");
  },

  buff(v, { hero, rank, skill }) {
    const { buff = { dmg: 0.3, armor: 0.5 }, dur = 10, radius = 4, stun = 1 } = skill;
    v.buff = { t: dur + 0.5 * rank, dmg: buff.dmg * (1 + 0.1 * (rank - 1)), armor: buff.armor };
    refreshStats(v);
    for (const unit of enemiesIn(v, hero.x, hero.z, radius)) unit.stun = stun;
    v.stage.ring(hero.x, hero.z, radius, GOLD, 0.5, true);
    shake(v, 0.2);
    v.stage.sound("rpg_shout", "lever");
  },

  curse(v, { aim, rank, skill }) {
    const { amp = 0.5, dur = 8, radius = 3.5, range = 10, slow = 0.3 } = skill;
    const { x, z } = clampAim(v, aim, range);
    for (const unit of enemiesIn(v, x, z, radius)) {
      unit.curse.t = dur + 0.4 * rank;
      unit.curse.amp = amp + 0.03 * (rank - 1);
      unit.slow = dur;
      unit.slowK = slow;
    }
    v.stage.disc(x, z, radius, "#b04ae0", 0.8);
    v.stage.ring(x, z, radius, "#d070ff", 0.6);
    v.stage.sound("rpg_curse", "untoggle");
  },

  whirl(v, { id, rank, skill }) {
    v.whirl = { t: (skill.dur ?? 2.4) + 0.1 * rank, tick: 0, skill: id };
    v.stage.whirling(true);
  },

  hammer(v, { dirX, dirZ, hero, skill }) {
    const place = { x: hero.x, z: hero.z, r: skill.radius ?? 0.9, life: skill.dur ?? 2.2, tick: 0.2 };
    const ang = Math.atan2(dirZ, dirX);
    addArea(v, { ...place, dmg: 0, el: "sagrado", faction: 0, kind: "hammer", color: "#a0c8ff", ang });
    v.stage.sound("rpg_hammer", "crystal");
  },

  roll(v, { dirX, dirZ, hero, id, skill }) {
    const { dmg } = skillDamage(v, id);
    const place = { x: hero.x, z: hero.z, r: 0.9, life: 8, tick: 0 };
    addArea(v, { ...place, dmg, el: "fogo", faction: 0, kind: "trap", color: "#ff9a3a" });
    charge(v, hero, -dirX * 0.3, -dirZ * 0.3, Math.ceil((skill.range ?? 5) / 0.3));
    v.stage.sound("rpg_swing", "jump", { pitch: 1.3 });
  },

  rain(v, { aim, id, skill }) {
    const { dur = 3, radius = 3, range = 11, tick = 0.25 } = skill;
    const { dmg } = skillDamage(v, id);
    const place = { ...pointOf(clampAim(v, aim, range)), r: radius, life: dur, tick };
    addArea(v, { ...place, dmg, el: "fisico", faction: 0, kind: "rain", color: "#e8d8b0" });
    v.stage.sound("rpg_arrow", "dash", { pitch: 0.8 });
  },
};

interface ChargeEvents {
  /** Runs after each step. */
  each?(): void;
  end?(): void;
}

/** Throws a unit forward, step by step, until a wall or its death stops it. In a slow frame it takes several steps at
 * once. */
export function charge(
  v: Valley,
  unit: RpgUnit,
  dx: number,
  dz: number,
  steps: number,
  { each, end }: ChargeEvents = {},
): void {
  unit.charging = true;
  let left = steps;
  const go = (late: number) => {
    let ahead = late;
    for (; ahead >= 0; ahead -= CHARGE_STEP) {
      if (left-- <= 0 || unit.dead || !step(v, unit, dx, dz)) {
        unit.charging = false;
        end?.();
        return;
      }
      each?.();
    }
    after(v, -ahead, go);
  };
  go(0);
}

/** Pushes a monster, but not off its own ground: it would turn round, go home and heal there. */
function shove(v: Valley, unit: RpgUnit, dx: number, dz: number): void {
  const { def, spawnX, spawnZ, x, z } = unit;
  if (def && lengthOf(x + dx - spawnX, z + dz - spawnZ) < leashOf(def)) step(v, unit, dx, dz);
}

const isFoe = ({ dead, faction }: RpgUnit) => faction === 1 && !dead;
const pointOf = ({ x, z }: { x: number; z: number }) => ({ x, z });

/** Sets life and damage of a summoned or raised ally. `life` and `damage` are the shares that it gains with each
 * level. */
function strengthen(unit: RpgUnit, level: number, [life, damage]: Point, power: number): void {
  const { def } = unit;
  if (!def) return;
  unit.maxHp = Math.round(def.hp * (1 + life * level) * power);
  unit.hp = unit.maxHp;
  const grown = (1 + damage * level) * power;
  unit.dmg = [def.dmg[0] * grown, def.dmg[1] * grown];
}

function firstOfChain(v: Valley, { aim: { unit }, dirX, dirZ, hero }: Cast, range: number): RpgUnit | null {
  if (unit && !unit.dead && dist(hero, unit) <= range + 1) return unit;
  return nearestUnit(v, hero.x, hero.z, range, (foe) => {
    if (!isFoe(foe)) return false;
    const { x, z } = foe;
    const ahead = ((x - hero.x) * dirX + (z - hero.z) * dirZ) / (lengthOf(x - hero.x, z - hero.z) || 1);
    return ahead > 0.6 && v.grid.los(hero.x, hero.z, x, z, true);
  });
}

/** Gives the corpse that a raising spell with this aim would take. If none lies there, the one nearest to the hero rises:
 * without a mouse nobody can aim at a corpse. */
export function corpseFor(v: Valley, { radius = 4, range = 9 }: RpgSkill, aim: Aim): RpgUnit | null {
  const { x, z } = clampAim(v, aim, range);
  const hero = v.heroUnit!;
  return nearestUnit(v, x, z, radius, canRise) ?? nearestUnit(v, hero.x, hero.z, range, canRise);
}

const canRise = ({ boss, dead, deadT, def, faction }: RpgUnit) =>
  dead && faction === 1 && !boss && !def?.dummy && deadT <= RAISABLE_FOR;
