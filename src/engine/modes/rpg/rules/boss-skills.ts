// What bosses do besides their normal attacks: a charge, a ring of shots, and a call for help.
import { lengthOf } from "../../../core/maths";
import { anyOf } from "../../../core/random";
import { hurt } from "./harm";
import { randRange } from "./items";
import { shoot } from "./shots";
import { charge } from "./skill-kinds";
import { spawnMob } from "./spawn";
import { RING_WIDTH } from "./stage";
import { after, difficulty } from "./state";
import { face, leashOf, playAnim } from "./units";
import type { Valley } from "./valley-record";
import type { RpgUnit } from "./world";

const SKILLS = ["dash", "nova", "summon"] as const;
/** The boss aims for `aims` seconds, then runs `steps` steps. `power` multiplies its damage, and `stun` is in
 * seconds. */
const CHARGE = { aims: 0.55, step: 0.35, steps: 25, reach: 1.2, power: 1.4, stun: 0.6 };
/** The boss gathers strength for `winds` seconds. `power` multiplies the damage of each shot. */
const NOVA = { winds: 0.5, shots: 14, speed: 6, range: 9, power: 0.6 };
/** The boss calls `called` helpers at once, but none while `most` are alive. */
const HELPERS = { most: 6, called: 3 };

export function bossSkill(v: Valley, boss: RpgUnit, target: RpgUnit): void {
  const asked = boss.def?.skill ?? "dash";
  const skill = asked === "all" ? anyOf(SKILLS, v.random) : asked;
  playAnim(boss, "fight", true);
  if (skill === "dash") dash(v, boss, target);
  else if (skill === "nova") nova(v, boss);
  else callHelp(v, boss, target);
}

function dash(v: Valley, boss: RpgUnit, { x, z }: RpgUnit): void {
  boss.windup = 0.6;
  // The ring is as wide as the charge strikes, so that whoever steps aside out of it is missed. On earth and grass, some
  // players can't see red, so there is a white ring round it.
  v.stage.ring(x, z, CHARGE.reach + RING_WIDTH, "#ffffff", 0.6);
  v.stage.ring(x, z, CHARGE.reach, "#ff4a3a", 0.6);
  v.stage.sound("rpg_boss", "dash", { pitch: 1.2 });
  after(v, CHARGE.aims, () => {
    if (boss.dead) return;
    face(boss, x, z);
    const { facingX, facingZ } = boss.pose;
    const struck = new Set<RpgUnit>();
    charge(v, boss, facingX * CHARGE.step, facingZ * CHARGE.step, stepsOnLeash(boss), {
      each() {
        for (const unit of [...v.units]) {
          if (unit.faction !== 0 || unit.dead || struck.has(unit)) continue;
          if (lengthOf(unit.x - boss.x, unit.z - boss.z) > CHARGE.reach) continue;
          struck.add(unit);
          const amount = CHARGE.power * randRange(v.random, ...boss.dmg);
          if (hurt(v, unit, amount, "fisico", boss)) unit.stun = CHARGE.stun;
        }
      },
    });
  });
}

/** Counts the steps of a charge that keep the boss on its own ground. Beyond it, the boss would go home and heal. */
function stepsOnLeash({ def, pose, spawnX, spawnZ, x, z }: RpgUnit): number {
  const leash = def ? leashOf(def) : 0;
  let steps = 0;
  while (steps < CHARGE.steps) {
    const way = CHARGE.step * (steps + 1);
    if (lengthOf(x + way * pose.facingX - spawnX, z + way * pose.facingZ - spawnZ) > leash) break;
    steps++;
  }
  return steps;
}

function nova(v: Valley, boss: RpgUnit): void {
  boss.windup = NOVA.winds;
  v.stage.sound("rpg_boss", "portal");
  after(v, NOVA.winds, () => {
    if (boss.dead) return;
    const el = boss.def?.el ?? "sombra";
    const color = el === "veneno" ? "#7ae04a" : "#c070ff";
    for (let i = 0; i < NOVA.shots; i++) {
      const angle = (i / NOVA.shots) * 2 * Math.PI;
      const dmg = { dmg: NOVA.power * randRange(v.random, ...boss.dmg), crit: false };
      const { range, speed } = NOVA;
      shoot(v, {
        from: boss,
        dirX: Math.cos(angle),
        dirZ: Math.sin(angle),
        speed,
        range,
        dmg,
        faction: 1,
        color,
        el,
      });
    }
  });
}

function callHelp(v: Valley, boss: RpgUnit, target: RpgUnit): void {
  const mob = boss.def?.summon;
  if (!mob) return;
  const zone = `boss:${boss.id}`;
  const living = v.units.filter((unit) => unit.zone === zone && !unit.dead).length;
  for (let i = 0; living < HELPERS.most && i < HELPERS.called; i++) {
    const x = boss.x + randRange(v.random, -2.5, 2.5);
    const z = boss.z + randRange(v.random, -2.5, 2.5);
    const unit = spawnMob(v, mob, x, z, boss.lvl - difficulty(v).lvl, { zone });
    if (!unit) break;
    unit.target = target;
    unit.aggro = true;
    v.stage.burst(unit.x, 0.6, unit.z, { count: 12, colour: "#c070ff", rise: 1, spread: 0.8, life: 0.6 });
  }
  v.stage.sound("rpg_summon", "portal", { pitch: 0.7 });
  v.stage.bossShout(boss);
}
