// Makes, turns and poses units, and measures distances.
import { lengthOf } from "../../../core/maths";
import type { Rng } from "../../../core/random";
import type { MonsterDef } from "./data";
import type { Faction, Pose, RpgUnit } from "./world";

interface NewUnit {
  kind: RpgUnit["kind"];
  faction: Faction;
  sheet: string;
  height: number;
  name: string;
  x: number;
  z: number;
  mobId?: string;
  def?: MonsterDef;
  /** The id of a town character. */
  npc?: string;
}

/** A unit of this height has the body radius `RADIUS`. Taller ones are wider. */
const USUAL_HEIGHT = 1.5;
const RADIUS = 0.3;
/** Units that can shoot strike by hand when their target is closer than this. */
export const STRIKES_WITHIN = 1.8;

let units = 0;

export function makeUnit(random: Rng, unit: NewUnit): RpgUnit {
  return {
    id: `u${(++units).toString(36)}`,
    kind: unit.kind,
    faction: unit.faction,
    mobId: unit.mobId ?? "",
    def: unit.def ?? null,
    sheet: unit.sheet,
    height: unit.height,
    pose: {
      anim: "idle",
      plays: 0,
      facingX: 0,
      facingZ: 1,
      aimX: 0,
      aimZ: 1,
      aimT: 0,
      flash: 0,
      tint: "#ffffff",
      runRate: 1,
      fade: 1,
      ring: null,
    },
    hidden: false,
    x: unit.x,
    z: unit.z,
    hp: 1,
    maxHp: 1,
    lvl: 1,
    dmg: [1, 2],
    speed: 3,
    range: 1.2,
    atkCd: 1,
    cd: 0,
    dead: false,
    deadT: 0,
    r: RADIUS * (unit.height / USUAL_HEIGHT),
    name: unit.name,
    champion: false,
    boss: false,
    spawnX: unit.x,
    spawnZ: unit.z,
    zone: "",
    target: null,
    path: [],
    repath: 0,
    wander: 1 + random() * 3,
    aggro: false,
    slow: 0,
    slowK: 0,
    stun: 0,
    burn: { dps: 0, t: 0 },
    poison: { dps: 0, t: 0 },
    curse: { t: 0, amp: 0 },
    life: 0,
    special: 3 + random() * 3,
    windup: 0,
    npc: unit.npc ?? "",
    armor: 0,
    baseTint: "#ffffff",
    raised: false,
    returning: false,
    charging: false,
    fleeT: 0,
    fled: false,
  };
}

/** Gives how far from its home a monster follows somebody. */
export function leashOf({ ai, chase }: MonsterDef): number {
  return chase ?? (ai === "boss" ? 14 : 12);
}

/** Starts an animation. One that already runs goes on, unless `restart` is set. */
export function playAnim({ pose }: RpgUnit, anim: Pose["anim"], restart = false): void {
  if (pose.anim === anim && !restart) return;
  pose.anim = anim;
  pose.plays++;
}

/** Stops a running unit. Other animations play to their end. */
export function halt(unit: RpgUnit): void {
  if (unit.pose.anim === "run") playAnim(unit, "idle");
}

/** Turns a unit towards a point. */
export function face(unit: RpgUnit, x: number, z: number): void {
  const { pose } = unit;
  const dx = x - unit.x;
  const dz = z - unit.z;
  const distance = lengthOf(dx, dz);
  if (distance < 0.01) return;
  pose.facingX = dx / distance;
  pose.facingZ = dz / distance;
}

/** Gives half the side of the square that has to be free where the unit stands. */
export function halfWidth({ r }: RpgUnit): number {
  return Math.min(RADIUS, r);
}

export function dist(a: Readonly<{ x: number; z: number }>, b: Readonly<{ x: number; z: number }>): number {
  return lengthOf(a.x - b.x, a.z - b.z);
}
