// What companions and summoned helpers do: they follow the hero and fight the monsters near him.
import { nearestEnemy } from "./aim";
import { hitBy } from "./hits";
import { randRange } from "./items";
import { shoot } from "./shots";
import { after, place } from "./state";
import { dist, face, halt, playAnim, STRIKES_WITHIN } from "./units";
import type { Valley } from "./valley-record";
import { moveToward } from "./walk";
import type { RpgUnit } from "./world";

/** Distances from the hero. An ally looks for foes within `foe`, lets go of a foe beyond `chase`, is put back beside
 * the hero from beyond `lost`, and stands still within `beside`. */
const NEAR = { foe: 8, chase: 10, lost: 14, beside: 2.5 };

/** Plays one step of an ally. */
export function allyAI(v: Valley, unit: RpgUnit, dt: number): void {
  const hero = v.heroUnit!;
  if (hero.dead) {
    halt(unit);
    return;
  }
  const fromHero = dist(unit, hero);
  if (!unit.target || unit.target.dead || dist(unit.target, hero) > NEAR.chase) {
    unit.target = nearestEnemy(v, hero.x, hero.z, NEAR.foe, true);
  }
  if (fromHero > NEAR.lost) {
    place(v, unit, hero.x + randRange(v.random, -1, 1), hero.z + randRange(v.random, -1, 1));
    unit.path = [];
    return;
  }
  const { target } = unit;
  if (target) {
    const reached = dist(unit, target) <= unit.range + target.r;
    if (reached && v.grid.los(unit.x, unit.z, target.x, target.z, true)) fightBeside(v, unit, target);
    else moveToward(v, unit, target.x, target.z, unit.speed, dt);
  } else if (fromHero > NEAR.beside) {
    const { facingX, facingZ } = hero.pose;
    const speed = unit.speed * Math.min(1.4, fromHero / 3);
    moveToward(v, unit, hero.x - facingX, hero.z - facingZ, speed, dt);
  } else {
    playAnim(unit, "idle");
  }
}

function fightBeside(v: Valley, unit: RpgUnit, target: RpgUnit): void {
  const { def } = unit;
  unit.path.length = 0;
  face(unit, target.x, target.z);
  if (unit.cd > 0) {
    halt(unit);
    return;
  }
  unit.cd += unit.atkCd;
  playAnim(unit, "fight", true);
  unit.windup = 0.18;
  const shoots = def?.proj !== undefined && dist(unit, target) > STRIKES_WITHIN;
  after(v, unit.windup, () => {
    if (unit.dead || (!shoots && target.dead)) return;
    const dmg = randRange(v.random, ...unit.dmg);
    if (!shoots) {
      hitBy(v, target, { dmg, crit: v.random() < 0.05 }, "fisico", unit);
      return;
    }
    const distance = dist(unit, target) || 1;
    shoot(v, {
      from: unit,
      dirX: (target.x - unit.x) / distance,
      dirZ: (target.z - unit.z) / distance,
      speed: 12,
      range: unit.range + 2,
      dmg: { dmg, crit: false },
      faction: 0,
      color: def?.proj === "veneno" ? "#7ae04a" : "#c070ff",
      el: def?.el ?? "fisico",
      arrow: def?.proj === "flecha",
    });
  });
}
