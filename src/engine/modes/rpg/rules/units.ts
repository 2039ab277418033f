// Whoever stands in the valley: how one is made, poses and measures a distance.
import { lengthOf } from "../../../core/maths";
import type { Rng } from "../../../core/random";
import type { MonsterDef } from "./data";
import type { Faction, Pose, Unit } from "./world";

interface NewUnit {
  kind: Unit["kind"];
  faction: Faction;
  sheet: string;
  height: number;
  name: string;
  x: number;
  z: number;
  mobId?: string;
  def?: MonsterDef;
  /** A town character's id. */
  npc?: string;
}

/** The figures' sheets are drawn for this height. */
const USUAL_HEIGHT = 1.5;
const RADIUS = 0.3;

let units = 0;

export function makeUnit(random: Rng, unit: NewUnit): Unit {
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

/** How far from its home a monster follows somebody. */
export function leashOf({ ai, chase }: MonsterDef): number {
  return chase ?? (ai === "boss" ? 14 : 12);
}

/** An animation that runs already goes on, unless it is to start anew. */
export function playAnim({ pose }: Unit, anim: Pose["anim"], restart = false): void {
  if (pose.anim === anim && !restart) return;
  pose.anim = anim;
  pose.plays++;
}

/** Who ran stands; a blow is carried through. */
export function halt(unit: Unit): void {
  if (unit.pose.anim === "run") playAnim(unit, "idle");
}

export function face(unit: Unit, x: number, z: number): void {
  const { pose } = unit;
  const dx = x - unit.x;
  const dz = z - unit.z;
  const distance = lengthOf(dx, dz);
  if (distance < 0.01) return;
  pose.facingX = dx / distance;
  pose.facingZ = dz / distance;
}

/** Half the side of the square that has to be free for him to stand. */
export function halfWidth({ r }: Unit): number {
  return Math.min(RADIUS, r);
}

export function dist(a: Readonly<{ x: number; z: number }>, b: Readonly<{ x: number; z: number }>): number {
  return lengthOf(a.x - b.x, a.z - b.z);
}
